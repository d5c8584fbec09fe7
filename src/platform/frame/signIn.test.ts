/*
 * Runs sign-in, the choice of a service and sign-out against a real store and a simulated server
 * whose answers can be replaced, held back or cut off. The groups go from a working connection,
 * through a network that doesn't reach the server, to no connection, and end with sign-out while a
 * chart is open. Tests without a connection first need a complete sign-in with one, which leaves
 * the documents and the credentials on the device. Much of the work goes on after `signIn` or
 * `chooseService` has returned, so the helpers below wait for it before anything is checked.
 */
import {afterEach, beforeEach, describe, expect, test, vi} from 'vitest';
import {charting, SERVICE, saved, stored} from '../../../test/crew';
import {type Answer, connect, disconnect, held, hurry, ONE, refusal, TWO, until} from '../../../test/server';
import {patientDemographics} from '../../patient/patientDemographics';
import {ClientDataService} from '../../reference/clientDataService';
import {crew, newCrewMember} from '../../report/crew';
import {isClosing} from '../../report/engine/home';
import {closeChart, createChart} from '../../report/engine/pcrDocument';
import {startStore} from '../../startStore';
import {ServiceDatabase} from '../database';
import {performWithMutexHOG} from '../reportLock';
import type {App} from '../store';
import {user} from '../user';
import {userTypeHint} from '../userTypeHint';
import {chooseService, continueToCrew, leaveServiceSelection, secureRoutesOpen, signIn, signOut} from './signIn';

/**
 * A new store each time, like an application just started: what an earlier sign-in left can reach
 * it only through the device's storage.
 */
const application = (): App => {
  const store = startStore();
  return {put: store.dispatch, state: store.getState};
};
/**
 * A is service 17 and B is 18, with the ids as strings, as the state keeps them.
 */
const [A, B] = TWO.map(service => ({...service, id: String(service.id), userId: '1001'})) as [never, never];
/**
 * Gives undefined where the service has no such document, which the tests use to show that nothing
 * was stored for it.
 */
const bases = async (serviceId: string) => (await new ClientDataService(serviceId).getDocument<{name: string}>('bases'))?.entity?.[0]?.name;
const imported = (app: App) =>
  until(app.state, ({clientData, globalData}) => clientData.clientDataImportError === '' && !globalData.isGlobalDataLoading);
/**
 * The credentials are written after the sign-in has returned. A test that cuts the connection too
 * early would find nothing to compare the password with.
 */
const hashed = () => vi.waitFor(() => expect(localStorage.getItem('offlineCredentialMap')).toBeTruthy(), {timeout: 5000});
const UNREACHABLE = /^Unable to contact the server/;
/**
 * Its token differs from "token-17" and "token-18", so an answer that should have been ignored
 * would be seen in the state.
 */
const authentication = {status: 200, data: {authState: {isAuthenticated: true, idToken: {sub: 'medic1'}}}, token: 'token-late'};

afterEach(disconnect);

describe('with a connection', () => {
  test('one service is entered at once, and the password is gone when its page is', async () => {
    const lines: unknown[] = [];
    for (const channel of ['log', 'info', 'error'] as const) vi.spyOn(console, channel).mockImplementation(line => void lines.push(line));
    const calls = connect(ONE);
    const app = application();
    expect(await signIn(app, 'Medic1', 'secret-1')).toBe('/serviceSelection');
    // With a single service the guarded pages are open already, before anyone has chosen or left
    // the page.
    expect(secureRoutesOpen(app.state())).toBe(true);
    leaveServiceSelection(app);
    await imported(app);
    const {user, login, services} = app.state();
    expect(user).toMatchObject({userName: 'medic1', userId: '1001', serviceId: '17', databaseUserName: 'DB_MEDIC', password: ''});
    expect([login.authenticationJwt, services.isLoading, secureRoutesOpen(app.state())]).toEqual(['token-17', false, true]);
    expect(await bases('17')).toBe('Base of Bearer token-17');
    // The login gets the name as it was typed, the request for the service gets it in lower case.
    expect(JSON.parse(calls[0]?.body ?? '')).toEqual({body: {username: 'Medic1', password: 'secret-1'}});
    expect(JSON.parse(calls[1]?.body ?? '')).toEqual({body: {serviceId: 17, username: 'medic1', password: 'secret-1'}});
    // Has to come before storage is read, or the check for the password would miss the entry
    // written last.
    await hashed();
    const kept = Array.from({length: localStorage.length}, (_, n) => localStorage.getItem(localStorage.key(n) ?? ''));
    expect(JSON.stringify([lines, kept])).not.toContain('secret-1');
  });

  test.each<[string, string, Answer]>([
    ['refuses', 'Wrong name or password. Status: 401', () => refusal(401, 'Wrong name or password.')],
    ['answers with a page', 'Unable to contact the server.', () => '<html>Hotel Wi-Fi: please accept our terms</html>'],
    ['answers without a user', 'Unable to contact the server.', () => ({status: 200})],
    [
      'disappears',
      'Unable to contact the server.',
      () => {
        throw new TypeError('Failed to fetch');
      },
    ],
  ])('a server that %s leaves the crew at the form and says why', async (_, shown, answer) => {
    connect(ONE, {'/api/Login/login': answer});
    const app = application();
    expect(await signIn(app, 'medic1', 'secret-1')).toBeUndefined();
    expect(app.state().apiErrorHandler).toMatchObject({showToast: true, errorMessage: expect.stringContaining(shown)});
    expect([app.state().login.loginFailed, app.state().user.userName]).toEqual([true, '']);
    // The same store signs in once more with a server that works: the failure and its toast must
    // be gone, not just be absent in a new store.
    connect(ONE);
    await signIn(app, 'medic1', 'secret-1');
    expect([app.state().login.loginFailed, app.state().apiErrorHandler.showToast]).toEqual([false, false]);
  });

  // The first sign-in stores the user on the device, the second reads it back; the missing address
  // must come out the same both ways.
  test('who has no e-mail address has none without a connection, either', async () => {
    connect(ONE, {
      '/api/Login/login': () => ({status: 200, data: {user: {userId: 1001, username: 'DB_MEDIC', email: null}, services: ONE}}),
    });
    const app = application();
    await signIn(app, 'medic1', 'secret-1');
    await imported(app);
    await hashed();
    disconnect();
    await signIn(app, 'medic1', 'secret-1');
    expect(app.state().user).toMatchObject({userName: 'medic1', email: ''});
  });

  test('a list of services that is null is an empty one', async () => {
    connect(ONE, {'/api/Login/login': () => ({status: 200, data: {user: {userId: 1001, username: 'DB_MEDIC'}, services: null}})});
    const app = application();
    expect([await signIn(app, 'medic1', 'secret-1'), app.state().services.services]).toEqual(['/serviceSelection', []]);
  });

  test('the notice that this version ends stays until it is closed, whatever is logged meanwhile', async () => {
    const endOfSupport = {endOfSupportSet: true, endOfSupportMessage: 'Please update by May.'};
    const user = {userId: 1001, username: 'DB_MEDIC'};
    connect(ONE, {
      '/api/Login/login': () => ({status: 200, data: {user, services: ONE, endOfSupport}}),
      '/api/ClientData/retrieve': () => ({...refusal(200, 'Nothing new.', 'Log'), data: []}),
    });
    const app = application();
    await signIn(app, 'medic1', 'secret-1');
    await until(app.state, ({apiErrorHandler}) => apiErrorHandler.error);
    // Opening, closing and saving a chart gives other messages the occasion to replace the notice,
    // which must still be there afterwards.
    createChart(app);
    closeChart(app);
    await saved();
    expect(app.state().apiErrorHandler).toMatchObject({showToast: true, errorMessage: 'Please update by May.'});
  });

  test('of two services the last one touched is entered, and keeps its own documents and token', async () => {
    const {answer, release} = held(() => authentication);
    connect(TWO, {'/Authentication': answer});
    const app = application();
    await signIn(app, 'medic1', 'secret-1');
    // Signing in with two services selects neither, so there is nothing to continue with yet.
    expect([continueToCrew(app), app.state().user.serviceId]).toEqual([false, '']);
    // Returns although the answer is still held back; the token is fetched behind it.
    await chooseService(app, A);
    // Starts a new list of calls with the usual answers, so the single "/Authentication" counted
    // below is the one for B.
    const calls = connect(TWO);
    await chooseService(app, B);
    // A's answer arrives after B was chosen. It must neither replace "token-18" nor store
    // documents for service 17.
    release();
    await imported(app);
    expect([app.state().user.serviceId, app.state().login.authenticationJwt]).toEqual(['18', 'token-18']);
    expect([await bases('17'), await bases('18')]).toEqual([undefined, 'Base of Bearer token-18']);
    expect(continueToCrew(app)).toBe(true);
    expect(calls.filter(({path}) => path === '/Authentication')).toHaveLength(1);
  });

  test('a refused service closes the guarded pages; another can still be chosen, until the page is left', async () => {
    const only17: Answer = ({serviceId}: {serviceId: number}) => (serviceId === 17 ? authentication : refusal(403, 'Not your service.'));
    connect(TWO, {'/Authentication': only17});
    const app = application();
    await signIn(app, 'medic1', 'secret-1');
    await chooseService(app, A);
    await imported(app);
    await chooseService(app, B);
    // The crew may go on while the request is under way; the refusal arrives only after this.
    expect(continueToCrew(app)).toBe(true);
    await until(app.state, ({services}) => !services.isLoading);
    expect(app.state().apiErrorHandler.errorMessage).toBe('Not your service. Status: 403');
    expect([secureRoutesOpen(app.state()), app.state().user.authState, app.state().login.authenticationJwt]).toEqual([false, null, null]);
    await chooseService(app, A);
    await until(app.state, secureRoutesOpen);
    // Before this the refusal was followed by another choice. Once the page is left there is no
    // list to choose from, so the next refusal comes as an alert that leads to the logout.
    leaveServiceSelection(app);
    await chooseService(app, B);
    expect(app.state().apiErrorHandler).toMatchObject({showAlert: true, callback: 'logout'});
  });

  test('Logout works while the server hangs, and its late answer signs nobody in', async () => {
    const {answer, release} = held(() => authentication);
    connect(ONE, {'/Authentication': answer});
    const app = application();
    await signIn(app, 'medic1', 'secret-1');
    await signOut(app);
    expect(secureRoutesOpen(app.state())).toBe(false);
    release();
    // Gives the released answer time to run through its handlers; without the pause the checks
    // would pass before it could do any harm.
    await new Promise(done => setTimeout(done, 20));
    expect([app.state().user, app.state().login.authenticationJwt]).toEqual([
      expect.objectContaining({userName: '', authState: null}),
      null,
    ]);
    expect(localStorage.getItem('authStateMap')).toBeNull();
  });

  // A type without a text of its own, here "ldap", is shown as it is and marked as a danger, but
  // still allowed.
  test.each([
    ['sso', {text: 'via Nelv Online (SSO)', danger: false, allowed: true}],
    ['sso_inactive', {text: expect.stringContaining('no longer active'), danger: true, allowed: false}],
    ['oracle', {text: 'via Nelv Morvix web', danger: false, allowed: true}],
    ['ldap', {text: 'ldap', danger: true, allowed: true}],
  ])('the hint for an account of the type %s', async (userType, hint) => {
    connect(ONE, {'/api/DatabaseAmb/get-user-type': () => ({status: 200, data: {userType}})});
    expect(await userTypeHint('medic1')).toEqual(hint);
    expect(await userTypeHint('')).toBeUndefined();
  });
});

/** A medic has worked here for the second of two services. */
async function workedBefore() {
  connect(TWO);
  const app = application();
  await signIn(app, 'Medic1', 'secret-1');
  await chooseService(app, B);
  await imported(app);
  await hashed();
  await signOut(app);
}

describe('with a network, but no way to the server', () => {
  const page: Answer = () => '<html>Welcome to the hospital</html>';
  const failure: Answer = () => refusal(500, 'The database is down.');
  // Does nothing until `hurry` has returned the function that ends its effect, so the clean-up can
  // run even if the preparation fails.
  let usually = () => {};
  beforeEach(async () => {
    await workedBefore();
    usually = hurry();
  });
  afterEach(() => usually());
  // The last answer never settles, so `signIn` has to stop waiting by itself.
  test.each<[string, Answer]>([
    ['a guest page', page],
    ["the server's own failure", failure],
    ['a failure behind the server', () => refusal(504, 'The database does not answer.')],
    ['silence', () => new Promise(() => {})],
  ])('%s in place of the login leads on to what the device holds', async (_, answer) => {
    const calls = connect(TWO, {'/api/Login/login': answer});
    const app = application();
    expect(await signIn(app, 'MEDIC1', 'secret-1')).toBe('/crew');
    await until(app.state, ({crew}) => crew.baseOptions[0]?.name === 'Base of Bearer token-18');
    expect([secureRoutesOpen(app.state()), app.state().user.serviceId]).toEqual([true, '18']);
    expect(app.state().apiErrorHandler).toMatchObject({showToast: true, errorMessage: expect.stringMatching(UNREACHABLE)});
    // Only the login was tried: once the device's data is used, no request for a service follows.
    expect(calls).toHaveLength(1);
  });

  test.each<[string, Answer?]>([['a guest page', page], ["the server's own failure", failure], ['silence']])(
    '%s in place of the service leads on, and a late answer changes nothing',
    async (_, answer) => {
      const late = held(() => authentication);
      // Silence has no answer of its own and takes the held one, which is released after the crew
      // has gone on.
      connect(TWO, {'/Authentication': answer ?? late.answer});
      const app = application();
      await signIn(app, 'medic1', 'secret-1');
      await chooseService(app, B);
      await imported(app);
      await until(app.state, ({crew}) => crew.baseOptions.length);
      late.release();
      await new Promise(done => setTimeout(done, 20));
      // The pages are open without a token. "token-late" here would mean that the late answer had
      // been taken.
      expect([secureRoutesOpen(app.state()), app.state().login.authenticationJwt]).toEqual([true, null]);
      expect(app.state().apiErrorHandler.errorMessage).toMatch(UNREACHABLE);
    },
  );

  // "secret-2" doesn't match what the device holds, so there is nothing to lead on to: after a
  // second the attempt is neither accepted nor failed, and the server's 401 decides.
  test('a wrong password waits for the server, however long', async () => {
    const {answer, release} = held(() => refusal(401, 'Wrong name or password.'));
    connect(TWO, {'/api/Login/login': answer});
    const app = application();
    const attempt = signIn(app, 'medic1', 'secret-2');
    await new Promise(done => setTimeout(done, 1000));
    expect(app.state()).toMatchObject({login: {loginFailed: false}, user: {userName: ''}});
    release();
    expect(await attempt).toBeUndefined();
    expect(app.state().apiErrorHandler.errorMessage).toBe('Wrong name or password. Status: 401');
  });

  // The password would open what the device holds. A 401 without messages still counts as the
  // server's refusal, so the stored data must not be used instead.
  test('a server that refuses without a word was reached all the same', async () => {
    connect(TWO, {'/api/Login/login': () => ({status: 401, messages: null})});
    const app = application();
    expect(await signIn(app, 'medic1', 'secret-1')).toBeUndefined();
    expect(secureRoutesOpen(app.state())).toBe(false);
  });

  test('a service without documents on this device stays closed', async () => {
    connect(TWO, {'/Authentication': page});
    const app = application();
    await signIn(app, 'medic1', 'secret-1');
    await chooseService(app, A);
    await until(app.state, ({services}) => !services.isLoading);
    expect(secureRoutesOpen(app.state())).toBe(false);
  });
});

test('a connection lost before the choice of a service leads on to what the device holds', async () => {
  await workedBefore();
  const app = application();
  connect(TWO);
  await signIn(app, 'medic1', 'secret-1');
  disconnect();
  await chooseService(app, B);
  await until(app.state, ({crew}) => crew.baseOptions[0]?.name === 'Base of Bearer token-18');
  // No toast here, unlike the case where the network is there but the server can't be reached.
  expect([secureRoutesOpen(app.state()), app.state().apiErrorHandler.showToast]).toEqual([true, false]);
});
// `workedBefore` isn't called, so the device has nothing to lead on to and the crew must be told.
test('a connection lost at the first sign-in on this device is told', async () => {
  const app = application();
  connect(TWO);
  await signIn(app, 'medic1', 'secret-1');
  disconnect();
  await chooseService(app, B);
  expect(secureRoutesOpen(app.state())).toBe(false);
  expect(app.state().apiErrorHandler).toMatchObject({showToast: true, errorMessage: expect.stringMatching(UNREACHABLE)});
});

// The server's token says "m.jones" while the crew types "medic1". The stored credentials have to
// be found by the typed name, or the second sign-in would fail.
test('whom the server calls by another name than they type signs in without a connection, too', async () => {
  const authState = {isAuthenticated: true, idToken: {preferred_username: 'm.jones'}, accessToken: {sub: 'DB_MEDIC', nameId: '1001'}};
  connect(ONE, {'/Authentication': () => ({status: 200, data: {authState}})});
  const app = application();
  await signIn(app, 'Medic1', 'secret-1');
  await imported(app);
  await hashed();
  disconnect();
  expect(secureRoutesOpen(app.state())).toBe(true);
  await signOut(app);
  expect([await signIn(app, 'medic1', 'secret-1'), secureRoutesOpen(app.state())]).toEqual(['/crew', true]);
});

describe('without a connection', () => {
  beforeEach(async () => {
    await workedBefore();
    disconnect();
    // A request sent in spite of the lost connection fails the test at once.
    vi.stubGlobal('fetch', () => expect.unreachable());
  });

  test('the right password opens the service last chosen, with what is stored', async () => {
    const app = application();
    expect(await signIn(app, 'MEDIC1', 'secret-1')).toBe('/crew');
    await imported(app);
    expect(app.state().user).toMatchObject({
      userName: 'medic1',
      userId: '1001',
      serviceId: '18',
      email: 'Medic1@example.org',
      password: '',
    });
    expect(secureRoutesOpen(app.state())).toBe(true);
    // The browser reports a connection again, though there is still no token; the pages that are
    // open must not close because of it.
    vi.stubGlobal('navigator', {onLine: true});
    expect(secureRoutesOpen(app.state())).toBe(true);
  });

  // Letter case counts in the password but not in the name: "MEDIC1" is let in above, "Secret-1"
  // is not. An unknown name gets the same message as a wrong password.
  test.each([
    ['medic1', 'Secret-1'],
    ['medic2', 'secret-1'],
  ])('%s with the password %s stays outside', async (name, password) => {
    const app = application();
    expect(await signIn(app, name, password)).toBeUndefined();
    expect(secureRoutesOpen(app.state())).toBe(false);
    expect(app.state().apiErrorHandler.errorMessage).toBe('Your username or password were incorrect, please try again Status: 401');
  });
});

describe('with a chart open', () => {
  const member = {...newCrewMember(), userId: {id: 5, name: 'Medic 5'}};

  test.each<[string, (app: App) => Promise<void>]>([
    ['Logout', signOut],
    ['another service', app => chooseService(app, B)],
  ])('%s stores the last change first', async (_, leave) => {
    const {dispatch, getState, pcrId} = await charting();
    // Nothing waits between this change and leaving, so it is stored only if leaving sees to it.
    dispatch(crew.do.SET_CREW_LIST([member]));
    await leave({put: dispatch, state: getState});
    expect(await stored(pcrId)).toMatchObject({crew: [{user: {id: 5}}]});
    expect([getState().home.pcr, getState().user.serviceId === SERVICE]).toEqual([null, false]);
  });

  test('Logout leaves no patient in the state', async () => {
    const {dispatch, getState} = await charting();
    const app = {put: dispatch, state: getState};
    dispatch(patientDemographics.do.SET_LAST_NAME('Whitcombe'));
    closeChart(app);
    await saved();
    // Shows that the closed chart is still in the state before the logout; without this the last
    // check could pass for no reason.
    expect(JSON.stringify(getState().home)).toContain('Whitcombe');
    await signOut(app);
    expect(JSON.stringify(getState())).not.toContain('Whitcombe');
  });

  test('Logout after it was closed waits for nothing: who saw no answer was signed out in the next chart', async () => {
    const {dispatch, getState} = await charting();
    const app = {put: dispatch, state: getState};
    closeChart(app);
    await saved();
    // Keeps the lock busy for 50 ms. The chart is already saved, so the logout mustn't queue
    // behind it: the name is read right after the call, without awaiting, and has to be gone by
    // then.
    void performWithMutexHOG('slow', () => new Promise(done => setTimeout(done, 50)));
    void signOut(app);
    expect(getState().user.userName).toBe('');
  });

  test('Logout that goes before a slow save ends leaves nothing of the chart to the next crew', async () => {
    const {dispatch, getState} = await charting();
    dispatch(patientDemographics.do.SET_LAST_NAME('Whitcombe'));
    const usually = hurry(30_000);
    // Holds the lock, so the chart's save is still waiting when the logout has finished. The
    // second wait lets that save end, after which the state must show neither a closing chart nor
    // the patient's name.
    void performWithMutexHOG('slow', () => new Promise(done => setTimeout(done, 200)));
    await signOut({put: dispatch, state: getState});
    usually();
    await saved();
    expect([isClosing(getState()), getState().patientDemographics.lastName]).toEqual([false, '']);
  });

  test('Logout waits for storage that takes ten seconds: the application may be closed right after it', async () => {
    const {dispatch, getState, pcrId} = await charting();
    // Keeps the real timer under the same name, so that the replacement below calls it and not
    // itself.
    const {setTimeout} = globalThis;
    // Runs timers at twenty times their speed: the ten seconds of slow storage take 500 ms, and
    // the waiting limits shrink in the same proportion.
    vi.stubGlobal('setTimeout', (run: () => void, after = 0) => setTimeout(run, after / 20));
    // Goes through `globalThis`, because plain `setTimeout` means the real timer in this test and
    // would take the full ten seconds.
    void performWithMutexHOG('slow', () => new Promise(done => globalThis.setTimeout(done, 10_000)));
    dispatch(crew.do.SET_CREW_LIST([member]));
    await signOut({put: dispatch, state: getState});
    vi.stubGlobal('setTimeout', setTimeout);
    // Read without waiting for a save first: the change has to be stored by the time `signOut`
    // returns.
    expect(await stored(pcrId)).toMatchObject({crew: [{user: {id: 5}}]});
  });

  // Both logouts wait for the same lock. The first ends, "medic2" comes in, and only then is the
  // second awaited; it must notice that the user it was meant for is gone.
  test('Logout pressed twice signs out nobody who comes next', async () => {
    const {dispatch, getState} = await charting();
    const app = {put: dispatch, state: getState};
    const usually = hurry(30_000);
    void performWithMutexHOG('slow', () => new Promise(done => setTimeout(done, 400)));
    const first = signOut(app);
    await new Promise(done => setTimeout(done, 30));
    const second = signOut(app);
    await first;
    dispatch(user.do.SET_USER_NAME('medic2'));
    await second;
    usually();
    expect(getState().user.userName).toBe('medic2');
  });

  test('Logout goes on when the crew leaves without what cannot be stored', async () => {
    const {dispatch, getState} = await charting();
    const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
    dispatch(crew.do.SET_CREW_LIST([member]));
    await signOut({put: dispatch, state: getState});
    // `signOut` has returned, but the user is still there: the alert is waiting for a decision.
    expect(getState().user.userId).toBe('1001');
    // The alert's second button gives up the change. The logout then completes by itself, without
    // another call.
    getState().alert.buttons[1]?.handler?.();
    await saved();
    full.mockRestore();
    expect(getState()).toMatchObject({user: {userId: ''}, home: {pcr: null}});
  });

  test('Logout waits for the crew when a change cannot be stored', async () => {
    const {dispatch, getState, pcrId} = await charting();
    const app = {put: dispatch, state: getState};
    const full = vi.spyOn(ServiceDatabase.prototype, 'change').mockRejectedValue(new Error('QuotaExceededError'));
    dispatch(crew.do.SET_CREW_LIST([member]));
    // Lets the save fail before the logout begins, so the logout meets a change that is already
    // known to be unstored.
    await saved();
    await signOut(app);
    expect([getState().user.userId, getState().home.pcrId]).toEqual(['1001', pcrId]);
    full.mockRestore();
    // Storage works again and the chart was kept open, so the second logout can store the change
    // and then sign out.
    await signOut(app);
    expect(getState().user.userId).toBe('');
    expect(await stored(pcrId)).toMatchObject({crew: [{user: {id: 5}}]});
  });
});
