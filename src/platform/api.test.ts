/*
 * Checks the calls of the api from both ends: what is sent through a replaced fetch, and what
 * envelope comes back for good answers, refusals, foreign pages and silence. Several tests then
 * follow the reply further, to the token in the store, the kept notices of old versions and the
 * alert or toast that a failure becomes. The stubs stand in for the network only, so sending, time
 * limits and sorting of replies run as they do in the app. Clocks and timers are replaced in
 * places and must be restored before the next test.
 */
import {afterEach, expect, test, vi} from 'vitest';
import {connect, disconnect, hurry, ONE, refusal} from '../../test/server';
import {startStore} from '../startStore';
import {api, isSilent} from './api';
import {EndOfSupportStore} from './endOfSupport';
import {type ApiResponse, apiErrorHandler, handleApiError} from './failures';
import {localItem} from './localItem';
import type {App} from './store';
import {login} from './user';

afterEach(disconnect);

/**
 * Its body is no JSON, so the reply is judged by its HTTP status and headers alone.
 */
const page = (status: number, headers = {}) => new Response('<html>', {status, headers});
const json = (body: object, headers = {}) => Response.json(body, {headers});
const UNREACHABLE = expect.stringContaining('Unable to contact the server.  If');
const broken = {message: 'ORA-1', stackTrace: 'at x', cause: 'y'};

// Each row gives an answer and the part of the envelope that must reach the caller. Answers made
// by json() all have the HTTP status 200, so a 401 seen there can only come from the body. For
// page() it is the other way round, and even its 200 ends as 404.
test.each<[string, () => Response, object]>([
  ['an envelope with its token', () => json({status: 200, data: {userType: 'sso'}}, {authentication: 't'}), {authenticationJwt: 't'}],
  ['a refusal in its own words', () => json(refusal(401, 'No.')), {status: 401, messages: [{message: 'No.'}]}],
  [
    'a rejected token',
    () => page(401, {'www-authenticate': 'Bearer'}),
    {status: 401, callback: 'handleBadJwt', messages: [{message: 'Invalid Authentication token: You must log back in.'}]},
  ],
  ['a page in place of an answer', () => page(200), {status: 404, messages: [{message: UNREACHABLE}]}],
  ['a page that refuses', () => page(401), {status: 404, messages: [{message: UNREACHABLE}]}],
  [
    'an outdated client, whatever else is said',
    () => json(refusal(505, 'No.')),
    {messages: [{message: expect.stringMatching('^Client - ')}]},
  ],
  [
    'a failure without a message',
    () => json({status: 503, messages: null, error: broken}),
    {status: 503, messages: [{message: 'ORA-1 Stack Trace: at x Cause: y'}]},
  ],
  ['an answer without a status', () => json({}), {status: 404, messages: [{message: UNREACHABLE}]}],
  ['no answer', () => Response.error().json() as never, {status: 404, messages: [{message: UNREACHABLE}]}],
])('the caller sees %s', async (_, answer, seen) => {
  // The answer is made inside the async stub: in the row whose promise rejects, fetch itself
  // rejects, and the caller still gets an envelope instead of an exception.
  vi.stubGlobal('fetch', async () => answer());
  expect(await api.doGetUserType({username: 'medic1'})).toMatchObject(seen);
});

test.each<[string, number, (app: App) => Promise<ApiResponse>]>([
  ['a patient', 30_000, app => api.getPatientData(app, {ptid: 1})],
  ['a login', 60_000, () => api.doLogin({username: 'medic1', password: 'x'})],
  ['a service', 60_000, () => api.doAuthentication({serviceId: 17, username: 'medic1', password: 'x'})],
  ["an upload's number", 60_000, app => api.fetchPRID(app)],
  ['the dispatch system', 60_000, app => api.doCadImport(app, {} as never)],
  ['the place of a ZIP code', 60_000, app => api.doCityStateLookup(app, {zipCode: '49423'})],
  ["a monitor's data", 60_000, app => api.fetchPowerOnTimes(app, {})],
  ['an upload', 900_000, app => api.doSubmitChart(app, {} as never)],
])('a silent server is given up when the crew waits for %s', async (_, limit, call) => {
  // Timers fire at once, so the limit is over before fetch is called and the signal it gets is
  // already aborted. The clock has hardly moved by then, which is why no second timer for a page
  // that slept is set and just one call with the row's limit is expected.
  const timeout = vi.spyOn(globalThis, 'setTimeout').mockImplementation(end => end() as never);
  // A call without a limit would get the promise that never settles, and the test would hang
  // instead of passing.
  vi.stubGlobal('fetch', (_: string, {signal}: RequestInit) => (signal?.aborted ? Promise.reject(signal.reason) : new Promise(() => {})));
  const {dispatch: put, getState: state} = startStore();
  const reply = await call({put, state});
  expect([reply, timeout.mock.calls]).toMatchObject([{status: 404, messages: [{message: UNREACHABLE}]}, [[expect.any(Function), limit]]]);
  timeout.mockRestore();
});

test.each([20_000, 60_000])('an answer that came while the page slept counts, though %i ms are over', async limit => {
  const usually = hurry(limit);
  const clock = vi.spyOn(performance, 'now');
  // Waking, the page hears first that the time is up.
  vi.stubGlobal('fetch', (_: string, {signal}: RequestInit) => {
    const answer = new Promise(done => setTimeout(() => done(json({status: 200})), 400));
    return Promise.race([answer, new Promise((_, failed) => signal?.addEventListener('abort', failed))]);
  });
  const call = api.doLogin({username: 'medic1', password: 'x'});
  const silent = isSilent(call);
  // Must follow both calls, as each works out its due time from the clock when it starts. An hour
  // later, 3,600,000 ms is far more than the limit plus 1000, so the end is put off by another
  // 5000 ms, and the answer, due after 400, comes first.
  clock.mockReturnValue(performance.now() + 3_600_000);
  expect([await silent, await call]).toMatchObject([false, {status: 200}]);
  clock.mockRestore();
  usually();
});

test('calls reach the server from browsers that cannot join signals', async () => {
  // Throws as a missing function would. A call that relied on it could not come back with 200.
  const any = vi.spyOn(AbortSignal, 'any').mockImplementation(() => {
    throw new TypeError('AbortSignal.any is not a function');
  });
  vi.stubGlobal('fetch', async () => json({status: 200, data: {userType: 'sso'}}));
  expect(await api.doGetUserType({username: 'medic1'})).toMatchObject({status: 200});
  any.mockRestore();
});

test("a chart's number is never one that was kept on the way", async () => {
  const call = vi.fn(async () => json({status: 200, data: {prid: 500001}}));
  vi.stubGlobal('fetch', call);
  const {dispatch: put, getState: state} = startStore();
  await api.fetchPRID({put, state});
  // The number is fetched by GET, which a browser may answer from its cache; two charts would then
  // share one number.
  expect(call).toHaveBeenCalledWith(expect.stringContaining('/prid'), expect.objectContaining({cache: 'no-store'}));
});

test('a notice that this version is no longer served is kept and shown when nobody answers', async () => {
  // Four notices are there at first. The new one joins at the end and the first, 8.0, drops out,
  // which leaves four again.
  localItem('endOfSupportMap').write(JSON.stringify(['8.0', '9.0', '10.0', '10.1'].map(version => [version, 'Update'])));
  vi.stubGlobal('fetch', async () => json(refusal(503, 'Version 11.0 ends in May.')));
  await api.doGetUserType({username: 'medic1'});
  expect(
    localItem('endOfSupportMap')
      .parse<[string, string][]>()
      ?.map(([version]) => version),
  ).toEqual(['9.0', '10.0', '10.1', '11.0']);
  // A gateway's page has no message of its own, so the fallback text is used, and a kept notice
  // takes precedence over the usual one.
  vi.stubGlobal('fetch', async () => page(502));
  expect((await api.doGetUserType({username: 'medic1'})).messages?.[0]?.message).toBe('Version 11.0 ends in May.');
  // With the notice gone, the same 502 gives the usual text again.
  EndOfSupportStore.removeEndOfSupportForVersion();
  expect((await api.doGetUserType({username: 'medic1'})).messages?.[0]?.message).toEqual(UNREACHABLE);
});

// This call accepts a new token whatever its data says, so the rows differ only in the other two
// conditions: a status of 200 in the envelope and a token that came along. The last row has a
// token but status 400, and the old one stays.
test.each([
  ['takes the renewed token', {status: 200, token: 'new'}, 'new'],
  ['keeps the token when the answer brings none', {status: 200}, 'old'],
  ['keeps the token after a refusal', {...refusal(400, 'No.'), token: 'new'}, 'old'],
])('a call that renews %s', async (_, answer, token) => {
  const calls = connect(ONE, {'/api/CityStateLookup': () => answer});
  const {dispatch, getState} = startStore();
  // Has to be set before the call, which reads the token from the state as it starts.
  dispatch(login.do.SET_AUTHENTICATION_JWT('old'));
  await api.doCityStateLookup({put: dispatch, state: getState}, {zipCode: '12345'});
  expect(calls).toMatchObject([{body: '{"body":{"zipCode":"12345"}}', headers: {Authorization: 'Bearer old', version: '11.0'}}]);
  expect(getState().login.authenticationJwt).toBe(token);
});

/**
 * Gives the message the same status as the envelope. A row that overwrites the outer one breaks
 * that match on purpose, and its message is then not shown.
 */
const told = (status: number | null, message: string, ...kinds: string[]): ApiResponse => ({
  status,
  messages: [{status, message, display: kinds.map(name => ({name}))}],
});
// The names in `display` choose between alert and toast, and a message without any becomes a
// toast. A status is added to the text, as in "No. Status: 400"; where it is null, the text ends
// with the hint.
test.each<[string, ApiResponse, object]>([
  [
    'an alert',
    {...told(401, 'Sign in.', 'Alert', 'Log'), callback: 'logout'},
    {showAlert: true, errorMessage: 'Sign in. Status: 401', callback: 'logout'},
  ],
  ['alert and toast', told(500, 'Broken.', 'Toastr', 'Alert'), {showAlert: true, showToast: true}],
  [
    'the hint to update',
    told(null, 'Cause: TypeError: Failed to fetch', 'Alert'),
    {errorMessage: expect.stringMatching(/fetch: The error .* latest version\.$/)},
  ],
  [
    'a refusal that does not say how',
    {status: 400, messages: [{status: 400, message: 'No.'}]},
    {showToast: true, showAlert: false, errorMessage: 'No. Status: 400'},
  ],
  ['nothing for a message of another status', {...told(400, 'No.', 'Alert'), status: 500}, {showAlert: false, errorMessage: ''}],
  ['nothing without a message', {status: 500}, {showAlert: false, showToast: false}],
])('a failed call shows %s', (_, envelope, shown) => {
  const {dispatch, getState} = startStore();
  dispatch(handleApiError(envelope));
  expect(getState().apiErrorHandler).toMatchObject(shown);
  dispatch(apiErrorHandler.do.RESET_API_ERROR_HANDLER());
  expect(getState().apiErrorHandler.errorMessage).toBe('');
});
