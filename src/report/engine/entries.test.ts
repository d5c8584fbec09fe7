/*
 * Drives chart entries through store actions and checks both the live state and the stored report.
 * Most tests open a chart with charting(), dispatch what the crew would enter, and wait for
 * saved() before reading storage, since saving runs asynchronously. They cover storing, reopening,
 * moving and deleting entries, with the timeline items and linked procedures that must follow. The
 * last one needs no chart and pins the shape of the call times record.
 */
import {expect, test, vi} from 'vitest';
import {charting, storedPatient as patient, saved, stored} from '../../../test/crew';
import {ServiceDatabase} from '../../platform/database';
import {cardiac} from '../../procedures/cardiac';
import {procedure} from '../../procedures/procedureOptions';
import {times} from '../times';
import {vitals} from '../vitals';
import {closeChart} from './pcrDocument';
import {timeline} from './timeline';

/**
 * Gives the time action first and the date action second; a test below relies on that order to
 * pick the time alone.
 */
const setTime = (type: string, time: string, date: string) => [
  {type: `times/SET_${type}_TIME`, time},
  {type: `times/SET_${type}_DATE`, date},
];

test('typing vitals and leaving at once stores the whole row once, with its timeline item', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const {key} = getState().vitals;
  // Each keystroke is followed by a save, yet the three partial values must end up as one row,
  // matched by its key.
  for (const typed of ['1', '12', '120']) {
    dispatch(vitals.do.SET_SYSTOLIC_BLOOD_PRESSURE(typed));
    dispatch(vitals.do.VITALS_ACTION_SAVE());
  }
  dispatch(vitals.do.SET_DIASTOLIC_BLOOD_PRESSURE('80'));
  dispatch(vitals.do.VITALS_ACTION_SAVE());
  // Resets the form before the saves have finished: the pending values must still reach storage,
  // and the form must then hold a new key so that the next row doesn't overwrite this one.
  dispatch(vitals.do.RESET_PATIENT_VITALS_STATE());
  await saved();
  const {patientVitals, timelineItems} = await patient(pcrId);
  // The expected 93 agrees with (120 + 2 × 80) / 3 = 93.3, rounded.
  expect(patientVitals).toEqual([expect.objectContaining({key, systolicBP: '120', diastolicBP: '80', mapVital: '93'})]);
  expect(timelineItems).toEqual([expect.objectContaining({key, event: 'Vitals', date: '1970-01-01T00:00:00.000Z'})]);
  expect(timelineItems?.[0]?.keyValues?.[1]).toEqual({key: 'BP', value: '120/80', columnSize: '1'});
  expect(getState().vitals.key).not.toBe(key);
  expect(getState().timeline.filteredItems).toHaveLength(1);
});

test('a cardiac entry gets its code, is opened again and deleted with its item', async () => {
  const {dispatch, getState, pcrId} = await charting();
  // The two rows differ in filter2: 200 joules matches the first exactly and gets code A, while
  // another value such as 150 falls to 'Any Value' and gets B.
  const rows = [
    {id: 1, name: null, procedure: 'Cardiac', action: 'Defibrillation', filter2: '200', code: 'A'},
    {id: 2, name: null, procedure: 'Cardiac', action: 'Defibrillation', filter2: 'Any Value', code: 'B'},
  ];
  dispatch(procedure.do.SET_NEMSIS_CODE_OPTIONS(rows));
  dispatch(cardiac.do.SET_ACTION({id: 'Defibrillation', name: 'Defibrillation'}));
  dispatch(cardiac.do.SET_JOULES('200'));
  dispatch(cardiac.do.SET_DATE_TIME({time: '10:05:00', date: '06/14/24'}));
  await saved();
  const [entry] = (await patient(pcrId)).cardiacStateList as [{key: string}];
  expect(entry).toMatchObject({joules: '200', nemsisCode: 'A', addToTimeline: false, cardiacDefaults: null});
  const item = getState().timeline.items[0];
  // The line breaks and the spaces after them are part of the expected text, so reformatting this
  // string breaks the test.
  expect(item?.eventSubHeader).toBe(
    'By , Action: Defibrillation, Joules: 200, \n      Defib Type: , \n      Type: , \n      \n      Success: Yes, Comments: .',
  );
  // The joules change and the form is reset straight after. Reopening through the item taken
  // before the change must still give 150 and code B, which shows that the entry is loaded from
  // its record and not from the old item.
  dispatch(cardiac.do.SET_JOULES('150'));
  dispatch(cardiac.do.RESET_STATE());
  if (!item) throw new Error('no item');
  dispatch(timeline.do.SET_CARDIAC_PROCEDURE_ITEM({payload: item}));
  await saved();
  expect(getState().cardiac).toMatchObject({key: entry.key, joules: '150', nemsisCode: 'B'});
  dispatch(timeline.do.DELETE_TIMELINE_ITEM({payload: item}));
  await saved();
  expect(await patient(pcrId)).toMatchObject({cardiacStateList: [], timelineItems: []});
});

test('call times stand on the timeline, a moved entry moves its record and is marked by the arrival', async () => {
  const {dispatch, getState, pcrId} = await charting();
  for (const action of setTime('AT_PATIENT', '10:00:00', '06/14/24')) dispatch(action);
  dispatch(vitals.do.SET_HEART_RATE('80'));
  dispatch(vitals.do.SET_TIME('10:30:00'));
  dispatch(vitals.do.SET_DATE('06/14/24'));
  dispatch(vitals.do.VITALS_ACTION_SAVE());
  await saved();
  const shown = () =>
    getState().timeline.filteredItems?.map(({event, labelHeader, labelHeaderFlag}) => [event, labelHeader, labelHeaderFlag]);
  expect(shown()).toEqual([
    ['At Patient', '10:00:00', undefined],
    ['Vitals', '10:30:00', ''],
  ]);
  const item = getState().timeline.items.find(({event}) => event === 'Vitals');
  if (!item) throw new Error('no item');
  // Months count from zero, so 5 is June. The item needs this date as well as the new label,
  // because moving copies the date it is given and sorts by it.
  const date = new Date(2024, 5, 14, 9, 59).toISOString();
  dispatch(timeline.do.SET_EDITED_ITEM({payload: {...item, labelHeader: '09:59:00', date}}));
  await saved();
  // 09:59 lies before the arrival at 10:00, so the row moves to the front and gets the mark, both
  // on the timeline and in its record.
  expect(shown()?.[0]).toEqual(['Vitals', '09:59:00', 'PTA']);
  expect((await patient(pcrId)).patientVitals?.[0]).toMatchObject({time: '09:59:00', pta: true});
  const arrival = getState().timeline.items.find(({event}) => event === 'At Patient');
  if (!arrival) throw new Error('no item');
  // The arrival stands for a call time, not for an entry in a list, so deleting it has to empty
  // the time and date fields in state and in the stored report.
  dispatch(timeline.do.DELETE_TIMELINE_ITEM({payload: arrival}));
  await saved();
  expect(getState().times).toMatchObject({atPatientTime: '', atPatientDate: '', standbyFlag: false});
  expect((await stored(pcrId))?.times).toEqual(getState().times);
});

test('a call time cleared while its first save is still being written stays cleared, also when the chart is closed at once', async () => {
  const {dispatch, getState, pcrId} = await charting();
  // The spy lets the real method run; it just shows when the first write has begun.
  const begun = vi.spyOn(ServiceDatabase.prototype, 'change');
  const [typed, cleared] = ['10:30:00', ''].map(time => setTime('EN_ROUTE', time, '')[0]);
  if (!typed || !cleared) throw new Error('no setters');
  dispatch(typed);
  // Yields one microtask at a time, so the clearing action lands after the write has started but
  // as early as possible. Waiting for saved() here would lose the overlap under test.
  while (!begun.mock.calls.length) await null;
  dispatch(cleared);
  closeChart({put: dispatch, state: getState});
  await saved();
  expect(await stored(pcrId)).toMatchObject({times: {enRouteTime: ''}});
});

test('a vitals row from the monitor takes its procedure along', async () => {
  const {dispatch, getState, pcrId} = await charting();
  dispatch(cardiac.do.SET_COMMENTS('shock'));
  await saved();
  const {key} = getState().cardiac;
  // The row points at the procedure through clientEventId, and vsAction names its kind; both are
  // needed for the link.
  dispatch(vitals.do.SET_STATE({clientEventId: key, vsAction: 'Cardiac', isEkgImport: 1, time: '11:00:00', date: '06/14/24'}));
  dispatch(vitals.do.SYNC_DATE_TIME());
  dispatch(vitals.do.VITALS_ACTION_SAVE());
  await saved();
  // The procedure takes over the row's time but keeps its own comments, so the change is merged
  // into the record and doesn't replace it.
  expect((await patient(pcrId)).cardiacStateList).toEqual([expect.objectContaining({key, time: '11:00:00', comments: 'shock'})]);
  expect(getState().vitals.showDateTimeToast).toBe(true);
  const row = getState().timeline.items.find(({event}) => event === 'Vitals');
  if (!row) throw new Error('no item');
  dispatch(timeline.do.SET_VITAL_ITEM({payload: row}));
  await saved();
  expect(getState().vitals).toMatchObject({time: '11:00:00', showDateTimeToast: false});
  dispatch(timeline.do.DELETE_TIMELINE_ITEM({payload: row}));
  await saved();
  // Deleting a linked row asks first, so both items are still there until the question is
  // answered.
  expect((await patient(pcrId)).timelineItems).toHaveLength(2);
  // The second button is Yes. Its handler dispatches the deletion again with the consent included,
  // which removes the row and its procedure together.
  getState().alert.buttons[1]?.handler?.();
  await saved();
  expect(await patient(pcrId)).toMatchObject({patientVitals: [], cardiacStateList: [], timelineItems: []});
});

test('the record of call times names every point as stored reports do', () => {
  const fields = Object.keys(times.initial);
  // Count and order are both pinned: slice(17, 20) takes the fields at positions 17, 18 and 19, so
  // adding or reordering fields makes this fail.
  expect(fields).toHaveLength(57);
  expect(fields.slice(17, 20)).toEqual(['cancelledFlag', 'firstResponderFlag', 'onsetTime']);
  expect([...times.effects.keys()]).toContain('times/ADD_FIRST_RESPONDER_DATETIME');
});
