/*
 * Tests what the kinds of procedure have in common: when an entry is stored, when preset answers
 * apply, and how its code is found. The first tests take a page through beginProcedure, setters
 * and leaveProcedure on a fresh chart and then look at the stored lists. The later ones call the
 * code lookup directly on a small table of rows, apart from one that stores an entry while that
 * table is broken.
 */
import {expect, test} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import type {Creator} from '../platform/slice';
import {closeChart} from '../report/engine/pcrDocument';
import {cardiac} from './cardiac';
import {procedures} from './kinds';
import {findNemsisCodeCandidates, lookupNemsisCode, type NemsisCodeOption} from './nemsisCode';
import {beginProcedure, leaveProcedure} from './procedure';
import {procedure} from './procedureOptions';

const [cardiacProcedure, extricationProcedure] = ['Cardiac', 'Extrication'].map(type => procedures.find(({kind}) => kind.type === type));
// Stops at once if a kind was renamed, and lets the compiler treat both as present in the tests
// below.
if (!cardiacProcedure || !extricationProcedure) throw new Error('no kinds');
// Runs once for each kind that has a remark, so a newly added kind is covered without a change
// here.
test.each(procedures.filter(({setters}) => setters.SET_COMMENTS).map(row => [row.title, row] as const))(
  '%s: a remark is stored at once, beside another entry too; an untouched page and a remark taken back leave nothing',
  async (_, row) => {
    const {dispatch, getState, pcrId} = await charting();
    const app = {put: dispatch, state: getState};
    // Whoever stores an entry finds its code; that alone is none.
    dispatch(procedure.do.SET_NEMSIS_CODE_OPTIONS([code('any', {procedure: row.kind.type, action: null})]));
    const remark = row.setters.SET_COMMENTS as unknown as Creator<[comments: string]>;
    const comments = async () =>
      ((await storedPatient(pcrId))[row.kind.list] as {comments: string}[] | undefined)?.map(entry => entry.comments);
    beginProcedure(app, row);
    // Beginning and leaving without typing must leave no list behind at all, not even an empty
    // one.
    leaveProcedure(app, row);
    await saved();
    expect(await comments()).toBeUndefined();
    // The page is not left between the two remarks, so beginning again has to be enough to start a
    // second entry without overwriting the first.
    for (const typed of ['first', 'second']) {
      beginProcedure(app, row);
      dispatch(remark(typed));
      await saved();
    }
    expect(await comments()).toEqual(['first', 'second']);
    beginProcedure(app, row);
    // The third remark makes a third timeline item. Emptying it takes that entry away again and
    // leaves the other two untouched.
    for (const typed of ['third', '']) {
      dispatch(remark(typed));
      await saved();
      expect(getState().timeline.items).toHaveLength(typed ? 3 : 2);
    }
    expect(await comments()).toEqual(['first', 'second']);
  },
);

test('a remark is stored too when the report is closed from its page, before that is left', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const app = {put: dispatch, state: getState};
  for (const remark of ['first', 'second']) {
    beginProcedure(app, cardiacProcedure);
    dispatch(cardiac.do.SET_COMMENTS(remark));
  }
  // Nothing has been awaited so far, so the second remark may still be on its way when the chart
  // closes. Leaving the page afterwards must not store it again, as the comparison below also
  // fixes the number of entries.
  closeChart(app);
  leaveProcedure(app, cardiacProcedure);
  await saved();
  expect((await storedPatient(pcrId)).cardiacStateList).toMatchObject([{comments: 'first'}, {comments: 'second'}]);
});

// Beginning sets the flag according to the kind, and leaving clears it, so that it does not carry
// over to the next page.
test("only a new entry gets the service's usual answers", async () => {
  const {dispatch, getState} = await charting();
  const app = {put: dispatch, state: getState};
  beginProcedure(app, extricationProcedure);
  expect(getState().procedure.isFirstVisit).toBe(false);
  beginProcedure(app, cardiacProcedure);
  expect(getState().procedure.isFirstVisit).toBe(true);
  leaveProcedure(app, cardiacProcedure);
  expect(getState().procedure.isFirstVisit).toBe(false);
});

test('the first digit typed takes the place of the one attempt that an entry begins with, but of no typed number', async () => {
  const {dispatch, getState} = await charting();
  const airway = procedures.find(({kind}) => kind.type === 'Airway');
  const attempts = airway?.setters.SET_ATTEMPTS as unknown as Creator<[string]>;
  // The value still counts as the preset one here. Once '2' is typed it no longer does, and a
  // further digit would not replace it.
  expect(airway?.form.holdsUsual?.(getState(), 'attempts')).toBe(true);
  dispatch(attempts('2'));
  expect(airway?.form.holdsUsual?.(getState(), 'attempts')).toBe(false);
});

test('another cardiac action empties what belonged to the last one', async () => {
  const {dispatch, getState} = await charting();
  const field = cardiacProcedure.grid.flat().find(({field}) => (field as string) === 'action');
  dispatch(cardiac.do.SET_JOULES('200'));
  // The field's change returns a list of actions, of which some empty the answers of the former
  // action. Dispatching all of them is what clears the joules.
  for (const action of field?.change?.({id: 'Cardioversion', name: 'Cardioversion'} as never, getState().cardiac, getState()) ?? [])
    dispatch(action);
  expect(getState().cardiac).toMatchObject({action: {id: 'Cardioversion'}, joules: ''});
  // A field without a show condition counts as shown.
  const shown = cardiacProcedure.grid.flat().filter(({show}) => show?.(getState().cardiac, getState()) ?? true);
  expect(shown.map(({testId}) => testId)).toEqual(['action', 'joules', 'type']);
});

/**
 * The filters are spread last, so they can replace the procedure and the action as well. The tests
 * above may use this constant although it is defined here, because their bodies run only after the
 * module has loaded.
 */
const code = (code: string | null, filters: Partial<NemsisCodeOption>): NemsisCodeOption => ({
  id: code,
  name: null,
  procedure: 'Cardiac',
  action: 'Defibrillation',
  code,
  ...filters,
});
/**
 * The first two rows both fit 200 joules once any value is allowed, so they show that an exact fit
 * is tried first. The twins differ in nothing but their code.
 */
const rows = [
  code('exact', {filter2: '200', filter3: '1'}),
  code('any', {filter2: 'Any Value', filter3: '1'}),
  code('list', {action: 'Pacing', filter1: '150,200, 250'}),
  code('twin A', {action: 'Twin'}),
  code('twin B', {action: 'Twin'}),
  code(null, {action: 'Null'}),
  code('other kind', {procedure: 'Airway'}),
];
// The details stand for action, filter1, filter2 and filter3 in turn. With '150' as filter2 the
// exact pass finds nothing, and the second pass accepts 'Any Value'. The list '150,200, 250'
// splits into '150', '200' and ' 250', so '200' fits and '250' does not. The '4' meets no
// condition, as filter1 is empty in those rows.
test.each([
  ['the row that fits exactly', ['Defibrillation', '4', '200', '1'], 'exact'],
  ['else one that takes any value', ['Defibrillation', '4', '150', '1'], 'any'],
  ['one of several values', ['Pacing', '200'], 'list'],
  ['blanks count', ['Pacing', '250'], undefined],
  ['none of two that fit', ['Twin'], undefined],
  ['a row without a code', ['Null'], undefined],
  ['nothing without an action', [null], undefined],
])('the code of what was done: %s', (_, done, found) => expect(lookupNemsisCode(rows, 'Cardiac', done)).toBe(found));
// The number 200 is not strictly equal to '200', and fits only because it is turned into text
// before it is split.
test('a number in the table counts as its text', () =>
  expect(lookupNemsisCode([code('number', {filter2: 200 as never})], 'Cardiac', ['Defibrillation', '4', '200'])).toBe('number'));
test('an entry is stored whatever becomes of the search for its code', async () => {
  const {dispatch, pcrId} = await charting();
  // Reading the procedure of a null row throws, so the search fails before it reaches the good
  // rows. The entry must be stored regardless, with null as its code.
  dispatch(procedure.do.SET_NEMSIS_CODE_OPTIONS([null as never, ...rows]));
  dispatch(cardiac.do.SET_ACTION({id: 'CPR', name: 'CPR'}));
  await saved();
  expect((await storedPatient(pcrId)).cardiacStateList).toMatchObject([{action: {id: 'CPR'}, nemsisCode: null}]);
});
// The counterpart of the case above: ' 250' with its blank is exactly one of the split values.
test('a blank before a listed value belongs to it', () =>
  expect(findNemsisCodeCandidates(rows, 'Cardiac', ['Pacing', ' 250'])).toHaveLength(1));
