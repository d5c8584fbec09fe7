/*
 * Enlarges the stored validation document to 300 rules and times the share page from the click on
 * its link to the sight of its list. The rules are written after a first sign-in, since the
 * document must already be stored, and before withReport, whose sign-ins load the application
 * anew.
 */
import {inPage, median, ROUNDS, signIn, tell} from './tools/measure.mjs';
import {withReport} from './tools/reports.mjs';
import {device} from './tools/site.mjs';

export default async function manyRules() {
  const page = await device();
  await signIn(page);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const document = await bench.read(database, 'clientData', 'validation_application');
    // The copies go round the stored rules: if there were 40, n = 85 would repeat the one at index
    // 5 as 'rule 85'.
    const rules = Array.from({length: 300}, (_, n) => ({...document.rules[n % document.rules.length], id: `rule ${n}`}));
    await bench.store(database, 'clientData', [{...document, rules}]);
  });
  await withReport(page, {vitals: 100, photos: 100_000});
  await page.locator('button.row.report').click();
  const checked = [];
  for (let round = 0; round < ROUNDS; round++) {
    // Without leaving the share page, its old list could end the wait at the first frame.
    await page.getByTestId('Times').click();
    await page.locator('#TimesPage').waitFor();
    checked.push(
      await inPage(page, async bench => {
        const start = performance.now();
        /** @type {HTMLElement} */ (document.querySelector('a[href="/tabs/share"]')).click();
        return (await bench.until(() => document.querySelector('#SharePage ol'))) - start;
      }),
    );
  }
  tell('A 200 kB report checked by 300 rules', median(checked), 200);
}
