/*
 * Drives a gallery page of form rows and compares what the controls show with what the store
 * holds. `opened` gives each test its page and the helpers to move between paths, read the stored
 * samples and find a field. Moving goes through `history` inside the loaded page, so what was
 * entered before is still there afterwards.
 */
import {expect} from 'vitest';
import type {Sections} from '../gallery/sections';
import {picture, type Size, sizes, test, type Visit} from './browser';
import {gallery} from './gallery';

/**
 * The build starts once, when the module loads; each test awaits the same promise, so a failed
 * build fails them all.
 */
const built = gallery();
/**
 * Lives in the page and not in this process, so it can be called only inside `page.evaluate`.
 */
declare const state: () => Sections;
type Open = (size: Size, path: string, site: string) => Promise<Pick<Visit, 'page'>>;

const opened = async (open: Open, size: Size) => {
  const {page} = await open(size, '/test/gallery/rows.html', await built);
  page.setDefaultTimeout(15_000);
  // `pushState` neither loads a page nor fires `popstate`. The path is passed as an argument
  // because the function runs in the browser and cannot see the variables here.
  const go = (path: string) => page.evaluate(path => history.pushState({}, '', path), path);
  const stored = () => page.evaluate(() => state().samples);
  return {page, go, stored, field: (testId: string) => page.getByTestId(testId)};
};

test.for(sizes)('each kind of form row on a %s: from the control to the record, and what follows', async (size, {open}) => {
  const {page, go, stored, field} = await opened(open, size);
  const type = async (testId: string, keys: string) => {
    await field(testId).tap();
    await page.keyboard.type(keys);
    await page.keyboard.press('Enter');
  };
  // It would hide at once, and take the keyboard with it
  await type('Year', '2025');
  await field('Plate').fill('');
  // An emptied Plate disables Miles but must itself stay in the page.
  expect([await field('Plate').count(), await field('Miles').isDisabled()]).toEqual([1, true]);
  await field('Plate').fill('18j');
  // Puts the caret between 8 and j, so that 's' makes '18sj'. The text composed next must land
  // behind the s, which it does only if the caret keeps its place while the value is rewritten in
  // capitals.
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.type('s');
  // A phone's keyboard may still change what it composes.
  const keyboard = await page.context().newCDPSession(page);
  // A new composition replaces the one before it: 'y' becomes 'u', and the stored plate is '18SUJ'
  // without a Y.
  for (const text of ['y', 'u']) await keyboard.send('Input.imeSetComposition', {text, selectionStart: 1, selectionEnd: 1});
  await type('Miles', '.5');
  await type('Ssn', '123456789');
  await type('Rate', '72');
  await page.getByRole('button', {name: 'This Year'}).tap();
  expect(await stored()).toMatchObject({plate: '18SUJ', miles: '0.5', ssn: '123-45-6789', rate: '72', year: '2026'});

  await page.getByRole('button', {name: 'Clear Mileage'}).tap();
  expect((await stored()).miles).toBe('0');

  await page.getByText('Immunization type is required').waitFor();
  await field('Vaccine').tap();
  await page.getByTestId('Option_2').tap();
  await page.getByLabel('Describe').fill('Yellow fever');
  await picture(page, `rows-describe-${size}`);
  // Closes the choice, yet 'Other' and its description are expected in the record below.
  await page.getByTestId('SingleSelectModalCancel').tap();
  await page.getByRole('button', {name: 'Right'}).tap();
  // Both switches have the same name and are told apart by their order on the page.
  await page.getByRole('switch', {name: 'Unknown'}).first().tap();
  await page.getByRole('switch', {name: 'Unknown'}).last().tap();
  // A finger that bounces means one press.
  await page.getByRole('switch', {name: 'Chemically Paralyzed'}).dblclick();
  await field('Hospital').tap();
  expect(await stored()).toMatchObject({
    side: {name: 'Right'},
    vaccine: {name: 'Other'},
    otherVaccine: 'Yellow fever',
    paralyzed: true,
    hospital: {name: 'General'},
    seen: null,
    witnessed: null,
    unkWitnessed: 1,
  });
  expect([await field('Seen').isDisabled(), await field('Folded').getByLabel('Complete').count()]).toEqual([true, 1]);
  await picture(page, `rows-${size}`);

  // The page is left straight after the filling, without Enter or a tap elsewhere; the town must
  // be stored all the same, with its code.
  await field('Town').fill('Selma');
  await go('/tabs/chart');
  await page.getByText('Chart', {exact: true}).waitFor();
  expect((await stored()).town).toEqual({name: 'Selma', code: '2407'});
});

test('a folded field is in sight for who was sent to it, and stays while it is typed in', async ({open}) => {
  const {page, field} = await opened(open, 'phone');
  // Calls `pushState` directly, since `go` passes an empty state and the setter in the state tells
  // which field is sought.
  await page.evaluate(() => history.pushState({setter: 'samples/SET_PLATE'}, '', '/folded'));
  await field('FoldedPlate').fill('');
  await field('FoldedPlate').fill('22-A-1');
  await page.getByRole('heading', {name: 'Folded'}).tap();
  await field('FoldedPlate').waitFor();
});

test('a card changes its own entry and goes with its button', async ({open}) => {
  const {page, go, stored, field} = await opened(open, 'phone');
  await go('/cards');
  await field('AddMedication').tap();
  // Test ids count cards from 0 and button names from 1: this types into the second card, while
  // 'Delete Medication 1' removes the first and leaves '50'.
  await field('Medication1').tap();
  await page.keyboard.type('50');
  await page.keyboard.press('Enter');
  expect((await stored()).doses.map(({amount}) => amount)).toEqual(['', '50']);
  // The second press would meet the next card.
  await page.getByRole('button', {name: 'Delete Medication 1'}).dblclick();
  expect((await stored()).doses.map(({amount}) => amount)).toEqual(['50']);
  await field('Folded').getByLabel('Complete').waitFor();
});

test.for(sizes)('a hub on a %s: an entry is chosen, names what it holds, and Back begins anew', async (size, {open}) => {
  const {page, go, field} = await opened(open, size);
  const isPhone = size === 'phone';
  // The test ids of the menu entries marked as current; on a phone the list is expected to be
  // empty once an entry is open.
  const current = () => page.locator('nav.menu [aria-current]').evaluateAll(rows => rows.map(row => (row as HTMLElement).dataset.testid));
  await go('/hub');
  await field('WorkEntry').tap();
  if (isPhone) await page.getByRole('heading', {name: 'Folded'}).waitFor();
  await field('Folded').getByRole('button').tap();
  await field('FoldedPlate').fill('18SUJ');
  if (isPhone) await field('Back').tap();
  // `textContent` joins the parts without spaces: 'Work', 'What unfolds' and the plate '18SUJ'.
  expect(await field('WorkEntry').textContent()).toBe('WorkWhat unfolds18SUJ');

  await field('ChosenEntry').tap();
  await page.getByText('Eye Opening').waitFor();
  expect(await current()).toEqual(isPhone ? [] : ['ChosenEntry']);
  expect(await field('Save').count()).toBe(isPhone ? 1 : 0);

  await go('/segments');
  await field('ChosenEntry').tap();
  await field('Others').tap();
  await page.getByRole('heading', {name: 'Others'}).waitFor();
  if (!isPhone) expect(await current()).toEqual(['ChosenEntry']);
  await field('Back').first().tap();
  await page.getByText('Chart', {exact: true}).waitFor();
  // 'ChosenEntry' was the last one tapped, so 'work' shows that Back has reset the choice.
  expect(await page.evaluate(() => state().shown.option)).toBe('work');
});
