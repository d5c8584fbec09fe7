/*
 * Takes charts through creation, typing, closing, listing and deletion, and compares the state
 * with what is in storage. Actions only start the work, so each test waits for `saved()` before it
 * reads a stored report. Several tests leave out that wait between two actions on purpose, because
 * the order of overlapping saves is what they check.
 */
import {expect, test, vi} from 'vitest';
import {charting, SERVICE, saved, signedIn, stored} from '../../test/crew';
import {rules} from '../fieldrules/rules';
import {ServiceDatabase} from '../platform/database';
import {localItem} from '../platform/localItem';
import {PcrStore} from '../platform/pcrStore';
import {crew, newCrewMember} from './crew';
import {home} from './home';
import {createChart} from './pcrDocument';

/**
 * The id is what tells the saves apart: the crew found in storage shows which change was written
 * last.
 */
const member = (id: number) => ({...newCrewMember(), userId: {id, name: `Medic ${id}`}});
/**
 * The stored crew names each member under `user`, while the state uses `userId`, hence the cast.
 */
const crewOf = async (pcrId: string | null) =>
  ((await stored(pcrId)) as never as {crew: {user: {id: number}}[]}).crew.map(({user}) => user.id);

test('a chart is created, listed newest first, closed and deleted for good', async () => {
  const {dispatch, getState, pcrId} = await charting();
  expect(getState().home.upgradeStatus).toBe('COMPLETE');
  expect(await stored(pcrId)).toMatchObject({
    pcrId,
    createdBy: '1001',
    serviceId: SERVICE,
    status: 'Incomplete',
    version: '11.0',
    unit: '',
  });
  // This action is also what Close does: it stores the rule errors and then resets the open
  // report.
  dispatch(rules.do.SAVE_RULE_ERRORS());
  await saved();
  expect(getState().home).toMatchObject({pcrId: '', pcr: null, isLoading: false});
  createChart({put: dispatch, state: getState});
  dispatch(home.do.GET_ALL_PCR_DOCS());
  await saved();
  expect(getState().home.filteredPCRDocs.map(report => report.pcrId)).toEqual([getState().home.pcrId, pcrId]);
  // Deletes the first chart while the second is open, so the crew change that follows must still
  // reach the second.
  dispatch(home.do.DELETE_PCR({pcrId}));
  dispatch(crew.do.SET_CREW_LIST([member(3)]));
  await saved();
  expect(await stored(pcrId)).toBeUndefined();
  expect(await crewOf(getState().home.pcrId)).toEqual([3]);
});

test('what is typed while a chart is being created belongs to it', async () => {
  const {dispatch, getState} = signedIn();
  createChart({put: dispatch, state: getState});
  // Sent without waiting, so the crew changes before the report is in storage.
  dispatch(crew.do.SET_CREW_LIST([member(5)]));
  await saved();
  expect(await crewOf(getState().home.pcrId)).toEqual([5]);
});

test('Close right after typing stores the last change, in its own report', async () => {
  const {dispatch, getState, pcrId} = await charting();
  for (const id of [1, 2, 3]) dispatch(crew.do.SET_CREW_LIST([member(id)]));
  dispatch(rules.do.SAVE_RULE_ERRORS());
  // Comes after Close, so the closing report must not take it: its crew stays at member 3.
  dispatch(crew.do.SET_CREW_LIST([member(4)]));
  createChart({put: dispatch, state: getState});
  await saved();
  expect(await crewOf(pcrId)).toEqual([3]);
});

test('two tabs lose nothing, and a deleted report is never written back', async () => {
  const {dispatch, pcrId} = await charting();
  const otherTab = new PcrStore(SERVICE);
  dispatch(crew.do.SET_CREW_LIST([member(1)]));
  // Both tabs write at the same time to different parts of the report. Writing back a whole copy
  // read earlier would lose one of the two changes.
  await Promise.all([saved(), otherTab.changePCR(pcrId, report => ({...report, times: {onsetTime: '10:30:00'}}))]);
  expect(await stored(pcrId)).toMatchObject({times: {onsetTime: '10:30:00'}, crew: [{user: {id: 1}}]});
  await otherTab.deletePcrDoc(pcrId);
  // The chart is still open in this tab, so this save runs into a report that is gone and must not
  // create it again.
  dispatch(crew.do.SET_CREW_LIST([member(2)]));
  await saved();
  expect(await stored(pcrId)).toBeUndefined();
});

test('a failed save is told once, and Close asks before it leaves without it', async () => {
  const {dispatch, getState, pcrId} = await charting();
  // Replaced on the prototype, so database objects made later fail as well.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  dispatch(crew.do.SET_CREW_LIST([member(1)]));
  await saved();
  expect(getState().alert).toMatchObject({showAlert: true, header: 'Not saved'});
  dispatch(rules.do.SAVE_RULE_ERRORS());
  await saved();
  // Close has retried the failed save, which failed again, so the report stays open until the crew
  // answers.
  expect(getState().home.pcrId).toBe(pcrId);
  expect(getState().alert.buttons.map(({text}) => text)).toEqual(['Stay', 'Leave without them']);
  full.mockRestore();
  // With storage working again, the same action retries the kept change, writes member 1 and
  // leaves without asking.
  dispatch(rules.do.SAVE_RULE_ERRORS());
  await saved();
  expect(await crewOf(pcrId)).toEqual([1]);
  expect(getState().home.pcrId).toBe('');
});

test('a chart that cannot be created asks for a fresh sign-in and stores nothing', async () => {
  // Makes `createPCR` throw before it reaches the store, which is why the list of reports is empty
  // at the end.
  localItem('FORCE_CREATE_ERROR').write('1');
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const {getState} = await charting();
  expect(getState().apiErrorHandler.error?.callback).toBe('logout');
  expect(await new PcrStore(SERVICE).getPCRDocsPerUser('1001')).toEqual([]);
});

test('one unreadable report is skipped, never deleted', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const database = new ServiceDatabase(SERVICE);
  // Cut-off JSON under the same user, so that listing this user's reports comes across it.
  await database.add({pcrId: '1', createdBy: '1001', createDateTime: 1, data: '{"patient'}, 'pcrDocs');
  dispatch(home.do.GET_ALL_PCR_DOCS());
  await saved();
  expect(getState().home.pcrDocs.map(report => report.pcrId)).toEqual([pcrId]);
  expect(await database.getCount('pcrDocs')).toBe(2);
});
