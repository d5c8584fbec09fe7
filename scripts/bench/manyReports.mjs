/*
 * Fills the device's database with 500 reports and signs in again, so that the application starts
 * with them. Each round then times two things: the list appearing after Next, and the list drawn
 * again after a deletion. Raw reading and parsing of the same rows is timed in between as the
 * yardstick. A round deletes one report and adds one, so the list keeps its length, and it ends
 * where Next can be pressed again.
 */
import {inPage, median, ROUNDS, signIn, tell, tellTimes} from './tools/measure.mjs';
import {bareRead} from './tools/reports.mjs';
import {device} from './tools/site.mjs';

/** A list of 500 reports of 20 kB: read again after one is deleted, and shown when the crew goes to it. */
export default async function manyReports() {
  const page = await device();
  await signIn(page);
  await inPage(page, async bench => {
    const reports = Array.from({length: 500}, (_, n) => {
      const record = {pcrId: String(20_000_000 + n), createdBy: '1001', createDateTime: n};
      const address = `${n} Main Street`;
      // The text is 8 characters repeated 2500 times, which makes the 20,000 of each report.
      const report = {...record, version: '11.0', status: 'Incomplete', patient: {pickupAddress: {address}}, text: 'Stable. '.repeat(2500)};
      return {...record, data: JSON.stringify(report)};
    });
    await bench.store(await bench.open('nelv_vyn_17'), 'pcrDocs', reports);
  });
  await signIn(page);
  // The reports are read while the crew sets up its shift.
  await page.waitForTimeout(2000);
  const shown = [];
  const read = [];
  const raw = [];
  for (let round = 0; round < ROUNDS; round++) {
    shown.push(await inPage(page, bench => bench.press('Next', '.row.report .place')));
    raw.push(await bareRead(page));
    await inPage(page, () => /** @type {HTMLElement} */ (document.querySelector('.swipe-action')).click());
    await page.getByRole('alertdialog').waitFor();
    read.push(
      await inPage(
        page,
        async (bench, round) => {
          // Another report takes its place, which only a reading of the list can show.
          const database = await bench.open('nelv_vyn_17');
          const record = await bench.read(database, 'pcrDocs', '20000000');
          const pcrId = String(30_000_000 + round);
          const place = `${round} New Street`;
          // A string pattern replaces its first match only, and pcrId is the first key in the
          // JSON. Round 3 gives report 30000003 at '3 New Street'.
          const data = record.data.replace('20000000', pcrId).replace('0 Main Street', place);
          // The wait below looks at the first row alone, so this report needs a later
          // createDateTime than the others: they have 0 to 499, and earlier rounds 500 and up.
          await bench.store(database, 'pcrDocs', [{...record, pcrId, createDateTime: 500 + round, data}]);
          // The clock starts after the write, which is no part of the figure.
          const start = performance.now();
          const ok = [...document.querySelectorAll('button')].find(({textContent}) => textContent === 'Ok');
          ok?.click();
          return (await bench.until(() => document.querySelector('.row.report .place')?.textContent?.includes(place))) - start;
        },
        round,
      ),
    );
    await page.getByRole('button', {name: 'Back'}).click();
    await page.getByRole('button', {name: 'Next', exact: true}).waitFor();
  }
  tellTimes('A report of 500 deleted and the others read again, beside raw reading and parsing', read, raw, 3);
  tell('The list of 500 reports on the screen', median(shown), 300);
}
