/*
 * Walks a signed-in medic through the menu dialog in a browser: which entries it offers before,
 * during and after work on a chart, where they lead, and how it opens by button or by swipe.
 * `offered` opens the dialog and leaves it open, so the step after it has to press an entry or
 * close it. One test goes to the help guide and back in the middle of an entry, to show that the
 * typed text is still there.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {checkAccessible} from './accessible';
import {pathOf, picture, see, signIn, sizes, test} from './browser';
import {press, swipe, toCharts, type} from './typing';

const menu = (page: Page) => page.getByRole('dialog', {name: 'Morvix Vyn'});
const offered = async (page: Page) => {
  await press(page, 'Menu');
  await see(menu(page));
  // allTextContents takes the rows as they are and doesn't wait, so without the `see` before it a
  // dialog that is still opening could give an empty list.
  return menu(page).locator('.row').allTextContents();
};

test.for(sizes)('the menu offers what can be done now on a %s', async (size, {open}) => {
  const {page} = await open(size);
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  expect(await offered(page)).toEqual(['Shift Startup', 'Help Guide', 'Create Support Ticket', 'Logout']);
  await see(menu(page).getByText('demo.one (1001)'));
  await page.keyboard.press('Escape');
  await menu(page).waitFor({state: 'detached'});
  // Once the dialog is gone the focus must be back on the button that opened it, or a keyboard
  // user loses their place.
  expect(await page.evaluate(() => document.activeElement?.getAttribute('aria-label'))).toBe('Menu');
  await press(page, 'Next');
  await press(page, 'Create Chart');
  await see(page.getByRole('link', {name: /^Timeline/}));
  expect(await offered(page)).toEqual(['Shift Startup', 'Chart Summary', 'PCR Details', 'Help Guide', 'Create Support Ticket', 'Logout']);
  await press(page, 'PCR Details');
  await see(menu(page).getByText(/^Local PRID : \d{8}$/));
  await checkAccessible(page);
  await picture(page, `menu-${size}`);
  await press(page, 'Chart Summary');
  await see(page.getByText('Patient Information'));

  await press(page, 'Menu');
  await press(page, 'Help Guide');
  await see(page.frameLocator('iframe').getByText('Set up the shift'));
  await picture(page, `help-${size}`);
  await page.getByTestId('Back').click();
  expect(pathOf(page)).toBe('/tabs/timeline');

  await page.context().setOffline(true);
  await press(page, 'Menu');
  // Without a connection the entry stays in the list but is disabled.
  expect(await menu(page).getByRole('button', {name: 'Help Guide'}).isDisabled()).toBe(true);
  await page.context().setOffline(false);
  await press(page, 'Shift Startup');
  await see(page.getByText('Demoson, Alex'));
  // Chart Summary and PCR Details belong to an open chart, so they are gone again here.
  expect(await offered(page)).toEqual(['Shift Startup', 'Help Guide', 'Create Support Ticket', 'Logout']);
  await press(page, 'Logout');
  await see(page.getByRole('button', {name: 'LOGIN'}));
  expect(pathOf(page)).toBe('/');
});

test('after a look into the help guide an entry goes on where it was', async ({open}) => {
  const {page} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddAction').tap();
  await page.getByText('Cardiac').tap();
  await page.getByLabel('Comments').fill('Shock advised');
  await press(page, 'Menu');
  await press(page, 'Help Guide');
  await see(page.frameLocator('iframe').getByText('Set up the shift'));
  await page.getByTestId('Back').tap();
  expect(await page.getByLabel('Comments').inputValue()).toBe('Shock advised');
  await type(page, 'Date & Time time', '1410');
  await type(page, 'Date & Time date', '061426');
  await page.getByTestId('Back').tap();
  // The address may change a moment after the tap, so it is polled, not read once.
  await expect.poll(() => pathOf(page)).toBe('/tabs/actionSearch');
});

test('a finger pulls the menu in from the edge, once signed in', async ({open}) => {
  const {page} = await open('phone');
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  await swipe(page, {x: 386, y: 400}, -266);
  await see(menu(page).getByText('Logout'));
});
