/*
 * Drives a sign-in and the imports behind it through a started store, with scripted answers for
 * the server, then checks the state, the requests sent and the rows left on the device. What one
 * sign-in stores is still there for the next in the same test, which is how an earlier import is
 * set up. In clientDataImportError null means that the import is still open, an empty string that
 * the lists can be used, and other text that the crew page shows it in place of its form.
 */
import {afterEach, expect, test, vi} from 'vitest';
import {type Answer, connect, disconnect, held, hurry, ONE, refusal, until} from '../../test/server';
import {pickupAddress} from '../dispatch/pickupAddress';
import {signIn} from '../platform/frame/signIn';
import {startStore} from '../startStore';
import {ClientDataService} from './clientDataService';
import {GlobalMetadataService, LocationsService} from './globalDatabase';
import {clientData} from './importState';

afterEach(disconnect);

/**
 * Resolves once the client data has an outcome and no places are being waited for, which can be
 * before the calls have ended: a silent server also lets the crew go on. A test that needs a later
 * effect must wait for it with until.
 */
async function enter(answers: Record<string, Answer>) {
  const calls = connect(ONE, answers);
  const {dispatch, getState} = startStore();
  const app = {put: dispatch, state: getState};
  await signIn(app, 'medic1', 'secret-1');
  await until(getState, ({clientData, globalData}) => clientData.clientDataImportError !== null && !globalData.isGlobalDataLoading);
  return {...app, sent: (path: string) => calls.filter(call => call.path === path).map(({body}) => JSON.parse(body).body)};
}
/**
 * Without docData the import skips the document; with '{}' it is stored with an empty entity list.
 */
const document = (id: string, docData?: string, contentType = 'TABLE') => ({
  id,
  docData,
  contentType,
  contentDataType: 'JSON',
  createDateTime: '2026-11-02',
});
const answer =
  (data: unknown): Answer =>
  () => ({status: 200, data});
const service = new ClientDataService('17');
const UNITS = {id: 'units', createDateTime: '2025', contentType: 'TABLE', contentDataType: 'JSON', entity: [{id: 1}]};
const CLIENT_DATA = '/api/ClientData/retrieve';
const PAGES = '/api/GlobalData/retrievePagination';
const PLACES = '/api/GlobalData/retrieve';

test('the device names what it has and stores what is new', async () => {
  await service.createDocument(UNITS);
  const rules = document('validation_application', JSON.stringify({rules: [{name: 'Times'}]}), 'RULES');
  const {state, sent} = await enter({[CLIENT_DATA]: answer([rules, document('bases'), document('units', '{}')])});
  // The request carries just the id and time of each stored document, without its rows.
  expect(sent(CLIENT_DATA)).toEqual([{clientData: [{id: 'units', createDateTime: '2025'}]}]);
  // docData is parsed and not kept: a RULES document gets rules, another type gets entity. So
  // units, sent as '{}', loses its old row, and bases, sent without docData, is missing from the
  // list.
  const {docData: _, ...stored} = rules;
  expect(await service.getAllDoc()).toEqual([
    {id: 'units', createDateTime: '2026-11-02', contentType: 'TABLE', contentDataType: 'JSON', entity: []},
    {...stored, rules: [{name: 'Times'}]},
  ]);
  expect(state().clientData.clientDataImportError).toBe('');
});

test('a first import that is cut off leaves no part that would pass for the whole', async () => {
  // Taken before the spy is set, or the replacement would call itself.
  const {put} = IDBObjectStore.prototype;
  const cut = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, row) {
    const request = put.call(this, row);
    // Aborting takes back everything written in the same transaction. With one transaction for
    // each document, bases would survive, and the next sign-in would take it for a complete
    // import.
    if (row.id === 'units') this.transaction.abort();
    return request;
  });
  await enter({[CLIENT_DATA]: answer([document('bases', '{}'), document('units', '{}')])});
  cut.mockRestore();
  expect(await service.isEmpty()).toBe(true);
});

// A refusal brings no data and an empty list does, hence the two different texts. In the third
// case units is stored before the error is thrown, yet the import still counts as failed, because
// nothing was on the device when it began.
test.each<[string, Answer, string]>([
  ['fails', () => refusal(500, 'Broken.'), 'Client data not does exist, Please try again when online'],
  ['finds nothing', answer([]), 'Client data not does exist, Please contact customer support'],
  ['meets a document that cannot be read', answer([document('units', '{}'), document('bases', '{"enti')]), 'SyntaxError'],
])('a first import that %s says so and waits for nothing', async (_, reply, text) => {
  const {state} = await enter({[CLIENT_DATA]: reply});
  expect(state().clientData.clientDataImportError).toContain(text);
  // After an empty list the error text is put before the success action, so the settings may still
  // be loading when enter returns.
  await until(state, ({configurations}) => !configurations.isServiceConfigLoading);
});

test('an unreadable document, or a full device, keeps no crew from its charts and the other lists', async () => {
  const table = (id: string, name: string) => document(id, JSON.stringify({entity: [{id: 1, name}]}));
  await enter({[CLIENT_DATA]: answer([table('bases', 'North')])});
  const served = async (reply: Answer) => {
    const {state} = await enter({[CLIENT_DATA]: reply});
    await until(state, ({alert, crew}) => alert.showAlert && crew.baseOptions.length);
    const {alert, clientData, crew} = state();
    return [clientData.clientDataImportError, crew.baseOptions[0]?.name, crew.vehicleOptions[0]?.name, alert.message];
  };
  // Only the last entry can be stored: the others are null, cut-off JSON and a row without an id.
  // North stays because a document that can't be read never reaches the write, and the error is
  // told in an alert instead of on the crew page.
  const broken = answer([null, document('bases', '{"enti'), {...table('units', 'Lost'), id: null}, table('units', 'Medic 11')]);
  expect(await served(broken)).toEqual(['', 'North', 'Medic 11', expect.stringContaining('SyntaxError')]);
  // Now even a readable document can't be written, so South is lost and the lists of the earlier
  // sign-ins serve on.
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  expect(await served(answer([table('bases', 'South')]))).toEqual(['', 'North', 'Medic 11', expect.stringContaining('QuotaExceededError')]);
  put.mockRestore();
  const mended = await enter({[CLIENT_DATA]: answer([table('bases', 'South')])});
  await until(mended.state, ({crew}) => crew.baseOptions[0]?.name === 'South' && crew.vehicleOptions.length);
});

test('the next sign-in waits anew and shows no failure of the one before it', async () => {
  const app = await enter({[CLIENT_DATA]: answer([])});
  const {answer: late, release} = held(answer([document('units', '{}')]));
  connect(ONE, {[CLIENT_DATA]: late});
  await signIn(app, 'medic1', 'secret-1');
  // The first sign-in left a text here. It must be back to null while the second answer is held,
  // or the crew would read the old failure as the new result.
  expect(app.state().clientData.clientDataImportError).toBeNull();
  release();
  await until(app.state, ({clientData}) => clientData.clientDataImportError === '');
});

test('a later import that fails leaves the crew with what is stored', async () => {
  await service.createDocument(UNITS);
  const {state} = await enter({[CLIENT_DATA]: () => refusal(500, 'Broken.')});
  // The refusal goes to the general error message, while the import error stays empty and leaves
  // the crew page open.
  expect([state().clientData.clientDataImportError, state().apiErrorHandler.errorMessage]).toEqual(['', 'Broken. Status: 500']);
});

test('while the server keeps silent the crew goes on with the lists that are here; what comes late waits for the next sign-in', async () => {
  const units = (name: string) => document('units', JSON.stringify({entity: [{id: 1, name}]}));
  await enter({[CLIENT_DATA]: answer([units('Medic 11')])});
  const usually = hurry();
  // The answer is released only after enter has returned, so the crew can get on only by the
  // stored lists.
  const {answer: late, release} = held(answer([units('Medic 12')]));
  // Never settles. Its being called proves that the late client data has been dealt with, as
  // places are asked for after that.
  const asked = vi.fn(() => new Promise(() => {}));
  const {state} = await enter({[CLIENT_DATA]: late, [PAGES]: asked});
  usually();
  await until(state, ({crew}) => crew.vehicleOptions[0]?.name === 'Medic 11');
  release();
  // Places come after the lists.
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  // Medic 12 is stored by now but not shown. A late run doesn't raise the loading flag for places
  // either, so it stays false though their call never ends.
  expect([state().crew.vehicleOptions[0]?.name, state().globalData.isGlobalDataLoading]).toEqual(['Medic 11', false]);
  const next = await enter({[CLIENT_DATA]: answer([])});
  await until(next.state, ({crew}) => crew.vehicleOptions[0]?.name === 'Medic 12');
});

test('storage that fails once, while the server keeps silent, keeps no crew waiting', async () => {
  await service.createDocument(UNITS);
  const usually = hurry();
  // Fails the first look at the stored documents after the server's silence. The import then looks
  // a second time, which succeeds because the mock throws once.
  const count = vi.spyOn(IDBObjectStore.prototype, 'count').mockImplementationOnce(() => {
    throw new DOMException('', 'UnknownError');
  });
  const {state} = await enter({[CLIENT_DATA]: () => new Promise(() => {})});
  usually();
  count.mockRestore();
  await until(state, ({configurations}) => !configurations.isServiceConfigLoading);
});

test('places that are long in coming keep no crew from its shift, and an address entered meanwhile gets its code', async () => {
  const usually = hurry();
  const docData = '{"entity": [{"id": "adrian_MI_lenawee", "nemsisCode": "614"}]}';
  const {answer: late, release} = held(answer([{id: 'home', docGroup: 'locations', docData}]));
  // Resolves when the crew no longer waits.
  const {put, state} = await enter({[PAGES]: answer([{docIds: ['home']}]), [PLACES]: late});
  usually();
  // The sign-in is over while the places are still held back.
  expect(await LocationsService.isEmpty()).toBe(true);
  const {SET_CITY, SET_COUNTY, SET_STATE} = pickupAddress.do;
  // City, county and state together lead to the row adrian_MI_lenawee. The city has no code until
  // the places are stored and the end of loading starts the lookup again.
  for (const typed of [
    SET_CITY({name: 'Adrian', nemsisCode: ''}),
    SET_COUNTY({id: 1, name: 'Lenawee'}),
    SET_STATE({id: 'MI', name: 'Michigan'}),
  ])
    put(typed);
  release();
  await until(state, state => state.pickupAddress.city?.nemsisCode === '614');
});

test('locations come page by page; a document counts as held when its rows are stored', async () => {
  const city = (id: string) => ({id, city: 'adrian', state: 'MI', county: 'Lenawee', nemsisCode: '1'});
  // All rows share city and state and differ in id, so one query must find all 1200.
  const many = Array.from({length: 1200}, (_, n) => city(`adrian_MI_${n}`));
  const documents: Record<string, object> = {
    broken: {docGroup: 'locations', docData: '{"enti'},
    home: {docGroup: 'locations', docData: JSON.stringify({entity: many})},
    none: {docGroup: 'locations', docData: '{"entity": []}'},
    hospitals: {docGroup: 'hospitals', docData: '{"entity": [{"id": 1}]}'},
  };
  const {sent} = await enter({
    [PAGES]: answer([{docIds: ['broken', 'home', 'none']}, {docIds: ['hospitals']}]),
    // Answers with the documents asked for, so each page gets its own.
    [PLACES]: ({globalData}: {globalData: {id: string}[]}) => ({
      status: 200,
      data: globalData.map(({id}) => ({id, lastUpdatedTime: '2026', dataSize: 1, ...documents[id]})),
    }),
  });
  expect(sent(PLACES)).toEqual([
    {
      globalData: [
        {id: 'broken', lastUpdatedTime: ''},
        {id: 'home', lastUpdatedTime: ''},
        {id: 'none', lastUpdatedTime: ''},
      ],
    },
    {globalData: [{id: 'hospitals', lastUpdatedTime: ''}]},
  ]);
  expect(await LocationsService.getLocationByCityState('adrian', 'MI')).toHaveLength(1200);
  // Only home is recorded: broken can't be parsed, none has no rows and hospitals is another
  // group. The first two don't stop the rest.
  expect(await GlobalMetadataService.getAllDoc()).toEqual([{id: 'home', lastUpdatedTime: '2026', docGroup: 'locations', dataSize: 1}]);
});

test('a newer import ends the silent call of the one before', async () => {
  const {put, state} = await enter({[CLIENT_DATA]: answer([])});
  const call = vi.fn<typeof fetch>(() => new Promise(() => {}));
  vi.stubGlobal('fetch', call);
  for (const calls of [1, 2]) {
    put(clientData.do.SET_CLIENT_DATA());
    // Waits for each call to go out before the next import starts, so that the first has a signal
    // to be aborted.
    await until(state, () => call.mock.calls.length === calls);
  }
  expect(call.mock.calls.map(([, options]) => options?.signal?.aborted)).toEqual([true, false]);
});
