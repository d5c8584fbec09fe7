/*
 * Checks the list helpers on small fixed data, comparing the order of ids or the whole resulting
 * list. The inputs are frozen, so a helper that sorted or spliced in place would throw instead of
 * passing.
 */
import {expect, test} from 'vitest';
import {compareNullable, findOptionById, moveItemToEnd, sortByName, updateListByMatch} from './lists';

/**
 * By plain character codes 'élan' would come after 'Zulu'; the collator puts it between 'Echo' and
 * 'Zulu'. The entry without an id shows that moving null leaves the list alone.
 */
const options = Object.freeze([
  {id: 2, name: 'élan'},
  {id: 1, name: 'Zulu'},
  {id: null, name: null},
  {id: 3, name: 'Echo'},
]);
const ids = (list: readonly {id: unknown}[]) => list.map(({id}) => id);

test.each([
  ['by name in the language’s order', sortByName(options), [null, 3, 2, 1]],
  ['one item last', moveItemToEnd(options, 2), [1, null, 3, 2]],
  ['an id that is not there', moveItemToEnd(options, 9), [2, 1, null, 3]],
  ['no id', moveItemToEnd(options, null), [2, 1, null, 3]],
])('orders %s', (_, list, order) => expect(ids(list)).toEqual(order));

test('finds an option by the text of its id', () => {
  expect(findOptionById(options, '3')?.name).toBe('Echo');
  expect(findOptionById(options, '4')).toBeUndefined();
});
// A match has to fit in full: {a: 1, b: 3} changes nothing, while an empty one fits every item.
test.each([
  ['ADD', {a: 1}, [{a: 1, b: 2}, {a: 3}, {b: 9}]],
  ['UPDATE', {a: 1}, [{a: 1, b: 9}, {a: 3}]],
  ['UPDATE', {a: 1, b: 3}, [{a: 1, b: 2}, {a: 3}]],
  ['DELETE', {a: 1}, [{a: 3}]],
  ['DELETE', {}, []],
] as const)('%s in a list by %o', (mode, match, changed) => {
  const list: readonly {a?: number; b?: number}[] = Object.freeze([{a: 1, b: 2}, {a: 3}]);
  expect(updateListByMatch(list, {b: 9}, mode, match)).toEqual(changed);
});
// Array sorting puts undefined last without asking the comparison; 0 and null compare as equal and
// stay in order.
test('absent values, 0 among them, sort last and keep their order', () =>
  expect([0, 5, undefined, 2, null].sort(compareNullable)).toEqual([2, 5, 0, null, undefined]));
