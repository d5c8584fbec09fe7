/*
 * Checks that a chart belongs to one browser tab at a time and what happens when another tab wants
 * it. The tabs share one browser context and thus the stored charts. Most steps follow one
 * pattern: one tab holds the chart, another chooses it from its list, and the test looks for the
 * question, the last typed values and the notice in the tab that lost it. The later tests take the
 * holder away by a crash, by closing it or by blocking it.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {pathOf, picture, see, test, type Visit} from './browser';
import {press, shows, toCharts, type} from './typing';

const listed = (page: Page) => page.locator('button.report');
/** A chart with vitals, open in one tab, and the list of charts in another. */
async function twoTabs({page}: Visit) {
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddVitals').tap();
  await press(page, 'Assessment: add current time');
  await type(page, 'Heart Rate', '72');
  // A page of the same context shares its storage, which a separate browser would not.
  const other = await page.context().newPage();
  await other.goto('/');
  await toCharts(other);
  return {page, other};
}
const isOpen = (page: Page) => see(page.getByRole('link', {name: /^Timeline/}));
/**
 * Looks in the timeline and then in the opened entry, so the value must have been stored with the
 * chart.
 */
async function seesHeartRate(page: Page, rate: string) {
  await isOpen(page);
  await page.getByText('Timeline').tap();
  await page.getByText(rate, {exact: true}).tap();
  await shows(page, 'Heart Rate', rate);
}

test('a chart is open in one tab; who opens it in another is told, and takes it over with the last value typed', async ({open}) => {
  const {page, other} = await twoTabs(await open('tablet'));
  await listed(other).tap();
  await see(other.getByText('This chart is open in another tab'));
  await picture(other, 'open-elsewhere-tablet');
  // A press beside the question answers nothing.
  await other.mouse.click(5, 5);
  await press(other, 'Cancel');
  await see(other.getByRole('button', {name: 'Create Chart'}));
  await listed(other).tap();
  await see(other.getByText('This chart is open in another tab'));
  await other.keyboard.press('Escape');
  await see(other.getByRole('button', {name: 'Create Chart'}));
  // The chart must not be deleted from here either while the first tab has it open.
  await other.getByRole('button', {name: 'Delete'}).focus();
  await other.keyboard.press('Enter');
  await press(other, 'Ok');
  await see(other.getByText('Close it there first'));
  await press(other, 'Ok');

  // The pad is still open.
  await page.bringToFront();
  await page.getByRole('button', {name: 'SPO2', exact: true}).tap();
  // The digits are typed one by one and the pad is left open, so nothing has confirmed them when
  // the other tab takes over.
  for (const key of '98') await page.keyboard.press(key);
  await other.bringToFront();
  await listed(other).tap();
  await press(other, 'Open here');
  await seesHeartRate(other, '72');
  // The first tab has to hand over the unfinished 98 before the second one reads the chart.
  await shows(other, 'SPO2', '98');
  await page.bringToFront();
  await see(page.getByText('This chart was opened in another tab'));
  await press(page, 'Ok');
  expect(pathOf(page)).toBe('/home');
  // Closed in one, it opens in the other without a question.
  await other.bringToFront();
  await other.getByTestId('Chart').tap();
  await press(other, 'Close');
  await see(listed(other));
  await page.bringToFront();
  await listed(page).tap();
  await seesHeartRate(page, '72');
});

test('a chart that is closed while it is being opened, and chosen once more, belongs to its tab', async ({open}) => {
  const {page, other} = await twoTabs(await open('phone'));
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  // Runs inside the page, so that the taps follow each other within frames and Close comes while
  // the chart is still being opened.
  await listed(page).evaluate(async chart => {
    const frame = () => new Promise(requestAnimationFrame);
    const tap = async (find: () => HTMLElement | null | undefined) => {
      while (!find()) await frame();
      // None of them is the second half of a double tap.
      window.dispatchEvent(new MouseEvent('click', {clientX: -1000}));
      find()?.click();
    };
    const list = () => document.querySelector<HTMLElement>('button.report');
    (chart as HTMLElement).click();
    await tap(() => [...document.querySelectorAll('button')].find(({textContent}) => textContent === 'Close'));
    await tap(list);
  });
  await isOpen(page);
  await listed(other).tap();
  await see(other.getByText('This chart is open in another tab'));
});

test('a tab that ends or crashes leaves its chart to the next', async ({open}) => {
  const {page, other} = await twoTabs(await open('phone'));
  const session = await page.context().newCDPSession(page);
  // Not awaited, since a crashed page may never answer, and a rejection is of no interest.
  session.send('Page.crash').catch(() => {});
  await page.waitForEvent('crash');
  await listed(other).tap();
  // There is no press on "Open here" in between: a dead tab holds nothing.
  await seesHeartRate(other, '72');
  const third = await other.context().newPage();
  await third.goto('/');
  await toCharts(third);
  await other.close();
  await listed(third).tap();
  await seesHeartRate(third, '72');
});

test('a tab that stands still loses its chart after some seconds, and writes nothing into it once it goes on', async ({open}) => {
  const {page, other} = await twoTabs(await open('phone'));
  await page.getByRole('button', {name: 'Respiratory Rate', exact: true}).tap();
  // The listener is set before the page starts its loop, or the message could be missed.
  const standsStill = page.waitForEvent('console', message => message.text() === 'still');
  const goesOn = page.evaluate(() => {
    console.log('still');
    // An empty loop of 12 seconds blocks the page's thread, so the tab can neither answer the
    // other one nor handle a key.
    for (const end = Date.now() + 12_000; Date.now() < end; );
  });
  await standsStill;
  // Typed meanwhile, it is the first that the tab hears of.
  const typed = page.keyboard.press('9');
  await listed(other).tap();
  await press(other, 'Open here');
  await seesHeartRate(other, '72');
  await type(other, 'SPO2', '98');
  await Promise.all([goesOn, typed]);
  await see(page.getByText(/another tab/));
  expect(pathOf(page)).toBe('/home');
  await press(other, 'Back');
  await see(other.getByText('98', {exact: true}));
  // The late 9 would stand in the timeline as a respiratory rate of its own. The exact match keeps
  // it apart from 98.
  expect(await other.getByText('9', {exact: true}).count()).toBe(0);
  await other.getByTestId('Chart').tap();
  await press(other, 'Close');
  await listed(other).tap();
  await seesHeartRate(other, '72');
  await shows(other, 'SPO2', '98');
  // The exact name without a value shows that the field is still empty after the chart was stored
  // and opened again.
  await see(other.getByRole('button', {name: 'Respiratory Rate', exact: true}));
});
