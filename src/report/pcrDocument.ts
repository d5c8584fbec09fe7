/*
 * Carries a report from creation to closing, and keeps the list of reports with its status
 * filters. The exported functions and the screens only put actions; the watchers at the end hear
 * them and run the jobs, which put their results into the `home` slice. In a job, `at` is the
 * state when the action was heard and `state()` the present one. The two can differ after each
 * wait for storage, so choose between them with care.
 */
import {type RuleError, rules} from '../fieldrules/rules';
import {handleApiError, pcr, showAlert, signInAgain} from '../platform/failures';
import {localItem} from '../platform/localItem';
import {Logger} from '../platform/logger';
import {type PcrDocument, PcrStore} from '../platform/pcrStore';
import {batch} from '../platform/slice';
import {type App, type Job, type Watcher, watcher} from '../platform/store';
import {user} from '../platform/user';
import {getClientVersion} from '../platform/version';
import {home, type PcrSeed, type PcrStatus} from './home';
import {changeReport, forgetFailedSaves, retryFailedSaves} from './saves';
import {sections} from './sections';

/**
 * Used both when a report is begun and when it is left, so that a section added to `sections` is
 * cleared in both cases.
 */
const empty = () => sections.flatMap(section => section.reset);

/** Begins a report. What is typed from now on belongs to it and is stored after its creation. */
export function createChart({put, state}: App) {
  const status: PcrStatus = 'Incomplete';
  // Built before the resets are put, so `crew` is read from the state as it was before them.
  const seed: PcrSeed = {
    callNature: '',
    date: '',
    patientName: '',
    pickupLocation: '',
    run: '',
    status,
    time: '',
    crew: state().crew.pcrCrew,
  };
  // The resets come first, or they could wipe the seed. CREATE_PCR has to follow this batch,
  // because `createPCR` starts from the seed in `home.pcr`.
  put(batch([...empty(), home.do.SET_UPGRADE_STATUS('IN_PROGRESS'), home.do.SET_NEW_PCR({pcr: seed})], true));
  put(pcr.do.CREATE_PCR());
}

/** Opens a report of the list as soon as it is at the client's version. */
export function openChart({put, state}: App, report: PcrDocument) {
  put(home.do.UPGRADE_PCR({pcr: report}));
  const {userId, serviceId} = state().user;
  Logger.info(`PCR: ${report.pcrId} opened by user: ${userId} in service: ${serviceId}`);
}

async function createPCR({at, put}: Job) {
  try {
    if (localItem('FORCE_CREATE_ERROR').read() === '1') throw new Error('Forcing create PCR error for testing purpose');
    // The id is already in the `pcr` slice when the job starts, while `home.pcrId` is filled only
    // after the report is stored.
    const {pcrId} = at.pcr;
    const {serviceId, userId} = at.user;
    // The seed is spread first, so the fields below win over any of the same name. Without a
    // vehicle the unit is an empty string.
    const report: PcrDocument = {
      ...at.home.pcr,
      serviceId,
      createdBy: userId,
      pcrId,
      createDateTime: new Date().toISOString(),
      version: getClientVersion(),
      unit: at.crew.vehicle?.name ?? '',
      prid: null,
    };
    const store = new PcrStore(serviceId);
    await store.createPcrDoc(report);
    Logger.info(`PCR: ${pcrId} created by user: ${userId} in service: ${serviceId}`);
    // Reached only when the report was stored, so a failed write never puts its id into `home`.
    put(home.do.SET_PCRID(pcrId));
    put(home.do.SET_NEW_PCR({pcr: report}));
    // Reads the report back before declaring it complete. If it is missing, the catch below
    // handles it like a failed write.
    if (!(await store.getPCR(pcrId))) throw new Error(`Something has gone wrong, Cannot find PCR with ID: ${pcrId} after creation`);
    put(home.do.SET_UPGRADE_STATUS('COMPLETE'));
  } catch (error) {
    Logger.errorObj('Error in createPCR Saga', error);
    put(home.do.SET_UPGRADE_STATUS('FAILED'));
    // Hands the failure to `handleCrudPcrExceptionSaga`. The error is not thrown again, so it ends
    // here.
    put(pcr.do.CRUD_PCR_EXCEPTION(`createPCR() error: ${error}`));
  }
}

/** A report that can't be created needs a fresh sign-in. */
function handleCrudPcrExceptionSaga({state, put}: Job) {
  // These names hide the imported slices, so `home.do` and the like can't be used in this
  // function.
  const {home, user, pcr} = state();
  Logger.error(
    `Error performing CRUD for PCR -> pcrId: ${home.pcrId} serviceId: ${user.serviceId} userId: ${user.userId} with error: ${pcr.exception}`,
  );
  put(handleApiError(signInAgain));
}

/**
 * Shared by loading and deleting. Without a service or user it ends early and leaves the list as
 * it is.
 */
async function listReports({at, state, put}: Pick<Job, 'at' | 'state' | 'put'>) {
  const {serviceId, userId} = at.user;
  if (!serviceId || !userId) return;
  const docs = await new PcrStore(serviceId).getPCRDocsPerUser(userId);
  // Another user or service may have been chosen while the list was read.
  if (state().user.serviceId !== serviceId || state().user.userId !== userId) return;
  put(home.do.SET_PCR_LIST({docs: docs.map(({_fileAttachments, ...report}) => report as PcrDocument)}));
  // Has to follow the new list, because the filter watcher reads `pcrDocs` from the state.
  put(home.do.APPLY_FILTERS());
}

/** The three status buttons: the flag that each switches and the action that shows its result. */
export const FILTERS = [
  {
    status: 'Incomplete',
    label: 'home.status.Incomplete',
    flag: 'incompleteFilterOn',
    on: home.do.FILTER_INCOMPLETE,
    set: home.do.SET_INCOMPLETE_FILTER,
  },
  {
    status: 'Needs Review',
    label: 'home.status.NeedsReview',
    flag: 'needsReviewFilterOn',
    on: home.do.FILTER_NEEDS_REVIEW,
    set: home.do.SET_NEEDS_REVIEW_FILTER,
  },
  {
    status: 'Complete',
    label: 'home.status.Complete',
    flag: 'completeFilterOn',
    on: home.do.FILTER_COMPLETE,
    set: home.do.SET_COMPLETE_FILTER,
  },
] as const;

function toggleStatusFilterSaga({action, state, put}: Job) {
  const {pcrDocs, filter} = state().home;
  const pressed = FILTERS.find(({on}) => on.type === action.type);
  if (!pressed) return;
  // Works out the flags as they will be after the press: the pressed row counts with its flag
  // reversed, the others as they are. With only Incomplete on, pressing Complete gives both;
  // pressing Incomplete gives none.
  const chosen = FILTERS.filter(row => (row === pressed) !== filter[row.flag]).map(row => row.status as unknown);
  // No chosen status means no filter, so all reports are shown.
  const filteredPCRDocs = chosen.length ? pcrDocs.filter(({status}) => chosen.includes(status)) : pcrDocs;
  put(pressed.set({filteredPCRDocs, showClearFiltersButton: chosen.length > 0}));
}

/** Stores the rule errors with the report and leaves it, unless something typed can't be stored and the crew wants to stay. */
async function saveRuleErrors({at, state, put}: Job) {
  // While the report is still being created `home.pcrId` is empty, so the id comes from the `pcr`
  // slice.
  const pcrId = at.home.pcrId || at.pcr.pcrId;
  if (pcrId && !(await retryFailedSaves(pcrId))) {
    // The job returns below without RESET_PCR, which would otherwise end the loading state.
    put(home.do.SET_IS_LOADING(false));
    // Forgetting comes first: the repeated action would otherwise retry the same saves and ask
    // again.
    const leave = () => {
      forgetFailedSaves(pcrId);
      put(rules.do.SAVE_RULE_ERRORS());
    };
    const buttons = [{text: 'Stay'}, {text: 'Leave without them', handler: leave}];
    put(showAlert({header: 'Not saved', subHeader: '', message: 'Some changes could not be stored on this device.', buttons}));
    return;
  }
  try {
    const stored = (error: RuleError) => !error.reduxStateOnlyFlag;
    // `changeReport` finds the report through this state, so it gets a copy with loading switched
    // off and all else as it was when the action was heard.
    const open = {...at, home: {...at.home, isLoading: false}};
    await changeReport({at: open, put}, 'saveRuleErrors', report => {
      // Taken from the present state at the moment of writing, so rule errors set since the action
      // was heard are included. `checkFailed` is not stored.
      const {checkFailed: _, ...rules} = state().rules;
      return {...report, rules: {...rules, xsdErrors: rules.xsdErrors.filter(stored)}};
    });
  } finally {
    // Also runs when the write throws, so the report is left either way.
    put(home.do.RESET_PCR());
  }
}

export const pcrDocumentWatchers: readonly Watcher[] = [
  watcher({name: 'createPCR', on: [pcr.do.CREATE_PCR], lock: true, run: createPCR}),
  watcher({name: 'handleCrudPcrExceptionSaga', on: [pcr.do.CRUD_PCR_EXCEPTION], run: handleCrudPcrExceptionSaga}),
  watcher({
    name: 'loadPcrDocsSaga',
    on: [user.do.SET_SERVICE, home.do.GET_ALL_PCR_DOCS],
    lock: true,
    // A failed read is only logged; nothing has been put by then, so the list on the screen stays.
    run: job =>
      listReports(job).catch(error => Logger.error(`Error getting pcr documents for user: ${job.at.user.userId} - Reason: ${error}`)),
  }),
  watcher({
    name: 'deletePCR',
    on: [home.do.DELETE_PCR],
    lock: true,
    // The list is read again only after the deletion succeeded. If that throws, the report stays
    // in the list.
    run: async job => {
      const {pcrId} = job.action;
      const {serviceId, userId} = job.at.user;
      await new PcrStore(serviceId).deletePcrDoc(pcrId);
      Logger.info(`PCR: ${pcrId} deleted by user: ${userId} in service: ${serviceId}`);
      await listReports(job);
    },
  }),
  watcher({
    name: 'applyPcrFilters',
    on: [home.do.APPLY_FILTERS],
    run: ({state, put}) => {
      const {pcrDocs, filter} = state().home;
      const chosen = FILTERS.filter(row => filter[row.flag]).map(row => row.status as unknown);
      // With no flag on, nothing is put and the filtered list stays as it is.
      if (chosen.length) put(home.do.SET_FILTERED_PCR_LIST(pcrDocs.filter(({status}) => chosen.includes(status))));
    },
  }),
  watcher({name: 'toggleStatusFilterSaga', on: FILTERS.map(({on}) => on), run: toggleStatusFilterSaga}),
  watcher({name: 'saveRuleErrors', on: [rules.do.SAVE_RULE_ERRORS], lock: true, run: saveRuleErrors}),
  watcher({
    name: 'resetPcrSaga',
    on: [home.do.RESET_PCR],
    // Clears the same sections as `createChart`, but ends with no report selected.
    run: ({put}) => put(batch([...empty(), home.do.CLEAR_SELECTED_PCR(), home.do.SET_IS_LOADING(false)], true)),
  }),
];
