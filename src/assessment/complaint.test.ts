/*
 * Drives the complaint cards, the arrest times, the vehicle incident and the final outcome through
 * a signed-in store, and judges them by three views: the live state, the report, and the state
 * after a reopen. The difference between these views is what several tests are about, since
 * something can stand in the state without being stored. refusedBecause and lacksPrimary depend on
 * their arguments alone and are tried from tables without a store. Settings enter the store before
 * the crew starts work, so a case sees its service from the outset.
 */
import {expect, test} from 'vitest';
import {crewAtWork, signedIn} from '../../test/crew';
import {fillingIn} from '../../test/form';
import type {Fold} from '../controls/rows/formField';
import {showAlert} from '../platform/failures';
import {configurations} from '../reference/configurations';
import {complaintCards, situation} from './ccHpi';
import {cardiacArrestCard, ccHpiCardiacArrest} from './ccHpiCardiacArrest';
import {diagnosis, lacksPrimary, outcomeGroup, Segment} from './diagnosis';
import {incidentQuestion, motorVehicleIncident, refusedBecause, saveUnsavedIncident} from './motorVehicleIncident';

/** At a service with these settings. */
const atService = (datapoints: object, settings: object = {}) => {
  // Both configurations are spread before the given settings, so a case names what it changes and
  // the rest stays as signedIn left it. Dispatching after crewAtWork would let the crew begin
  // under other settings.
  const store = signedIn();
  const {datapointsConfig, serviceConfig} = store.getState().configurations;
  store.dispatch(configurations.do.SET_DATA_POINTS_CONFIG({...datapointsConfig, ...datapoints}));
  store.dispatch(configurations.do.SET_SERVICE_CONFIG({...serviceConfig, ...settings}));
  return crewAtWork(store);
};
/**
 * Relies on the order of complaintCards: the first card is skipped, the next two are secondary and
 * others. The cast promises three folds to the type checker but checks nothing at run time.
 */
const [, secondary, others] = complaintCards as [Fold, Fold, Fold];

// With DP_COMPDURATION at 1 the durations are asked and at 0 they are not; 2 hands the decision to
// PR_COMPDURATION.
test.each([
  {DP_COMPDURATION: 0, PR_COMPDURATION: 1, isAsked: false},
  {DP_COMPDURATION: 1, PR_COMPDURATION: 0, isAsked: true},
  {DP_COMPDURATION: 2, PR_COMPDURATION: 0, isAsked: false},
  {DP_COMPDURATION: 2, PR_COMPDURATION: 1, isAsked: true},
])('durations: $DP_COMPDURATION and $PR_COMPDURATION', async ({DP_COMPDURATION, PR_COMPDURATION, isAsked}) => {
  const {app, put, state} = await atService({DP_COMPDURATION}, {PR_COMPDURATION});
  const {isShown} = fillingIn({dispatch: app.put, getState: state}, complaintCards);
  expect(['CCDuration', 'CCDurationUnit', 'SCDuration'].map(isShown)).toEqual([isAsked, isAsked, isAsked]);
  // A unit told for the chief complaint brings up its duration and its unit even where the service
  // asks for neither. The duration of the secondary complaint still follows the settings.
  put(situation.do.SET_CCDURATION_UNIT({id: 2, name: 'Minutes'}));
  expect(['CCDuration', 'CCDurationUnit', 'SCDuration'].map(isShown)).toEqual([true, true, isAsked]);
});

test('a card that the service has switched off stays while something is told in it; a unit alone tells nothing and is not stored', async () => {
  const {put, state, report, reopen} = await atService({});
  const shown = () => [secondary, others].map(({show}) => show?.(state()));
  const complaint = {key: '1', otherComplaint: '', ocDuration: '', ocDurationUnit: {id: 2, name: 'Minutes'}};
  put(situation.do.SET_SCDURATION_UNIT({id: 2, name: 'Minutes'}));
  put(situation.do.SET_OTHER_COMPLAINTS([complaint]));
  expect(shown()).toEqual([false, false]);
  // The row with nothing but a unit stays in the state, so it does not vanish while the crew is
  // still filling it in; the report leaves it out.
  expect(state().situation.otherComplaints).toEqual([complaint]);
  expect(await report()).toMatchObject({situation: {otherComplaints: []}});

  put(situation.do.SET_SECONDARY_COMPLAINT('Dizzy'));
  // The second row differs by its key and a duration of 5. That duration is enough to keep it,
  // while the row with key 1 is gone after the reopen.
  put(situation.do.SET_OTHER_COMPLAINTS([complaint, {...complaint, key: '2', ocDuration: '5'}]));
  await reopen();
  expect(shown()).toEqual([true, true]);
  expect(state().situation.otherComplaints).toMatchObject([{key: '2'}]);
});

test('the service says whether the times of an arrest count as unknown, until the crew does', async () => {
  const {put, state, report, reopen} = await atService({DP_CARDIACARREST_TIMES_UNKNOWN: 0});
  const {SET_ACCORDION_OPEN, SET_UNK_CPR, SET_DTCPR} = ccHpiCardiacArrest.do;
  expect(state().ccHpiCardiacArrest).toMatchObject({unkCpr: 0, unkWitnessed: 0, unkCirculation: 0, dtCpr: ''});
  put(SET_ACCORDION_OPEN(true));
  put(situation.do.SET_SEGMENT('Diagnosis'));
  // An opened accordion is no finding, so it must not bring the arrest into the report.
  expect(await report()).not.toHaveProperty('ccHpiCardiacArrest');
  expect(await report()).toMatchObject({situation: {segment: 'CCH'}});
  expect(cardiacArrestCard.show?.(state())).toBe(false);

  put(SET_UNK_CPR(1));
  // Null is a time that was cleared and '' one that was never touched. The reopen has to keep them
  // apart, hence null and not '' in the last expectation.
  put(SET_DTCPR(null));
  const {datapointsConfig} = state().configurations;
  // The service changes its mind after the crew has told something. The stored record wins:
  // unkWitnessed remains 0 although the setting is now 1.
  put(configurations.do.SET_DATA_POINTS_CONFIG({...datapointsConfig, DP_CARDIACARREST_TIMES_UNKNOWN: 1}));
  await reopen();
  expect(state().ccHpiCardiacArrest).toMatchObject({unkCpr: 1, dtCpr: null, unkWitnessed: 0});
});

const NUMBER = '# of Vehicles Involved required. Must be numeric. Use 0 for none.';
const AIRBAG = 'Airbag can either be up to 3 of the deployed options OR one of the others.';
// The number is judged before the airbags: '' together with a refused mix still yields NUMBER.
// With 2 vehicles, 2225 beside 2215 is refused, the three ids 2225, 2230 and 2235 pass together,
// and the unknown id 9999 beside 2225 causes no refusal.
test.each([
  ['', [2225, 2215], NUMBER],
  ['0', [], undefined],
  ['2', [2225, 2215], AIRBAG],
  ['2', [2235, -5], AIRBAG],
  ['2', [2225, 2230, 2235], undefined],
  ['2', [2215, 2220], undefined],
  ['2', [2225, 9999], undefined],
])('%s vehicles with the airbags %j', (numberOfVehiclesInvolved, ids, message) => {
  const airbagDeployed = ids.map(id => ({id, name: ''}));
  expect(refusedBecause({...motorVehicleIncident.initial, numberOfVehiclesInvolved, airbagDeployed})).toBe(message);
});

test('a vehicle incident is stored by Save alone, and cleared whole', async () => {
  const {put, state, report, reopen} = await atService({});
  const {SET_NUMBER_OF_VEHICLES_INVOLVED: set, SAVE_MOTOR_VEHICLE_INCIDENT, CLEAR_MOTOR_VEHICLE_INCIDENT} = motorVehicleIncident.do;
  put(set('2'));
  // A change in another section does not take the unsaved number along: after the reopen the 2 is
  // gone.
  put(situation.do.SET_CHIEF_COMPLAINT('Neck pain'));
  await reopen();
  expect(state().motorVehicleIncident.numberOfVehiclesInvolved).toBe('');
  // 0 is an answer and not a blank, so it has to survive storing as '0'.
  put(set('0'));
  put(SAVE_MOTOR_VEHICLE_INCIDENT());
  await reopen();
  expect(state().motorVehicleIncident.numberOfVehiclesInvolved).toBe('0');
  put(CLEAR_MOTOR_VEHICLE_INCIDENT());
  // No Save follows the clearing, so clearing alone must take the incident out of the report.
  expect(await report()).not.toHaveProperty('ccHpiMotorVehicleIncident');
});

test('Save of the page speaks for the vehicle incident, too, and who leaves without it is asked', async () => {
  const {app, put, state, report} = await atService({});
  const {SET_NUMBER_OF_VEHICLES_INVOLVED: set, SET_AIRBAG_DEPLOYED} = motorVehicleIncident.do;
  // Presses the button with this name on the current alert. The message is read first because a
  // handler may put up the next alert: answer('Save') returns the question, and the answer('Ok')
  // after it returns the refusal.
  const answer = (name: string) => {
    const {message, buttons} = state().alert;
    buttons.find(({text}) => text === name)?.handler?.();
    return message;
  };
  const way: string[] = [];
  // Tells whether there was a question. Without one the callback is not called either: way grows
  // by the Save and by the Discard below, not by the calls that return false.
  const leave = () => {
    const alert = incidentQuestion(app, () => way.push('left'));
    if (alert) put(showAlert(alert));
    return alert !== undefined;
  };
  expect([leave(), saveUnsavedIncident(app)]).toEqual([false, true]);

  put(SET_AIRBAG_DEPLOYED([{id: 2225, name: ''}]));
  expect([saveUnsavedIncident(app), answer('Ok')]).toEqual([false, NUMBER]);
  leave();
  // The array is evaluated from left to right, so Save is pressed before Ok. A refused Save leaves
  // way empty: the crew stays on the page.
  expect([answer('Save'), answer('Ok'), way]).toEqual(['The motor vehicle incident is not saved yet.', NUMBER, []]);
  put(set('2'));
  leave();
  answer('Save');
  expect([way, leave()]).toEqual([['left'], false]);
  expect(await report()).toMatchObject({ccHpiMotorVehicleIncident: {numberOfVehiclesInvolved: '2'}});
  expect(leave()).toBe(false);

  // Discard goes back to what was saved last, the 2, and not to an empty incident.
  put(set('25'));
  leave();
  answer('Discard');
  expect([way, state().motorVehicleIncident.numberOfVehiclesInvolved]).toEqual([['left', 'left'], '2']);
  // With the airbags gone as well, the empty number is no longer refused. Saving then succeeds and
  // removes the incident from the report.
  put(set(''));
  put(SET_AIRBAG_DEPLOYED([]));
  expect(saveUnsavedIncident(app)).toBe(true);
  expect(await report()).not.toHaveProperty('ccHpiMotorVehicleIncident');
});

// Secondary and other findings call for a primary one. An empty list does not, nor does one that
// holds only absent findings.
test.each([
  [[], false],
  [[Segment.PRIMARY, Segment.OTHER], false],
  [[Segment.SECONDARY], true],
  [[Segment.OTHER, Segment.NOT_PRESENT], true],
  [[Segment.NOT_PRESENT], false],
])('findings in the groups %j lack a primary one: %s', (segments, lacks) => {
  expect(lacksPrimary(segments.map((segmentId, id) => ({id, name: '', segmentId})))).toBe(lacks);
});

// PR_PT_CONDITION at 0 hides both rows until one of them is filled in.
// DEST_CONDITION_OR_FINAL_ACUITY then picks the rows, and undefined counts as 0, the condition.
test.each([
  {PR_PT_CONDITION: 0, DEST_CONDITION_OR_FINAL_ACUITY: 2, shown: [false, false], filled: [true, true]},
  {PR_PT_CONDITION: 1, DEST_CONDITION_OR_FINAL_ACUITY: 0, shown: [false, true], filled: [true, true]},
  {PR_PT_CONDITION: 1, DEST_CONDITION_OR_FINAL_ACUITY: undefined, shown: [false, true], filled: [true, true]},
  {PR_PT_CONDITION: 1, DEST_CONDITION_OR_FINAL_ACUITY: 1, shown: [true, false], filled: [true, false]},
  {PR_PT_CONDITION: 0, DEST_CONDITION_OR_FINAL_ACUITY: 1, shown: [false, false], filled: [true, false]},
])('final acuity and condition: $PR_PT_CONDITION and $DEST_CONDITION_OR_FINAL_ACUITY', async ({shown, filled, ...settings}) => {
  const {app, put, state} = await atService({}, settings);
  const {isShown} = fillingIn({dispatch: app.put, getState: state}, [outcomeGroup]);
  const outcomes = () => ['FinalPatientAcuity', 'ConditionAtDestination'].map(isShown);
  expect(outcomes()).toEqual(shown);
  // The acuity now shows because it has a value, whatever the settings say. It also opens the
  // question of the condition, which appears under 0, 2 or undefined but not under 1.
  put(diagnosis.do.SET_FINAL_PATIENT_ACUITY({id: 1, name: 'Critical (Red)'}));
  expect(outcomes()).toEqual(filled);
});
