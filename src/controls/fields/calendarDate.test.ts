/*
 * Stored texts are read and written back, malformed or impossible ones must give null, and steps
 * by month or day must carry into the neighbouring year.
 */
import {expect, test} from 'vitest';
import {addDays, addMonths, calendarText, monthDays, parseCalendarText} from './calendarDate';

test.each([
  ['03/07/2024 14:05', true],
  ['02/29/2024 00:00', true],
  ['03/07/2024 ', false],
])('"%s" is saved unchanged as it was opened', (text, withTime) => {
  const date = parseCalendarText(text);
  expect(date && calendarText(date, withTime)).toBe(text);
});

test.each(['', '03/07/24', '02/30/2024 10:00', '13/01/2024 10:00', '03/07/2024 24:00', '2024-03-07'])('"%s" is no date', text =>
  expect(parseCalendarText(text)).toBeNull(),
);

test('months begin on their weekday and days go on over the end of a year', () => {
  const february = monthDays(2024, 2);
  // 1 February 2024 is a Thursday, so four zeros fill Sunday to Wednesday and the 1 has index 4.
  expect([february.indexOf(1), february.at(-1)]).toEqual([4, 29]);
  expect([addMonths({year: 2024, month: 12}, 1), addMonths({year: 2024, month: 1}, -1)]).toEqual([
    {year: 2025, month: 1},
    {year: 2023, month: 12},
  ]);
  expect(addDays({year: 2024, month: 12, day: 28, hours: 9, minutes: 5}, 7)).toEqual({year: 2025, month: 1, day: 4, hours: 9, minutes: 5});
});
