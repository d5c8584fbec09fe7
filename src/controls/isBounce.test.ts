/*
 * Feeds made-up clicks to isBounce and deafUntilSeen with times and places set by hand. The module
 * remembers the last press between calls, so the tests share one clock that only moves forward,
 * and the order of the calls within a test matters.
 */
import {expect, test, vi} from 'vitest';
import {deafUntilSeen, isBounce, opensButtons} from './isBounce';

let now = 0;
test.each([
  ['the second half of a double tap', {detail: 2, after: 60, below: 2}, true],
  ['the same where each tap counts as a first one', {detail: 1, after: 60, below: 2}, true],
  ['the next press', {detail: 2, after: 400, below: 0}, false],
  ['another finger on another row', {detail: 1, after: 60, below: 52}, false],
  ['a key or a script', {detail: 0, after: 20, below: 0}, false],
])('%s: %j is a bounce: %s', (_, {detail, after, below}, bounces) => {
  now += 10_000;
  expect(isBounce({timeStamp: now, detail: Math.min(detail, 1), clientX: 100, clientY: 50})).toBe(false);
  expect(isBounce({timeStamp: now + after, detail, clientX: 100, clientY: 50 + below})).toBe(bounces);
});

test('a press counts, also soon after the one before has bounced', () => {
  // 400 counts because it is measured from the press at 0 and not from the bounce at 150, which
  // would be only 250 ms before. 460 comes 60 ms after the press at 400 and bounces.
  const clicks = [0, 150, 400, 460].map(after => ({timeStamp: now + 10_000 + after, detail: 1, clientX: 100, clientY: 50}));
  expect(clicks.map(isBounce)).toEqual([false, true, false, true]);
});

test.each([
  ['again while the device was busy', {after: -50, below: 0}, 0],
  ['once the button was seen', {after: 350, below: 0}, 1],
  ['elsewhere', {after: -50, below: 52}, 1],
])('a button that a press has opened, pressed %s: %j counts %i times', (_, {after, below}, times) => {
  // Must pass the last click of the test before, which lies 10,460 ms after now.
  now += 20_000;
  const opened = now + 2000;
  const clock = vi.spyOn(performance, 'now').mockReturnValue(opened);
  const counts = () => {
    const hear = deafUntilSeen();
    const nativeEvent = {timeStamp: opened + after, detail: 1, clientX: 100, clientY: 50 + below};
    // The listener doesn't note the click itself: it reads whether the latest noted press was
    // near, so this has to come first.
    isBounce(nativeEvent);
    const stopPropagation = vi.fn();
    hear({nativeEvent, stopPropagation});
    return 1 - stopPropagation.mock.calls.length;
  };
  isBounce({timeStamp: now, detail: 1, clientX: 100, clientY: 50});
  opensButtons();
  expect(counts()).toBe(times);
  // The first call of deafUntilSeen has used up what opensButtons said, so the second listener
  // hears at once.
  expect(counts(), "opened by the browser's way back").toBe(1);
  clock.mockRestore();
});
