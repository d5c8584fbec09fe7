import {text} from '../resources/text';
import {EndOfSupportStore} from './endOfSupport';
import type {ApiResponse} from './failures';
import {Logger} from './logger';
import {settings} from './settings';
import type {App, Job} from './store';
import {type AuthState, isSameSignIn, login} from './user';
import {getClientVersion} from './version';

export const HttpStatus = {
  SUCCESS_200: 200,
  BAD_REQUEST_400: 400,
  UNAUTHORIZED_401: 401,
  NOT_FOUND_404: 404,
  CONFLICT_409: 409,
  SERVICE_UNAVAILABLE_503: 503,
  VERSION_NOT_SUPPORTED_505: 505,
} as const;

const DISPLAYS = {Log: 1, Toastr: 2, Alert: 3} as const;
const failure = (status: number, message: string, ...displays: (keyof typeof DISPLAYS)[]): ApiResponse<never> => ({
  status,
  messages: [{status, message, display: displays.map(name => ({id: DISPLAYS[name], name}))}],
});
/** A failure found on the device, shown like one of the server's. */
export const createMockErrorResponse = (status: number, text: string) => failure(status, text, 'Toastr');
const createInvalidAuthenticationResponse = (): ApiResponse<never> => ({
  ...failure(HttpStatus.UNAUTHORIZED_401, text('server.invalidToken'), 'Alert', 'Log'),
  callback: 'handleBadJwt',
});
const createClientServerVersionMismatchResponse = () =>
  failure(HttpStatus.VERSION_NOT_SUPPORTED_505, text('server.versionMismatch'), 'Toastr');
export const createFallbackResponse = ({status, error}: Partial<ApiResponse> = {}): ApiResponse<never> =>
  status && error
    ? failure(status, `${error.message} Stack Trace: ${error.stackTrace} Cause: ${error.cause}`, 'Toastr', 'Log')
    : {
        ...failure(HttpStatus.NOT_FOUND_404, EndOfSupportStore.getEosMessageForVersion() ?? text('server.unreachable'), 'Toastr', 'Log'),
        // A refusal without a word is an answer, too.
        ...(status && status < 500 ? {} : {unreachable: true}),
      };

/** The status that counts is the one in the envelope. */
function classify<Data>(reply: ApiResponse<Data>): ApiResponse<Data> {
  const {status} = reply;
  // Servers also write null where they have none.
  const messages = reply.messages ?? [];
  if (status && status >= 200 && status < 400) return reply;
  if (status === HttpStatus.SERVICE_UNAVAILABLE_503 && messages[0]) EndOfSupportStore.crudEndOfSupportForVersion(messages[0].message);
  if (status === HttpStatus.VERSION_NOT_SUPPORTED_505) return createClientServerVersionMismatchResponse();
  return messages.length ? reply : createFallbackResponse(reply);
}
/** A gateway's page, or that of a hotel's network: never a success, whatever its status says. */
function classifyPage({status, headers}: Response) {
  if (status === HttpStatus.UNAUTHORIZED_401 && headers.has('www-authenticate')) return createInvalidAuthenticationResponse();
  if (status === HttpStatus.VERSION_NOT_SUPPORTED_505) return createClientServerVersionMismatchResponse();
  return createFallbackResponse();
}

interface Call {
  readonly method?: 'GET';
  /** The milliseconds after which an answer that doesn't come is a failure; without them the call waits. */
  readonly limit?: number;
  /** Of a worker that may be ended before. */
  readonly signal?: AbortSignal | undefined;
  readonly payload?: unknown;
  /** None: the call is made without one. */
  readonly token?: string;
}
/** A page that has slept finds the time over when it wakes. What has come meanwhile it reads first, and a slow tablet needs seconds for that. */
function atLimit(limit: number, end: () => void) {
  const due = performance.now() + limit;
  setTimeout(() => (performance.now() > due + 1000 ? setTimeout(end, 5000) : end()), limit);
}

/** Never fails: what goes wrong comes back as an envelope whose message can be shown. */
async function send<Data>(path: string, {method, limit, signal, payload, token}: Call): Promise<ApiResponse<Data>> {
  const url = `${settings.NELV_API_URL ?? ''}${path}`;
  const headers: Record<string, string> = {version: getClientVersion()};
  if (token !== undefined) headers.Authorization = `Bearer ${token}`;
  // A number that the browser, or a gateway on the way, has kept would be that of another chart.
  const call: RequestInit = method
    ? {method, headers, cache: 'no-store'}
    : {method: 'POST', headers: {'Content-Type': 'application/json', ...headers}, body: JSON.stringify({body: payload})};
  // `AbortSignal.any` would do this, but for years of tablets that lack it: they would take its absence for that of the server.
  const given = new AbortController();
  const giveUp = () => given.abort();
  if (limit) atLimit(limit, giveUp);
  if (signal?.aborted) giveUp();
  signal?.addEventListener('abort', giveUp);
  Logger.apiCall(method ?? 'POST', url);
  try {
    const reply = await fetch(url, {...call, signal: given.signal});
    const body: unknown = await reply.json().catch(() => undefined);
    if (typeof body !== 'object' || !body) return classifyPage(reply);
    return classify({...(body as ApiResponse<Data>), authenticationJwt: reply.headers.get('authentication')});
  } catch {
    return createFallbackResponse();
  }
}

/** A call made to sign in: it carries no token. */
const open =
  <Payload, Data>(path: string, row: Pick<Call, 'limit'> = {}) =>
  (payload: Payload) =>
    send<Data>(path, {...row, payload});

/** A call with the token held. `renews`: the reply's token takes its place; one that carries none leaves it. */
const secured =
  <Payload = object, Data = unknown>(path: string, row: Pick<Call, 'method' | 'limit'> & {renews?: (data?: Data) => boolean} = {}) =>
  async ({put, state, signal}: App & Pick<Job, 'signal'>, payload: Payload) => {
    const {user, login: held} = state();
    const reply = await send<Data>(path, {method: row.method, limit: row.limit, signal, payload, token: held.authenticationJwt ?? ''});
    const token = reply.status === HttpStatus.SUCCESS_200 && row.renews?.(reply.data) && reply.authenticationJwt;
    if (token && isSameSignIn(user, state().user)) put(login.do.SET_AUTHENTICATION_JWT(token));
    return reply;
  };
const always = {renews: () => true};

/** How long the crew waits for a silent server before the device looks for a way without it, in milliseconds. */
const SILENCE_LIMIT = 20_000;
/** Whether the server keeps silent. The call itself goes on. */
export const isSilent = (call: Promise<unknown>): Promise<boolean> =>
  Promise.race([call.then(() => false), new Promise<boolean>(done => atLimit(SILENCE_LIMIT, () => done(true)))]);
/** Whether a call meets no server, such as behind a network's guest page, a silent one, or one that has failed itself. */
export const isUnanswered = async (call: Promise<ApiResponse>): Promise<boolean> => {
  if (await isSilent(call)) return true;
  const {unreachable, status} = await call;
  return unreachable === true || (status !== null && status >= 500 && status !== HttpStatus.VERSION_NOT_SUPPORTED_505);
};

export interface SignInReply {
  /** `username` is the user's name in the service's database. */
  readonly user: {readonly userId: string | number; readonly username: string; readonly email?: string | null};
  readonly services?: readonly {readonly id: string | number; readonly name: string; readonly userId: string | number}[] | null;
  readonly endOfSupport?: {readonly endOfSupportSet: boolean; readonly endOfSupportMessage: string};
}
export interface ClientDataReply {
  readonly id: string;
  /** JSON of {entity}, or {rules} when `contentType` is "RULES". */
  readonly docData?: string;
  readonly contentType: string;
  readonly contentDataType: string;
  readonly createDateTime: string;
}
interface GlobalDataKey {
  readonly id: string;
  readonly lastUpdatedTime: string;
}
export interface GlobalDataReply extends GlobalDataKey {
  readonly docGroup: string;
  readonly docData?: string;
  readonly dataSize: number;
}

interface SubmitChartRequest {
  readonly userId: number;
  readonly prid: string;
  readonly serviceId: number;
  readonly pcrDocumentName: string;
  readonly debugMode: boolean;
  /** The whole report as JSON. */
  readonly pcrContent: string;
}

/** A patient whom the server knows. */
export interface PatientSearchResult {
  readonly ptid: string | number;
  readonly serviceId: string | number;
  readonly name?: string | null;
  readonly dob?: string | null;
  readonly last4Ssn?: string | null;
  /** The last record, by whichever service, and that of this one. */
  readonly lastRecordSystem?: string | null;
  readonly lastRecordService?: string | null;
}
interface PatientSearchReply {
  readonly searchResults?: readonly PatientSearchResult[];
  readonly totalAvailableResults: number;
  readonly totalSearchResults: number;
}
/** What the server knows of a patient: each value with its place in the report. */
export interface PatientRecord {
  readonly patientData: readonly {readonly appStateLocation: string; readonly value?: unknown}[];
  readonly servicePtid?: string | null;
}
const PATIENT = {limit: 30_000};
/** After it the crew can try again. What is never given up keeps its connection, and browsers open only six to a server. */
const SHORT = {limit: 60_000};
/** What has photos in it, over a poor line. A chart that is sent twice has the same number. */
const LONG = {limit: 15 * 60_000};

/** A value of the dispatch system, and where in the report it belongs. */
export interface CadField {
  readonly id: string;
  readonly value: unknown;
  readonly displayLabel: string;
  /** Up to three keys joined by dots; what has none is only shown. */
  readonly appStateLocation?: string | null;
  /** Whether its box is on by itself. */
  readonly performImport: boolean;
  readonly isAllowedToToggleImport: boolean;
}
export interface CadRecord {
  readonly cadData: readonly CadField[];
}
interface CadRequest {
  readonly serviceId: number;
  readonly userId: number;
  readonly filters?: readonly {readonly name: 'UnitId'; readonly value: number}[];
}
interface CadReply {
  readonly userCanDisableUnitFilter: boolean;
  readonly cadRecords?: readonly CadRecord[];
}

export interface SupportTicketRequest {
  readonly emailAddress: string;
  readonly phoneNumber: string;
  readonly questionOrProblem: string;
  readonly preferredContactMethod: {readonly id: string | number | null; readonly name: string | null} | null;
  /** Each with its JSON as it is, neither as text nor encoded. */
  readonly files: readonly {readonly name: string; readonly content: object}[];
}

/** A time at which a monitor was switched on. */
export interface PowerOnTime {
  readonly id: number;
  /** "MM/DD/YYYY HH:MM:SS", as is `dateReceived`. */
  readonly powerOn: string;
  readonly monitorSerial: string;
  readonly deviceType: string;
  /** Empty while the server has no data. */
  readonly dateReceived?: string | null;
  readonly serviceId: string | number;
}
type Measured = string | null;
/** What a monitor recorded at one moment: vitals, and perhaps a procedure. */
export interface MonitorEvent {
  readonly id: number;
  /** By the monitor's clock: "2024-03-05T14:07:09". */
  readonly dtDevice: string;
  readonly description: string;
  readonly heartRate?: Measured;
  readonly spo2?: Measured;
  readonly respirationRate?: Measured;
  readonly systolicBP?: Measured;
  readonly diastolicBP?: Measured;
  readonly etCO2?: Measured;
  readonly spCO?: Measured;
  readonly spMet?: Measured;
  readonly temperature?: Measured;
  readonly temperatureType?: string | null;
  readonly importByDefault: boolean;
  /** The kind of procedure; empty when there are only vitals. */
  readonly procedure?: string | null;
  readonly procedureAction?: string | null;
  readonly procedureComments?: string | null;
  readonly procedureDetail1?: string | null;
  readonly procedureDetail2?: string | null;
  readonly procedureDetail3?: string | null;
  readonly eventVitals?: EventVitals | null;
}
/** The vitals of an event as the report's row holds them, but for methods, which are ids. */
export interface EventVitals {
  readonly key: string;
  readonly date: string;
  readonly time: string;
  readonly dateTime?: string | null;
  readonly comments?: string | null;
  /** The key of the procedure of the same event, and its kind. */
  readonly clientEventId?: string | number | null;
  readonly vsAction?: string | null;
  readonly isEkgImport?: number | null;
  readonly heartRate?: Measured;
  readonly systolicBP?: Measured;
  readonly diastolicBP?: Measured;
  readonly respirationRate?: Measured;
  readonly spo2?: Measured;
  readonly etCO2?: Measured;
  readonly spCO?: Measured;
  readonly spMet?: Measured;
  readonly temperature?: Measured;
  readonly temperatureType?: string | null;
  readonly bloodPressureMethod?: string | number | null;
  readonly temperatureMethod?: string | number | null;
}
/** A strip or a trend that a monitor printed. */
export interface MonitorReport {
  readonly id: number;
  readonly description?: string | null;
  readonly fileName?: string | null;
  readonly imageSize: number;
}
interface ReportImageReply {
  readonly reportImage?: {readonly blobData?: string | null; readonly fileName?: string | null} | null;
}

/** Every call that the server answers. */
export const api = {
  doLogin: open<{username: string; password: string}, SignInReply>('/api/Login/login', SHORT),
  doGetUserType: open<{username: string}, {userType: string}>('/api/DatabaseAmb/get-user-type', SHORT),
  doAuthentication: open<{serviceId: number; username: string; password: string}, {authState: AuthState}>('/Authentication', SHORT),
  getClientData: secured<{clientData: readonly {id: string; createDateTime: string}[]}, readonly ClientDataReply[]>(
    '/api/ClientData/retrieve',
  ),
  getGlobalDataPagination: secured<{globalData: readonly GlobalDataKey[]}, readonly {docIds: readonly string[]}[]>(
    '/api/GlobalData/retrievePagination',
  ),
  getGlobalData: secured<{globalData: readonly GlobalDataKey[]}, readonly GlobalDataReply[]>('/api/GlobalData/retrieve'),
  doSubmitChart: secured<SubmitChartRequest, {prid?: string | number}>('/api/DataMapping/pcr-to-oracle', {...always, ...LONG}),
  fetchPRID: secured<void, {prid?: string | number}>('/api/DatabaseAmb/prid', {
    ...SHORT,
    method: 'GET',
    renews: data => Boolean(data?.prid),
  }),
  doCadImport: secured<CadRequest, CadReply | null>('/api/Cad/retrieve', {...always, ...SHORT}),
  doCityStateLookup: secured<{zipCode: string}, {cityStateLookup?: {city: string; state: string}}>('/api/CityStateLookup', {
    ...always,
    ...SHORT,
  }),
  performSearch: secured<{filters: readonly {id: string; value: string | null}[]}, PatientSearchReply>(
    '/api/PatientSearch/search',
    PATIENT,
  ),
  getPatientData: secured<Pick<PatientSearchResult, 'ptid'>, PatientRecord>('/api/PatientSearch/retrieve', PATIENT),
  createNelvSupportTicket: secured<SupportTicketRequest, {ticketId: string | number}>('/api/NelvSupportTicket/create', LONG),
  fetchPowerOnTimes: secured<{fromHours?: unknown; monitor?: unknown}, {powerOnTimes: readonly PowerOnTime[]}>(
    '/api/Daxoran/power-on-times',
    SHORT,
  ),
  fetchEventsAndReports: secured<
    {powerOnTimeId: number},
    {events?: readonly MonitorEvent[] | null; reports?: readonly MonitorReport[] | null}
  >('/api/Daxoran/events-and-reports', SHORT),
  fetchReportImage: secured<{reportId: number}, ReportImageReply>('/api/Daxoran/report-image', SHORT),
};
