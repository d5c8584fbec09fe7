/*
 * Checks the pages around the chart: login, choice of a service, refusals by the server and code
 * that does not load. Where a test needs a special reply, it sets up a route before the action
 * that sends the request. Errors that a test provokes are compared through `errors.splice(0)`,
 * which returns them and empties the list in the same step.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {pathOf, picture, see, signIn, sizes, test} from './browser';

/**
 * Suits buttons, whose label is their text; an input field would give ''.
 */
const focused = (page: Page) => page.evaluate(() => document.activeElement?.textContent);
/**
 * Without a status of its own the reply goes out as HTTP 200, so a refusal made this way has its
 * 403 or 401 in the body alone.
 */
const reply = (page: Page, path: string, json: object) => page.route(`**${path}`, route => route.fulfill({json}));

test('who is not signed in sees the login page in place of all others', async ({open}) => {
  const {page} = await open('phone');
  // `goto` loads the app anew for each path, so no path profits from the one before.
  for (const path of ['/crew', '/home', '/serviceSelection', '/tabs/chart', '/tabs/home', '/comments', '/login/callback', '/nowhere']) {
    await page.goto(path);
    await see(page.getByRole('button', {name: 'LOGIN'}));
  }
});

test('the login form works by keyboard and asks once who the user is when the typing pauses', async ({open}) => {
  const {page} = await open('phone');
  const asked: string[] = [];
  let answer = () => {};
  // Holds back the reply until `answer` is called, so that the form can be examined while the
  // question is still open. The executor runs at once, so `answer` is already the real function
  // when the route is set.
  const answered = new Promise<void>(done => {
    answer = done;
  });
  await page.route('**/api/DatabaseAmb/get-user-type', async route => {
    const {username} = route.request().postDataJSON().body;
    asked.push(username);
    await answered;
    return route.fulfill({json: {status: 200, data: {userType: username === 'old' ? 'sso_inactive' : 'ldap'}}});
  });
  const login = page.getByRole('button', {name: 'LOGIN'});
  // Five keys, 100 ms apart, must lead to a single question, and for 'old' without the spaces
  // around it.
  await page.getByLabel('Username').pressSequentially(' old ', {delay: 100});
  await page.keyboard.press('Enter');
  await page.keyboard.type('secret');
  // An open question does not hold up the login; the answer 'sso_inactive' is what disables the
  // button afterwards.
  expect(await login.isEnabled()).toBe(true);
  answer();
  await see(page.getByText('This account is no longer active'));
  expect(asked).toEqual(['old']);
  expect(await login.isDisabled()).toBe(true);
  // Enter must not get past the disabled button: the next step still needs the form.
  await page.keyboard.press('Enter');

  await page.getByLabel('Username').fill('demo.two');
  await see(page.getByText('ldap'));
  expect(await login.isEnabled()).toBe(true);
  await page.getByLabel('Password').fill('Demo-Two-2026');
  await page.keyboard.press('Enter');
  await see(page.getByText('Select your service'));
});

test('the press that signs in asks for notices of timers at once: some browsers let nothing else ask', async ({open}) => {
  const {page} = await open('phone');
  await page.evaluate(() => {
    // `permission` has no setter, so an assignment would do nothing. 'default' means that the user
    // has not decided yet.
    Object.defineProperty(Notification, 'permission', {value: 'default'});
    Notification.requestPermission = async () => {
      // Gone as soon as anything has been awaited.
      document.body.dataset.asked = window.event?.type;
      return 'granted';
    };
  });
  await signIn(page, 'demo.two', 'Demo-Two-2026');
  await see(page.getByText('Select your service'));
  // `window.event` is set only while a handler runs. After an await it would be undefined, so
  // 'submit' proves that the question was asked within the press itself.
  expect(await page.locator('body').getAttribute('data-asked')).toBe('submit');
});

test.for(sizes)('a refusal is told as the server wants it, and as text, on a %s', async (size, {open}) => {
  const {page} = await open(size);
  const display = [{name: 'Toastr'}, {name: 'Alert'}];
  await reply(page, '/api/Login/login', {status: 403, messages: [{status: 403, message: 'Locked <b>until</b> noon', display}]});
  await signIn(page);
  const [alert, toast] = [page.getByTestId('ErrorAlert'), page.getByTestId('ErrorToast')];
  // Read as HTML, the tags would be missing from `textContent`; finding them there shows that the
  // message went in as text.
  for (const shown of [alert.locator('p'), toast]) expect(await shown.textContent()).toBe('Locked <b>until</b> noon Status: 403');
  await picture(page, `refused-${size}`);
  await toast.getByRole('button', {name: 'Close'}).click();
  // Closing the toast takes the alert away too, and the focus goes back to the button that was
  // pressed.
  expect([await alert.count(), await toast.count()]).toEqual([0, 0]);
  expect(await focused(page)).toBe('LOGIN');
});

test('where the server asks for it, Ok signs out', async ({open}) => {
  const {page, errors} = await open('phone');
  const message = {status: 401, message: 'Sign in again', display: [{name: 'Alert'}]};
  // `callback: 'logout'` is what makes Ok sign out; the refusal at the login above has none.
  await reply(page, '/Authentication', {status: 401, messages: [message], callback: 'logout'});
  await signIn(page, 'demo.two', 'Demo-Two-2026');
  await page.getByLabel('Demo County EMS').click();
  await page.getByTestId('ErrorAlert').getByRole('button', {name: 'Ok'}).click();
  await see(page.getByRole('button', {name: 'LOGIN'}));
  expect(pathOf(page)).toBe('/');
  expect(errors.splice(0)).toEqual(["Can't find authState for username: demo.two"]);
});

test('on the services page nobody goes on without a service', async ({open}) => {
  const {page, errors} = await open('phone');
  await signIn(page, 'demo.two', 'Demo-Two-2026');
  await page.getByRole('button', {name: 'Next'}).click();
  await see(page.getByRole('alertdialog').getByText('Please select a service.'));
  // Escape must close the dialog and return the focus to the button that opened it.
  await page.keyboard.press('Escape');
  expect(await page.getByRole('alertdialog').count()).toBe(0);
  expect(await focused(page)).toBe('Next');
  await page.getByRole('button', {name: 'Logout'}).click();
  await see(page.getByRole('button', {name: 'LOGIN'}));
  expect(errors.splice(0)).toEqual(["Can't find authState for username: demo.two"]);

  await signIn(page, 'demo.none', 'Demo-None-2026');
  await see(page.getByTestId('NoServiceError'));
  expect(await page.getByRole('button', {name: 'Next'}).count()).toBe(0);
});

test('a page whose code is out of reach can be tried again', async ({open}) => {
  const {page, errors} = await open('phone');
  // The star stands for whatever the build appends to the file name.
  await page.route('**/assets/ServiceSelectionPage*', route => route.abort());
  await signIn(page, 'demo.two', 'Demo-Two-2026');
  await see(page.getByText('This page could not be loaded'));
  await page.unroute('**/assets/ServiceSelectionPage*');
  // The wait starts before the click, or a quick load could be over before anyone listens.
  const startsAnew = page.waitForEvent('load');
  await page.getByRole('button', {name: 'Try again'}).click();
  await startsAnew;
  // The new load has dropped the sign-in, so it is done again before the services page can show.
  await signIn(page, 'demo.two', 'Demo-Two-2026');
  await see(page.getByText('Select your service'));
  expect(errors.splice(0)).toEqual([expect.stringContaining('Loading a page')]);
});
