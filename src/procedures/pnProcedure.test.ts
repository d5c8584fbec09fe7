/*
 * Checks how procedures that were not done are offered and documented. The list's own loader
 * shapes raw documents into categories, and those same categories then feed the second test, where
 * reasons are chosen and the timeline and the stored patient are read.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import {listActions, optionLists, type PnProcedureOptionCategory} from '../reference/optionLists';
import {options} from '../reference/options';
import {chooseReason} from './pnProcedure';

/**
 * Both reasons have the same element, so only the id tells them apart.
 */
const reasons = [
  {id: 81, name: 'Refused', element: 'eProcedures.03'},
  {id: 82, name: 'Denied By Order', element: 'eProcedures.03'},
];
/**
 * ECMO is missing from the expected categories, and Rescue, which has no category, is expected
 * under Miscellaneous.
 */
const documents = [
  {id: 1, name: 'CPR', category: 'Cardiac'},
  {id: 2, name: 'ECMO', category: 'Critical Care'},
  {id: 3, name: 'Rescue', category: null},
  {id: 4, name: 'Pacing', category: 'Cardiac'},
];
const shape = listActions(optionLists).find(({name}) => name === 'SET_PN_PROCEDURE_OPTIONS')?.loader?.shape;
const categories = shape?.(documents, () => reasons) as readonly PnProcedureOptionCategory[];

test('procedures are offered by category, each with every reason', () => {
  expect(categories.map(({category, categoryOptions}) => [category, categoryOptions.map(({name}) => name)])).toEqual([
    ['Cardiac', ['CPR', 'Pacing']],
    ['Miscellaneous', ['Rescue']],
  ]);
  expect(categories[0]?.categoryOptions[1]?.options).toEqual(reasons);
  // Without any reasons there is nothing to choose, so no list is made.
  expect(shape?.(documents, () => [])).toBeUndefined();
});

test('a procedure that was not done has one reason; without it the procedure goes', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const app = {put: dispatch, state: getState};
  dispatch(options.do.SET_PN_PROCEDURE_OPTIONS(categories));
  const [cpr, pacing] = categories[0]?.categoryOptions ?? [];
  const [refused, denied] = reasons;
  if (!cpr || !pacing || !refused || !denied) throw new Error('no choices');
  const said = async () => {
    await saved();
    return getState().timeline.items[0]?.eventSubHeader;
  };
  chooseReason(app, cpr, refused);
  chooseReason(app, pacing, refused);
  // The second choice for CPR takes the place of the first, so CPR still stands before Pacing and
  // appears once.
  chooseReason(app, cpr, denied);
  expect(await said()).toBe('CPR: Denied By Order; Pacing: Refused');
  chooseReason(app, cpr, null);
  expect(await said()).toBe('Pacing: Refused');
  // Only Pacing is left, whose document has the id 4, with 81 for Refused.
  expect((await storedPatient(pcrId)).patientVitals_pertNegProcs).toMatchObject([
    {pertNegProcs: [{code: 81, element: 'eProcedures.03', procId: {id: 4}}]},
  ]);
});
