/*
 * Times edits in a new row of vitals that follows 9 or 99 others, each case on a device of its
 * own, and allows the 100th row twice the median of the 10th.
 */
import {ROUNDS, tellTimes} from './tools/measure.mjs';
import {newVitals, storedEdit, withReport} from './tools/reports.mjs';
import {device} from './tools/site.mjs';

export default async function manyVitals() {
  /** @type {number[][]} */
  const [tenth = [], hundredth = []] = [[], []];
  for (const [vitals, times] of /** @type {const} */ ([
    [9, tenth],
    [99, hundredth],
  ])) {
    const page = await device();
    await withReport(page, {vitals, photos: 0});
    await newVitals(page);
    // Eighteen edits alternate '8' and Backspace, so each digit typed is removed again.
    for (let round = 0; round < 2 * ROUNDS; round++) times.push(await storedEdit(page, round));
    await page.context().close();
  }
  tellTimes('The 100th row of vitals stored, beside the 10th', hundredth, tenth, 2);
}
