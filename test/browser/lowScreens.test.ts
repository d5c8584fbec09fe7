/*
 * Checks that what opens over a page on small screens neither covers what the crew needs nor is
 * covered itself. The first test opens number pads at two scroll positions on two low screens,
 * probes points on the keys and the field, and gathers every miss before it judges. The second
 * holds back a server's answer until a list is open, then lets the call fail.
 */
import type {Route} from 'playwright-core';
import {expect} from 'vitest';
import {see, test} from './browser';
import {openSection, press, toCharts, type} from './typing';

/** Where a field in the middle has no room for a pad above or below it. */
const LOW_SCREENS = {
  'a phone held sideways': {width: 844, height: 390},
  'a tablet in a browser': {width: 944, height: 656},
};

test('each key of a pad and what it types are on the screen, however low that is', async ({open}) => {
  const {page} = await open('tablet');
  await toCharts(page);
  await press(page, 'Create Chart');
  const unseen: string[] = [];
  for (const [section, entry, ...names] of [
    ['PatientInformation', 'PatientDemographics', 'DOB'],
    ['Timeline', 'AddVitals', 'Diastolic BP', 'Respiratory Rate'],
  ] as const) {
    await openSection(page, section);
    await page.getByTestId(entry).tap();
    for (const [screen, size] of Object.entries(LOW_SCREENS)) {
      await page.setViewportSize(size);
      for (const name of names) {
        const field = page.getByRole('button', {name});
        await see(field);
        // Where a finger may leave it: in the middle, or half of it under the tabs.
        for (const part of [0.5, 1]) {
          const place = await field.evaluate((field, part) => {
            const page = field.closest('.content') as Element;
            const {top, bottom} = page.getBoundingClientRect();
            // Puts the middle of the field at the given part of the page's height. With the page
            // from 50 to 350 and a field 60 high at 400, part 0.5 scrolls by 400 + 30 - 50 - 150 =
            // 230, which leaves the middle at 200.
            page.scrollBy(0, field.getBoundingClientRect().top + field.clientHeight / 2 - top - part * (bottom - top));
            const {x, y, width} = field.getBoundingClientRect();
            // The tap goes near the upper edge, since the lower half may lie under the tabs.
            return {x: x + width / 2, y: y + 12};
          }, part);
          await page.touchscreen.tap(place.x, place.y);
          await see(page.getByTestId('doneButton'));
          const missed = await field.evaluate(field => {
            const isAt = (element: Element, x: number, y: number) => element.contains(document.elementFromPoint(x, y));
            const {x, y, height} = field.getBoundingClientRect();
            const keys = [...document.querySelectorAll('.number-pad button')].filter(key => {
              const box = key.getBoundingClientRect();
              // Probing 4 pixels above a key's lower edge finds keys that are cut off at the
              // bottom, which their middle would not show.
              return !isAt(key, box.x + box.width / 2, box.bottom - 4);
            });
            return [...keys.map(key => key.textContent || 'Backspace'), ...(isAt(field, x + 14, y + height * 0.7) ? [] : ['the value'])];
          });
          if (missed.length) unseen.push(`${name} on ${screen}: ${missed.join(', ')}`);
          await page.keyboard.press('Escape');
          // The pad has to be gone before the next round, or its keys would be measured again.
          await page.getByRole('dialog').waitFor({state: 'detached'});
        }
      }
    }
  }
  expect(unseen).toEqual([]);
});

test('an error that comes while a list is open hides no choice, and is told once that is closed', async ({open}) => {
  const {page, errors} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  await openSection(page, 'PickupAddress');
  // Resolves with the route itself, so the request stays unanswered until the test aborts it.
  const asked = new Promise<Route>(asked => void page.route('**/api/CityStateLookup', asked, {times: 1}));
  await type(page, 'ZIP', '49423');
  const lookUp = await asked;
  await press(page, 'State');
  const choice = page.getByRole('dialog').getByText('Alabama');
  await see(choice);
  await lookUp.abort();
  const notice = page.getByTestId('ErrorToast');
  // Waiting for the notice to be attached first proves that it exists, so that being invisible
  // means hidden and not merely late.
  await notice.waitFor({state: 'attached'});
  expect(await notice.isVisible()).toBe(false);
  await choice.tap();
  await see(notice);
  expect(errors.splice(0)).toEqual(['API Error: Status: 404']);
});
