/*
 * Drives operations and wound care entries through a real chart to check what ends up stored. Each
 * test dispatches setters, waits for saved() and then reads the stored patient. Together they
 * cover the code an entry gets, the list of time-out checks a watcher builds, and the preset
 * weight unit that must not count as an entry.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {configurations} from '../reference/configurations';
import {options} from '../reference/options';
import {mayLeave} from '../report/engine/untouched';
import {operations, operationsProcedure} from './operations';
import {beginProcedure, type Procedure} from './procedure';
import {procedure} from './procedureOptions';
import {woundCare} from './woundCare';

const option = (name: string) => ({id: name, name});
const set = operations.do;
// The order of the setters is not what decides. PediMate is set before Load Hot, yet Load Hot wins
// because it stands earlier in the list of coded fields. A stretcher move or a wound site alone
// names no action, so the code is stored as null.
test.each([
  ['operations', [set.SET_PEDIMATE(true), set.SET_PATIENT_LOADED_HOT(true)], 'Load Hot'],
  ['operations', [set.SET_SAFETY_BRIEF(true), set.SET_JOINT_COMMISSION_TIME_OUT(true)], 'Joint Commission Time Out'],
  ['operations', [set.SET_STRETCHER_CHAIR_MOVING_TO(true)], null],
  ['woundCare', [woundCare.do.SET_ACTIONS([option('Dressing'), option('Splint')])], 'Dressing'],
  ['woundCare', [woundCare.do.SET_SITE([option('Arm')])], null],
])('%s: the code is that of the first thing done (%#)', async (slice, actions, coded) => {
  const {dispatch, pcrId} = await charting();
  // Both kinds offer the same six actions, so a lookup that ignored the kind would find two rows
  // for Dressing and give no code.
  const rows = ['Load Hot', 'PediMate', 'Safety Brief', 'Joint Commission Time Out', 'Dressing', 'Splint'];
  dispatch(
    procedure.do.SET_NEMSIS_CODE_OPTIONS(
      ['Operations', 'Wound Care'].flatMap(kind => rows.map(action => ({...option(action), procedure: kind, action, code: action}))),
    ),
  );
  for (const action of actions) dispatch(action);
  await saved();
  expect((await storedPatient(pcrId))[`${slice}StateList`]).toEqual([expect.objectContaining({nemsisCode: coded})]);
});

test('the done checks of a time-out are kept as the service names them, also once its list is gone', async () => {
  const {dispatch, pcrId} = await charting();
  const done = async () =>
    (
      (await storedPatient(pcrId)).operationsStateList as {jointCommissionTimeOutArray: {name: string}[]}[]
    )[0]?.jointCommissionTimeOutArray.map(({name}) => name);
  // The service's list begins with Complete and the checks are set in yet another order, so the
  // expected order can only be that of the entry's own table of checks.
  dispatch(options.do.SET_JOINT_COMMISSION_TIMEOUT_OPTIONS(['Complete', 'Right Patient', 'Right Site/Side'].map(option)));
  for (const action of [set.SET_COMPLETE(true), set.SET_RIGHT_SITE_SIDE(true), set.SET_RIGHT_PATIENT(true)]) dispatch(action);
  await saved();
  expect(await done()).toEqual(['Right Patient', 'Right Site/Side', 'Complete']);
  // With the service's list empty, the two remaining checks can only be found in the array the
  // entry already holds.
  dispatch(options.do.SET_JOINT_COMMISSION_TIMEOUT_OPTIONS([]));
  dispatch(set.SET_RIGHT_PATIENT(false));
  await saved();
  expect(await done()).toEqual(['Right Site/Side', 'Complete']);
});

test('the usual weight unit makes no entry; another answer to the safety brief empties what was typed for it', async () => {
  const {dispatch, getState, pcrId} = await charting();
  dispatch(configurations.do.SET_SERVICE_CONFIG({...getState().configurations.serviceConfig, DEFAULT_WEIGHT_MEASUREMENT: 'lbs'}));
  dispatch(options.do.SET_WEIGHT_OPTIONS([option('kg'), option('lbs')]));
  const {initial} = operations;
  beginProcedure({put: dispatch, state: getState}, operationsProcedure as unknown as Procedure);
  await saved();
  expect(getState().operations.weightUnit).toEqual(option('lbs'));
  expect((await storedPatient(pcrId)).operationsStateList).toBeUndefined();
  // The preset unit makes the state differ from the initial one, and only the kind's own fields
  // make that difference acceptable.
  expect(mayLeave(initial, getState().operations, operationsProcedure.own)).toBe(true);
  dispatch(set.SET_WEIGHT('72.5'));
  // The brief was already false, so this also shows that repeating an answer empties the weight.
  // The unit is not among the emptied fields and stays.
  dispatch(set.SET_SAFETY_BRIEF(false));
  expect(getState().operations).toMatchObject({weight: '', weightUnit: option('lbs')});
});
