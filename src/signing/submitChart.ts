import {api, createMockErrorResponse, HttpStatus} from '../platform/api';
import {isDeviceFull} from '../platform/deviceFull';
import {type ApiResponse, createBrokenCallResponse, handleApiError} from '../platform/failures';
import {reasonToStay} from '../platform/guards';
import {localItem} from '../platform/localItem';
import {Logger} from '../platform/logger';
import {holdChart, releaseChart} from '../platform/oneTab';
import {pcr} from '../platform/pcr';
import {type PcrDocument, PcrStore} from '../platform/pcrStore';
import {inTurn, isAwaited} from '../platform/reportLock';
import {settings} from '../platform/settings';
import {type Action, slice} from '../platform/slice';
import {type Job, type Watcher, watcher} from '../platform/store';
import {isSameSignIn} from '../platform/user';
import {listGone} from '../report/engine/chartList';
import {home, openReportId} from '../report/engine/home';
import {forgetUnsaved, leaveTaken, retryUnsaved, showWaiting, withAllUnsaved} from '../report/engine/saves';
import {text} from '../resources/text';

const initial = {
  prid: '' as string | undefined,
  /** Opens the uploaded report. */
  mvxUrl: '' as string | undefined,
  inProgress: false,
  success: false,
  failure: false,
  responseMessage: '' as string | undefined,
  validationMessage: [] as readonly string[],
};
type SubmitChartResult = typeof initial;

/** The state of the open report's upload. */
export const submitChart = slice('submitChart', initial, e => ({
  SET_PRE_SUBMIT_CHART: e.run(state => ({...state, inProgress: true, success: false, failure: false})),
  SET_POST_SUBMIT_CHART: e.merge('submitChart', {inProgress: false}),
  SET_SUBMIT_CHART_STATE: e.merge('submitChart'),
  RESET_STATE: e.reset(),
  'user/RESET_USER': e.reset(),
}));

/** The reports on their way to the server. They can be left and opened again meanwhile, but not uploaded twice. */
const underWay = new Set<string>();

/** What became of the last upload of a report that is opened. */
export function loadSubmitChart({pcrId, submitChart: stored}: PcrDocument): readonly Action[] {
  const result = stored as Partial<SubmitChartResult> | undefined;
  return [submitChart.do.SET_SUBMIT_CHART_STATE(underWay.has(pcrId) ? {inProgress: true} : (result ?? {}))];
}

/** Ends an upload with a message for the crew. */
class UploadFailed extends Error {
  constructor(
    message: string,
    /** Shown as it asks to be. */
    readonly reply?: ApiResponse,
  ) {
    super(message);
  }
}
const refused = (message: string) => new UploadFailed(message, createMockErrorResponse(HttpStatus.CONFLICT_409, message));
const broken = (step: string, error: unknown) => {
  const message = `An error occurred during ${step}. Cause: ${(error instanceof Error && error.message) || 'unknown'}`;
  return new UploadFailed(message, createBrokenCallResponse(`An error occurred during ${step}. Cause: ${error}`));
};

interface ServerError {
  readonly message?: string;
  readonly stackTrace?: string;
  readonly cause?: ServerError | string;
}
/** For support, on the device's console. */
function printError(error: ServerError | string, number = 1) {
  const {message, stackTrace, cause} = typeof error === 'string' ? {message: error} : error;
  const dashes = '-'.repeat(17);
  console.error(`${dashes}Error number: ${number}${dashes}`);
  Logger.sensitive(message, 'Error message');
  Logger.sensitive(`Error stackTrace: ${stackTrace ?? 'none'}`);
  if (cause) printError(cause, number + 1);
  else console.error('Error cause: none');
}
function messageOf(reply: ApiResponse, otherwise: string): string {
  if (reply.error) printError(reply.error);
  return reply.messages?.find(({status}) => status === reply.status)?.message ?? otherwise;
}

/** Numbers of charts in which a full device could not store them: sent again, a chart has the same. */
const numbers = new Map<string, string>();
async function newNumber(job: Job): Promise<string> {
  const reply = await api.fetchPRID(job);
  const prid = reply.data?.prid;
  if (reply.status === HttpStatus.SUCCESS_200 && prid) return String(prid);
  const reason = messageOf(reply, text('share.noPRID'));
  throw new UploadFailed(`An error occurred during fetching PRID: ${reason}`, reply);
}
/** The report with the number that it keeps through all its uploads, and with what a full device could not store: it gets room by the upload. */
async function fetchPrid(job: Job, store: PcrStore, pcrId: string): Promise<PcrDocument> {
  const read = async () => {
    const stored = await store.getPCR(pcrId);
    if (!stored) throw Error('The chart is not on this device');
    const report = withAllUnsaved(stored);
    if (!report) throw refused(text('share.changesNotStored'));
    return report;
  };
  const report = await inTurn('fetchPridSaga', async () => {
    await retryUnsaved(pcrId, job);
    return read();
  });
  if (report.prid) return report;
  const prid = numbers.get(pcrId) ?? (await newNumber(job));
  numbers.set(pcrId, prid);
  const isHere = await store
    .changePCR(pcrId, stored => ({...stored, prid}))
    .catch(error => {
      Logger.errorObj('The PRID is not stored', error);
      return true;
    });
  // Deleted meanwhile, it must not go.
  if (!isHere) throw Error('The chart is not on this device');
  return {...(await read()), prid};
}

const urlSwitch = localItem('USE_GET_PCR_URL_IN_QR_CODE');
/** Where the uploaded report can be seen, for services that offer it. */
async function reportUrl(serviceId: string, prid: string): Promise<string | undefined> {
  if (settings.USE_GET_PCR_URL_IN_QR_CODE !== 'true' && urlSwitch.read() !== 'true') return undefined;
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(`${serviceId}:${prid}`));
  const token = Array.from(new Uint8Array(digest), byte => byte.toString(16).padStart(2, '0')).join('');
  return `${settings.NELV_API_URL ?? ''}/api/Pcr/get-pcr-special?serviceId=${serviceId}&prid=${prid}&token=${token}`;
}

async function post(job: Job, report: PcrDocument): Promise<Partial<SubmitChartResult>> {
  const {userId, serviceId} = job.at.user;
  Logger.info(`User: ${userId} is submitting ${report.pcrId} in service: ${serviceId}`);
  const reply = await api.doSubmitChart(job, {
    userId: Number(userId),
    prid: String(report.prid),
    serviceId: Number(serviceId),
    pcrDocumentName: report.pcrId,
    debugMode: false,
    pcrContent: JSON.stringify(report),
  });
  Logger.info(`SubmitChartResponse status: ${reply.status}`);
  if (reply.status !== HttpStatus.SUCCESS_200) {
    throw new UploadFailed(messageOf(reply, text('share.refused')), reply);
  }
  if (!reply.data?.prid) throw new UploadFailed('No PRID available in the response');
  const prid = String(reply.data.prid);
  Logger.sensitive(`New PRID: ${prid}`, 'New PRID created');
  const mvxUrl = await reportUrl(serviceId, prid).catch(error => {
    Logger.errorObj('No link to the uploaded chart', error);
    return undefined;
  });
  return {prid, mvxUrl, success: true, failure: false, responseMessage: undefined};
}

/** What the crew documents. */
const contentOf = ({submitChart: _, rules: __, prid: ___, ...content}: PcrDocument) => JSON.stringify(content);

/** Takes an uploaded report off the device; false when it was changed since it was `posted`, and stays. */
async function removeUploaded(store: PcrStore, pcrId: string, posted: string): Promise<boolean> {
  let removed: PcrDocument | undefined;
  let isChanged = false;
  const isDone = (stored: PcrDocument) => {
    const report = withAllUnsaved(stored);
    isChanged = !report || contentOf(report) !== posted;
    removed = isChanged ? undefined : stored;
    return !isChanged;
  };
  // Not there any more, it was deleted or uploaded elsewhere: nothing of it waits for another upload.
  await store.removePCR(pcrId, isDone).catch(error => {
    throw isDeviceFull(error) ? refused(text('share.notRemoved')) : error;
  });
  // Typed while it was being removed.
  if (!removed || !isAwaited(pcrId)) return !isChanged;
  await store.createPcrDoc(removed);
  return false;
}

/**
 * Sends the open report to the server and takes it off the device, whatever the crew does meanwhile.
 * A report that was changed since stays: what was typed last would be lost with it.
 */
async function uploadChart(job: Job) {
  const {at, state, put} = job;
  const pcrId = openReportId(at);
  if (underWay.has(pcrId)) return;
  underWay.add(pcrId);
  const store = new PcrStore(at.user.serviceId);
  const isSignedIn = () => isSameSignIn(at.user, state().user);
  const isOpen = () => openReportId(state()) === pcrId;
  const end = (result: Partial<SubmitChartResult>) => {
    underWay.delete(pcrId);
    if (isOpen()) put(submitChart.do.SET_POST_SUBMIT_CHART(result));
    showWaiting(pcrId, job);
  };
  let step = 'fetching PRID';
  try {
    const report = await fetchPrid(job, store, pcrId);
    // Nobody's token, or another user's, would go with it.
    if (!isSignedIn()) throw new UploadFailed('Signed out before the chart was uploaded');
    step = 'chart submission';
    const result = await post(job, report);
    const posted = contentOf(report);
    if (isOpen()) put(home.do.FINISH_ENTRIES());
    await inTurn('saveSubmitChart', async () => {
      // Once it was left here, another tab may have opened it.
      const isFree = (await holdChart(pcrId)) && !(isOpen() && reasonToStay()?.isQuestion);
      try {
        if (!isFree || !(await removeUploaded(store, pcrId, posted))) throw refused(text('share.changedMeanwhile'));
        forgetUnsaved(pcrId);
        listGone(pcrId, job);
        end(result);
        await releaseChart(pcrId);
      } catch (error) {
        if (!isOpen()) await releaseChart(pcrId);
        throw error;
      }
    });
    Logger.info(`PCR: ${pcrId} deleted by user: ${at.user.userId} in service: ${at.user.serviceId}`);
    put(home.do.GET_ALL_PCR_DOCS());
  } catch (error) {
    const {message, reply} = error instanceof UploadFailed ? error : broken(step, error);
    const result = {success: false, failure: true, responseMessage: message};
    // The next sign-in mends that.
    const isSignInOver = reply?.status === HttpStatus.UNAUTHORIZED_401;
    await inTurn('saveSubmitChart', async () => {
      const isHere = await store
        .changePCR(pcrId, report => ({...report, submitChart: {...initial, ...result, responseMessage: isSignInOver ? '' : message}}))
        .catch(error => {
          put(pcr.do.THROW_PCR_EXCEPTION(`saveSubmitChart() error: ${error}`));
          return true;
        });
      end(isHere ? result : {...result, responseMessage: ''});
      if (!isHere) leaveTaken(pcrId, job);
      else if (reply && isSignedIn()) put(handleApiError(reply));
    });
  }
}

export const submitChartWatchers: readonly Watcher[] = [
  watcher({name: 'uploadChart', on: [submitChart.do.SET_PRE_SUBMIT_CHART], run: uploadChart}),
];
