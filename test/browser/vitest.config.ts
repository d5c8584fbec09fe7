import {defineConfig} from 'vitest/config';

/** Of a place where it is one o'clock in the afternoon: the demo's call was this morning, and no walk goes past midnight. */
const ahead = 13 - new Date().getUTCHours();
process.env.TZ = `Etc/GMT${ahead < 0 ? '+' : '-'}${Math.abs(ahead)}`;

export default defineConfig({
  // For what tests read of the source: the site itself is built with its own.
  define: {__SETTINGS__: '{}'},
  test: {
    include: ['test/browser/**/*.test.ts'],
    globalSetup: 'test/browser/globalSetup.ts',
    // Some walks cover a whole report; a slow machine is no fault.
    testTimeout: 150_000,
    // Where nobody watches, a walk that stumbles goes once more; a fault stops it twice.
    retry: process.env.CI ? 1 : 0,
    hookTimeout: 60_000,
    isolate: false,
    // More browsers at once only make each other miss their time limits.
    maxWorkers: '50%',
  },
});
