import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {pathOf, see, test} from './browser';
import {photograph, take} from './photo';
import {patientDraws} from './signedReport';
import {openSection, pickAt, press, shows, toCharts, type, unfold} from './typing';

type Way = readonly [name: string, go: (page: Page) => Promise<unknown>];
const tapped = (name: string): Way => [name, page => page.getByTestId(name).tap()];
const chosen = (name: string): Way => [name, page => press(page, 'Menu').then(() => press(page, name))];
const back: Way = ["the device's Back", page => page.goBack()];

/** Tries a way out: the page asks or tells something, and stays after the first button. */
async function stays(page: Page, [name, leave]: Way, message: string, answer: string) {
  const path = pathOf(page);
  await leave(page);
  await see(page.getByRole('alertdialog').getByText(message));
  await press(page, answer);
  expect([name, pathOf(page), await page.getByRole('alertdialog').count()]).toEqual([name, path, 0]);
}

test('an entry is finished with its date and time only; who leaves it otherwise is asked', async ({open}) => {
  const {page} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddVitals').tap();
  await type(page, 'Heart Rate', '99');
  for (const way of ['Back', 'Save'].map(tapped)) await stays(page, way, 'Date / Time is required', 'Ok');
  const others = [...['Times', 'Share'].map(tapped), ...['Shift Startup', 'Chart Summary', 'Logout'].map(chosen), back];
  for (const way of others) await stays(page, way, 'Date / Time is required', 'Stay');
  await shows(page, 'Heart Rate', '99');
  await page.getByTestId('Quick Actions').tap();
  await press(page, 'Leave without it');
  await see(page.getByText('Cardiac Arrest'));
  await page.getByTestId('Chart').tap();
  await page.getByText('Timeline').tap();
  await page.locator('.timeline-item').tap();
  await press(page, 'Assessment: add current time');
  await page.getByTestId('Times').tap();
  await see(page.getByText('Onset', {exact: true}));
});

test('what is not saved is given up after one question, whichever way', async ({open}) => {
  const {page} = await open('tablet');
  await toCharts(page);
  await press(page, 'Create Chart');
  /** The last way is gone: nothing is asked twice, and nothing waits on the page. */
  const leaves = async (ways: readonly [Way, ...Way[]], message: string, stay: string, go: string) => {
    for (const way of ways) await stays(page, way, message, stay);
    const path = pathOf(page);
    await ways[0][1](page);
    await page.getByRole('alertdialog').getByRole('button', {name: go}).tap();
    await expect.poll(() => pathOf(page)).not.toBe(path);
    expect(await page.getByRole('alertdialog').count()).toBe(0);
  };
  await patientDraws(page);
  await leaves([back, tapped('Back')], 'You have not saved this signature data', 'No', 'Yes');
  await page.getByTestId('Attach').tap();
  await take(page, await photograph(page, 400, 300));
  await leaves([back, tapped('Back')], 'You have not saved this photo', 'No', 'Yes');

  await openSection(page, 'TripInformation');
  await pickAt(page, 'PatientCategory', 'Motor Vehicle Incident');
  await openSection(page, 'CCHPI');
  await unfold(page, 'Motor Vehicle Incident');
  await type(page, '# of Vehicles Involved', '2');
  await press(page, 'Impression & Diagnosis');
  await page.getByTestId('Symptoms').tap();
  await page.getByTestId('Times').tap();
  await see(page.getByText('The motor vehicle incident is not saved yet.'));
  await page.getByRole('alertdialog').getByRole('button', {name: 'Save'}).tap();
  await see(page.getByText('Onset', {exact: true}));
});
