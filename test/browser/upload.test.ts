/*
 * Takes a finished or nearly finished chart through its checks and its upload in a browser, with
 * the service's answers delayed, refused or lost where a test needs it. Tests reach the ready
 * chart through createChart and then open the Share page, where errors are listed and the upload
 * button stands. They judge the outcome by what the page shows and, in some, by what
 * service.uploads has received. Faults, routes and altered rules have to be in place before the
 * step that meets them. Tests that provoke errors on purpose empty the shared errors list before
 * they end.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, see, sizes, test} from './browser';
import {choose, fillRequired, openSection, press, shows, toCharts, type} from './typing';

/**
 * Serves both as the key under which service.faults holds a fault and as the end of the pattern by
 * which a route catches the request.
 */
const UPLOAD = '/api/DataMapping/pcr-to-oracle';
const uploadButton = (page: Page) => page.getByRole('button', {name: 'Upload Chart'});

/** A new chart that lacks nothing but, when told so, its times. */
async function createChart(page: Page, complete = true) {
  await toCharts(page);
  await press(page, 'Create Chart');
  await fillRequired(page);
  // fillRequired ends by going back to the chart, and stampTimes needs the Times entry in sight.
  if (complete) await stampTimes(page);
}
/**
 * Starts from wherever Times can be tapped: createChart comes from the chart, the first test
 * straight from the field to which an error led.
 */
async function stampTimes(page: Page) {
  await page.getByTestId('Times').tap();
  for (const point of ['On Scene', 'At Patient']) await press(page, `${point}: add current time`);
}

test.for(sizes)('errors lead to their fields, that of an entry to its own, on a %s', async (size, {open}) => {
  const {page} = await open(size);
  // Without its two times the chart has two required errors, which the list below shows as
  // Required2.
  await createChart(page, false);
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddVitals').tap();
  await press(page, 'Assessment: add current time');
  // This value is the single error of the entry, so its section reads Vitals1: title and count
  // follow each other in the text without a space.
  await type(page, 'Heart Rate', '301');
  await page.getByTestId('Save').tap();
  await page.getByTestId('Share').tap();
  await see(page.getByRole('heading', {name: 'Vitals 1'}));
  expect(await page.locator('.section-title').allTextContents()).toEqual(['Required2', 'Vitals1']);
  expect(await uploadButton(page).isDisabled()).toBe(true);
  await picture(page, `upload-${size}`);

  // Wherever the row is pressed.
  await page.locator('li', {has: page.getByRole('link', {name: 'Heart Rate'})}).tap();
  await shows(page, 'Heart Rate', '301');
  // The link must also move the focus to the field. Its text content joins label and value,
  // whereas the accessible name that shows looks for has a space between them.
  await page.waitForFunction(() => document.activeElement?.textContent === 'Heart Rate301');
  await page.getByTestId('Share').tap();
  await page.locator('li', {has: page.getByRole('link', {name: 'On Scene Time'})}).tap();
  // The link's name is matched regardless of case, but startsWith is not: the field itself writes
  // "time" with a small letter.
  await page.waitForFunction(() => document.activeElement?.textContent?.startsWith('On Scene time'));
  await stampTimes(page);
  await page.getByTestId('Share').tap();
  // The tap waits until the button is enabled, which the missing times prevented. The heart rate
  // of 301 still stands, and it only brings up a question.
  await uploadButton(page).tap();
  await see(page.getByText('Are you sure you want to continue?'));
  await press(page, 'Cancel');
  await uploadButton(page).tap();
  await press(page, 'Yes');
  await see(page.getByText('This chart has been successfully uploaded.'));
  // count does not wait, so it comes after the success message has been seen.
  expect(await page.getByText('Please address the following issues').count()).toBe(0);
});

test('a missing dose leads to its medication', async ({open}) => {
  const {page} = await open('phone');
  await createChart(page);
  await page.getByTestId('Chart').tap();
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddAction').tap();
  await page.getByText('Medications', {exact: true}).tap();
  await press(page, 'Date & Time: add current time');
  await press(page, 'Add Medication');
  await press(page, 'Lookup');
  await page.getByTestId('SearchBar').fill('gluca');
  await page.getByText('Glucagon', {exact: true}).tap();
  await page.getByTestId('Share').tap();
  await page.getByRole('link', {name: 'Dose'}).tap();
  // The link has opened the medication itself, not just the action that holds it.
  await shows(page, 'Medication', 'Glucagon');
  // Under both fields, and gone once one of them is filled.
  const missing = page.getByText('Dose or rate is required for Glucagon');
  await see(missing.nth(1));
  await type(page, /^Rate/, '2');
  // first is looked up anew each time, so it is detached only when no copy of the message is left,
  // under either field.
  await missing.first().waitFor({state: 'detached'});
});

test("the service's rules run to their end, whatever one of them does", async ({open}) => {
  const {page, service, errors} = await open('phone');
  const document = service.clientData.find(({id}) => id === 'validation_application') ?? expect.fail('no rules');
  const {rules} = JSON.parse(document.docData);
  const rule = rules.find(({id}: {id: string}) => id.includes('SET_ON_SCENE_TIME'));
  // One script never ends, one does not parse, and one returns a function where the rule's own
  // script stood. The rest of each rule is copied from a real one.
  const faulty = ['while (true) {}', 'return (', 'return () => null'].map((script, n) => ({
    ...rule,
    id: `faulty ${n}`,
    priority: 1,
    script,
  }));
  // The altered rules must be in place before toCharts signs in. The real ones stay in the list,
  // so that their results can be looked for.
  document.docData = JSON.stringify({rules: [...faulty, ...rules]});
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByTestId('Share').tap();
  // This comes from a real rule, and shows that the faulty ones did not keep it from running.
  await see(page.getByText('On scene time is required'));
  expect(await page.getByText('Error executing script. Please contact support.').count()).toBe(3);
  // splice hands over the errors and empties the list at once. Their order must be that of the
  // faulty rules, from "faulty 0" to "faulty 2".
  expect(errors.splice(0)).toEqual(faulty.map(({id}) => expect.stringContaining(`Error executing rules script of rule ${id}`)));
});

test('a reply lost on the way: the chart stays, and goes again under the same number', async ({open}) => {
  const {page, service} = await open('phone');
  await createChart(page);
  // An error that the service keeps off this page is asked about like any other.
  await openSection(page, 'TripInformation');
  // pick wants the exact name of a button, and this one is known only by its beginning. Yes here
  // contradicts the single patient typed below, which makes the error.
  await choose(page, page.getByRole('button', {name: /^Mass Casualty/}), 'Yes');
  await openSection(page, 'SceneDescription');
  await type(page, 'Total Patients at Scene', '1');
  await see(page.getByText('A mass casualty incident has more than one patient'));
  await page.getByTestId('Share').tap();
  await see(page.getByText('not listed here stand under their fields'));
  // The request still arrives and only the reply is lost, as the count of uploads below confirms.
  // The fault stays until it is cleared.
  service.faults.set(UPLOAD, 'cut');
  await uploadButton(page).tap();
  await see(page.getByText('There are existing errors that could cause the upload process to fail.'));
  await press(page, 'Yes');
  await see(page.getByText(/^PCR Upload failure. Unable to contact the server.* The chart stays on this device/));
  await see(page.getByTestId('ErrorToast'));
  await picture(page, 'upload-failed-phone');
  await page.getByTestId('ErrorToast').getByRole('button', {name: 'Close'}).tap();
  await page.context().setOffline(true);
  await see(page.getByText('No connection: the chart stays on this device'));
  expect(await uploadButton(page).isDisabled()).toBe(true);
  await page.context().setOffline(false);
  // The browser itself may have sent it several times.
  const received = service.uploads.length;
  expect(received).toBeGreaterThan(0);
  service.faults.clear();
  await uploadButton(page).tap();
  await press(page, 'Yes');
  await see(page.getByText('This chart has been successfully uploaded.'));
  expect(await page.getByText(/^Unable to contact the server/).count()).toBe(0);
  // The last upload adds exactly one: if two had been received before, the list holds three, all
  // numbered 500001.
  expect(service.uploads.map(({prid}) => prid)).toEqual(Array(received + 1).fill('500001'));
});

test('the crew may leave during an upload; opened again the chart says that it is on its way', async ({open}) => {
  const {page, service} = await open('phone');
  await createChart(page);
  await page.getByTestId('Share').tap();
  // No answer comes for the rest of the test, so the chart is still on its way when it is opened
  // again.
  service.faults.set(UPLOAD, 'hang');
  await uploadButton(page).tap();
  await see(page.getByText('Uploading chart'));
  await picture(page, 'uploading-phone');
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  await page.locator('button.report').tap();
  await page.getByTestId('Share').tap();
  await see(page.getByText('Uploading chart'));
  expect(await uploadButton(page).isDisabled()).toBe(true);
});

test('a chart that another tab has opened while it was being uploaded stays on the device', async ({open}) => {
  const {page, service, errors} = await open('phone');
  await createChart(page);
  await page.getByTestId('Share').tap();
  let goOn = () => {};
  // The promise runs its function at once, so goOn already lets the request go by the time the
  // route is set.
  const held = new Promise<void>(done => {
    goOn = done;
  });
  // Holds requests of this page alone; the other tab is not affected.
  await page.route(`**${UPLOAD}`, async route => {
    await held;
    await route.continue();
  });
  await uploadButton(page).tap();
  await see(page.getByText('Uploading chart'));
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  const other = await page.context().newPage();
  await other.goto('/');
  await toCharts(other);
  await other.locator('button.report').tap();
  // The other tab must have the chart open before goOn releases the upload, or there would be no
  // conflict to find.
  await see(other.getByRole('link', {name: /^Timeline/}));
  goOn();
  await see(page.getByText('changed while it was being uploaded'));
  // The service did receive the chart, and still it is kept: the other tab finds it in the list
  // after closing it.
  expect(service.uploads).toHaveLength(1);
  await press(other, 'Close');
  await see(other.locator('button.report'));
  errors.length = 0;
});

test('a chart that could not be checked is not uploaded', async ({open}) => {
  const {page, errors} = await open('phone');
  // Done before the chart is made, so that the checks meet the broken functions. The originals
  // stay inside the page, since evaluate cannot hand functions over; the repair event puts them
  // back.
  await page.evaluate(() => {
    const {instantiate, instantiateStreaming} = WebAssembly;
    const broken = () => Promise.reject(Error('Out of memory'));
    Object.assign(WebAssembly, {instantiate: broken, instantiateStreaming: broken});
    addEventListener('repair', () => Object.assign(WebAssembly, {instantiate, instantiateStreaming}));
  });
  await createChart(page);
  await page.getByTestId('Share').tap();
  await see(page.getByText('The chart could not be checked'));
  expect(await uploadButton(page).isDisabled()).toBe(true);
  await page.evaluate(() => dispatchEvent(new Event('repair')));
  await press(page, 'Check again');
  await uploadButton(page).tap();
  await see(page.getByText('This chart has been successfully uploaded.'));
  errors.length = 0;
});

test('where the checks themselves were out of reach the crew starts anew, and the chart is there', async ({open}) => {
  const {page, errors} = await open('phone');
  await page.route('**/assets/ruleScripts*', route => route.abort());
  await createChart(page);
  await page.getByTestId('Share').tap();
  await see(page.getByText('The chart could not be checked'));
  await page.unroute('**/assets/ruleScripts*');
  // Waiting begins before the tap, or the load could pass unnoticed.
  const startsAnew = page.waitForEvent('load');
  await press(page, 'Check again');
  await startsAnew;
  // The page has loaded anew, so the crew signs in again, and the chart is then opened from the
  // list.
  await toCharts(page);
  await page.locator('button.report').tap();
  await page.getByTestId('Share').tap();
  await uploadButton(page).tap();
  await see(page.getByText('This chart has been successfully uploaded.'));
  errors.length = 0;
});

test('who is typing when a session ends is told, and signed out by no space', async ({open}) => {
  const {page, errors} = await open('phone');
  await createChart(page);
  let answer = () => {};
  const isTyping = new Promise<void>(done => {
    answer = done;
  });
  // Holds back the request for a number until the crew is in a text field, then refuses it with a
  // 401, which ends the session.
  await page.route('**/api/DatabaseAmb/prid', async route => {
    await isTyping;
    await route.fulfill({status: 401, headers: {'www-authenticate': 'Bearer'}});
  });
  await page.getByTestId('Share').tap();
  await uploadButton(page).tap();
  await openSection(page, 'Narrative');
  await page.getByLabel('Treatment assessment').tap();
  answer();
  const told = page.getByText('You must log back in');
  await see(told);
  // A space meant for the text would press a button that had taken the focus, so the message must
  // outlast it.
  await page.keyboard.press('Space');
  expect(await told.isVisible()).toBe(true);
  expect(errors.splice(0)).toEqual([expect.stringContaining('Status: 401')]);
});
