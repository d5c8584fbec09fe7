import {text} from '../resources/text';
import {Logger} from './logger';
import {batch, slice} from './slice';
import {type App, type Watcher, watcher} from './store';

export interface AlertButton {
  readonly text: string;
  readonly handler?: () => void;
}
export interface AlertRecord {
  readonly header: string;
  readonly subHeader: string;
  readonly message: string;
  readonly buttons: readonly AlertButton[];
}
/** Its text follows the language, which is known after this file has loaded. */
export const okButton = (handler?: () => void): AlertButton => ({text: text('common.buttons.Ok'), ...(handler && {handler})});
const noAlert: AlertRecord & {readonly showAlert: boolean} = {
  header: '',
  subHeader: '',
  message: '',
  buttons: [{text: 'Ok'}],
  showAlert: false,
};

/** The application's alert: what an action leaves out stays as it was. */
export const alert = slice('alert', noAlert, e => ({
  SHOW_ALERT: e.merge('alert', {showAlert: true}),
  RESET_SHOW_ALERT: e.reset(),
}));
/** Without `buttons` the crew can only take note. */
export type Alert = Partial<AlertRecord> & Pick<AlertRecord, 'message'>;
/** A whole alert, with nothing of one that is still open. */
export const showAlert = ({header = '', subHeader = '', message, buttons = [okButton()]}: Alert) =>
  alert.do.SHOW_ALERT({header, subHeader, message, buttons});
/** The buttons of a question: nothing happens, or `handler` does. */
export const answers = (handler: () => void, stay: 'Cancel' | 'No' = 'Cancel', go: 'Ok' | 'Yes' = 'Ok'): readonly AlertButton[] => [
  {text: text(`common.buttons.${stay}`)},
  {text: text(`common.buttons.${go}`), handler},
];

interface ApiMessage {
  readonly status: number | null;
  readonly message: string;
  /** Where the message goes: "Log", "Toastr", "Alert". */
  readonly display?: readonly {readonly id?: number; readonly name: string}[];
  readonly error?: {readonly message?: string; readonly stackTrace?: string; readonly cause?: string};
}
/** The envelope of every reply of the server. */
export interface ApiResponse<Data = unknown> {
  readonly status: number | null;
  readonly data?: Data;
  readonly messages?: readonly ApiMessage[];
  /** What the Ok of the error alert does: "handleBadJwt" and "logout" sign the user out. */
  readonly callback?: string;
  readonly error?: {readonly message?: string; readonly stackTrace?: string; readonly cause?: string};
  /** Made on this device: the server can't be reached. */
  readonly unreachable?: true;
  /** The renewed bearer token. */
  readonly authenticationJwt?: string | null;
}
const noError = {
  error: null as ApiResponse | null,
  showAlert: false,
  showToast: false,
  /** The crew has gone on without closing the toast: a sign in the title bar stands for it. */
  toastAside: false,
  callback: undefined as string | undefined,
  errorMessage: '',
};
/** An alert waits for its answer, and a notice that no call has brought for being closed. */
const staying = (state: typeof noError) => (state.showAlert || (state.showToast && !isToast(state.error)) ? state : {});
export const apiErrorHandler = slice('apiErrorHandler', noError, e => ({
  RESET_API_ERROR_HANDLER: e.reset(),
  // What an upload met is old news at the next attempt and on another patient's chart.
  'submitChart/SET_PRE_SUBMIT_CHART': e.reset(staying),
  'home/CLEAR_SELECTED_PCR': e.reset(staying),
  // So is what a ticket met; what the crew has put aside was about something else.
  'nelvSupportTicket/CREATE_NELV_SUPPORT_TICKET': e.reset(state => (state.toastAside ? state : staying(state))),
  SHOW_ALERT: e.set('showAlert'),
  SHOW_TOAST: e.set('showToast', {toastAside: false}),
  HANDLE_API_ERROR: e.set('error'),
}));
export const handleApiError = apiErrorHandler.do.HANDLE_API_ERROR;

/** A call that broke off on this device: shown as an alert, and logged. */
export const createBrokenCallResponse = (message: string): ApiResponse<never> => ({
  status: null,
  messages: [
    {
      status: null,
      display: [
        {id: 3, name: 'Alert'},
        {id: 1, name: 'Log'},
      ],
      message,
    },
  ],
});

/** The session can't go on: the Ok of this alert signs out. */
export const signInAgain = (): ApiResponse => ({
  status: 0,
  callback: 'logout',
  messages: [{status: 0, display: [{name: 'Alert'}], message: text('server.signInAgain')}],
});

/** The message of the reply's own status: the one that is shown. A refusal that doesn't say where is told like most. */
function toldOf(reply: ApiResponse | null) {
  const told = reply?.messages?.find(({status}) => status === reply.status);
  const usual = told?.status === 200 ? [] : [{name: 'Toastr'}];
  return told && {...told, display: told.display ?? usual};
}
/** Whether the crew hears of a failed call by a toast. */
export const isToast = (reply: ApiResponse | null): boolean => toldOf(reply)?.display.some(({name}) => name === 'Toastr') ?? false;

/** Shows a failed call as its message asks: as alert, toast or log line. */
function showApiError({state, put}: App) {
  const {error} = state().apiErrorHandler;
  if (!error?.messages?.length) {
    Logger.error(`API Error: ${error ? `Status: ${error.status} No error messages sent back from the server.` : ''}`);
    return;
  }
  const told = toldOf(error);
  if (!told) {
    Logger.error('An error occurred during handleApiErrorSaga. Cause: no message has the status of the reply');
    return;
  }
  const outdated = error.status === null && told.message.includes('TypeError: Failed to fetch');
  const errorMessage = outdated
    ? `${told.message}: The error may be due to a client - server version mismatch. Please update the app to the latest version.`
    : `${told.message} Status: ${told.status}`;
  const shown = (kind: string) => told.display.some(({name}) => name === kind);
  const {SET_ERROR_MESSAGE, SET_CALLBACK, SHOW_TOAST, SHOW_ALERT} = apiErrorHandler.do;
  const open = [...(shown('Toastr') ? [SHOW_TOAST(true)] : []), ...(shown('Alert') ? [SHOW_ALERT(true)] : [])];
  // What is only logged leaves the notice that is being read.
  if (open.length) put(batch([SET_ERROR_MESSAGE(errorMessage), ...(error.callback ? [SET_CALLBACK(error.callback)] : []), ...open]));
  if (!shown('Log')) return;
  // The server may quote the report that it refuses.
  Logger.error(`API Error: Status: ${told.status}`);
  Logger.sensitive(`API Error: ${errorMessage} ${told.error ? `Stack Trace: ${told.error.stackTrace}` : ''}`);
}
export const failureWatchers: readonly Watcher[] = [watcher({name: 'handleApiErrorSaga', on: [handleApiError], run: showApiError})];
