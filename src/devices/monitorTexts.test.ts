/*
 * Checks how monitor texts are shown: times on a twelve-hour clock, dates relative to today, sizes
 * rounded up, and labels only for values that are present.
 */
import {afterEach, expect, test, vi} from 'vitest';
import {formatEkgTime, formatEventTime, formatPowerOnDate, formatReceivedDate, formatSize, tagsOf} from './monitorTexts';

afterEach(() => void vi.useRealTimers());

// Midnight and noon both have to show 12, and text without a date or a readable hour gives
// nothing.
test.each([
  ['03/05/2024 14:07:09', '2:07 pm'],
  ['03/05/2024 00:15:00', '12:15 am'],
  ['03/05/2024 09:05:00', '9:05 am'],
  ['03/05/2024 12:30:00', '12:30 pm'],
  ['14:07', ''],
  ['03/05/2024 noon', ''],
])('%s is read as "%s"', (text, shown) => expect(formatEkgTime(text)).toBe(shown));

test('dates, times and sizes are shown as a crew says them', () => {
  // Months count from 0, so this is March 5; without a fixed clock "TODAY" would depend on the day
  // of the run.
  vi.useFakeTimers({now: new Date(2024, 2, 5, 18)});
  expect(['03/05/2024 14:07:09', '03/04/2024 14:07:09', ''].map(formatPowerOnDate)).toEqual(['TODAY', '03/04/2024', '']);
  expect(['03/05/2024 14:07:09', '', null].map(formatReceivedDate)).toEqual([
    '03/05/2024 at 2:07 pm',
    'Not yet received',
    'Not yet received',
  ]);
  expect(formatEventTime('2024-03-05T14:07:09')).toBe('14:07');
  expect([1000, 1001].map(formatSize)).toEqual(['1 KB', '2 KB']);
});

test('only what was measured is shown', () => {
  const event = {id: 1, dtDevice: '', description: '', importByDefault: true};
  expect(tagsOf({...event, temperature: '37.2', temperatureType: '', etCO2: '', spCO: null})).toEqual([['Temp', '37.2 C°']]);
});
