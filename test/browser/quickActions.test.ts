import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, see, sizes, test} from './browser';
import {press, toCharts} from './typing';

/** The face and the label of a button. */
const button = (page: Page, name: string) => page.locator('.quick-action').filter({hasText: name});
const shows = (page: Page, name: string, face: string) => see(button(page, name).getByText(face, {exact: true}).first());

test.for(sizes)('presses document at once, count and run their timers on a %s', async (size, {open}) => {
  const {page} = await open(size);
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByTestId('Quick Actions').tap();
  await press(page, 'Cardiac Arrest');
  await shows(page, 'Defibrillation', '00:00');
  await page.clock.install();

  await button(page, 'CPR Started').getByRole('button').last().tap();
  await see(page.getByText('CPR Started added to the activity log'));
  expect(await button(page, 'CPR Started').getByRole('button').first().isDisabled()).toBe(true);
  const [face, label] = [0, 1].map(n => button(page, 'Epinephrine').getByRole('button').nth(n));
  for (let n = 0; n < 5; n++) for (const half of [face, label]) await half?.tap();
  await shows(page, 'Epinephrine', '10');
  await button(page, 'Defibrillation').getByRole('button').first().tap();
  await page.clock.runFor('01:05');
  // The clock runs on while the page is looked at.
  await see(
    button(page, 'Defibrillation')
      .getByText(/^01:(0[5-9]|[1-5]\d)$/)
      .first(),
  );
  await page.clock.runFor('01:00');
  await see(page.getByText('"Cardiac Arrest Defibrillation timer has expired"'));
  expect(await button(page, 'Defibrillation').getAttribute('class')).toContain('red');
  await picture(page, `quick-actions-${size}`);
  await press(page, 'Close');

  await page.getByTestId('Chart').tap();
  await page.getByText('Timeline').tap();
  await see(page.getByText('Action: CPR - Manual'));
  expect(await page.getByText('Epinephrine 1:10,000 By Demoson, Alex, 1 mg, Via Intravenous').count()).toBe(10);
  await page.getByTestId('Quick Actions').tap();
  await press(page, 'Cardiac Arrest');
  await shows(page, 'Epinephrine', '10');
});
