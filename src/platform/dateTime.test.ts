/*
 * Pins down how date and time texts are read, written, checked and compared. The clock stands at
 * 09:05:30 on 15 March 2024 in each test unless the test moves it, and expected values are counted
 * from there. Some tests also set the device's time zone, which is put back afterwards along with
 * the real clock.
 */
import {afterEach, beforeEach, expect, test, vi} from 'vitest';
import * as d from './dateTime';

// Only Date is replaced, so real timers go on running. Months count from 0: 2 is March.
beforeEach(() => void vi.useFakeTimers({now: new Date(2024, 2, 15, 9, 5, 30), toFake: ['Date']}));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test('now, as reports write it', () => {
  expect([d.getCurrentDate(), d.getCurrentDate(true), d.getCurrentTime(), d.currentFullDateTime()]).toEqual([
    '03/15/24',
    '03/15/2024',
    '09:05:30',
    '03/15/2024 09:05',
  ]);
});

// Two-digit years turn at 50: 49 is 2049, 50 is 1950.
test.each([
  ['2024-03-07', '03/07/2024'],
  ['2024-03-07T23:30:00', '03/07/2024'],
  ['03/07/49 09:05', '03/07/2049'],
  ['03/07/50', '03/07/1950'],
  ['1958-03-14T00:00:00.000Z', '03/14/1958'],
])('%s is a day of the device’s calendar', (text, date) => {
  // West of Greenwich, midnight UTC is still the evening before, so a day read with its zone would
  // come out as 03/13/1958.
  vi.stubEnv('TZ', 'US/Eastern');
  expect(d.formatFullDate(text)).toBe(date);
});

test('date-times: shown, later, between', () => {
  const start = '03/15/24 23:50';
  expect(d.formatShortDateTime(d.addMinutes(start, 15))).toBe('03/16/24 00:05');
  // Minutes are rounded down: 15:59 gives 15, and half a minute backwards gives -1.
  expect(d.minutesBetween(start, new Date(2024, 2, 16, 0, 5, 59))).toBe(15);
  expect(d.minutesBetween('03/15/24 10:00:30', '03/15/24 10:00')).toBe(-1);
});

// The limits themselves are valid. A birth date may be today, whose midnight has passed, but not
// tomorrow.
test.each([
  [d.isValidNelvVynDate, ['02/29/24', '01/01/50', '12/31/49'], ['', '02/30/24', '13/01/24', '3/7/24', '03/07/2024', '03/07/24 09:05']],
  [d.isValidNemsisDate, ['01/01/1950', '01/01/2050'], ['', '12/31/1949', '01/02/2050', '03/07/24']],
  [d.isValidNemsisDOB, ['03/15/2024', '07/04/1921'], ['', '03/16/2024', '02/30/2000']],
  [d.isValidNelvTime, ['00:00', '23:59:59'], ['', '24:00', '9:05', '10:60', '10:30:', '10:30:00:00']],
])('%o', (isValid, good, bad) => {
  expect(good.filter(text => !isValid(text))).toEqual([]);
  expect(bad.filter(isValid)).toEqual([]);
});

// A month counts once its day is reached: from 03/20/2023 twelve have begun, but the 15th comes
// before the 20th, so 11 remain.
test.each([
  ['03/16/2014', 9, 'y'],
  ['03/15/2023', 1, 'y'],
  ['02/04/2024', 1, 'm'],
  ['03/01/2024', 14, 'd'],
  ['03/20/2023', 11, 'm'],
  ['02/29/2024', 15, 'd'],
  ['03/15/2024', 0, 'd'],
  ['03/17/2024', 0, 'd'],
])('the age of somebody born on %s', (born, count, unit) => expect(d.ageOn(new Date(), born)).toEqual({count, unit}));

// New York is five hours behind UTC in January and four in July. An unknown zone falls back to the
// device's own, six behind.
test.each([
  ['2024-01-05T05:30:09Z', 'US/Eastern', '01/05/24 00:30:09'],
  ['2024-07-05T16:30:09Z', 'US/Eastern', '07/05/24 12:30:09'],
  ['2024-01-05T05:30:09Z', 'US/Hawaii', '01/04/24 19:30:09'],
  ['2024-01-05T05:30:09Z', 'Unknown/Zone', '01/04/24 23:30:09'],
])('%s in %s', (now, zone, time) => {
  vi.stubEnv('TZ', 'US/Central');
  vi.setSystemTime(new Date(now));
  expect(d.currentTimeInZoneWithSeconds(zone)).toBe(time);
  expect(d.currentTimeInZone(zone)).toBe(time.slice(0, 14));
});

// Without seconds, a date in front is dropped too.
test.each([
  ['09:05:30', false, '09:05'],
  ['09:05:30', true, '09:05:30'],
  ['09:05', false, '09:05'],
  ['03/07/24 09:05:30', false, '09:05'],
])('%s with seconds shown: %s', (time, shown, text) => expect(d.stripSeconds(time, shown)).toBe(text));
