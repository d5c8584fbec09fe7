/*
 * Fills in the initial assessment of a burned patient on each size of device, uploads the chart
 * and compares what the service received. The chart is stored beforehand with the data an upload
 * asks for, so the test can keep to the assessment itself. On the way it checks what the page
 * derives: scores, fields that one switch overrides, and defaults that were cleared. The chart is
 * closed and opened again before the upload, which shows that the values were stored and not just
 * displayed.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {assessedReport} from './assessedReport';
import {see, sizes, test} from './browser';
import {storeCharts} from './storedCharts';
import {pick, press, shows, toCharts, type} from './typing';

/** An adult after a burn, with what the service asks for before an upload. */
const injured = {
  version: '11.0',
  times: {onSceneDate: '06/14/26', onSceneTime: '14:12:00', atPatientDate: '06/14/26', atPatientTime: '14:15:00'},
  dispatchId: '26-1187',
  patient: {
    tripInformation: {dispatchID: '26-1187', patientCategory: {id: 5, name: 'Burns', show_rts: 1}, staffingLevel: {id: 4, isAls: 1}},
    patientDemographics: {firstName: 'Jo', lastName: 'Whitcombe', age: '34', ageUnit: {id: 'y', name: 'Years'}},
    pickupAddress: {address: '1187 Alder Creek Road'},
    narrative: {narrativeText: 'Burns on both hands'},
  },
};
const section = (page: Page, name: string) => page.getByTestId(name).tap();
const unfold = (page: Page, name: string) => page.locator('.accordion').getByText(name, {exact: true}).tap();
/** For fields that share their label with others. */
async function choose(page: Page, testId: string, option: string) {
  await page.getByTestId(testId).tap();
  await page.getByRole('dialog').getByText(option, {exact: true}).tap();
  // Several choices follow each other directly, so the dialog has to be gone before the next field
  // is tapped.
  await page.getByRole('dialog').waitFor({state: 'detached'});
}
const reads = (page: Page, testId: string, value: string) => see(page.getByTestId(testId).getByText(value, {exact: true}));
/**
 * Matches the start of the label alone, because the button's name goes on with the score. The name
 * becomes part of a regular expression, so it must hold no special characters.
 */
const score = (page: Page, name: string) => page.getByRole('button', {name: new RegExp(`^${name}`)});

test.for(sizes)('an injured patient is assessed on a %s', {timeout: 180_000}, async (size, {open}) => {
  const {page, service} = await open(size);
  await toCharts(page);
  await storeCharts(page, [injured]);
  await press(page, 'Create Chart');
  await press(page, 'Close');
  await page.getByText('Jo Whitcombe').tap();
  await page.getByText('Initial Assessment').tap();

  await shows(page, 'Level of Consciousness', 'Alert');
  await page.getByRole('switch', {name: 'Unknown'}).tap();
  await unfold(page, 'Motor & Sensory Assessment');
  // A long option must not push the fields apart: motor and sensory of the same limb have to keep
  // the same height on the page.
  await choose(page, 'MotorLA', 'Posturing - Decorticate');
  const [motor, sensory] = await Promise.all(['MotorLA', 'SensoryLA'].map(limb => page.getByTestId(limb).boundingBox()));
  expect(sensory?.y).toBe(motor?.y);
  // Differs from the default Normal, so that the checks below can tell a restored value from a
  // reset one.
  await choose(page, 'MotorLA', 'Weak');
  const paralyzed = page.getByRole('switch', {name: 'Chemically Paralyzed'});
  // The switch overrides all limbs and brings the coma score to its minimum, 1 + 1 + 1 = 3. Tapped
  // again, it must give back what was chosen before: Weak on the left arm, Normal on the right.
  await paralyzed.tap();
  await reads(page, 'MotorLA', 'Chem. Paralyzed');
  await reads(page, 'SensoryRL', 'Unable to assess');
  await see(score(page, 'Glasgow Coma Score').getByText('3'));
  await paralyzed.tap();
  await reads(page, 'MotorLA', 'Weak');
  await reads(page, 'MotorRA', 'Normal');
  await page.getByRole('switch', {name: 'Was Pt. Immobilized'}).tap();
  await page.getByLabel('Collar').fill('Size 4');

  await pick(page, 'Stroke Scale', 'FAST-ED');
  await score(page, 'Stroke Score').tap();
  await choose(page, 'Facial Palsy', '(1) Partial or complete');
  await choose(page, 'Arm Weakness', '(1) Drift or some effort');
  await press(page, 'Save');
  // One point for the palsy and one for the arm make 2.
  await see(score(page, 'Stroke Score').getByText('2'));
  await pick(page, 'Stroke Scale FAST-ED', 'BE-FAST');
  await see(page.getByText('This will erase any saved scored scale information upon saving'));
  // Cancelling keeps the scale and its score, which the uploaded chart is compared with later.
  await press(page, 'Cancel');

  await score(page, 'Glasgow Coma Score').tap();
  // These three choices add up to 3 + 4 + 5 = 12, which the trauma score codes as 3.
  await choose(page, 'gcsEye1', '(3) Opens Eyes to Verbal Stimulation');
  await choose(page, 'gcsVerbal1', '(4) Confused');
  await choose(page, 'gcsMotor1', '(5) Localizing Pain');
  await press(page, 'Save');
  await score(page, 'Revised Trauma Score').tap();
  await choose(page, 'rtsBp', '(4) > 89');
  await choose(page, 'rtsResp', '(4) 10-29');
  // The weighted sum of the codes: 0.9368 × 3 for the coma score, 0.7326 × 4 for the pressure and
  // 0.2908 × 4 for the breathing give 6.904.
  await see(page.getByText('6.904'));
  await press(page, 'Save');
  await score(page, 'Glasgow Coma Score').tap();
  // One point more makes 13, which is coded as 4. The trauma score must follow without being
  // opened: 6.904 + 0.9368 = 7.841, rounded.
  await choose(page, 'gcsEye1', '(4) Opens Eyes Spontaneously');
  await press(page, 'Save');
  await see(score(page, 'Revised Trauma Score').getByText('7.841'));

  await section(page, 'Airway');
  await pick(page, 'Status Patent', 'Intubated');
  await type(page, 'Depth', '22');
  // Leaves the airway, so that the link on the Share page has to lead back to the section of the
  // missing field.
  await section(page, 'Neuro');
  await page.getByTestId('Share').tap();
  await page.getByRole('link', {name: 'Tube Size'}).tap();
  await see(page.getByText('Enter the size of the tube'));
  await type(page, 'Tube Size', '7.5');
  await press(page, 'Verification Method');
  await page.getByRole('dialog').getByText('Auscultation').tap();
  await page.getByRole('dialog').getByRole('button', {name: 'Save'}).tap();

  await section(page, 'Respiratory');
  await type(page, 'O2 (lpm)', '15');
  await unfold(page, 'Breath Sounds');
  await page.locator('.accordion').getByRole('button', {name: 'Comments'}).tap();
  await page.getByLabel('Breath Sounds Comments').fill('Clear and equal on both sides, no wheezes');
  await press(page, 'Back');

  await section(page, 'Cardio');
  // The button's name holds the label and its value. Once cleared, the label stands alone, which
  // the exact match below relies on.
  await press(page, 'JVD Not Present');
  await page.getByTestId('SingleSelectModalClear').tap();
  await see(page.getByRole('button', {name: 'JVD', exact: true}));
  await type(page, /^Temperature/, '98.6');
  await page.getByTestId('TemperatureType').tap();
  await unfold(page, 'Pacemaker');
  await type(page, 'Rate', '70');

  await press(page, 'Back');
  await press(page, 'Close');
  await page.getByText('Jo Whitcombe').tap();
  await page.getByText('Initial Assessment').tap();
  await see(score(page, 'Revised Trauma Score').getByText('7.841'));
  await section(page, 'Cardio');
  // A cleared default must not come back when the chart is opened again.
  await see(page.getByRole('button', {name: 'JVD', exact: true}));
  await page.getByTestId('Share').tap();
  await press(page, 'Upload Chart');
  await see(page.getByText('This chart has been successfully uploaded.'));
  // Without an upload the comparison below fails on missing values instead of throwing here.
  const pcr = service.uploads[0]?.pcr ?? {};
  // Compares just the keys that assessedReport names; the rest of the uploaded chart is not looked
  // at.
  expect(Object.fromEntries(Object.keys(assessedReport).map(key => [key, pcr[key]]))).toEqual(assessedReport);
});
