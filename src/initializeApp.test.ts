/*
 * Starts the application against a stubbed address and device and checks what it logs and stores.
 * `start` collects the log lines of one launch; since it changes the shared `device` object, the
 * state is put back after each test.
 */
import {afterEach, expect, test, vi} from 'vitest';
import {initializeApp} from './initializeApp';
import {device} from './platform/device';
import {Logger} from './platform/logger';

/**
 * Enable first, then disable; null for a switch that isn't stored.
 */
const switches = () => [localStorage.getItem('nRemoteLog.enable'), localStorage.getItem('nRemoteLog.disable')];
function start(isNative: boolean) {
  vi.stubGlobal('location', {origin: 'https://vyn.example', pathname: '/login/callback', search: '?code=secret'});
  Object.assign(device, {isNative});
  const log = vi.spyOn(Logger, 'log').mockReturnValue();
  initializeApp();
  // Copied out of the spy before it is taken off.
  const lines = log.mock.calls.flat();
  log.mockRestore();
  return lines;
}
afterEach(() => {
  Object.assign(device, {isNative: false, liveUpdates: undefined});
  vi.stubGlobal('location', undefined);
});

test('a phone logs remotely as its build says, a browser as its stored switches say', () => {
  localStorage.setItem('nRemoteLog.disable', '1');
  expect(start(false)).toContain('ENABLE_REMOTE_LOG: true - (nRemoteLog.enable=null)');
  // In a browser `setRemoteLogSwitches` returns at once, so the stored switch stays.
  expect(switches()).toEqual([null, '1']);
  start(true);
  // On a phone both switches are removed first, then enable is written because the build setting
  // is "true"; the old disable is gone.
  expect(switches()).toEqual(['1', null]);
});

test('the first log lines tell the version and no sign-in code', () => {
  const lines = start(false);
  expect(lines.slice(0, 4)).toEqual(['App initialized', Logger.LINE, 'Platform: web', 'Version: 11.0 - Build: 11.0.3307 master']);
  // The stubbed query holds `secret`; the logged address ends at `/login/callback`.
  expect(lines.join()).not.toContain('secret');
});

// Each row gives the title's word, what the shell answers, the log level expected and the exact
// line. A rejected answer is caught in `logLiveUpdates` and must not stop the launch.
test.each([
  ['tells', async () => ({channel: 'main'}), 'log', 'Live Updates Config: {\n  "channel": "main"\n}'],
  ['cannot tell', () => Promise.reject(new Error('no channel')), 'error', 'Error getting Live Updates Config: Error: no channel'],
] as const)('a shell that %s how it is updated starts all the same', async (_, liveUpdates, level, line) => {
  Object.assign(device, {liveUpdates});
  const log = vi.spyOn(Logger, level).mockReturnValue();
  start(true);
  // `initializeApp` doesn't wait for the shell's answer, so this line can come after `start` has
  // returned.
  await vi.waitFor(() => expect(log).toHaveBeenCalledWith(line));
  log.mockRestore();
});
