/*
 * Tests the vitals slice together with its watchers: most tests dispatch actions to a charting
 * store, then look at the slice or at the stored patient. Derived values such as the mean pressure
 * and the score totals are never dispatched here as such; the watchers have to bring them about.
 * What is stored may be read only after saved() has been awaited.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {rule} from '../../test/rules';
import {noteFilled} from '../controls/rows/formField';
import {indexRulesByAction} from '../reference/optionLoaders';
import {options} from '../reference/options';
import {addVitals, meanArterialPressure, VITALS_INITIAL_STATE, vitals} from './vitals';
import {vitalsFields, vitalsForm} from './vitalsFields';

const {do: set} = vitals;

// 120 over 80 is 280 / 3 = 93.3, rounded down, and 100 over 71 is 242 / 3 = 80.7, rounded up.
// Zeros still give a mean, while a value above 500, a palpated and a missing pressure give none.
test.each([
  ['120', '80', '93'],
  ['100', '71', '81'],
  ['0', '0', '0'],
  ['501', '80', undefined],
  ['120', 'P', undefined],
  ['120', null, undefined],
])('%s over %s has the mean %s', (systolic, diastolic, mean) => expect(meanArterialPressure(systolic, diastolic)).toBe(mean));

test('a pressure deleted digit by digit leaves no mean of what stood there on the way', async () => {
  const {dispatch, getState} = await charting();
  const field = vitalsFields.find(({field}) => field === 'diastolicBP');
  for (const action of [set.SET_SYSTOLIC_BLOOD_PRESSURE('120'), set.SET_DIASTOLIC_BLOOD_PRESSURE('80')]) dispatch(action);
  const opened = getState().vitals;
  // The '8' on the way gives 136 / 3, so a mean of 45 is stored, and neither null nor 'P' replaces
  // it. Only the actions of the field's leave, which gets the vitals as they were on opening, can
  // bring back the 93.
  for (const typed of ['8', null, 'P']) dispatch(set.SET_DIASTOLIC_BLOOD_PRESSURE(typed));
  for (const action of field?.leave?.(getState().vitals, getState(), opened) ?? []) dispatch(action);
  expect(getState().vitals).toMatchObject({diastolicBP: 'P', mapVital: '93'});
});

test('the first digit typed takes the place of the mean that follows from the pressures, but of no typed one', async () => {
  const {dispatch, getState} = await charting();
  for (const action of [set.SET_SYSTOLIC_BLOOD_PRESSURE('120'), set.SET_DIASTOLIC_BLOOD_PRESSURE('80')]) dispatch(action);
  // The watcher has set 93 by now, which is just what 120 over 80 gives; the typed '9' below no
  // longer matches.
  expect(vitalsForm.holdsUsual?.(getState(), 'mapVital')).toBe(true);
  dispatch(set.SET_MAP_VITAL('9'));
  expect(vitalsForm.holdsUsual?.(getState(), 'mapVital')).toBe(false);
});

test('the Glasgow total needs all three responses', async () => {
  const {dispatch, getState} = await charting();
  const total = () => getState().vitals.totalGCSScore;
  dispatch(set.SET_EYE_OPENING_RESPONSE_SCORE(4));
  dispatch(set.SET_VERBAL_RESPONSE_SCORE(5));
  expect(total()).toBeNull();
  dispatch(set.SET_MOTOR_RESPONSE_SCORE(6));
  expect(total()).toBe(15);
  // Zero stands for no answer, so the total of 15 has to go rather than drop to 9.
  dispatch(set.SET_MOTOR_RESPONSE_SCORE(0));
  expect(total()).toBeNull();
});

test('another stroke scale begins without answers', async () => {
  const {dispatch, getState} = await charting();
  dispatch(set.SET_RACE_STROKE_SCALE_SCORE_MAP({face: {id: 2, name: null}, arm: {id: 1, name: null}}));
  expect(getState().vitals.strokeScaleScoreTotal).toBe(3);
  // The new scale empties both answer maps, and emptying them in turn clears the total of 3.
  dispatch(set.SET_STROKE_SCALE({strokeScale: {id: 2, name: 'NIH'}, strokeScoreFlag: 1}));
  expect(getState().vitals).toMatchObject({strokeScaleScoreTotal: null, raceStrokeScaleScoreMap: {}, strokeScoreFlag: 1});
});

/** Two rows an hour apart; the later one was typed first. */
async function chartingVitals() {
  // Typing order and time order differ on purpose: the last vitals must be those of 11:00, though
  // the row of 10:00 was added after them.
  const store = await charting();
  for (const [time, heartRate] of [
    ['11:00:00', '110'],
    ['10:00:00', '100'],
  ] as const) {
    addVitals({put: store.dispatch});
    for (const action of [set.SET_DATE('06/14/26'), set.SET_TIME(time), set.SET_HEART_RATE(heartRate), set.VITALS_ACTION_SAVE()])
      store.dispatch(action);
  }
  await saved();
  return store;
}

test('new vitals begin blank and take over those recorded last, but for key, time and links', async () => {
  const {dispatch, getState, pcrId} = await chartingVitals();
  addVitals({put: dispatch});
  const {key} = getState().vitals;
  expect(getState().vitals).toEqual({...VITALS_INITIAL_STATE, key, showRepeatVitals: true});
  dispatch(set.SET_TIME('12:00:00'));
  dispatch(set.SET_LAST_VITALS());
  // Typed while the report is still being read, this makes the first request give up, so the '9'
  // stays. The second request runs undisturbed and takes over the 110.
  dispatch(set.SET_HEART_RATE('9'));
  await saved();
  expect(getState().vitals).toMatchObject({heartRate: '9', time: '12:00:00'});
  dispatch(set.SET_LAST_VITALS());
  await saved();
  expect((await storedPatient(pcrId)).patientVitals).toEqual([
    expect.objectContaining({heartRate: '110', time: '11:00:00'}),
    expect.objectContaining({heartRate: '100'}),
    expect.objectContaining({heartRate: '110', time: '12:00:00', date: '', key, clientEventId: null}),
  ]);
});

test('vitals that were taken back, or of which only the unit was switched, are nowhere in the chart', async () => {
  const {dispatch, pcrId} = await charting();
  const documented = async () => {
    await saved();
    const {patientVitals = [], timelineItems = []} = await storedPatient(pcrId);
    return [patientVitals.length, timelineItems.length];
  };
  addVitals({put: dispatch});
  // The unit is among the fields that the page sets by itself, so this save finds nothing
  // documented and writes neither row nor timeline item.
  for (const action of [set.SET_TEMPERATURE_TYPE('C'), set.VITALS_ACTION_SAVE()]) dispatch(action);
  expect(await documented()).toEqual([0, 0]);
  for (const action of [set.SET_HEART_RATE('7'), set.VITALS_ACTION_SAVE()]) dispatch(action);
  expect(await documented()).toEqual([1, 1]);
  for (const action of [set.SET_HEART_RATE(null), set.VITALS_ACTION_SAVE()]) dispatch(action);
  expect(await documented()).toEqual([0, 0]);
});

test('an opened entry counts as just typed for the rules, and a typed mean pressure stays', async () => {
  const {dispatch, getState} = await charting();
  const rules = [rule('rate', ''), rule('oxygen', '', {}, 'vitals/SET_SPO2')];
  dispatch(options.do.SET_INDEXED_APPLICATION_RULES({indexedApplicationRules: indexRulesByAction(rules)}));
  // The pressures would give 93, so the mean of 70 can only have been typed. Were the setters
  // really dispatched on opening, the watcher would overwrite it.
  dispatch(set.SET_STATE({heartRate: '80', systolicBP: '120', diastolicBP: '80', mapVital: '70'}));
  const before = getState().vitals;
  noteFilled({put: dispatch, state: getState}, vitalsForm, vitalsFields);
  // The entry has no oxygen value, so the action of the second rule isn't noted.
  expect(getState().rules.dispatchedActions).toEqual(['vitals/SET_HEART_RATE']);
  // Identity, not equality: the slice must not have been written at all.
  expect(getState().vitals).toBe(before);
});
