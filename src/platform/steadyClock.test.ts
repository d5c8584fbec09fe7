/*
 * Drives both clocks by hand: `running` is the time really spent awake, `clock` what the device
 * shows.
 */
import {expect, test, vi} from 'vitest';
import {clockAt, steadyNow} from './steadyClock';

test('what is timed runs on when the clock is set back, and over a sleep', () => {
  let [clock, running] = [Date.now(), performance.now()];
  vi.spyOn(Date, 'now').mockImplementation(() => clock);
  vi.spyOn(performance, 'now').mockImplementation(() => running);
  const start = steadyNow();
  const after = (seconds: number, shown = seconds) => {
    running += seconds * 1000;
    clock += shown * 1000;
    return Math.round((steadyNow() - start) / 1000);
  };
  expect(after(60)).toBe(60);
  expect(after(1, -3600)).toBe(61);
  expect(clockAt(steadyNow()).getTime()).toBe(clock);
  // From 61 seconds: 59 more give 120, a sleep of 300 counts in full, and a clock set back by 60
  // still adds its 1.
  expect([after(59), after(0, 300), after(1, -60), after(1)]).toEqual([120, 420, 421, 422]);
  vi.restoreAllMocks();
});
