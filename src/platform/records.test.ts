/*
 * Pins down the record helpers by tables and small samples: what counts as documented, which
 * records are equal, which keys a copy keeps and what a failing getter gives.
 */
import {expect, test, vi} from 'vitest';
import {filterKeys, getValueOrNull, hasAnyValue, isEqualIgnoringKeyOrder} from './records';

test.each([
  [{a: 0}, true],
  [{a: true}, true],
  [{a: [{b: {c: 'x'}}]}, true],
  [{a: '', b: false, c: null, d: [], e: undefined}, false],
  [{a: [{}, {b: ''}]}, false],
])('%j holds a value: %s', (record, holds) => expect(hasAnyValue(record)).toBe(holds));

// JSON drops b: undefined, so the second pair is equal; only the outer keys are sorted, so {b: 1,
// c: 2} and {c: 2, b: 1} inside a differ.
test.each([
  [{b: 1, a: 2}, {a: 2, b: 1}, true],
  [{a: 1, b: undefined}, {a: 1}, true],
  [{a: {b: 1, c: 2}}, {a: {c: 2, b: 1}}, false],
  [{a: 1}, {a: '1'}, false],
])('%j equals %j: %s', (a, b, equal) => expect(isEqualIgnoringKeyOrder(a, b)).toBe(equal));

test('keys left out and kept', () => {
  expect(filterKeys({a: 1, b: 2}, ['a'])).toEqual({b: 2});
  expect(filterKeys({a: 1, b: 2}, ['a'], 'filterin')).toEqual({a: 1});
});

test('a getter that fails gives null and a log line', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const entry = {action: {id: 4}, none: null as {id: number} | null};
  expect([getValueOrNull('action', entry), getValueOrNull(e => e.action.id, entry), getValueOrNull(null, entry)]).toEqual([
    {id: 4},
    4,
    null,
  ]);
  // Reading id of null throws; the single log line shows that the three calls before logged
  // nothing.
  expect(getValueOrNull(e => (e.none as {id: number}).id, entry)).toBeNull();
  expect(log).toHaveBeenCalledOnce();
  log.mockRestore();
});
