/*
 * These tests play a crew that fills in the first assessment of a patient at a demo service, and
 * compare the slices on the screen with what is stored in the report. Actions go in through put,
 * often as a batch that ends with the SAVE action of its section. The stored findings are then
 * read back from prNabc and its neighbours. Reopening the chart between two steps shows what comes
 * from storage and what was only in memory. Several tests hold up or break the storing on purpose,
 * so the order of calls and awaits in them is part of what is tested.
 */
import {expect, test, vi} from 'vitest';
import {crewAtWork, saved} from '../../../test/crew';
import {demo, serviceWith} from '../../../test/service';
import {tripInformation} from '../../dispatch/tripInformation';
import {patientDemographics} from '../../patient/patientDemographics';
import {performWithMutexHOG} from '../../platform/reportLock';
import {batch} from '../../platform/slice';
import type {PicklistOption} from '../../reference/picklistOption';
import {glasgowChanges, glassgowCommaScore, totalSwitched} from './glassgowCommaScore';
import {enterInitialAssessment, initialAssessment} from './initialAssessment';
import {initialAssessmentAirway, takesTape} from './initialAssessmentAirway';
import {initialAssessmentCardio} from './initialAssessmentCardio';
import {motorSensoryAssessment} from './motorSensoryAssessment';
import {chemicallyParalyzed, neuro} from './neuro';
import {pulses} from './pulses';
import {revisedTraumaScore} from './revisedTraumaScore';
import {wasPatientImmobilized} from './wasPatientImmobilized';

/**
 * The cast hides a failed search: an id that the demo list lacks gives undefined at run time, so
 * use ids that exist there.
 */
const named = (document: keyof typeof demo, id: number) =>
  (demo[document] as readonly PicklistOption[]).find(row => row.id === id) as PicklistOption;
/** At the demo service, with some of its settings changed. */
async function atService(datapoints: object = {}, defaults: object = {}, settings: object = {}) {
  // Each of these three lists is cut down to its first row, with the given settings laid over it.
  // A setting passed as undefined still overrides the demo value.
  const changed = {
    'config-services': [{...demo['config-services']?.[0], ...settings}],
    'config-datapoints': [{...demo['config-datapoints']?.[0], ...datapoints}],
    pr_defaults: [{...demo.pr_defaults?.[0], ...defaults}],
  };
  // The changed lists are spread last, so they replace those of the demo.
  const work = await crewAtWork(await serviceWith({...demo, ...changed}));
  // Entering only puts actions, and the watchers store afterwards. Await the result before reading
  // the report, unless the test is about what happens in between.
  const enter = () => {
    enterInitialAssessment(work.app);
    return saved();
  };
  // Undefined means that the report has no prNabc, which is how the tests tell that no assessment
  // has begun.
  const assessment = async () => (await work.report())?.prNabc as Readonly<Record<string, unknown>> | undefined;
  return {...work, enter, assessment};
}
const YEARS = {id: 'y', name: 'Years'};

test('a new assessment opens with the normal findings, once; one that is cleared stays so', async () => {
  // These two settings are the reason why sensoryLa and pulseDorsL are expected as null below,
  // while the other limbs and pulses get a normal finding.
  const {put, state, enter, assessment, reopen} = await atService(
    {DP_PULSE_DORS: 0, DP_SENSORY_PICKLIST: undefined},
    {RESP_SOUNDS: 'Clear'},
  );
  // What the crew documents before never begins the assessment.
  put(patientDemographics.do.SET_AGE_UNIT(YEARS));
  // The age arrives as it is typed, so the patient is 7 for a moment before being 72.
  for (const age of ['7', '72']) put(patientDemographics.do.SET_AGE(age));
  put(tripInformation.do.SET_STAFFING_LEVEL(named('tb_unit_staffing', 5)));
  expect(await assessment()).toBeUndefined();

  // The radial pulse is chosen before the normal findings are asked for. It must still be row 2
  // afterwards, while the brachial pulse beside it gets the normal row 0.
  put(pulses.do.SET_PULSERADL(named('tb_prcv_pulses', 2)));
  await enter();
  expect(await assessment()).toMatchObject({
    headConciousness: named('tb_prneuro_loc', 1),
    motorLa: named('tb_prneuro_motor', 1),
    sensoryLa: null,
    pupilSizeL: named('tb_prpupil_size', 8),
    cvBreathSoundsR: named('tb_prbreath_sounds', 1),
    cvBreathComments: 'Clear',
    pulseBraL: named('tb_prcv_pulses', 0),
    pulseRadL: named('tb_prcv_pulses', 2),
    pulseDorsL: null,
    cvCapRefill: named('tb_prcv_caprefill', 21),
    cvTempDegrees: 'F',
    motorComments: '',
  });
  // A cleared finding is stored as null. Because prNabc now exists, entering again does not ask
  // for the normal findings, and the null is not filled in a second time.
  put(batch([neuro.do.SET_HEADCONCIOUSNESS(null), neuro.do.SAVE_NEURO()]));
  expect(await assessment()).toMatchObject({headConciousness: null});
  await reopen();
  await enter();
  expect(await assessment()).toMatchObject({headConciousness: null});
  expect(state().neuro.headConciousness).toBeNull();
});

test('an application that ends while the normal findings are being stored leaves no part of them for the whole', async () => {
  const {enter, assessment} = await atService();
  // The real put is taken before the spy replaces it; taken later, it would be the mock itself.
  const {put} = IDBObjectStore.prototype;
  const storing = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new Error('The application has ended');
  });
  // The first write goes through and each later one throws. Findings of two sections, breath
  // sounds and pulses, must therefore both be in that one write.
  storing.mockImplementationOnce(put);
  await enter();
  const stored = await assessment();
  // The real put is restored before the expectation, so that a failure there does not leave the
  // broken one to the tests that follow.
  storing.mockRestore();
  expect(stored).toMatchObject({cvBreathSoundsR: named('tb_prbreath_sounds', 1), pulseBraL: named('tb_prcv_pulses', 0)});
});

test('what an impatient crew enters before the normal findings are there stays beside them', async () => {
  const {put, enter, assessment} = await atService();
  // This job of 50 ms occupies the lock and is not awaited, so the normal findings are still
  // waiting when the crew enters its pulse.
  void performWithMutexHOG('slow', () => new Promise(done => setTimeout(done, 50)));
  // The promise is kept rather than awaited here; awaiting it at once would let the findings
  // arrive before the pulse.
  const entered = enter();
  put(batch([pulses.do.SET_PULSERADL(named('tb_prcv_pulses', 2)), pulses.do.SAVE_PULSES()]));
  await entered;
  // The second wait is for the crew's own save, which was put after the one that entering caused.
  await saved();
  expect(await assessment()).toMatchObject({pulseRadL: named('tb_prcv_pulses', 2), pulseBraL: named('tb_prcv_pulses', 0)});
});

// Both settings of DP_SHOWDEFAULTS are run. With 1 the airway may be stored only once prNabc
// exists; with 0 no normal findings are to come, so it need not wait for them.
test.each([1, 0])('the airway is stored as it was shown, and keeps no normal findings away (usual at the service: %i)', async usual => {
  const {put, enter, assessment, reopen} = await atService({DP_SHOWDEFAULTS: usual});
  // Selecting this option is what the watcher airwayShown listens to; no SAVE action is put by the
  // test.
  const lookAtAirway = () => put(initialAssessment.do.SET_SELECTED_OPTION('InitialAssessment/AIRWAY'));
  void performWithMutexHOG('slow', () => new Promise(done => setTimeout(done, 50)));
  void enter();
  lookAtAirway();
  // Closed before the findings have come.
  await reopen();
  // With 1, a stored airway would have created prNabc here, and the next entering would then have
  // skipped the normal findings.
  expect(await assessment()).toBeUndefined();
  // This time entering is awaited, so with 1 the findings are stored before the airway is looked
  // at.
  await enter();
  lookAtAirway();
  await saved();
  expect(await assessment()).toMatchObject({
    airStatus: named('tb_prairway_status', 1),
    ...(usual ? {headConciousness: named('tb_prneuro_loc', 1)} : {}),
  });
});

test('without normal findings nothing is stored, and a temperature is in the unit of the service until the crew says otherwise', async () => {
  // The service gives its unit as a small 'c', and the slice is expected to hold 'C'.
  const {put, state, enter, assessment, reopen} = await atService({DP_SHOWDEFAULTS: 0}, {}, {DEFAULT_TEMP_MEASUREMENT: 'c'});
  const unit = () => state().initialAssessmentCardio.prNabc.cvTempDegrees;
  await enter();
  expect(await assessment()).toBeUndefined();
  expect(unit()).toBe('C');
  // Saving a neuro finding begins the assessment although no unit was chosen, and the unit of the
  // service must still show after reopening.
  put(batch([neuro.do.SET_HEADFINDINGS('Alert'), neuro.do.SAVE_NEURO()]));
  await reopen();
  await enter();
  expect(unit()).toBe('C');
  put(batch([initialAssessmentCardio.do.SET_CVTEMPDEGREES('F'), initialAssessmentCardio.do.SAVE_INITIAL_ASSESSMENT_CARDIO()]));
  await reopen();
  // Nothing is entered after this reopening, so 'F' has to come from the stored report.
  expect(unit()).toBe('F');
});

test('a paralyzed patient moves and feels nothing; taken back, the limbs are as before and the comments as they are now', async () => {
  const {put, state, assessment, enter, reopen} = await atService({DP_SENSORY_PICKLIST: 0});
  await enter();
  const {SET_MOTORLA, SET_MOTORCOMMENTS, SAVE_NEURO} = motorSensoryAssessment.do;
  // Row 2 is not the normal finding, which is row 1. Getting it back later proves that the earlier
  // value returned and not the default.
  const weak = named('tb_prneuro_motor', 2);
  put(batch([SET_MOTORLA(weak), SAVE_NEURO()]));
  // The changes are worked out from the state that is passed in, so it is read after the weak arm
  // has been put.
  put(batch([...chemicallyParalyzed(1, state()), neuro.do.SAVE_NEURO()]));
  // A total of 3 is the lowest Glasgow score, 1 + 1 + 1. The sensory field stays null because its
  // picklist is switched off at this service.
  expect(await assessment()).toMatchObject({
    chemParalyzed: 1,
    headConciousness: {chemParalysis: 1},
    motorLa: {id: 4, name: 'Chemically Paralyzed'},
    sensoryLa: null,
    gcs1: 3,
  });
  // Reopening drops what was in memory, so the limbs as they were before the paralysis must have
  // been stored with the report.
  await reopen();
  put(batch([SET_MOTORCOMMENTS('Succinylcholine'), SAVE_NEURO()]));
  put(batch([...chemicallyParalyzed(0, state()), neuro.do.SAVE_NEURO()]));
  // Only the limbs go back. The comment typed during the paralysis is kept, and so are the level
  // of consciousness and the total of 3.
  expect(await assessment()).toMatchObject({
    chemParalyzed: 0,
    headConciousness: {chemParalysis: 1},
    motorLa: weak,
    motorComments: 'Succinylcholine',
    motorSensoryState: null,
    gcs1: 3,
  });
});

test('that the patient was immobilized is stored before anything is said of the devices', async () => {
  const {put, state, reopen} = await atService();
  // No SAVE action follows: the toggle alone must be enough to store the flag.
  put(neuro.do.TOGGLE_WAS_PATIENT_IMMOBILIZED(true));
  await reopen();
  expect(state().neuro._toggleWasPtImmFlag).toBe(true);
});

test('a tube is documented under two statuses only, and begins in millimetres; a size keeps its unit', async () => {
  const {put, assessment} = await atService();
  const {SET_STATUS, SET_TUBE_SIZE, SET_TUBE_SIZE_UNIT, SET_TUBE_SIZE_UNIT_CLIENT, SAVE_INITIAL_ASSESSMENT_AIRWAY} =
    initialAssessmentAirway.do;
  // The status and its save go in one batch, and the watcher applyAirwayStatus then adjusts the
  // tube fields.
  const choose = (id: number) => put(batch([SET_STATUS(named('tb_prairway_status', id)), SAVE_INITIAL_ASSESSMENT_AIRWAY()]));
  const french = {id: 2, name: 'fr'};
  choose(21);
  // French is chosen here without a size. At the next status with a tube the unit therefore falls
  // back to millimetres, in both the name and the row.
  put(batch([SET_TUBE_SIZE_UNIT('fr'), SET_TUBE_SIZE_UNIT_CLIENT(french), SAVE_INITIAL_ASSESSMENT_AIRWAY()]));
  choose(2);
  expect(await assessment()).toMatchObject({airEttSizeUnit: 'mm', __airEttSizeUnit: {id: 0, name: 'mm'}});
  // Now there is a size, '24', so the change from status 2 to 21 keeps French.
  put(batch([SET_TUBE_SIZE('24'), SET_TUBE_SIZE_UNIT('fr'), SET_TUBE_SIZE_UNIT_CLIENT(french), SAVE_INITIAL_ASSESSMENT_AIRWAY()]));
  choose(21);
  expect(await assessment()).toMatchObject({airEttSize: '24', airEttSizeUnit: 'fr', __airEttSizeUnit: french});
  // Status 1 has no tube, so size and unit are emptied.
  choose(1);
  expect(await assessment()).toMatchObject({airStatus: {id: 1}, airEttSize: '', airEttSizeUnit: '', __airEttSizeUnit: null});
});

// The upper bound is the same in each unit: 13 years are 13 × 12 = 156 months or 13 × 365 = 4745
// days. One year or month more is too old, and 0 months is below the minimum of one. An age
// without a unit is expected to pass.
test.each([
  ['13', 'y', true],
  ['156', 'm', true],
  ['4745', 'd', true],
  ['14', 'y', false],
  ['157', 'm', false],
  ['0', 'm', false],
  ['5', null, true],
])('a tape measures a patient of %s %s: %s', async (age, unit, isMeasured) => {
  const {put, state, report} = await crewAtWork();
  const tape = {id: 3, name: 'Red'};
  const {SET_LENGTH_BASED_TAPE_MEASURE, SAVE_INITIAL_ASSESSMENT_AIRWAY} = initialAssessmentAirway.do;
  put(patientDemographics.do.SET_AGE_UNIT(unit ? {id: unit, name: unit} : null));
  // The tape is chosen while no age has been typed, so each row begins with a stored tape that the
  // age may take away.
  put(batch([SET_LENGTH_BASED_TAPE_MEASURE(tape), SAVE_INITIAL_ASSESSMENT_AIRWAY()]));
  // A field that is typed in anew is empty first.
  put(patientDemographics.do.SET_AGE(''));
  // The empty age must not clear the tape; otherwise correcting a typing error would lose it.
  expect(state().initialAssessmentAirway.prNabc.broselow).toEqual(tape);
  put(patientDemographics.do.SET_AGE(age));
  expect(takesTape(state())).toBe(isMeasured);
  // For 14 years the tape must be gone from the report too, not just refused on the screen.
  expect((await report())?.prNabc).toMatchObject({broselow: isMeasured ? tape : null});
});

test('another staffing clears what it can not have found, and begins no assessment', async () => {
  const {put, state, report, rewrite, reopen} = await atService();
  const type = {id: 1, name: 'Permanent'};
  // The pacemaker is written straight into the report as a list of one row, with two of its fields
  // left out. Reopening must fill those with empty strings.
  await rewrite(report => ({...report, prPm: [{type, rate: '70'}]}));
  await reopen();
  expect(state().initialAssessmentCardio.prPm).toEqual({type, rate: '70', ma: '', pmMode: ''});
  put(tripInformation.do.SET_STAFFING_LEVEL(named('tb_unit_staffing', 5)));
  const empty = {type: null, rate: '', ma: '', pmMode: ''};
  // The row stays in the list with its fields emptied, rather than being removed.
  expect(await report()).toMatchObject({prPm: [empty]});
  // Clearing stores something, but it must not create prNabc, or the normal findings would no
  // longer be asked for.
  expect(await report()).not.toHaveProperty('prNabc');
  expect(state().initialAssessmentCardio.prPm).toEqual(empty);
  // The same pacemaker, found again, is a change.
  put(batch([initialAssessmentCardio.do.SET_TYPE(type), initialAssessmentCardio.do.SAVE_INITIAL_ASSESSMENT_CARDIO()]));
  expect(await report()).toMatchObject({prPm: [{...empty, type}]});
});

test('the revised trauma score follows the Glasgow score on the screen and in the report', async () => {
  const {put, state, enter, assessment} = await atService();
  // With this category the expected score is the weighted one: 0.9368 × 4 + 0.7326 × 4 + 0.2908 ×
  // 4 = 7.8408, rounded to 7.841. A Glasgow total of 15 counts as 4 in it.
  put(tripInformation.do.SET_PATIENT_CATEGORY({id: 5, name: 'Burns', show_rts: 1}));
  const {SET_EYE_RESPONSE, SET_VERBAL_RESPONSE, SET_MOTOR_RESPONSE, SAVE_GLASSGOW_COMMA_SCORE} = glassgowCommaScore.do;
  const {SET_RTS_BP, SET_RTS_RESP, SAVE_RTS_DATA} = revisedTraumaScore.do;
  const responses = [SET_EYE_RESPONSE({id: 4, name: ''}), SET_VERBAL_RESPONSE({id: 5, name: ''}), SET_MOTOR_RESPONSE({id: 6, name: ''})];
  put(batch([SET_RTS_BP({id: 4, name: '> 89'}), SAVE_RTS_DATA()]));
  put(batch([SET_RTS_RESP({id: 4, name: '10-29'}), SAVE_RTS_DATA()]));
  // Pressure and breathing alone give no score; it appears once the Glasgow total is known.
  expect(await assessment()).toMatchObject({rts: null});
  put(batch([...responses, SAVE_GLASSGOW_COMMA_SCORE()]));
  expect(await assessment()).toMatchObject({gcs1: 15, rts: 7.841});
  // Resetting the Glasgow score must take the revised score with it, though nothing of the latter
  // was changed directly.
  put(batch([glassgowCommaScore.do.RESET_GLASSGOW_COMMA_SCORE(), SAVE_GLASSGOW_COMMA_SCORE()]));
  expect(await assessment()).toMatchObject({gcs1: null, rts: null});
  put(batch([...responses, SAVE_GLASSGOW_COMMA_SCORE()]));

  // The first digit of an adult's age is a child's.
  put(patientDemographics.do.SET_AGE_UNIT(YEARS));
  // The 7 on the way to 72 must not cost the score, which is still 7.841 after entering.
  for (const age of ['7', '72']) put(patientDemographics.do.SET_AGE(age));
  await enter();
  expect(state().revisedTraumaScore.rts).toBe(7.841);
  put(patientDemographics.do.SET_AGE('7'));
  await enter();
  // At 7 years entering resets the score in the slice only. No save goes with that reset, so the
  // report keeps 7.841.
  expect(state().revisedTraumaScore.rts).toBeNull();
  expect(await assessment()).toMatchObject({rts: 7.841});
});

test('no Glasgow total is stored beside the reason why there is none, and no revised trauma score', async () => {
  const {put, assessment, reopen} = await atService();
  const {SET_RTS_BP, SET_RTS_RESP, SAVE_RTS_DATA} = revisedTraumaScore.do;
  put(batch([SET_RTS_BP({id: 4, name: '> 89'}), SET_RTS_RESP({id: 4, name: '10-29'}), SAVE_RTS_DATA()]));
  const {SET_EYE_RESPONSE, SET_VERBAL_RESPONSE, SET_MOTOR_RESPONSE, SET_TOTAL_REASON, SAVE_GLASSGOW_COMMA_SCORE} = glassgowCommaScore.do;
  const refused = {id: 8801019, name: 'Refused', element: 'eVitals.23'};
  // The responses would add up to 4 + 5 + 6 = 15, but the reason put with the save must keep that
  // total out of the report.
  put(batch([SET_EYE_RESPONSE({id: 4, name: ''}), SET_VERBAL_RESPONSE({id: 5, name: ''}), SET_MOTOR_RESPONSE({id: 6, name: ''})]));
  put(batch([SET_TOTAL_REASON(refused), SAVE_GLASSGOW_COMMA_SCORE()]));
  expect(await assessment()).toMatchObject({gcs1: null, rts: null});
  await reopen();
  // A qualifier changes the Glasgow section without touching the reason, so the total must not be
  // worked out again from the stored responses.
  put(glassgowCommaScore.do.SET_QUALIFIER([{id: 1, name: 'Intubated'}]));
  expect(await assessment()).toMatchObject({gcsEye1: {id: 4}, gcs1: null});
  put(batch([SET_TOTAL_REASON(null), SAVE_GLASSGOW_COMMA_SCORE()]));
  // Without the reason the total is 15 again. No patient category is set in this test, and the
  // revised score is the plain sum 4 + 4 + 4 = 12 instead of the weighted 7.841.
  expect(await assessment()).toMatchObject({gcs1: 15, rts: 12});
});

test('a Glasgow total that was not done stays so in a chart that is opened again, until a response is chosen', async () => {
  const {put, state, assessment, reopen} = await atService();
  const {SET_EYE_RESPONSE, SET_VERBAL_RESPONSE, SET_MOTOR_RESPONSE, SAVE_GLASSGOW_COMMA_SCORE} = glassgowCommaScore.do;
  const eyes = SET_EYE_RESPONSE({id: 4, name: ''});
  put(batch([eyes, SET_VERBAL_RESPONSE({id: 5, name: ''}), SET_MOTOR_RESPONSE({id: 6, name: ''})]));
  // The score is read after the responses were put, because the switch is worked out from it.
  const score = state().glassgowCommaScore;
  put(batch([...glasgowChanges(score, totalSwitched(score)), SAVE_GLASSGOW_COMMA_SCORE()]));
  await reopen();
  // The eye response is kept beside the empty total, and the flag records that the total was
  // switched off.
  expect(state().glassgowCommaScore).toMatchObject({gcsEye1: {id: 4}, gcs1: null, _isGcs2Enabled: true});
  // Choosing the same eye response again is enough to bring the total back and clear the flag.
  put(batch([eyes, SAVE_GLASSGOW_COMMA_SCORE()]));
  expect(await assessment()).toMatchObject({gcs1: 15});
  expect(state().glassgowCommaScore._isGcs2Enabled).toBe(false);
});

test('"Not done" at the total, taken back after a reload, leaves both scores as they were', async () => {
  const {put, state, assessment, reopen} = await atService();
  put(tripInformation.do.SET_PATIENT_CATEGORY({id: 5, name: 'Burns', show_rts: 1}));
  const {SET_EYE_RESPONSE, SET_VERBAL_RESPONSE, SET_MOTOR_RESPONSE, SET_QUALIFIER, SAVE_GLASSGOW_COMMA_SCORE} = glassgowCommaScore.do;
  const {SET_RTS_BP, SET_RTS_RESP, SAVE_RTS_DATA} = revisedTraumaScore.do;
  // Each press reads the score anew, so the second one, after the reload, switches back what the
  // first one did.
  const press = () => {
    const score = state().glassgowCommaScore;
    put(batch([...glasgowChanges(score, totalSwitched(score)), SAVE_GLASSGOW_COMMA_SCORE()]));
  };
  const responses = [SET_EYE_RESPONSE({id: 4, name: ''}), SET_VERBAL_RESPONSE({id: 5, name: ''}), SET_MOTOR_RESPONSE({id: 6, name: ''})];
  put(batch([SET_RTS_BP({id: 4, name: '> 89'}), SET_RTS_RESP({id: 4, name: '10-29'}), SAVE_RTS_DATA()]));
  put(batch([...responses, SAVE_GLASSGOW_COMMA_SCORE()]));
  press();
  await reopen();
  // This change between the two presses must not bring either score back early.
  put(SET_QUALIFIER([{id: 1, name: 'Intubated'}]));
  expect(await assessment()).toMatchObject({gcs1: null, rts: null});
  press();
  expect(await assessment()).toMatchObject({gcs1: 15, rts: 7.841});
});

test('the report holds the assessment as others read it', async () => {
  const {put, report, rewrite, reopen, state} = await atService();
  // These two rows belong to other parts of the report. Saving the assessment must carry them
  // along, since it writes into the same lists.
  const foreign = {element: 'eMedications.03', name: 'Refused', code: 8801019};
  const cardiac = {_featureRefKey: 'cardiac', rhythm: 1};
  await rewrite(report => ({...report, prNegative: [foreign], prAssess: [cardiac]}));
  await reopen();
  const refused = {id: 8801019, name: 'Refused', element: 'eVitals.19'};
  // Null means that the time could not be given, and it yields the 'Unable to Complete' entry
  // expected below. An empty string yields none.
  put(batch([neuro.do.SET_DTBASELINESEEN(null), neuro.do.SAVE_DTBASELINESEEN(), neuro.do.SAVE_NEURO()]));
  const {SET_TOTAL_REASON, SET_EYE_REASON, SET_EYE_REASON_ENABLED, SAVE_GLASSGOW_COMMA_SCORE} = glassgowCommaScore.do;
  // The reason for the total is saved before the one for the eyes, yet the report is expected to
  // list eVitals.19 ahead of eVitals.23.
  put(batch([SET_TOTAL_REASON({...refused, element: 'eVitals.23'}), SAVE_GLASSGOW_COMMA_SCORE()]));
  put(batch([SET_EYE_REASON(refused), SET_EYE_REASON_ENABLED(true), SAVE_GLASSGOW_COMMA_SCORE()]));
  put(neuro.do.TOGGLE_WAS_PATIENT_IMMOBILIZED(true));
  put(batch([wasPatientImmobilized.do.SET_COLLAR('soft'), wasPatientImmobilized.do.SAVE_WAS_PATIENT_IMMOBILIZED()]));
  const unknown = {name: 'Unable to Complete', element: 'eSituation.18', code: 8801023};
  // Only the collar was set; the other devices are expected as empty strings, not left out.
  const devices = {immCollar: 'soft', immCid: '', immLbb: '', immKed: '', immMast: ''};
  // Lists are compared by length and order, so an extra or doubled entry in prAssess or prNegative
  // fails here.
  expect(await report()).toMatchObject({
    prNabc: {dtBaselineSeen: null, _toggleWasPtImmFlag: true, immobBy: null},
    prAssess: [cardiac, {_featureRefKey: 'neuro', thromScreen: null, ...devices}],
    prNegative: [
      foreign,
      unknown,
      {name: 'Refused', element: 'eVitals.19', code: 8801019},
      {name: 'Refused', element: 'eVitals.23', code: 8801019},
    ],
    _uiPlaceHolder: {gcsPlaceholders: {_isGcsEye2Enabled: true, _isGcs2Enabled: false}},
  });
  await reopen();
  // Both the reason and its switch must survive the reopening.
  expect(state().glassgowCommaScore).toMatchObject({gcsEye2: refused, _isGcsEye2Enabled: true});
  put(batch([neuro.do.SET_DTBASELINESEEN(''), neuro.do.SAVE_DTBASELINESEEN(), neuro.do.SAVE_NEURO()]));
  put(batch([glassgowCommaScore.do.RESET_GLASSGOW_COMMA_SCORE(), SAVE_GLASSGOW_COMMA_SCORE()]));
  // With the time emptied and the score reset, the three entries of the assessment are gone and
  // the foreign one remains alone.
  expect(await report()).toMatchObject({prNegative: [foreign], prNabc: {dtBaselineSeen: ''}});
});
