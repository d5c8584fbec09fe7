import type {Page, Route} from 'playwright-core';
import {expect} from 'vitest';
import {picture, see, sizes, test} from './browser';
import {openSection, press, toCharts} from './typing';

/** The face and the label of a button. */
const button = (page: Page, name: string) => page.locator('.quick-action').filter({hasText: name});
const shows = (page: Page, name: string, face: string) => see(button(page, name).getByText(face, {exact: true}).first());

test.for(sizes)('presses document at once, count and run their timers on a %s', async (size, {open}) => {
  const {page} = await open(size);
  await toCharts(page);
  await press(page, 'Create Chart');
  const tabs = page.getByRole('navigation', {name: 'Report'});
  const place = await tabs.boundingBox();
  await page.getByTestId('Quick Actions').tap();
  await press(page, 'Cardiac Arrest');
  await shows(page, 'Defibrillation', '00:00');
  expect(await tabs.boundingBox()).toEqual(place);
  await page.clock.install();

  await button(page, 'CPR Started').getByRole('button').last().tap();
  await see(page.getByText('CPR Started added to the activity log'));
  expect(await button(page, 'CPR Started').getByRole('button').first().isDisabled()).toBe(true);
  const [face, label] = [0, 1].map(n => button(page, 'Epinephrine').getByRole('button').nth(n));
  for (let n = 0; n < 5; n++) for (const half of [face, label]) await half?.tap();
  await shows(page, 'Epinephrine', '10');
  // A finger that bounces gives one dose.
  await face?.dblclick();
  await shows(page, 'Epinephrine', '11');
  // So does a key that is held down.
  await face?.focus();
  for (let n = 0; n < 5; n++) await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  await shows(page, 'Epinephrine', '12');
  await button(page, 'Defibrillation').getByRole('button').first().tap();
  await page.clock.runFor('01:05');
  // The clock runs on while the page is looked at.
  await see(
    button(page, 'Defibrillation')
      .getByText(/^01:(0[5-9]|[1-5]\d)$/)
      .first(),
  );
  for (const name of ['Pulse Check', 'Epinephrine', 'Defibrillation']) await button(page, name).getByRole('button').last().tap();
  await page.clock.runFor('08:00');
  const late = page.getByRole('region', {name: 'Expired timers'}).getByRole('status');
  await see(late.first());
  expect(await late.allTextContents()).toEqual([
    '"Cardiac Arrest Epinephrine 1:10,000 1 mg timer has expired" ',
    '"Cardiac Arrest Defibrillation  timer has expired" ',
    '"Cardiac Arrest Pulse Check  timer has expired" ',
  ]);
  expect(await button(page, 'Defibrillation').getAttribute('class')).toContain('red');
  await picture(page, `quick-actions-${size}`);
  const covered = await page.locator('header button, .tab-bar a, .quick-action button').evaluateAll(targets =>
    targets.flatMap(target => {
      target.scrollIntoView({block: 'nearest'});
      const {x, y, width, height} = target.getBoundingClientRect();
      return target.contains(document.elementFromPoint(x + width / 2, y + height / 2)) ? [] : target.textContent;
    }),
  );
  expect(covered).toEqual([]);
  await button(page, 'Defibrillation').getByRole('button').last().tap();
  await late.getByText('Defibrillation').waitFor({state: 'detached'});
  expect(await late.count()).toBe(2);
  expect(await tabs.boundingBox()).toEqual(place);
  for (const left of [1, 0]) {
    await late.first().getByRole('button').tap();
    await expect.poll(() => late.count()).toBe(left);
  }
  // The tabs keep their place, whatever comes and goes: else the next tap there presses a button.
  expect(await tabs.boundingBox()).toEqual(place);

  await page.getByTestId('Chart').tap();
  await page.getByText('Timeline').tap();
  await see(page.getByText('Action: CPR - Manual'));
  expect(await page.getByText('Epinephrine 1:10,000 By Demoson, Alex, 1 mg, Via Intravenous').count()).toBe(13);
  await page.getByTestId('Quick Actions').tap();
  await press(page, 'Cardiac Arrest');
  await shows(page, 'Epinephrine', '13');
});

test('on a busy device an impatient finger gives no shock whose button it has not seen', async ({open}) => {
  const {page} = await open('tablet');
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByTestId('Quick Actions').tap();
  await press(page, 'Cardiac Arrest');
  const shock = (await button(page, 'Defibrillation').getByRole('button').first().boundingBox()) ?? expect.fail('no button');
  await page.getByTestId('Quick Actions').tap();
  const row = (await page.getByRole('button', {name: 'Cardiac Arrest'}).boundingBox()) ?? expect.fail('no row');
  const place = {x: shock.x + shock.width / 2, y: row.y + row.height / 2, button: 'left'} as const;
  const session = await page.context().newCDPSession(page);
  // The second comes late enough to count, yet both wait for the page.
  const began = Date.now() / 1000 - 0.7;
  const mouse = (type: 'mousePressed' | 'mouseReleased', clickCount: number) =>
    session.send('Input.dispatchMouseEvent', {...place, type, clickCount, timestamp: began + clickCount * 0.35});
  await Promise.all([1, 2].flatMap(count => [mouse('mousePressed', count), mouse('mouseReleased', count)]));
  await button(page, 'Epinephrine').getByRole('button').last().tap();
  await openSection(page, 'Timeline');
  await see(page.locator('.timeline-item', {hasText: 'Epinephrine'}));
  expect(await page.locator('.timeline-item').count()).toBe(1);
});

test.for(sizes)('the notice of a failed call moves nothing, and goes aside when the crew goes on, on a %s', async (size, {open}) => {
  const {page, errors} = await open(size);
  await toCharts(page);
  await press(page, 'Create Chart');
  /** Opens the medications while the server keeps a search waiting. */
  const search = async () => {
    const asked = new Promise<Route>(asked => void page.route('**/api/PatientSearch/search', asked, {times: 1}));
    await openSection(page, 'PatientInformation');
    await page.getByTestId(/^PatientSearch(Button)?$/).tap();
    await page.getByTestId('FirstName').fill('sample');
    await page.getByTestId('LastName').fill('twodemo');
    await page.getByTestId('Search').tap();
    await page.getByTestId('Quick Actions').tap();
    await press(page, 'Cardiac Arrest');
    await see(button(page, 'Epinephrine'));
    return asked;
  };
  /** Of what stands above the medications and of the first ones: a pressed one grows, and its line with it. */
  const places = () =>
    page.locator('h1, .quick-action').evaluateAll(all => all.slice(0, 4).map(shown => JSON.stringify(shown.getBoundingClientRect())));
  const notice = page.getByRole('alert').filter({hasText: 'Unable to contact the server'});
  const sign = page.getByRole('button', {name: 'Unable to contact the server'});

  const first = await search();
  const before = await places();
  // A finger that is down already, or on its way, gives its dose: it closes no notice unread.
  await page.evaluate(() => {
    const look = (_: unknown, observer: MutationObserver) => {
      const cross = document.querySelector('.toast.danger button');
      if (!cross) return;
      const {x, y} = cross.getBoundingClientRect();
      document.body.dataset.pressed = cross.contains(document.elementFromPoint(x + 20, y + 20)) ? 'cross' : 'page';
      observer.disconnect();
    };
    new MutationObserver(look).observe(document.body, {childList: true, subtree: true});
  });
  await first.abort();
  await see(notice);
  expect(await page.locator('body').getAttribute('data-pressed')).toBe('page');
  await picture(page, `notice-${size}`);
  expect(await places()).toEqual(before);
  // It is seen for a moment; then the press that puts it aside gives its dose.
  await page.waitForFunction(() => document.querySelector('.toasts:has(> .danger)')?.getAnimations().length === 0);
  await button(page, 'Epinephrine').getByRole('button').last().tap();
  await shows(page, 'Epinephrine', '1');
  await see(sign);
  expect([await notice.count(), await places()]).toEqual([0, before]);
  await picture(page, `notice-aside-${size}`);
  // A ticket opened now hasn't failed.
  for (const name of ['Menu', 'Create Support Ticket']) await press(page, name);
  await see(page.getByTestId('QuestionOrProblem'));
  expect(await notice.count()).toBe(0);
  for (const name of ['Cancel', 'Close menu']) await press(page, name);

  // On another page it opens again, also by keys, and the next failure opens it by itself.
  const second = await search();
  await sign.focus();
  await page.keyboard.press('Enter');
  await see(notice);
  // A press that misses the cross takes the focus from it: the next one must not reach a medication.
  const isHeard = await page.evaluate(() => {
    const cross = document.activeElement as HTMLElement;
    cross.blur();
    const {x, y} = cross.getBoundingClientRect();
    return cross.contains(document.elementFromPoint(x + 20, y + 20));
  });
  expect(isHeard).toBe(true);
  await page.getByTestId('Times').tap();
  await see(sign);
  await second.abort();
  await see(notice);
  // Magnified to twice its size on a small phone that lies on its side, it can still be closed.
  await page.setViewportSize({width: 320, height: 180});
  await notice.getByRole('button', {name: 'Close'}).tap();
  await notice.waitFor({state: 'detached'});
  expect(await sign.count()).toBe(0);
  expect(errors.splice(0)).toEqual(Array(2).fill('API Error: Status: 404'));
});
