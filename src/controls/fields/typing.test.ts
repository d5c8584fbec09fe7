/*
 * Plays whole runs of keys through typeKey and compares what is stored after every single one,
 * with and without a mask. The later tests cover which keys a pad refuses, how a stored time is
 * shown, where extra keys stand and which keys of the keyboard an open pad leaves alone.
 */
import {expect, test} from 'vitest';
import {BACKSPACE, keyRows, type Mask, passesPad, shownValue, typeKey} from './typing';

/** What is stored after each of the keys; "<" stands for Backspace. */
const type = (keys: string, start = '', mask?: Mask, extraKeys?: string) => {
  let value = start;
  return [...keys].map(key => {
    // A refused key gives undefined and keeps the value. An emptied value is a real result, so
    // this needs ?? and not ||.
    value = typeKey(value, key === '<' ? BACKSPACE : key, extraKeys, mask) ?? value;
    return value;
  });
};

// Backspace on "12/31/" leaves "12/31" with one slash fewer, so the 1 goes too and "12/3" remains.
// A digit after a full "14:30" starts over as "5".
test.each<[mask: Mask | undefined, start: string, keys: string, stored: string[]]>([
  [undefined, '', '0120', ['0', '01', '012', '0120']],
  [undefined, '98.40', '<<', ['98.4', '98.']],
  [undefined, '', '<', ['']],
  ['time', '', '14305', ['1', '14:', '14:3', '14:30:00', '5']],
  ['time', '07:23:00', '1410', ['1', '14:', '14:1', '14:10:00']],
  ['time', '14:30:00', '<<<<', ['14:3', '14:', '1', '']],
  ['time', '', '2561', ['2', '25:', '25:6', '25:61']],
  ['timeWithSeconds', '', '0815229', ['0', '08:', '08:1', '08:15', '08:15:2', '08:15:22', '9']],
  ['timeWithSeconds', '08:15:22', '<<<', ['08:15:2', '08:15', '08:1']],
  ['date', '', '1231260', ['1', '12/', '12/3', '12/31/', '12/31/2', '12/31/26', '0']],
  ['date', '12/31/', '<<<', ['12/3', '12/', '1']],
  ['fullDate', '', '031420149', ['0', '03', '03/1', '03/14', '03/14/2', '03/14/20', '03/14/201', '03/14/2014', '03/14/2014']],
  ['fullDate', '03/14/2', '<<<', ['03/14', '03/1', '03']],
])('%s typed into "%s": %s', (mask, start, keys, stored) => expect(type(keys, start, mask)).toEqual(stored));

test('a pad takes digits and its own extra keys, nothing else', () => {
  expect(type('120P', '', undefined, 'P').at(-1)).toBe('120P');
  expect(type('98..6.', '', undefined, '.').at(-1)).toBe('98.6');
  // The minus ends the first number, so 3 gets a point of its own, while a second point straight
  // after 2.5 is refused.
  expect(type('2.5.-3.5.', '', undefined, '.-').at(-1)).toBe('2.5-3.5');
  // '' and '12' are both substrings of the allowed keys; only the check for a length of 1 turns
  // them away.
  for (const key of ['Q', 'p', ' ', '.', 'Enter', 'ArrowLeft', '', '12', '٣']) expect(typeKey('12', key, 'P')).toBeUndefined();
});

test('a time is shown without the seconds it is stored with', () => {
  expect([shownValue('14:30:07', 'time'), shownValue('14:30:07', 'timeWithSeconds')]).toEqual(['14:30', '14:30:07']);
});

test('extra keys stand at the ends of the rows in their own order', () => {
  expect(keyRows('.-').map(row => row[3])).toEqual(['.', '-', undefined, undefined]);
  expect(keyRows('-.').map(row => row[3])).toEqual(['-', '.', undefined, undefined]);
});

test('shortcuts of the browser pass an open pad', () => {
  const press = (key: string, held = {}) => passesPad({key, ctrlKey: false, altKey: false, metaKey: false, ...held});
  expect(['Tab', 'Escape', 'F5', 'F12'].every(key => press(key))).toBe(true);
  expect([press('5', {ctrlKey: true}), press('5', {altKey: true}), press('r', {metaKey: true})]).toEqual([true, true, true]);
  expect(['5', 'F', 'Backspace', 'Enter'].some(key => press(key))).toBe(false);
});
