/*
 * Fills in the sections of an assessment the way a medic would, and holds the report that must
 * come of it. `assess` goes from neurology by way of the scores to airway, breathing and
 * circulation, and checks on its way what the form works out or hides. `assessedReport` takes most
 * choices as whole rows from the demo service's tables, and states typed text and computed scores
 * outright. The two belong together: another choice in `assess` needs another row or number in the
 * report.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {demo} from '../service';
import {see} from './browser';
import {openSection, pick, pickAt, press, shows, type, unfold} from './typing';

const section = (page: Page, name: string) => page.getByTestId(name).tap();
/**
 * Exact, so that a longer text which merely contains the value doesn't pass for it.
 */
const reads = (page: Page, testId: string, value: string) => see(page.getByTestId(testId).getByText(value, {exact: true}));
/**
 * Finds the button by the start of its name, because the score follows the title and changes. The
 * name becomes part of a pattern, so signs with a meaning there would need escaping.
 */
const score = (page: Page, name: string) => page.getByRole('button', {name: new RegExp(`^${name}`)});

/** Assesses an injured patient who may have had a stroke. */
export async function assess(page: Page) {
  await openSection(page, 'InitialAssessment');
  await shows(page, 'Level of Consciousness', 'Alert');
  await page.getByRole('switch', {name: 'Unknown'}).tap();
  await unfold(page, 'Motor & Sensory Assessment');
  await pickAt(page, 'MotorLA', 'Posturing - Decorticate');
  // Measured while the motor field holds a long value: motor and sensory of the same arm must
  // still stand on one line.
  const [motor, sensory] = await Promise.all(['MotorLA', 'SensoryLA'].map(limb => page.getByTestId(limb).boundingBox()));
  expect(sensory?.y).toBe(motor?.y);
  await pickAt(page, 'MotorLA', 'Weak');
  // While this is on, the limbs show that they can't be assessed and the coma score falls to 3,
  // its lowest, one point for each of three parts. Switched off, it must bring back both the value
  // that was picked, Weak, and the ones that were preset, Normal. The report therefore has the
  // left arm as Weak and `chemParalyzed` as 0.
  const paralyzed = page.getByRole('switch', {name: 'Chemically Paralyzed'});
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
  // One point for the face and one for the arm give the 2 that is expected after saving.
  await score(page, 'Stroke Score').tap();
  await pickAt(page, 'Facial Palsy', '(1) Partial or complete');
  await pickAt(page, 'Arm Weakness', '(1) Drift or some effort');
  await press(page, 'Save');
  await see(score(page, 'Stroke Score').getByText('2'));
  // The button's name now includes the chosen scale. The change is cancelled at the warning, so
  // FAST-ED and its two answers must still be in the report.
  await pick(page, 'Stroke Scale FAST-ED', 'BE-FAST');
  await see(page.getByText('This will erase any saved scored scale information upon saving'));
  await press(page, 'Cancel');

  // 3, 4 and 5 make 12. The trauma score below counts a coma score from 9 to 12 as 3, so with 4
  // for pressure and 4 for breathing it is 0.9368 × 3 + 0.7326 × 4 + 0.2908 × 4 = 6.904. The coma
  // score must be saved first, as the other form builds on it.
  await score(page, 'Glasgow Coma Score').tap();
  await pickAt(page, 'gcsEye1', '(3) Opens Eyes to Verbal Stimulation');
  await pickAt(page, 'gcsVerbal1', '(4) Confused');
  await pickAt(page, 'gcsMotor1', '(5) Localizing Pain');
  await pick(page, 'Qualifier', 'Patient Intubated');
  await press(page, 'Save');
  await score(page, 'Revised Trauma Score').tap();
  await pickAt(page, 'rtsBp', '(4) > 89');
  await pickAt(page, 'rtsResp', '(4) 10-29');
  await see(page.getByText('6.904'));
  await press(page, 'Save');
  await score(page, 'Glasgow Coma Score').tap();
  // One point more makes 13, which counts as 4 in the trauma score and lifts it by 0.9368 to
  // 7.841.
  await pickAt(page, 'gcsEye1', '(4) Opens Eyes Spontaneously');
  // Pressed by mistake: a second press brings the total back.
  const notDone = page.getByRole('switch', {name: 'Not done'}).first();
  await notDone.tap();
  await see(page.getByText('N/A'));
  await notDone.tap();
  await see(page.getByText('13', {exact: true}));
  await press(page, 'Save');
  // The trauma score has to follow the coma score without its own form being opened again.
  await see(score(page, 'Revised Trauma Score').getByText('7.841'));

  await section(page, 'Airway');
  // Intubated makes the size of the tube a required entry. It is left out at first, so that the
  // list of errors has a link to lead back by.
  await pick(page, 'Status Patent', 'Intubated');
  await type(page, 'Depth', '22');
  await section(page, 'Neuro');
  await page.getByTestId('Share').tap();
  await page.getByRole('link', {name: 'Tube Size'}).tap();
  await see(page.getByText('Enter the size of the tube'));
  await type(page, 'Tube Size', '7.5');
  await press(page, 'Verification Method');
  await page.getByRole('dialog').getByText('Auscultation').tap();
  // Looks for Save inside the dialog, so that a button of that name on the page behind it can't be
  // meant.
  await page.getByRole('dialog').getByRole('button', {name: 'Save'}).tap();

  await section(page, 'Respiratory');
  await type(page, 'O2 (lpm)', '15');
  await unfold(page, 'Breath Sounds');
  // Kept to the open accordion, since the section may have other comments.
  await page.locator('.accordion').getByRole('button', {name: 'Comments'}).tap();
  await page.getByLabel('Breath Sounds Comments').fill('Clear and equal on both sides, no wheezes');
  await press(page, 'Back');

  await section(page, 'Cardio');
  await press(page, 'JVD Not Present');
  // Clears a value that was preset. The button is then called JVD and nothing more, which only an
  // exact name can tell from "JVD Not Present"; the report has null for it.
  await page.getByTestId('SingleSelectModalClear').tap();
  await see(page.getByRole('button', {name: 'JVD', exact: true}));
  await type(page, /^Temperature/, '98.6');
  // The report must then have the unit C beside the number just as it was typed, 98.6.
  await page.getByTestId('TemperatureType').tap();
  await unfold(page, 'Pacemaker');
  await type(page, 'Rate', '70');
}

/** A row as the service delivers it. */
const row = (document: string, id: number) => demo[document]?.find(row => (row as {id: number}).id === id);
/**
 * Shared by the limbs that `assess` leaves as they were: three for motor, all four for sensory.
 * Only the left arm's motor row differs.
 */
const motor = row('tb_prneuro_motor', 1);
const sensory = row('tb_prneuro_sensory', 1);
/**
 * The ids are compared strictly and 0 is one of them, so a test for truth would lose the brachial
 * pulses.
 */
const pulse = (id: number) => row('tb_prcv_pulses', id);

/** What the server must receive of it. */
export const assessedReport = {
  prNabc: {
    headConciousness: row('tb_prneuro_loc', 5),
    strokeScale: row('tb_stroke_scale', 2),
    strokescaleScore: 2,
    strokeCvaSymptomsResolved: null,
    headLossCons: null,
    headFindings: '',
    chemParalyzed: 0,
    dtBaselineSeen: null,
    _toggleWasPtImmFlag: true,
    immobBy: null,
    immobOutcome: null,
    motorLa: row('tb_prneuro_motor', 2),
    motorRa: motor,
    motorLl: motor,
    motorRl: motor,
    motorComments: '',
    motorSensoryState: null,
    sensoryLa: sensory,
    sensoryRa: sensory,
    sensoryLl: sensory,
    sensoryRl: sensory,
    headSensory: '',
    pupilSizeL: row('tb_prpupil_size', 8),
    pupilSizeR: row('tb_prpupil_size', 8),
    pupilRxL: row('tb_prpupil_rx', 1),
    pupilRxR: row('tb_prpupil_rx', 1),
    headReactive: '',
    airStatus: row('tb_prairway_status', 2),
    airType: null,
    airComments: '',
    airBy: null,
    airOutcome: null,
    broselow: null,
    airEttSize: '7.5',
    airEttSizeUnit: 'mm',
    __airEttSizeUnit: {id: 0, name: 'mm'},
    airEttLips: '22',
    cvBreathSoundsL: row('tb_prbreath_sounds', 1),
    cvBreathSoundsR: row('tb_prbreath_sounds', 1),
    cvBreathComments: 'Clear and equal on both sides, no wheezes',
    cvRespEffort: row('tb_prresp_effort', 1),
    cvO2: '15',
    rfio2: null,
    fio2AirTemp: null,
    fio2Humidity: null,
    fio2AirTempUnit: 'c',
    cvVia: null,
    respBy: null,
    respOutcome: null,
    respComments: '',
    __openAccordion: true,
    pulseCarotid: pulse(4),
    pulseRadL: pulse(1),
    pulseBraL: pulse(0),
    pulseFemL: pulse(4),
    pulseDorsL: pulse(4),
    pulseCarotidR: pulse(4),
    pulseRadR: pulse(1),
    pulseBraR: pulse(0),
    pulseFemR: pulse(4),
    pulseDorsR: pulse(4),
    cvTemp: '98.6',
    cvTempDegrees: 'C',
    cvTempMethod: null,
    cvJvd: null,
    cvComments: '',
    cvArt: [],
    cvSwan: null,
    cvCapRefill: row('tb_prcv_caprefill', 21),
    cvEdema: row('tb_prcv_edema', 1),
    gcsEye1: row('tb_prgcs_adult_v2-eye', 4),
    gcsVerbal1: row('tb_prgcs_adult_v2-verbal', 4),
    gcsMotor1: row('tb_prgcs_adult_v2-motor', 5),
    gcs1: 13,
    rtsBp: {id: 4, name: '> 89'},
    rtsResp: {id: 4, name: '10-29'},
    rts: 7.841,
  },
  prAssess: [{_featureRefKey: 'neuro', thromScreen: null, immCollar: 'Size 4', immCid: '', immLbb: '', immKed: '', immMast: ''}],
  prStrokeScale: [
    {...row('tb_stroke_scale_score', 8), name: 'Partial or complete', quesId: 'facial_palsy'},
    {...row('tb_stroke_scale_score', 10), name: 'Drift or some effort', quesId: 'arm_weakness'},
  ],
  prNegative: [{name: 'Unable to Complete', element: 'eSituation.18', code: 8801023}],
  prAirwayVerificationAssess: [row('tb_pret_verify_v3', 1)],
  prAirwayAssess: [],
  prRespAssess: [],
  prCvAssess: [],
  prGcsQualifier: [row('tb_nhtsa_gcsqual', 5)],
  prPm: [{type: null, rate: '70', ma: '', pmMode: ''}],
  _uiPlaceHolder: {
    gcsPlaceholders: {_isGcsEye2Enabled: false, _isGcsVerbal2Enabled: false, _isGcsMotor2Enabled: false, _isGcs2Enabled: false},
  },
};
