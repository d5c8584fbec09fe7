/*
 * Runs each mask over the keys of a table and compares the results with its values. Every text is
 * formatted on its own, as the whole content of the input, so no case depends on the one before.
 */
import {expect, test} from 'vitest';
import {capitalize, formatPhoneNumber, formatSsn, formatTypedDate, formatTypedFullDate, formatTypedTime} from './masks';

/**
 * Fixes the second argument, so that the table can call every mask with the text alone. Digits are
 * grouped without a check of their range: '2500' gives '25:00'.
 */
const time = (text: string) => formatTypedTime(text, false);
const timeWithSeconds = (text: string) => formatTypedTime(text, true);

/** Each text typed, with what stands in the input afterwards. */
test.each([
  [time, {'': '', '1': '1', '12': '12:', '12:3': '12:3', '12:34': '12:34:00', '2500': '25:00', '12:345': '', '1a': ''}],
  [timeWithSeconds, {'12': '12:', '12:34': '12:34', '12:34:5': '12:34:5', '12:34:56': '12:34:56', '12:34:567': ''}],
  [
    formatTypedDate,
    {'1': '1', '12': '12/', '12/3': '12/3', '12/34': '12/34/', '12/34/5': '12/34/5', '12/34/56': '12/34/56', '12/34/567': ''},
  ],
  [formatTypedFullDate, {'12': '12', '123': '12/3', '12/34': '12/34', '12/345': '12/34/5', '123456789': '12/34/5678'}],
  [formatPhoneNumber, {'': '', '123': '123', '1234': '123-4', '1234567890123': '123-456-7890', '12a': ''}],
  [formatSsn, {'123': '123', '12345': '123-45', '123456789': '123-45-6789', '123-45-6789': '123-45-6789'}],
  [capitalize, {'': '', mARY: 'Mary'}],
])('%o', (mask, typed) => {
  expect(Object.fromEntries(Object.keys(typed).map(text => [text, mask(text)]))).toEqual(typed);
});
