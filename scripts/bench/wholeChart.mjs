import {runnerImport} from 'vite';
import {inPage, keysIn, median, plainLists, ROUNDS, slowDown, tell, tellTimes} from './tools/measure.mjs';
import {bareEdit, bareRead, documented, newVitals, storedEdit, withReport} from './tools/reports.mjs';
import {bareDevice, device} from './tools/site.mjs';

/** A call documented whole, with long lists and four photos: opened, and typed in on each of its pages, with a processor four times slower. */
export default async function wholeChart() {
  const bare = await bareDevice();
  const page = await device();
  await withReport(page, {vitals: 100, photos: 4 << 20}, documented);
  const stored = [];
  const raw = [];
  await newVitals(page);
  for (let round = 0; round < ROUNDS; round++) {
    stored.push(await storedEdit(page, round));
    raw.push(await bareEdit(page));
  }
  tellTimes('An edit of a whole chart stored, beside a bare transaction', stored, raw, 2);
  const go = (/** @type {string} */ path) => inPage(page, (_, path) => history.pushState({}, '', path), path);
  await go('/tabs/chart');

  await slowDown(bare, 4);
  await slowDown(page, 4);
  const opened = [];
  const read = [];
  for (let round = 0; round < 2 * ROUNDS; round++) {
    await page.getByRole('button', {name: 'Close'}).click();
    await page.locator('button.row.report').waitFor();
    // The list is being read again.
    await page.waitForTimeout(1000);
    // One reading beside each opening would vary too much.
    read.push(await bareRead(page), await bareRead(page));
    opened.push(
      await inPage(page, async bench => {
        const start = performance.now();
        /** @type {HTMLElement} */ (document.querySelector('button.row.report')).click();
        return (await bench.until(() => document.querySelector('.chart-menu a'))) - start;
      }),
    );
  }
  const name = 'A whole chart with 100 vitals, 40 procedures and 4 MB of photos opened, beside raw reading and parsing';
  // A machine that reads fast spends most of the time on drawing: that may take as long as on other pages.
  const drawn = median(await plainLists());
  tell(name, median(opened), 2 * median(read) + 5 * drawn, 'ms', median(read));

  const {module: routes} = await runnerImport('./src/platform/routes.ts', {configFile: false, logLevel: 'warn'});
  const keys = await keysIn(bare, bare.locator('input'));
  const slowest = {path: '', times: [0]};
  // The way home closes the chart.
  const {HOME_TAB: _, ...pages} = routes.TabRoutes;
  for (const path of Object.values(pages)) {
    await go(path);
    await page.waitForTimeout(400);
    const typed = page.locator(':is(input:not([type]), [type=text], [type=search], textarea):enabled:visible').first();
    if (!(await typed.count())) continue;
    if (median(await keysIn(page, typed, [...'medics'])) <= median(slowest.times)) continue;
    // Saves may have held up most of so few keys.
    const times = await keysIn(page, typed);
    if (median(times) > median(slowest.times)) Object.assign(slowest, {path, times});
  }
  tellTimes(`Key press to paint on the slowest page of a whole chart, ${slowest.path}`, slowest.times, keys, 5);
}
