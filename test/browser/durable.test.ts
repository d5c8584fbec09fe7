import {mkdtempSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {chromium, type Page} from 'playwright-core';
import {expect} from 'vitest';
import {findChromium} from '../../scripts/setup.mjs';
import {pathOf, picture, see, test} from './browser';
import {fillStorage, freeStorage} from './fullDevice';
import {pick, press, shows, toCharts, type} from './typing';

const openChart = async (page: Page) => {
  await page.locator('button.report').tap();
  await see(page.getByRole('link', {name: /^Timeline/}));
};
/** At vitals of a new chart that have their time. */
async function addVitals(page: Page) {
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddVitals').tap();
  await press(page, 'Assessment: add current time');
}

/** Kills the browser in the middle of the write that `act` causes, and starts it again on the same device. */
async function killedWhileWriting(baseURL: string, prepare: (page: Page) => Promise<void>, act: (page: Page) => Promise<void>) {
  const profile = mkdtempSync(join(tmpdir(), 'profile-'));
  const start = async () => {
    const context = await chromium.launchPersistentContext(profile, {executablePath: findChromium(), hasTouch: true, baseURL});
    const [page = await context.newPage()] = context.pages();
    await page.goto('/');
    return {context, page};
  };
  const {context, page} = await start();
  await prepare(page);
  // The write begins, and can't end while the page stands still.
  const isWriting = page.waitForEvent('console', message => message.text() === 'writing');
  await page.evaluate(() => {
    const {put} = IDBObjectStore.prototype;
    IDBObjectStore.prototype.put = function (...row) {
      const request = put.apply(this, row);
      console.log('writing');
      for (const end = Date.now() + 20_000; Date.now() < end; );
      return request;
    };
  });
  const browser = await context.browser()?.newBrowserCDPSession();
  act(page).catch(() => {});
  await isWriting;
  const gone = context.waitForEvent('close');
  browser?.send('Browser.crash').catch(() => {});
  await gone;

  const next = await start();
  await toCharts(next.page);
  await openChart(next.page);
  return {
    page: next.page,
    end: async () => {
      await next.context.close();
      rmSync(profile, {recursive: true, force: true});
    },
  };
}

test('a browser killed in the middle of a save leaves the chart as it was before', async ({open}) => {
  const prepare = async (page: Page) => {
    await addVitals(page);
    await type(page, 'Heart Rate', '72');
    await page.getByRole('button', {name: 'Heart Rate 72'}).tap();
  };
  const {page, end} = await killedWhileWriting((await open('phone')).page.url(), prepare, page => page.keyboard.press('9'));
  await page.getByText('Timeline').tap();
  await page.getByText('72', {exact: true}).tap();
  await shows(page, 'Heart Rate', '72');
  await end();
});

test('a browser killed while another dispatch record is imported leaves the first one, whole', async ({open}) => {
  const choose = async (page: Page, record: number) => {
    await page.getByTestId('CadImport').tap();
    await page.getByTestId('DisableUnitFiltering').tap();
    await page.getByTestId(`CadRecord_${record}`).tap();
    await page.getByTestId('MultiSelectSave').tap();
  };
  const prepare = async (page: Page) => {
    await toCharts(page);
    await press(page, 'Create Chart');
    await page.getByTestId('TripInformation').tap();
    await pick(page, 'Unit', 'Medic 11');
    await press(page, 'Back');
    await choose(page, 90001);
    await see(page.getByText('Successfully imported CAD data'));
    await choose(page, 90002);
  };
  const {page, end} = await killedWhileWriting((await open('phone')).page.url(), prepare, page => press(page, 'Ok'));
  await see(page.getByText('PATIENT ONEDEMO'));
  await page.getByTestId('PickupAddress').tap();
  await expect.poll(() => page.getByTestId('Address').inputValue()).toBe('12 Example Street');
  await press(page, 'Back');
  await page.getByTestId('TripInformation').tap();
  await expect.poll(() => page.getByTestId('DispatchId').inputValue()).toBe('DEMO-26-001401');
  await end();
});

test('a chart is documented in two tabs at once', async ({open}) => {
  const {page} = await open('tablet');
  await addVitals(page);
  const other = await page.context().newPage();
  await other.goto('/');
  await toCharts(other);
  await openChart(other);
  await other.getByTestId('Times').tap();
  await type(other, 'On Scene time', '1412');
  await page.bringToFront();
  await type(page, 'Heart Rate', '72');
  await page.getByTestId('Times').tap();
  await type(page, 'At Patient time', '1415');
  await other.bringToFront();
  await type(other, 'Available time', '1500');
  await press(other, 'Save');
  await see(other.getByText('All times are saved'));

  await page.bringToFront();
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  await openChart(page);
  await page.getByText('Timeline').tap();
  await see(page.getByText('72', {exact: true}));
  const events = await page.locator('.timeline-item').allTextContents();
  expect(events.map(text => text.slice(0, 5)).slice(0, 3)).toEqual(['14:12', '14:15', '15:00']);
});

test('with a full device the crew is told, and what was typed is stored as soon as there is room', async ({open}) => {
  const {page, errors} = await open('phone');
  const fill = await fillStorage(page);
  await addVitals(page);
  // A chart that has closed is stored.
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  await openChart(page);
  await page.getByText('Timeline').tap();
  await page.locator('.timeline-item').tap();
  await fill();
  await page.getByRole('button', {name: 'Heart Rate', exact: true}).tap();
  await page.keyboard.press('7');
  await see(page.getByText('The last changes could not be stored on this device.'));
  await picture(page, 'not-saved-phone');
  await press(page, 'Ok');
  // The pad is still open.
  await page.keyboard.press('2');
  await page.getByTestId('doneButton').tap();
  await page.getByTestId('Save').tap();
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  await press(page, 'Stay');
  expect(pathOf(page)).toBe('/tabs/chart');

  await freeStorage(page);
  await press(page, 'Close');
  await openChart(page);
  await page.getByText('Timeline').tap();
  await see(page.getByText('72', {exact: true}));
  await page.reload();
  await toCharts(page);
  await openChart(page);
  await page.getByText('Timeline').tap();
  await see(page.getByText('72', {exact: true}));
  const told = new Set(errors.splice(0).map(line => line.split(' error: ')[0]));
  expect(told).toEqual(new Set(['savePatientVitals()', expect.stringContaining('Saving failed again')]));
});
