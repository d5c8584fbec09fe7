/*
 * Follows the events of a chart on its timeline: how they are added, ordered, filtered and
 * deleted, and how they look on a phone. `addVitals` makes entries that the tests tell apart by
 * heart rate, `drag` moves one in edit mode, and `rows` and `times` read the result off the page.
 * The helpers need a chart that is open at its timeline, which is why the tests sign in and create
 * one first.
 */
import type {Locator, Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, see, signIn, sizes, test} from './browser';
import {press, shows, type} from './typing';

const rows = (page: Page) => page.locator('.timeline-item');
const times = (page: Page) => page.locator('.timeline-item > :first-child > b').allTextContents();
const toTimeline = (page: Page) => page.getByText('Timeline').tap();

/**
 * Waits until the rate stands on the page as a text by itself, so each call needs a rate that
 * isn't shown there yet; with a repeated one the wait could end at once.
 */
async function addVitals(page: Page, time: string, rate: string) {
  await page.getByTestId('AddVitals').tap();
  await type(page, 'Assessment time', time);
  await type(page, 'Assessment date', '061426');
  await type(page, 'Heart Rate', rate);
  await page.getByTestId('Save').tap();
  await see(page.getByText(rate, {exact: true}));
}
async function drag(page: Page, handle: Locator, onto: Locator) {
  const [from, to] = [await handle.boundingBox(), await onto.boundingBox()];
  if (!from || !to) throw Error('Nothing to drag');
  const x = from.x + from.width / 2;
  await page.mouse.move(x, from.y + from.height / 2);
  await page.mouse.down();
  // Aims at 80% of the target's height, past its middle: for a target at y 500 that is 50 high,
  // the pointer ends at 540. The five steps send moves in between instead of one jump.
  await page.mouse.move(x, to.y + to.height * 0.8, {steps: 5});
  await page.locator('[data-selected]').waitFor();
  // The button is let go only when the last item of the list is the selected one; released
  // earlier, the entry could land in another place.
  await expect.poll(() => page.locator('.reorder > li').last().getAttribute('data-selected')).not.toBeNull();
  await page.mouse.up();
}

test.for(sizes)('events are put in order, and stand there after a reload, on a %s', async (size, {open}) => {
  const {page} = await open(size);
  await signIn(page);
  await press(page, 'Next');
  await press(page, 'Create Chart');
  await toTimeline(page);
  await addVitals(page, '1410', '71');
  await addVitals(page, '1420', '72');
  await addVitals(page, '1430', '73');

  // Between two others: half-way, and a minute more
  await press(page, 'Edit');
  await rows(page).nth(1).press('Enter');
  await see(page.getByText('Modify Event Time'));
  // Half-way from 14:10 to 14:30 is 14:20, which this makes 14:21.
  await press(page, 'One minute later');
  await picture(page, `event-time-${size}`);
  await press(page, 'Save');
  await see(page.getByText('(14:21)*'));

  // To the end, where nothing stands below
  await drag(page, page.locator('[data-handle]').first(), page.locator('.reorder > li').last());
  await see(page.getByText('Set Event Time'));
  await press(page, 'Clear Vitals time');
  expect(await page.getByRole('button', {name: 'Save'}).isDisabled()).toBe(true);
  await press(page, 'Vitals time HH:MM');
  for (const key of ['NumberOne', 'NumberFour', 'NumberFour', 'NumberFive']) await page.getByTestId(key).tap();
  // Closes the pad alone.
  await page.keyboard.press('Escape');
  await press(page, 'Save');
  await see(page.getByText('(14:45)*'));
  // In edit mode a changed time stands in parentheses with a star; the untouched 14:30 stays
  // plain, and after the reload all three are plain.
  expect(await times(page)).toEqual(['(14:21)*', '14:30', '(14:45)*']);
  await press(page, 'Done');

  await page.reload();
  await signIn(page);
  await press(page, 'Next');
  await page.locator('button.report').tap();
  await toTimeline(page);
  await see(rows(page).last());
  expect(await times(page)).toEqual(['14:21', '14:30', '14:45']);
  // The dragged entry began as 14:10 with rate 71; opened from the end it must say 14:45, so the
  // vitals themselves took the new time.
  await rows(page).last().tap();
  await shows(page, 'Heart Rate', '71');
  await shows(page, 'Assessment time', '14:45');
});

test('a deleted call time is gone from the times page too, and chosen kinds alone are shown', async ({open}) => {
  const {page} = await open('phone');
  await signIn(page);
  await press(page, 'Next');
  await press(page, 'Create Chart');
  await page.getByTestId('Times').tap();
  await press(page, 'At Patient: add current time');
  // Hour 25 and minute 61 are out of range, yet the message doesn't hold back the save: On Scene
  // is one of the two call times counted below.
  await type(page, 'On Scene time', '2561');
  await see(page.getByText('Must be in the format: HH:MM and between 00:00 and 23:59'));
  await press(page, 'Save');
  await see(page.getByText('All times are saved'));
  await press(page, 'Back');
  await toTimeline(page);
  await addVitals(page, '1410', '71');
  await press(page, 'Times');
  expect(await rows(page).count()).toBe(2);
  expect(await page.getByRole('button', {name: 'Edit'}).count()).toBe(0);
  await page.getByRole('button', {name: /^Delete On Scene/}).press('Enter');
  await expect.poll(() => rows(page).count()).toBe(1);
  await press(page, 'Clear filters');
  expect(await rows(page).count()).toBe(2);
  await page.getByText('At Patient').tap();
  await see(page.getByRole('button', {name: 'On Scene time HH:MM'}));
  await see(page.getByRole('button', {name: 'Clear At Patient time'}));
});

test('a phone shows remarks whole, keeps the way out of a filter in reach, and fields of the same label have names of their own', async ({
  open,
}) => {
  const {page} = await open('phone');
  await signIn(page);
  await press(page, 'Next');
  await press(page, 'Create Chart');
  await toTimeline(page);
  await page.getByTestId('AddVitals').tap();
  await press(page, 'Assessment: add current time');
  const [cross, stopwatch] = [
    page.getByRole('button', {name: 'Clear Assessment time'}),
    page.getByRole('button', {name: /add current time/}),
  ];
  const [left, right] = [await cross.boundingBox(), await stopwatch.boundingBox()];
  // The gap runs from the right edge of the cross to the left edge of the stopwatch: 300 + 40 and
  // 348 leave just the 8 pixels asked for.
  expect((right?.x ?? 0) - (left?.x ?? 0) - (left?.width ?? 0)).toBeGreaterThanOrEqual(8);
  for (const name of ['Blood pressure Method', 'Heart Rate Method', 'ECG Method']) await see(page.getByRole('button', {name, exact: true}));
  const remark =
    'Refuses the cuff; skin pink and warm; talks in whole sentences without distress; wants to be taken to the hospital of her choice.';
  await page.getByLabel('Comments').fill(remark);
  await page.getByTestId('Save').tap();
  const said = page.getByText(remark);
  await see(said);
  expect(await said.evaluate(text => text.scrollHeight - text.clientHeight)).toBe(0);
  expect(await page.getByText('SpO2').count()).toBe(0);

  await page.getByTestId('Times').tap();
  await press(page, 'On Scene: add current time');
  await page.getByTestId('Quick Actions').tap();
  await press(page, 'Cardiac Arrest');
  for (const name of ['Defibrillation', 'Epinephrine'])
    await page.locator('.quick-action', {hasText: name}).getByRole('button').last().tap();
  await page.getByTestId('Chart').tap();
  await toTimeline(page);
  const filter = page.getByRole('group', {name: 'Filter'});
  await filter.getByRole('button', {name: 'Vitals'}).tap();
  await filter.evaluate(chips => chips.scrollTo(1000, 0));
  // The topmost element at the middle of the button must be the button or lie inside it. Were it
  // scrolled away or covered, `elementFromPoint` would give something else or null, and `contains`
  // false.
  expect(
    await page.getByRole('button', {name: 'Clear filters'}).evaluate(button => {
      const {x, y, width, height} = button.getBoundingClientRect();
      return button.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    }),
  ).toBe(true);
});
