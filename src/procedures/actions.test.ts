/*
 * Runs procedure entries from action to storage: each case starts its own charting session,
 * dispatches actions, waits for the save and reads the stored patient back. The first table covers
 * what a change of action clears in the record and which conditional grid fields stay visible. The
 * second offers one code option and expects the stored entry to carry its code once the matching
 * values are entered.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import type {Action} from '../platform/slice';
import type {PicklistOption} from '../reference/picklistOption';
import {airway as a} from './airway';
import {childbirthOB as c} from './childbirthOB';
import {immobilization} from './immobilization';
import {initiateIv} from './initiateIv';
import {intubation} from './intubation';
import {procedures} from './kinds';
import {medicalConsult} from './medicalConsult';
import type {NemsisCodeOption} from './nemsisCode';
import {procedure} from './procedureOptions';

/**
 * The id falls back to the name, so option('CPAP') has the id 'CPAP'. Pass an id where the two
 * must differ: airway tells a mask by id but oxygen by name.
 */
const option = (name: string, id: PicklistOption['id'] = name): PicklistOption => ({id, name});
/**
 * codes('Airway', 'CPAP', '10') gives filter1 '10', leaves filter2 and filter3 undefined and has
 * the code 'Airway code'.
 */
const codes = (procedure: string, action: string, ...filters: string[]): NemsisCodeOption => {
  const [filter1, filter2, filter3] = filters;
  return {id: procedure, name: null, procedure, action, filter1, filter2, filter3, code: `${procedure} code`};
};

test.each<[string, string, readonly Action[], object, shown?: readonly string[]]>([
  [
    'CPAP after BiPAP',
    'airway',
    [
      a.do.SET_ACTION(option('BiPAP')),
      a.do.SET_INSPIRATORY_PRESSURE('12'),
      a.do.SET_EXPIRATORY_PRESSURE('5'),
      a.do.SET_ACTION(option('CPAP')),
    ],
    {inspiratoryPressure: null, expiratoryPressure: null, pressure: ''},
    ['Pressure', 'Size'],
  ],
  ['oxygen after a size', 'airway', [a.do.SET_SIZE('7'), a.do.SET_ACTION(option('Oxygen', 4))], {size: null}, ['Via']],
  [
    'a mask, known by its id',
    'airway',
    [a.do.SET_ACTION(option('Mask', 'Bag Valve Mask')), a.do.SET_ORAL_PHARYNGEAL_AIRWAY(true)],
    {oralPharyngealAirway: true},
    ['OralPharyngealAirway', 'Size'],
  ],
  [
    'another mask',
    'airway',
    [
      a.do.SET_ACTION(option('Mask', 'Bag Valve Mask')),
      a.do.SET_ORAL_PHARYNGEAL_AIRWAY(true),
      a.do.SET_ACTION(option('Bag Valve Mask', 2)),
    ],
    {oralPharyngealAirway: false},
    ['Size'],
  ],
  [
    'a delivery after a fetal assessment',
    'childbirthOB',
    [c.do.SET_ACTION(option('Fetal Assessment')), c.do.SET_DTR(option('2+')), c.do.SET_ACTION(option('Delivery'))],
    {dTR: null},
    [],
  ],
  [
    'a fetal assessment',
    'childbirthOB',
    [c.do.SET_ACTION(option('Fetal Assessment')), c.do.SET_DTR(option('2+'))],
    {dTR: option('2+')},
    ['Variability', 'Accelerations', 'Deceleration', 'UCStrength', 'DTR'],
  ],
])('%s: what the action has no use for is neither shown nor stored', async (_, slice, actions, record, shown) => {
  const {dispatch, getState, pcrId} = await charting();
  for (const action of actions) dispatch(action);
  // Without this wait the storage could still hold the record from before the actions.
  await saved();
  const kind = procedures.find(({kind}) => kind.slice === slice);
  if (!kind) throw new Error(slice);
  expect((await storedPatient(pcrId))[kind.kind.list]).toEqual([expect.objectContaining(record)]);
  const entry = kind.form.record(getState());
  // A field without a show rule yields undefined and drops out, so the expected list names just
  // the conditional fields now visible, in grid order.
  expect(kind.grid.flat().flatMap(({show, testId}) => (show?.(entry, getState()) ? [testId] : []))).toEqual(shown);
});

// Expected filters are text, some a name and others an id: intubation expects the method's name
// 'Oral' but the ids '3', '1' and '2'. Of several choices the first counts, so Capnography (3) is
// expected and Chest rise (5) is not.
test.each<[string, readonly Action[], NemsisCodeOption]>([
  ['airwayStateList', [a.do.SET_ACTION(option('CPAP')), a.do.SET_PRESSURE('10')], codes('Airway', 'CPAP', '10')],
  [
    'intubationStateList',
    [
      intubation.do.SET_METHOD(option('Oral', 1)),
      intubation.do.SET_VERIFICATION_VIA([option('Capnography', 3), option('Chest rise', 5)]),
      intubation.do.SET_RSI_PROTOCOL(option('Yes', 1)),
      intubation.do.SET_SECURED_VIA(option('Tape', 2)),
    ],
    codes('Intubation', 'Oral', '3', '1', '2'),
  ],
  ['initiateIvStateList', [initiateIv.do.SET_SITE(option('Left Hand', 3))], codes('Initiate IV', 'Left Hand')],
  ['childbirthOBStateList', [c.do.SET_ACTION(option('Delivery', 3))], codes('Childbirth', 'Delivery')],
  [
    'immobilizationStateList',
    [immobilization.do.SET_DEVICES_USED([option('Collar', 3), option('Board', 4)])],
    codes('Immobilization', 'Collar'),
  ],
  ['medicalConsultStateList', [medicalConsult.do.SET_METHOD(option('Radio', 3))], codes('Medical Consult', 'Radio')],
])('the code follows from what was done: %s', async (list, actions, code) => {
  const {dispatch, pcrId} = await charting();
  // Goes in before the entry's actions, so the options are there by the time the code is worked
  // out.
  dispatch(procedure.do.SET_NEMSIS_CODE_OPTIONS([code]));
  for (const action of actions) dispatch(action);
  await saved();
  expect((await storedPatient(pcrId))[list]).toEqual([expect.objectContaining({nemsisCode: code.code})]);
});
