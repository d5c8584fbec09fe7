/*
 * Checks how a ventilator entry finds the one before it, shows that entry's settings and copies
 * them. The search is tested as a plain function; the rest goes through a store, with procedures
 * begun and left as a crew would do it.
 */
import {expect, test} from 'vitest';
import {charting, saved} from '../../test/crew';
import type {Action} from '../platform/slice';
import {configurations} from '../reference/configurations';
import {beginProcedure, leaveProcedure, type Procedure} from './procedure';
import {copyPrevious, previousEntry, previousValue, settings, ventilator, ventilatorProcedure} from './ventilator';

/**
 * Without a time the date is empty too, since '' && … gives ''. Such an entry can't be placed in
 * time.
 */
const at = (key: string, time = '') => ({key, time, date: time && '06/14/26'});
const ten = at('10', '10:00:00');
const eleven = at('11', '11:00');
const undated = at('undated');
// The lists are out of order on purpose, and the times come with and without seconds. In time the
// first list reads undated, ten, eleven, so the entry before 10 is the undated one.
test.each([
  ['the one before in time', [eleven, undated, ten], '11', ten],
  ['one without a date before the first that has one', [eleven, undated, ten], '10', undated],
  ['the newest for an entry without a date', [eleven, undated, ten], 'undated', eleven],
  ['the newest for an entry that is not stored', [eleven, ten], 'new', eleven],
  ['none for the first', [eleven, ten], '10', undefined],
  ['none where there are no others', [], 'new', undefined],
])('the entry before: %s', (_, entries, key, previous) => expect(previousEntry(entries, key)).toBe(previous));

test('a change shows what was set before, and takes it over', async () => {
  const {dispatch, getState} = await charting();
  const app = {put: dispatch, state: getState};
  const kind = ventilatorProcedure as unknown as Procedure;
  const shown = () => {
    const previous = getState().options.ventilatorOptions.previousVentilatorState;
    // filter keeps the order of settings, so the values come as tidal volume, FiO2, air
    // temperature and hertz, whatever the order of the names here.
    const picked = settings.filter(({field}) => ['tidalVolume', 'fiO2', 'airTemperature', 'hertz'].includes(field));
    return picked.map(setting => previousValue(setting, previous));
  };
  // SET_ACTION is one of the actions that make the watcher look up the previous entry. The lookup
  // is asynchronous, hence the wait.
  const change = async () => {
    beginProcedure(app, kind);
    dispatch(ventilator.do.SET_ACTION({id: 2, name: 'Change Settings'}));
    await saved();
  };
  await change();
  expect(shown()).toEqual(['N/A', 'N/A', 'N/A', 'N/A']);
  for (const action of [
    ventilator.do.SET_TIDAL_VOLUME('450'),
    ventilator.do.SET_FIO2('40'),
    ventilator.do.SET_AIR_TEMPERATURE('21'),
    ventilator.do.SET_AIR_TEMPERATURE_UNIT(false),
    ventilator.do.SET_MODE({id: 1, name: 'SIMV'}),
  ])
    dispatch(action);
  leaveProcedure(app, kind);
  await change();
  // FiO2 has no fixed unit, which leaves the space after 40. Hertz was never entered and stays
  // N/A, and false chose Celsius.
  expect(shown()).toEqual(['450 mL', '40 ', '21 C', 'N/A']);
  copyPrevious(app);
  // The action is still the new entry's own, because copying writes modes, settings and the
  // temperature unit but not the action.
  expect(getState().ventilator).toMatchObject({tidalVolume: '450', airTemperatureUnit: {id: 'c'}, mode: {name: 'SIMV'}, action: {id: 2}});
});

test("an entry that has no unit yet, as a quick action leaves it, is opened with the service's", async () => {
  const {dispatch, getState} = await charting();
  const app = {put: dispatch, state: getState};
  const kind = ventilatorProcedure as unknown as Procedure;
  dispatch(configurations.do.SET_SERVICE_CONFIG({...getState().configurations.serviceConfig, DEFAULT_TEMP_MEASUREMENT: 'c'}));
  // Stores an entry with FiO2 alone, so it has no temperature unit.
  dispatch(ventilator.do.SET_FIO2('40'));
  await saved();
  dispatch(ventilator.do.RESET_STATE());
  const [item] = getState().timeline.items;
  // Opens the stored entry again through the action that its timeline row names, after the reset
  // has emptied the slice.
  dispatch({type: item?.rowActionType, payload: item} as Action);
  await saved();
  dispatch(ventilator.do.SET_AIR_TEMPERATURE('37'));
  expect(getState().ventilator).toMatchObject({fiO2: '40', airTemperature: '37', airTemperatureUnit: {id: 'c'}});
  leaveProcedure(app, kind);
  // There are no settings to copy, and no unit.
  beginProcedure(app, kind);
  copyPrevious(app);
  dispatch(ventilator.do.SET_AIR_TEMPERATURE('37'));
  expect(getState().ventilator).toMatchObject({airTemperature: '37', airTemperatureUnit: {id: 'c'}});
});
