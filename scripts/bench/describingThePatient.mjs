/*
 * Times two things in one open report: how soon a retrieved patient record is stored, and how soon
 * a typed letter is painted. The first part searches, takes a patient over and replaces him again
 * in each round, next to a hand-written read and store of the same report. The second slows both
 * pages down and compares the last name field with a bare input.
 */
import {inPage, keysIn, ROUNDS, slowDown, tellTimes} from './tools/measure.mjs';
import {withOpenReport} from './tools/reports.mjs';
import {bareDevice} from './tools/site.mjs';

/** The last name, typed after the patient's other pages with a processor four times slower; and a record that comes into a report of 500 kB. */
export default async function describingThePatient() {
  const bare = await bareDevice();
  const page = await withOpenReport({vitals: 100, photos: 400_000});
  await page.getByText('Patient Information').click();
  // The page that the tap leads to is drawn before a real server answers.
  await page.route('**/PatientSearch/retrieve', async route => {
    await page.waitForTimeout(100);
    await route.continue();
  });
  /** @type {number[][]} */
  const [times = [], raw = []] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    await page.getByTestId('PatientSearchButton').click();
    await page.getByTestId('LastName').fill('onedemo');
    await page.getByTestId('FirstName').fill('patient');
    await page.getByTestId('Search').click();
    await page.getByTestId('70001').waitFor();
    // Emptied just before the tap, so that saves[0] is the first save that the tap causes.
    await inPage(page, bench => void bench.saves.splice(0));
    await page.getByTestId('70001').click();
    await page.getByTestId('ReplacePatientButton').waitFor();
    // Leaves time for the save to happen, as the button alone does not show that the report has
    // been stored.
    await page.waitForTimeout(500);
    times.push(
      await inPage(page, bench => {
        const replies = /** @type {PerformanceResourceTiming[]} */ (performance.getEntriesByType('resource'));
        // The list of resources still holds the replies of earlier rounds, so the last match is
        // the one of this round.
        const reply = replies.filter(({name}) => name.endsWith('PatientSearch/retrieve')).at(-1);
        // Without a save the result is NaN, not a number that looks fast.
        return (bench.saves[0] ?? Number.NaN) - (reply?.responseEnd ?? 0);
      }),
    );
    raw.push(
      await inPage(page, async bench => {
        const database = await bench.open('nelv_vyn_17');
        const start = performance.now();
        const row = await bench.read(database, 'pcrDocs', '20000000');
        await bench.store(database, 'pcrDocs', [{...row, data: JSON.stringify({...JSON.parse(row.data), ptid: '1'})}]);
        return performance.now() - start;
      }),
    );
    await page.getByTestId('ReplacePatientButton').click();
    await page.getByRole('button', {name: 'Yes'}).click();
    await page.getByTestId('PatientSearchButton').waitFor();
  }
  tellTimes('A patient record in a 500 kB report, from reply to storage, beside a bare transaction', times, raw, 5);

  for (const entry of ['PatientMedicalHistory', 'PatientAllergies', 'PatientMedications', 'PatientDemographics']) {
    await page.getByTestId(entry).click();
    // The demographics come last and stay open, because the last name that is typed next is on
    // that page.
    if (entry !== 'PatientDemographics') await page.getByTestId('Back').click();
  }
  await slowDown(bare, 4);
  await slowDown(page, 4);
  const keys = await keysIn(page, page.getByTestId('LastName'));
  tellTimes("Key press to paint in the patient's last name", keys, await keysIn(bare, bare.locator('input')), 5);
}
