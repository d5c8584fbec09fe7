/*
 * Uploads charts from a store to a simulated server and checks what was sent, what the state says
 * and what is left on the device. An upload asks for a number first, then sends the chart under
 * it, and the chart leaves the device only if it was accepted and hasn't changed meanwhile. In all
 * other cases it stays with its number, which the next attempt uses again. Replies can be held
 * back, so that a test can type, close, delete or sign out at an exact point between request and
 * reply.
 */
import {afterEach, expect, test, vi} from 'vitest';
import {charting, SERVICE, saved, stored, storedPatient} from '../../test/crew';
import {type Answer, connect, disconnect, held, ONE, refusal, until} from '../../test/server';
import {signOut} from '../platform/frame/signIn';
import {guard} from '../platform/guards';
import {PcrStore} from '../platform/pcrStore';
import {login} from '../platform/user';
import {cardiac} from '../procedures/cardiac';
import {closeChart, createChart, openChart} from '../report/engine/pcrDocument';
import {vitals} from '../report/vitals';
import {cameraAttachments} from './cameraAttachments';
import {customFormSignature, dropCustomSignature} from './customSignatures';
import {dropSignature} from './signatures';
import {submitChart} from './submitChart';

const PRID = '/api/DatabaseAmb/prid';
const UPLOAD = '/api/DataMapping/pcr-to-oracle';
/**
 * Returns the number it was sent, as a number although the request carries it as a string.
 */
const accepted: Answer = ({prid}: {prid: string}) => ({status: 200, data: {prid: Number(prid)}, token: 'token-upload'});
/**
 * Throws what `fetch` throws when the network fails, so the application can't tell whether the
 * chart has arrived.
 */
const disappears: Answer = () => {
  throw new TypeError('Failed to fetch');
};

/** A chart of a medic who holds a token, and a server that gives one number after the other. */
async function uploading(upload: Answer = accepted, prid?: Answer) {
  // The counter lives outside `serve`, so a server connected later goes on counting: if a second
  // number were asked for, it would be 500002 and the comparisons below would fail.
  const store = await charting();
  let last = 500_000;
  const next: Answer = () => ({status: 200, data: {prid: ++last}, token: 'token-prid'});
  const serve = (upload: Answer, prid = next) => connect(ONE, {[PRID]: prid, [UPLOAD]: upload});
  const calls = serve(upload, prid);
  // The three tokens have different names, so a test can tell which reply was the last to be taken
  // over.
  store.dispatch(login.do.SET_AUTHENTICATION_JWT('token-held'));
  const app = {put: store.dispatch, state: store.getState};
  const press = () => store.dispatch(submitChart.do.SET_PRE_SUBMIT_CHART());
  // Changes the chart and stores the change: the setter alone would leave the vitals as a draft.
  const type = (heartRate: string) => {
    store.dispatch(vitals.do.SET_HEART_RATE(heartRate));
    store.dispatch(vitals.do.VITALS_ACTION_SAVE());
  };
  // Looks at the open chart only. It works right after `press`, because that sets `inProgress`
  // before it returns.
  const ended = () => until(store.getState, state => !state.submitChart.inProgress);
  // Asks the device itself, for charts that are closed or whose upload the state no longer
  // follows.
  const gone = (pcrId: string) => vi.waitFor(async () => expect(await stored(pcrId)).toBeUndefined());
  return {...store, app, calls, serve, press, type, ended, gone};
}
/**
 * Leaves out the requests for a number, and puts the token of the header beside the body so that
 * both can be compared at once.
 */
const sent = (calls: ReturnType<typeof connect>) =>
  calls.filter(({path}) => path === UPLOAD).map(({body, headers}) => ({...JSON.parse(body).body, token: headers.Authorization}));

afterEach(disconnect);

test('a chart goes as stored, with what was typed last and a number of its own, and leaves the device', async () => {
  const {getState, app, calls, press, type, ended, pcrId} = await uploading();
  type('80');
  press();
  expect(getState().submitChart.inProgress).toBe(true);
  // A second press during an upload is ignored; below, exactly one request is expected.
  press();
  // Who only looks at the signatures meanwhile changes nothing.
  dropSignature(app);
  // Neither call may write to the chart: a change during the upload would keep it on the device,
  // and the test would end in a failure.
  dropCustomSignature(app);
  await ended();
  const [request, ...others] = sent(calls);
  expect(others).toEqual([]);
  const {pcrContent, ...rest} = request;
  // Compares the whole rest, so a field added to the request fails here. The token is the one that
  // came with the number, not the one held before.
  expect(rest).toEqual({
    userId: 1001,
    serviceId: 17,
    prid: '500001',
    pcrDocumentName: pcrId,
    debugMode: false,
    token: 'Bearer token-prid',
  });
  // The number is also written into the chart itself, and so are the vitals typed just before the
  // press.
  expect(JSON.parse(pcrContent)).toMatchObject({pcrId, prid: '500001', patient: {patientVitals: [{heartRate: '80'}]}});
  expect(getState().submitChart).toMatchObject({prid: '500001', success: true, failure: false, mvxUrl: undefined});
  expect(getState().login.authenticationJwt).toBe('token-upload');
  expect(await stored(pcrId)).toBeUndefined();
  await saved();
  expect(getState().home.pcrDocs).toEqual([]);
});

test('an uploaded chart is off the list before that can come in sight, and moves no other later', async () => {
  const {getState, app, press, ended, pcrId} = await uploading();
  closeChart(app);
  await saved();
  createChart(app);
  await saved();
  closeChart(app);
  await saved();
  // The newer chart is the first of the list, so it is the one uploaded, and the older one has to
  // remain.
  openChart(app, getState().home.pcrDocs[0] as never);
  await saved();
  // Reading the list takes a while, and here has no end that helps.
  vi.spyOn(PcrStore.prototype, 'getPCRDocsPerUser').mockRejectedValueOnce(new Error('closed'));
  press();
  await ended();
  await saved();
  expect(getState().home.filteredPCRDocs.map(report => report.pcrId)).toEqual([pcrId]);
});

const UNREACHABLE = /^Unable to contact the server/;
// The third column is the message kept with the chart, the fourth the one shown as an error; they
// differ where the status is added or nothing is shown.
test.each<[string, Answer, string | RegExp, string | RegExp]>([
  ['refuses', () => refusal(400, 'No unit.'), 'No unit.', 'No unit. Status: 400'],
  ['receives it, but the reply is lost', disappears, UNREACHABLE, UNREACHABLE],
  ['answers with a page', () => '<h1>Hotel Wi-Fi</h1>', UNREACHABLE, UNREACHABLE],
  ['gives no number back', () => ({status: 200, data: {}}), 'No PRID available in the response', ''],
])('a server that %s leaves the chart here; the next upload has the same number', async (_, answer, kept, shown) => {
  const {getState, app, calls, serve, press, ended, gone, pcrId} = await uploading(answer);
  const text = (expected: string | RegExp) => (typeof expected === 'string' ? expected : expect.stringMatching(expected));
  press();
  await ended();
  const result = {success: false, failure: true, inProgress: false, responseMessage: text(kept)};
  expect(getState().submitChart).toMatchObject(result);
  expect(getState().apiErrorHandler.errorMessage).toEqual(text(shown));
  // The request for a number succeeded, so its token stays in use although the upload failed.
  expect(getState().login.authenticationJwt).toBe('token-prid');
  // Number and result are stored with the chart, which is what lets a later opening show the
  // failure and a later upload use the same number.
  expect(await stored(pcrId)).toMatchObject({prid: '500001', submitChart: result});

  closeChart(app);
  await saved();
  // The result belongs to the chart: with none open, neither the state nor the message may linger.
  expect(getState().submitChart).toEqual(submitChart.initial);
  expect(getState().apiErrorHandler.showToast).toBe(false);
  openChart(app, getState().home.pcrDocs[0] as never);
  await saved();
  // The failure comes back from the stored chart, as the state was emptied in between.
  expect(getState().submitChart).toMatchObject(result);
  // Requests from here on are collected in a list of their own, while `calls` keeps those of the
  // first attempt.
  const again = serve(accepted);
  press();
  expect(getState().submitChart.failure).toBe(false);
  await gone(pcrId);
  expect([...sent(calls), ...sent(again)].map(({prid}) => prid)).toEqual(['500001', '500001']);
  // The second attempt goes straight to the upload: a chart that has a number doesn't ask for
  // another, so a server that did receive the first one sees the same number twice.
  expect(again.map(({path}) => path)).toEqual([UPLOAD]);
});

test('a full device uploads also what it could not store, under one number, and lets go of the chart', async () => {
  const {getState, calls, serve, press, type, ended, gone, pcrId} = await uploading(disappears);
  // Every write to the device fails from here on, so the vitals and the number exist in memory
  // alone.
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  // Only the first removal fails, which is the one after the second upload.
  const noRemoval = vi.spyOn(IDBObjectStore.prototype, 'delete').mockImplementationOnce(() => {
    throw new DOMException('', 'QuotaExceededError');
  });
  type('80');
  press();
  await ended();
  // The device never got the number, yet the uploads below all carry 500001: the one in memory
  // counts.
  expect(await stored(pcrId)).toMatchObject({prid: null});
  const again = serve(accepted);
  press();
  await ended();
  // The server has the chart, but it is still here, so the upload isn't reported as a success and
  // can be pressed again.
  expect(getState().submitChart.responseMessage).toContain('too full to remove it');
  press();
  expect(getState().home.notStored).toBe(true);
  await gone(pcrId);
  expect(getState()).toMatchObject({submitChart: {success: true}, home: {notStored: false}});
  const uploads = [...sent(calls), ...sent(again)];
  // Three uploads are expected: one whose reply was lost, one whose chart couldn't be removed, and
  // one that succeeded.
  expect(uploads.map(({prid}) => prid)).toEqual(['500001', '500001', '500001']);
  for (const {pcrContent} of uploads) expect(JSON.parse(pcrContent)).toMatchObject({patient: {patientVitals: [{heartRate: '80'}]}});
  // The spies sit on a prototype that the other tests use too, and would make their writes fail.
  for (const spy of [full, noRemoval]) spy.mockRestore();
});

test.each<[string, Answer, string]>([
  ['refuses', () => refusal(403, 'Not yours.'), 'An error occurred during fetching PRID: Not yours.'],
  [
    'gives none',
    () => ({status: 200, data: {prid: null}, token: 'token-prid'}),
    'An error occurred during fetching PRID: An error occurred during fetching PRID. Please contact customer support for further assistance.',
  ],
])('without a number nothing is sent: the server %s', async (_, answer, responseMessage) => {
  const {getState, calls, press, ended, pcrId} = await uploading(accepted, answer);
  press();
  await ended();
  expect(getState().submitChart).toMatchObject({failure: true, responseMessage});
  // No upload was sent, and the old token stays, even where the reply without a number brought a
  // new one.
  expect([sent(calls), getState().login.authenticationJwt]).toEqual([[], 'token-held']);
  expect(await stored(pcrId)).toMatchObject({prid: null, submitChart: {responseMessage}});
});

test.each<[string, (charts: Awaited<ReturnType<typeof uploading>>) => void, object]>([
  ['vitals', ({type}) => type('90'), {patientVitals: [{heartRate: '90'}]}],
  [
    'remarks on a second procedure, whose page is still open',
    ({dispatch}) => dispatch(cardiac.do.SET_COMMENTS('Shock advised')),
    {cardiacStateList: [{joules: '200'}, {comments: 'Shock advised'}]},
  ],
])('what is typed during the upload stays: %s', async (_, edit, kept) => {
  // The server accepts the chart, but its reply waits for `release`, which leaves time for an edit
  // after the chart was sent.
  const {answer, release} = held(accepted);
  const charts = await uploading(answer);
  const {dispatch, getState, calls, press, ended, pcrId} = charts;
  dispatch(cardiac.do.SET_JOULES('200'));
  await saved();
  // Ends the first procedure, so that the remarks typed later belong to a second entry of
  // `cardiacStateList`.
  dispatch(cardiac.do.RESET_STATE());
  press();
  // The edit has to come after the content was taken; before that it would simply go along with
  // the first upload.
  await vi.waitFor(() => expect(sent(calls)).toHaveLength(1));
  edit(charts);
  release();
  await ended();
  // Accepted by the server and still a failure: removing the chart now would lose what was typed
  // since.
  expect(getState().submitChart).toMatchObject({success: false, failure: true});
  expect(getState().apiErrorHandler).toMatchObject({showToast: true, errorMessage: expect.stringContaining('changed while')});
  expect(await storedPatient(pcrId)).toMatchObject(kept);
  press();
  await ended();
  const [first, second] = sent(calls);
  // The number must be the same. `objectContaining({})` accepts any object, so the content is
  // checked by the line after it.
  expect([second.prid, JSON.parse(second.pcrContent).patient]).toEqual([first.prid, expect.objectContaining({})]);
  expect(JSON.parse(second.pcrContent).patient).toMatchObject(kept);
  expect(await stored(pcrId)).toBeUndefined();
});

test('what is typed while the uploaded chart is being removed keeps it here', async () => {
  const {getState, press, type, ended, pcrId} = await uploading();
  // Taken before the spy replaces it, as the replacement still has to call the real removal.
  const {removePCR} = PcrStore.prototype;
  vi.spyOn(PcrStore.prototype, 'removePCR').mockImplementationOnce(async function (this: PcrStore, ...given) {
    const isRemoved = await removePCR.apply(this, given);
    // Falls between the removal and the moment the application hears of it, the last point at
    // which typing could be lost. Saving the vitals has to bring the chart back to the device.
    type('99');
    return isRemoved;
  });
  press();
  await ended();
  await saved();
  expect(getState().submitChart.responseMessage).toContain('changed while it was being uploaded');
  expect(await storedPatient(pcrId)).toMatchObject({patientVitals: [{heartRate: '99'}]});
});

test('after a sign-out the upload goes on, and its reply signs nobody in', async () => {
  const {answer, release} = held(accepted);
  const {getState, app, calls, press, gone, pcrId} = await uploading(answer);
  press();
  await vi.waitFor(() => expect(sent(calls)).toHaveLength(1));
  await signOut(app);
  release();
  await gone(pcrId);
  await saved();
  // The reply carried 'token-upload'. Taking it over would sign the user in again, so the token
  // has to stay null.
  expect([getState().login.authenticationJwt, getState().submitChart]).toEqual([null, submitChart.initial]);
});

test('a sign-out before the number has come ends the upload', async () => {
  const {answer, release} = held(() => ({status: 200, data: {prid: 7}, token: 'token-late'}));
  const {getState, app, calls, press, pcrId} = await uploading(accepted, answer);
  press();
  await vi.waitFor(() => expect(calls).toHaveLength(1));
  await signOut(app);
  release();
  // The number is kept with the chart although nobody is signed in any more, so a later upload can
  // use it. The attempt itself counts as failed.
  await vi.waitFor(async () => expect(await stored(pcrId)).toMatchObject({prid: '7', submitChart: {failure: true}}));
  // Nothing was sent, 'token-late' wasn't taken over, and no message appears to whoever is at the
  // device now.
  expect([sent(calls), getState().login.authenticationJwt, getState().apiErrorHandler.showToast]).toEqual([[], null, false]);
});

test('two charts go at once; one opened again shows that it is on its way and does not go twice', async () => {
  const {answer, release} = held(accepted);
  const {getState, app, calls, press, gone, pcrId} = await uploading(answer);
  press();
  closeChart(app);
  createChart(app);
  await saved();
  const second = getState().home.pcrId as string;
  // The upload of the first chart goes on, but the state shows only the chart that is open, and
  // this one hasn't been pressed yet.
  expect(getState().submitChart.inProgress).toBe(false);
  press();
  closeChart(app);
  await saved();
  openChart(app, getState().home.pcrDocs.find(report => report.pcrId === pcrId) as never);
  await saved();
  expect(getState().submitChart.inProgress).toBe(true);
  // The first chart is open again while its upload is under way. This press has to be ignored, or
  // three requests would be counted below.
  press();
  await vi.waitFor(() => expect(sent(calls)).toHaveLength(2));
  release();
  await gone(pcrId);
  await gone(second);
  // The first chart is the open one, so the state ends with its number and not with that of the
  // second.
  expect(getState().submitChart).toMatchObject({success: true, prid: sent(calls)[0].prid});
  expect(sent(calls).map(({pcrDocumentName}) => pcrDocumentName)).toEqual([pcrId, second]);
});

test('an upload of a chart that is no longer here closes it and says why', async () => {
  const {getState, press, pcrId} = await uploading();
  // Deletes through a store object of its own, so the application still believes that the open
  // chart exists.
  await new PcrStore(SERVICE).deletePcrDoc(pcrId);
  press();
  await until(getState, ({home}) => home.pcr === null);
  expect(getState().alert).toMatchObject({showAlert: true, message: expect.stringContaining('no longer here')});
});

test('a chart deleted during its upload is not missed', async () => {
  const {answer, release} = held(accepted);
  const {dispatch, getState, app, calls, press, gone, pcrId} = await uploading(answer);
  press();
  await vi.waitFor(() => expect(sent(calls)).toHaveLength(1));
  closeChart(app);
  // Here the crew itself deletes the chart, so its absence after the reply is expected and no
  // message may appear.
  dispatch({type: 'home/DELETE_PCR', pcrId} as never);
  await gone(pcrId);
  release();
  await saved();
  expect([await stored(pcrId), getState().apiErrorHandler.showToast]).toEqual([undefined, false]);
});

test('a chart deleted before its number has come is not sent', async () => {
  const {answer, release} = held(() => ({status: 200, data: {prid: 7}, token: 'token-late'}));
  const {dispatch, getState, app, calls, press, gone, pcrId} = await uploading(accepted, answer);
  press();
  await vi.waitFor(() => expect(calls).toHaveLength(1));
  closeChart(app);
  dispatch({type: 'home/DELETE_PCR', pcrId} as never);
  await gone(pcrId);
  release();
  // That nothing is sent can't be waited for, so an upload wrongly started gets a moment to show
  // itself before the check.
  await new Promise(done => setTimeout(done, 20));
  await saved();
  expect([sent(calls), getState().apiErrorHandler.showToast]).toEqual([[], false]);
});

test('a chart stays while somebody signs it or has taken a picture; what an ended application left of a signature holds up nothing', async () => {
  const {answer, release} = held(accepted);
  const {dispatch, getState, calls, press, ended, pcrId} = await uploading(answer);
  press();
  await vi.waitFor(() => expect(sent(calls)).toHaveLength(1));
  // A picture taken during the upload isn't in what was sent, so the chart has to stay although
  // the server accepted it.
  dispatch(cameraAttachments.do.SET_IMAGE({base64String: 'card', format: 'jpeg', id: '1'}));
  release();
  await ended();
  expect(getState().submitChart).toMatchObject({success: false, failure: true});
  const officer = {id: 1, name: 'Officer Name', parentID: 1, parentName: 'Refusal of Care', textInfoRequired: 0};
  dispatch(customFormSignature.do.SET_CUSTOM_SIGNATURE_CURRENT_SELECTED_OPTION(officer));
  dispatch(customFormSignature.do.SAVE_TEMP_SIGNATURE('data:image/png;base64,aW5r'));
  // Stands for an open page that would ask before it is left. While it is registered, the drawn
  // signature counts as work in progress and keeps the chart here.
  const leavePage = guard(() => ({isQuestion: true, tell: () => {}}));
  press();
  await ended();
  expect(getState().submitChart).toMatchObject({success: false, failure: true});
  // Without the page the signature is still in the state, but holds nothing up any more, and the
  // next upload succeeds.
  leavePage();
  press();
  await ended();
  // The third request is the first that can remove the chart, and it carries the picture that the
  // first one lacked.
  expect(JSON.parse(sent(calls)[2].pcrContent)._fileAttachments).toMatchObject([{data: 'card'}]);
  expect(await stored(pcrId)).toBeUndefined();
});

test('a sign-in that has run out is no news any more after the next one', async () => {
  const {getState, press, ended, pcrId} = await uploading(() => refusal(401, 'Expired.', 'Alert'));
  press();
  await ended();
  expect(getState().submitChart.responseMessage).toBe('Expired.');
  // The message is shown now but stored empty: after the next sign-in the reason is no longer
  // true, while the failure still is.
  expect(await stored(pcrId)).toMatchObject({submitChart: {failure: true, responseMessage: ''}});
});

test('the link to the uploaded chart, where it is switched on', async () => {
  // Has to be set before the upload; the first test, which doesn't set it, expects `mvxUrl` to be
  // undefined.
  localStorage.setItem('USE_GET_PCR_URL_IN_QR_CODE', 'true');
  const {getState, press, ended} = await uploading();
  press();
  await ended();
  // Compares the whole link, so a change in the order of its parameters or in how its token is
  // derived fails here.
  expect(getState().submitChart.mvxUrl).toBe(
    '/api/Pcr/get-pcr-special?serviceId=17&prid=500001&token=3433434da716b6c47ac9214743139a69fa1018b7330f829d9b39d34afe8d0320',
  );
});
