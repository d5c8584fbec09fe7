/*
 * Times taps on the drawing of the body, then the way from the drawing to the list of findings.
 * Both parts use the same tap helper, which returns the time until the shape's look has changed.
 * For the findings the taps only prepare the page, and the clock covers the press of the button up
 * to the first row.
 */
import {inPage, ROUNDS, slowDown, tellTimes} from './tools/measure.mjs';
import {withOpenReport} from './tools/reports.mjs';
import {bareDevice} from './tools/site.mjs';

/** @typedef {import('playwright-core').Page} Page */

/** Parts of the body tapped in a 200 kB report, and the findings of one part and of ten, with a processor four times slower. */
export default async function examination() {
  const bare = await bareDevice();
  const page = await withOpenReport({vitals: 10, photos: 200_000});
  await page.getByText('Additional Assessments').click();
  await page.getByRole('button', {name: 'Create Assessment'}).click();
  await page.locator('#front-body').waitFor();
  await slowDown(bare, 4);
  await slowDown(page, 4);
  const tap = (/** @type {Page} */ page, /** @type {number} */ part) =>
    inPage(
      page,
      async (bench, part) => {
        const shape = /** @type {SVGElement} */ (document.querySelector(`[data-part="${part}"]:not(.margins *)`));
        const before = shape.dataset.look;
        const start = performance.now();
        // An SVG element has no click() method, so the event is made by hand; it must bubble to
        // reach a listener further up.
        shape.dispatchEvent(new MouseEvent('click', {bubbles: true}));
        return (await bench.until(() => shape.dataset.look !== before)) - start;
      },
      part,
    );
  const [taps, raw] = [[], []].map(times => /** @type {number[]} */ (times));
  // The same part is tapped over and over, which works only as long as each tap changes its look;
  // otherwise the wait would not be met.
  for (let round = 0; round < 2 * ROUNDS; round++) {
    taps?.push(await tap(page, 62));
    raw?.push(await tap(bare, 25));
  }
  tellTimes('A tap on a part of the body to its colour, beside one of 50 plain shapes', taps ?? [], raw ?? [], 5);

  const arms = [38, 37, 54, 53, 68, 67, 62, 61, 66, 65];
  /** @type {number[][]} */
  const [ofTen = [], ofOne = []] = [[], []];
  for (let round = 0; round < ROUNDS; round++)
    for (const [times, parts] of /** @type {const} */ ([
      [ofTen, arms],
      [ofOne, arms.slice(0, 1)],
    ])) {
      // Ten taps lead to the one list and a single tap, on part 38, to the other.
      for (const part of parts) await tap(page, part);
      times.push(await inPage(page, bench => bench.press('Document Findings', '#presence-absence-toggle-row .row')));
      await page.getByTestId('Back').click();
      await page.locator('#front-body').waitFor();
    }
  tellTimes('The findings of ten parts on the screen, beside those of one', ofTen, ofOne, 3);
}
