/*
 * Sends questions to support through the form in the menu and checks what the service gets.
 * `write` opens the form and fills in the question, but leaves sending to the test. The replies
 * are steered by `service.faults` under the path in `CREATE`, set before Submit is tapped, and
 * what arrived is read from `service.tickets`.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {checkAccessible} from './accessible';
import {picture, see, sizes, test} from './browser';
import {press, toCharts} from './typing';

const CREATE = '/api/NelvSupportTicket/create';
const write = async (page: Page, question: string) => {
  await press(page, 'Menu');
  await press(page, 'Create Support Ticket');
  await page.getByTestId('QuestionOrProblem').fill(question);
};

test.for(sizes)('a question goes to support from the menu on a %s, with the open chart', async (size, {open}) => {
  const {page, service} = await open(size);
  await toCharts(page);
  await press(page, 'Create Chart');
  await write(page, 'The times of the second unit are missing after the import from dispatch.');
  const ticket = page.getByTestId('NelvSupportTicketModal');
  expect(await page.getByTestId('Address').inputValue()).toBe('demo.one@example.org');
  // WebKit shows only the bars of a form whose content begins at no height.
  expect(await ticket.locator('> .content').evaluate(content => getComputedStyle(content).flexBasis)).toBe('auto');

  // The keyboard goes through the fields as on a page.
  await page.getByTestId('PhoneNumber').focus();
  await page.keyboard.press('Enter');
  // Eight digits are two short of NNN-NNN-NNNN, so the message shows and Submit is barred; the 42
  // typed next completes 212-555-0142.
  await page.keyboard.type('21255501');
  await see(ticket.getByText('Must be in the format: NNN-NNN-NNNN'));
  await picture(page, `ticket-${size}`);
  expect(await page.getByTestId('Submit').isDisabled()).toBe(true);
  await page.keyboard.type('42');
  await page.keyboard.press('Tab');
  expect(await page.evaluate(() => document.activeElement?.textContent)).toContain('Preferred contact method');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog', {name: 'Preferred contact method'}).getByText('Phone Number').tap();
  await see(page.getByRole('button', {name: 'Preferred contact method Phone Number'}));
  await checkAccessible(page);

  service.faults.set(CREATE, 'refuse');
  await page.getByTestId('Submit').tap();
  await see(ticket.getByText('The service refuses this call. Status: 400'));
  await page.emulateMedia({colorScheme: 'dark'});
  await picture(page, `ticket-refused-${size}`);
  await ticket.getByRole('button', {name: 'Close'}).tap();
  // With the refusal lifted the same form is sent again without retyping, so a failed attempt must
  // not have emptied it.
  service.faults.clear();
  await page.getByTestId('Submit').tap();
  await ticket.waitFor({state: 'detached'});
  await see(page.getByText(/^Your support ticket has been submitted. {2}Your ticket number is \w+$/));
  await picture(page, `ticket-sent-${size}`);
  await page.getByTestId('SupportTicketToast').getByRole('button').tap();
  await page.getByTestId('SupportTicketToast').waitFor({state: 'detached'});
  // `toMatchObject` ignores fields that aren't named but compares the length of arrays: the
  // refused attempt left no ticket, and exactly two files go along, the second being the open
  // chart.
  expect(service.tickets).toMatchObject([
    {
      phoneNumber: '212-555-0142',
      files: [
        {name: 'info.json', content: {insideOfPcr: true}},
        {name: 'pcr.json', content: {status: 'Incomplete'}},
      ],
    },
  ]);
});

test('who cancels a ticket that hangs goes on', async ({open}) => {
  const {page, service} = await open('phone');
  await toCharts(page);
  service.faults.set(CREATE, 'hang');
  await write(page, 'Where is my last chart?');
  await page.getByTestId('Submit').tap();
  await see(page.getByTestId('Loader'));
  await picture(page, 'ticket-hangs');
  await page.getByTestId('Cancel').tap();
  // `write` isn't used here: the entry is pressed without Menu before it, and the question typed
  // earlier must be gone from the new form.
  await press(page, 'Create Support Ticket');
  await see(page.getByTestId('Address'));
  expect(await page.getByTestId('QuestionOrProblem').inputValue()).toBe('');
});
