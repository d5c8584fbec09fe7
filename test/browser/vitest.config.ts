import {defineConfig} from 'vitest/config';

export default defineConfig({
  test: {
    include: ['test/browser/**/*.test.ts'],
    globalSetup: 'test/browser/globalSetup.ts',
    testTimeout: 60_000,
    isolate: false,
    maxWorkers: 4,
  },
});
