/*
 * Compares a list of 5,000 options and two text fields with their counterparts on a bare page. The
 * long list is written into the page's own database between two sign-ins: the first provides the
 * record that is changed, the second comes before the list is opened. The lists are timed at full
 * speed, the typing after the slowdown.
 */
import {inPage, keysIn, ROUNDS, signIn, slowDown, tellTimes} from './tools/measure.mjs';
import {bareDevice, device} from './tools/site.mjs';

/** Typing with a processor four times slower: in a login field and in the search of 5,000 options. And how fast that list opens. */
export default async function fieldsAndLists() {
  const bare = await bareDevice();
  const page = await device();
  await signIn(page);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const units = await bench.read(database, 'clientData', 'units');
    const entity = Array.from({length: 5000}, (_, n) => ({id: 1000 + n, name: `Medic ${n}`, nemsisCode: String(n)}));
    await bench.store(database, 'clientData', [{...units, entity}]);
  });
  await signIn(page);
  const lists = /** @type {const} */ ([
    [page, 'Unit', '[data-testid^=Option_]', () => page.keyboard.press('Escape')],
    [bare, 'List', 'li', () => bare.locator('button').click()],
  ]);
  /** @type {number[][]} */
  const [opened = [], plain = []] = [[], []];
  for (let round = 0; round < ROUNDS; round++)
    for (const [n, [page, button, row, close]] of lists.entries()) {
      // The button and the row go along as an argument, because the function runs in the browser
      // and cannot see the variables of this loop.
      const time = await inPage(page, (bench, [button, row]) => bench.press(button, row), /** @type {const} */ ([button, row]));
      (n ? plain : opened).push(time);
      await close();
      // The old rows must be gone, or the next press would find one at once and measure nothing.
      await page.locator(row).first().waitFor({state: 'detached'});
    }
  tellTimes('5,000 options opened, beside a plain list of 50', opened, plain, 3);

  await slowDown(bare, 4);
  await slowDown(page, 4);
  const raw = await keysIn(bare, bare.locator('input'));
  await page.getByRole('button', {name: 'Unit', exact: true}).click();
  tellTimes('Key press to paint in their search', await keysIn(page, page.getByTestId('Searchbar')), raw, 5);
  await page.goto('/');
  tellTimes('Key press to paint in a login field', await keysIn(page, page.getByLabel('Username')), raw, 5);
}
