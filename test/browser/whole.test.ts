import {setTimeout as after} from 'node:timers/promises';
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {TabRoutes} from '../../src/platform/routes';
import {ENTRY_KINDS} from '../../src/reference/entryKinds';
import {assess} from './assessedReport';
import {type Billing, describeBilling} from './billingReport';
import {picture, see, signIn, sizes, test} from './browser';
import {tellAccident} from './complaintReport';
import {documentCall} from './dispatchReport';
import {examine} from './examinedReport';
import {describePatient} from './patientReport';
import {sign} from './signedReport';
import {treat} from './timelineReport';
import {openSection, pick, press, toCharts} from './typing';
import {wholeReport} from './wholeReport';

/** Its counts last from the start of the application on; the other one leaves the report. */
const ASIDE: readonly string[] = [TabRoutes.CARDIAC_ARREST_ROUTE, TabRoutes.HOME_TAB];
/** What each page of the open report shows, with what stands in its fields. */
async function look(page: Page) {
  // Menus start anew from the chart, and errors stand beside fields once the chart was checked.
  for (const section of ['Billing', 'InitialAssessment']) await openSection(page, section);
  await page.getByTestId('Share').tap();
  await see(page.getByText('Dispatch ID is required'));
  const routes = [...Object.values(TabRoutes), ...ENTRY_KINDS.map(({route}) => route)].filter(route => !ASIDE.includes(route));
  const pages: Record<string, string> = {};
  for (const route of routes) {
    const shown = await Promise.race([page.evaluate(lookAt, route), after(60_000, undefined, {ref: false})]);
    pages[route] = shown ?? expect.fail(`${route} is never drawn whole`);
  }
  return pages;
}
/** Opens a page from within, and reads it once it stands still. */
async function lookAt(route: string) {
  const shown = () => {
    const outlet = document.querySelector('.outlet');
    const fields = [...(outlet?.querySelectorAll<HTMLInputElement>('input, textarea') ?? [])].map(({value}) => value);
    const switches = [...(outlet?.querySelectorAll('[aria-checked]') ?? [])].map(control => control.getAttribute('aria-checked'));
    // An assessment tells when it began.
    return [outlet?.textContent?.replace(/[\d/]{10} \d\d:\d\d/, ''), ...fields, ...switches].join('|');
  };
  const pause = () => new Promise(done => setTimeout(done, 40));
  const isDrawn = () => {
    // Long lists go on as one scrolls.
    const end = document.querySelector('.outlet li:empty');
    end?.scrollIntoView();
    return !end && !document.querySelector('.outlet .spinner');
  };
  history.pushState({}, '', route);
  await pause();
  let before = '';
  while (!isDrawn() || before !== shown()) {
    before = shown();
    await pause();
  }
  return before;
}

const SECTIONS = [documentCall, treat, describePatient, describeBilling, tellAccident, assess, examine, sign];

test.concurrent.for(sizes)(
  'a call is documented whole, from its dispatch record to the signatures, sent and forgotten, on a %s',
  {timeout: 600_000},
  async (size, {open}) => {
    const {page, service} = await open(size);
    // Another patient, whose chart is open in a tab of its own all the while.
    const other = await page.context().newPage();
    await other.goto('/');
    await signIn(other);
    await see(other.getByText('Demoson, Alex'));
    await pick(other, 'Unit', 'Medic 11');
    await press(other, 'Next');
    await press(other, 'Create Chart');
    const blank = await look(other);

    // Chromium draws a tab in the background once a second.
    await page.bringToFront();
    await toCharts(page);
    await press(page, 'Create Chart');
    for (const document of SECTIONS) await document(page, size);
    await page.getByTestId('Chart').tap();
    await press(page, 'Close');
    await page.getByText('Mary Ann Whitcombe').tap();
    // What was cleared there stays so: usual answers are given once.
    await openSection(page, 'InitialAssessment');
    await page.getByTestId('Cardio').tap();
    await see(page.getByRole('button', {name: 'JVD', exact: true}));
    await page.getByTestId('Share').tap();
    await press(page, 'Upload Chart');
    await see(page.getByText('This chart has been successfully uploaded.'));
    await see(page.getByText('500001'));
    await picture(page, `uploaded-${size}`);
    expect(service.uploads).toHaveLength(1);
    const pcr = service.uploads[0]?.pcr as {pcrId: string; createDateTime: string; billing: Billing};
    expect(pcr).toEqual(wholeReport(pcr));

    expect(await look(other)).toEqual(blank);
    await press(page, 'Back');
    await press(page, 'Create Chart');
    expect(await look(page)).toEqual(blank);
  },
);
