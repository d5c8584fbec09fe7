import {readFileSync} from 'node:fs';
import {inPage, signIn} from './measure.mjs';
import {device} from './site.mjs';

/** @typedef {import('playwright-core').Page} Page */

/** A call documented whole, as the device stores it; its drawings are one pixel large. */
export const documented = JSON.parse(readFileSync('scripts/bench/tools/report.json', 'utf8'));
const {pcrId, createdBy, createDateTime, version, status} = documented;
const {patientVitals, cardiacStateList, timelineItems} = documented.patient;
/** The same before anything but vitals and procedures was entered. */
const begun = {pcrId, createdBy, createDateTime, version, status, patient: {patientVitals, cardiacStateList, timelineItems}};

/** Puts a report with so many vitals and characters of photos on the device, and goes to the list that shows it alone. */
export async function withReport(/** @type {Page} */ page, /** @type {{vitals: number, photos: number}} */ content, report = begun) {
  await signIn(page);
  await inPage(
    page,
    async (bench, {report, vitals, photos}) => {
      const {pcrId, createdBy, patient} = report;
      const repeat = (/** @type {object} */ row, /** @type {number} */ count, /** @type {number} */ first) =>
        Array.from({length: count}, (_, n) => ({...row, key: String(first + n)}));
      const listed = (/** @type {{key: string}} */ {key}) =>
        patient.timelineItems.find((/** @type {{key: string}} */ item) => item.key === key);
      const [vital] = patient.patientVitals;
      const [cardiac] = patient.cardiacStateList;
      const timelineItems = [
        ...patient.timelineItems.filter((/** @type {{key: string}} */ {key}) => key !== vital.key && key !== cardiac.key),
        ...repeat(listed(vital), vitals, 30_000_000),
        ...repeat(listed(cardiac), 40, 40_000_000),
      ];
      const patientVitals = repeat(vital, vitals, 30_000_000);
      const cardiacStateList = repeat(cardiac, 40, 40_000_000);
      const photo = {category: null, fileExtension: 'jpg', uploadedDt: '2026-06-14T14:21:00.000Z', data: 'a'.repeat(photos / 4)};
      const data = JSON.stringify({
        ...report,
        patient: {...patient, patientVitals, cardiacStateList, timelineItems},
        _fileAttachments: Array.from({length: photos && 4}, (_, id) => ({...photo, id: String(id), name: `Photo ${id}`})),
      });
      await bench.store(await bench.open('nelv_vyn_17'), 'pcrDocs', [{pcrId, createdBy, createDateTime: 0, data}]);
    },
    {report, ...content},
  );
  await signIn(page);
  await page.getByRole('button', {name: 'Next', exact: true}).click();
  await page.locator('button.row.report').waitFor();
}

export async function withOpenReport(/** @type {{vitals: number, photos: number}} */ content) {
  const page = await device();
  await withReport(page, content);
  await page.locator('button.row.report').click();
  return page;
}

/** Opens the report and new vitals in it, after its other pages. Gives the field with an open pad. */
export async function newVitals(/** @type {Page} */ page) {
  await page.locator('button.row.report').click();
  for (const path of ['times', 'chart', 'timeline']) await page.locator(`a[href="/tabs/${path}"]`).first().click();
  await page.getByTestId('AddVitals').click();
  const field = page.getByRole('button', {name: 'Heart Rate'}).first();
  await field.click();
  return field;
}

export const EDITS = ['8', 'Backspace'];

/** From a key press to its report stored for good. */
export async function storedEdit(/** @type {Page} */ page, /** @type {number} */ round) {
  await inPage(page, bench => void bench.saves.splice(0));
  await page.keyboard.press(EDITS[round % 2] ?? '');
  return inPage(page, async bench => {
    await bench.until(() => bench.saves.length);
    return (bench.saves[0] ?? Number.NaN) - (bench.keys.at(-1)?.at ?? Number.NaN);
  });
}

/** The least that showing stored reports can take: they are read and parsed. */
export const bareRead = (/** @type {Page} */ page) =>
  inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const start = performance.now();
    for (const {data} of await bench.read(database, 'pcrDocs')) JSON.parse(data);
    return performance.now() - start;
  });

/** The least that a change of a stored report can take: it is read, parsed, serialised and written. `begins`: the event that it follows. */
export const bareSave = (/** @type {Page} */ page, begins = '') =>
  inPage(
    page,
    async (bench, begins) => {
      const database = await bench.open('nelv_vyn_17');
      const beginning = new Promise(done => (begins ? addEventListener(begins, done, {once: true}) : done(new Event('now'))));
      bench.isWaiting = true;
      const {timeStamp: start} = /** @type {Event} */ (await beginning);
      bench.isWaiting = false;
      const record = await bench.read(database, 'pcrDocs', '20000000');
      const data = JSON.stringify({...JSON.parse(record.data), status: 'Complete'});
      await bench.store(database, 'pcrDocs', [{...record, pcrId: '1', data}]);
      const time = performance.now() - start;
      database.transaction('pcrDocs', 'readwrite').objectStore('pcrDocs').delete('1');
      return time;
    },
    begins,
  );

/** The same after a key press, as an edit is: the browser draws a frame before it lets the database answer. */
export async function bareEdit(/** @type {Page} */ page) {
  const time = bareSave(page, 'keydown');
  await inPage(page, bench => bench.until(() => bench.isWaiting));
  await page.keyboard.press('Shift');
  return time;
}
