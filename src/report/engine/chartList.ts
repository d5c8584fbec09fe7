/*
 * Keeps the list of reports on this device in step with storage and with the status filters. A
 * full read or a single change passes through show, which replaces the list and then has the
 * filters applied to it. Closing or deleting a report patches the list already in state, so the
 * row changes without waiting for a full read. A status button takes a shorter path: it computes
 * the filtered rows from the list in state and reads nothing from storage.
 */
import {isDeviceFull} from '../../platform/deviceFull';
import {showAlert} from '../../platform/failures';
import {Logger} from '../../platform/logger';
import {holdChart, releaseChart} from '../../platform/oneTab';
import {type PcrDocument, PcrStore} from '../../platform/pcrStore';
import {type Job, type Watcher, watcher} from '../../platform/store';
import {user} from '../../platform/user';
import {alertText} from '../../resources/text';
import {home} from './home';

export const tellUnreadable = (put: Job['put']) => put(showAlert(alertText('chart.noAccess')));

/**
 * Attachments are taken off each report before it enters state. APPLY_FILTERS must come second,
 * since its watcher filters the pcrDocs it finds in state and would otherwise work on the old
 * list.
 */
function show(docs: readonly PcrDocument[], put: Job['put']) {
  put(home.do.SET_PCR_LIST({docs: docs.map(({_fileAttachments, ...report}) => report as PcrDocument)}));
  put(home.do.APPLY_FILTERS());
}
/** When the list comes in sight, it has the closed report as that is now: reading all takes a while, and rows would move under the finger. */
export function listClosed(closed: PcrDocument, {state, put}: Pick<Job, 'state' | 'put'>) {
  const {pcrDocs} = state().home;
  const isNew = pcrDocs.every(({pcrId}) => pcrId !== closed.pcrId);
  const latest = pcrDocs.map(report => (report.pcrId === closed.pcrId ? closed : report));
  // An empty list may be one that couldn't be read.
  if (pcrDocs.length) show(isNew ? [closed, ...pcrDocs] : latest, put);
}
/** The same for one that has left the device. */
export function listGone(pcrId: string, {state, put}: Pick<Job, 'state' | 'put'>) {
  const {pcrDocs} = state().home;
  const left = pcrDocs.filter(report => report.pcrId !== pcrId);
  // When the list doesn't hold the report, nothing is put and the filters aren't run again.
  if (left.length < pcrDocs.length) show(left, put);
}

/** Shows the reports that the user has on this device. */
async function listReports({at, state, put}: Pick<Job, 'at' | 'state' | 'put'>) {
  const {serviceId, userId} = at.user;
  if (!serviceId || !userId) return;
  // Another user or service may have been chosen while the list was read.
  const isCurrent = () => state().user.serviceId === serviceId && state().user.userId === userId;
  let docs: readonly PcrDocument[];
  try {
    docs = await new PcrStore(serviceId).getPCRDocsPerUser(userId);
  } catch (error) {
    Logger.error(`Error getting pcr documents for user: ${userId} - Reason: ${error}`);
    if (!isCurrent()) return;
    // The alert is held back while listFailed is set, so repeated failed reads don't each raise
    // one. The rows already listed are left alone.
    if (!state().home.listFailed) tellUnreadable(put);
    put(home.do.SET_LIST_FAILED(true));
    return;
  }
  if (!isCurrent()) return;
  show(docs, put);
  put(home.do.SET_LIST_READ(true));
}

/** The three status buttons: the flag that each switches and the action that shows its result. */
export const FILTERS = [
  {
    status: 'Incomplete',
    flag: 'incompleteFilterOn',
    on: home.do.FILTER_INCOMPLETE,
    set: home.do.SET_INCOMPLETE_FILTER,
  },
  {
    status: 'Needs Review',
    flag: 'needsReviewFilterOn',
    on: home.do.FILTER_NEEDS_REVIEW,
    set: home.do.SET_NEEDS_REVIEW_FILTER,
  },
  {
    status: 'Complete',
    flag: 'completeFilterOn',
    on: home.do.FILTER_COMPLETE,
    set: home.do.SET_COMPLETE_FILTER,
  },
] as const;

function toggleStatusFilter({action, state, put}: Job) {
  const {pcrDocs, filter} = state().home;
  const pressed = FILTERS.find(({on}) => on.type === action.type);
  if (!pressed) return;
  // The flag still has its old value here, so the comparison flips the pressed row and keeps the
  // others. With Incomplete on and Complete pressed, both are chosen; pressing Incomplete again
  // gives true !== true, which drops it.
  const chosen = FILTERS.filter(row => (row === pressed) !== filter[row.flag]).map(row => row.status as unknown);
  // No chosen status means no filter, so the whole list is shown rather than an empty one.
  const filteredPCRDocs = chosen.length ? pcrDocs.filter(({status}) => chosen.includes(status)) : pcrDocs;
  put(pressed.set({filteredPCRDocs, showClearFiltersButton: chosen.length > 0}));
}

export const chartListWatchers: readonly Watcher[] = [
  watcher({
    name: 'loadPcrDocsSaga',
    on: [user.do.SET_SERVICE, home.do.GET_ALL_PCR_DOCS],
    lock: true,
    run: listReports,
  }),
  watcher({
    name: 'deletePCR',
    on: [home.do.DELETE_PCR],
    lock: true,
    run: async job => {
      const {pcrId} = job.action;
      const {serviceId, userId} = job.at.user;
      // The chart must be held before it is deleted. If the hold is refused, the user is told and
      // storage stays untouched.
      if (!(await holdChart(pcrId))) return job.put(showAlert(alertText('chart.notDeleted')));
      try {
        await new PcrStore(serviceId).deletePcrDoc(pcrId);
      } catch (error) {
        if (isDeviceFull(error)) job.put(showAlert(alertText('chart.fullNotDeleted')));
        else tellUnreadable(job.put);
        // Thrown on after the alert so that the steps below, which log the deletion and drop the
        // row, are skipped. The finally block still releases the chart.
        throw error;
      } finally {
        await releaseChart(pcrId);
      }
      Logger.info(`PCR: ${pcrId} deleted by user: ${userId} in service: ${serviceId}`);
      // The row goes at once; the full read that follows then brings the list in line with
      // storage.
      listGone(pcrId, job);
      await listReports(job);
    },
  }),
  watcher({
    name: 'applyPcrFilters',
    on: [home.do.APPLY_FILTERS],
    run: ({state, put}) => {
      const {pcrDocs, filter} = state().home;
      const chosen = FILTERS.filter(row => filter[row.flag]).map(row => row.status as unknown);
      if (chosen.length) put(home.do.SET_FILTERED_PCR_LIST(pcrDocs.filter(({status}) => chosen.includes(status))));
    },
  }),
  watcher({name: 'toggleStatusFilterSaga', on: FILTERS.map(({on}) => on), run: toggleStatusFilter}),
];
