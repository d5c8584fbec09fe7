/*
 * Times how soon a page with a very long list of impressions shows its first option, and how soon
 * a letter typed into a long text is painted. The impressions replace those that the sign-in left
 * in the database, before the report is opened. Both results are set beside plain elements on a
 * page that is slowed down alike.
 */
import {inPage, keysIn, plainLists, signIn, slowDown, tellTimes, visits} from './tools/measure.mjs';
import {withReport} from './tools/reports.mjs';
import {bareDevice, device} from './tools/site.mjs';

/** 5,000 impressions to choose from, and typing in a narrative of 9,000 characters. */
export default async function impressionsAndNarrative() {
  const page = await device();
  await signIn(page);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const impressions = await bench.read(database, 'clientData', 'v_primpression');
    // The ids start at 1000, so Option_1000, which the visits wait for, is the first option.
    const entity = Array.from({length: 5000}, (_, n) => ({id: 1000 + n, name: `Impression ${n}`, nemsisCode: String(n)}));
    await bench.store(database, 'clientData', [{...impressions, entity}]);
  });
  await withReport(page, {vitals: 10, photos: 100_000});
  await page.locator('button.row.report').click();
  await page.locator('a[href="/tabs/ccHpi"]').click();
  await page.getByTestId('DiagnosisSegment').click();
  await slowDown(page, 4);
  const shown = await visits(page, '/tabs/diagnosis/impression', '[data-testid=Option_1000]');
  tellTimes('5,000 impressions on their page, beside a plain list of 50', shown, await plainLists(), 5);

  await page.getByRole('button', {name: 'Back'}).click();
  await page.locator('a[href="/tabs/patientNarrative"]').click();
  const narrative = page.locator('textarea');
  // The sentence has 20 characters with its last space, and 450 of them make the 9,000.
  await narrative.fill('Found on the floor. '.repeat(450));
  const bare = await bareDevice();
  await slowDown(bare, 4);
  const raw = await keysIn(bare, bare.locator('input'));
  tellTimes('Key press to paint in a narrative of 9,000 characters', await keysIn(page, narrative), raw, 5);
}
