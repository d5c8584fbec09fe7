/*
 * Documents actions in a new chart's timeline and checks how usual answers, required values and
 * times behave. Each test starts from the same helper, which leaves the page at an empty entry of
 * the named action. From there the tests fill fields, save, and read the result from the fields or
 * the timeline.
 */
import {expect} from 'vitest';
import {pathOf, picture, type Size, see, sizes, test, type Visit} from './browser';
import {pick, press, shows, toCharts, type} from './typing';

/** At a new entry of a new chart. */
async function documenting(open: (size: Size) => Promise<Visit>, size: Size, action: string) {
  const {page} = await open(size);
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  await page.getByTestId('AddAction').tap();
  await page.getByText(action, {exact: true}).tap();
  return page;
}

test.for([
  ['Drain', 'Size', '16', '24'],
  ['Medications', 'Dose', '324', '81'],
] as const)('%s: digits take the place of a usual answer, and follow typed ones', async ([action, field, usual, typed], {open}) => {
  const page = await documenting(open, 'phone', action);
  if (action === 'Medications') {
    await press(page, 'Add Medication');
    await press(page, 'Lookup');
    await page.getByText('Aspirin', {exact: true}).tap();
  }
  await shows(page, field, usual);
  // A field's accessible name carries its value, so the same field is looked up as "Size 16" first
  // and as "Size 24" later.
  await press(page, `${field} ${usual}`);
  await picture(page, `usual-${field}-phone`);
  // Closing the pad without a digit keeps the usual answer, as the next lookup by that value
  // shows.
  await page.getByTestId('doneButton').tap();
  await type(page, `${field} ${usual}`, typed);
  await shows(page, field, typed);
  // A typed value is continued and not replaced: 24 and then 5 give 245, and 81 gives 815.
  await type(page, `${field} ${typed}`, '5');
  await shows(page, field, `${typed}5`);
});

test.for(sizes)('a withheld medication is refused without its name and reason on a %s', async (size, {open}) => {
  const page = await documenting(open, size, 'Pertinent Negative Medication');
  await press(page, 'Date & Time: add current time');
  // The string has two characters, so two rows are added.
  for (const _ of 'ab') await press(page, 'Add PN Medication');
  // This test id counts from 0 while the delete button counts from 1. Aspirin goes into the second
  // row, and deleting "Medication 1" later removes the empty first one.
  await page.getByTestId('Medication1').tap();
  await page.getByRole('dialog').getByText('Aspirin', {exact: true}).tap();
  await page.getByRole('dialog').waitFor({state: 'detached'});
  await page.getByTestId('Save').tap();
  // The alerts come one after the other, so the order of these texts matters.
  for (const missing of ['Medication is required', 'Value is required']) {
    await see(page.getByText(missing));
    // It answers none: the second alert comes by the press that closes the first.
    await page.keyboard.press('Space');
    await press(page, 'Ok');
  }
  await press(page, 'Delete Medication 1');
  await pick(page, 'Value', 'Refused');
  await type(page, 'Dose', '0.5');
  await page.getByTestId('Save').tap();
  await see(page.getByText('Medication : Aspirin, Refused, Dose : 0.5'));
  expect(pathOf(page)).toBe('/tabs/timeline');
});

test.for(sizes)('a procedure that was not done is documented with its reason on a %s', async (size, {open}) => {
  const page = await documenting(open, size, 'Pertinent Negative Procedure');
  await press(page, 'Cardiac');
  await pick(page, 'CPR', 'Refused');
  await press(page, 'Date & Time: add current time');
  await page.getByTestId('Save').tap();
  // Opening the saved entry again shows that the reason was stored and not just listed.
  await page.getByText('CPR: Refused').tap();
  await press(page, 'Cardiac Complete');
  await shows(page, 'CPR', 'Refused');
});

test('what is wrong with a date and its time is said once', async ({open}) => {
  const page = await documenting(open, 'phone', 'Cardiac');
  await type(page, 'Date & Time time', '0800');
  await type(page, 'Date & Time date', '010126');
  await page.getByTestId('Save').tap();
  await page.getByTestId('Times').tap();
  // The arrival is stamped after the action was saved with an earlier date, so the conflict arises
  // only now and is looked for in the reopened entry.
  await press(page, 'On Scene: add current time');
  await press(page, 'Save');
  await page.getByTestId('Chart').tap();
  await page.getByText('Timeline').tap();
  await page.locator('.timeline-item', {hasText: 'Cardiac'}).tap();
  await see(page.getByText('This is before the on scene time'));
  // Date and time are two fields of one value, and each could repeat the message.
  expect(await page.getByText('This is before the on scene time').count()).toBe(1);
});
