/*
 * Brings what monitors recorded into the open report. Pages put actions into the slice; the
 * watchers answer the fetching ones by calling the server and putting the results back, while
 * other actions only change the state. What is chosen stays in the slice until saveMonitorImport
 * writes it into the report. The attachments go the other way: the report owns their list, and the
 * section copies it into the slice on loading and after each change that touches it, adding
 * pictures already fetched. A power-on time must be selected before its events and reports are
 * asked for.
 */
import {api, HttpStatus, isSilent, type MonitorEvent, type MonitorReport, type PowerOnTime} from '../platform/api';
import {device} from '../platform/device';
import {type ApiResponse, createBrokenCallResponse, handleApiError, isToast} from '../platform/failures';
import {Logger} from '../platform/logger';
import {pcr} from '../platform/pcr';
import {randomKey} from '../platform/randomKey';
import {recordsOf} from '../platform/records';
import {AppRoutes} from '../platform/routes';
import {slice} from '../platform/slice';
import {type App, type Job, watcher} from '../platform/store';
import {noOption, noOptions, type Options} from '../reference/picklistOption';
import {hasModule} from '../reference/serviceModules';
import {changeFromOutside} from '../report/engine/outside';
import {entrySection, type Section} from '../report/engine/section';
import type {State} from '../state';
import {attachmentsOf, extensionOf, type ReportAttachment, withMonitorData} from './monitorImport';

/** The picture of a report, while it is on its way and after. */
interface Loading {
  /**
   * Both flags false and no picture means that nobody has asked for it yet.
   */
  readonly isLoading: boolean;
  readonly isUnavailable: boolean;
}
/**
 * A report's image is null until it is asked for; from then on it is one of these, and a later
 * request for the same report does nothing.
 */
interface ReportImage extends Loading {
  /**
   * Null while loading and an empty string when there is nothing to show.
   */
  readonly imageString: string | null;
  readonly fileName: string | null;
}
/**
 * The list of reports begins with image null for each, and getReportImage relies on that to tell
 * which were asked for.
 */
export type ShownReport = MonitorReport & {readonly image: ReportImage | null};
/**
 * An attachment has no null state: empty data with isLoading false means that its picture can be
 * asked for, even after a failure.
 */
export type ShownAttachment = ReportAttachment & Loading;

/**
 * The type of the state is derived from this value, so the empty lists and nulls carry casts;
 * without them they would be typed too narrowly to take real data.
 */
const initial = {
  isLoading: false,
  loadedEvents: false,
  visitedReports: false,
  monitorOptions: noOptions,
  fromTimeOptions: noOptions,
  powerOnTimeList: [] as readonly PowerOnTime[],
  selectedPowerOnTime: null as PowerOnTime | null,
  eventsList: [] as readonly MonitorEvent[],
  selectedEvents: [] as readonly MonitorEvent[],
  reportsList: [] as readonly ShownReport[],
  selectedReports: [] as readonly ShownReport[],
  filteredMonitor: noOption,
  filteredFrom: noOption,
  loadingReportId: null as number | null,
  reportAttachments: [] as readonly ShownAttachment[],
  reportAttachmentToDelete: null as string | null,
  /** A call of the import has failed with a toast: its page closes. */
  hasFailed: false,
  /** The list that is awaited doesn't come. */
  isUnanswered: false,
};
type EkgImport = typeof initial;
/**
 * What outlives leaving the chart: the choices offered, but nothing that was chosen or fetched.
 */
const lists = ({monitorOptions, fromTimeOptions}: EkgImport) => ({monitorOptions, fromTimeOptions});

/** What monitors have recorded, on its way into the open report, and what of it the report holds as attachments. */
export const ekgImport = slice('ekgImport', initial, e => {
  // Clears isUnanswered so that a new question isn't shown with the outcome of the previous one.
  // It leaves hasFailed as it is.
  const loads = e.run(state => ({...state, isLoading: true, isUnanswered: false}));
  return {
    SET_FROM_TIME_OPTIONS: e.set('fromTimeOptions', {isLoading: false}),
    SET_FILTERED_FROM: e.set('filteredFrom', {isLoading: false}),
    SET_FILTERED_MONITOR: e.set('filteredMonitor', {isLoading: false}),
    GET_POWER_ON_TIME_LIST_RESULTS: loads,
    SET_POWER_ON_TIME_LIST_RESULTS: e.set('powerOnTimeList', {isLoading: false}),
    // The lists of another power-on time belong to another call.
    SET_SELECTED_POWER_ON_TIME: e.set('selectedPowerOnTime', {
      loadedEvents: false,
      visitedReports: false,
      eventsList: [],
      selectedEvents: [],
      reportsList: [],
      selectedReports: [],
    }),
    GET_EVENTS_AND_REPORTS_RESULTS: loads,
    SET_EVENTS_LIST_RESULTS: e.set('eventsList', {isLoading: false, loadedEvents: true}),
    SET_REPORTS_LIST_RESULTS: e.set('reportsList', {isLoading: false}),
    UPDATE_REPORTS_LIST: e.fields('reportsList'),
    GET_REPORT_IMAGE: e.run((state, {reportId}: {readonly reportId: number}) => ({...state, loadingReportId: reportId})),
    GET_REPORT_ATTACHMENT_IMAGE: e.run((state, {reportId}: {readonly reportId: number}) => ({...state, loadingReportId: reportId})),
    SAVE_REPORT_ATTACHMENTS: e.set('reportAttachments'),
    DELETE_REPORT_ATTACHMENT: e.set('reportAttachmentToDelete'),
    RESET_EKG_AFTER_FLOW_COMPLETES: e.reset(state => ({...lists(state), reportAttachments: state.reportAttachments})),
    RESET_EKG_AFTER_LEAVING_CHART: e.reset(lists),
    RESET_EKG_AFTER_LEAVING_SERVICE: e.reset(),
    'user/RESET_USER': e.reset(),
  };
});
/**
 * The watchers below compare and listen by these same action creators.
 */
const set = ekgImport.do;

/** Whether the crew can choose among monitors now. */
export const offersMonitorImport = (state: State, online: boolean): boolean =>
  online && state.ekgImport.monitorOptions.length > 1 && hasModule(state, 'monitors');
export function beginMonitorImport(go: (path: string) => void) {
  Logger.info('ECGImport: The user has started the ECG flow');
  go(AppRoutes.EKG_IMPORT_ROUTE);
}

/** All monitors, then the crew's own, then the others. */
export function monitorChoices({ekgImport: {monitorOptions}, crew: {primaryMonitor}}: State): Options {
  // The first option stands for all monitors and is put back in front. The crew's own is taken out
  // of the rest so that it isn't listed twice: all, M1, M2, M3 with own monitor M2 gives all, M2,
  // M1, M3.
  const others = monitorOptions.slice(1).filter(({id, monitorSerial}) => id !== 0 && monitorSerial !== primaryMonitor?.monitorSerial);
  return [...monitorOptions.slice(0, 1), ...(primaryMonitor ? [primaryMonitor] : []), ...others];
}

/** Gives what the server answers; of a failure the crew is told, unless it no longer waits for an answer. */
async function answer<Data>(
  {action, put}: Job,
  call: Promise<ApiResponse<Data>>,
  isWanted = () => true,
): Promise<Partial<Data> | undefined> {
  const reply = await call;
  // What its data lack counts as empty; without any it tells nothing.
  if (reply.status === HttpStatus.SUCCESS_200 && reply.data) return reply.data;
  // Asked only after the reply has come, so it judges by the state at that moment. An unwanted
  // failure leaves no trace.
  if (!isWanted()) return undefined;
  // A message counts only when it carries the status of the reply itself. A reply of 200 without
  // data and without such a message is told as a broken call.
  const hasMessage = reply.messages?.some(({status}) => status === reply.status);
  const failure = hasMessage ? reply : createBrokenCallResponse('An error occurred during EKG import. Cause: unknown');
  put(handleApiError(failure));
  // The attachments stand on a page of their own.
  if (action.type !== set.GET_REPORT_ATTACHMENT_IMAGE.type) put(isToast(failure) ? set.SET_HAS_FAILED(true) : set.SET_IS_UNANSWERED(true));
  return undefined;
}

async function getPowerOnTimes(job: Job) {
  // The filters are read when the call starts, so they have to be set before the list is asked
  // for. An unset filter is sent as undefined.
  const {filteredFrom, filteredMonitor} = job.state().ekgImport;
  const data = await answer(job, api.fetchPowerOnTimes(job, {fromHours: filteredFrom?.hours, monitor: filteredMonitor?.monitorSerial}));
  if (data) job.put(set.SET_POWER_ON_TIME_LIST_RESULTS(recordsOf(data.powerOnTimes)));
}
async function getEventsAndReports(job: Job) {
  const {selectedPowerOnTime, loadedEvents, eventsList} = job.state().ekgImport;
  // Asking has already set isLoading, so the list in hand is put once more to clear it. Choosing
  // another power-on time sets loadedEvents back to false, and the next request goes to the server
  // again.
  if (loadedEvents || !selectedPowerOnTime) return job.put(set.SET_EVENTS_LIST_RESULTS(eventsList));
  const data = await answer(job, api.fetchEventsAndReports(job, {powerOnTimeId: selectedPowerOnTime.id}));
  if (!data) return;
  // A report without a description is left out, as the description is what it is shown by when it
  // has no preview.
  const described = recordsOf(data.reports).filter(({description}) => description);
  // The reports go in before the events, because the events' action sets loadedEvents: whoever
  // waits for that flag finds both lists filled.
  job.put(set.UPDATE_REPORTS_LIST({reportsList: described.map(report => ({...report, image: null}))}));
  job.put(set.SET_EVENTS_LIST_RESULTS(recordsOf(data.events)));
}

const PREVIEWABLE_IMAGE_EXTENSIONS = ['jpg', 'jpeg', 'png', 'gif'];
/**
 * Shared by all pictures on their way; it is replaced as a whole and not changed.
 */
const LOADING: ReportImage = {isLoading: true, isUnavailable: false, imageString: null, fileName: null};
const unavailable = (fileName: string | null): ReportImage => ({isLoading: false, isUnavailable: true, imageString: '', fileName});

/** Fetches the picture of a report and shows how far it is; `isWanted` tells whether somebody still looks. */
async function fetchPicture(
  job: Job,
  {reportId, extension, title = null}: {readonly reportId: number; readonly extension: string; readonly title?: string | null},
  show: (image: ReportImage) => void,
  isWanted: () => boolean,
) {
  // Decided before any call: strip.JPG passes as jpg, while trend.PDF is shown as unavailable
  // under its title and the server isn't asked.
  if (!PREVIEWABLE_IMAGE_EXTENSIONS.includes(extension.toLowerCase())) return show(unavailable(title));
  // Shown before the first await, so that a second request for the same picture finds it under way
  // and stops.
  show(LOADING);
  if (!device.online()) return show(unavailable(title));
  const call = api.fetchReportImage(job, {reportId});
  // One that is long in coming fails in silence: its news would close the import, with all that was chosen meanwhile.
  const isLate = await isSilent(call);
  // The call is awaited a second time here, which sends nothing new: a promise gives the same
  // result to each who waits. Lateness silences only a failure; a late picture is still shown.
  const data = await answer(job, call, () => !isLate && isWanted());
  const {blobData, fileName = null} = data?.reportImage ?? {};
  // Reached after a failure too, since answer gives undefined then. Without this the picture would
  // stay loading for good.
  show(blobData ? {isLoading: false, isUnavailable: false, imageString: blobData, fileName} : unavailable(fileName));
}
async function getReportImage(job: Job<ReturnType<typeof set.GET_REPORT_IMAGE>>) {
  const {reportId} = job.action;
  const find = () => job.state().ekgImport.reportsList.find(({id}) => id === reportId);
  const report = find();
  // Any image stops it, whether loading, fetched or unavailable, so a report is asked for once as
  // long as its list stands.
  if (!report || report.image) return;
  // The list may have changed meanwhile, by another picture too.
  const show = (image: ReportImage) => {
    // Read anew at each showing instead of kept from the start: two pictures fetched side by side
    // would otherwise overwrite each other. If the report has gone, no entry matches and the list
    // keeps its content.
    const {reportsList} = job.state().ekgImport;
    job.put(set.UPDATE_REPORTS_LIST({reportsList: reportsList.map(other => (other.id === reportId ? {...other, image} : other))}));
  };
  // The description serves as the title where there is no picture. A report that has left the list
  // is no longer wanted, so its failure isn't told.
  await fetchPicture(job, {reportId, extension: extensionOf(report.fileName), title: report.description}, show, () => find() !== undefined);
}
async function getReportAttachmentImage(job: Job<ReturnType<typeof set.GET_REPORT_ATTACHMENT_IMAGE>>) {
  const {reportId} = job.action;
  // Attachments keep their ids as strings while the action carries a number, hence the conversion:
  // "62001" is found by 62001.
  const find = () => job.state().ekgImport.reportAttachments.find(({id}) => Number(id) === reportId);
  const attachment = find();
  // Unlike a report's image, an unavailable one passes, so that it can be tried again.
  if (!attachment || attachment.data || attachment.isLoading) return;
  const show = ({isLoading, isUnavailable, imageString}: ReportImage) => {
    // Data is a string in an attachment, so the null of a loading picture becomes empty.
    const shown = {isLoading, isUnavailable, data: imageString ?? ''};
    const {reportAttachments} = job.state().ekgImport;
    job.put(set.SAVE_REPORT_ATTACHMENTS(reportAttachments.map(other => (Number(other.id) === reportId ? {...other, ...shown} : other))));
  };
  await fetchPicture(job, {reportId, extension: attachment.fileExtension}, show, () => find() !== undefined);
}

/** Takes what is chosen into the open report: true when it is stored. What can't be is told, and can be tried again. */
export async function saveMonitorImport(app: App): Promise<boolean> {
  // Taken once, before the first await, so that the whole import rests on one state even if the
  // crew goes on working.
  const at = app.state();
  const {selectedPowerOnTime: powerOnTime, selectedEvents, selectedReports: reports} = at.ekgImport;
  // An event gives one entry or none, so a single event without vitals doesn't hold up the others.
  const events = selectedEvents.flatMap(event => {
    const {eventVitals: vitals} = event;
    // The key is drawn here and not inside the change below, so it doesn't depend on when or how
    // often that callback runs. An empty or zero clientEventId also leads to a random key.
    if (vitals) return {event, vitals, key: String(vitals.clientEventId || randomKey())};
    Logger.error(`ECGImport: the event ${event.id} has no vitals and is left out`);
    return [];
  });
  const choice = {powerOnTime, events, reports, at: new Date().toISOString()};
  // The callback works on the report it is handed, not on the one in the state taken above, so
  // what was stored meanwhile is kept.
  const isStored = await changeFromOutside(app, 'savePatientVitals', report => withMonitorData(report, choice, at));
  // The choice isn't cleared on a refusal; calling this function again tries the same import.
  if (!isStored) app.put(pcr.do.THROW_PCR_EXCEPTION('savePatientVitals() error: The import could not be stored'));
  return isStored;
}

/** Pictures that were fetched stay: those of the attachments, and those looked at before their import. */
function shownAttachments(stored: readonly ReportAttachment[], {reportAttachments, reportsList}: EkgImport): readonly ShownAttachment[] {
  // Report ids are turned into strings, as a Map would not find the number 62001 under "62001".
  const fetched = new Map([
    ...reportsList.map(({id, image}) => [String(id), image?.imageString] as const),
    ...reportAttachments.map(({id, data}) => [id, data] as const),
  ]);
  // The stored list decides which attachments there are and in what order; the slice only adds
  // pictures. Both flags start over, so one that was unavailable can be asked for again.
  return stored.map(attachment => ({...attachment, data: fetched.get(attachment.id) || '', isLoading: false, isUnavailable: false}));
}
export const ekgImportSection: Section<EkgImport> = {
  ...entrySection(ekgImport)({
    reset: set.RESET_EKG_AFTER_LEAVING_CHART,
    // Passing the initial state means that no picture is carried over from the report that was
    // open before.
    load: report => [set.SAVE_REPORT_ATTACHMENTS(shownAttachments(attachmentsOf(report), initial))],
    watchers: [
      watcher({
        name: 'getMonitorLists',
        // One list at a time: an answer that comes after another question, or when the page is left, is dropped.
        on: [set.GET_POWER_ON_TIME_LIST_RESULTS, set.GET_EVENTS_AND_REPORTS_RESULTS, set.RESET_EKG_AFTER_FLOW_COMPLETES],
        latest: true,
        // The reset is listened to only to displace a call under way, and so has no work of its
        // own.
        run: job => {
          if (job.action.type === set.GET_POWER_ON_TIME_LIST_RESULTS.type) return getPowerOnTimes(job);
          if (job.action.type === set.GET_EVENTS_AND_REPORTS_RESULTS.type) return getEventsAndReports(job);
          return undefined;
        },
      }),
      watcher({name: 'getReportImageSaga', on: [set.GET_REPORT_IMAGE], run: getReportImage}),
      watcher({name: 'getReportAttachmentImageSaga', on: [set.GET_REPORT_ATTACHMENT_IMAGE], run: getReportAttachmentImage}),
      watcher({
        name: 'deleteReportAttachmentSaga',
        on: [set.DELETE_REPORT_ATTACHMENT],
        run: async job => {
          const {reportAttachmentToDelete: deleted} = job.action;
          // Only the report is changed here. The slice follows through takeOver, so when the
          // device refuses the change the attachment remains on show. Each deletion filters the
          // report it is given, which lets two in quick succession both take effect.
          await changeFromOutside(job, 'deleteReportAttachmentSaga', report =>
            report._ekgReportAttachments
              ? {...report, _ekgReportAttachments: attachmentsOf(report).filter(({id}) => id !== deleted)}
              : report,
          );
        },
      }),
    ],
  }),
  // Compares the lists by identity: a change to the attachments has to bring a new array to be
  // noticed. The current slice is passed, not the initial one, so fetched pictures survive the
  // change.
  takeOver: ({before, written}, {ekgImport}) =>
    before._ekgReportAttachments === written._ekgReportAttachments
      ? undefined
      : {fill: set.SAVE_REPORT_ATTACHMENTS(shownAttachments(attachmentsOf(written), ekgImport)), setters: []},
};
