/*
 * Follows charts through a real browser, from the list into the chart and back: created, closed,
 * reloaded, refused, deleted. The tests start by way of `open`, which signs in and goes on to the
 * list. Two of them then store records of their own and look for them once another chart has been
 * created and closed. Waits with `see` stand between the steps, as `count` reads the page at once.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {pathOf, picture, type Size, see, signIn, sizes, test, type Visit} from './browser';
import {storeCharts} from './storedCharts';

const press = (page: Page, name: string) => page.getByRole('button', {name, exact: true}).click();
const hub = (page: Page) => page.getByRole('link', {name: /^Timeline/});
const charts = (page: Page) => page.locator('button.report');

async function toCharts(page: Page) {
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  await press(page, 'Next');
  await see(page.getByText('Shift Setup Complete'));
}
const open = async (open: (size: Size) => Promise<Visit>, size: Size) => {
  const {page} = await open(size);
  await toCharts(page);
  return page;
};

test.for(sizes)('a chart is created, closed, opened again, and there after a reload on a %s', async (size, {open: visit}) => {
  const page = await open(visit, size);
  await press(page, 'Create Chart');
  await see(hub(page));
  expect(await page.getByRole('link', {name: 'Chart', exact: true}).getAttribute('aria-current')).toBe('page');
  await picture(page, `chart-${size}`);
  // The browser's way back closes it, too.
  await page.goBack();
  await charts(page).click();
  await see(hub(page));
  await page.reload();
  // A reload leads back to the sign-in, so the whole way to the list is gone again. The count of 1
  // then shows that the chart was stored and that opening it again made no second one.
  await toCharts(page);
  expect(await charts(page).count()).toBe(1);
  await charts(page).click();
  await see(hub(page));
  // After Close the browser's way back finds no chart to type into.
  await press(page, 'Close');
  await see(charts(page));
  await page.goBack();
  await see(charts(page));
  expect(pathOf(page)).toBe('/home');
});

test('a chart of a later version is not opened, and offers nothing to type into', async ({open: visit}) => {
  const page = await open(visit, 'phone');
  await storeCharts(page, [{version: '12.0', patient: {patientDemographics: {firstName: 'Jo', lastName: 'Whitcombe'}}}]);
  await press(page, 'Create Chart');
  await see(hub(page));
  await press(page, 'Close');
  await page.getByText('Jo Whitcombe').click();
  await see(page.getByText('Failed to upgrade to the latest version of PCR.'));
  // `count` doesn't wait, so it is asked after the message is there. Earlier, a 0 could merely
  // mean that nothing was drawn yet.
  expect(await page.locator('.tab-bar a[href]').count()).toBe(0);
  await press(page, 'Close');
  await see(page.getByText('Jo Whitcombe'));
});

test('a chart in which an import has left records for texts stays in reach, as do the others', async ({open: visit}) => {
  const page = await open(visit, 'phone');
  // An object where the app expects a text. Put into times, address, names and status, it must
  // neither empty the list nor keep the chart from opening.
  const odd = {en: 'odd'};
  await storeCharts(page, [
    {
      times: {dispatchedTime: odd, dispatchedDate: odd},
      patient: {
        pickupAddress: {address: odd},
        patientDemographics: {firstName: 'Jo', lastName: 'Whitcombe'},
        tripInformation: {patientCategory: {id: 7, name: odd}, unit: {id: 1, name: odd}},
      },
    },
    {status: odd, patient: {patientDemographics: {firstName: 'Sam', lastName: 'Okafor'}}},
  ]);
  await press(page, 'Create Chart');
  await see(hub(page));
  await press(page, 'Close');
  await see(page.getByText('Sam Okafor'));
  await page.getByText('Jo Whitcombe').click();
  await see(hub(page));
  await page.getByTestId('Times').click();
  await see(page.getByRole('heading', {name: 'Times'}));
  await press(page, 'Back');
  await press(page, 'Close');
  await page.getByRole('listitem').filter({hasText: 'Jo Whitcombe'}).getByRole('button', {name: 'Delete'}).focus();
  await page.keyboard.press('Enter');
  await press(page, 'Ok');
  await page.getByText('Jo Whitcombe').waitFor({state: 'detached'});
  await see(page.getByText('Sam Okafor'));
});

test('a list of several keeps its Save on the screen of a tablet', async ({open: visit}) => {
  const page = await open(visit, 'tablet');
  await press(page, 'Create Chart');
  await see(hub(page));
  // Changes the address without a load, after which one would have to sign in again. `pushState`
  // fires no `popstate`, so the app has to notice the call itself.
  await page.evaluate(() => history.pushState({}, '', '/tabs/glassgowCommaScore'));
  await press(page, 'Qualifier');
  // The lower edge is `y + height`, counted from the top of the window. A button without a box
  // fails by name, and an unknown window size counts as 0, so neither passes unnoticed.
  const {y, height} = (await page.getByTestId('MultiSelectSave').boundingBox()) ?? expect.fail('no Save');
  expect(y + height).toBeLessThanOrEqual(page.viewportSize()?.height ?? 0);
});
