/*
 * Keeps the support ticket that the user is writing, says whether it can be sent, and sends it
 * together with the open chart. The form's fields write into the slice, and
 * `CREATE_NELV_SUPPORT_TICKET` starts the worker. The worker builds the request from the state,
 * calls the server and puts the number or the error back. Since the form can be closed and opened
 * anew while a call is under way, the module variable `sent` remembers which call is the latest.
 */
import {type Form, rowsOf} from '../controls/rows/formField';
import {api, type SupportTicketRequest} from '../platform/api';
import {createBrokenCallResponse, handleApiError} from '../platform/failures';
import {PcrStore} from '../platform/pcrStore';
import {inTurn} from '../platform/reportLock';
import {batch, slice} from '../platform/slice';
import {type Job, watcher} from '../platform/store';
import type {PicklistOption} from '../reference/picklistOption';
import {openReportId} from '../report/engine/home';
import {entrySection} from '../report/engine/section';
import type {State} from '../state';

const EMAIL_CONTACT_METHOD: PicklistOption = {id: 1, name: 'Email'};
const PHONE_CONTACT_METHOD: PicklistOption = {id: 2, name: 'Phone Number'};
const CONTACT_METHOD_OPTIONS = [EMAIL_CONTACT_METHOD, PHONE_CONTACT_METHOD];

/**
 * Also what `user/RESET_USER` brings back, so that the next user doesn't find the question of the
 * last one.
 */
const initial = {
  emailAddress: '',
  phoneNumber: '',
  questionOrProblem: '',
  showModal: false,
  isLoading: false,
  ticketId: null as string | number | null,
  preferredContactMethod: EMAIL_CONTACT_METHOD as PicklistOption | null,
};
/** The ticket being written, and the number of the last one sent. */
export const nelvSupportTicket = slice('nelvSupportTicket', initial, e => ({
  CREATE_NELV_SUPPORT_TICKET: e.event(),
  'user/RESET_USER': e.reset(),
}));
const set = nelvSupportTicket.do;

const {text, number, single, area} = rowsOf(nelvSupportTicket);
export const ticketForm: Form<typeof initial> = {initial, record: state => state.nelvSupportTicket};
export const ticketFields = [
  text('emailAddress', 'Email Address', {testId: 'Address', atOnce: true, wide: 'wide'}),
  number('phoneNumber', 'Phone Number', {id: 'PhoneNumber', mask: 'phone', atOnce: true, wide: 'phone-wide'}),
  single('preferredContactMethod', 'Preferred contact method', {options: () => CONTACT_METHOD_OPTIONS, wide: 'phone-wide'}),
  area('questionOrProblem', 'Question or Problem', {lines: 3, length: 10_000, wide: 'wide'}),
];

/** An empty ticket, to be answered to the address that the user signed in with. */
export const beginTicket = ({user}: State) => batch([set.SET_TICKET_ID(null), ...emptied(), set.SET_EMAIL_ADDRESS(user.email)]);
const emptied = () => [
  set.SET_EMAIL_ADDRESS(''),
  set.SET_QUESTION_OR_PROBLEM(''),
  set.SET_PHONE_NUMBER(''),
  set.SET_PREFERRED_CONTACT_METHOD(EMAIL_CONTACT_METHOD),
  set.SET_IS_LOADING(false),
];
export const endTicket = () => batch(emptied());

/**
 * An optional entry may be left out, but one that is begun must be complete: '' passes, '212-555'
 * doesn't.
 */
const isEmptyOr = (format: RegExp, value: string) => value === '' || format.test(value);
/** Whether there is a question and a way to answer it. */
export function canSubmit({nelvSupportTicket: ticket}: State): boolean {
  const {emailAddress, phoneNumber, questionOrProblem, preferredContactMethod} = ticket;
  // Maps the name of each contact method to what was entered for it. Without a preferred method
  // the look-up with null finds nothing, and the ticket can't be sent.
  const contacts = new Map([
    [EMAIL_CONTACT_METHOD.name, emailAddress],
    [PHONE_CONTACT_METHOD.name, phoneNumber],
  ]);
  // The preferred contact must be filled in, and the other one must be well formed if it is there.
  // With a call back to '212-555-0142', an empty address passes but 'alex@' fails.
  return (
    Boolean(questionOrProblem.trim() && contacts.get(preferredContactMethod?.name ?? null)?.trim()) &&
    isEmptyOr(/^[\w.%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}$/, emailAddress) &&
    isEmptyOr(/^\d{3}-\d{3}-\d{4}$/, phoneNumber)
  );
}

async function requestOf(at: State): Promise<SupportTicketRequest> {
  const {emailAddress, phoneNumber, questionOrProblem, preferredContactMethod} = at.nelvSupportTicket;
  const answers = {emailAddress, phoneNumber, questionOrProblem, preferredContactMethod};
  // Without an open chart there is no `pcr.json`, and `insideOfPcr` is false.
  const pcrId = openReportId(at);
  // What was typed until now is stored first. The call takes no turn: a chart must be saved while the server is silent.
  const report = pcrId ? await inTurn('createSupportTicketSaga', () => new PcrStore(at.user.serviceId).getPCR(pcrId)) : undefined;
  const info = {name: 'info.json', content: {...answers, insideOfPcr: Boolean(pcrId)}};
  return {...answers, files: report ? [info, {name: 'pcr.json', content: report}] : [info]};
}

/** The last ticket sent: an answer that comes after "Cancel" ends no later one. */
let sent: object | undefined;
async function createSupportTicket({at, put, state}: Job) {
  // A fresh object serves as the mark of this call; it is compared by identity, so no two calls
  // share one.
  const mine = {};
  sent = mine;
  // Lowers the flag only for the latest call and only while it is up. If a first ticket is
  // cancelled and a second one sent, the first answer finds another mark in `sent` and leaves the
  // second one loading.
  const ended = () => (sent === mine && state().nelvSupportTicket.isLoading ? [set.SET_IS_LOADING(false)] : []);
  try {
    // `requestOf` is awaited inside the `try`, so that a chart that can't be read ends the loading
    // and is reported like a broken call.
    const reply = await api.createNelvSupportTicket({put, state}, await requestOf(at));
    // Flag and number go in one batch, so that nobody sees the ticket done but without its number.
    // A reply without a number leaves `ticketId` as it was.
    put(batch([...ended(), ...(reply.data?.ticketId ? [set.SET_TICKET_ID(reply.data.ticketId)] : [])]));
    if (reply.messages) put(handleApiError(reply));
  } catch (error) {
    put(batch(ended()));
    put(handleApiError(createBrokenCallResponse(`An error occurred while creating nelv support ticker. Cause: ${error}`)));
  }
}
/** It belongs to no report. */
export const supportTicketSection = entrySection(nelvSupportTicket)({
  watchers: [watcher({name: 'createSupportTicketSaga', on: [set.CREATE_NELV_SUPPORT_TICKET], run: createSupportTicket})],
});
