import {mkdtempSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {chromium, type Page} from 'playwright-core';
import {expect} from 'vitest';
import {findChromium} from '../../scripts/setup.mjs';
import {pathOf, picture, see, test} from './browser';
import {fillStorage, freeStorage} from './fullDevice';
import {press, shows, toCharts, type} from './typing';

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

test('a browser killed in the middle of a save leaves the chart as it was before', async ({open}) => {
  const baseURL = (await open('phone')).page.url();
  const profile = mkdtempSync(join(tmpdir(), 'profile-'));
  const start = async () => {
    const context = await chromium.launchPersistentContext(profile, {executablePath: findChromium(), hasTouch: true, baseURL});
    const [page = await context.newPage()] = context.pages();
    await page.goto('/');
    return {context, page};
  };
  const {context, page} = await start();
  await addVitals(page);
  await type(page, 'Heart Rate', '72');
  await page.getByRole('button', {name: 'Heart Rate 72'}).tap();
  // The next save begins, and can't end while the page stands still.
  const isSaving = page.waitForEvent('console', message => message.text() === 'saving');
  await page.evaluate(() => {
    const {put} = IDBObjectStore.prototype;
    IDBObjectStore.prototype.put = function (...row) {
      const request = put.apply(this, row);
      console.log('saving');
      for (const end = Date.now() + 20_000; Date.now() < end; );
      return request;
    };
  });
  const browser = await context.browser()?.newBrowserCDPSession();
  page.keyboard.press('9').catch(() => {});
  await isSaving;
  const gone = context.waitForEvent('close');
  browser?.send('Browser.crash').catch(() => {});
  await gone;

  const next = await start();
  await toCharts(next.page);
  await openChart(next.page);
  await next.page.getByText('Timeline').tap();
  await next.page.getByText('72', {exact: true}).tap();
  await shows(next.page, 'Heart Rate', '72');
  await next.context.close();
  rmSync(profile, {recursive: true, force: true});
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
