/*
 * Runs the crew slice and its watchers in a signed-in store, from the import of a service's lists
 * to the crew in stored reports and the shift set-up kept on the device. Most tests import
 * documents, dispatch what the crew page would, and read the state or the stored report. Edits go
 * to a row by its key, so tests fetch the row from the state just before they use it. Report
 * contents are read after saved(), because they are written asynchronously. The last tests move
 * the clock to see when a kept set-up is still offered.
 */
import {expect, test, vi} from 'vitest';
import {charting, crewAtWork, SERVICE, saved, signedIn, stored} from '../../test/crew';
import {localItem} from '../platform/localItem';
import {pcr} from '../platform/pcr';
import type {PcrDocument} from '../platform/pcrStore';
import {user} from '../platform/user';
import {ClientDataService} from '../reference/clientDataService';
import {configurations} from '../reference/configurations';
import {clientData} from '../reference/importState';
import {addCrewMember, crew, crewOptions, deleteCrewMember, finishShiftSetUp, mergeLicensures, newCrewMember} from './crew';
import {closeChart, createChart, openChart} from './engine/pcrDocument';

type Documents = Readonly<Record<string, readonly object[] | undefined>>;
type Store = ReturnType<typeof signedIn>;

const person = (userId: number, lastName: string | null, firstName: string | null = 'Sam') => ({userId, firstName, lastName});
/**
 * User 1001, who is signed in, stands only among the service users, and 1002 stands in both lists.
 * That shows both the adding of the signed-in user and the absence of duplicates.
 */
const DOCUMENTS: Documents = {
  serviceusers: [person(1001, 'Reyes'), person(1002, 'Okafor')],
  clinicalusers: [person(1002, 'Okafor'), person(1003, 'Adler')],
  bases: [{id: 3, name: 'Station 12'}],
  tb_prshift: [{id: 1, name: 'Day'}],
  tb_unit_staffing: [
    {id: 5, name: 'BLS'},
    {id: 6, name: 'ALS'},
  ],
  tb_nhtsa_crewrole: [{id: 9, name: 'Driver'}],
  units: [{id: 12, name: 'Medic 12'}],
  tb_unit_capability: [{id: 2, name: 'Ventilator'}],
  'tb_crew_licensures_data-custom': [{userId: 1001, licensures: [{state: 'PA', stateId: 42, stateType: 'Paramedic', number: 'x'}]}],
  'tb_crew_licensures_data_national-custom': [{userId: 1001, licensures: [{certType: 'EMT', crewLevel: 2, stateId: 0, number: 'y'}]}],
};
/** As a service's documents arrive now and then. */
const withOddRows = (documents: Documents) =>
  Object.fromEntries(Object.entries(documents).map(([id, rows]) => [id, [null, 5, ...(rows ?? [])]])) as never as Documents;
/**
 * What is left of the imported licensures: number is dropped, an entry with a certType keeps its
 * level and stateId, and one without keeps its state fields.
 */
const LICENSURES = [
  {state: 'PA', stateId: 42, stateType: 'Paramedic'},
  {certType: 'EMT', crewLevel: 2, stateId: 0},
];

/** The service's documents arrive on the device. */
async function importData({dispatch, getState}: Store, documents: Documents = DOCUMENTS) {
  // Documents are filed under the service current at this moment, so a test that changes service
  // must do so before it imports.
  const service = new ClientDataService(getState().user.serviceId);
  for (const [id, entity] of Object.entries(documents))
    await service.createOrUpdateDocument({id, createDateTime: '', contentType: 'JSON', contentDataType: '', entity});
  // Dispatched after the last document is stored, since the watchers read the documents as soon as
  // they see it.
  dispatch(clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS());
  // Served after all reads that the import has set off.
  await service.isEmpty();
}
const medic = (id: number) => ({id, name: `Medic ${id}`});
const secondRow = ({getState}: Store) => getState().crew.crewList[1] ?? null;
const members = ({getState}: Store) => getState().crew.crewList.map(({userId}) => userId?.id ?? null);

test.each([
  ['', DOCUMENTS],
  [', odd rows or not', withOddRows(DOCUMENTS)],
])('the import offers the crew and gives the only row to the signed-in user, licensures included%s', async (_, documents) => {
  const store = signedIn();
  await importData(store, documents);
  const {crew} = store.getState();
  // Sorted by last name. Okafor appears once because service users contribute nobody but the
  // signed-in user.
  expect(crew.crewListData.map(({name}) => name)).toEqual(['Adler, Sam', 'Okafor, Sam', 'Reyes, Sam']);
  expect(crew.baseOptions).toEqual(DOCUMENTS.bases);
  expect(crew.unitEquipmentOptions).toEqual(DOCUMENTS.tb_unit_capability);
  expect(crew.pcrCrew).toEqual([{crewId: 1, user: {id: 1001, name: 'Reyes, Sam'}, roles: [], licensures: LICENSURES}]);
});

test('users without a full name are listed all the same', () => {
  // A missing first or last name adds the id to the first name, so that such users can be told
  // apart. Users 7 and 8 share the last name Unknown and keep their order. User id 1 matches
  // nobody, so nobody is added.
  const names = crewOptions([], [person(7, null, null), person(8, null), person(9, 'Adler', null)], '1').map(({name}) => name);
  expect(names).toEqual(['Adler, Unknown (9)', 'Unknown, Unknown (7)', 'Unknown, Sam (8)']);
});

test('national licensures join those of the state, and stand alone where there are none', () => {
  const [state, national, other] = [{stateId: 1}, {certType: 'a'}, {certType: 'b'}];
  // User 1 has both kinds and gets the state's first. User 2 has a state entry without licensures,
  // which counts as empty. User 3 is known nationally alone and is appended at the end.
  expect(
    mergeLicensures(
      [{userId: 1, licensures: [state]}, {userId: 2}],
      [
        {userId: 1, licensures: [national]},
        {userId: 2, licensures: [national]},
        {userId: 3, licensures: [other]},
      ],
    ),
  ).toEqual([
    {userId: 1, licensures: [state, national]},
    {userId: 2, licensures: [national]},
    {userId: 3, licensures: [other]},
  ]);
});

test('another service never offers the lists of the one before', async () => {
  const store = signedIn();
  await importData(store);
  // The change of service empties the lists at once, so a document that is absent from the next
  // import leaves an empty list and not the old one.
  store.dispatch(user.do.SET_SERVICE({serviceId: '18', serviceName: 'Other EMS'}));
  await importData(store, {clinicalusers: [person(1001, 'Reyes')], tb_unit_capability: undefined});
  const {baseOptions, unitEquipmentOptions, crewListData} = store.getState().crew;
  expect([baseOptions, unitEquipmentOptions, crewListData.length]).toEqual([[], [], 1]);
  expect(store.getState().pcr.exception).toContain('() error: ');
});

test('a member and roles go into their own row; a replaced member takes the licensures along', async () => {
  const store = signedIn();
  await importData(store);
  store.dispatch(crew.do.ON_ADD_CREW_MEMBER());
  // Naming the member also looks up the licensures by user id, so the second row gets those of
  // 1001.
  store.dispatch(crew.do.SET_NAME(medic(1001), {crewMember: secondRow(store)}));
  store.dispatch(crew.do.SET_ROLE([medic(9)], {crewMember: secondRow(store)}));
  expect(store.getState().crew.crewList).toMatchObject([{roleId: []}, {userId: {id: 1001}, roleId: [{id: 9}], licensures: LICENSURES}]);
  // 1003 has no licensures in the import. The row must therefore lose those of 1001, while its
  // role, which belongs to the row, stays.
  store.dispatch(crew.do.SET_NAME(medic(1003), {crewMember: secondRow(store)}));
  expect(members(store)).toEqual([1001, 1003]);
  expect(store.getState().crew.pcrCrew[1]).toEqual({crewId: 2, user: medic(1003), roles: [medic(9)], licensures: undefined});
});

// Rows with neither a member nor a role are dropped, but just when there is more than one row. Two
// empty rows thus leave none, while a single empty row stays.
test.each([
  {rows: [1, null, 2], left: [1, 2]},
  {rows: [null, null], left: []},
  {rows: [null], left: [null]},
])('Next keeps the rows that say something: $rows', ({rows, left}) => {
  const store = signedIn();
  store.dispatch(crew.do.SET_CREW_LIST(rows.map(id => ({...newCrewMember(), userId: id === null ? null : medic(id)}))));
  store.dispatch(crew.do.CHECK_CREW_LIST());
  expect(members(store)).toEqual(left);
});

test('a crew has 1 to 25 members, and who goes beyond is told so', () => {
  const store = signedIn();
  const app = {put: store.dispatch, state: store.getState};
  const deleteLast = () => deleteCrewMember(app, store.getState().crew.crewList.at(-1)?.key ?? '');
  for (let n = 0; n < 30; n++) addCrewMember(app);
  // The crew starts with one row, so 24 of the 30 additions succeed and the other 6 are refused.
  expect([members(store).length, store.getState().alert.message]).toEqual([25, 'Maximum limit reached']);
  for (let n = 0; n < 30; n++) deleteLast();
  // From 25 rows, 24 deletions succeed and the last 6 meet the minimum.
  expect([members(store).length, store.getState().alert.message]).toEqual([1, 'Delete failed! Minimum 1 crew members are required']);
});

test('Next stores no empty set-up while the last one still waits to be offered', async () => {
  const {dispatch, getState} = await setUp();
  const stored = shiftItem.read();
  // Choosing the service again empties its lists and marks them as loading, so the last set-up
  // cannot be offered yet. Next then skips the storing; otherwise the emptied shift would replace
  // the kept one under the same user and service.
  dispatch(user.do.SET_SERVICE({serviceId: SERVICE, serviceName: 'Demo County EMS'}));
  dispatch(crew.do.RESET_SHIFT_STARTUP());
  finishShiftSetUp({put: dispatch, state: getState});
  expect(shiftItem.read()).toBe(stored);
});

test('a new report holds the crew of the shift, without empty rows, and follows its changes', async () => {
  const store = signedIn();
  await importData(store);
  // The added row has no member. It stays on the crew page, but the report leaves out rows whose
  // user is null.
  store.dispatch(crew.do.SET_CREW_LIST([...store.getState().crew.crewList, newCrewMember()]));
  store.dispatch(crew.do.SET_VEHICLE({id: 12, name: 'Medic 12'}));
  createChart({put: store.dispatch, state: store.getState});
  await saved();
  const {pcrId} = store.getState().home;
  expect(await stored(pcrId)).toMatchObject({unit: 'Medic 12', crew: [{crewId: 1, user: {id: 1001}, licensures: LICENSURES}]});
  // Choosing a member for a row is an edit by the crew, so it reaches the open report. Lists that
  // arrive from the service do not.
  store.dispatch(crew.do.SET_NAME(medic(1003), {crewMember: secondRow(store)}));
  await saved();
  expect(await stored(pcrId)).toMatchObject({crew: [{user: {id: 1001}}, {crewId: 2, user: {id: 1003}}]});
});

test('lists that arrive again leave the crew as it is, also in the open report', async () => {
  const store = signedIn();
  await importData(store);
  // As the last shift's set-up brings it back.
  store.dispatch(crew.do.SET_CREW_LIST([{...newCrewMember(), userId: medic(1003)}]));
  createChart({put: store.dispatch, state: store.getState});
  await saved();
  // The import dispatches SET_NAME without a member or a row. As the single row is taken, it is
  // not given to the signed-in user.
  await importData(store);
  await saved();
  expect(members(store)).toEqual([1003]);
  expect(await stored(store.getState().home.pcrId)).toMatchObject({crew: [{user: {id: 1003}}]});
});

test('lists that arrive after a role was chosen take nobody out of the crew', async () => {
  const store = signedIn();
  await importData(store);
  store.dispatch(crew.do.SET_CREW_LIST([...store.getState().crew.crewList, {...newCrewMember(), userId: medic(1003)}]));
  // The second row stays in the state as the one being edited, while no name is chosen. The import
  // must clear that row along with the name, or it would write the empty name into it and remove
  // 1003.
  store.dispatch(crew.do.SET_ROLE([medic(9)], {crewMember: secondRow(store)}));
  await importData(store);
  expect(members(store)).toEqual([1001, 1003]);
});

test('a report of an earlier shift keeps its crew when lists arrive while it is open', async () => {
  const store = signedIn();
  await importData(store);
  store.dispatch(crew.do.SET_CREW_LIST([{...newCrewMember(), userId: medic(1003)}]));
  const {app, report, reopen} = await crewAtWork(store);
  closeChart(app);
  // Changed while the chart is closed, so the shift and the report now differ: 1002 is on duty and
  // 1003 stays in the report.
  store.dispatch(crew.do.SET_NAME(medic(1002), {crewMember: store.getState().crew.crewList[0] ?? null}));
  await reopen();
  await importData(store);
  expect(members(store)).toEqual([1002]);
  expect(await report()).toMatchObject({crew: [{user: {id: 1003}}]});
});

test('who was on the call of an earlier shift can be named in its chart, and so can who has joined since', async () => {
  const store = signedIn();
  const crewOf = (...ids: readonly number[]) =>
    store.dispatch(crew.do.SET_CREW_LIST(ids.map(id => ({...newCrewMember(), userId: medic(id)}))));
  crewOf(1001, 1002);
  const {app, state, report} = await crewAtWork(store);
  const chart = (await report()) as PcrDocument;
  closeChart(app);
  await saved();
  // Must come before the chart is opened: the lists of people are built when a report begins, not
  // when the crew changes.
  crewOf(1001, 1003);
  openChart(app, chart);
  await saved();
  const {options, procedure, exposure} = state();
  const offered = [
    procedure.assessedByOptions,
    options.addMedicationAdministeredOptions.performedByOptions,
    options.signatureOptions.selectedCrewMembers,
    exposure.crewList,
  ];
  // 1002 comes from the report, 1003 from the present shift, and 1001, who is in both, is listed
  // once.
  for (const people of offered) expect(people).toEqual([1001, 1002, 1003].map(medic));
});

test('leaving the service clears the whole set-up and keeps one fresh row', async () => {
  const store = await charting();
  const [first] = store.getState().crew.crewList;
  store.dispatch(crew.do.SET_UNIT_EQUIPMENT(medic(2)));
  store.dispatch(crew.do.SET_SHIFT(medic(1)));
  store.dispatch(crew.do.RESET_SHIFT_STARTUP());
  const {shift, unitEquipment, crewList} = store.getState().crew;
  expect([shift, unitEquipment, crewList.length]).toEqual([null, null, 1]);
  // The fresh row has a new key, so an edit still aimed at the old row changes nothing.
  expect(crewList[0]?.key).not.toBe(first?.key);
});

/**
 * The same key that the crew module builds from user and service, so tests can look at the kept
 * set-up directly.
 */
const shiftItem = localItem(`shiftStartupData:1001:${SERVICE}`);
const setUp = async (staffed = true) => {
  const store = signedIn();
  await importData(store);
  store.dispatch(configurations.do.SET_SERVICE_CONFIG({STAFF_DEFAULT: 6}));
  store.dispatch(crew.do.SET_SHIFT({id: 1, name: 'Day'}));
  // The monitor is not part of what is kept, so it must be null after a restore.
  store.dispatch(crew.do.SET_PRIMARY_MONITOR(medic(4)));
  if (staffed) store.dispatch(crew.do.SET_STAFFING_LEVEL({id: 5, name: 'BLS'}));
  store.dispatch(crew.do.SET_PERSIST_SHIFT_STARTUP());
  return store;
};
const later = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000);

// The limit is 720 minutes and exclusive: 719 restores, 720 does not. The distance counts in both
// directions, so a clock set back by 721 minutes ends the set-up too. Where no staffing level was
// kept, or the set-up has ended, the service's default, id 6, is used.
test.each([
  {minutes: 719, staffed: true, shift: 'Day', level: 'BLS'},
  {minutes: 719, staffed: false, shift: 'Day', level: 'ALS'},
  {minutes: 720, staffed: true, shift: undefined, level: 'ALS'},
  {minutes: -721, staffed: true, shift: undefined, level: 'ALS'},
])('after $minutes minutes the set-up offered is $shift, $level', async ({minutes, staffed, shift, level}) => {
  await setUp(staffed);
  // Faking just the date leaves timers and promises running, which the store and the device need.
  vi.useFakeTimers({toFake: ['Date']});
  later(minutes);
  // A new store, so whatever it offers of the shift can come from the kept item alone.
  const store = signedIn();
  store.dispatch(configurations.do.SET_SERVICE_CONFIG({STAFF_DEFAULT: 6}));
  // Set by hand because this store imports nothing; the default level is looked up among these
  // options.
  store.dispatch(crew.do.SET_STAFFING_LEVEL_OPTIONS([{id: 6, name: 'ALS'}]));
  store.dispatch(crew.do.GET_PERSIST_SHIFT_STARTUP());
  const {crew: now} = store.getState();
  expect([now.shift?.name, now.staffingLevel?.name, now.primaryMonitor]).toEqual([shift, level, null]);
  vi.useRealTimers();
});

test('an unchanged set-up keeps the time of its first Next', async () => {
  const store = await setUp();
  const first = shiftItem.read();
  vi.useFakeTimers({toFake: ['Date']});
  later(60);
  store.dispatch(crew.do.SET_PERSIST_SHIFT_STARTUP());
  // The comparison leaves the timestamp out, so pressing Next again does not prolong the set-up.
  expect(shiftItem.read()).toBe(first);
  store.dispatch(crew.do.SET_SHIFT({id: 2, name: 'Night'}));
  store.dispatch(crew.do.SET_PERSIST_SHIFT_STARTUP());
  // The faked clock stands still, so the two times can be compared exactly.
  expect(shiftItem.parse<{timestamp: string}>()?.timestamp).toBe(new Date().toISOString());
  vi.useRealTimers();
});

test('a set-up that cannot be read counts as absent', () => {
  const store = signedIn();
  // JSON that breaks off halfway. Restoring must go on as if nothing were kept, without reporting
  // an exception.
  shiftItem.write('{"shift":');
  store.dispatch(crew.do.GET_PERSIST_SHIFT_STARTUP());
  expect(store.getState().pcr.exception).toBeNull();
  store.dispatch(pcr.do.RESET_PCR_ERROR());
});
