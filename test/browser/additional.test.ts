/*
 * Drives the body survey, burn exams and obstetrics form of one stored chart in a real browser. A
 * test opens a device, reaches the chart through `openChart`, goes on to the list of assessments
 * through `openAssessments`, and then presses or measures. Only the first test also uploads,
 * comparing what the demo service received with what was stored. The others read names, positions
 * and colours off the page, since there the question is what a finger hits and what an eye can
 * see.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import type {DemoService} from '../../demo/service';
import {see, sizes, test} from './browser';
import {examinedReport} from './examinedReport';
import {storeCharts} from './storedCharts';
import {press, toCharts} from './typing';

/** What the service asks for before an upload. */
const complete = {
  version: '11.0',
  times: {onSceneDate: '06/14/26', onSceneTime: '14:12:00', atPatientDate: '06/14/26', atPatientTime: '14:15:00'},
  patient: {
    tripInformation: {dispatchID: '26-1187', staffingLevel: {id: 4, isAls: 1}},
    patientDemographics: {firstName: 'Jo', lastName: 'Whitcombe', age: '34', ageUnit: {id: 'y', name: 'Years'}},
    pickupAddress: {address: '1187 Alder Creek Road'},
    narrative: {narrativeText: 'Fell off a ladder'},
  },
};
/**
 * Lays `chart` over `complete` at the top level only: a `patient` given here would replace the
 * whole patient, and the tap on the last line needs the name Jo Whitcombe to be in it. The list
 * must have been reached before charts are stored.
 */
async function openChart(page: Page, chart: object = {}) {
  await toCharts(page);
  await storeCharts(page, [{...complete, ...chart}]);
  await press(page, 'Create Chart');
  await press(page, 'Close');
  await page.getByText('Jo Whitcombe').tap();
}
async function openAssessments(page: Page) {
  await page.getByTestId('Chart').tap();
  await page.getByText('Additional Assessments').tap();
}

/**
 * Waits for the message of success before it looks at the service, as the report may not have
 * arrived earlier. It returns the assessment of the first upload, so it suits one upload for each
 * service.
 */
async function upload(page: Page, service: DemoService) {
  await page.getByTestId('Share').tap();
  await press(page, 'Upload Chart');
  await see(page.getByText('This chart has been successfully uploaded.'));
  return service.uploads[0]?.pcr.additionalAssessment;
}

test.for(sizes)('an error about a pregnancy leads to its field and touches nothing else on a %s', async (size, {open}) => {
  const {page, service} = await open(size);
  // Pregnant with the weeks unknown, and without a gravida: that is the error whose link is
  // followed below.
  const pregnant = {...examinedReport.obstetrics, isPatientPregnantPNNV: null, isPatientPregnant: {id: 6, name: 'Yes, Weeks Unknown'}};
  const additionalAssessment = {...examinedReport, obstetrics: pregnant};
  await openChart(page, {additionalAssessment});
  // What isn't there is told from what is, also before the page that examines was ever open.
  await openAssessments(page);
  await page.getByText('Assessment 1').tap();
  const absent = page.getByText('Deformity').first();
  // The words come from a style sheet, where a search for text doesn't find them. The computed
  // value has quotes around it, hence `toContain`.
  expect(await absent.evaluate(chip => getComputedStyle(chip, '::before').content)).toContain('Not Present');
  await page.getByTestId('Share').tap();
  await page.getByRole('link', {name: 'Gravida'}).tap();
  await page.getByLabel('Gravida').fill('2');
  if (size === 'phone') {
    // To the body survey, and back to the errors.
    await page.getByTestId('Back').tap();
    await press(page, 'Right Knee, completed');
    await page.getByTestId('Back').tap();
  }
  // The whole assessment is compared, so a finding that was changed or lost on the way through the
  // body survey fails the test as well as a missing gravida.
  expect(await upload(page, service)).toEqual({...additionalAssessment, obstetrics: {...pregnant, gravida: '2'}});
});

test('the summary corrects a word of a long comment, and chooses an exam by its name', async ({open}) => {
  const {page} = await open('phone');
  // 10 characters and 200 times 8 make a comment of 1610.
  const finding = {locationId: 62, __locationName: 'Right Knee', comments: `Left side ${'swollen '.repeat(200)}`};
  await openChart(page, {additionalAssessment: {bodySurveys: [{seq: 1, assessDt: '06/14/2026 14:21', findings: [finding]}]}});
  await openAssessments(page);
  await page.getByText('Assessment 1').tap();
  await press(page, 'Edit');
  await page.getByText('1 - Body Parts').tap();
  expect(await page.getByRole('button', {name: 'Delete', exact: true}).isEnabled()).toBe(true);
  const comment = page.getByRole('textbox', {name: 'Comments, Right Knee'});
  // Selects the first four characters, so that the first key typed replaces "Left" and the others
  // follow it. `fill` would replace the whole comment. If the caret jumped to the end after a key,
  // the text would begin with "R side" and not with "Right side".
  await comment.evaluate((box: HTMLTextAreaElement) => box.setSelectionRange(0, 'Left'.length));
  await comment.pressSequentially('Right');
  expect(await comment.inputValue()).toMatch(/^Right side swollen/);
});

test('the usual findings stand in the summary that is opened next', async ({open}) => {
  const {page} = await open('phone');
  await openChart(page);
  await openAssessments(page);
  await press(page, 'Create Assessment');
  await press(page, 'Defaults');
  await press(page, 'Ok');
  // The name holds the count, so this press also expects the defaults to have led to 11.
  await press(page, 'Summary (11)');
  await see(page.getByText('Normal Baseline for Patient').first());
  await openAssessments(page);
  await see(page.getByText('Assessment 1'));
});

/** The parts that take a press so many pixels beside the middle of others, or below it. */
const pressedAt = (page: Page, places: readonly (readonly [part: string, across: number, down?: number])[]) =>
  page.evaluate(
    places =>
      places.map(([part, across, down = 0]) => {
        // Measured from the middle of the part: one that begins at 100 and is 20 wide is pressed
        // at 92 for an `across` of -18, which is 8 pixels outside its edge. The label must match
        // in full.
        const {x, y, width, height} =
          document.querySelector(`#front-body [aria-label="${part}"]`)?.getBoundingClientRect() ?? new DOMRect();
        // Asks for what lies on top at this point of the screen, as a finger would meet it, and
        // climbs to the element that carries the part. That may be a mere area for pressing
        // without a name.
        const pressed = document.elementFromPoint(x + width / 2 + across, y + height / 2 + down)?.closest<SVGElement>('[data-part]');
        // The name stands on the element with a role, so the part that was hit is looked up there.
        // A press that hits no part gives undefined and fails the comparison.
        return document.querySelector(`#front-body [role][data-part="${pressed?.dataset.part}"]`)?.ariaLabel;
      }),
    places,
  );
test('a finger beside a small part of the body means that part, and its name can be read at once', async ({open}) => {
  const {page} = await open('phone');
  await openChart(page);
  await openAssessments(page);
  await press(page, 'Create Assessment');
  await see(page.getByRole('button', {name: 'Right Wrist'}));
  // Four parts with four places each make 16 presses. Where `down` is left out, `pressedAt` takes
  // 0.
  const around = ['Right Wrist', 'Left Wrist', 'Right Ankle', 'Left Ankle'].flatMap(part =>
    [[-18], [18], [0, -12], [0, 12]].map(([across = 0, down]) => [part, across, down] as const),
  );
  expect(await pressedAt(page, around)).toEqual(around.map(([part]) => part));
  expect(await pressedAt(page, [['Neck', 0, 14]])).toEqual(['Neck']);
  // The room given to small parts must not reach the middle of the larger ones beside them.
  const neighbours = ['Right Forearm', 'Right Whole Hand', 'Left Whole Hand', 'Right Lower Leg', 'Right Whole Foot', 'Face', 'Chest/Lung'];
  expect(
    await pressedAt(
      page,
      neighbours.map(part => [part, 0]),
    ),
  ).toEqual(neighbours);

  await press(page, 'Right Wrist');
  await see(page.getByText('Right Wrist added to Exam'));
  // A tap waits until nothing covers its target. One second instead of the usual twenty makes it
  // fail if the message about the added part hides the name for longer.
  await page.locator('#BodyAssessmentExamBar').getByText('Right Wrist').tap({timeout: 1000});
  await press(page, 'External / Skin');

  await press(page, 'Exams');
  await press(page, 'Burns - ‘Rule of Nines’');
  await press(page, 'Ok');
  const {x, y, width, height} = (await page.getByRole('button', {name: 'Genitalia'}).boundingBox()) ?? new DOMRect();
  // Two pixels below the lower edge. The touch goes to bare coordinates, so Playwright doesn't
  // move it to the middle of the button.
  await page.touchscreen.tap(x + width / 2, y + height + 2);
  await see(page.getByRole('button', {name: 'Genitalia, First Degree'}));
});

test('the slider of a burn is seen, also where its region ends the screen', async ({open}) => {
  const {page} = await open('phone');
  await openChart(page);
  await openAssessments(page);
  await press(page, 'Create Assessment');
  await press(page, 'Exams');
  await press(page, 'Burns - ‘TBSA’');
  await page.locator('.degrees li', {hasText: 'Left Arm'}).getByRole('button', {name: '1st Degree'}).tap();
  const {x, y, width, height} = (await page.getByRole('slider').boundingBox()) ?? new DOMRect();
  // Below the end of the screen there is no element at a point, and under another element the
  // label would be a different one; either way the test fails.
  expect(await page.evaluate(([x = 0, y = 0]) => document.elementFromPoint(x, y)?.ariaLabel, [x + width / 2, y + height / 2])).toBe(
    'Left Arm, 1st Degree',
  );
});

/** Runs in the page: from 0 for black to 765 for white. */
function lightnessOf(mark: Element) {
  // Drawing one pixel turns any notation of a colour into three numbers from 0 to 255; pure red
  // gives 255. The function is sent to the page as text, so it can use nothing from outside
  // itself.
  const canvas = new OffscreenCanvas(1, 1).getContext('2d') as OffscreenCanvasRenderingContext2D;
  canvas.fillStyle = getComputedStyle(mark).backgroundColor;
  canvas.fillRect(0, 0, 1, 1);
  const [red = 0, green = 0, blue = 0] = canvas.getImageData(0, 0, 1, 1).data;
  return red + green + blue;
}
test('a finger that bounces examines, finds, burns and removes once', async ({open}) => {
  const {page} = await open('phone');
  await openChart(page);
  await openAssessments(page);
  await press(page, 'Create Assessment');
  // A double click comes as a mouse, so the listener that keeps quick taps apart, which heeds
  // touch only, lets both presses through as a bounce.
  const twice = (role: 'button' | 'checkbox', name: string) => page.getByRole(role, {name, exact: true}).dblclick();
  await twice('button', 'Right Knee');
  await twice('button', 'Document Findings');
  // If the list moved after the first press, the second would land on another finding.
  const place = await page.getByRole('checkbox', {name: 'Deformity'}).boundingBox();
  await twice('checkbox', 'Deformity');
  expect(await page.getByRole('checkbox', {name: 'Deformity'}).boundingBox()).toEqual(place);
  await page.getByRole('checkbox', {name: 'Swelling'}).tap();
  await page.getByTestId('Back').tap();
  await press(page, 'Exams');
  await press(page, 'Burns - ‘Rule of Nines’');
  await press(page, 'Ok');
  await twice('button', 'Left Arm');
  await see(page.getByRole('button', {name: 'Left Arm, First Degree'}));
  for (const colorScheme of ['light', 'dark'] as const) {
    await page.emulateMedia({colorScheme});
    const marks = await page.locator('.legend [data-degree]').all();
    // The marks are read in the order of the page, first degree to third; sums such as 600, 400
    // and 200 pass.
    const [first = 0, second = 0, third = 0] = await Promise.all(marks.map(mark => mark.evaluate(lightnessOf)));
    expect(first > second && second > third, `deeper with each degree in the ${colorScheme}`).toBe(true);
  }
  await press(page, 'Summary (2)');
  await press(page, 'Edit');
  // Once Deformity is gone, Swelling may move under the finger. It must outlast the second press.
  await twice('button', 'Remove Deformity');
  await press(page, 'Done');
  expect(await page.locator('.exam-groups .chip').allTextContents()).toEqual(['Swelling']);
});
