import {type RuleError, rules} from '../../fieldrules/rules';
import {isDeviceFull} from '../../platform/deviceFull';
import {handleApiError, okButton, showAlert, signInAgain} from '../../platform/failures';
import {stay} from '../../platform/guards';
import {localItem} from '../../platform/localItem';
import {Logger} from '../../platform/logger';
import {cancelPendingNotifications} from '../../platform/notifications';
import {holdChart, releaseChart, takeChart} from '../../platform/oneTab';
import {pcr} from '../../platform/pcr';
import {type PcrDocument, PcrStore} from '../../platform/pcrStore';
import {performWithMutexHOG} from '../../platform/reportLock';
import {type Action, batch} from '../../platform/slice';
import {type App, type Job, type Watcher, watcher} from '../../platform/store';
import {getClientVersion} from '../../platform/version';
import {reloadAllergies} from '../../reference/optionLoaders';
import {alertText, text} from '../../resources/text';
import {listClosed, tellUnreadable} from './chartList';
import {beginClosing, home, isClosing, type PcrSeed, type PcrStatus, shownReportId} from './home';
import {changeReport, forgetUnsaved, giveUpSaves, noteUpgrade, retryUnsaved, withUnsaved} from './saves';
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
  // Reports have these texts, and nobody fills them in: the list of charts shows what the sections hold.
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

/** A chart that isn't open here in the end, since it was closed or given up while it was being opened. */
async function releaseUnlessOpen({state}: Pick<Job, 'state'>, pcrId: string) {
  if (state().home.pcrId !== pcrId) await releaseChart(pcrId);
}

/** The report is open in another tab. While the crew is asked, and until that has closed it, the page shows that it is being opened. */
function askToTake(job: Job<Action & {readonly pcr: PcrDocument}>) {
  const {action, at, put} = job;
  const {pcrId} = action.pcr;
  const take = async () => {
    const isGiven = await takeChart(pcrId);
    // Once a tab that stood still goes on, it must not write over what is typed here.
    if (!isGiven) await new PcrStore(at.user.serviceId).takePCR(pcrId);
    if (isWanted(job)) put(home.do.UPGRADE_PCR({pcr: action.pcr}));
    else await releaseUnlessOpen(job, pcrId);
  };
  const failed = (error: unknown) => {
    Logger.errorObj('Taking over a chart', error);
    void releaseChart(pcrId);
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
    if (await retryUnsaved(pcrId, app)) return releaseChart(pcrId);
    app.put(showAlert(alertText('chart.closedUnsaved')));
  });

/** Shows the report once it is at the client's version; one that can't get there stays as it is. */
async function upgradePCR(job: Job<Action & {readonly pcr: PcrDocument}>) {
  const {action, at, state, put} = job;
  const {pcrId} = action.pcr;
  const {serviceId} = at.user;
  const version = getClientVersion();
  const upgrade = (report: PcrDocument) => (report.version === version ? report : upgraded({...report}, version));
  const show = (opened: readonly Action[]) => {
    if (isWanted(job)) put(batch(opened, true));
  };
  const showFailure = () => show([...closed(), home.do.SET_UPGRADE_STATUS('FAILED')]);
  try {
    if (!(await holdChart(pcrId))) return askToTake(job);
    const stored = await new PcrStore(serviceId).openPCR(pcrId);
    if (!stored) throw new Error(`PCR ${pcrId} is no longer on this device`);
    const report = upgrade(stored);
    if (report.version !== version) return showFailure();
    noteOpened(report);
    const fill = filled(withUnsaved(report), state());
    show([...emptied(), home.do.ON_SELECT_PCR({pcr: report}), ...fill, home.do.SET_UPGRADE_STATUS('COMPLETE')]);
    if (report !== stored) noteUpgrade(serviceId, pcrId, upgrade);
    // Also what could not be stored before it was left.
    await retryUnsaved(pcrId, job);
  } catch (error) {
    // Also of a slice that can't take in what is stored.
    showFailure();
    throw error;
  } finally {
    await releaseUnlessOpen(job, pcrId);
  }
}

/** A report that can't be created needs a fresh sign-in; on a full device, or where none can be read either, the crew learns that instead. */
function handleCrudPcrException({state, put}: Job) {
  const {home: open, user, pcr, alert: covered} = state();
  Logger.error(
    `Error performing CRUD for PCR -> pcrId: ${open.pcrId} serviceId: ${user.serviceId} userId: ${user.userId} with error: ${pcr.exception}`,
  );
  const isFull = isDeviceFull(pcr.exception);
  if (!isFull && !open.listFailed) return put(handleApiError(signInAgain()));
  put(home.do.SET_UPGRADE_STATUS('IN_PROGRESS'));
  put(home.do.RESET_PCR());
  if (!isFull) return tellUnreadable(put);
  // The alert that this one covers is told after it: the chart before may not be stored either.
  const next = covered.showAlert ? () => put(showAlert(covered)) : undefined;
  put(showAlert({...alertText('chart.deviceFull'), buttons: [okButton(next)]}));
}

/** Stores the rule errors with the report and leaves it, unless something typed can't be stored and the crew wants to stay. */
async function saveRuleErrors({action: {left}, at, state, put}: Job<ReturnType<typeof rules.do.SAVE_RULE_ERRORS>>) {
  const pcrId = shownReportId(at);
  // Else another report was chosen meanwhile, and perhaps closed too: the sections are its own now.
  const closing = () => isClosing(state()) && shownReportId(state()) === pcrId;
  if (pcrId && !(await retryUnsaved(pcrId, {state, put}))) {
    const leave = () => {
      forgetUnsaved(pcrId);
      put(rules.do.SAVE_RULE_ERRORS({left}));
    };
    const question = {
      ...alertText('chart.closingUnsaved'),
      buttons: [
        {text: 'Stay', handler: stay},
        {text: 'Leave without them', handler: leave},
      ],
    };
    put(showAlert(closing() ? question : alertText('chart.closedUnsaved')));
    if (closing()) put(home.do.SET_IS_LOADING(false));
    return;
  }
  try {
    const stored = (error: RuleError) => !error.reduxStateOnlyFlag;
    const open = {...at, home: {...at.home, isLoading: false}};
    const write = (report: PcrDocument) => {
      const {checkFailed: _, ...rules} = (closing() ? state() : at).rules;
      return {...report, rules: {...rules, xsdErrors: rules.xsdErrors.filter(stored)}};
    };
    const closed = await changeReport({at: open, state, put}, 'saveRuleErrors', write, {once: true});
    if (closed && closing()) listClosed(closed, {state, put});
  } finally {
    await releaseChart(pcrId);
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
  watcher({name: 'saveRuleErrors', on: [rules.do.SAVE_RULE_ERRORS], lock: true, run: saveRuleErrors}),
  watcher({
    name: 'resetPcrSaga',
    on: [home.do.RESET_PCR],
    run: ({put}) => put(batch(closed(), true)),
  }),
];
