/*
 * Tries the controls for typing on a gallery page, without signing in: number pad, slider, text
 * areas, times and dates, calendar, and lists of options. `controls` waits for the one build
 * shared by the tests and opens the page; then taps, touches and keys go in, and `value` and
 * `focused` tell what a field shows and where the keyboard is. Some fields hold a value from the
 * start, so results such as 95 or 98.4- include what stood there before. Raw touches go through a
 * DevTools session where the time or place of a finger matters.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {formatFullDate} from '../../src/platform/dateTime';
import {type Size, see, sizes, test} from './browser';
import {gallery} from './gallery';
import {touchTogether} from './typing';

/**
 * Started once while the module loads; the tests await the same promise, so a failed build fails
 * each of them.
 */
const built = gallery();
type Open = (size: Size, path: string, site: string) => Promise<{readonly page: Page}>;
const controls = async (open: Open, size: Size) => {
  const {page} = await open(size, '/test/gallery/typed.html', await built);
  page.setDefaultTimeout(10_000);
  return page;
};
/** A field's text without its label. */
const value = async (page: Page, testId: string) => page.getByTestId(testId).locator('.field-value').allTextContents();
const focused = (page: Page) => page.evaluate(() => (document.activeElement as HTMLElement).dataset.testid);

test.for(sizes)('one field after the other is typed on the pad of a %s, each in sight', async (size, {open}) => {
  const page = await controls(open, size);
  const pad = page.getByRole('dialog');
  // Two boxes don't overlap if one ends before the other begins, in height or in width. Touching
  // edges count as apart: a field from 200 to 250 and a pad from 250 down pass.
  const seeBoth = async (field: string) => {
    const [box, keypad] = [await page.getByTestId(field).boundingBox(), await pad.boundingBox()];
    if (!box || !keypad) throw Error(`${field} or its pad isn't shown`);
    const isAbove = box.y + box.height <= keypad.y || keypad.y + keypad.height <= box.y;
    expect(isAbove || box.x + box.width <= keypad.x || keypad.x + keypad.width <= box.x).toBe(true);
  };
  const typeOn = async (field: string, keys: string[]) => {
    await page.getByTestId(field).tap();
    for (const key of keys) await pad.getByTestId(key).tap();
    await seeBoth(field);
  };
  // Low on a phone the pad opens under the finger: one that bounces types nothing.
  await page.getByTestId('last').evaluate(field => field.scrollIntoView({block: 'end'}));
  await page.getByTestId('last').dblclick();
  // 1, 2, 0 and Backspace leave 12; had the bouncing tap before it typed a key, something more
  // would stand there.
  await typeOn('last', ['NumberOne', 'NumberTwo', 'NumberZero', 'Backspace']);
  await typeOn('diastolic', ['Backspace', 'NumberEight', 'NumberZero', 'NumberP']);
  // The field holds 98.4 already: a second decimal point is refused, the hyphen is taken.
  await typeOn('temperature', ['NumberDecimalPoint', 'NumberHyphen']);
  expect([await value(page, 'last'), await value(page, 'diastolic'), await value(page, 'temperature')]).toEqual([
    ['12'],
    ['80P'],
    ['98.4-'],
  ]);

  await pad.getByRole('button', {name: 'Done'}).tap();
  // Done takes the pad away and gives the focus back to the field typed last; the cross then
  // empties it without opening the pad.
  expect([await pad.count(), await focused(page)]).toEqual([0, 'temperature']);
  await page.getByRole('button', {name: 'Clear Temperature'}).tap();
  expect([await pad.count(), await value(page, 'temperature')]).toEqual([0, []]);

  // Held sideways there is room beside the field alone.
  await page.setViewportSize({width: 844, height: 390});
  for (const field of ['systolic', 'temperature', 'last']) {
    await typeOn(field, ['NumberOne', 'NumberZero']);
    await pad.getByRole('button', {name: 'Done'}).tap();
  }
  expect(await value(page, 'temperature')).toEqual(['10']);

  // The device is turned while a pad is open.
  await typeOn('last', ['NumberOne']);
  // The page is 844 wide at this point, so it is turned upright and back; after each turn the open
  // pad must still take a key and leave the field in sight.
  for (const [width, height] of [
    [390, 844],
    [844, 390],
  ] as const) {
    await page.setViewportSize({width, height});
    await pad.getByTestId('NumberZero').tap();
    await seeBoth('last');
  }
});

test('a finger moves the knob of a slider, not its line, and a hand that rests or scrolls documents nothing', async ({open}) => {
  const page = await controls(open, 'phone');
  const slider = page.getByRole('slider');
  await slider.scrollIntoViewIfNeeded();
  const {x, y, width, height} = (await slider.boundingBox()) ?? expect.fail('no slider');
  const session = await page.context().newCDPSession(page);
  // The touches are of the second before.
  await page.waitForFunction(() => performance.now() > 1500);
  /** Puts a finger down beside the knob of one value, draws it to others, and lifts it after so many seconds. */
  const drag = async (from: number, to: readonly number[], {seconds = 0.3, down = 0} = {}) => {
    // In seconds, and one second back, so that even a touch lifted 0.6 s after the start lies in
    // the past when it is sent.
    const began = Date.now() / 1000 - 1;
    const finger = (type: 'touchStart' | 'touchMove' | 'touchEnd', after: number, value?: number) => {
      // The values 0 to 10 spread over the width less 16 px at both ends, and the finger lands 8
      // px to the right of the spot. In a slider 332 wide, 5 gives 16 + 150 + 8 = 174. With `down`
      // at 600 the move after 0.05 s is 30 px higher up, which makes the gesture a scroll.
      const place = {x: x + 16 + ((value ?? 0) / 10) * (width - 32) + 8, y: y + height / 2 - after * down};
      return session.send('Input.dispatchTouchEvent', {type, timestamp: began + after, touchPoints: value === undefined ? [] : [place]});
    };
    await finger('touchStart', 0, from);
    for (const [n, value] of to.entries()) await finger('touchMove', (n + 1) / 20, value);
    await finger('touchEnd', seconds);
    return page.getByTestId('documented').textContent();
  };
  // The knob starts at 0: a touch or a pull at 6 finds just the line and documents nothing, nor
  // does a finger that stays on the knob for 0.6 s. A tap of 0.3 s documents 0, the drag makes it
  // 5, and the scroll that begins on the knob leaves 5.
  expect(await drag(6, [])).toBe('');
  expect(await drag(6, [7, 8])).toBe('');
  expect(await drag(0, [], {seconds: 0.6})).toBe('');
  expect(await drag(0, [])).toBe('0');
  expect(await drag(0, [1, 3, 5])).toBe('5');
  expect(await drag(5, [])).toBe('5');
  expect(await drag(5, [5.2, 5.6, 6.4], {down: 600})).toBe('5');
  await slider.press('ArrowRight');
  // A mouse may use the line: 16 px from the left is the place of 0, whatever the arrow key made
  // of 5.
  await slider.click({position: {x: 16, y: 20}});
  expect(await page.getByTestId('documented').textContent()).toBe('0');
});

test('two thumbs type as fast as they like', async ({open}) => {
  const page = await controls(open, 'phone');
  await page.getByTestId('systolic').tap();
  const places = await page.getByTestId(/^Number(One|Three)$/).evaluateAll(keys =>
    keys.map(key => {
      const {x, y, width, height} = key.getBoundingClientRect();
      return {x: x + width / 2, y: y + height / 2};
    }),
  );
  // No thumb is quite still.
  await touchTogether(page, places, 6);
  await expect.poll(() => value(page, 'systolic')).toEqual(['13']);

  // Beside a hand that rests on a key, which must not make 1 of 10.
  const session = await page.context().newCDPSession(page);
  const [hand, finger] = places.map((place, id) => ({...place, id}));
  const touch = (type: 'touchStart' | 'touchEnd', ...fingers: (typeof hand)[]) =>
    session.send('Input.dispatchTouchEvent', {type, touchPoints: fingers.flatMap(finger => finger ?? [])});
  await touch('touchStart', hand);
  await page.waitForTimeout(600);
  // The hand that came down 600 ms earlier is still there, so it is listed again beside the
  // finger. The 3 is added to 13, the resting 1 is not: 133.
  await touch('touchStart', hand, finger);
  await touch('touchEnd', finger);
  await touch('touchEnd', hand);
  await expect.poll(() => value(page, 'systolic')).toEqual(['133']);
});

test('a keyboard types into the open field and keeps its own keys', async ({open}) => {
  const page = await controls(open, 'tablet');
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };
  await page.getByTestId('systolic').focus();
  // 1, 2 and 0 are taken, q is ignored, Backspace removes the 5, and F2 and the combinations with
  // Control or Alt type nothing: 120.
  await press('Enter', '1', '2', 'q', '0', '5', 'Backspace', 'Control+5', 'Alt+5', 'F2');
  expect(await value(page, 'systolic')).toEqual(['120']);
  // Not on to the cross, where the next Enter would erase what was typed.
  await press('Tab');
  expect([await focused(page), await page.getByRole('dialog').count()]).toEqual(['diastolic', 0]);

  // A key pressed with the mouse isn't pressed again by Enter, which ends the typing
  await press('Enter');
  await page.getByTestId('NumberFive').click();
  // The field began with 9 and the click made it 95. If Enter pressed the focused key again, 955
  // would stand here; the 7 comes after the typing has ended and is lost.
  await press('Enter', '7');
  expect(await value(page, 'diastolic')).toEqual(['95']);

  await page.getByTestId('systolic').click();
  await page.getByTestId('first').click();
  // The pad of systolic was opened before the name was clicked; from then on the keys belong to
  // the name.
  await press('End', '7');
  expect([await page.getByTestId('first').inputValue(), await value(page, 'systolic')]).toEqual(['Eleanor7', ['120']]);
  // Who takes back a digit doesn't mean the name.
  await page.getByTestId('systolic').focus();
  // Control+z must not undo the 7 in the name, while the 1 still goes to the open field, after
  // 120.
  await press('Enter', 'Control+z', '1');
  expect([await page.getByTestId('first').inputValue(), await value(page, 'systolic')]).toEqual(['Eleanor7', ['1201']]);
});

test('a text that is longer than its field is read whole, and stays one line in the report', async ({open}) => {
  const page = await controls(open, 'phone');
  const field = page.getByTestId('first');
  await field.fill('Eleanor Marguerite\nRosalind Wilhelmina Theodora');
  // The line break becomes a space, so the value is one line even where the area wraps it on the
  // page.
  expect(await field.inputValue()).toBe('Eleanor Marguerite Rosalind Wilhelmina Theodora');
  const hidden = await field.evaluate(area => [area.scrollWidth - area.clientWidth, area.scrollHeight - area.clientHeight]);
  expect(hidden).toEqual([0, 0]);
  await field.press('Enter');
  expect(await focused(page)).toBeUndefined();
});

test('a time and a date are typed without their separators, or stamped', async ({open}) => {
  const page = await controls(open, 'phone');
  // Month 5 is June. The stamp below must read 09:05 and 06/14/26 and replace both texts typed
  // before it.
  await page.clock.setFixedTime(new Date(2026, 5, 14, 9, 5, 7));
  const row = page.locator('.times-row', {hasText: 'Staging'});
  const shown = () => row.locator('.field-value').allTextContents();
  await row.getByRole('button', {name: /^Staging time/}).tap();
  await page.keyboard.type('1430');
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Backspace');
  expect(await shown()).toEqual(['14:']);
  await page.keyboard.type('30');
  await row.getByRole('button', {name: /^Staging date/}).tap();
  await page.keyboard.type('061326');
  expect(await shown()).toEqual(['14:30', '06/13/26']);
  // On the narrowest phones a date still stands in one line, as a time does.
  await page.setViewportSize({width: 345, height: 700});
  // A date broken over two lines would be higher than the time beside it.
  const [time, date] = await row.locator('.field-value').evaluateAll(values => values.map(value => value.clientHeight));
  expect(date).toBe(time);
  await row.getByRole('button', {name: 'Staging: add current time'}).tap();
  expect(await shown()).toEqual(['09:05', '06/14/26']);
});

test.for(sizes)('a field holds a value or a pertinent negative on a %s', async (size, {open}) => {
  const page = await controls(open, size);
  const list = page.getByRole('dialog');
  await page.getByTestId('diastolic').tap();
  await list.getByRole('button', {name: 'Cannot Complete'}).tap();
  await list.getByText('Refused').tap();
  await list.waitFor({state: 'detached'});
  expect([await value(page, 'diastolic'), await focused(page)]).toEqual([['Refused'], 'diastolic']);
  await page.getByTestId('diastolic').dblclick();
  await list.getByRole('button', {name: 'Clear'}).tap();
  await list.waitFor({state: 'detached'});
  expect(await value(page, 'diastolic')).toEqual([]);

  // The narrative shows its negative in an element with another test id, the surname in its own.
  // In both, the negative takes the place of the typed text, and clearing gives an empty field,
  // not the old text.
  for (const [label, testId, negativeId] of [
    ['Last Name', 'surname', 'surname'],
    ['Narrative', 'narrative', 'narrative-pnnv'],
  ] as const) {
    await page.getByTestId(testId).fill('Whitcombe');
    await page.locator('.field', {hasText: label}).getByRole('button', {name: 'Cannot Complete'}).tap();
    await list.getByText('Not Recorded').tap();
    await list.waitFor({state: 'detached'});
    expect(await page.getByTestId(negativeId).inputValue()).toBe('Not Recorded');
    await page.getByRole('button', {name: `Clear ${label}`}).tap();
    expect(await page.getByTestId(testId).inputValue()).toBe('');
  }
});

test('a comment is written on a page of its own, and a dot tells of it', async ({open}) => {
  const page = await controls(open, 'phone');
  await page.getByRole('button', {name: 'Comments', exact: true}).tap();
  await page.getByLabel('Obstetrics Comments').fill('Waters broke at 13:05');
  // 'Waters broke at 13:05' has 21 characters.
  await see(page.getByText('21/40'));
  await page.getByTestId('Back').tap();
  await page.getByRole('button', {name: 'Comments (written)'}).tap();
  expect(await page.getByLabel('Obstetrics Comments').inputValue()).toBe('Waters broke at 13:05');
});

test.for(sizes)('a date is taken from the calendar only by Save on a %s', async (size, {open}) => {
  const page = await controls(open, size);
  const calendar = page.getByRole('dialog');
  await page.getByTestId('intake').tap();
  await calendar.getByRole('button', {name: 'Next month'}).tap();
  await calendar.getByRole('button', {name: '3', exact: true}).tap();
  await calendar.getByRole('button', {name: 'Cancel'}).tap();
  expect(await value(page, 'intake')).toEqual(['06/14/2026 13:20']);

  await page.getByTestId('intake').tap();
  await calendar.getByRole('button', {name: '14', exact: true}).focus();
  // Three weeks down from June 14 is July 5 and one day back July 4, so the keys cross the month.
  // Only the hour is chosen; the 20 minutes stay.
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowLeft']) await page.keyboard.press(key);
  await calendar.getByLabel('Hour').selectOption('07');
  await calendar.getByRole('button', {name: 'Save'}).tap();
  expect(await value(page, 'intake')).toEqual(['07/04/2026 07:20']);

  await page.getByTestId('intake').tap();
  await calendar.getByRole('button', {name: 'Clear'}).tap();
  await page.getByTestId('intake').tap();
  await calendar.getByLabel('Hour').selectOption('07');
  await calendar.getByRole('button', {name: 'Save'}).tap();
  // With no value the calendar starts from today; the minutes aren't chosen here, so the text is
  // checked up to the hour.
  expect(await value(page, 'intake')).toEqual([expect.stringContaining(`${formatFullDate(new Date())} 07:`)]);

  await page.getByRole('switch', {name: 'Unknown'}).tap();
  expect(await page.getByTestId('known').isDisabled()).toBe(true);
});

test('an option belongs to one segment at most, and a finger that bounces chooses it alone', async ({open}) => {
  const page = await controls(open, 'phone');
  const option = (name: string) => page.locator('.segment-section .row', {hasText: name});
  await option('Renal').scrollIntoViewIfNeeded();
  const place = await option('Renal').boundingBox();
  await option('Renal').dblclick();
  // A second click that counted would take the choice back, and a row that moved would put it on a
  // neighbour: one chip and the same place rule out both.
  expect([await option('Renal').boundingBox(), await page.locator('.chip').allTextContents()]).toEqual([place, ['Renal']]);
  await option('Skin').tap();
  await page.getByRole('button', {name: 'Other', exact: true}).tap();
  // Skin belongs to the first segment and is barred under Other, where Renal can be chosen: it was
  // given up when Skin was tapped.
  expect([await option('Skin').isDisabled(), await option('Renal').isDisabled()]).toEqual([true, false]);
  await option('Renal').dblclick();
  expect(await page.locator('.chip').allTextContents()).toEqual(['Renal', 'Skin']);
  await page.getByRole('button', {name: 'Remove Skin'}).tap();
  expect(await option('Skin').isDisabled()).toBe(false);
});
