/** Measures the built application in Chromium. Prints medians, each beside a raw baseline of the same run, and fails beyond a limit. */
import {mkdtempSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {fileURLToPath} from 'node:url';
import {buildSite, findChromium, installPackages} from './setup.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
installPackages();
const {chromium} = await import('playwright-core');
const {preview} = await import('vite');

const ROUNDS = 9;
const median = (/** @type {number[]} */ times) => times.sort((a, b) => a - b)[times.length >> 1] ?? Number.NaN;

/** @typedef {import('playwright-core').Page} Page */
/** @typedef {{median: number, baseline: number}} Result */

/** At the list of charts, as a medic of the demo service. */
async function toCharts(/** @type {Page} */ page) {
  await page.goto('/');
  await page.getByLabel('Username').fill('demo.one');
  await page.getByLabel('Password').fill('Demo-One-2026');
  await page.getByRole('button', {name: 'LOGIN'}).click();
  await page.getByText('Demoson, Alex').waitFor();
  await page.getByRole('button', {name: 'Next', exact: true}).click();
  await page.getByRole('button', {name: 'Create Chart'}).waitFor();
}

/** From the tap on a large chart to the painted hub; the baseline reads and parses its text. */
async function openingAChart(/** @type {Page} */ page) {
  await toCharts(page);
  await page.evaluate(async () => {
    const rows = (/** @type {number} */ count, /** @type {object} */ row) =>
      Array.from({length: count}, (_, n) => ({
        key: String(30_000_000 + n),
        date: '06/14/26',
        time: '14:21:00',
        comments: 'Stable. '.repeat(9),
        ...row,
      }));
    const patientVitals = rows(100, {systolicBP: '120', diastolicBP: '80', heartRate: '72', rhythm: [{id: 1, name: 'Sinus Rhythm'}]});
    const cardiacStateList = rows(40, {action: {id: 'Defibrillation', name: 'Defibrillation'}, joules: '200'});
    const timelineItems = [...patientVitals, ...cardiacStateList].map(({key, time, date}, n) => ({
      ...{key, event: n < 100 ? 'Vitals' : 'Cardiac', itemType: n < 100 ? 'Vitals' : 'Procedures'},
      ...{labelHeader: time, subHeader: date, date: '2026-06-14T14:21:00.000Z', rowActionType: 'timeline/SET_VITAL_ITEM', grid: true},
    }));
    const record = {pcrId: '20000000', createdBy: '1001', createDateTime: 0};
    const report = {
      ...record,
      createDateTime: '2026-06-14T14:00:00.000Z',
      version: '11.0',
      status: 'Incomplete',
      patient: {patientVitals, cardiacStateList, timelineItems},
      _fileAttachments: [{index: 0, fileExtension: 'jpg', data: 'a'.repeat(3 << 20)}],
    };
    /** @type {IDBDatabase} */
    const database = await new Promise((done, failed) => {
      const opening = indexedDB.open('nelv_vyn_17');
      opening.onsuccess = () => done(opening.result);
      opening.onerror = failed;
    });
    await new Promise(done => {
      const change = database.transaction('pcrDocs', 'readwrite');
      change.objectStore('pcrDocs').put({...record, data: JSON.stringify(report)});
      change.oncomplete = done;
    });
    Object.assign(window, {
      read: () =>
        new Promise(done => {
          const reading = database.transaction('pcrDocs').objectStore('pcrDocs').get('20000000');
          reading.onsuccess = () => done(JSON.parse(reading.result.data));
        }),
    });
  });
  // The list is read again when a chart is closed.
  await page.getByRole('button', {name: 'Create Chart'}).click();
  const close = page.getByRole('button', {name: 'Close'});
  await page.locator('.chart-menu').waitFor();
  await close.click();

  const opened = [];
  const raw = [];
  for (let round = 0; round < ROUNDS; round++) {
    const row = page.locator('button.report').last();
    await row.waitFor();
    // The list is being read again.
    await page.waitForTimeout(500);
    raw.push(
      await page.evaluate(async () => {
        const start = performance.now();
        await /** @type {{read: () => Promise<object>}} */ (/** @type {unknown} */ (window)).read();
        return performance.now() - start;
      }),
    );
    opened.push(
      await row.evaluate(
        button =>
          new Promise(done => {
            const start = performance.now();
            const look = () => {
              if (!document.querySelector('.chart-menu a')) return requestAnimationFrame(look);
              // A message is handled after the frame has been painted.
              const {port1, port2} = new MessageChannel();
              port1.onmessage = () => done(performance.now() - start);
              port2.postMessage(null);
            };
            /** @type {HTMLElement} */ (button).click();
            requestAnimationFrame(look);
          }),
      ),
    );
    await close.click();
  }
  return {median: median(opened), baseline: median(raw)};
}

/** @type {{name: string, limit: number, measure: (page: Page) => Promise<Result>}[]} */
const BENCHES = [{name: 'Opening a chart of 100 vitals, 40 procedures and a 3 MB photo', limit: 300, measure: openingAChart}];

const site = mkdtempSync(join(tmpdir(), 'bench-'));
if (!buildSite(site)) process.exit(1);
const server = await preview({logLevel: 'warn', build: {outDir: site}, preview: {host: 'localhost', port: 0}});
const browser = await chromium.launch({executablePath: findChromium()});
for (const {name, limit, measure} of BENCHES) {
  const context = await browser.newContext({viewport: {width: 390, height: 844}, baseURL: server.resolvedUrls?.local[0]});
  const {median, baseline} = await measure(await context.newPage());
  const isFast = median <= limit;
  if (!isFast) process.exitCode = 1;
  console.log(`${isFast ? 'ok  ' : 'SLOW'} ${name}: ${median.toFixed(0)} ms, at most ${limit} (raw ${baseline.toFixed(0)} ms)`);
  await context.close();
}
await browser.close();
await server.close();
rmSync(site, {recursive: true});
