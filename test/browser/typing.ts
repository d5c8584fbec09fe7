import type {Locator, Page} from 'playwright-core';
import {see, signIn} from './browser';

/** Today, as the crew types it: the dispatch record is of this morning. */
export const TODAY = new Date().toLocaleDateString('en-US', {month: '2-digit', day: '2-digit', year: '2-digit'});

export const press = (page: Page, name: string) => page.getByRole('button', {name, exact: true}).tap();
const KEYS: Record<string, string> = {
  0: 'NumberZero',
  1: 'NumberOne',
  2: 'NumberTwo',
  3: 'NumberThree',
  4: 'NumberFour',
  5: 'NumberFive',
  6: 'NumberSix',
  7: 'NumberSeven',
  8: 'NumberEight',
  9: 'NumberNine',
  '.': 'NumberDecimalPoint',
};
/** Types on the application's own keys. */
export async function type(page: Page, field: string | RegExp, value: string) {
  await page.getByRole('button', {name: field}).first().tap();
  for (const key of value) await page.getByTestId(KEYS[key] ?? key).tap();
  await page.getByTestId('doneButton').tap();
  await page.getByRole('dialog').waitFor({state: 'detached'});
}
/** Draws a finger over the page, as far as `across`. */
export async function swipe(page: Page, {x, y}: {readonly x: number; readonly y: number}, across: number) {
  const session = await page.context().newCDPSession(page);
  const began = Date.now() / 1000 - 1;
  const finger = (type: 'touchStart' | 'touchMove' | 'touchEnd', after: number, ...touchPoints: {x: number; y: number}[]) =>
    session.send('Input.dispatchTouchEvent', {type, timestamp: began + after, touchPoints});
  // In one go, or a busy machine makes a long press of it. The finger rests before it leaves: after a flick the next tap only ends that.
  await Promise.all([
    finger('touchStart', 0, {x, y}),
    ...[0.1, 0.2, 0.4, 0.7, 1].map((part, n) => finger('touchMove', (n + 1) / 50, {x: x + part * across, y})),
    finger('touchEnd', 0.5),
  ]);
}
/** Scrolls the page with a finger that comes down at this point, and rests before it leaves. */
export async function scroll(page: Page, {x, y}: {readonly x: number; readonly y: number}, down: number) {
  const session = await page.context().newCDPSession(page);
  const began = Date.now() / 1000 - 1;
  const finger = (type: 'touchStart' | 'touchMove' | 'touchEnd', after: number, ...touchPoints: {x: number; y: number}[]) =>
    session.send('Input.dispatchTouchEvent', {type, timestamp: began + after, touchPoints});
  await finger('touchStart', 0, {x, y});
  for (const part of [0.2, 0.4, 0.6, 0.8, 1]) await finger('touchMove', part / 10, {x, y: y + part * down});
  await finger('touchEnd', 0.5);
}
/** Puts fingers down one after the other, of which the last may move, and lifts them in that order. */
export async function touchTogether(page: Page, places: readonly {x: number; y: number}[], across = 0) {
  const session = await page.context().newCDPSession(page);
  const fingers = places.map((place, id) => ({...place, id}));
  // Each after 20 ms, or a busy machine makes resting hands of them.
  let timestamp = Date.now() / 1000 - 1;
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: typeof fingers) => {
    timestamp += 0.02;
    return session.send('Input.dispatchTouchEvent', {type, timestamp, touchPoints});
  };
  for (const n of fingers.keys()) await send('touchStart', fingers.slice(0, n + 1));
  const moved = (part: number) => fingers.map(finger => (finger === fingers.at(-1) ? {...finger, x: finger.x + part * across} : finger));
  for (const part of across ? [0.2, 0.4, 0.6, 0.8, 1] : []) await send('touchMove', moved(part));
  for (const finger of moved(1)) await send('touchEnd', [finger]);
}
/**
 * Does what the browser's own buttons do, which pass over pages that were added without a touch: by the release alone of a mouse's button,
 * whose press would be a touch.
 */
export async function pressBrowser(page: Page, button: 'back' | 'forward', times = 1) {
  const session = await page.context().newCDPSession(page);
  const release = {type: 'mouseReleased', x: 200, y: 200, button, clickCount: 1} as const;
  // At once: an impatient hand waits for no answer.
  await Promise.all(Array.from({length: times}, () => session.send('Input.dispatchMouseEvent', release)));
  await session.detach();
}
/** Takes options of a field's list; a list of several is saved. */
export async function choose(page: Page, field: Locator, ...options: readonly string[]) {
  await field.tap();
  const list = page.getByRole('dialog');
  for (const option of options) await list.getByText(option, {exact: true}).tap();
  if (await list.getByTestId('MultiSelectSave').count()) await list.getByTestId('MultiSelectSave').tap();
  await list.waitFor({state: 'detached'});
}
export const pick = (page: Page, field: string, ...options: readonly string[]) =>
  choose(page, page.getByRole('button', {name: field, exact: true}), ...options);
/** For fields that share their label with others. */
export const pickAt = (page: Page, testId: string, ...options: readonly string[]) => choose(page, page.getByTestId(testId), ...options);
export const unfold = (page: Page, name: string) => page.locator('.accordion').getByRole('button', {name}).first().tap();
/** Opens a section from the chart's menu. */
export async function openSection(page: Page, section: string) {
  await page.getByTestId('Chart').tap();
  await page.locator('.chart-menu').getByTestId(section).tap();
}
export const shows = (page: Page, field: string, value: string) => see(page.getByRole('button', {name: `${field} ${value}`, exact: true}));
/** Signs in and goes past the shift's set-up to the list of charts. */
export async function toCharts(page: Page) {
  await signIn(page);
  await see(page.getByText('Demoson, Alex'));
  await press(page, 'Next');
  await see(page.getByRole('button', {name: 'Create Chart'}));
}
/** Fills in what the service wants of every chart before an upload, but for the times, and goes back to the chart. */
export async function fillRequired(page: Page) {
  const open = async (section: string) => {
    await page.getByTestId('Chart').tap();
    await page.getByTestId(section).tap();
  };
  await open('PatientInformation');
  await page.getByTestId('PatientDemographics').tap();
  await page.getByTestId('FirstName').fill('Jo');
  await page.getByTestId('LastName').fill('Whitcombe');
  await type(page, 'Age', '34');
  await open('TripInformation');
  await page.getByTestId('DispatchId').fill('26-0418');
  await open('PickupAddress');
  await page.getByTestId('Address').fill('12 Alder Street');
  await open('DestinationAddress');
  await pick(page, 'Hospital Name', 'Demo General Hospital');
  await open('Narrative');
  await page.getByLabel('Treatment assessment').fill('Taken to the hospital without complaints');
  await page.getByTestId('Chart').tap();
}
