import {createHash} from 'node:crypto';
import {setTimeout} from 'node:timers/promises';
import type {Page} from 'playwright-core';
import {beforeAll, expect, inject} from 'vitest';
import {see, test} from './browser';
import {phoneSite} from './gallery';
import {ownDevice} from './ownDevice';
import {photograph, take} from './photo';
import {patientDraws, save} from './signedReport';
import {press, toCharts} from './typing';

/** For each form; scripts/kill.mjs asks for many more. */
const KILLS = Number(process.env.KILLS ?? 3);

let phone = '';
beforeAll(async () => {
  phone = await phoneSite();
});

/** What is written while the browser is killed: from the page of attachments to the press of a button, and until the crew is told that it is stored. */
const ACTS = [
  {
    prepare: async (page: Page) => take(page, await photograph(page, 1500, 2000)),
    write: async (page: Page) => {
      await press(page, 'Save');
      await see(page.getByText('Photo1.jpeg'));
    },
  },
  {
    prepare: patientDraws,
    write: save,
    leave: (page: Page) => press(page, 'Back'),
  },
  {
    prepare: async (page: Page) => {
      await press(page, 'ECG Import');
      await page.getByText('Demo Monitor 12-Lead').tap();
      await see(page.getByText('Alarm Limits Changed'));
      for (const _ of ['events', 'reports']) await press(page, 'Next');
    },
    write: async (page: Page) => {
      await press(page, 'Import');
      await page.waitForURL('**/tabs/timeline');
    },
  },
];

const listed = (page: Page) => page.locator('button.report');
/** What the open chart holds: its events, and its attachments with their pictures. The times are those of the import. */
async function read(page: Page) {
  await page.getByTestId('Chart').tap();
  await page.getByText('Timeline').tap();
  await see(page.getByRole('heading', {name: 'Activity Log'}));
  const events = await page.locator('.timeline-item').allTextContents();
  await page.getByTestId('Attach').tap();
  await see(page.getByRole('button', {name: 'Camera'}));
  const attachments = await page
    .locator('.attachments .swipe-row')
    .evaluateAll(rows => rows.map(row => [row.textContent, row.querySelector('img')?.src ?? ''] as const));
  const held = [...events, ...attachments.map(([name, picture]) => `${name} ${createHash('sha1').update(picture).digest('hex')}`)];
  return held.map(line => line.replaceAll(/\d\d:\d\d|\d\d\/\d\d\/\d\d/g, ''));
}

test.concurrent.for(['browser', 'phone'])(
  'a browser killed at random moments leaves every chart whole, with all that was said to be stored, in the form for a %s',
  {timeout: 120_000 + KILLS * 30_000},
  async (form, {open, onTestFinished}) => {
    const {page: visit} = await open('phone', '/', form === 'phone' ? phone : inject('site'));
    const device = ownDevice(visit.url(), {onTestFinished});
    // The phone's key lies in the local storage: it wouldn't outlive a kill within the first minute.
    await toCharts(await device.start());
    await device.stop();
    let page = await device.start();
    await toCharts(page);
    const begin = async () => {
      await press(page, 'Create Chart');
      // No link yet while the chart is being created.
      await page.getByRole('link', {name: 'Attach'}).tap();
    };
    // The first chart is documented in peace.
    await begin();
    let whole: string[] = [];
    const steps = [];
    for (const act of ACTS) {
      await act.prepare(page);
      const start = Date.now();
      await act.write(page);
      const took = Date.now() - start;
      await act.leave?.(page);
      const before = whole;
      whole = await read(page);
      steps.push({...act, took, adds: whole.filter(line => !before.includes(line))});
    }
    /** What each chart holds, the newest first. */
    const charts = [whole];
    for (let count = 0; count < KILLS; count++) {
      const {prepare, write, took, adds} = steps[count % steps.length] ?? expect.fail();
      if (count % steps.length === 0) {
        await page.getByTestId('Chart').tap();
        await press(page, 'Close');
        await begin();
        charts.unshift([]);
      }
      const [before = []] = charts;
      const after = whole.filter(line => before.includes(line) || adds.includes(line));
      await prepare(page);
      const kill = await device.killer();
      const moment = Math.random() * 1.2 * took;
      const told = write(page).then(
        () => true,
        () => false,
      );
      const isTold = await Promise.race([told, setTimeout(moment, false)]);
      await kill();

      page = await device.start();
      await toCharts(page);
      await listed(page).first().tap();
      const found = await read(page);
      expect(isTold ? [after] : [before, after], `killed ${moment} ms after the press`).toContainEqual(found);
      charts[0] = found;
    }
    for (const [place, held] of charts.entries()) {
      await page.getByTestId('Chart').tap();
      await press(page, 'Close');
      // More than thirty are drawn as one scrolls.
      await listed(page).last().scrollIntoViewIfNeeded();
      await listed(page).nth(place).tap();
      expect(await read(page)).toEqual(held);
    }
  },
);
