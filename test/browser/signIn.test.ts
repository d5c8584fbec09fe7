/*
 * Follows a medic from the sign-in page over the crew page to the list of charts, with a working
 * service, with one that refuses, hangs or vanishes, and with no connection at all. Faults are set
 * in `service.faults` by the path of the call and stay until they are cleared, so a test clears
 * them before it shows that the next sign-in works. A reload ends the session: each one here is
 * followed by a new sign-in. `toCharts` waits for the name of one medic, so the tests with other
 * users press on by themselves.
 */
import type {Page} from 'playwright-core';
import {expect, inject} from 'vitest';
import {pathOf, picture, see, signIn, sizes, test} from './browser';

const ME = 'Demoson, Alex';
/**
 * Without `exact`, Playwright takes any name that contains the text, in any case: 'Unit' would
 * then also find 'Unit Medic 11'.
 */
const press = (page: Page, name: string) => page.getByRole('button', {name, exact: true}).click();

/** From the crew page, once the service's data have arrived, to the list of charts. */
async function toCharts(page: Page) {
  await see(page.getByText(ME));
  await press(page, 'Next');
  await see(page.getByRole('heading', {name: 'Patient Charts'}));
}

test.for(sizes)('from sign-in to the empty list of charts on a %s', async (size, {open}) => {
  const {page} = await open(size);
  await signIn(page);
  await press(page, 'Unit');
  await page.getByText('Medic 11').click();
  await see(page.getByRole('button', {name: 'Unit Medic 11'}));
  await picture(page, `crew-${size}`);
  await toCharts(page);
  await picture(page, `home-${size}`);
  expect(pathOf(page)).toBe('/home');

  // The chosen unit has to outlast both the reload and the second sign-in.
  await page.reload();
  await signIn(page);
  await see(page.getByRole('button', {name: 'Unit Medic 11'}));
});

test('a medic of several services changes from one to the other', async ({open}) => {
  const {page} = await open('phone');
  await signIn(page, 'demo.two', 'Demo-Two-2026');
  await page.getByLabel('Demo County EMS').check();
  await page.getByLabel('Sample Valley Air Medical').check();
  await press(page, 'Next');
  await see(page.getByText('Sample Valley Air Medical'));
  await see(page.getByText('Sampleton, Billie'));
});

test.for(sizes)('an error over the services leaves the ways out free until it is closed, on a %s', async (size, {open}) => {
  const {page, service} = await open(size);
  await signIn(page, 'demo.two', 'Demo-Two-2026');
  service.faults.set('/Authentication', 'disappear');
  // click() asks nothing about the state afterwards, whereas check() would fail if the choice
  // didn't hold.
  await page.getByLabel('Demo County EMS').click();
  const error = page.getByText('Unable to contact the server.');
  await see(error);
  // A trial click waits until the button could be clicked, with nothing lying over it, but doesn't
  // click. So both ways are tested and neither is taken.
  for (const way of ['Logout', 'Next']) await page.getByRole('button', {name: way}).click({trial: true});
  await press(page, 'Close');
  await error.waitFor({state: 'detached'});
  service.faults.clear();
  await page.getByLabel('Sample Valley Air Medical').click();
  await press(page, 'Next');
  await see(page.getByText('Sampleton, Billie'));
});

test('a medic without a service is told so', async ({open}) => {
  const {page} = await open('phone');
  await signIn(page, 'demo.none', 'Demo-None-2026');
  await see(page.getByTestId('NoServiceError'));
});

test.for(sizes)('after a first sign-in the whole way works without a connection on a %s', async (size, {open}) => {
  const {page, stopServer, startServer} = await open(size, '/', inject('site'), 'allow');
  await signIn(page);
  await toCharts(page);
  // `ready` resolves once a service worker is active. Before that, a reload without the server
  // would have nothing to load the page from.
  await page.evaluate(() => navigator.serviceWorker.ready);
  await stopServer();
  await page.context().setOffline(true);
  await page.reload();
  // The browser forgets it with the page.
  for (const offline of [false, true]) await page.context().setOffline(offline);
  await see(page.getByText('via Offline'));
  // The server is stopped, so this 401 is made on the device: offline, too, a wrong password must
  // be turned down before the right one is let in.
  await signIn(page, 'demo.one', 'wrong');
  await see(page.getByText('Your username or password were incorrect, please try again Status: 401'));
  await signIn(page);
  await toCharts(page);
  await picture(page, `offline-${size}`);

  await startServer();
  await page.context().setOffline(false);
  await page.reload();
  await signIn(page);
  await toCharts(page);
});

test.for(sizes)("behind a network's guest page a medic who is known here goes on, on a %s", async (size, {open}) => {
  const {page, service} = await open(size);
  await signIn(page);
  await see(page.getByText(ME));
  // Set after a first complete sign-in, because the second one can go on only with what that left
  // on the device.
  service.faults.set('*', 'html');
  await page.reload();
  await signIn(page);
  await see(page.getByText('you can continue documenting'));
  await see(page.getByText(ME));
  await picture(page, `guest-page-${size}`);
  await toCharts(page);
  await press(page, 'Create Chart');
  await see(page.getByRole('link', {name: /^Timeline/}));
  // count() doesn't wait. The link seen just before shows that the chart is open, and by then the
  // notice must be gone.
  expect(await page.getByText('you can continue documenting').count()).toBe(0);
});

// The last column is the page where the failure leaves the medic. The first two calls fail before
// the crew page is reached, the third one on it, and from there the way to a new sign-in leads
// over Logout.
test.for([
  ['/api/Login/login', 'refuse', 'The service refuses this call. Status: 400', '/'],
  ['/Authentication', 'html', 'Unable to contact the server.', '/'],
  ['/api/ClientData/retrieve', 'disappear', 'Unable to contact the server.', '/crew'],
] as const)('%s: when it meets "%s" the medic is told, and the next sign-in works', async ([call, fault, message, path], {open}) => {
  const {page, service} = await open('phone');
  service.faults.set(call, fault);
  await signIn(page);
  await see(page.getByText(message));
  await page.waitForURL(path);
  service.faults.clear();
  if (path === '/crew') await press(page, 'Logout');
  await signIn(page);
  await toCharts(page);
});

test.for(['/Authentication', '/api/GlobalData/retrieve'])(
  '%s: while it hangs the page says that it waits, and Logout works',
  async (call, {open}) => {
    const {page, service} = await open('phone');
    service.faults.set(call, 'hang');
    await signIn(page);
    // The crew page must open although the call has no answer yet, and Logout must not wait for
    // that answer either.
    await page.waitForURL('/crew');
    await see(page.getByText('Loading'));
    await press(page, 'Logout');
    await page.waitForURL('/');
    service.faults.clear();
    await signIn(page);
    await toCharts(page);
  },
);

test('a reload in the middle of the import starts it anew', async ({open}) => {
  const {page, service} = await open('phone');
  service.faults.set('/api/GlobalData/retrieve', 'hang');
  await signIn(page);
  await page.waitForURL('/crew');
  await page.reload();
  // Cleared only after the reload, so the first import has surely not been completed by a late
  // answer.
  service.faults.clear();
  await signIn(page);
  await toCharts(page);
});

test('who signed in just before the application ended signs in without a connection, also when the browser forgot what it had not written yet', async ({
  open,
}) => {
  const {page} = await open('phone');
  await signIn(page);
  await see(page.getByText(ME));
  await page.waitForFunction(() => localStorage.getItem('offlineCredentialMap'));
  // The wait before this proves that the entry had been written. With it removed, the sign-in
  // below has to find the credentials in some other store of the browser.
  await page.evaluate(() => localStorage.clear());
  await page.reload();
  // The pages still come from the server.
  await page.evaluate(() => {
    // This changes just what the page believes: the property covers the browser's own value on
    // this one object, and the event tells listeners. Requests could still get through, and the
    // next reload undoes it.
    Object.defineProperty(navigator, 'onLine', {value: false});
    dispatchEvent(new Event('offline'));
  });
  await see(page.getByText('via Offline'));
  await signIn(page);
  await toCharts(page);
});
