/*
 * Drives the application in a real browser to show that it stays usable when a page fails to draw
 * or when its stored copy is made from an incomplete site. Tests that damage or update the site
 * work on a copy of the built one, served to a browser that runs the service worker. They wait for
 * the worker's state to change, alter files or answers, and then look at the pages, the cache
 * names or the worker's final state.
 */
import {cpSync, mkdtempSync, readdirSync, readFileSync, renameSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import type {Page} from 'playwright-core';
import {expect, inject} from 'vitest';
import {picture, see, signIn, sizes, test} from './browser';
import {press} from './typing';

/**
 * The replacement is a valid module, so the import succeeds and the error comes when the default
 * export is called to draw the page.
 */
const breakPage = (page: Page, name: string) =>
  page.route(`**/assets/${name}-*.js`, route =>
    route.fulfill({contentType: 'text/javascript', body: "export default () => { throw new Error('Odd data'); }"}),
  );

test.for(sizes)('a page that cannot be drawn leaves the others in reach, on a %s', async (size, {open}) => {
  const {page, errors} = await open(size);
  for (const name of ['CrewPage', 'QuickActionsPage']) await breakPage(page, name);
  const failed = page.getByText("This page can't be shown");
  await signIn(page);
  await see(failed);
  await press(page, 'Patient Charts');
  await press(page, 'Create Chart');
  await page.getByTestId('Quick Actions').click();
  await see(failed);
  await picture(page, `no-page-${size}`);
  await press(page, 'Chart');
  await see(page.getByRole('link', {name: /^Timeline/}));
  // The message has to go with the page that failed, or it would cover pages that can be drawn.
  expect(await failed.count()).toBe(0);
  // Taking the errors out with splice both reads the list and leaves it empty.
  expect(errors.splice(0).join()).toContain('Showing the page /tabs/quickActions');
});

/** A site that a test may change. */
function copySite() {
  const copy = mkdtempSync(join(inject('builds'), 'copy-'));
  cpSync(inject('site'), copy, {recursive: true});
  return copy;
}
/** Waits until the browser has stored the application, or given up. */
const stored = (page: Page) =>
  page.evaluate(async () => {
    // A worker leaves the installing state for installed or redundant, so the first change ends
    // the wait either way. With no worker installing there is nothing to wait for.
    const {installing} = await navigator.serviceWorker.register('/service-worker.js');
    await new Promise<void>(done => {
      if (installing) installing.onstatechange = () => done();
      else done();
    });
  });

test.for<[string, (site: string) => () => void]>([
  [
    'a script',
    site => {
      const script = join(site, 'assets', readdirSync(join(site, 'assets')).find(file => /^CrewPage.*js$/.test(file)) ?? '');
      // Under the other name the script is missing from the site until the returned function puts
      // it back.
      renameSync(script, `${script}.late`);
      return () => renameSync(`${script}.late`, script);
    },
  ],
  [
    'the page',
    site => {
      const file = join(site, 'index.html');
      const page = readFileSync(file, 'utf8');
      // The page now asks for a script that the site does not have. The text read before is kept
      // for the way back.
      writeFileSync(file, page.replace(/index-[^.]*\.js/, 'index-before.js'));
      return () => writeFileSync(file, page);
    },
  ],
])('who comes while a new version lacks %s has it whole at the next visit', async ([, lack], {open}) => {
  const site = copySite();
  // The gap has to be there before the first visit and be closed only after the worker has
  // finished with it.
  const complete = lack(site);
  const {page, errors} = await open('phone', '/', site, 'allow');
  await stored(page);
  complete();
  await page.reload();
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  errors.splice(0);
});

test("a map on the application's own server opens on a device that has the application stored, too", async ({open}) => {
  const {page} = await open('phone', '/', inject('site'), 'allow');
  await page.evaluate(() => navigator.serviceWorker.ready);
  await page.goto('/maps/dir/?destination=1');
  await see(page.getByRole('heading', {name: 'Directions'}));
});

test('an update that was cut off takes no files from a page that is open over the next one', async ({open}) => {
  const site = copySite();
  const {page} = await open('phone', '/', site, 'allow');
  await stored(page);
  const [first] = await page.evaluate(() => caches.keys());
  await page.evaluate(() => caches.open('cut off'));
  const worker = join(site, 'service-worker.js');
  // A changed script is what makes the browser install an update. The text VERSION = "abc" becomes
  // VERSION = "next-abc".
  writeFileSync(worker, readFileSync(worker, 'utf8').replace(/VERSION = "/, '$&next-'));
  await page.evaluate(async () => {
    const {installing} = await (await navigator.serviceWorker.ready).update();
    await new Promise<void>(done => installing?.addEventListener('statechange', () => installing.state === 'activated' && done()));
  });
  // The leftover cache is gone, while the one that the open page was loaded with stands beside the
  // new one.
  expect(await page.evaluate(() => caches.keys())).toEqual([first, `next-${first}`]);
});

test.for([
  ["a network's own words in place of a script end an update", 'CrewPage-*.js', 'text/plain', 'redundant'],
  ['the same in place of styles', 'HomePage-*.css', 'text/plain', 'redundant'],
  ["a server's own name for scripts ends none", 'CrewPage-*.js', 'Text/ECMAScript', 'installed'],
] as const)('%s', async ([, file, contentType, state], {open}) => {
  const site = copySite();
  const {page} = await open('phone', '/', site, 'allow');
  await stored(page);
  const worker = join(site, 'service-worker.js');
  writeFileSync(worker, readFileSync(worker, 'utf8').replace(/VERSION = "/, '$&next-'));
  // The route is set on the context because the worker, not the page, fetches these files. The
  // body is the same in each case, so the content type alone decides.
  await page.context().route(`**/assets/${file}`, route => route.fulfill({contentType, body: 'Welcome'}));
  const became = await page.evaluate(async () => {
    const {installing} = await (await navigator.serviceWorker.ready).update();
    return new Promise(done => installing?.addEventListener('statechange', () => done(installing.state)));
  });
  expect(became).toBe(state);
});
