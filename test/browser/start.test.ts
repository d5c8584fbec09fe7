/*
 * Checks how the built application starts in a browser that has all it needs, in older ones, and
 * where files or storage are refused. Two tests read the built files in the injected `site` folder
 * and open no page. The others work on a page from `open`: they change its browser with an init
 * script or its network with a route, which act on what is loaded afterwards, so a reload or the
 * sign-in has to follow. Signing in and seeing the crew's name proves that the part behind the
 * login page came too.
 */
import {readdirSync, readFileSync} from 'node:fs';
import {join} from 'node:path';
import {gzipSync} from 'node:zlib';
import {expect, inject} from 'vitest';
import {picture, see, signIn, sizes, test} from './browser';
import {openSection, press} from './typing';

test.for(sizes)('the application starts on a %s', async (size, {open}) => {
  const {page} = await open(size);
  expect(await page.title()).toBe('Sign in – Morvix Vyn');
  await see(page.locator('#main-vyn-content'));
  await picture(page, `login-${size}`);
});

test('the login page comes alone: no section makes the crew wait for it', () => {
  const site = inject('site');
  // Takes each quoted path under /assets/ that ends in .js, so a module that is merely preloaded
  // counts like one in a script tag.
  const scripts = [...readFileSync(join(site, 'index.html'), 'utf8').matchAll(/"(\/assets\/[^"]+\.js)"/g)].map(([, file]) => file ?? '');
  // Without this an index.html that matches nothing would add up to 0 and pass the limit below.
  expect(scripts).not.toEqual([]);
  // Each file is compressed by itself, and a kB is 1000 bytes here: 99,999 bytes pass, 100,000
  // fail.
  const size = scripts.reduce((sum, file) => sum + gzipSync(readFileSync(join(site, file))).length, 0);
  // Well below the 150 kB allowed. Above it Start.tsx imports, through others, what belongs behind the sign-in.
  expect(size / 1000).toBeLessThan(100);
});

test('no file holds what a tablet with a browser from 2022 refuses as a whole, or leaves without its colour', () => {
  const folder = join(inject('site'), 'assets');
  const files = readdirSync(folder).filter(file => /\.(js|css)$/.test(file));
  // An expression that looks behind, a class with a block, and a mixed colour.
  expect(files.filter(file => /\(\?<[=!]|\bstatic ?\{|color-mix\(/.test(readFileSync(join(folder, file), 'utf8')))).toEqual([]);
});

test('a crew gets to its shift on a tablet whose browser is from 2022', async ({open}) => {
  const {page} = await open('tablet');
  await page.addInitScript(() => {
    for (const name of ['toReversed', 'toSorted', 'toSpliced', 'with']) Reflect.deleteProperty(Array.prototype, name);
    for (const name of ['any', 'timeout']) Reflect.deleteProperty(AbortSignal, name);
  });
  await page.reload();
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
});

test('a long address is seen whole where text areas do not grow by themselves', async ({open}) => {
  const {page} = await open('phone');
  await page.addInitScript(() => {
    CSS.supports = () => false;
  });
  // The browser under test may know `field-sizing`; renamed, the declaration is dropped as one it
  // doesn't know, while status and headers stay those of the real answer.
  await page.route('**/*.css', async route => {
    const response = await route.fetch();
    await route.fulfill({response, body: (await response.text()).replaceAll('field-sizing', 'unknown')});
  });
  await page.reload();
  await signIn(page);
  await press(page, 'Next');
  await press(page, 'Create Chart');
  await openSection(page, 'PickupAddress');
  const address = page.getByRole('textbox', {name: /^Address/});
  await address.fill('1200 Northwest Industrial Parkway, behind the old depot, second gate');
  expect(await address.evaluate(({scrollHeight, clientHeight}) => scrollHeight - clientHeight)).toBe(0);
});

test('a browser that reads neither scripts nor styles of today is called too old, no other', async ({open}) => {
  const {page} = await open('tablet');
  const word = page.getByText('this browser is too old');
  expect(await word.isVisible()).toBe(false);
  await page.route('**/assets/*', route => route.abort());
  await page.reload();
  await see(word);
});

test('when the application behind the login page is out of reach the crew is told and can try again', async ({open}) => {
  const {page, errors} = await open('phone');
  await page.route('**/assets/Application*', route => route.abort());
  await signIn(page);
  await see(page.getByText('The application could not be loaded'));
  await picture(page, 'out-of-reach-phone');
  await page.unroute('**/assets/Application*');
  await page.getByRole('button', {name: 'Try again'}).click();
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  expect(errors).not.toEqual([]);
  // `splice(0)` empties the shared `errors` while it checks them: at least one was reported, and
  // none but those of the failed loading.
  expect(errors.splice(0).filter(error => !error.startsWith('Loading the application'))).toEqual([]);
});

test('a browser that blocks cookies says what the application needs, and starts it once they are allowed', async ({open}) => {
  const {page} = await open('phone');
  // As Chromium does; the window's name outlives the reload.
  await page.addInitScript(() => {
    // The init script runs again at each load, so this name is what switches it off.
    if (window.name === 'allowed') return;
    const refuse = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError');
    };
    // Reading the property already throws, before any method of the storage can be called.
    for (const storage of ['localStorage', 'indexedDB', 'caches']) Object.defineProperty(window, storage, {get: refuse});
  });
  await page.reload();
  await see(page.getByText('Allow cookies and site data for this site'));
  await picture(page, 'storage-blocked');
  await page.evaluate(() => {
    window.name = 'allowed';
  });
  await page.getByRole('button', {name: 'Try again'}).tap();
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
});
