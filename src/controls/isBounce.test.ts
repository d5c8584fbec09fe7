import {expect, test} from 'vitest';
import {isBounce} from './isBounce';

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
  const clicks = [0, 150, 400, 460].map(after => ({timeStamp: now + 10_000 + after, detail: 1, clientX: 100, clientY: 50}));
  expect(clicks.map(isBounce)).toEqual([false, true, false, true]);
});
