/*
 * Puts typed values through the checks themselves, not through the names of fields, and compares
 * the message word for word. A row of the table carries a check, a value and what should come out;
 * the date of birth stands apart because its message depends on today's date.
 */
import {expect, test, vi} from 'vitest';
import {type Check, DATE, DATE_OF_BIRTH, messageOf, numberWithin, pattern, TIME, TIME_OF_SECONDS, textUpTo} from './checks';

const HHMM = 'Must be in the format: HH:MM and between 00:00 and 23:59';
const HHMMSS = 'Must be in the format: HH:MM:SS and between 00:00:00 and 23:59:59';
/**
 * Shared by several rows. The words are compared whole and before any number is: 'High' passes,
 * while 'Higher' turns into NaN and gives 'Must be a number'.
 */
const glucose = numberWithin(0, 2000, {whole: true, words: ['Low', 'High']});

/** Check, value, what stands under the field, and whether the service counts seconds. */
const cases: readonly [name: string, check: Check, value: unknown, message?: string, seconds?: boolean][] = [
  ['time', TIME, '7:05'],
  ['time', TIME, '07:05:09'],
  ['time', TIME, '24:00', HHMM],
  ['time', TIME, '12:5', HHMM],
  ['time', TIME, '07:05', HHMMSS, true],
  ['time', TIME, '7:05:09', undefined, true],
  ['dispatched time', TIME_OF_SECONDS, '99'],
  ['dispatched time', TIME_OF_SECONDS, '07:05', HHMMSS, true],
  ['date', DATE, '02/30/26', 'Must be in the format: MM/DD/YY and between 01/01/1950 and 01/01/2050'],
  ['date', DATE, '12/31/49'],
  ['text', textUpTo(3), 'abc'],
  ['text', textUpTo(3), 'abcd', 'Must be alphanumeric with max length of 3'],
  ['text', textUpTo(9), 'two\nlines', 'Must be alphanumeric with max length of 9'],
  ['pattern', pattern(/^\d{4}$/, 'Must have only 4 digits'), '123', 'Must have only 4 digits'],
  ['glucose', glucose, '2001', 'Must be <= 2000'],
  ['glucose', glucose, '12.5', 'Must be a whole number'],
  ['glucose', glucose, 'High'],
  ['glucose', glucose, 'Higher', 'Must be a number'],
  ['weight', numberWithin(0.1, 999.9), '0', 'Must be >= 0.1'],
  ['patients', numberWithin(0, 999, {message: 'Must be <= 999'}), '1000', 'Must be <= 999'],
  ['emptied number', glucose, null],
  ['blanks', TIME, '  '],
];
// A row without a message expects undefined, so a row that must pass with seconds on spells out
// `undefined` to reach the flag.
test.each(cases)('%s: %o, %s says %s', (_, check, value, message, seconds = false) =>
  expect(messageOf(check, value, seconds)).toBe(message),
);

test('a date of birth lies in the past, and the message names the day', () => {
  // Months count from 0, so 5 is June. The check reads the clock when it runs, hence the fixed
  // day.
  vi.useFakeTimers({now: new Date(2026, 5, 14)});
  expect(messageOf(DATE_OF_BIRTH, '06/15/2026', false)).toBe('Must be in the format: MM/DD/YYYY and not greater than 06/14/2026');
  expect(messageOf(DATE_OF_BIRTH, '06/13/2026', false)).toBeUndefined();
  vi.useRealTimers();
});
