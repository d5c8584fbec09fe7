import {defineConfig} from 'vitest/config';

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
