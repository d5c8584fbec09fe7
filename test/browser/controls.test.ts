/*
 * Tries out the app's controls by finger, mouse and keyboard: lists of one or several choices,
 * rows that slide, cards with a switch, the way to the top and a lookup page. Most tests run on a
 * gallery page that is built once and opened afresh through `controls`, so they need no sign-in
 * and no chart. One test goes through the app itself, as it depends on the real page around the
 * list. A choice is read from the text of its field, where label and value stand together without
 * a space.
 */
import type {Locator, Page} from 'playwright-core';
import {expect} from 'vitest';
import {type Size, see, sizes, test} from './browser';
import {gallery} from './gallery';
import {openSection, press, swipe, toCharts} from './typing';

/**
 * Started once as the module loads and kept as a promise. Each call of `controls` awaits the same
 * build.
 */
const built = gallery();
type Open = (size: Size, path: string, site: string) => Promise<{readonly page: Page}>;
const controls = async (open: Open, size: Size) => {
  const {page} = await open(size, '/test/gallery/controls.html', await built);
  page.setDefaultTimeout(10_000);
  return page;
};

/**
 * Waits until the element has left the document; being hidden is not enough. Where an element
 * stays and is merely hidden, the tests wait for that state instead.
 */
const gone = (locator: Locator) => locator.waitFor({state: 'detached'});
/**
 * Reads the focus at once without waiting, so it is called after the list is gone, when the focus
 * should be back on the field.
 */
const hasFocus = (locator: Locator) => locator.evaluate(element => element === document.activeElement);

test.for(sizes)('one option of a list is found and chosen on a %s', async (size, {open}) => {
  const page = await controls(open, size);
  const list = page.getByTestId(size === 'phone' ? 'SingleSelectModal' : 'SingleSelectPopover');
  const role = page.getByTestId('Role');

  await role.tap();
  expect(await list.getByTestId(/^Option_/).count()).toBe(12);
  // Capitals and the spaces around the word must not matter to the search.
  await list.getByTestId('Searchbar').fill(' PARA ');
  // Rows of the class `negative` are left out of the comparison, which concerns the ordinary
  // options.
  expect(await list.locator('.row:not(.negative)').allTextContents()).toEqual(['Critical Care Paramedic', 'Paramedic']);
  await list.getByText('Paramedic', {exact: true}).tap();
  await gone(list);
  expect(await role.textContent()).toBe('RoleParamedic');
  expect(await hasFocus(role)).toBe(true);

  await role.tap();
  await list.getByText('Not Recorded').tap();
  await gone(list);
  expect(await role.textContent()).toBe('RoleNot Recorded');

  await role.tap();
  expect(await list.locator('[aria-current]').allTextContents()).toEqual(['Not Recorded']);
  await list.getByText('Other').tap();
  await list.getByLabel('Describe').fill('Midwife');
  // In a list of one choice a tap counts immediately. Cancel only closes it here: the field still
  // says Other, and Midwife is there when the list is opened again.
  await list.getByRole('button', {name: 'Cancel'}).tap();
  await gone(list);
  expect(await role.textContent()).toBe('RoleOther');

  await role.tap();
  expect(await list.getByLabel('Describe').inputValue()).toBe('Midwife');
  await list.getByRole('button', {name: 'Clear'}).tap();
  await gone(list);
  expect(await role.textContent()).toBe('Role');
});

test.for(sizes)('the first tap on a list counts, however long it takes to close, on a %s', async (size, {open}) => {
  const page = await controls(open, size);
  // Lets the page animate, so that the list takes a while to close and further taps can reach it
  // meanwhile.
  await page.emulateMedia({reducedMotion: 'no-preference'});
  await page.getByTestId('Role').tap();
  await see(page.getByTestId('Option_6'));
  // Runs inside the page, since taps sent from outside would be too slow and would wait for the
  // list to be still. The clicks go to rows 5, 6, 7 and 5 again, 20 ms apart, until row 5 has left
  // the document.
  const taps = await page.evaluate(async () => {
    const rows = [...document.querySelectorAll<HTMLElement>('.picker .row')];
    let taps = 0;
    for (; rows[5]?.isConnected; taps++) {
      rows[5 + (taps % 3)]?.click();
      await new Promise(done => setTimeout(done, 20));
    }
    return taps;
  });
  // At least two clicks must have hit the closing list, or the test would prove nothing. The field
  // must then show the first one, Paramedic.
  expect(taps).toBeGreaterThan(1);
  expect(await page.getByTestId('Role').textContent()).toBe('RoleParamedic');
  // Ignoring further taps must end with the closing: a list opened anew takes a choice again.
  await page.getByTestId('Role').tap();
  await page.getByTestId('Option_7').tap();
  await gone(page.getByRole('dialog'));
  expect(await page.getByTestId('Role').textContent()).toBe('RolePhysician');
});

test('the second tap of a double tap chooses nothing from the list that the first has opened', async ({open}) => {
  const page = await controls(open, 'phone');
  // Both clicks happen within the page, so that the second follows within a frame or so of the
  // first row's appearance. It goes to whatever lies in the middle of the window, as a finger
  // would.
  await page.getByTestId('Role').evaluate(async role => {
    (role as HTMLElement).click();
    while (!document.querySelector('.modal .row')) await new Promise(requestAnimationFrame);
    (document.elementFromPoint(innerWidth / 2, innerHeight / 2) as HTMLElement).click();
  });
  // Works only if the list is still open, so it shows both that the second click chose nothing and
  // that a later tap counts.
  await page.getByTestId('Option_6').tap();
  await gone(page.getByRole('dialog'));
  expect(await page.getByTestId('Role').textContent()).toBe('RoleParamedic');
});

test('a list is used by the keyboard alone', async ({open}) => {
  const page = await controls(open, 'tablet');
  const field = page.getByTestId('Chosen');
  await field.focus();
  await page.keyboard.press('Enter');
  await see(page.getByRole('dialog'));
  // No field is focused first: the opened list itself has to take the typing as a search.
  await page.keyboard.type('emergency');
  // Goes down and up again, so both directions count towards the option that Enter takes.
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowUp', 'Enter']) await page.keyboard.press(key);
  await gone(page.getByRole('dialog'));
  expect(await field.textContent()).toBe('ChosenEmergency Medical Responder (EMR)');
  expect(await hasFocus(field)).toBe(true);
  await page.keyboard.press('Enter');
  await see(page.getByRole('dialog'));
  await page.keyboard.press('Escape');
  await gone(page.getByRole('dialog'));
  expect(await hasFocus(field)).toBe(true);
});

test('a long list is drawn as one scrolls and searched whole', async ({open}) => {
  const page = await controls(open, 'phone');
  // As where the device is busy: that the end of the list was out of sight is told along with its coming into sight.
  await page.evaluate(() => {
    // Has to be in place before the list opens, as observers made earlier would be real ones.
    // `push` returns the new length: a first report alone makes 1 and is held back, a second makes
    // 2, and then both are told together. Code that looks at the first entry only would miss that
    // the end has come into sight.
    const Observer = IntersectionObserver;
    globalThis.IntersectionObserver = class extends Observer {
      constructor(tell: IntersectionObserverCallback, options?: IntersectionObserverInit) {
        const entries: IntersectionObserverEntry[] = [];
        super((latest, observer) => entries.push(...latest) > 1 && tell(entries, observer), options);
      }
    };
  });
  await page.getByTestId('Diagnosis').tap();
  const rows = page.locator('.picker .row');
  await see(rows.first());
  expect(await rows.count()).toBe(50);
  // Rows are drawn 50 at a time, and 49, 99 and 149 are the last of the first three batches. Each
  // scroll also waits for its row, so it can't go on unless the one before has brought the next
  // batch.
  for (const reached of [49, 99, 149]) await page.getByTestId(`Option_${reached}`).scrollIntoViewIfNeeded();
  // This entry lies far beyond the rows drawn so far, so it is found only if the search covers the
  // whole list.
  await page.getByTestId('Searchbar').fill('4999');
  expect(await rows.count()).toBe(1);
  await page.getByTestId('Searchbar').fill('5000');
  await see(page.getByText('No Results Found For "5000"'));
});

test.for(sizes)('several options of a list are handed over by Save alone on a %s', async (size, {open}) => {
  const page = await controls(open, size);
  const list = page.getByTestId(size === 'phone' ? 'MultiSelectModal' : 'MultiSelectPopover');
  const roles = page.getByTestId('Roles');
  const before = await roles.textContent();

  await roles.tap();
  await list.getByText('Physician').tap();
  // Who presses beside it has forgotten that nothing is handed over yet; less than that is a finger that bounces.
  await page.waitForTimeout(350);
  // A press in the corner, outside the list. The Cancel after it can only be tapped if the list
  // has stayed open.
  await page.mouse.click(5, 5);
  await list.getByRole('button', {name: 'Cancel'}).tap();
  await gone(list);
  expect(await roles.textContent()).toBe(before);

  await roles.tap();
  // Rules out the options chosen so far, so no checkbox may remain ticked.
  await list.getByText('Not Recorded').tap();
  expect(await list.getByRole('checkbox', {checked: true}).count()).toBe(0);
  await list.getByText('Physician').tap();
  // Other needs a description. Until there is one, Save is locked and the reason is shown.
  await list.getByText('Other').tap();
  expect(await list.getByRole('button', {name: 'Save'}).isDisabled()).toBe(true);
  await see(list.getByText('Description is required'));
  await list.getByLabel('Describe').fill('Midwife');
  await list.getByRole('button', {name: 'Save'}).tap();
  await gone(list);
  expect(await roles.textContent()).toBe('RolesPhysician, Other');
});

test('a list in the middle of a low screen keeps its Save in reach', async ({open}) => {
  const {page} = await open('tablet');
  // An iPad with larger text, held sideways.
  await page.setViewportSize({width: 944, height: 656});
  await toCharts(page);
  await press(page, 'Create Chart');
  await openSection(page, 'FactorsAffectingCare');
  await press(page, 'Turn-Around Factors');
  const save = page.getByTestId('MultiSelectSave');
  await see(save);
  // A tap of the test would bring it into sight, a finger can't.
  expect(await save.evaluate(button => button.getBoundingClientRect().bottom <= innerHeight)).toBe(true);
});

test('a row slides aside to its action under a finger, a mouse and the keyboard', async ({open}) => {
  const page = await controls(open, 'phone');
  const row = (name: string) => page.locator('.swipe-row', {hasText: name});
  const remove = (name: string) => page.getByRole('button', {name: `Delete ${name}`});
  // Scrolls before it measures, as the mouse and the finger work with coordinates of the window,
  // which a scroll would make wrong.
  const middle = async (name: string) => {
    await row(name).scrollIntoViewIfNeeded();
    const box = await row(name).boundingBox();
    if (!box) throw Error(`${name} isn't in sight.`);
    return {x: box.x + box.width / 2, y: box.y + box.height / 2};
  };

  await swipe(page, await middle('Aspirin'), -80);
  await see(page.locator('.swipe-row[data-open]'));
  await remove('Aspirin').tap();
  await gone(row('Aspirin'));

  // The same 80 pixels to the left as with the finger, sent in five moves, so that the row sees a
  // drag and not a jump.
  const start = await middle('Heparin');
  await page.mouse.move(start.x, start.y);
  await page.mouse.down();
  await page.mouse.move(start.x - 80, start.y, {steps: 5});
  await page.mouse.up();
  // A press elsewhere must close the open row without deleting anything, as Heparin is still
  // needed below.
  await page.getByRole('heading', {name: 'Rows that slide'}).click();
  await gone(page.locator('.swipe-row[data-open]'));

  // The action is reached by focus alone, with no row slid aside before.
  await remove('Heparin').focus();
  await page.keyboard.press('Enter');
  await gone(row('Heparin'));
  expect(await page.locator('.swipe-row').count()).toBe(2);
});

test('a list opened from a row that slides leaves the row in its place', async ({open}) => {
  const page = await controls(open, 'tablet');
  await page.getByTestId('Crew Member').click();
  const option = await page.getByTestId('Option_2').boundingBox();
  if (!option) throw Error('The list is not open.');
  // Drags 110 pixels to the left within the option, further than the 80 that open a row above. The
  // list belongs to a row that slides, but the drag must not move that row; it counts as a tap on
  // the option.
  await page.mouse.move(option.x + 200, option.y + 10);
  await page.mouse.down();
  await page.mouse.move(option.x + 90, option.y + 10, {steps: 5});
  await page.mouse.up();
  await gone(page.getByRole('dialog'));
  expect(await page.getByTestId('Crew Member').textContent()).toBe('Crew MemberCritical Care Paramedic');
  expect(await page.locator('.swipe-row[data-open]').count()).toBe(0);
});

test('the way back to the top is offered once a page is scrolled', async ({open}) => {
  const page = await controls(open, 'phone');
  const content = page.locator('.content');
  const top = page.getByRole('button', {name: 'Scroll to top'});
  // The limit is 40 pixels: at 40 the button stays away, at 41 it appears.
  await content.evaluate(element => element.scrollTo(0, 40));
  expect(await top.isVisible()).toBe(false);
  await content.evaluate(element => element.scrollTo(0, 41));
  await see(top);
  await top.tap();
  await top.waitFor({state: 'hidden'});
  expect(await content.evaluate(element => element.scrollTop)).toBeLessThanOrEqual(40);
});

test('a card with a switch opens and closes with it, not by its heading alone', async ({open}) => {
  const page = await controls(open, 'phone');
  const card = page.locator('.accordion', {hasText: 'Burns'});
  // While the switch is off, the heading does nothing. Once it is on, the heading folds the card
  // and unfolds it, and switching off hides the content again.
  await card.getByText('Burns').tap();
  expect(await card.getByText('None').isVisible()).toBe(false);
  await card.getByRole('switch').tap();
  await see(card.getByText('None'));
  await card.getByText('Burns').tap();
  await card.getByText('None').waitFor({state: 'hidden'});
  await card.getByText('Burns').tap();
  await see(card.getByText('None'));
  await card.getByRole('switch').tap();
  await card.getByText('None').waitFor({state: 'hidden'});
});

test('frequent options stand above the others on a lookup page', async ({open}) => {
  const page = await controls(open, 'phone');
  await page.getByRole('button', {name: 'Lookup'}).tap();
  // Takes in the headings of the groups as well as the options, so the texts below also tell which
  // groups are shown. For paramedic that is Common without A-Z; for zz it is A-Z with the message
  // that nothing was found.
  const lines = page.locator('.picker li');
  await page.getByTestId('SearchBar').fill('paramedic');
  expect(await lines.allTextContents()).toEqual(['Common', 'Critical Care Paramedic', 'Paramedic']);
  await page.getByText('Paramedic', {exact: true}).tap();
  expect(await page.locator('[aria-current]').allTextContents()).toEqual(['Paramedic']);
  await page.getByTestId('SearchBar').fill('zz');
  expect(await lines.allTextContents()).toEqual(['A-Z', 'No Results Found For "zz"']);
  await page.getByTestId('BackSingleSelect').tap();
  await see(page.getByRole('heading', {name: 'Controls'}));
});
