import {plainLists, slowDown, tellTimes, visits} from './tools/measure.mjs';
import {withOpenReport} from './tools/reports.mjs';

/** Pages of the report with the address in the chart's menu and what is seen last on them. */
const SECTIONS = /** @type {const} */ ([
  ['The neuro section', '/tabs/initialAssessment', '[data-testid=LevelOfConsciousness]'],
  ['The complaint page', '/tabs/ccHpi', '[data-testid=CardiacArrest]'],
]);

export default async function sectionsOfAReport() {
  const raw = await plainLists();
  const page = await withOpenReport({vitals: 10, photos: 100_000});
  await page.locator('.chart-menu a').first().waitFor();
  await slowDown(page, 4);
  for (const [name, address, seen] of SECTIONS)
    tellTimes(`${name} on the screen, beside a plain list of 50`, await visits(page, address, seen), raw, 5);
}
