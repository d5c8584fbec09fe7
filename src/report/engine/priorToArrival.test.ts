/*
 * Checks through a whole store when an entry gets, keeps or loses its mark as prior to arrival.
 * Except where an entry is opened again, the call times are set first and the entry's date and
 * time after them, because the watcher that applies ptaRule answers to the setters of the entry.
 * The outcome is read from the entry's slice, and the reason for a refusal from the alert.
 */
import {expect, test, vi} from 'vitest';
import {charting, saved, storedPatient} from '../../../test/crew';
import {formatShortDate} from '../../platform/dateTime';
import {cardiac} from '../../procedures/cardiac';
import {procedure} from '../../procedures/procedureOptions';
import {configurations} from '../../reference/configurations';
import {vitals} from '../vitals';
import {timeline} from './timeline';

/**
 * Has to be a past day: an arrival later than the present marks nothing.
 */
const DAY = '06/14/24';
type Store = Awaited<ReturnType<typeof charting>>;
const call = ({dispatch}: Store, point: 'AT_PATIENT' | 'ON_SCENE', time: string) => {
  dispatch({type: `times/SET_${point}_TIME`, time});
  dispatch({type: `times/SET_${point}_DATE`, date: DAY});
};
const refusal = (name: string) => `PTA entries cannot be selected after the ${name} time of the chart ${DAY} 10:00:00`;

test.each([
  ['before arrival it is marked by itself', 'AT_PATIENT', '09:59:00', false, true, ''],
  ['and stays marked', 'AT_PATIENT', '09:59:00', 'unmark', true, ''],
  ['at arrival it is not', 'AT_PATIENT', '10:00:00', false, false, ''],
  ['but can be', 'AT_PATIENT', '10:00:00', true, true, ''],
  ['seconds count only where they show', 'AT_PATIENT', '10:00:59', true, true, ''],
  ['after arrival it cannot', 'AT_PATIENT', '10:01:00', true, false, refusal('At Patient')],
  ['the scene stands for a patient not reached yet', 'ON_SCENE', '10:01:00', true, false, refusal('On Scene')],
  ['half a time says nothing', 'AT_PATIENT', '09:', false, false, ''],
] as const)('%s', async (_, point, time, mark, pta, message) => {
  const store = await charting();
  store.dispatch(procedure.do.SET_NEMSIS_CODE_OPTIONS([{id: 1, name: null, procedure: 'Cardiac', code: '1'}]));
  call(store, point, '10:00:00');
  for (const {SET_DATE, SET_TIME, SET_PTA} of [vitals.do, cardiac.do]) {
    store.dispatch(SET_DATE(DAY));
    store.dispatch(SET_TIME(time));
    // With 'unmark' the mark is taken off by SET_PTA(false), and the rule sets it again because
    // 09:59 still lies before 10:00. With false no setter is sent, so the outcome comes from date
    // and time alone.
    if (mark) store.dispatch(SET_PTA(mark !== 'unmark'));
  }
  expect(store.getState()).toMatchObject({vitals: {pta}, cardiac: {pta}, alert: {message}});
});

test('shown seconds count', async () => {
  const store = await charting();
  store.dispatch(configurations.do.SET_SERVICE_CONFIG({DISPLAY_SECONDS: 1}));
  call(store, 'AT_PATIENT', '10:00:30');
  store.dispatch(vitals.do.SET_DATE(DAY));
  // One second before arrival. Counted in minutes both would be 10:00, and the entry would stay
  // unmarked.
  store.dispatch(vitals.do.SET_TIME('10:00:29'));
  expect(store.getState().vitals.pta).toBe(true);
});

test('a time on its way marks nothing: only the whole one says when it was', async () => {
  const store = await charting();
  store.dispatch(configurations.do.SET_SERVICE_CONFIG({DISPLAY_SECONDS: 1}));
  call(store, 'AT_PATIENT', '10:00:15');
  store.dispatch(vitals.do.SET_DATE(DAY));
  // Read as a whole time, "10:00" would lie before 10:00:15 and set the mark. The rule keeps a
  // mark once it is set, so "10:00:30" would then be refused with an alert that the crew did
  // nothing to cause.
  for (const time of ['1', '10:', '10:0', '10:00', '10:00:3', '10:00:30']) store.dispatch(vitals.do.SET_TIME(time));
  expect(store.getState()).toMatchObject({vitals: {pta: false}, alert: {message: ''}});
});

test('an entry that is opened again keeps its mark, whatever the call times say now', async () => {
  const store = await charting();
  const {dispatch, getState, pcrId} = store;
  dispatch(vitals.do.SET_DATE(DAY));
  dispatch(vitals.do.SET_TIME('09:00:00'));
  dispatch(vitals.do.VITALS_ACTION_SAVE());
  dispatch(vitals.do.RESET_PATIENT_VITALS_STATE());
  await saved();
  call(store, 'AT_PATIENT', '10:00:00');
  await saved();
  // Taken once the arrival is stored, so that a difference later on can only come from opening the
  // entry.
  const before = await storedPatient(pcrId);
  const payload = getState().timeline.items.find(({event}) => event === 'Vitals');
  if (!payload) throw new Error('no item');
  dispatch(timeline.do.SET_VITAL_ITEM({payload}));
  await saved();
  expect(getState().vitals).toMatchObject({key: payload.key, pta: false, time: '09:00:00'});
  expect(await storedPatient(pcrId)).toEqual(before);
});

test.each([
  ['the hour that comes twice when clocks are set back', '2027-11-07T06:10:00Z', '01:50:00', '01:10:00'],
  ['a time zone further west', '2027-07-07T05:10:00Z', '01:50:00', '01:10:00'],
])('what the crew does after arrival is not marked in %s', async (_, now, arrived, done) => {
  const {TZ} = process.env;
  process.env.TZ = 'America/New_York';
  // Only Date stands still; the timers that the store may wait for go on.
  vi.useFakeTimers({now: new Date(now), toFake: ['Date']});
  const {dispatch, getState} = await charting();
  const date = formatShortDate(new Date());
  dispatch({type: 'times/SET_AT_PATIENT_TIME', time: arrived});
  dispatch({type: 'times/SET_AT_PATIENT_DATE', date});
  dispatch(cardiac.do.SET_TIME(done));
  dispatch(cardiac.do.SET_DATE(date));
  const {pta} = getState().cardiac;
  vi.useRealTimers();
  process.env.TZ = TZ ?? '';
  // The environment holds text only, so a variable that was not set has to be deleted.
  if (TZ === undefined) delete process.env.TZ;
  expect(pta).toBe(false);
});
