import {type RuleError, rules} from '../../fieldrules/rules';
import {DEVICE_FULL} from '../../platform/deviceFull';
import {handleApiError, showAlert, signInAgain} from '../../platform/failures';
import {localItem} from '../../platform/localItem';
import {Logger} from '../../platform/logger';
import {cancelPendingNotifications} from '../../platform/notifications';
import {holdChart, releaseChart, takeChart} from '../../platform/oneTab';
import {pcr} from '../../platform/pcr';
import {type PcrDocument, PcrStore} from '../../platform/pcrStore';
import {performWithMutexHOG} from '../../platform/reportLock';
import {type Action, batch} from '../../platform/slice';
import {type App, type Job, type Watcher, watcher} from '../../platform/store';
import {user} from '../../platform/user';
import {getClientVersion} from '../../platform/version';
import {reloadAllergies} from '../../reference/optionLoaders';
import {alertText, text} from '../../resources/text';
import type {State} from '../../state';
import {beginClosing, home, isClosing, type PcrSeed, type PcrStatus} from './home';
import {changeReport, forgetFailedSaves, giveUpSaves, retryFailedSaves, withFailedSaves} from './saves';
import {begunSections, emptied, filled, upgraded, usualAnswers, withNewSections} from './sectionTable';
import {noteOpened} from './storedReport';

/** The state with no report open. */
const closed = () => [...emptied(), home.do.CLEAR_SELECTED_PCR(), home.do.SET_IS_LOADING(false)];
/** Whether the crew has chosen no other report since. */
const isWanted = ({at, state}: Pick<Job, 'at' | 'state'>) => state().home.pcr === at.home.pcr;

/** Leaves the open report for another. Its saves have their content already, so the sections are emptied at once. */
function choose(app: App, choice: Action) {
  beginClosing(app);
  void cancelPendingNotifications();
  app.put(batch(closed(), true));
  app.put(choice);
}

/** Begins a report. What is typed from now on belongs to it and is stored after its creation. */
export function createChart(app: App) {
  const {put, state} = app;
  const status: PcrStatus = 'Incomplete';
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
  choose(app, batch([home.do.SET_UPGRADE_STATUS('IN_PROGRESS'), home.do.SET_NEW_PCR({pcr: seed})]));
  put(batch(begunSections(state()), true));
  for (const value of usualAnswers(state())) put(value);
  put(pcr.do.CREATE_PCR());
}

/** Opens a report of the list as soon as it is at the client's version. */
export function openChart(app: App, report: PcrDocument) {
  choose(app, home.do.UPGRADE_PCR({pcr: report}));
  const {userId, serviceId} = app.state().user;
  Logger.info(`PCR: ${report.pcrId} opened by user: ${userId} in service: ${serviceId}`);
}

/** Closes the chart, also one that is still being opened or that can't be, and then goes where the crew wants to go. */
export function closeChart(app: App, left?: () => void) {
  if (!beginClosing(app, left)) {
    app.put(home.do.RESET_PCR());
    left?.();
  }
  app.put(home.do.GET_ALL_PCR_DOCS());
}

async function createPCR(job: Job) {
  const {at, put} = job;
  try {
    if (localItem('FORCE_CREATE_ERROR').read() === '1') throw new Error('Forcing create PCR error for testing purpose');
    const {pcrId} = at.pcr;
    const {serviceId, userId} = at.user;
    const begun: PcrDocument = {
      ...at.home.pcr,
      serviceId,
      createdBy: userId,
      pcrId,
      createDateTime: new Date().toISOString(),
      version: getClientVersion(),
      unit: at.crew.vehicle?.name ?? '',
      prid: null,
    };
    const report = withNewSections(begun, at);
    const store = new PcrStore(serviceId);
    await holdChart(pcrId);
    await store.createPcrDoc(report);
    noteOpened(report);
    Logger.info(`PCR: ${pcrId} created by user: ${userId} in service: ${serviceId}`);
    if (!(await store.getPCR(pcrId))) throw new Error(`Something has gone wrong, Cannot find PCR with ID: ${pcrId} after creation`);
    if (isWanted(job)) put(batch([home.do.SET_NEW_PCR({pcr: report}), home.do.SET_UPGRADE_STATUS('COMPLETE')]));
  } catch (error) {
    Logger.errorObj('Error in createPCR Saga', error);
    giveUpSaves(at.pcr.pcrId);
    put(home.do.SET_UPGRADE_STATUS('FAILED'));
    put(pcr.do.CRUD_PCR_EXCEPTION(`createPCR() error: ${error}`));
  }
}

/** Unless it is open here all the same: closed while it was being opened, it may have been chosen once more. */
const giveBack = ({state}: Pick<Job, 'state'>, pcrId: string) => {
  if (state().home.pcrId !== pcrId) releaseChart(pcrId);
};

/** The report is open in another tab. While the crew is asked, and until that has closed it, the page shows that it is being opened. */
function askToTake(job: Job<Action & {readonly pcr: PcrDocument}>) {
  const {action, at, put} = job;
  const {pcrId} = action.pcr;
  const take = async () => {
    const isGiven = await takeChart(pcrId);
    // Once a tab that stood still goes on, it must not write over what is typed here.
    if (!isGiven) await new PcrStore(at.user.serviceId).takePCR(pcrId);
    if (isWanted(job)) put(home.do.UPGRADE_PCR({pcr: action.pcr}));
    else giveBack(job, pcrId);
  };
  const failed = (error: unknown) => {
    Logger.errorObj('Taking over a chart', error);
    releaseChart(pcrId);
    closeChart(job, () => put(showAlert({message: text('chart.notChanged')})));
  };
  const buttons = [
    {text: text('common.buttons.Cancel'), handler: () => closeChart(job)},
    {text: 'Open here', handler: () => void take().catch(failed)},
  ];
  put(showAlert({...alertText('chart.openElsewhere'), buttons}));
}
/** Another tab wants a report, or has taken it. */
export const giveUpChart = (app: App, pcrId: string) =>
  // It may still be being opened.
  performWithMutexHOG('giveUpChart', async () => {
    if (app.state().home.pcrId === pcrId) return closeChart(app, () => app.put(showAlert(alertText('chart.taken'))));
    // Closed on a full device, it may fit now.
    await retryFailedSaves(pcrId);
    forgetFailedSaves(pcrId);
    releaseChart(pcrId);
  });

/** Reads the report once, and writes it only when it has reached the client's version on the way. */
async function upgradePCR(job: Job<Action & {readonly pcr: PcrDocument}>) {
  const {action, at, state, put} = job;
  const {pcrId} = action.pcr;
  const version = getClientVersion();
  const show = (opened: readonly Action[]) => {
    if (isWanted(job)) put(batch(opened, true));
    giveBack(job, pcrId);
  };
  const showFailure = () => show([...closed(), home.do.SET_UPGRADE_STATUS('FAILED')]);
  try {
    if (!(await holdChart(pcrId))) return askToTake(job);
    let report: PcrDocument | undefined;
    const open = (stored: PcrDocument) => {
      const current = stored.version === version ? stored : upgraded({...stored}, version);
      if (current.version !== version) return stored;
      report = current;
      return current;
    };
    const store = new PcrStore(at.user.serviceId);
    // It may still bear the name of a tab that had to take it.
    const found = (await store.changePCR(pcrId, open)) || ((await store.takePCR(pcrId)) && (await store.changePCR(pcrId, open)));
    if (!found) throw new Error(`PCR ${pcrId} is no longer on this device`);
    if (!report) return showFailure();
    noteOpened(report);
    const fill = filled(withFailedSaves(report), state());
    show([...emptied(), home.do.ON_SELECT_PCR({pcr: report}), ...fill, home.do.SET_UPGRADE_STATUS('COMPLETE')]);
  } catch (error) {
    // Also of a slice that can't take in what is stored.
    showFailure();
    throw error;
  }
}

const tellUnreadable = (put: Job['put']) => put(showAlert(alertText('chart.noAccess')));

/** A report that can't be created needs a fresh sign-in; on a full device, or where none can be read either, the crew learns that instead. */
function handleCrudPcrException({state, put}: Job) {
  const {home: open, user, pcr} = state();
  Logger.error(
    `Error performing CRUD for PCR -> pcrId: ${open.pcrId} serviceId: ${user.serviceId} userId: ${user.userId} with error: ${pcr.exception}`,
  );
  const isFull = pcr.exception?.includes(DEVICE_FULL);
  if (!isFull && !open.listFailed) return put(handleApiError(signInAgain()));
  put(home.do.SET_UPGRADE_STATUS('IN_PROGRESS'));
  put(home.do.RESET_PCR());
  if (!isFull) return tellUnreadable(put);
  put(showAlert(alertText('chart.deviceFull')));
}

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
    if (!state().home.listFailed) tellUnreadable(put);
    put(home.do.SET_LIST_FAILED(true));
    return;
  }
  if (!isCurrent()) return;
  put(home.do.SET_PCR_LIST({docs: docs.map(({_fileAttachments, ...report}) => report as PcrDocument)}));
  put(home.do.APPLY_FILTERS());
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
  const chosen = FILTERS.filter(row => (row === pressed) !== filter[row.flag]).map(row => row.status as unknown);
  const filteredPCRDocs = chosen.length ? pcrDocs.filter(({status}) => chosen.includes(status)) : pcrDocs;
  put(pressed.set({filteredPCRDocs, showClearFiltersButton: chosen.length > 0}));
}

/** Stores the rule errors with the report and leaves it, unless something typed can't be stored and the crew wants to stay. */
async function saveRuleErrors({action: {left}, at, state, put}: Job<ReturnType<typeof rules.do.SAVE_RULE_ERRORS>>) {
  const idOf = ({home, pcr}: State) => home.pcrId || pcr.pcrId;
  const pcrId = idOf(at);
  // Else another report was chosen meanwhile, and perhaps closed too: the sections are its own now.
  const closing = () => isClosing(state()) && idOf(state()) === pcrId;
  if (pcrId && !(await retryFailedSaves(pcrId))) {
    const leave = () => {
      forgetFailedSaves(pcrId);
      put(rules.do.SAVE_RULE_ERRORS({left}));
    };
    const question = {...alertText('chart.closingUnsaved'), buttons: [{text: 'Stay'}, {text: 'Leave without them', handler: leave}]};
    put(showAlert(closing() ? question : alertText('chart.closedUnsaved')));
    if (closing()) put(home.do.SET_IS_LOADING(false));
    return;
  }
  try {
    const stored = (error: RuleError) => !error.reduxStateOnlyFlag;
    const open = {...at, home: {...at.home, isLoading: false}};
    await changeReport({at: open, state, put}, 'saveRuleErrors', report => {
      const {checkFailed: _, ...rules} = (closing() ? state() : at).rules;
      return {...report, rules: {...rules, xsdErrors: rules.xsdErrors.filter(stored)}};
    });
  } finally {
    releaseChart(pcrId);
    if (closing()) {
      // The timers of its quick actions.
      void cancelPendingNotifications();
      put(home.do.RESET_PCR());
      left?.();
    }
  }
}

export const pcrDocumentWatchers: readonly Watcher[] = [
  watcher({name: 'createPCR', on: [pcr.do.CREATE_PCR], lock: true, run: createPCR}),
  watcher({name: 'upgradePCR', on: [home.do.UPGRADE_PCR], lock: true, run: upgradePCR}),
  // Leaving a report empties the allergy lists.
  watcher({name: 'getPatientAllergiesOptions', on: [pcr.do.CREATE_PCR, home.do.ON_SELECT_PCR], run: reloadAllergies}),
  watcher({name: 'handleCrudPcrExceptionSaga', on: [pcr.do.CRUD_PCR_EXCEPTION], run: handleCrudPcrException}),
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
      if (!(await holdChart(pcrId))) return job.put(showAlert(alertText('chart.notDeleted')));
      await new PcrStore(serviceId).deletePcrDoc(pcrId).finally(() => releaseChart(pcrId));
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
      if (chosen.length) put(home.do.SET_FILTERED_PCR_LIST(pcrDocs.filter(({status}) => chosen.includes(status))));
    },
  }),
  watcher({name: 'toggleStatusFilterSaga', on: FILTERS.map(({on}) => on), run: toggleStatusFilter}),
  watcher({name: 'saveRuleErrors', on: [rules.do.SAVE_RULE_ERRORS], lock: true, run: saveRuleErrors}),
  watcher({
    name: 'resetPcrSaga',
    on: [home.do.RESET_PCR],
    run: ({put}) => put(batch(closed(), true)),
  }),
];
