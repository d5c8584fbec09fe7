/**
 * Walks through the built site, each on a new device with a demo service of its own:
 *
 *   test.for(sizes)('a medic signs in on a %s', async (size, {open}) => {
 *     const {page, service} = await open(size);
 *     await signIn(page);
 *     await page.getByRole('button', {name: 'Next'}).click();
 *     await picture(page, `crew-${size}`);
 *   });
 *
 * Playwright waits for a control before it uses it; `await see(locator)` waits for one that is only looked at.
 * `service.faults.set('/Authentication', 'hang')` makes calls fail, `service.uploads` holds the uploaded reports,
 * `stopServer()` takes site and service away. An error on the page fails the test, and so does one in its log
 * while the service works; a test that expects one takes it out of `errors`.
 * Run one file: npx vitest run --config test/browser/vitest.config.ts start
 */
import {type Browser, chromium, type Locator, type Page} from 'playwright-core';
import {preview} from 'vite';
import {expect, inject, test as plainTest} from 'vitest';
import {DemoService, demoService, PAGE_POLICY} from '../../demo/service';

const fingers = {isMobile: true, hasTouch: true};
/** As the crews' devices show pages: on a display of one pixel per px, and where nothing moves, what opens over a page may stand elsewhere. */
export const DEVICES = {
  phone: {viewport: {width: 390, height: 844}, deviceScaleFactor: 3, ...fingers},
  tablet: {viewport: {width: 1180, height: 820}, deviceScaleFactor: 2, ...fingers},
};
export type Size = keyof typeof DEVICES;
export const sizes: readonly Size[] = ['phone', 'tablet'];

export interface Visit {
  readonly page: Page;
  readonly service: DemoService;
  readonly errors: string[];
  readonly stopServer: () => Promise<void>;
  readonly startServer: () => Promise<void>;
}

/** A test taps faster than any finger; that must not pass for one that bounces, which `dblclick()` does. A press elsewhere comes between. */
const tapLikeFingers = () =>
  addEventListener(
    'pointerdown',
    ({pointerType}) => pointerType === 'touch' && window.dispatchEvent(new MouseEvent('click', {clientX: -1000})),
    {capture: true},
  );

/**
 * A test gets at what lies outside the screen by scrolling what no finger can scroll: the page itself, or what cuts off
 * its content. Only a page's `.content` stands still for a while, under a pad, and is scrolled by the application.
 */
const stayOnScreen = () =>
  addEventListener(
    'scroll',
    ({target}) => {
      const box = target instanceof Element ? target : document.documentElement;
      const stands = box === document.documentElement || (getComputedStyle(box).overflowY === 'hidden' && !box.matches('.content'));
      if (stands && box.scrollTop > 0 && document.querySelector('.page'))
        console.error(`What was pressed lies outside the screen, or is cut off by ${box.localName}.${box.className}`);
    },
    {capture: true},
  );

let connection: Promise<Browser> | undefined;

/** Fetching the whole site for use without a connection takes longer than most tests. */
type ServiceWorkers = 'allow' | 'block';

async function visit(size: Size, errors: string[], path: string, site: string, serviceWorkers: ServiceWorkers) {
  const service = new DemoService();
  const start = (port: number) =>
    preview({
      configFile: false,
      logLevel: 'warn',
      build: {outDir: site},
      preview: {host: 'localhost', port, headers: PAGE_POLICY},
      plugins: [demoService(service)],
    });
  let server = await start(0);
  const address = server.resolvedUrls?.local[0] ?? '';
  connection ??= chromium.connect(inject('browser'));
  const context = await (await connection).newContext({...DEVICES[size], baseURL: address, serviceWorkers});
  // Shorter than a test may take, so that the message names what was missing.
  context.setDefaultTimeout(20_000);
  await context.addInitScript(tapLikeFingers);
  await context.addInitScript(stayOnScreen);
  const page = await context.newPage();
  page.on('pageerror', error => errors.push(String(error)));
  page.on('console', message => {
    const isExpected = service.faults.size > 0 || message.text().startsWith('Failed to load resource');
    if (message.type() === 'error' && !isExpected) errors.push(message.text());
  });
  await page.goto(path);
  return {
    page,
    service,
    errors,
    stopServer: () => server.close(),
    startServer: async () => {
      server = await start(Number(new URL(address).port));
    },
    end: async () => {
      await context.close();
      await server.close();
    },
  };
}

export const test = plainTest.extend<{
  open: (size: Size, path?: string, site?: string, serviceWorkers?: ServiceWorkers) => Promise<Visit>;
}>({
  // biome-ignore lint/correctness/noEmptyPattern: Vitest reads from the pattern which fixtures this one needs
  open: async ({}, use) => {
    const errors: string[] = [];
    const ends: (() => Promise<void>)[] = [];
    await use(async (size, path = '/', site = inject('site'), serviceWorkers = 'block') => {
      const {end, ...opened} = await visit(size, errors, path, site, serviceWorkers);
      ends.push(end);
      return opened;
    });
    for (const end of ends) await end();
    expect(errors).toEqual([]);
  },
});

export const pathOf = (page: Page) => new URL(page.url()).pathname;
export const see = (locator: Locator) => locator.waitFor();
export const picture = (page: Page, name: string) => page.screenshot({path: `test/screenshots/${name}.png`});

export async function signIn(page: Page, username = 'demo.one', password = 'Demo-One-2026') {
  await page.getByLabel('Username').fill(username);
  await page.getByLabel('Password').fill(password);
  await page.getByRole('button', {name: 'LOGIN'}).click();
}
