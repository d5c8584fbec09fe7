/*
 * Takes charts through creating, closing, opening, upgrading and deleting, on a working device and
 * on one that fails. A test acts as the crew does, by calling the chart functions or dispatching
 * actions, and then awaits saved() before it compares the state with the reports in the database.
 * Some steps follow each other without that wait on purpose, because the order in which
 * overlapping jobs end is what they test. Failures come from spies on prototypes or globals, which
 * later tests would share, so they are restored once the failing part is over.
 */
import {expect, test, vi} from 'vitest';
import {charting, SERVICE, saved, signedIn, stored} from '../../../test/crew';
import {rules} from '../../fieldrules/rules';
import {patientDemographics} from '../../patient/patientDemographics';
import {ServiceDatabase} from '../../platform/database';
import {alert} from '../../platform/failures';
import {guard, leaveBy, reasonToStay} from '../../platform/guards';
import {localItem} from '../../platform/localItem';
import {type PcrDocument, PcrStore} from '../../platform/pcrStore';
import type {App} from '../../platform/store';
import {configurations} from '../../reference/configurations';
import {options} from '../../reference/options';
import {crew, newCrewMember} from '../crew';
import {vitals} from '../vitals';
import {home} from './home';
import {closeChart, createChart, giveUpChart, openChart} from './pcrDocument';

type Store = ReturnType<typeof signedIn>;
/**
 * The chart functions take put and state instead of a store, so this passes on the two functions
 * of the same store.
 */
const appOf = (store: Pick<Store, 'dispatch' | 'getState'>): App => ({put: store.dispatch, state: store.getState});
const database = new ServiceDatabase(SERVICE);
/**
 * Gives the text as it is stored, not the parsed report, so that a test can show that not a byte
 * was rewritten. Undefined when the report is gone.
 */
const textOf = async (pcrId: string) => (await database.get<{data: string}>(pcrId, 'pcrDocs'))?.data;
/** A report that another version, or a fault, has left on the device. */
async function storeReport(pcrId: string, sections: object) {
  // The sections come last and can override the fields before them. Without a version among them
  // the report has none, differs from the client's version and goes through the upgrade when it is
  // opened.
  const report = {pcrId, createdBy: '1001', createDateTime: '2026-06-14T10:00:00.000Z', ...sections};
  // The indentation makes a rewrite visible: the same content written as compact JSON would be
  // another text.
  await database.add({pcrId, createdBy: '1001', createDateTime: 0, data: JSON.stringify(report, null, 1)}, 'pcrDocs');
  return report;
}
const onset = (time: string) => ({type: 'times/SET_ONSET_TIME', time});
const member = (id: number) => ({...newCrewMember(), userId: {id, name: `Medic ${id}`}});
/**
 * Reads the crew from the stored report, not from the state, so it shows what has really been
 * saved. It throws when the report doesn't exist.
 */
const crewOf = async (pcrId: string | null) =>
  ((await stored(pcrId)) as never as {crew: {user: {id: number}}[]}).crew.map(({user}) => user.id);

test('a chart is created, listed newest first, closed and deleted for good', async () => {
  const {dispatch, getState, pcrId} = await charting();
  // createPCR sets this only after it has read the new report back from the database, so the check
  // covers the write as well.
  expect(getState().home.upgradeStatus).toBe('COMPLETE');
  expect(await stored(pcrId)).toMatchObject({
    pcrId,
    createdBy: '1001',
    serviceId: SERVICE,
    status: 'Incomplete',
    version: '11.0',
    unit: '',
  });
  // The watcher of this action stores the rule errors and then puts RESET_PCR, whose watcher
  // empties the sections and the selected report. Hence the empty id and the null below.
  dispatch(rules.do.SAVE_RULE_ERRORS());
  await saved();
  expect(getState().home).toMatchObject({pcrId: '', pcr: null, isLoading: false});
  createChart({put: dispatch, state: getState});
  dispatch(home.do.GET_ALL_PCR_DOCS());
  await saved();
  expect(getState().home.filteredPCRDocs.map(report => report.pcrId)).toEqual([getState().home.pcrId, pcrId]);
  // The deleted chart is the closed one, while the crew set next belongs to the chart now open.
  // That change must reach the open chart and must not bring the deleted one back.
  dispatch(home.do.DELETE_PCR({pcrId}));
  dispatch(crew.do.SET_CREW_LIST([member(3)]));
  await saved();
  expect(await stored(pcrId)).toBeUndefined();
  expect(await crewOf(getState().home.pcrId)).toEqual([3]);
});

test('a chart is in the list as it was closed when Close leads there, and moves no other later', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const app = {put: dispatch, state: getState};
  closeChart(app);
  await saved();
  createChart(app);
  await saved();
  const newest = getState().home.pcrId;
  // Reads the list inside the callback, not after a later wait: saveRuleErrors lists the closed
  // chart before it calls left, so the page that Close leads to finds it there.
  const listed = () => new Promise(done => closeChart(app, () => done(getState().home.filteredPCRDocs)));
  expect(await listed()).toMatchObject([{pcrId: newest}, {pcrId}]);
  // The id is enough, since upgradePCR reads the report itself from the database.
  openChart(app, {pcrId} as PcrDocument);
  await saved();
  dispatch(patientDemographics.do.SET_LAST_NAME('Whitcombe'));
  // The older chart was closed last and still stands second, now with its new name: closing
  // updates an entry in its place.
  expect(await listed()).toMatchObject([{pcrId: newest}, {pcrId, patient: {patientDemographics: {lastName: 'Whitcombe'}}}]);
});

test('what is typed while a chart is being created belongs to it', async () => {
  const {dispatch, getState} = signedIn();
  createChart({put: dispatch, state: getState});
  // Dispatched before the creation has finished. createPCR works with the state as it was at
  // CREATE_PCR, so this crew has to reach the report through a save that follows the creation.
  dispatch(crew.do.SET_CREW_LIST([member(5)]));
  await saved();
  expect(await crewOf(getState().home.pcrId)).toEqual([5]);
});

test('Close right after typing stores the last change, in its own report', async () => {
  const {dispatch, getState, pcrId} = await charting();
  // Three changes without a wait between them: only the last, member 3, may remain in the report.
  for (const id of [1, 2, 3]) dispatch(crew.do.SET_CREW_LIST([member(id)]));
  dispatch(rules.do.SAVE_RULE_ERRORS());
  // This comes after the closing has begun, so member 4 must not show up in the report that is
  // being left.
  dispatch(crew.do.SET_CREW_LIST([member(4)]));
  createChart({put: dispatch, state: getState});
  await saved();
  expect(await crewOf(pcrId)).toEqual([3]);
});

test('two tabs lose nothing, and a deleted report is never written back', async () => {
  const {dispatch, pcrId} = await charting();
  // A second PcrStore writes to the same database without going through this store's state, as
  // another tab would.
  const otherTab = new PcrStore(SERVICE);
  dispatch(crew.do.SET_CREW_LIST([member(1)]));
  // Both write at the same time, each to another section. Both changes survive only if a save
  // changes its own section in the stored report instead of writing back a whole report it read
  // before.
  await Promise.all([saved(), otherTab.changePCR(pcrId, report => ({...report, times: {onsetTime: '10:30:00'}}))]);
  expect(await stored(pcrId)).toMatchObject({times: {onsetTime: '10:30:00'}, crew: [{user: {id: 1}}]});
  await otherTab.deletePcrDoc(pcrId);
  // The chart is still open here although its report is gone. The save must find nothing to
  // change, not create the report anew.
  dispatch(crew.do.SET_CREW_LIST([member(2)]));
  await saved();
  expect(await stored(pcrId)).toBeUndefined();
});

test('a failed save is told where no alert takes the next key, and Close asks before it leaves without it', async () => {
  const {dispatch, getState, pcrId} = await charting();
  // Only changes to stored reports fail from here on; reading still works, so what is stored can
  // be compared.
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  dispatch(crew.do.SET_CREW_LIST([member(1)]));
  await saved();
  // The failure is noted in the state and no alert opens by itself, since one could take a key
  // meant for a field.
  expect(getState()).toMatchObject({home: {notStored: true}, alert: {showAlert: false}});
  const left = vi.fn();
  // saveRuleErrors first retries what is unsaved. As that fails again, it asks, ends the loading
  // state and returns before it resets the chart or calls left.
  closeChart({put: dispatch, state: getState}, left);
  await saved();
  expect(getState().home).toMatchObject({pcrId, isLoading: false});
  expect(getState().alert.buttons.map(({text}) => text)).toEqual(['Stay', 'Leave without them']);
  expect(left).not.toHaveBeenCalled();
  full.mockRestore();
  // Nothing is typed again: the change kept from the failed save is retried now, stored as member
  // 1, and the chart closes.
  dispatch(rules.do.SAVE_RULE_ERRORS());
  await saved();
  expect(await crewOf(pcrId)).toEqual([1]);
  expect(getState().home.pcrId).toBe('');
});

test('a chart that a full device cannot delete stays, and the crew is told', async () => {
  const {dispatch, getState, pcrId} = await charting();
  // The mock throws from the call itself, as IndexedDB's own methods can, instead of handing back
  // a request that fails later.
  const full = vi.spyOn(IDBObjectStore.prototype, 'delete').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  dispatch(home.do.DELETE_PCR({pcrId}));
  await saved();
  expect(getState().alert.message).toContain('This device is full');
  expect(await stored(pcrId)).toMatchObject({pcrId});
  full.mockRestore();
});

test('who can begin no chart on a full device still learns that the one before is not stored', async () => {
  const {dispatch, getState} = await charting();
  // Creating a report and changing one are both blocked, so neither the typed time nor the new
  // chart can be stored.
  const full = (['add', 'put'] as const).map(write =>
    vi.spyOn(IDBObjectStore.prototype, write).mockImplementation(() => {
      throw new DOMException('', 'QuotaExceededError');
    }),
  );
  dispatch(onset('10:30:00'));
  createChart({put: dispatch, state: getState});
  await saved();
  expect(getState().alert.message).toContain('no new chart can be stored');
  // The alert about the new chart has covered the one about the chart before. Its button shows the
  // covered alert again, so neither message is lost.
  getState().alert.buttons[0]?.handler?.();
  expect(getState().alert.message).toContain('Open that chart again');
  for (const write of full) write.mockRestore();
});

test('who leaves without what could not be stored goes where Close was to lead', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const app = {put: dispatch, state: getState};
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  const left = vi.fn();
  dispatch(onset('10:30:00'));
  closeChart(app, left);
  await saved();
  expect(getState().home.notStored).toBe(true);
  // The second button forgets the unsaved changes and puts SAVE_RULE_ERRORS again with the same
  // left. This time nothing is left to retry, so the chart is reset and left runs, once in all.
  getState().alert.buttons[1]?.handler?.();
  await saved();
  expect(getState().home).toMatchObject({pcrId: '', pcr: null, isLoading: false, notStored: false});
  expect(left).toHaveBeenCalledOnce();
  // Nothing is left over that would be told or asked the next time.
  dispatch(alert.do.RESET_SHOW_ALERT());
  openChart(app, {pcrId} as PcrDocument);
  await saved();
  expect(getState().home).toMatchObject({pcrId, notStored: false});
  // The device still refuses changes, but nothing was typed since the chart was opened again, so
  // Close has no reason to ask.
  closeChart(app);
  await saved();
  expect(getState()).toMatchObject({home: {pcrId: ''}, alert: {showAlert: false}});
  full.mockRestore();
});

test('who stays with what could not be stored is asked again about what the page would lose', async () => {
  const {dispatch, getState} = await charting();
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  dispatch(onset('10:30:00'));
  const ask = vi.fn();
  // Puts a question in the way of leaving and hands the way out to ask, so that the test can
  // answer in place of the crew.
  const leavePage = guard(leave => ({isQuestion: true, tell: () => ask(leave)}));
  leaveBy(() => closeChart({put: dispatch, state: getState}));
  // Calls the way out that ask was given, as if the crew had agreed to leave. Only then does
  // closeChart run and find that the change can't be stored.
  ask.mock.lastCall?.[0]();
  await saved();
  // The first button is Stay. The consent given before must not outlast it, so there has to be a
  // reason to stay again.
  getState().alert.buttons[0]?.handler?.();
  expect(reasonToStay()).toBeDefined();
  leavePage();
  full.mockRestore();
});

test('a chart that cannot be created asks for a fresh sign-in and stores nothing', async () => {
  // createPCR reads this item first and throws before it touches the database. That is why no
  // report exists below, and as the device isn't full and the list could be read, a fresh sign-in
  // is asked for.
  localItem('FORCE_CREATE_ERROR').write('1');
  const {getState} = await charting();
  expect(getState().apiErrorHandler.error?.callback).toBe('logout');
  expect(await new PcrStore(SERVICE).getPCRDocsPerUser('1001')).toEqual([]);
});

test('reports that cannot be opened are no empty list: the crew is told once, and the next sign-in finds them', async () => {
  // No database can be opened from here on, so reading the list fails as well as creating a chart.
  const open = vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new Error('wrong key');
  });
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const store = signedIn();
  const {dispatch, getState} = store;
  // Clears the alert as it reads it, so each call tells only of what came up since the call
  // before; false means that nothing did.
  const told = () => {
    const {showAlert, message} = getState().alert;
    dispatch(alert.do.RESET_SHOW_ALERT());
    return showAlert && message;
  };
  await saved();
  expect(told()).toContain("can't be opened now. They are kept");
  expect(log.mock.lastCall?.[0]).toContain('wrong key');
  // No chart is open, so this only resets and reads the list again. That fails a second time and
  // must stay silent.
  closeChart(appOf(store));
  await saved();
  expect(told()).toBe(false);
  createChart(appOf(store));
  await saved();
  expect(told()).toContain('no new chart can be stored');
  // With listFailed set, handleCrudPcrException tells that the reports are unreadable instead of
  // asking for a sign-in.
  expect(getState()).toMatchObject({home: {pcr: null, listFailed: true}, apiErrorHandler: {showAlert: false}});
  open.mockRestore();
  log.mockRestore();
  // Needs the restored open, so it can't move up. The next sign-in is a new store that reads the
  // list afresh.
  await storeReport('10000001', {});
  const next = signedIn();
  await saved();
  expect(next.getState().home).toMatchObject({listFailed: false, pcrDocs: [{pcrId: '10000001'}]});
});

test('a list that cannot be read is told once, whatever is closed after that', async () => {
  const store = await charting();
  const app = appOf(store);
  closeChart(app);
  await saved();
  // Only reading the list fails; charts can still be created and closed, so both rounds below run
  // through.
  const reading = vi.spyOn(PcrStore.prototype, 'getPCRDocsPerUser').mockRejectedValue(new Error('too large'));
  const told: boolean[] = [];
  for (const _ of ['first', 'second']) {
    createChart(app);
    await saved();
    closeChart(app);
    await saved();
    // Noted before the alert is reset. Without that reset the second round would find the first
    // alert still showing and give true.
    told.push(app.state().alert.showAlert);
    app.put(alert.do.RESET_SHOW_ALERT());
  }
  expect(told).toEqual([true, false]);
  reading.mockRestore();
});

test('one unreadable report is skipped, never deleted', async () => {
  const {dispatch, getState, pcrId} = await charting();
  const database = new ServiceDatabase(SERVICE);
  // JSON that breaks off in the middle, so parsing it throws. The list leaves it out, while the
  // count of 2 shows that the record is still there.
  await database.add({pcrId: '1', createdBy: '1001', createDateTime: 1, data: '{"patient'}, 'pcrDocs');
  dispatch(home.do.GET_ALL_PCR_DOCS());
  await saved();
  expect(getState().home.pcrDocs.map(report => report.pcrId)).toEqual([pcrId]);
  expect(await database.getCount('pcrDocs')).toBe(2);
});

test('a chart that is closed and opened again shows all of it, and writes nothing', async () => {
  const store = await charting();
  const {dispatch, getState, pcrId} = store;
  const app = appOf(store);
  dispatch(onset('10:30:00'));
  dispatch(vitals.do.SET_HEART_RATE('80'));
  dispatch(vitals.do.VITALS_ACTION_SAVE());
  await saved();
  // Keeps the state from before the closing, for comparison with what opening the chart again
  // restores.
  const shown = getState();
  closeChart(app);
  await saved();
  expect(getState().home).toMatchObject({pcrId: '', pcr: null});
  expect([getState().times.onsetTime, getState().timeline.items]).toEqual(['', []]);
  // Taken after the closing, which itself writes the rule errors, so that only a write by the
  // opening could make a difference.
  const text = await textOf(pcrId);
  openChart(app, getState().home.pcrDocs[0] as PcrDocument);
  // Checked without a wait: until the report has been read and is at the client's version, no id
  // is shown, so nothing typed can be taken for a change to it.
  expect([getState().home.upgradeStatus, getState().home.pcrId]).toEqual(['IN_PROGRESS', '']);
  await saved();
  expect(getState().home).toMatchObject({pcrId, upgradeStatus: 'COMPLETE'});
  for (const section of ['times', 'timeline', 'tripInformation', 'disposition', 'situation'] as const)
    expect(getState()[section]).toEqual(shown[section]);
  // A report already at the client's version comes out of the upgrade as the same object, so no
  // upgrade is noted and nothing is written.
  expect(await textOf(pcrId)).toBe(text);
});

test('Close on one chart and a tap on the next at once store the one whole and open the other', async () => {
  const store = await charting();
  const app = appOf(store);
  const other = await storeReport('2', {times: {onsetTime: '08:00:00'}});
  store.dispatch(onset('10:30:00'));
  closeChart(app);
  // No wait after Close: the first chart is still being stored when the second is chosen.
  // saveRuleErrors then sees that its report is no longer the one being closed, takes the rules
  // from its own snapshot and leaves the state alone.
  openChart(app, other);
  await saved();
  expect(store.getState()).toMatchObject({home: {pcrId: '2', isLoading: false, upgradeStatus: 'COMPLETE'}, times: {onsetTime: '08:00:00'}});
  expect(await stored(store.pcrId)).toMatchObject({times: {onsetTime: '10:30:00'}, rules: {xsdErrors: []}});
  expect(await stored('2')).toMatchObject({version: '11.0', times: {onsetTime: '08:00:00'}});
});

test('of two charts tapped in a row the last one opens; one closed while it opens stays closed', async () => {
  const store = signedIn();
  const app = appOf(store);
  const [one, two] = [await storeReport('1', {}), await storeReport('2', {})];
  openChart(app, one);
  // The job for the first chart finds that home.pcr is no longer the object it started with, so it
  // shows nothing and releases its chart. Closing during the opening, further down, ends the same
  // way.
  openChart(app, two);
  await saved();
  expect(store.getState().home.pcrId).toBe('2');
  openChart(app, one);
  closeChart(app);
  await saved();
  expect(store.getState().home).toMatchObject({pcrId: '', pcr: null, isLoading: false});
});

test('a chart begun while another is open starts empty, and the other is closed whole', async () => {
  const store = await charting();
  const {dispatch, getState, pcrId} = store;
  dispatch(patientDemographics.do.SET_PATIENT_DEMOGRAPHICS({lastName: 'Whitcombe'}));
  dispatch(onset('10:30:00'));
  createChart(appOf(store));
  // Typed before the new report is stored. It belongs to the new chart, so the chart before keeps
  // 10:30:00.
  dispatch(onset('11:00:00'));
  await saved();
  expect(getState().home.pcrId).not.toBe(pcrId);
  expect(getState().times.onsetTime).toBe('11:00:00');
  expect(await stored(getState().home.pcrId)).toMatchObject({
    times: {onsetTime: '11:00:00'},
    patient: {patientDemographics: {lastName: ''}},
  });
  expect(await stored(pcrId)).toMatchObject({times: {onsetTime: '10:30:00'}, rules: {xsdErrors: []}});
});

// The cases fail at different points. The first two don't reach the client's version in the
// upgrade; the third is already at it and can only fail after that step; the fourth has no
// version, so its sections go through the upgrade.
test.each<[what: string, sections: object]>([
  ['a later version', {version: '12.0'}],
  ['an unreadable version', {version: 'abc'}],
  ['a timeline that is no list', {version: '11.0', patient: {timelineItems: {}}}],
  ['a section that no rule can read', {patient: {pickupAddress: {city: 'Alder'}, patientDemographics: 'lost'}}],
])('a chart with %s is not opened, and its text stays to the byte', async (_, sections) => {
  const store = signedIn();
  const app = appOf(store);
  const report = await storeReport('9', sections);
  const text = await textOf('9');
  openChart(app, report);
  await saved();
  expect(store.getState().home).toMatchObject({upgradeStatus: 'FAILED', pcrId: '', pcr: null});
  // No chart is open after the failure, so this time must not find its way into report 9, and
  // Close clears it from the page.
  store.dispatch(onset('10:30:00'));
  closeChart(app);
  await saved();
  expect(await textOf('9')).toBe(text);
  expect(store.getState().times.onsetTime).toBe('');
});

test('a browser that refuses locks keeps nobody from a chart', async ({onTestFinished}) => {
  const {navigator} = globalThis;
  // Runs also when an expectation fails, so that later tests get the real navigator back.
  onTestFinished(() => void vi.stubGlobal('navigator', navigator));
  const refuse = async () => {
    throw new DOMException('', 'SecurityError');
  };
  // The spread copies only the own enumerable properties of navigator; what its prototype provides
  // is absent during this test.
  vi.stubGlobal('navigator', {...navigator, locks: {request: refuse}});
  const store = signedIn();
  openChart(appOf(store), await storeReport('4', {}));
  await saved();
  expect(store.getState().home).toMatchObject({pcrId: '4', upgradeStatus: 'COMPLETE'});
});

test('a chart that was deleted in another tab is not opened', async () => {
  const store = signedIn();
  // This report was never stored, which looks the same to upgradePCR as one deleted elsewhere: it
  // finds nothing, shows the failure and throws, and the message ends up in pcr.exception.
  openChart(appOf(store), {pcrId: '5', createdBy: '1001', createDateTime: ''});
  await saved();
  expect(store.getState().home.upgradeStatus).toBe('FAILED');
  expect(store.getState().pcr.exception).toContain('upgradePCR() error: Error: PCR 5');
});

test('what could not be stored is there again when its chart is opened again, and is told until it is stored', async () => {
  const store = await charting();
  const app = appOf(store);
  const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  store.dispatch(onset('10:30:00'));
  closeChart(app);
  await saved();
  expect(store.getState().alert.buttons.map(({text}) => text)).toEqual(['Stay', 'Leave without them']);
  full.mockRestore();
  const other = await storeReport('2', {});
  // Only the first change is refused. That is enough for leaving the first chart to fail, so its
  // onset time is kept in memory while the other chart opens.
  const blocked = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValueOnce(new Error('QuotaExceededError'));
  openChart(app, other);
  await saved();
  blocked.mockRestore();
  expect(store.getState().home.pcrId).toBe('2');
  // Nor does a tab that wants the chart take it from the crew.
  const stillFull = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
  // The chart isn't open here, but its time is still unsaved and can't be stored now. giveUpChart
  // therefore tells the crew and doesn't release the chart.
  await giveUpChart(app, store.pcrId);
  const left = (await stored(store.pcrId)) as PcrDocument;
  openChart(app, left);
  await saved();
  // The stored report lacks the time; upgradePCR adds the unsaved change before it fills the
  // sections. The retry that follows fails, so notStored is true.
  expect(store.getState()).toMatchObject({home: {notStored: true}, times: {onsetTime: '10:30:00'}});
  openChart(app, other);
  await saved();
  stillFull.mockRestore();
  // Opening the chart on a device that stores again is enough: the retry at the end of upgradePCR
  // writes the time without anything being typed.
  openChart(app, left);
  await saved();
  expect(store.getState()).toMatchObject({home: {notStored: false}, times: {onsetTime: '10:30:00'}});
  expect(await stored(store.pcrId)).toMatchObject({times: {onsetTime: '10:30:00'}});
});

test('a chart of an older version opens on a full device, and is upgraded with the first change that can be stored', async () => {
  const store = signedIn();
  const report = await storeReport('3', {version: '10.9', patient: {pickupAddress: {city: 'Alder'}}});
  // Set up after storeReport, which must still be able to write the old report.
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  openChart(appOf(store), report);
  await saved();
  // The upgrade turns the city from a text into an object with a name. The page shows it although
  // the stored report is still the old one.
  expect(store.getState()).toMatchObject({home: {upgradeStatus: 'COMPLETE'}, pickupAddress: {city: {name: 'Alder'}}});
  store.dispatch(onset('10:30:00'));
  await saved();
  expect(store.getState().home.notStored).toBe(true);
  full.mockRestore();
  // The upgrade was only noted at opening and goes along with this save. The stored report
  // therefore gets the new version, the city as an object and 10:31:00 in one go.
  store.dispatch(onset('10:31:00'));
  await saved();
  expect(store.getState().home.notStored).toBe(false);
  expect(await stored('3')).toMatchObject({
    version: '11.0',
    times: {onsetTime: '10:31:00'},
    patient: {pickupAddress: {city: {name: 'Alder'}}},
  });
});

test('a new chart is stored with the shift and the usual answers of the service', async () => {
  const store = signedIn();
  const {dispatch, getState} = store;
  const rows = [1, 2].map(id => ({id, name: `Option ${id}`}));
  const [first, second] = rows;
  // One unit is found by its name and the other by its id: 'kilos' below leads to the second
  // entry, 'in' to the first.
  const units = [
    {id: 'in', name: 'Inches'},
    {id: 'kg', name: 'kilos'},
  ];
  const {serviceConfig} = getState().configurations;
  // The numbers pick options by id, so 2 in SCHED_DEFAULT becomes Option 2 under scheduled.
  // OUTCOME_DEFAULT is a text, and '1' doesn't match the id 1.
  const usual = {
    OUTCOME_DEFAULT: '1',
    SCHED_DEFAULT: 2,
    RECTYPE_DEFAULT: 2,
    REFTYPE_DEFAULT: 1,
    RECUNIT_DEFAULT: 1,
    PR_LPM: 2,
    EMD_DEFAULT: 1,
  };
  const measures = {DEFAULT_WEIGHT_MEASUREMENT: 'kilos', DEFAULT_LENGTH_MEASUREMENT: 'in'};
  dispatch(configurations.do.SET_SERVICE_CONFIG({...serviceConfig, ...usual, ...measures}));
  // The lists share the same rows, so an answer can be checked by its id alone.
  for (const setter of [
    options.do.SET_DISPOSITION_OPTIONS,
    options.do.SET_SCHEDULED_OPTIONS,
    options.do.SET_EMD_PERFORMED_OPTIONS,
    options.do.SET_LOCATION_TYPE_OPTIONS,
    options.do.SET_HOSPITAL_UNIT_OPTIONS,
    options.do.SET_EMS_VEHICLE_OPTIONS,
  ])
    dispatch(setter(rows));
  dispatch(options.do.SET_WEIGHT_OPTIONS(units));
  dispatch(options.do.SET_HEIGHT_OPTIONS(units));
  // Has to be set before createChart, which reads the shift and the usual answers from the state
  // at once. The vehicle finds its stateIds by id: 2 leads to Option 2, although the names differ.
  dispatch(crew.do.SET_VEHICLE({id: 2, name: 'Medic 2'}));
  createChart(appOf(store));
  await saved();
  const {patient, disposition} = (await stored(getState().home.pcrId)) as never as Record<string, Record<string, unknown>>;
  expect(patient).toMatchObject({
    tripInformation: {
      unit: {id: 2, name: 'Medic 2', stateIds: [second]},
      // Ids are compared as sent.
      disposition: null,
      scheduled: second,
      // Only where the service documents it.
      emdPerformed: null,
      lpm_lpm: 2,
    },
    patientDemographics: {weightUnits: units[1], heightUnits: units[0]},
    pickupAddress: {typeValue: first},
    narrative: {narrativeText: ''},
  });
  expect(disposition).toMatchObject({typeValue: second, hospitalInPatientDestination: first});
});
