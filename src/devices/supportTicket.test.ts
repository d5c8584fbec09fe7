/*
 * Drives the support ticket through a store against a stubbed server: which tickets can be sent,
 * what the request holds, and what the form shows after an answer, a refusal or a failed read.
 * `asking` connects the server, signs the user in and hands out `begin`, `submit` and `sent`,
 * which the tests call in that order. An answer arrives some time after the submit, so the tests
 * wait with `until` for the state it brings. The server is disconnected after each test, so that
 * none inherits the answers of another.
 */
import {afterEach, expect, test, vi} from 'vitest';
import {crewAtWork, saved, signedIn, storedPatient} from '../../test/crew';
import {type Answer, connect, disconnect, held, ONE, refusal, until} from '../../test/server';
import {PcrStore} from '../platform/pcrStore';
import type {App} from '../platform/store';
import {login, user} from '../platform/user';
import {vitals} from '../report/vitals';
import {beginTicket, canSubmit, endTicket, nelvSupportTicket as ticket} from './supportTicket';

const CREATE = '/api/NelvSupportTicket/create';
const created: Answer = () => ({status: 200, data: {ticketId: 48213}});
const byEmail = {id: 1, name: 'Email'};
const byPhone = {id: 2, name: 'Phone Number'};

const medic = (): App => {
  const {dispatch, getState} = signedIn();
  return {put: dispatch, state: getState};
};
/** Who writes to support. */
function asking({put, state} = medic(), answer = created) {
  const calls = connect(ONE, {[CREATE]: answer});
  put(login.do.SET_AUTHENTICATION_JWT('token-held'));
  // Has to stand before any `begin`, which copies this address from the user into the new ticket.
  put(user.do.SET_EMAIL('alex@demo.example'));
  const begin = (question: string) => {
    put(beginTicket(state()));
    put(ticket.do.SET_QUESTION_OR_PROBLEM(question));
  };
  const submit = () => {
    // The loading flag is raised here because the worker only lowers it, and lowers it only where
    // it finds it up.
    put(ticket.do.SET_IS_LOADING(true));
    put(ticket.do.CREATE_NELV_SUPPORT_TICKET());
  };
  // Other calls of the store are left out, so that one entry means one ticket; what was sent lies
  // under `body` in the parsed JSON.
  const sent = () => calls.filter(({path}) => path === CREATE).map(({body}) => JSON.parse(body).body);
  return {put, state, begin, submit, sent};
}
afterEach(disconnect);

test.for([
  ['a question by e-mail', {}, true],
  ['blanks for a question', {questionOrProblem: '  '}, false],
  ['no address', {emailAddress: '', phoneNumber: '212-555-0142'}, false],
  ['a call back', {preferredContactMethod: byPhone, phoneNumber: '212-555-0142', emailAddress: ''}, true],
  ['a call back to no number', {preferredContactMethod: byPhone}, false],
  [
    'a call back, and an address that is none',
    {preferredContactMethod: byPhone, phoneNumber: '212-555-0142', emailAddress: 'alex@'},
    false,
  ],
  ['half a number beside the address', {phoneNumber: '212-555'}, false],
  ['a number that no exchange gives', {phoneNumber: '123-456-7890'}, true],
  ['no way to answer', {preferredContactMethod: null}, false],
] as const)('%s: can be sent or not', ([, entered, can]) => {
  const state = signedIn().getState();
  // Each row lays its changes over a ticket that could be sent as it is. 'A call back to no
  // number' therefore fails only because the number is still '' while the phone is the preferred
  // way.
  const nelvSupportTicket = {...state.nelvSupportTicket, emailAddress: 'alex@demo.example', questionOrProblem: 'Where is it?', ...entered};
  expect(canSubmit({...state, nelvSupportTicket})).toBe(can);
});

test('a ticket tells what was asked, and of an open chart all that is stored', async () => {
  const answers = {emailAddress: 'alex@demo.example', phoneNumber: '', questionOrProblem: 'Why?', preferredContactMethod: byEmail};
  const shift = asking();
  shift.begin('Why?');
  shift.submit();
  await until(shift.state, ({nelvSupportTicket}) => nelvSupportTicket.ticketId === 48213 && !nelvSupportTicket.isLoading);
  expect(shift.sent()).toEqual([{...answers, files: [{name: 'info.json', content: {...answers, insideOfPcr: false}}]}]);

  const crew = await crewAtWork();
  const chart = asking(crew.app);
  // Nothing waits for this save. The ticket reads the chart in its turn, so the heart rate must be
  // in `pcr.json` all the same.
  crew.put(vitals.do.SET_HEART_RATE('80'));
  crew.put(vitals.do.VITALS_ACTION_SAVE());
  chart.begin('Why?');
  chart.submit();
  await until(crew.state, ({nelvSupportTicket}) => nelvSupportTicket.ticketId === 48213);
  const [{files}] = chart.sent();
  expect(files).toEqual([
    {name: 'info.json', content: {...answers, insideOfPcr: true}},
    {name: 'pcr.json', content: JSON.parse(JSON.stringify(await crew.report()))},
  ]);
  // The comparison above would also hold if both sides lacked the vitals; this line makes sure
  // that they are there.
  expect(files[1].content.patient.patientVitals).toMatchObject([{heartRate: '80'}]);
});

test('while the server is silent charts are saved; its late answer leaves the next ticket as it is', async () => {
  const answer = held(created);
  const crew = await crewAtWork();
  const {put, state, begin, submit} = asking(crew.app, answer.answer);
  begin('First');
  submit();
  // Lowers the loading flag while the call is still open. When the answer comes, the worker finds
  // no ticket under way and stores the number alone, which leaves the second question untouched.
  put(endTicket());
  put(vitals.do.SET_HEART_RATE('91'));
  put(vitals.do.VITALS_ACTION_SAVE());
  await saved();
  expect((await storedPatient(crew.pcrId)).patientVitals).toMatchObject([{heartRate: '91'}]);
  begin('Second');
  answer.release();
  await until(state, ({nelvSupportTicket}) => nelvSupportTicket.ticketId === 48213);
  expect(state().nelvSupportTicket).toMatchObject({questionOrProblem: 'Second', emailAddress: 'alex@demo.example'});
});

test('a refused ticket stays as it was written, and so does one whose chart cannot be read', async () => {
  const crew = await crewAtWork();
  const {state, begin, submit} = asking(crew.app, () => ({...refusal(400, 'Not now.'), data: {}}));
  const written = {isLoading: false, ticketId: null, questionOrProblem: 'Why?'};
  begin('Why?');
  submit();
  await until(state, ({apiErrorHandler}) => apiErrorHandler.showToast);
  expect(state().nelvSupportTicket).toMatchObject(written);

  // The chart is read before the request is made, so this failure reaches the worker's `catch` and
  // shows as an alert, whereas the refused reply above showed as a toast.
  const reading = vi.spyOn(PcrStore.prototype, 'getPCR').mockRejectedValueOnce(Error('no disk'));
  submit();
  await until(state, ({apiErrorHandler}) => apiErrorHandler.showAlert);
  expect(state().apiErrorHandler.errorMessage).toContain('An error occurred while creating nelv support ticker. Cause: Error: no disk');
  expect(state().nelvSupportTicket).toMatchObject(written);
  reading.mockRestore();
});

test('once a refused ticket has been sent, its refusal is no news any more', async () => {
  // One answer for each call: the first submit is refused, the second gets its number.
  const answers = [refusal(400, 'Not now.'), {status: 200, data: {ticketId: 48213}}];
  const {state, begin, submit} = asking(medic(), () => answers.shift());
  begin('Why?');
  submit();
  await until(state, ({apiErrorHandler}) => apiErrorHandler.showToast);
  submit();
  await until(state, ({nelvSupportTicket}) => nelvSupportTicket.ticketId !== null);
  expect(state().apiErrorHandler.showToast).toBe(false);
});
