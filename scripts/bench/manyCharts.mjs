/*
 * Checks that memory does not grow with the number of charts that have been opened. One documented
 * report is copied in the database, then the charts are opened, walked through and closed in one
 * page, and the heap is read twice.
 */
import {inPage, signIn, tell} from './tools/measure.mjs';
import {documented, withReport} from './tools/reports.mjs';
import {device} from './tools/site.mjs';

/** Calls documented whole, fifty times one is opened and closed. */
export default async function manyCharts() {
  const page = await device();
  await withReport(page, {vitals: 10, photos: 0}, documented);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const [record] = await bench.read(database, 'pcrDocs');
    const copies = Array.from({length: 24}, (_, n) => {
      // The copies are numbered 20000001 to 20000024. With the first report that makes 25, so each
      // is opened twice in fifty turns.
      const pcrId = String(20_000_001 + n);
      return {...record, pcrId, createDateTime: n, data: JSON.stringify({...JSON.parse(record.data), pcrId})};
    });
    await bench.store(database, 'pcrDocs', copies);
  });
  await signIn(page);
  await page.getByRole('button', {name: 'Next', exact: true}).click();
  const session = await page.context().newCDPSession(page);
  const used = [];
  for (let n = 0; n < 50; n++) {
    await page
      .locator('button.row.report')
      .nth(n % 25)
      .click();
    for (const path of ['times', 'chart', 'timeline', 'attachment', 'chart']) await page.locator(`a[href="/tabs/${path}"]`).first().click();
    await page.getByRole('button', {name: 'Close'}).click();
    await page.locator('button.row.report').first().waitFor();
    if (n !== 4 && n !== 49) continue;
    await page.waitForTimeout(1000);
    // Collected first, so that the figure holds what is still referenced and not garbage waiting
    // to be freed.
    await session.send('HeapProfiler.collectGarbage');
    used.push((await session.send('Runtime.getHeapUsage')).usedSize / 1e6);
  }
  const [fifth = Number.NaN, fiftieth = Number.NaN] = used;
  // Growth of a tenth is allowed: 40 MB after five charts would give a limit of 44 MB.
  tell('Memory after fifty charts, beside that after five', fiftieth, 1.1 * fifth, 'MB', fifth);
}
