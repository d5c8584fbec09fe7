/*
 * Makes entries in the timeline of a new chart as a crew would, by taps and the application's own
 * pad, and checks what is shown after saving and opening again. Each test starts its own chart
 * through charting. Saving without a date and time is refused with a message that has to be closed
 * with Ok first, and several tests lean on that order.
 */
import {expect} from 'vitest';
import {pathOf, picture, type Size, see, sizes, test, type Visit} from './browser';
import {pick, press, scroll, shows, toCharts, type} from './typing';

/** At the timeline of a new chart. */
async function charting(open: (size: Size) => Promise<Visit>, size: Size) {
  const {page} = await open(size);
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByText('Timeline').tap();
  return page;
}

test.for(sizes)('vitals are typed on the pad, kept and opened again on a %s', async (size, {open}) => {
  const page = await charting(open, size);
  await page.getByTestId('AddVitals').tap();
  await type(page, 'Systolic BP', '120');
  await type(page, 'Diastolic BP', '80');
  // Follows from the two pressures: (120 + 2 × 80) / 3 is 93.3, shown as 93.
  await shows(page, 'MAP', '93');
  // Typed as 912, which is above the limit of 100 and so brings the message.
  await type(page, 'SPO2', '912');
  await see(page.getByTestId(/^vitals\/SET_SPO2\/\d+\/(mobile|tablet)$/).getByText('Must be <= 100'));
  // The value that is out of range has to go before the entry is saved.
  await press(page, 'Clear SPO2');
  await pick(page, 'Eye Opening Response', 'Opens Eyes to Painful Stimulation');
  await picture(page, `vitals-${size}`);

  await page.getByTestId('Save').tap();
  await see(page.getByText('Date / Time is required'));
  await press(page, 'Ok');
  await type(page, 'Assessment time', '1421');
  await type(page, 'Assessment date', '061426');
  // No pain at all, documented in the last moment.
  await press(page, 'Pain Scale Use range');
  // The slider takes the place of the button and has to hold the focus before it is tapped.
  await see(page.locator('.slider:focus'));
  // Four pixels from the left edge is the lowest value, 0. It has to be kept as an answer, not be
  // taken for an empty field.
  await page.getByRole('slider').tap({position: {x: 4, y: 20}});
  await page.getByTestId('Save').tap();

  await page.getByText('120/80').tap();
  await shows(page, 'Systolic BP', '120');
  await shows(page, 'Assessment time', '14:21');
  await see(page.getByText('2: Opens Eyes to Painful Stimulation'));
  await see(page.getByText('Pain Scale 0'));
  const slider = page.getByRole('slider');
  await slider.scrollIntoViewIfNeeded();
  const {x, y, width, height} = (await slider.boundingBox()) ?? new DOMRect();
  // Drags from the middle of the slider, where a tap would set a value well above 0. Scrolling the
  // page over it must leave the 0 alone.
  await scroll(page, {x: x + width / 2, y: y + height / 2}, 100);
  await see(page.getByText('Pain Scale 0'));
  await page.getByTestId('Back').tap();
  await page.getByTestId('AddVitals').tap();
  await press(page, 'Use last vitals');
  await press(page, 'Ok');
  // The new entry takes 120 over from the one saved before.
  await shows(page, 'Systolic BP', '120');
});

test.for(sizes)('a cardiac entry asks for what its action needs on a %s', async (size, {open}) => {
  const page = await charting(open, size);
  await page.getByTestId('AddAction').tap();
  await page.getByText('Cardiac').tap();
  // Counts those of the three optional fields that are on the page: none for a 12-Lead EKG, two
  // for External Pacing.
  const fields = () => page.locator('[data-testid=joules], [data-testid=mA], [data-testid=pacingMode]').count();
  await shows(page, 'Action', '12-Lead EKG');
  expect(await fields()).toBe(0);
  await pick(page, 'Action 12-Lead EKG', 'External Pacing');
  expect(await fields()).toBe(2);
  await see(page.getByText('Energy Setting (mA) (0 - 200)'));
  await pick(page, 'Action External Pacing', 'Defibrillation');
  // Nobody has typed 200; it comes with the choice of Defibrillation.
  await shows(page, 'Energy Setting (Joules) (0 - 360)', '200');
  await press(page, 'Date & Time: add current time');
  await page.getByLabel('Comments').fill('Shock advised');
  await picture(page, `cardiac-${size}`);
  await page.getByTestId('Save').tap();

  // A press that bounces opens the entry, though the switch for success lies there then.
  const {x, y} = (await page.locator('.timeline-item').boundingBox()) ?? {x: 0, y: 0};
  // The place inside the row depends on the layout: 60 across and 40 down on a phone, 700 across
  // and 8 down otherwise.
  const [right, down] = size === 'phone' ? [60, 40] : [700, 8];
  await page.mouse.move(x + right, y + down);
  // Two presses 80 ms apart in one place. The first opens the entry and the second lands on
  // whatever the entry shows there.
  for (const clickCount of [1, 2]) {
    await page.mouse.down({clickCount});
    await page.mouse.up({clickCount});
    await page.waitForTimeout(80);
  }
  await shows(page, 'Action', 'Defibrillation');
  expect(await page.getByLabel('Comments').inputValue()).toBe('Shock advised');
  // Choosing the action that is already chosen must not clear the fields that belong to it.
  await press(page, 'Action Defibrillation');
  await page.getByRole('dialog').getByText('Defibrillation', {exact: true}).tap();
  await page.getByRole('dialog').waitFor({state: 'detached'});
  await shows(page, 'Energy Setting (Joules) (0 - 360)', '200');
  await page.getByTestId('Save').tap();
  // "Success: Yes" tells that the second of the two presses did not turn the switch.
  await see(page.getByText('Success: Yes, Comments: Shock advised'));
  expect(pathOf(page)).toBe('/tabs/timeline');
});

test('a procedure opened by mistake is left by Back, a tab and Close, and leaves nothing; Save takes it for one that was done', async ({
  open,
}) => {
  const page = await charting(open, 'phone');
  const begin = async () => {
    // Needs the list of actions to be open already, which is why the callers differ in what they
    // tap before.
    await page.getByText('Cardiac', {exact: true}).tap();
    await shows(page, 'Action', '12-Lead EKG');
  };
  await page.getByTestId('AddAction').tap();
  await begin();
  await page.getByTestId('Save').tap();
  await see(page.getByText('Date / Time is required'));
  await press(page, 'Ok');
  await page.getByTestId('Back').tap();
  // Back led to the list of actions, so the next procedure begins without tapping AddAction again.
  await begin();
  await page.getByTestId('Times').tap();
  await page.getByTestId('Chart').tap();
  await page.getByText('Timeline').tap();
  // Leaving by another tab has left no entry in the timeline.
  await see(page.getByText('No Records Found'));
  await page.getByTestId('AddAction').tap();
  await begin();
  await page.getByTestId('Chart').tap();
  await press(page, 'Close');
  // Opens the closed chart again, so the timeline is read from what was stored.
  await page.locator('button.report').tap();
  await page.getByText('Timeline').tap();
  await see(page.getByText('No Records Found'));
});

test('long names stand in whole words on a phone', async ({open}) => {
  const page = await charting(open, 'phone');
  await page.getByTestId('AddAction').tap();
  await page.getByText('Intubation', {exact: true}).tap();
  await see(page.getByText('Oral - Video Laryngoscope'));
  // Looks at each word between blanks, slashes and hyphens, as a line may rightly break at those.
  const broken = await page.locator('.field-value').evaluateAll(values =>
    values.flatMap(({firstChild: text}) =>
      [...(text?.textContent ?? '').matchAll(/[^\s/-]+/g)].flatMap(({0: word, index}) => {
        const range = document.createRange();
        range.setStart(text as Node, index);
        range.setEnd(text as Node, index + word.length);
        // A range has one rectangle for each line it touches, so more than one means that the word
        // is split.
        return range.getClientRects().length > 1 ? [word] : [];
      }),
    ),
  );
  expect(broken).toEqual([]);
  await picture(page, 'intubation-phone');
});

test('no kind of entry is left without its date and time', async ({open}) => {
  const page = await charting(open, 'phone');
  await page.getByTestId('AddAction').tap();
  const rows = page.locator('#singleSelectPage .row');
  // Reading all the texts does not wait for rows, so the first one has to be there before.
  await see(rows.first());
  // What was not done has no comments.
  const kinds = (await rows.allInnerTexts()).filter(kind => !kind.startsWith('Pertinent Negative'));
  // Guards the loop: with an empty list it would pass without testing anything.
  expect(kinds).toContain('Wound Care');
  for (const [n, kind] of kinds.entries()) {
    // For the first kind the list is still open from above; each later round starts at the
    // timeline.
    if (n) await page.getByTestId('AddAction').tap();
    await page.getByText(kind, {exact: true}).tap();
    // Names the kind in the comment, so that the entry can be told from those saved in earlier
    // rounds.
    await page.getByLabel('Comments').fill(`Remark on ${kind}`);
    // Numbers have the application's own keys; what is typed on the device's may hold letters, such as an IV's gauge.
    expect(await page.locator('[inputmode=numeric]').count()).toBe(0);
    await page.getByTestId('Save').tap();
    await see(page.getByText('Date / Time is required'));
    await press(page, 'Ok');
    await press(page, 'Date & Time: add current time');
    await page.getByTestId('Save').tap();
    await see(page.getByText(`Remark on ${kind}`));
  }
});

test.for(sizes)('labs are typed in their group, which shows that it holds some, on a %s', async (size, {open}) => {
  const page = await charting(open, size);
  await page.getByTestId('AddAction').tap();
  await page.getByText('Labs', {exact: true}).tap();
  const gases = page.getByTestId('Blood Gases');
  await gases.getByRole('button', {name: 'Blood Gasses'}).tap();
  await pick(page, 'Access', 'Venous');
  // The kind of access alone is no result, so the group is not marked yet; the pH that follows
  // marks it.
  expect(await gases.getByLabel('Complete').count()).toBe(0);
  await type(page, 'pH (Arterial)', '7.35');
  await see(gases.getByLabel('Complete'));
  await press(page, 'Date & Time: add current time');
  await page.getByTestId('Save').tap();

  await page.getByText('PH_ABG:7.35').tap();
  // The opened entry shows its groups closed, so this one is opened before its values are read.
  await gases.getByRole('button', {name: 'Blood Gasses'}).tap();
  await shows(page, 'pH (Arterial)', '7.35');
  await shows(page, 'Access', 'Venous');
});
