/*
 * Drives the crew page and the list of charts in a browser, with the service's answers held back
 * where a loading state matters. Three of the four tests act, reload and sign in again, so what
 * they see afterwards has outlived the page's own memory. The fourth goes back through the history
 * instead and looks at what is kept on the device. `chartOf` builds the charts that `storeCharts`
 * puts there without going through the interface, and `onDevice` reads the stored data back.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, see, signIn, sizes, test} from './browser';
import {onDevice, storeCharts} from './storedCharts';

/**
 * With `exact` the whole name must match, case included, so 'Back' or 'Next' can't hit a button
 * that merely contains the word.
 */
const press = (page: Page, name: string) => page.getByRole('button', {name, exact: true}).click();

/** The chart of an earlier call. */
const chartOf = (lastName: string, n: number) => ({
  times: {dispatchedTime: `14:${10 + n}:33`, dispatchedDate: '06/14/26'},
  patient: {patientDemographics: {firstName: 'Jo', lastName}, pickupAddress: {address: '1187 Alder Creek Road'}},
});

test.for(sizes)('a crew of two is set up, kept on the way back and after a reload on a %s', async (size, {open}) => {
  const {page} = await open(size);
  await signIn(page);
  await press(page, 'Add Crew Member');
  const second = page.locator('.card', {hasText: 'Crew Member 2'});
  await second.getByRole('button', {name: /^Crew Member/}).click();
  await page.getByText('Exampleton, Dana').click();
  await second.getByRole('button', {name: /^Role/}).click();
  await page
    .getByTestId(/^Option_/)
    .first()
    .click();
  await press(page, 'Save');
  await see(second.getByText('Exampleton, Dana'));
  // A closing list gives the focus back to its field, and the page goes there.
  await page.getByRole('dialog').waitFor({state: 'detached'});
  // A third card is added and left empty. It must not hinder Next, and after Back two cards are
  // expected, not three.
  await press(page, 'Add Crew Member');
  // The page has moved on to the new card.
  await page.waitForFunction(() => {
    // Index 2 is the third card. Until it exists the function returns undefined and the wait goes
    // on; then its lower edge must lie inside the window.
    const card = [...document.querySelectorAll('.card')][2];
    return card && card.getBoundingClientRect().bottom < innerHeight;
  });
  await press(page, 'Next');
  await see(page.getByText('Shift Setup Complete'));
  await picture(page, `charts-${size}`);

  await press(page, 'Back');
  await see(page.getByText('Exampleton, Dana'));
  // `count` doesn't wait, so the line before it first makes sure that the cards are drawn.
  expect(await page.locator('.card').count()).toBe(2);
  await page.reload();
  await signIn(page);
  await see(page.getByText('Exampleton, Dana'));
});

test('a crew of one other than the signed-in user stays so after a reload, and no chart is begun before the lists are there', async ({
  open,
}) => {
  const {page, service} = await open('phone');
  const next = page.getByRole('button', {name: 'Next', exact: true});
  for (const [call, news] of [
    ['ClientData/retrieve', "Loading the service's lists"],
    ['GlobalData/retrievePagination', 'Loading the places around'],
  ] as const) {
    // Set before signing in, so the request meets the fault. Each round hangs one call and expects
    // the news that belongs to it, with Next disabled.
    service.faults.set(`/api/${call}`, 'hang');
    await signIn(page);
    await see(page.getByText(news));
    expect(await next.isDisabled()).toBe(true);
    service.faults.clear();
    await page.reload();
  }
  await signIn(page);
  await page.getByRole('button', {name: /^Crew Member Demoson/}).click();
  await page.getByText('Exampleton, Dana').click();
  await see(page.getByRole('button', {name: 'Crew Member Exampleton, Dana'}));
  await next.click();
  await page.reload();
  // The crew was changed just before the reload. With the lists hanging again, the page must hold
  // on to that choice and also refuse to leave for another path.
  service.faults.set('/api/ClientData/retrieve', 'hang');
  await signIn(page);
  await see(page.getByText("Loading the service's lists"));
  // As the browser's way back does.
  await page.evaluate(() => history.pushState(null, '', '/home'));
  // Polled, since the page answers the changed path in its own time.
  await expect.poll(() => page.url()).toMatch(/crew$/);
  service.faults.clear();
  await page.reload();
  await signIn(page);
  await see(page.getByRole('button', {name: 'Crew Member Exampleton, Dana'}));
});

test.for(sizes)('charts are listed newest first, and a deleted one is gone for good on a %s', async (size, {open}) => {
  const {page} = await open(size);
  const toCharts = async () => {
    await signIn(page);
    await press(page, 'Next');
    await see(page.getByText('Jo Abernathy'));
  };
  // The first sign-in is waited for before anything is stored; the reload after storing makes the
  // page read the charts afresh.
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  // `map` hands the index on as `n`, which becomes the minute: Whitcombe gets 14:10:33, Iglesias
  // 14:11:33, Abernathy 14:12:33. The list is expected in the order of this array.
  await storeCharts(page, ['Whitcombe', 'Iglesias', 'Abernathy'].map(chartOf));
  await page.reload();
  await toCharts();
  const patients = page.locator('.patient');
  expect(await patients.allTextContents()).toEqual(['Jo Whitcombe', 'Jo Iglesias', 'Jo Abernathy']);
  // The wide list shows times as stored.
  expect(await page.locator('.time b').first().textContent()).toBe(size === 'phone' ? '14:10' : '14:10:33');
  // Cancel comes first: the second round finds the same button again only if the row has stayed.
  for (const answer of ['Cancel', 'Ok']) {
    await page.getByRole('button', {name: 'Delete 14:11:33'}).focus();
    await page.keyboard.press('Enter');
    await see(page.getByText('Are you sure you want to delete this record?'));
    await press(page, answer);
  }
  await page.getByText('Jo Iglesias').waitFor({state: 'detached'});
  await page.reload();
  await toCharts();
  expect(await patients.allTextContents()).toEqual(['Jo Whitcombe', 'Jo Abernathy']);
});

test('who goes back past the list of charts leaves the chart with its own crew', async ({open}) => {
  const {page} = await open('phone');
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  await press(page, 'Next');
  await press(page, 'Create Chart');
  await see(page.getByTestId('Times'));
  // Two steps back from the chart pass over the list and end at the crew page, while the chart
  // already exists.
  await page.evaluate(() => history.go(-2));
  await press(page, 'Add Crew Member');
  await page
    .locator('.card', {hasText: 'Crew Member 2'})
    .getByRole('button', {name: /^Crew Member/})
    .click();
  await page.getByText('Exampleton, Dana').click();
  await page.getByRole('dialog').waitFor({state: 'detached'});
  await press(page, 'Next');
  await see(page.getByRole('button', {name: 'Create Chart'}));
  // The new member was added after the chart was created, so the stored data must name the first
  // member and not the second.
  expect(await onDevice(page)).toContain('Demoson, Alex');
  expect(await onDevice(page)).not.toContain('Exampleton, Dana');
});
