/*
 * Checks how whole sections of a chart are read back and how a change from outside, such as an
 * import, mixes with typing. The tests start an import with `changeFromOutside`, type before,
 * during or after it, and look at both state and store. What is typed later must win over the
 * import, and fields that only one side touched must keep their value.
 */
import {expect, test, vi} from 'vitest';
import {crewAtWork} from '../../../test/crew';
import {rule} from '../../../test/rules';
import {history, situation} from '../../assessment/ccHpi';
import {disposition} from '../../dispatch/disposition';
import {ServiceDatabase} from '../../platform/database';
import type {PcrDocument} from '../../platform/pcrStore';
import {indexRulesByAction} from '../../reference/optionLoaders';
import {options} from '../../reference/options';
import {changeFromOutside} from './outside';
import {closeChart, createChart} from './pcrDocument';

const alcohol = {id: 2, name: 'Yes'};
const seen = {id: 3, name: 'Screened'};

test('what a stored chart leaves out or holds in another shape counts as missing', async () => {
  const {state, rewrite, reopen} = await crewAtWork();
  // One usable field among a null, an object in `address` and several that are absent: only the
  // name may survive, and the rest comes from the initial state.
  const destination = {name: 'Clinic', zip: null, address: {street: 'Alder'}};
  // A text where a list is expected; it must be read as an empty list.
  await rewrite(report => ({...report, disposition: {destination}, history: {drugalcIndicators: 'None'}}));
  await reopen();
  expect(state().disposition.destination).toEqual({...disposition.initial.destination, name: 'Clinic'});
  expect(state().history.drugalcIndicators).toEqual([]);
});

const imported = (report: PcrDocument): PcrDocument => ({
  ...report,
  history: {...(report.history as object), drugalc: alcohol},
  situation: {...(report.situation as object), complaint: 'Chest pain'},
});

test('a change from outside is stored, shown and checked, and what is typed meanwhile is kept', async () => {
  const {app, put, state, pcrId, report, reopen} = await crewAtWork();
  // The rule reports an error as soon as `drugalc` has a value, which here is set only by the
  // import.
  const script = 'return data => data.history.drugalc ? [{errorMessage: "Drinks"}] : []';
  const applicationRules = [rule('drinks', script, {}, history.do.SET_DRUGS_AND_ALCOHOL.type)];
  put(options.do.SET_APPLICATION_RULES({applicationRules}));
  put(options.do.SET_INDEXED_APPLICATION_RULES({indexedApplicationRules: indexRulesByAction(applicationRules)}));
  put(disposition.do.SET_LOCATION('Demo General'));
  const done = changeFromOutside(app, 'importRecord', imported);
  // Gives up one microtask, so the import has begun before the next value is typed.
  await undefined;
  put(history.do.SET_DRUGS_AND_ALCOHOL_INDICATORS([seen]));
  expect(await done).toBe(true);
  const shown = {history: {drugalc: alcohol, drugalcIndicators: [seen]}, situation: {complaint: 'Chest pain'}};
  expect(state()).toMatchObject({...shown, home: {pcrId, pcr: {situation: {complaint: 'Chest pain'}}}});
  expect(await report()).toMatchObject(shown);
  // The rules are checked apart from the import, so their result may come after `done`.
  await vi.waitFor(() => expect(state().rules.xsdErrors).toMatchObject([{id: 'drinks'}]));
  // Clearing a value that was imported must last: neither this save nor reopening may bring the
  // import's value back.
  put(history.do.SET_DRUGS_AND_ALCOHOL(null));
  expect(await report()).toMatchObject({...shown, history: {drugalc: null, drugalcIndicators: [seen]}});
  await reopen();
  expect(state()).toMatchObject({...shown, history: {drugalc: null, drugalcIndicators: [seen]}});
});

test('a change from outside that fails is told and never made up for', async () => {
  const {app, put, state, report} = await crewAtWork();
  const before = await report();
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  // The failure is given back as false instead of being thrown.
  expect(await changeFromOutside(app, 'importRecord', imported)).toBe(false);
  full.mockRestore();
  expect(state().alert.message).toMatch(/stays as it was/);
  // This save takes along whatever still waits for the chart. That the history stays as before
  // shows that the failed import was not left waiting.
  put(situation.do.SET_CHIEF_COMPLAINT('Fever'));
  expect(await report()).toMatchObject({history: before?.history, situation: {complaint: 'Fever'}});
});

// Both ways of leaving are tried, as each takes the chart away while typed values may still be
// unsaved.
test.each([
  ['closed', closeChart],
  ['left for a new one', createChart],
])('what is typed during an import, and the import, stay in a chart that is %s at once', async (_, leave) => {
  const {app, put, report} = await crewAtWork();
  const done = changeFromOutside(app, 'importRecord', imported);
  await undefined;
  put(disposition.do.SET_LOCATION('Demo General'));
  put(situation.do.SET_SECONDARY_COMPLAINT('Nausea'));
  put(history.do.SET_DRUGS_AND_ALCOHOL_INDICATORS([seen]));
  await done;
  // Follows the import at once, without waiting for the typed values to be stored.
  leave(app);
  const typed = {
    situation: {secondaryComplaint: 'Nausea', complaint: 'Chest pain'},
    history: {drugalcIndicators: [seen], drugalc: alcohol},
  };
  expect(await report()).toMatchObject({...typed, disposition: {destination: {name: 'Demo General'}}});
});

test('what is typed after an import was begun stays, also while an earlier save still waits', async () => {
  const {app, put, report} = await crewAtWork();
  put(history.do.SET_DRUGS_AND_ALCOHOL(alcohol));
  put(situation.do.SET_SECONDARY_COMPLAINT('Nausea'));
  const done = changeFromOutside(app, 'importRecord', imported);
  // Typed without a pause after the import was started, so Fever must replace the imported Chest
  // pain, although the two saves before it may still be pending.
  put(situation.do.SET_CHIEF_COMPLAINT('Fever'));
  await done;
  expect((await report())?.situation).toMatchObject({complaint: 'Fever', secondaryComplaint: 'Nausea'});
});
