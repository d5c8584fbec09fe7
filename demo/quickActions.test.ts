/*
 * Dispatches the selection of each quick button in the demo table on one chart, waits for the save
 * and checks the stored patient, so the saved result counts and not the state in memory.
 */
import {expect, test} from 'vitest';
import {quickActions} from '../src/procedures/quickActions/quickActions';
import {ENTRY_KINDS, type Entry} from '../src/reference/entryKinds';
import {charting, saved, storedPatient} from '../test/crew';
import {demo, serviceWith} from '../test/service';

test('each quick action documents what it names, and a tourniquet is no dressing', async () => {
  const {dispatch, pcrId} = await charting(await serviceWith(demo));
  for (const {id} of demo.tb_mdc_quick_buttons as readonly {readonly id: number}[])
    dispatch(quickActions.do.SET_SELECTED_QUICK_ACTION_BUTTON_ID({payload: String(id)}));
  await saved();
  const patient = await storedPatient(pcrId);
  // A list that the patient lacks counts as empty, so a missing entry shows as a wrong length
  // below.
  const entries = ENTRY_KINDS.flatMap(({list}) => (patient[list] ?? []) as readonly Entry[]);
  expect(entries).toHaveLength(demo.tb_mdc_quick_buttons?.length ?? 0);
  // What the lists lack would be said in words.
  expect(new Set(entries.map(({comments}) => comments))).toEqual(new Set(['', 'Pulse and rhythm check']));
  expect(patient.woundCareStateList).toMatchObject([{nemsisCode: '20655006'}, {nemsisCode: '182531007'}]);
});
