/*
 * Measures the work with dispatch records against the bare page and a bare transaction, then
 * typing in two sections of the trip. A made-up reply supplies the records, and a first import is
 * done outside the clock. Each round then times the list from the parsed reply to its first
 * record, the closing of the question alone, and the import from the answer to the first save. The
 * slowdown comes after these rounds, so it affects the typing only.
 */
import {inPage, keysIn, median, ROUNDS, slowDown, tell, tellTimes} from './tools/measure.mjs';
import {bareSave, withOpenReport} from './tools/reports.mjs';
import {bareDevice, replies} from './tools/site.mjs';

/** Typing about the call with a processor four times slower, and a dispatch record: found among 500, and taken over into a large report. */
export default async function dispatching() {
  const bare = await bareDevice();
  const cadField = (/** @type {string} */ id, /** @type {unknown} */ value, appStateLocation = '') => ({
    id,
    value,
    appStateLocation,
    displayLabel: id,
    performImport: true,
    isAllowedToToggleImport: true,
  });
  const texts = ['address', 'aptSuiteRoom', 'crossStreetDirections', 'location', 'milePostMajorRoadway', 'zip'];
  // The fields take turns at six address texts: FIELD_7 goes to aptSuiteRoom, since 7 % 6 is 1.
  // Several fields of a record therefore aim at the same text.
  const values = Array.from({length: 59}, (_, n) => cadField(`FIELD_${n}`, `${n} Main Street`, `patient.pickupAddress.${texts[n % 6]}`));
  // The second has more fields than any real one.
  const cadRecords = Array.from({length: 500}, (_, n) => ({cadData: [cadField('ID', String(n)), ...values.slice(0, n === 1 ? 59 : 20)]}));
  replies.set('/api/Cad/retrieve', () => ({userCanDisableUnitFilter: true, cadRecords}));
  const page = await withOpenReport({vitals: 10, photos: 500_000});
  await page.getByTestId('TripInformation').click();
  await page.getByRole('button', {name: 'Unit', exact: true}).click();
  await page.getByTestId('Option_301').click();
  await page.getByRole('button', {name: 'Back'}).click();
  // Each further import asks first, so that the clock can begin with the answer.
  await page.getByTestId('CadImport').click();
  await page.getByTestId('CadRecord_0').click();
  await page.getByTestId('MultiSelectSave').click();
  await page.getByTestId('TripInformation').waitFor();

  /** @type {Record<'seen' | 'plain' | 'closed' | 'stored' | 'raw', number[]>} */
  const times = {seen: [], plain: [], closed: [], stored: [], raw: []};
  for (let round = 0; round < ROUNDS; round++) {
    times.plain.push(await inPage(bare, bench => bench.press('List', 'li')));
    // Closes the plain list again, so that the next round's press opens it.
    await bare.locator('button').click();
    times.seen.push(
      await inPage(page, async bench => {
        // Wrapping json() gives the moment at which the reply has been parsed, so neither the
        // request nor the parsing counts. It has to be put back afterwards, or each round would
        // wrap the wrapper of the round before.
        const {json} = Response.prototype;
        let arrived = 0;
        Response.prototype.json = async function () {
          const reply = await json.call(this);
          arrived = performance.now();
          return reply;
        };
        /** @type {HTMLElement} */ (document.querySelector('[data-testid=CadImport]')).click();
        const end = await bench.until(() => document.querySelector('.record'));
        Response.prototype.json = json;
        return end - arrived;
      }),
    );
    const ask = async () => {
      // Record 1 is the large one, with its ID and 59 values; the others have 21 fields.
      await page.getByTestId('CadRecord_1').click();
      await page.getByTestId('MultiSelectSave').click();
      await page.locator('#alert').waitFor();
    };
    // The question goes before anything can be stored.
    await ask();
    // How long the question takes to go when its first button is pressed. This time is granted to
    // the import on top of its limit.
    times.closed.push(
      await inPage(page, async bench => {
        const start = performance.now();
        /** @type {HTMLElement} */ (document.querySelector('#alert button')).click();
        return (await bench.until(() => !document.querySelector('#alert'))) - start;
      }),
    );
    await ask();
    times.stored.push(
      await inPage(page, async bench => {
        // Saves from before the answer are dropped, so that the first one left belongs to this
        // import.
        bench.saves.splice(0);
        const start = performance.now();
        /** @type {HTMLElement} */ (document.querySelector('#alert .primary')).click();
        await bench.until(() => bench.saves.length);
        return (bench.saves[0] ?? Number.NaN) - start;
      }),
    );
    times.raw.push(await bareSave(page));
    await page.getByTestId('TripInformation').waitFor();
  }
  // The subjects run in one process and share these replies, so the records must not stay for the
  // next one.
  replies.clear();
  tellTimes('500 dispatch records on the screen once they have come, beside a plain list of 50', times.seen, times.plain, 3);
  const {closed, stored, raw} = times;
  const name = 'A dispatch record taken over into a 500 kB report, beside a bare transaction';
  // The limit is three bare transactions and one closing of the question: with medians of 40 ms
  // and 20 ms it would be 3 * 40 + 20 = 140 ms.
  tell(name, median(stored), 3 * median(raw) + median(closed), 'ms', median(raw));

  await slowDown(bare, 4);
  await slowDown(page, 4);
  // Typed once on the bare page and used as the baseline for both sections.
  const keys = await keysIn(bare, bare.locator('input'));
  for (const [section, field] of /** @type {const} */ ([
    ['TripInformation', 'DispatchLocation'],
    ['PickupAddress', 'RFT'],
  ])) {
    await page.getByTestId(section).click();
    tellTimes(`Key press to paint in ${section}`, await keysIn(page, page.getByTestId(field)), keys, 5);
    await page.getByRole('button', {name: 'Back'}).click();
  }
}
