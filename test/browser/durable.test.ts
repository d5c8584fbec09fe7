/*
 * Shows that a chart survives the worst moments of storing: a killed browser, slow storage and a
 * full device. For the first, `killedWhileWriting` freezes the page within a write, kills the
 * browser and opens the chart again on the same device. Slow storage is made by a transaction that
 * keeps the store `pcrDocs` to itself. For the full device, space is taken and given back around
 * the typing. In each case the test compares what the page tells the crew with what is really
 * stored.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {pathOf, picture, see, test} from './browser';
import {fillStorage, freeStorage} from './fullDevice';
import {ownDevice} from './ownDevice';
import {openSection, pick, press, shows, toCharts, type} from './typing';

/**
 * The list shows the chart as a report button; the link to the timeline tells that the chart is
 * open.
 */
const openChart = async (page: Page) => {
  await page.locator('button.report').tap();
  await see(page.getByRole('link', {name: /^Timeline/}));
};
/** At vitals of a new chart that have their time. */
async function addVitals(page: Page) {
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddVitals').tap();
  await press(page, 'Assessment: add current time');
}

/** Kills the browser in the middle of the write that `act` causes, and starts it again on the same device. */
async function killedWhileWriting(
  device: ReturnType<typeof ownDevice>,
  prepare: (page: Page) => Promise<void>,
  act: (page: Page) => Promise<void>,
) {
  const page = await device.start();
  await prepare(page);
  // The write begins, and can't end while the page stands still.
  const isWriting = page.waitForEvent('console', message => message.text() === 'writing');
  await page.evaluate(() => {
    // The real `put` is called first, so the write has truly begun. The endless-looking loop then
    // blocks the page's thread for up to 20 seconds, and as long as it does, the transaction can't
    // complete. It has to be a `function`, because `this` is the store.
    const {put} = IDBObjectStore.prototype;
    IDBObjectStore.prototype.put = function (...row) {
      const request = put.apply(this, row);
      console.log('writing');
      for (const end = Date.now() + 20_000; Date.now() < end; );
      return request;
    };
  });
  // Fetched before the write, so that only the kill itself is left to do when the page stands
  // still.
  const kill = await device.killer();
  // Not awaited: the page is blocked and then gone, so this action may end in an error, which is
  // expected and dropped.
  act(page).catch(() => {});
  await isWriting;
  await kill();

  // Starts on the same device, so the chart it opens can come only from what had been stored
  // before the kill.
  const next = await device.start();
  await toCharts(next);
  await openChart(next);
  return next;
}

test('a browser killed in the middle of a save leaves the chart as it was before', async ({open, onTestFinished}) => {
  const prepare = async (page: Page) => {
    await addVitals(page);
    await type(page, 'Heart Rate', '72');
    await page.getByRole('button', {name: 'Heart Rate 72'}).tap();
  };
  const device = ownDevice((await open('phone')).page.url(), {onTestFinished});
  // The key 9 changes the stored 72 and so causes the write that is cut off. Afterwards 72 must be
  // there, neither the new value nor an empty field.
  const page = await killedWhileWriting(device, prepare, page => page.keyboard.press('9'));
  await page.getByText('Timeline').tap();
  await page.getByText('72', {exact: true}).tap();
  await shows(page, 'Heart Rate', '72');
});

test('a browser killed while another dispatch record is imported leaves the first one, whole', async ({open, onTestFinished}) => {
  const choose = async (page: Page, record: number) => {
    await page.getByTestId('CadImport').tap();
    await page.getByTestId('DisableUnitFiltering').tap();
    await page.getByTestId(`CadRecord_${record}`).tap();
    await page.getByTestId('MultiSelectSave').tap();
  };
  const prepare = async (page: Page) => {
    await toCharts(page);
    await press(page, 'Create Chart');
    await page.getByTestId('TripInformation').tap();
    await pick(page, 'Unit', 'Medic 11');
    await press(page, 'Back');
    await choose(page, 90001);
    await see(page.getByText('Successfully imported CAD data'));
    // Stops at the question whether to overwrite. The Ok that follows is the action during which
    // the browser is killed.
    await choose(page, 90002);
  };
  const device = ownDevice((await open('phone')).page.url(), {onTestFinished});
  const page = await killedWhileWriting(device, prepare, page => press(page, 'Ok'));
  // Name, address and dispatch number are shown in different sections; all three from the first
  // record mean that no half of the second was stored.
  await see(page.getByText('PATIENT ONEDEMO'));
  await page.getByTestId('PickupAddress').tap();
  await expect.poll(() => page.getByTestId('Address').inputValue()).toBe('12 Example Street');
  await press(page, 'Back');
  await page.getByTestId('TripInformation').tap();
  await expect.poll(() => page.getByTestId('DispatchId').inputValue()).toBe('DEMO-26-001401');
});

test('nothing is called saved before it is stored, not even by the message of the save before', async ({open}) => {
  const {page} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByTestId('Times').tap();
  const told = await page.getByRole('button', {name: 'Save', exact: true}).evaluate(async save => {
    const opening = indexedDB.open('nelv_vyn_17');
    await new Promise(done => Object.assign(opening, {onsuccess: done}));
    const isTold = () => document.body.textContent.includes('All times are saved');
    const frame = () => new Promise(requestAnimationFrame);
    // The first save goes through and brings up the message. That old message is what must not
    // pass for news of the second save.
    (save as HTMLElement).click();
    while (!isTold()) await frame();
    // Nobody else reads or writes charts as long as this goes on.
    const charts = opening.result.transaction('pcrDocs', 'readwrite').objectStore('pcrDocs');
    let isHeld = true;
    // Each finished count asks for the next one, so the transaction stays busy and doesn't end. A
    // write by the page has to wait until `isHeld` is false and no further request follows.
    const hold = () => isHeld && Object.assign(charts.count(), {onsuccess: hold});
    hold();
    document.querySelector<HTMLElement>('[aria-label="On Scene: add current time"]')?.click();
    (save as HTMLElement).click();
    await frame();
    // Read while the store is still held: the second save can't have been written, so the message
    // must be absent. The loop after the release then waits for it to appear rightly.
    const early = isTold();
    isHeld = false;
    while (!isTold()) await frame();
    opening.result.close();
    return early;
  });
  expect(told).toBe(false);
});

test('who signs out of the signatures sees that the chart is still being stored: nothing signed now would belong to it', async ({open}) => {
  const {page} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByTestId('Attach').tap();
  await page.getByText('Signature').first().tap();
  await see(page.getByRole('heading', {name: 'Signatures'}));
  await page.evaluate(async () => {
    const opening = indexedDB.open('nelv_vyn_17');
    await new Promise(done => Object.assign(opening, {onsuccess: done}));
    // Slow storage: nobody else reads or writes charts for these seconds.
    const charts = opening.result.transaction('pcrDocs', 'readwrite').objectStore('pcrDocs');
    const end = Date.now() + 3000;
    const hold = () => Date.now() < end && Object.assign(charts.count(), {onsuccess: hold});
    // Returns at once while the counting goes on in the page for three seconds, long enough to
    // sign out in the meantime.
    hold();
  });
  await press(page, 'Menu');
  await press(page, 'Logout');
  // The order matters: first the notice while the store is held, then the sign-in form once the
  // chart is stored.
  await see(page.getByText('Closing chart...'));
  await see(page.getByLabel('Username'));
});

test('with a full device the crew is told, and what was typed is stored as soon as there is room', async ({open}) => {
  const {page, errors} = await open('phone');
  // Gives back a function that does the filling later, as the chart must first be stored while
  // there is room.
  const fill = await fillStorage(page);
  await addVitals(page);
  // A chart that has closed is stored.
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  await see(page.getByRole('button', {name: 'Create Chart'}));
  // Remembers the list's place in the history, to work out below how far back it lies.
  const list = await page.evaluate(() => history.state.place);
  await openChart(page);
  await page.getByText('Timeline').tap();
  await page.locator('.timeline-item').tap();
  await fill();
  const notSaved = page.getByRole('button', {name: 'Not saved'});
  await page.getByRole('button', {name: 'Heart Rate', exact: true}).tap();
  await page.keyboard.type('72', {delay: 50});
  await see(notSaved);
  await page.getByTestId('doneButton').tap();
  await page.getByTestId('Save').tap();
  await openSection(page, 'Narrative');
  const narrative = page.getByLabel('Treatment assessment');
  await narrative.tap();
  await page.keyboard.type('Found lying on the floor', {delay: 50});
  expect(await narrative.inputValue()).toBe('Found lying on the floor');
  await picture(page, 'not-saved-phone');
  // Above the keyboard of a phone held sideways.
  const upright = page.viewportSize() ?? expect.fail('no screen');
  await page.setViewportSize({width: 844, height: 200});
  await see(notSaved);
  await page.setViewportSize(upright);
  await notSaved.tap();
  await see(page.getByText('The last changes could not be stored on this device.'));
  await press(page, 'Ok');
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  await press(page, 'Stay');
  expect(pathOf(page)).toBe('/tabs/chart');
  // So does the browser's Back, also for a hand that goes on pressing it.
  const steps = (await page.evaluate(() => history.state.place)) - list;
  for (let n = 0; n < 3; n++) {
    // Listening starts before the step back, so the message can't be missed. Waiting for it makes
    // each press count as an attempt of its own.
    const asked = page.waitForEvent('console', message => message.text().startsWith('Saving failed again'));
    await page.evaluate(steps => history.go(-steps), steps);
    await asked;
  }
  await press(page, 'Stay');
  expect(pathOf(page)).toBe('/tabs/chart');

  await freeStorage(page);
  // With room again the same Close that was refused before now goes through, and the warning must
  // be gone from the reopened chart.
  await press(page, 'Close');
  await openChart(page);
  expect(await notSaved.count()).toBe(0);
  await page.getByText('Timeline').tap();
  await see(page.getByText('72', {exact: true}));
  // Up to here the values could come from the page's memory; after the reload they must come from
  // the device.
  await page.reload();
  await toCharts(page);
  await openChart(page);
  await page.getByText('Timeline').tap();
  await see(page.getByText('72', {exact: true}));
  await openSection(page, 'Narrative');
  expect(await narrative.inputValue()).toBe('Found lying on the floor');
  // `splice(0)` empties the collected errors while reading them. Each line is cut at ' error: '
  // and the set drops repeats, so the number of failed attempts doesn't matter, only which kinds
  // occurred.
  const told = new Set(errors.splice(0).map(line => line.split(' error: ')[0]));
  expect(told).toEqual(new Set(['savePatientVitals()', 'setNarrativeText()', expect.stringContaining('Saving failed again')]));
});
