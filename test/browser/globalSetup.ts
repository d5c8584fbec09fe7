import {mkdtempSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {chromium} from 'playwright-core';
import type {TestProject} from 'vitest/node';
import {buildSite, findChromium} from '../../scripts/setup.mjs';

declare module 'vitest' {
  interface ProvidedContext {
    site: string;
    /** For what tests build: it goes with the last of them. */
    builds: string;
    browser: string;
  }
}

/** One build and one Chromium for all test files; the setting SITE names a build that is there already. */
export default async function globalSetup({provide}: TestProject) {
  const builds = mkdtempSync(join(tmpdir(), 'builds-'));
  const site = process.env.SITE ?? join(builds, 'site');
  if (!process.env.SITE && !buildSite(site)) throw Error('The production build failed.');
  const browser = await chromium.launchServer({
    executablePath: findChromium(),
    args: ['--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync'],
  });
  provide('site', site);
  provide('builds', builds);
  provide('browser', browser.wsEndpoint());
  return async () => {
    await browser.close();
    rmSync(builds, {recursive: true});
  };
}
