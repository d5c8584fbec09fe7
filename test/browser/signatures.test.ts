/*
 * Tests signing and photographing for a chart: touches on the paper, ink that must outlast a
 * crash, layout on low screens, focus after alerts, which signers may still sign, and the limits
 * on photos. Most tests start with `toPaper` or `patientDraws`, then choose a signer, agree to the
 * terms, draw and save, in that order. Where Playwright has no call for a touch or a crash, the
 * browser's DevTools protocol is used. The last test uploads its chart and looks at what the
 * service received.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {picture, see, signIn, sizes, test, type Visit} from './browser';
import {ownDevice} from './ownDevice';
import {photograph, take} from './photo';
import {agree, canvas, draw, patientDraws, save} from './signedReport';
import {choose, pick, press, toCharts, touchTogether} from './typing';

/** Signs in, and begins a signature in a new chart. */
async function toPaper(page: Page) {
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByTestId('Attach').tap();
  await press(page, 'Add Signature');
}

test('who lays a hand on the paper can sign beside it', async ({open}) => {
  const {page} = await open('tablet');
  await toPaper(page);
  await pick(page, 'Signature Type', 'Patient');
  await agree(page);
  await see(canvas(page));
  const {x, y} = (await canvas(page).boundingBox()) ?? expect.fail('no paper');
  // Both places are counted from the paper's upper left corner: the hand rests at (400, 190), the
  // finger begins at (100, 90).
  const [hand, finger] = [
    {x: x + 400, y: y + 190},
    {x: x + 100, y: y + 90},
  ];
  const session = await page.context().newCDPSession(page);
  await session.send('Input.dispatchTouchEvent', {type: 'touchStart', touchPoints: [hand]});
  // A touch that is cancelled has no points left, so the list must be empty. The button to clear
  // shows up once there is ink, so its absence means that the hand has left none.
  await session.send('Input.dispatchTouchEvent', {type: 'touchCancel', touchPoints: []});
  expect(await page.getByRole('button', {name: 'Clear signature'}).count(), 'a hand that the system takes back').toBe(0);
  await touchTogether(page, [hand, finger], 200);
  await see(page.getByRole('button', {name: 'Clear signature'}));
  // Takes a place in layout pixels, but the canvas may hold more pixels than it covers on the
  // page. With a clientWidth of 600 and a width of 1200, x = 200 is read at 400; y is scaled by
  // the same factor. The fourth byte of the pixel is its opacity, and 0 means no ink. The function
  // runs in the page, so x and y have to be handed over as an argument.
  const inkAt = (x: number, y: number) =>
    canvas(page).evaluate(
      (paper, [x, y]) => {
        const {clientWidth, width} = paper as HTMLCanvasElement;
        const [left = 0, top = 0] = [x, y].map(place => ((place ?? 0) * width) / clientWidth);
        return (paper as HTMLCanvasElement).getContext('2d')?.getImageData(left, top, 1, 1).data[3] !== 0;
      },
      [x, y],
    );
  // (200, 90) lies on the finger's way to the right, (400, 190) is where the hand rested.
  expect([await inkAt(200, 90), await inkAt(400, 190)]).toEqual([true, false]);

  // A line that comes back to where it began is no hand.
  const [began, far] = [300, 360].map(left => ({x: x + left, y: y + 40, id: 0}));
  // A touchEnd is sent without points, as the protocol wants it. The flatMap is there for the
  // types: `began` and `far` come out of an array and so may be undefined.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: (typeof began)[]) =>
    session.send('Input.dispatchTouchEvent', {type, touchPoints: touchPoints.flatMap(point => point ?? [])});
  await touch('touchStart', began);
  await touch('touchMove', far);
  await touch('touchMove', began);
  // Lists what is on the screen now: id 0 is the finger that is already down, id 1 the hand that
  // joins it. The finger has gone from 300 to 360 and back, so measured from start to end it
  // hasn't moved at all.
  await touch('touchStart', began, {...hand, id: 1});
  await touch('touchEnd');
  // 330 lies between 300 and 360, so the line must still be there after the hand came down.
  expect(await inkAt(330, 40)).toBe(true);
});

test('ink stays when the system ends what draws for a page in the background', async ({open, onTestFinished}) => {
  const {page: served} = await open('tablet');
  // With these Chromium draws through its GPU process, using the software renderer SwiftShader, so
  // there is a process to crash on a machine without a graphics card too.
  const graphics = ['--ignore-gpu-blocklist', '--use-gl=angle', '--use-angle=swiftshader', '--enable-unsafe-swiftshader'];
  // The page opened first lends just its address; the test itself runs in a browser started with
  // the switches above.
  const page = await ownDevice(served.url(), {onTestFinished}, graphics).start();
  await toPaper(page);
  await pick(page, 'Signature Type', 'Patient');
  await agree(page);
  await draw(page);
  const look = () => canvas(page).evaluate(paper => (paper as HTMLCanvasElement).toDataURL());
  const drawn = await look();
  // The crash is a command to the whole browser, which a session of a single page doesn't offer.
  const browser = await page.context().browser()?.newBrowserCDPSession();
  await browser?.send('Browser.crashGpuProcess');
  // The page hears of it late.
  await page.waitForTimeout(1000);
  expect(await look()).toBe(drawn);
});

test('a phone held sideways has all that signing takes on its screen', async ({open}) => {
  const {page} = await open('phone');
  // Many have no more beside the browser's address.
  const height = 360;
  await page.setViewportSize({width: 844, height});
  await toPaper(page);
  await pick(page, 'Signature Type', 'Witness');
  await agree(page);
  await see(canvas(page));
  for (const control of [canvas(page), page.getByLabel('Enter name of signatory'), page.getByTestId('SaveSignatureButton')]) {
    const {y, height: own} = (await control.boundingBox()) ?? expect.fail('not there');
    // The lower edge counts: a button at y = 310 with a height of 44 ends at 354 and fits into
    // 360.
    expect(y + own).toBeLessThanOrEqual(height);
  }
});

test('the pad of a number below the paper stays where it has opened, also after a text was typed', async ({open}) => {
  const {page} = await open('tablet');
  // An iPad with larger text, held sideways.
  await page.setViewportSize({width: 944, height: 656});
  await toPaper(page);
  await press(page, 'Custom');
  await pick(page, 'Custom Signature Type', 'Officer Name');
  const relation = page.getByTestId('relationshipToPatient');
  await relation.tap();
  // Scrolling stops at the end of the content, so 1000 means as far down as it goes, up to that
  // distance. The text field keeps the focus meanwhile.
  await relation.evaluate(field => field.closest('.content')?.scrollBy(0, 1000));
  await page.getByTestId('PhoneNumber').tap();
  const pad = page.getByRole('dialog');
  const place = await pad.boundingBox();
  await page.waitForTimeout(500);
  // Half a second later position and size must be the same; a pad that follows the scrolling or
  // the lost focus would have moved.
  expect(await pad.boundingBox()).toEqual(place);
});

test('an alert about what was chosen gives the focus back to its field', async ({open}) => {
  const {page} = await open('tablet');
  await toPaper(page);
  // The ^ keeps 'Custom Signature Type' from matching.
  const field = page.getByRole('button', {name: /^Signature Type/});
  await choose(page, field, 'Crew Member');
  await press(page, 'Ok');
  // Matches when the field itself has the focus, not something within it or beside it.
  await see(field.and(page.locator(':focus')));
  // Also where one answer leads to the next alert.
  await choose(page, field, 'Patient');
  await agree(page);
  await draw(page);
  // There is ink now, so the choice first asks whether to go on, and Yes leads to the alert about
  // the crew member.
  await choose(page, field, 'Crew Member');
  await press(page, 'Yes');
  await press(page, 'Ok');
  await see(field.and(page.locator(':focus')));
});

const signers = (page: Page) => page.getByRole('dialog').getByRole('button', {name: /^(Patient|Witness|Ambulance|Repres|Crew|Receiving)/});

test.for(sizes)(
  'a patient and a witness sign, and the other sections are closed until all is cleared, on a %s',
  {timeout: 120_000},
  async (size, {open}) => {
    const {page} = await open(size);
    await toCharts(page);
    await press(page, 'Create Chart');
    await patientDraws(page);
    await picture(page, `signature-${size}`);
    await save(page);
    await pick(page, 'Add Another SECTION I Signature', 'Witness');
    const name = page.getByLabel('Enter name of signatory');
    await name.fill('Jo Alder');
    await name.evaluate(field => field.scrollIntoView());
    // The field's upper edge as a share of the window's height: 300 of 800 gives 0.375, which is
    // in the upper half.
    const top = await name.evaluate(field => field.getBoundingClientRect().top / innerHeight);
    expect(top, 'a keyboard may cover the lower half').toBeLessThan(0.5);
    // `draw` moves the mouse by coordinates of the window and doesn't scroll, so the paper has to
    // be in view first.
    await canvas(page).scrollIntoViewIfNeeded();
    await draw(page, 10);
    await save(page);

    // From here on the signatures must come from what was stored with the chart, as the reload
    // drops what the page held in memory.
    await page.reload();
    await signIn(page);
    await press(page, 'Next');
    await page.locator('button.report').tap();
    await page.getByTestId('Attach').tap();
    await see(page.getByText('StandardSignatures_Section1_Witness'));
    await picture(page, `attachments-${size}`);
    await press(page, 'Add Signature');
    await press(page, 'Add Another SECTION I Signature');
    // evaluateAll doesn't wait for rows, so the last one has to be visible before they are read.
    await see(signers(page).last());
    expect(await signers(page).evaluateAll(rows => rows.map(row => (row as HTMLButtonElement).disabled))).toEqual([
      ...[false, false, false],
      ...[true, true, true],
    ]);
    await page.getByRole('dialog').getByText('Witness', {exact: true}).tap();
    await page.getByRole('dialog').waitFor({state: 'detached'});
    await see(canvas(page));
    // Choosing a signer who has signed already brings back what was entered, here the name.
    expect(await page.getByLabel('Enter name of signatory').inputValue()).toBe('Jo Alder');

    await press(page, 'Back');
    await see(page.getByText('are you sure you want to change pages and clear this data?'));
    await press(page, 'No');
    await press(page, 'Clear All');
    await press(page, 'Yes');
    // A signer of another section can be chosen again, which shows that Clear All has opened the
    // closed rows. Nothing is drawn, so going back asks no question.
    await pick(page, 'Signature Type', 'Representative (Authorized)');
    await page.goBack();
    await see(page.getByRole('button', {name: 'Add Signature'}));
    expect(await page.getByText(/^StandardSignatures_/).count()).toBe(0);
    await see(page.getByText('No Records Found'));
    await press(page, 'Hide');
    await page.getByText('No Records Found').waitFor({state: 'detached'});

    await press(page, 'Add Signature');
    await pick(page, 'Signature Type', 'Representative (Authorized)');
    await agree(page);
    await draw(page);
    await save(page);
    await press(page, 'Custom');
    await press(page, 'Back');
    await page.getByTestId('Share').tap();
    await page.getByRole('link', {name: 'Section II Reason Incapable of Signing'}).tap();
    const reason = page.getByRole('button', {name: "Provide reason why patient can't sign"});
    await see(page.getByText("A representative signs only with the reason why the patient can't"));
    // The link leads to another page and the focus arrives there a little later, hence the poll.
    await expect.poll(() => reason.evaluate(field => field === document.activeElement)).toBe(true);
    await pick(page, "Provide reason why patient can't sign", 'Unconscious');
    await save(page);
  },
);

test('a picture that is ready while somebody signs waits for them', async ({open}) => {
  const {page} = await open('phone');
  await toCharts(page);
  await press(page, 'Create Chart');
  await patientDraws(page);
  await save(page);
  await press(page, 'Back');
  const photo = await photograph(page, 400, 300);
  await take(page, photo);
  await press(page, 'Save');
  await see(page.getByText('Photo1.jpeg'));
  // The wait for the chooser has to begin before the tap, or the event could pass unheard. The
  // chooser then stays open without a file while the signature is opened.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByRole('button', {name: 'Camera'}).tap()]);
  await press(page, 'Add Signature');
  await press(page, 'Patient');
  await see(canvas(page));
  await chooser.setFiles(photo);
  // The input's removal is the sign that the page has dealt with the file; the paper must still be
  // on the screen then.
  await page.locator('input[type=file]').waitFor({state: 'detached'});
  await press(page, 'Clear signature');
  await press(page, 'Back');
  // The picture that was kept back is shown now, with no second choice of a file.
  await press(page, 'Camera');
  await see(page.getByAltText('Just taken'));
});

/** Charts go to the server whatever they lack. */
function withoutRules({service}: Visit) {
  // Changes the data that the service hands out, so it must run before the page signs in and
  // fetches them. `docData` holds JSON as text, so the empty list of rules is written as text too.
  const document = service.clientData.find(({id}) => id === 'validation_application') ?? expect.fail('no rules');
  document.docData = JSON.stringify({rules: []});
}
test.for(sizes)('five photos are taken and no more, and a large one is made small, on a %s', {timeout: 120_000}, async (size, {open}) => {
  const visit = await open(size);
  const {page, service} = visit;
  withoutRules(visit);
  await toCharts(page);
  await press(page, 'Create Chart');
  await page.getByTestId('Attach').tap();
  const small = await photograph(page, 400, 300);
  const camera = page.getByRole('button', {name: 'Camera'});
  const saved = (name: string) => see(page.getByText(name, {exact: true}));
  await take(page, await photograph(page, 3000, 4000));
  await page.getByLabel('Name').fill('Plan card');
  await pick(page, 'Category', 'Insurance Card');
  await picture(page, `photo-${size}`);
  // The page's own button and the browser's way back must both ask first, and No keeps the photo
  // with its name and category.
  for (const leave of [() => press(page, 'Back'), () => page.goBack()]) {
    await leave();
    await see(page.getByText('You have not saved this photo'));
    await press(page, 'No');
  }
  await press(page, 'Save');
  await saved('Plan card.jpeg, Insurance Card');
  // The named photo takes a place but no number, so these four run from Photo1 to Photo4 and make
  // five in all.
  for (const number of [1, 2, 3, 4]) {
    await take(page, small);
    await press(page, 'Save');
    await saved(`Photo${number}.jpeg`);
  }
  expect(await camera.isDisabled()).toBe(true);
  await page.getByRole('button', {name: 'Delete Photo4.jpeg'}).focus();
  await page.keyboard.press('Enter');
  await press(page, 'Ok');
  await page.getByText('Photo4.jpeg').waitFor({state: 'detached'});
  await take(page, small);
  await press(page, 'Save');
  // Deleting has freed one place and its number, and the next photo takes both.
  await saved('Photo4.jpeg');
  await picture(page, `photos-${size}`);

  await page.getByTestId('Share').tap();
  await press(page, 'Upload Chart');
  await see(page.getByText('This chart has been successfully uploaded.'));
  const photos = service.uploads[0]?.pcr._fileAttachments as {name: string; data: string}[];
  expect(photos.map(({name}) => name)).toEqual(['Plan card.jpeg', ...[1, 2, 3, 4].map(number => `Photo${number}.jpeg`)]);
  expect(photos[0]).toMatchObject({fileExtension: 'jpeg', category: {id: 2, name: 'Insurance Card'}});
  // The data are base64, four characters for three bytes, so the limit is about 825,000 bytes for
  // a photo taken at 3000 by 4000.
  expect(photos[0]?.data.length).toBeLessThan(1_100_000);
});
