import {mkdtempSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {type BrowserContext, chromium, type Page} from 'playwright-core';
import type {TestContext} from 'vitest';
import {findChromium} from '../../scripts/setup.mjs';
import {DEVICES} from './browser';

/** A device with a browser of its own, whose end no other test feels. What it has stored is there at the next start. */
export function ownDevice(baseURL: string, {onTestFinished}: Pick<TestContext, 'onTestFinished'>, args: string[] = []) {
  const profile = mkdtempSync(join(tmpdir(), 'profile-'));
  let context: BrowserContext | undefined;
  onTestFinished(async () => {
    await context?.close();
    rmSync(profile, {recursive: true, force: true});
  });
  return {
    async start(): Promise<Page> {
      const options = {...DEVICES.tablet, executablePath: findChromium(), baseURL, serviceWorkers: 'block', args} as const;
      context = await chromium.launchPersistentContext(profile, options);
      const [page = await context.newPage()] = context.pages();
      await page.goto('/');
      return page;
    },
    /** In peace: what Chromium writes only now and then, such as the local storage, is on the disk. */
    stop: async () => context?.close(),
    /** Gives what ends all processes of the browser at once. */
    async killer() {
      const session = await context?.browser()?.newBrowserCDPSession();
      const processes = (await session?.send('SystemInfo.getProcessInfo'))?.processInfo ?? [];
      const gone = context?.waitForEvent('close');
      return async () => {
        for (const {id} of processes) process.kill(id, 'SIGKILL');
        await gone;
      };
    },
  };
}
