/*
 * Checks how an address fills itself in: a ZIP code brings city and state from the server, and the
 * places stored on the device give the city its code. `crewAt` opens a chart and returns `type`,
 * which runs the same `change` and `leave` steps as the form's rows. Many tests hold an answer
 * back with `held`, change something meanwhile and then release it, since the main risk is a late
 * answer that overwrites newer input. The places are stored before the chart opens, except where a
 * test is about a device that has none.
 */
import {expect, test, vi} from 'vitest';
import {charting, saved, stored} from '../../test/crew';
import {fillingIn} from '../../test/form';
import {connect, disconnect, held, refusal, until} from '../../test/server';
import {employerAddress} from '../patient/employer';
import {patientAddress} from '../patient/patientDemographics';
import {alert, apiErrorHandler} from '../platform/failures';
import type {PcrDocument} from '../platform/pcrStore';
import {batch} from '../platform/slice';
import {login} from '../platform/user';
import {LocationsService} from '../reference/globalDatabase';
import {globalData} from '../reference/importState';
import {options} from '../reference/options';
import type {PicklistOption} from '../reference/picklistOption';
import {closeChart, openChart} from '../report/engine/pcrDocument';
import {submitChart} from '../signing/submitChart';
import type {State} from '../state';
import {type Address, addressFields} from './address';
import {destination} from './disposition';
import {zip} from './locationSearch';
import {pickup} from './pickupAddress';
import {LocationType} from './stop';
import {destinationGroups, pickupGroups} from './stopFields';

const place = (city: string, county: string, nemsisCode: string) => ({
  id: `${city}_MI_${county.toLowerCase()}`,
  city,
  state: 'MI',
  county,
  nemsisCode,
});
/**
 * Burton lies in two counties, so its code can't be told without one; the other cities are unique
 * by name and state.
 */
const PLACES = [
  place('adrian', 'Lenawee', '1625803'),
  place('burton', 'Clare', '1'),
  place('burton', 'Genesee', '2'),
  place('flint', 'Genesee', '3'),
];
const michigan = {id: 'MI', name: 'Michigan'};
const ohio = {id: 'OH', name: 'Ohio'};
const lenawee = {id: 26091, name: 'Lenawee', state: 'MI'};
const genesee = {id: 26049, name: 'Genesee', state: 'MI'};
const clare = {id: 26035, name: 'Clare', state: 'MI'};

/**
 * The four addresses sit in different sections, but each offers the same `record` and `setters`,
 * so one test can run over all of them.
 */
const addresses = {patient: patientAddress, employer: employerAddress, scene: pickup, destination};

type Crew = Awaited<ReturnType<typeof crewAt>>;
/** A crew that types into an address. */
async function crewAt(address: Address, places = PLACES) {
  // An empty list skips the store, which leaves a device that knows no places.
  if (places.length) await LocationsService.addAllLocationsData(places);
  const {dispatch, getState, pcrId} = await charting();
  dispatch(options.do.SET_STATE_OPTIONS([michigan, ohio]));
  // Look-ups need a token: the test that takes it away expects no call at all.
  dispatch(login.do.SET_AUTHENTICATION_JWT('token'));
  /** Does what the control does. */
  const type = (field: 'zip' | 'city' | 'state' | 'county', value: unknown) => {
    const row = addressFields(address, 'zip').find(row => row.field === field);
    const record = address.record(getState());
    // A row's own `change` comes first, because it may do more than store the value: a full ZIP
    // code also asks for its city, and another state drops the county. A row without one falls
    // back to the plain setter.
    dispatch(batch(row?.change?.(value as never, record, getState()) ?? [address.setters[field](value as never)]));
    // Leaving gets the address both after and before the change, so it must run after the dispatch
    // above. For the city it is this step that asks for the check of the code.
    dispatch(batch(row?.leave?.(address.record(getState()), getState(), record) ?? []));
  };
  const shown = () => address.record(getState());
  // Gives the messages as a pair, city first and county second; they are stored under the type of
  // the setter they belong to.
  const errors = () => {
    const {errorMsgsMap} = getState().locationSearch;
    return [address.setters.city, address.setters.county].map(({type}) => errorMsgsMap[type]);
  };
  const app = {put: dispatch, state: getState};
  return {app, type, shown, errors, getState, pcrId};
}
/**
 * Sets the screen that the app measures. The tests vary the width alone: 390 stands for a phone,
 * 1180 for a tablet.
 */
const on = (width: number) => {
  vi.stubGlobal('screen', {width, orientation: {type: 'portrait-primary'}});
  vi.stubGlobal('innerWidth', width);
  vi.stubGlobal('innerHeight', 820);
};
const typedCity = (name: string) => ({name, nemsisCode: ''});

test.each(Object.entries(addresses))(
  'the address of the %s gets city and state by its ZIP code, and the national code of the city',
  async (_, address) => {
    on(390);
    const calls = connect([], {'/api/CityStateLookup': () => ({status: 200, data: {cityStateLookup: {city: 'Adrian', state: 'MI'}}})});
    const {type, shown, app, pcrId} = await crewAt(address);
    // A wrong state and county are entered first, so the test sees that the look-up replaces the
    // state and that the old county goes with it.
    type('state', ohio);
    type('county', {id: 39049, name: 'Franklin', state: 'OH'});
    // Only five characters ask the server: '4922' and '492211' pass silently, while '49221' asks
    // once here and once more below. That makes the two calls expected at the end.
    for (const typed of ['4922', '49221', '492211']) type('zip', typed);
    type('zip', '49221');
    await until(app.state, () => shown().city?.nemsisCode);
    // What an emptied county looks like differs by section, either '' or null, so it is taken from
    // the address itself.
    const found = {zip: '49221', city: {name: 'Adrian', nemsisCode: '1625803'}, state: michigan, county: address.noCounty};
    expect(shown()).toMatchObject(found);
    expect(calls.filter(({path}) => path === '/api/CityStateLookup').map(({body}) => JSON.parse(body))).toEqual([
      {body: {zipCode: '49221'}},
      {body: {zipCode: '49221'}},
    ]);
    await saved();
    // Searches the stored chart as text, because each address lies at another place in it.
    expect(JSON.stringify(await stored(pcrId))).toContain(JSON.stringify(found.city));
  },
);

test('a ZIP code that was imported without its city is looked up when the crew sees it, also one that came as a number', async () => {
  connect([], {'/api/CityStateLookup': () => ({status: 200, data: {cityStateLookup: {city: 'Adrian', state: 'MI'}}})});
  const {shown, app} = await crewAt(pickup);
  // A number, as an import may leave it. The row turns it into text before it counts the five
  // digits; without that its length would be undefined and nothing would be asked.
  app.put(pickup.setters.zip(49221 as never));
  // Runs the `enter` of each row as opening the page does. The ZIP row asks because neither city
  // nor state is there yet.
  for (const {enter} of addressFields(pickup, 'zip')) app.put(batch(enter?.(pickup.record(app.state()), app.state()) ?? []));
  await until(app.state, () => shown().city?.name === 'Adrian');
});

const INVALID = 'City/State Combination is invalid';
/**
 * Each row gives the city, state and county to enter, then the code and the two messages to
 * expect, the city's before the county's.
 */
const cases: readonly (readonly [string, string, PicklistOption | null, PicklistOption | null, string, string, string])[] = [
  ['found whatever its case and blanks', ' Adrian  ', michigan, null, '1625803', '', ''],
  ['found in its county', 'Burton', michigan, genesee, '2', '', ''],
  ['in two counties', 'Burton', michigan, null, '', '', 'County is required to uniquely identify this address'],
  ['in another state', 'Adrian', ohio, null, '', INVALID, ''],
  ['in another county', 'Adrian', michigan, genesee, '', 'City/State/County Combination is invalid', ''],
  ['without a state', 'Adrian', null, null, '', '', ''],
];
test.each(cases)('a city %s', async (_, name, state, county, code, cityError, countyError) => {
  const {type, shown, errors} = await crewAt(pickup);
  // A failing city comes first. Its message has to be gone afterwards, so the cases that expect no
  // message can't pass merely because nothing has been checked yet.
  type('state', ohio);
  type('city', typedCity('Nowhere'));
  await vi.waitFor(() => expect(errors()).toEqual([INVALID, '']));
  type('state', state);
  type('county', county);
  // The city is typed last, because leaving its row starts the check, and state and county must be
  // in place by then.
  type('city', typedCity(name));
  await vi.waitFor(() => {
    expect(errors()).toEqual([cityError, countyError]);
    // The name stays exactly as typed: ' Adrian  ' is found but keeps its blanks.
    expect(shown().city).toEqual({name, nemsisCode: code});
  });
});

test('a county stays with its state and goes with another', async () => {
  const {type, shown} = await crewAt(pickup);
  type('state', michigan);
  type('county', lenawee);
  // The same id under another name. The county compares its own state, 'MI', with the id, so it
  // stays; Ohio's 'OH' below doesn't match, and the county goes.
  type('state', {...michigan, name: 'MI'});
  expect(shown().county).toEqual(lenawee);
  type('state', ohio);
  expect(shown().county).toBeNull();
});

// Each row gives the city that the server answers, the county that the crew chooses while it
// waits, and the county that is expected in the end.
test.each([
  ['goes with it when a corrected ZIP code brings one that lies elsewhere', 'Adrian', genesee, null],
  ['stays when the crew has chosen it since', 'Adrian', clare, clare],
  ['stays with a neighbour of the same county', 'Flint', genesee, genesee],
  ["stays with a spelling that the device doesn't know", 'Burton Twp', genesee, genesee],
])('the county of a city %s', async (_, city, chosen, county) => {
  const {answer, release} = held(() => ({status: 200, data: {cityStateLookup: {city, state: 'MI'}}}));
  connect([], {'/api/CityStateLookup': answer});
  const {app, type, shown} = await crewAt(pickup);
  type('state', michigan);
  type('county', genesee);
  type('city', typedCity('Burton'));
  // The code of Burton must be settled before the ZIP code is typed; otherwise its check could
  // still be running when the answer arrives.
  await until(app.state, () => shown().city?.nemsisCode);
  type('zip', '49221');
  // Typed only where it differs, so that in the other rows the crew has not touched the county
  // since asking.
  if (chosen !== genesee) type('county', chosen);
  release();
  await until(app.state, ({zip}) => zip.success);
  expect(shown()).toMatchObject({city: {name: city}, state: michigan, county});
});

test.each(['getLocation', 'getLocationByCityState'] as const)(
  "a ZIP code brings its city, and the county stays, when the device can't read its places (%s)",
  async reading => {
    connect([], {'/api/CityStateLookup': () => ({status: 200, data: {cityStateLookup: {city: 'Adrian', state: 'MI'}}})});
    const {app, type, shown} = await crewAt(pickup);
    type('state', michigan);
    type('county', genesee);
    type('city', typedCity('Burton'));
    await until(app.state, () => shown().city?.nemsisCode);
    // Set only now, after Burton has its code: the single rejection would otherwise be used up by
    // the earlier check and not by the look-up under test.
    vi.spyOn(LocationsService, reading).mockRejectedValueOnce(new Error('Connection lost'));
    type('zip', '49221');
    // Waits for either outcome, so that a look-up that fails shows in the comparison below and not
    // as a timeout.
    await until(app.state, ({zip}) => zip.success || zip.failure);
    expect(shown()).toMatchObject({city: {name: 'Adrian'}, county: genesee});
  },
);

test('codes stay while the device knows no places', async () => {
  const {type, shown} = await crewAt(pickup, []);
  type('city', {name: 'Adrian', nemsisCode: '1625803'});
  type('state', michigan);
  // No change is expected, hence there is no state to wait for; the pause gives a wrong change the
  // time to show.
  await new Promise(done => setTimeout(done, 50));
  expect(shown().city).toEqual({name: 'Adrian', nemsisCode: '1625803'});
});

test('a ZIP code brings its city and places its code also while an upload hangs: the next one sends them', async () => {
  connect([], {'/api/CityStateLookup': () => ({status: 200, data: {cityStateLookup: {city: 'Adrian', state: 'MI'}}})});
  const {app, type, shown} = await crewAt(pickup, []);
  // Marks an upload as running and doesn't end it, so anything that waited for its end would hang
  // here.
  app.put(submitChart.do.SET_SUBMIT_CHART_STATE({inProgress: true}));
  type('zip', '49221');
  await until(app.state, () => shown().city?.name === 'Adrian');
  await LocationsService.addAllLocationsData(PLACES);
  // The places arrive after the city. The end of the loading is what makes the app look up the
  // code that is still missing.
  app.put(globalData.do.IS_GLOBAL_DATA_LOADING(false));
  await until(app.state, () => shown().city?.nemsisCode === '1625803');
});

test.each([
  ['its ZIP code', ({type}: Crew) => type('zip', '4922')],
  ['its city', ({type}: Crew) => type('city', typedCity('Toledo'))],
  ['the chart', ({app}: Crew) => closeChart(app)],
])('an answer is too late once the crew has left %s', async (_, leave) => {
  const {answer, release} = held(() => ({status: 200, data: {cityStateLookup: {city: 'Adrian', state: 'MI'}}}));
  connect([], {'/api/CityStateLookup': answer});
  const crew = await crewAt(pickup);
  crew.type('zip', '49221');
  leave(crew);
  await saved();
  // Taken after the crew's change has been stored and before the release, so any difference found
  // later comes from the late answer.
  const left = crew.shown();
  release();
  await new Promise(done => setTimeout(done, 50));
  expect(crew.shown()).toEqual(left);
});

// The first row loses the server before the ZIP code is typed; the second keeps it, but its answer
// is held until the chart is closed.
test.each([
  ['without a connection', disconnect],
  ['just before its chart is closed', () => {}],
])('a ZIP code corrected %s brings its city once its page is opened again, also after the next patient', async (_, lose) => {
  const {answer, release} = held(() => ({status: 200, data: {cityStateLookup: {city: 'Adrian', state: 'MI'}}}));
  const reach = () => connect([], {'/api/CityStateLookup': answer});
  reach();
  const {app, type, shown, getState, pcrId} = await crewAt(pickup);
  app.put(pickup.setters.typeValue({id: LocationType.OTHER, name: 'Other'} as never));
  type('state', michigan);
  type('county', genesee);
  type('city', typedCity('Burton'));
  await until(getState, () => shown().city?.nemsisCode);
  lose();
  type('zip', '49221');
  await saved();
  closeChart(app);
  // Opens a second chart in the same store. Its pickup address asks for the same ZIP code, so what
  // is remembered about the first chart must not be mixed up with it.
  await charting({dispatch: app.put, getState} as Parameters<typeof charting>[0]);
  type('zip', '49221');
  release();
  await saved();
  closeChart(app);
  await saved();
  openChart(app, {pcrId} as PcrDocument);
  await saved();
  // The first chart still shows the old city: neither the released answer nor the second patient's
  // look-up has reached it.
  expect(shown()).toMatchObject({zip: '49221', city: {name: 'Burton'}});
  const calls = reach();
  const page = fillingIn({dispatch: app.put, getState}, pickupGroups as never);
  // Normally an address that has its city isn't looked up on opening. Here ZIP code, city and
  // state are still those of the unanswered question, so the row asks again.
  page.enter();
  await until(getState, () => shown().city?.name === 'Adrian');
  // Now it is answered: the crew may know better.
  type('city', typedCity('Burton'));
  page.enter();
  // Counts the calls since the server was reached again. The first `enter` asked and was answered,
  // so the second one must not ask.
  expect(calls).toHaveLength(1);
});

test('on a slow line the first answer counts, however often the page is opened meanwhile', async () => {
  const {answer, release} = held(() => ({status: 200, data: {cityStateLookup: {city: 'Adrian', state: 'MI'}}}));
  let asked = 0;
  // Only the first call can ever be answered; each later one gets a promise that stays open. The
  // city can therefore come from nothing but the first answer.
  connect([], {'/api/CityStateLookup': (...call) => (asked++ ? new Promise(() => {}) : answer(...call))});
  const {app, type, shown, getState} = await crewAt(pickup);
  app.put(pickup.setters.typeValue({id: LocationType.OTHER, name: 'Other'} as never));
  type('zip', '49221');
  // The first question is still open, so opening the page asks a second time; that makes the two
  // calls counted below.
  fillingIn({dispatch: app.put, getState}, pickupGroups as never).enter();
  release();
  await until(getState, () => shown().city?.name === 'Adrian');
  expect(asked).toBe(2);
});

test.each([
  ['answered', {status: 200, data: {cityStateLookup: {city: 'Adrian', state: 'MI'}}}],
  ['refused', refusal(503, 'The service is down.')],
])('a city that the crew puts right after a look-up stays when an earlier one is %s at last', async (_, late) => {
  const found = {status: 200, data: {cityStateLookup: {city: 'Adrian', state: 'MI'}}};
  const {answer, release} = held(() => late);
  let asked = 0;
  // The first call waits for the release, while the second is answered at once and so overtakes
  // it.
  connect([], {'/api/CityStateLookup': (...call) => (asked++ ? found : answer(...call))});
  const {app, type, shown, getState} = await crewAt(pickup);
  app.put(pickup.setters.typeValue({id: LocationType.OTHER, name: 'Other'} as never));
  type('state', michigan);
  type('city', typedCity('Burton'));
  type('zip', '49221');
  // Empties the city, so that the second question is about another address than the first.
  type('city', typedCity(''));
  type('zip', '49221');
  await until(getState, () => shown().city?.name === 'Adrian');
  // Puts the address back to what it was at the first question: 49221, Burton, Michigan. Comparing
  // the address alone would let the late answer through, so this shows that a question counts as
  // closed once a later one is answered.
  type('city', typedCity('Burton'));
  release();
  await saved();
  // Opening the page must not ask a third time either, hence the count of 2.
  fillingIn({dispatch: app.put, getState}, pickupGroups as never).enter();
  await new Promise(done => setTimeout(done, 50));
  expect([shown().city?.name, asked]).toEqual(['Burton', 2]);
});

test.each([
  ['without a connection', null, 0],
  ['so long ago that it has run out', 'old', 1],
])('who has signed in %s types a ZIP code and goes on', async (_, token, calls) => {
  const refused = {...refusal(401, 'Invalid Authentication token: You must log back in.', 'Alert'), callback: 'handleBadJwt'};
  const made = connect([], {'/api/CityStateLookup': () => refused});
  const {type, shown, app} = await crewAt(pickup);
  // Replaces the token that `crewAt` has set and clears earlier errors, so an error found at the
  // end can only come from the look-up.
  app.put(batch([login.do.SET_AUTHENTICATION_JWT(token), apiErrorHandler.do.RESET_API_ERROR_HANDLER()]));
  type('zip', '49221');
  // Without a token no call is made, so there is no failure to wait for.
  if (calls) await until(app.state, ({zip}) => zip.failure);
  type('city', typedCity('Adrian'));
  expect(made).toHaveLength(calls);
  // A refused look-up must not interrupt the crew: they go on typing, and the city they enter
  // stays.
  expect(app.state().apiErrorHandler.error).toBeNull();
  expect(shown()).toMatchObject({zip: '49221', city: {name: 'Adrian'}});
});

test.each([
  ['scene', 1180, true],
  ['patient', 390, true],
  ['patient', 1180, false],
] as const)("a ZIP code of the %s that isn't known, on a screen of %i", async (whose, width, isTold) => {
  on(width);
  connect([], {'/api/CityStateLookup': () => ({status: 200, data: {}})});
  const {type, getState} = await crewAt(addresses[whose]);
  type('zip', '00000');
  // The look-up fails in all three rows, told or not, so the test can wait for this before it
  // checks the alert.
  await until(getState, ({zip}) => zip.failure);
  const message = isTold ? 'City and State cannot be determined based on the Zip code value entered.' : '';
  expect(getState().alert).toMatchObject({message, showAlert: isTold});
});

test.each([
  ["isn't known is told on its page alone, and once", {status: 200, data: {}}, []],
  ['nobody looks up is told there once, and asked for until somebody does', refusal(503, 'The service is down.'), ['00000']],
])('a ZIP code that %s', async (_, reply, again) => {
  // One object that the test changes in place, so that the app sees the crew move from page to
  // page.
  const location = {pathname: '/tabs/pickupAddress'};
  vi.stubGlobal('location', location);
  on(390);
  const asked: string[] = [];
  const look = ({zipCode}: {zipCode: string}) => {
    // The first question moves the crew to another page before it is answered, so its outcome
    // arrives where it must not be told. Each call is recorded for the comparison at the end.
    if (asked.push(zipCode) === 1) location.pathname = '/tabs/patientNarrative';
    return reply;
  };
  connect([], {'/api/CityStateLookup': look});
  const {app, type, getState} = await crewAt(pickup);
  // An unknown ZIP code is told as an alert, a service that is down as a toast; either one counts.
  const isTold = ({alert, apiErrorHandler}: State) => alert.showAlert || apiErrorHandler.showToast;
  // Waits for the message and then takes it away, so that a message seen later has to be a new
  // one.
  const answerIt = async () => {
    await until(getState, isTold);
    app.put(batch([alert.do.RESET_SHOW_ALERT(), apiErrorHandler.do.RESET_API_ERROR_HANDLER()]));
  };
  const open = (pathname: string, groups: typeof pickupGroups) => {
    location.pathname = pathname;
    fillingIn({dispatch: app.put, getState}, groups as never).enter();
  };
  app.put(pickup.setters.typeValue({id: LocationType.OTHER, name: 'Other'} as never));
  type('city', typedCity('Holland'));
  type('zip', '00000');
  await until(getState, ({zip}) => zip.failure);
  // The look-up has failed, but the crew is on the narrative page and sees nothing of it.
  expect(isTold(getState())).toBe(false);
  open('/tabs/destinationAddress', destinationGroups as never);
  const {city, state} = destination.setters;
  // Asks for the destination while its own page is open, so this failure is told at once.
  app.put(zip.do.SET_ZIP_STATE({zipCode: '11111', cityAction: city.type, stateAction: state.type}));
  await answerIt();
  // Back on the pickup page the ZIP code is asked for again, as its failure has not been told yet,
  // and now the crew hears of it.
  open('/tabs/pickupAddress', pickupGroups);
  await answerIt();
  open('/tabs/pickupAddress', pickupGroups);
  // The last opening asks only where nobody looked the code up: after a 503 there is a fourth
  // call, after an unknown code there is none.
  expect(asked).toEqual(['00000', '11111', '00000', ...again]);
  await new Promise(done => setTimeout(done, 50));
  // Even where a fourth call was made, its failure is not told a second time.
  expect(isTold(getState())).toBe(false);
  vi.stubGlobal('location', undefined);
});
