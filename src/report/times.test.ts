/*
 * Sets single dates and times and checks what reaches the timeline, the stored report and the rows
 * of the form.
 */
import {expect, test} from 'vitest';
import {charting, saved, stored} from '../../test/crew';
import {configurations} from '../reference/configurations';
import {patientOf} from './engine/patient';
import {timesFields} from './timesFields';

/**
 * The setter's ending picks the payload's field: STANDBY_TIME with '14:00:00' gives `time:
 * '14:00:00'`, and a name ending in DATE gives `date`.
 */
const set = (setter: string, value: string) => ({type: `times/SET_${setter}`, [setter.endsWith('TIME') ? 'time' : 'date']: value});

test('each point with a time or a date stands on the timeline, and goes when both are emptied', async () => {
  const {dispatch, getState, pcrId} = await charting();
  dispatch(set('TRANSFER_CARE_EMS_DATE', '06/14/26'));
  dispatch(set('TRANSFER_CARE_DESTINATION_TIME', '14:30:00'));
  dispatch(set('STANDBY_TIME', '14:00:00'));
  await saved();
  const shown = () => getState().timeline.items.map(({event, date}) => [event, date]);
  // A time without a date counts as 1 January 1970 and so sorts first; a date without a time
  // counts as midnight. The standby time gets no event.
  expect(shown()).toEqual([
    ['Transfer Care Destination', new Date(1970, 0, 1, 14, 30).toISOString()],
    ['Transfer Care EMS', new Date(2026, 5, 14).toISOString()],
  ]);
  // This point had only a date, so emptying it removes the event.
  dispatch(set('TRANSFER_CARE_EMS_DATE', ''));
  await saved();
  const report = await stored(pcrId);
  expect(patientOf(report ?? expect.fail('no report')).timelineItems).toEqual(getState().timeline.items);
  expect(shown()).toHaveLength(1);
});

test('a time typed and cleared again stays cleared', async () => {
  const {dispatch, getState, pcrId} = await charting();
  dispatch(set('ON_SCENE_TIME', '14:12:00'));
  dispatch(set('STAGING_TIME', '14:10:00'));
  await saved();
  // The field is empty again, as in a new report. A save that compared it only with the report as
  // opened would see no change and leave 14:10:00 stored.
  dispatch(set('STAGING_TIME', ''));
  await saved();
  expect((await stored(pcrId))?.times).toMatchObject({onSceneTime: '14:12:00', stagingTime: ''});
  expect(getState().timeline.items.map(({event}) => event)).toEqual(['On Scene']);
});

test('a service can hide the first responder, but not one who is documented', async () => {
  const {dispatch, getState} = await charting();
  const rows = () => timesFields.flat().filter(({show}) => show?.(getState().times, getState())).length;
  expect(rows()).toBe(18);
  dispatch(configurations.do.SET_COMMAND_FACILITY_CONFIG({...getState().configurations.commandFacilityConfig, PR_DT_FRESP: 2}));
  expect(rows()).toBe(17);
  // The setting still hides the row, but a documented time brings it back.
  dispatch(set('FIRST_RESPONDER_TIME', '14:05:00'));
  expect(rows()).toBe(18);
});
