/*
 * Follows rules from a changed field to the errors in the rules slice. A chart is opened with a
 * few small rules, fields are set and mostly saved, and the watchers of ruleRuns run the scripts
 * that name the changed setters. The setters wait in dispatchedActions until a run after a save
 * takes them out; a run that fails puts them back. Since the runs are asynchronous, the tests wait
 * with checked() before they look at the outcome.
 */
import {beforeAll, expect, test, vi} from 'vitest';
import {charting, saved, stored} from '../../../test/crew';
import {rule} from '../../../test/rules';
import {type ApplicationRule, type RuleError, rules} from '../../fieldrules/rules';
import {ServiceDatabase} from '../../platform/database';
import {PcrStore} from '../../platform/pcrStore';
import {indexRulesByAction} from '../../reference/optionLoaders';
import {options} from '../../reference/options';
import {vitals} from '../vitals';

const TOO_FAST = rule(
  'too fast',
  'return data => (data.patient?.patientVitals ?? []).filter(row => row.heartRate > 300).map(row => ({errorMessage: "Too fast", cardinalityKey: row.key}))',
);
/**
 * A script that can't be parsed, to show that the full check reports such a rule instead of
 * failing as a whole.
 */
const BROKEN = rule('broken', 'return (', {priority: 0});
/** Judges what is typed, before it is saved. */
const SCRIPT = 'return () => store.getState().vitals.spo2 > 100 ? [{errorMessage: "Over 100"}] : []';
/**
 * The flag lets the run before a save choose this rule, and the last argument names the setter
 * that it answers to.
 */
const AT_ONCE = rule('at once', SCRIPT, {triggerOnStateChangeFlag: true}, 'vitals/SET_SPO2');

/** A chart under these rules. */
async function chartingWith(...applicationRules: ApplicationRule[]) {
  const store = await charting();
  store.dispatch(options.do.SET_APPLICATION_RULES({applicationRules}));
  store.dispatch(options.do.SET_INDEXED_APPLICATION_RULES({indexedApplicationRules: indexRulesByAction(applicationRules)}));
  const type = (heartRate: string) => {
    store.dispatch(vitals.do.SET_HEART_RATE(heartRate));
    store.dispatch(vitals.do.VITALS_ACTION_SAVE());
  };
  const errors = () => store.getState().rules.xsdErrors.map(({id}) => id);
  return {...store, type, errors};
}
/** The saves and the runs that they start. */
const checked = async () => {
  for (let n = 0; n < 3; n++) await saved();
};
/** The interpreter is there from the first run on. */
beforeAll(async () => {
  const {type, errors} = await chartingWith(TOO_FAST);
  type('999');
  // Waits for the outcome itself, since the first run also has to import the interpreter. The
  // module keeps it, so the later tests get by with the shorter wait of checked().
  await vi.waitFor(() => expect(errors()).toEqual(['too fast']));
});

test('errors follow the last digit, however fast it is typed', async () => {
  const {type, errors, getState} = await chartingWith(TOO_FAST);
  for (const typed of ['9', '99', '999']) type(typed);
  await checked();
  expect(getState().rules).toMatchObject({xsdErrors: [{id: 'too fast', cardinalityKey: getState().vitals.key}], dispatchedActions: []});
  // Each save is under way when the next digit comes.
  const reading = vi.spyOn(PcrStore.prototype, 'changePCR');
  for (const typed of ['99', '999', '99']) {
    const calls = reading.mock.calls.length;
    type(typed);
    // Goes on as soon as a save has begun, without waiting for its end. The last value is 99, so
    // an error that the run for 999 found must not outlast the run that follows.
    await vi.waitFor(() => expect(reading.mock.calls.length).toBeGreaterThan(calls), {interval: 0});
  }
  reading.mockRestore();
  await checked();
  expect(errors()).toEqual([]);
});

test('an error of an older report, whose rule had a number, goes when its field is corrected', async () => {
  const {dispatch, type, errors} = await chartingWith({...TOO_FAST, id: '5'});
  // The stored error has the number 5 where the rule has the text "5". Ids are compared as text;
  // otherwise the old error would never be replaced, and 80 would leave it standing.
  dispatch(rules.do.SET_XSD_ERRORS([{...TOO_FAST, id: 5}] as unknown as RuleError[]));
  type('80');
  await checked();
  expect(errors()).toEqual([]);
});

test('a rule for immediate checks runs at every change, before anything is saved', async () => {
  const {dispatch, errors, getState} = await chartingWith(AT_ONCE, TOO_FAST);
  for (const [typed, found] of [
    ['101', ['at once']],
    ['100', []],
    ['102', ['at once']],
  ] as const) {
    dispatch(vitals.do.SET_SPO2(typed));
    await checked();
    expect(errors()).toEqual(found);
  }
  // A run before the save leaves the setter noted for the run after it, and three changes note it
  // once.
  expect(getState().rules.dispatchedActions).toEqual(['vitals/SET_SPO2']);
});

test('a run that fails is made up for after the next save', async () => {
  const {type, errors, getState} = await chartingWith(TOO_FAST);
  // Only the first read fails, which is that of the run; the save itself goes through.
  const unreadable = vi.spyOn(PcrStore.prototype, 'getPCR').mockRejectedValueOnce(new Error('gone'));
  type('999');
  await checked();
  unreadable.mockRestore();
  expect(getState().pcr.exception).toBe('runRule() error: Error: gone');
  expect(getState().rules.dispatchedActions).toEqual(['vitals/SET_HEART_RATE']);
  // This change touches no vitals. That the error still appears shows that the run used the setter
  // noted before the failure.
  await new PcrStore(getState().user.serviceId).changePCR(getState().home.pcrId ?? '', report => ({...report, status: 'Complete'}));
  await checked();
  expect(errors()).toEqual(['too fast']);
});

test('the check before an upload sees what a full device could not store, and the upload would take along', async () => {
  const {dispatch, type, errors} = await chartingWith(TOO_FAST);
  // Every write fails from here on, so 999 can reach the check only by way of the changes that
  // could not be stored.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  type('999');
  await checked();
  dispatch(rules.do.RUN_ALL_RULES());
  await checked();
  full.mockRestore();
  expect(errors()).toEqual(['too fast']);
});

test('the check before an upload lists everything, a broken rule too, and closing keeps it', async () => {
  const {dispatch, type, getState, pcrId} = await chartingWith(TOO_FAST, AT_ONCE, BROKEN);
  dispatch(vitals.do.SET_SPO2('101'));
  type('999');
  dispatch(rules.do.SET_IS_LOADING(true));
  dispatch(rules.do.RUN_ALL_RULES());
  await checked();
  const {groupedXsdErrors, xsdErrors, isLoading, checkFailed} = getState().rules;
  // The error of the immediate rule is among the three in xsdErrors, but neither in a group here
  // nor in the stored report below.
  expect(Object.entries(groupedXsdErrors).map(([group, errors]) => [group, errors.map(({id}) => id)])).toEqual([
    ['Required', ['broken']],
    ['Vitals', ['too fast']],
  ]);
  expect(xsdErrors).toHaveLength(3);
  expect([isLoading, checkFailed]).toEqual([false, false]);
  dispatch(rules.do.SAVE_RULE_ERRORS());
  await checked();
  expect(await stored(pcrId)).toMatchObject({rules: {xsdErrors: [{id: 'too fast'}, {id: 'broken'}]}});
  expect(getState().rules).toEqual(rules.initial);
});

test('a check that could not run says so until the next one', async () => {
  const {dispatch, getState} = await chartingWith(TOO_FAST);
  const unreadable = vi.spyOn(PcrStore.prototype, 'getPCR').mockRejectedValueOnce(new Error('gone'));
  // The rejection is used up by the first round, so the second check succeeds and must clear
  // checkFailed. Loading ends in both rounds, also after a failure.
  for (const failed of [true, false]) {
    dispatch(rules.do.SET_IS_LOADING(true));
    dispatch(rules.do.RUN_ALL_RULES());
    await checked();
    expect(getState().rules).toMatchObject({checkFailed: failed, isLoading: false});
  }
  unreadable.mockRestore();
});

test('a mean pressure silences what was said about its two pressures', async () => {
  // Finds an error whatever the values are, so an empty message can't come from a rule that is now
  // content.
  const ALWAYS = rule(
    'systolic',
    'return data => [{errorMessage: "Wrong", cardinalityKey: data.patient.patientVitals[0].key}]',
    {},
    'vitals/SET_SYSTOLIC_BLOOD_PRESSURE',
  );
  const {dispatch, getState} = await chartingWith(ALWAYS);
  dispatch(vitals.do.SET_SYSTOLIC_BLOOD_PRESSURE('120'));
  dispatch(vitals.do.VITALS_ACTION_SAVE());
  await checked();
  const message = () => getState().rules.xsdErrors.map(({errorMessage}) => errorMessage);
  expect(message()).toEqual(['Wrong']);
  dispatch(vitals.do.SET_DIASTOLIC_BLOOD_PRESSURE('80'));
  // Read at once, without a save or a wait: the change of the field empties the message, and the
  // error itself stays in the list.
  expect(message()).toEqual(['']);
});
