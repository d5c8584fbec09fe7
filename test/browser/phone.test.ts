/*
 * Tests the app as built for phones, mostly by driving it in a browser of phone size. One build,
 * made before the first test, is shared through site; each test that drives the app opens its own
 * page on it, though the storage test also runs against the ordinary site. Tests that provoke
 * errors take them out of errors before they end.
 */
import {readFileSync} from 'node:fs';
import {join} from 'node:path';
import {build} from 'vite';
import {beforeAll, expect, inject} from 'vitest';
import {pathOf, picture, see, signIn, test} from './browser';
import {fillStorage, freeStorage} from './fullDevice';
import {phoneSite} from './gallery';
import {press, toCharts, type} from './typing';

let site = '';
beforeAll(async () => {
  // Set only while phoneSite runs. process.env belongs to the whole process, so left in place it
  // would also reach the builds started by a later test.
  process.env.SHOW_LANDING_PAGE_FOR_PWA = 'true';
  site = await phoneSite();
  delete process.env.SHOW_LANDING_PAGE_FOR_PWA;
});

test('the app from a store brings its policy with it and sends nobody to the store', async ({open}) => {
  expect(readFileSync(join(site, 'index.html'), 'utf8')).toMatch(/<meta http-equiv="content-security-policy" content="script-src /);
  // The landing page was switched on for this site, so reaching the charts shows that the app
  // passes it over.
  const {page} = await open('phone', '/', site);
  await toCharts(page);
});

// The cases are no address at all, plain http to a host that isn't local, and a local host with
// the wrong protocol.
test.for(['', 'http://vyn.example.org', 'ftp://localhost'])('no shell is built for the server "%s"', async address => {
  process.env.NELV_API_URL = address;
  // The error has to name the variable, so that a build failing for another reason doesn't pass.
  // With write off, nothing reaches the disk.
  await expect(build({mode: 'shell', logLevel: 'silent', build: {write: false}})).rejects.toThrow('NELV_API_URL');
  delete process.env.NELV_API_URL;
});

test('the list of charts says that there are none only when it has been read', async ({open}) => {
  const {page} = await open('phone', '/', site);
  // The promise below runs its function at once, so read already releases the held request by the
  // time it is called.
  let read = () => {};
  const held = new Promise<void>(done => {
    read = done;
  });
  // Nothing of the encrypted database can be read before this has come.
  await page.route('**/*sqlite*.wasm', async route => {
    await held;
    await route.continue();
  });
  // The first load may have fetched the database code before the route was in place; the reload
  // makes the page ask for it again.
  await page.reload();
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  await press(page, 'Next');
  await see(page.getByRole('heading', {name: 'Patient Charts'}));
  await see(page.getByTestId('Spinner'));
  // count doesn't wait, so this means something only after the spinner has been seen.
  expect(await page.getByText('No records found').count()).toBe(0);
  read();
  await see(page.getByText('No records found'));
});

test.for(['browser', 'phone'])('a full %s says so when a chart is begun, and the crew stays signed in', async (form, {open}) => {
  const {page, errors} = await open('phone', '/', form === 'phone' ? site : inject('site'));
  const fill = await fillStorage(page);
  await toCharts(page);
  // Storage is filled only after signing in, which leaves the failure to the creation of a chart.
  await fill();
  const told = page.getByText('This device is full');
  const begun = page.getByRole('link', {name: /^Timeline/});
  await press(page, 'Create Chart');
  // The phone's database may have some room of its own.
  for (await see(told.or(begun)); !(await told.count()); await see(told.or(begun))) {
    // Getting here means that a chart could still be begun. It is closed and another one started,
    // until the message appears.
    await press(page, 'Close');
    await press(page, 'Create Chart');
  }
  await picture(page, `full-${form}`);
  await press(page, 'Ok');
  expect(pathOf(page)).toBe('/home');
  await freeStorage(page);
  await press(page, 'Create Chart');
  await see(begun);
  errors.splice(0);
});

test('a phone that has lost the key to its charts says so once and stores new ones', async ({open}) => {
  const {page, errors} = await open('phone', '/', site);
  await toCharts(page);
  await press(page, 'Create Chart');
  await see(page.getByRole('link', {name: /^Timeline/}));
  // Removes the key but leaves the stored charts, which can then no longer be opened.
  await page.evaluate(() => localStorage.removeItem('vaultForTests'));
  await page.reload();
  await signIn(page);
  await see(page.getByText('This device has lost the key to its older charts.'));
  await picture(page, 'lost-key-phone');
  await press(page, 'Ok');
  await press(page, 'Next');
  await press(page, 'Create Chart');
  await see(page.getByRole('link', {name: /^Timeline/}));
  // Loads the app once more with the new key in use: the chart just made must be listed.
  await page.reload();
  await toCharts(page);
  await see(page.locator('button.report'));
  // Exactly one entry over both reloads proves that the loss is reported once.
  expect(errors.splice(0)).toEqual([expect.stringContaining('The vault has lost the key')]);
});

test('Back closes an open pad, list, menu or alert before it leaves the page', async ({open}) => {
  const {page} = await open('phone', '/', site);
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddVitals').tap();
  await type(page, 'Heart Rate', '80');
  // One opener for each kind in the title: a pad, a list, the menu and an alert.
  for (const name of ['Heart Rate', 'Assessed By', 'Menu', 'Save']) {
    await page.getByRole('button', {name}).first().tap();
    const opened = page.getByRole(name === 'Save' ? 'alertdialog' : 'dialog');
    await see(opened);
    // When Back merely closes something, there may be no navigation to wait for. The short limit
    // and the catch let the two checks below decide instead.
    await page.goBack({timeout: 1000}).catch(() => {});
    await opened.waitFor({state: 'detached'});
    // The name is compared along with the path so that a failure tells which opener it was.
    expect([name, pathOf(page)]).toEqual([name, '/tabs/vitals']);
  }
  await page.getByRole('button', {name: 'Assessment: add current time'}).tap();
  await page.goBack();
  expect(pathOf(page)).toBe('/tabs/timeline');
});

test('a message over the newest chart lets the tap through that is meant for the chart', async ({open}) => {
  const {page} = await open('phone', '/', site);
  await toCharts(page);
  await press(page, 'Create Chart');
  await press(page, 'Close');
  await see(page.locator('button.report'));
  await press(page, 'Back');
  await press(page, 'Next');
  const message = page.getByRole('status').filter({hasText: 'Shift Setup Complete'});
  const {x, y, height} = (await message.boundingBox()) ?? expect.fail();
  await see(page.locator('button.report'));
  await picture(page, 'message-phone');
  // Taps bare coordinates, 100 pixels into the message and halfway down it. A tap through a
  // locator would wait for its target to be uncovered and so never test the overlap.
  await page.touchscreen.tap(x + 100, y + height / 2);
  await see(page.getByRole('link', {name: /^Timeline/}));
});
