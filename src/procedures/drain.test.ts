/*
 * Checks which fields the drain form shows for each action, and that `field2` follows the detail
 * belonging to the chosen action. Both work on a signed-in store without a chart, reading the
 * form's grid against the current state.
 */
import {expect, test} from 'vitest';
import {signedIn} from '../../test/crew';
import {drain, drainProcedure} from './drain';

const SIZE = ['size', 'sizeUnit'];
const option = (name: string) => ({id: name, name});

test.each([
  [null, []],
  ['Ileostomy', []],
  ['Chest Tube', ['procedure', ...SIZE, 'chestSuction', 'side', 'depth']],
  ['NG Tube', [...SIZE, 'drainSuction', 'side']],
  ['OG Tube', [...SIZE, 'drainSuction']],
  ['Foley', [...SIZE, 'foleyColor']],
  ['Ventriculostomy', [...SIZE, 'csfColor']],
  ['PEG Tube', SIZE],
])('%s asks for its own details', (action, asked) => {
  const {dispatch, getState} = signedIn();
  dispatch(drain.do.SET_ACTION(action ? option(action) : null));
  // A field without `show` is always asked for, hence the `true`; only the action itself is such a
  // field.
  const shown = drainProcedure.grid.flat().filter(({show}) => show?.(getState().drain, getState()) ?? true);
  expect(shown.map(({field}) => field)).toEqual(['action', ...asked]);
});

test('the detail of the action is also kept in lower case, until another action is chosen', () => {
  const {dispatch, getState} = signedIn();
  const chooseAction = drainProcedure.grid.flat()[0]?.change;
  dispatch(drain.do.SET_ACTION(option('Chest Tube')));
  dispatch(drain.do.SET_DRAINSUCTION(option('Low')));
  // A chest tube's detail is its chest suction, so an answer for drain suction leaves `field2`
  // null.
  expect(getState().drain.field2).toBeNull();
  dispatch(drain.do.SET_CHESTSUCTION(option('Water Seal')));
  expect(getState().drain.field2).toEqual({id: 'Water Seal', name: 'water seal'});
  for (const action of chooseAction?.(option('Foley') as never, getState().drain, getState()) ?? []) dispatch(action);
  expect(getState().drain).toMatchObject({action: option('Foley'), chestSuction: null, field2: null});
});
