import {type Browser, chromium, type Page} from 'playwright-core';
import {expect, inject, test as plainTest} from 'vitest';
import {serve} from '../../demo/server.mjs';

export const SIZES = {phone: {width: 390, height: 844}, tablet: {width: 1180, height: 820}};
export type Size = keyof typeof SIZES;
export const sizes: readonly Size[] = ['phone', 'tablet'];

let connection: Promise<Browser> | undefined;

/** `open` shows the site on a new device, served by a server of its own. An error on the page fails the test. */
export const test = plainTest.extend<{open: (size: Size) => Promise<Page>}>({
  // biome-ignore lint/correctness/noEmptyPattern: Vitest reads from the pattern which fixtures this one needs
  open: async ({}, use) => {
    const errors: string[] = [];
    const ends: (() => Promise<unknown>)[] = [];
    connection ??= chromium.connect(inject('browser'));
    const browser = await connection;
    await use(async size => {
      const server = await serve(inject('site'));
      const context = await browser.newContext({viewport: SIZES[size], hasTouch: true, baseURL: server.address});
      ends.push(() => context.close(), server.stop);
      const page = await context.newPage();
      page.on('pageerror', error => errors.push(String(error)));
      page.on('console', message => message.type() === 'error' && errors.push(message.text()));
      await page.goto('/');
      return page;
    });
    for (const end of ends) await end();
    expect(errors).toEqual([]);
  },
});

export const picture = (page: Page, name: string) => page.screenshot({path: `test/screenshots/${name}.png`});
