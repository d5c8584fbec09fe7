/*
 * Takes the storage away from the running application, again and again, and checks that no typed
 * word is lost. `loseDatabases` does this in the page and `loseFiles` in the worker; both wait for
 * a message that `background` sends. They have to be in place before the application opens its
 * storage, so the test installs them and then reloads. Closing files causes errors of its own,
 * which the test takes out of `errors` at the end.
 */
import type {Page} from 'playwright-core';
import {beforeAll, expect, inject} from 'vitest';
import {see, test} from './browser';
import {phoneSite} from './gallery';
import {press, toCharts} from './typing';

/**
 * Set before the tests run but after their table is read, so the table names the form and the test
 * itself picks the site.
 */
let phone = '';
beforeAll(async () => {
  phone = await phoneSite();
});

/** Lets the page lose its databases as in Safari: those that are open are closed, and it opens no others. */
const loseDatabases = () => {
  const databases = new Set<IDBDatabase>();
  let isLost = false;
  const {open} = IDBFactory.prototype;
  IDBFactory.prototype.open = function (...given) {
    const request = open.apply(this, given);
    // Added before the caller gets the request, so it runs ahead of the caller's own listeners and
    // can keep the success from them.
    request.addEventListener('success', event => {
      databases.add(request.result);
      if (!isLost) return;
      event.stopImmediatePropagation();
      request.result.close();
      // `error` is a getter on the prototype; a property on the request itself hides it.
      Object.defineProperty(request, 'error', {value: new DOMException('Connection to Indexed Database server lost', 'UnknownError')});
      request.dispatchEvent(new Event('error'));
    });
    return request;
  };
  // Stays lost until a reload, which runs the script anew.
  new BroadcastChannel('background').onmessage = () => {
    isLost = true;
    for (const database of databases) {
      // A database closed by the page's own code sends no close event, so one is sent by hand.
      database.close();
      // The page hears of it late.
      setTimeout(() => database.dispatchEvent(new Event('close')), 500);
    }
  };
};
/** The same for the files of a worker. */
const loseFiles = () => {
  const files = new Set<{close(): void}>();
  const prototype = FileSystemFileHandle.prototype as unknown as {createSyncAccessHandle(): Promise<{close(): void}>};
  const {createSyncAccessHandle} = prototype;
  // A plain function, as it needs the file handle as `this`. Files opened after a loss work, and
  // are closed at the next one.
  prototype.createSyncAccessHandle = async function () {
    const file = await createSyncAccessHandle.call(this);
    files.add(file);
    return file;
  };
  new BroadcastChannel('background').onmessage = () => {
    for (const file of files) file.close();
  };
};
const background = (page: Page) => page.evaluate(() => new BroadcastChannel('background').postMessage(''));

test.for(['browser', 'phone'])(
  'what is typed after iOS has ended the storage of a %s in the background is there after a restart, and can be deleted',
  async (form, {open}) => {
    const {page, errors} = await open('phone', '/', form === 'phone' ? phone : inject('site'));
    await page.addInitScript(loseDatabases);
    // Init scripts don't reach workers, so the function is put as text in front of the worker's
    // own code.
    await page.route('**/sqliteWorker*', async route => {
      const response = await route.fetch();
      await route.fulfill({response, body: `(${loseFiles})();${await response.text()}`});
    });
    await page.reload();
    await toCharts(page);
    await press(page, 'Create Chart');
    await page.getByTestId('Narrative').tap();
    const text = page.getByLabel('Treatment assessment');
    let typed = '';
    // Waiting for the counter, 15, then 27, then 47, makes sure the page has taken in the words
    // before the storage goes.
    for (const words of ['Found sitting. ', 'Pulse weak. ', 'Better after oxygen.']) {
      typed += words;
      await text.fill(typed);
      await see(page.getByText(`${typed.length}/`));
      await background(page);
    }
    // Typed straight after the third loss, so saving has to recover by itself.
    await text.fill(`${typed} Taken along.`);
    await press(page, 'Save');
    await see(page.getByText('Narrative is saved'));
    await page.reload();
    await toCharts(page);
    await page.locator('button.report').tap();
    await page.getByTestId('Narrative').tap();
    await expect.poll(() => text.inputValue()).toBe(`${typed} Taken along.`);
    for (const way of ['Back', 'Close']) await press(page, way);
    await see(page.locator('button.report'));
    await background(page);
    await page.getByRole('button', {name: 'Delete'}).focus();
    await page.keyboard.press('Enter');
    await press(page, 'Ok');
    await see(page.getByText('No records found'));
    // Of the files that were closed
    errors.splice(0);
  },
);
