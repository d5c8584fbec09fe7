/*
 * Fills the patient search from the chart, runs it on the server, and puts a found, new or empty
 * patient into the report. The exported functions ask the user first where needed, then put an
 * action or start the change directly; the watchers in the section at the end turn actions into
 * jobs. Imports, new patients and replacements end in one write through `changePatient`, with the
 * new report computed by the functions of `replacePatient`. They share the `newest` token and the
 * loading flag in the search state, which together decide whether a finished change still counts.
 */
import {withoutErrorsMatching} from '../fieldrules/ruleErrors';
import {rules} from '../fieldrules/rules';
import {api, type PatientRecord, type PatientSearchResult} from '../platform/api';
import {deviceLayout} from '../platform/deviceLayout';
import {type AlertButton, answers, createBrokenCallResponse, handleApiError, showAlert} from '../platform/failures';
import type {PcrDocument} from '../platform/pcrStore';
import {TabRoutes} from '../platform/routes';
import type {Action} from '../platform/slice';
import {type App, type Job, watcher} from '../platform/store';
import {changeFromOutside} from '../report/engine/outside';
import {entrySection} from '../report/engine/section';
import {type TextKey, text} from '../resources/text';
import type {State} from '../state';
import {patientDemographics} from './patientDemographics';
import {patientInformation} from './patientInformation';
import {criteriaOf, patientSearch} from './patientSearch';
import {
  hasExistingPatientData,
  readRecord,
  withNewPatient,
  withoutErrorsOfPatient,
  withPatientRecord,
  withPatientReplaced,
} from './replacePatient';

const set = patientSearch.do;

/** Told as the server's own failures are. */
const failure = (cause: unknown) => createBrokenCallResponse(`An error occurred during patient search. Cause: ${cause}`);

/**
 * Captures the last four digits: '123-45-6789' gives '6789'. A number in another form, or none,
 * puts null into the search.
 */
const SSN = /^\d{3}-\d\d-(\d{4})$/;
/** Opening the search fills it from the chart, and what is documented later goes there too. */
function copyDemographicsToPatientSearch({state, put}: App) {
  const {firstName, lastName, dOB, sSN} = state().patientDemographics;
  const {xsdErrors} = state().rules;
  const left = withoutErrorsMatching(xsdErrors, ['patientSearch']);
  // Put only when an error of the search was really dropped, so a plain copy leaves the rules'
  // state alone.
  if (left.length < xsdErrors.length) put(rules.do.SET_XSD_ERRORS(left));
  put(set.SET_SEARCH_STATE({firstName, lastName, dOB, sSN: SSN.exec(sSN ?? '')?.[1] ?? null}));
}

/** A newer search ends this one, and so does leaving the chart. */
async function searchPatients(job: Job) {
  const {state, put} = job;
  // Read once, before the wait, and stored with the search: `withNewPatient` compares it with the
  // fields as they are later to tell whether they were searched for.
  const searchedFor = criteriaOf(state());
  const {lastName, firstName, sSN, dOB} = searchedFor;
  const filters = Object.entries({lastName, firstName, ssn: sSN, dob: dOB}).map(([id, value]) => ({id, value}));
  const none = {searchResults: null, totalAvailableResults: 0, totalSearchResults: 0, showSharedServiceSearchResultsMessage: false};
  put(set.SET_SEARCH_STATE({...none, searchedFor, areResultsLoading: true}));
  const reply = await api.performSearch(job, {filters});
  // If the flag was lowered during the wait, the reply is dropped, so late results can't fill a
  // search that no longer expects them.
  if (!state().patientSearch.areResultsLoading) return;
  const {data} = reply;
  // A reply without data stays empty here, and spreading it below keeps the cleared values; data
  // whose results are no list counts as an empty list.
  const searchResults = data && (Array.isArray(data.searchResults) ? data.searchResults : []);
  // Compared as numbers, so '12' and 12 are the same service. One result of another service is
  // enough for the message.
  const isShared = searchResults?.some(({serviceId}) => Number(serviceId) !== Number(state().user.serviceId));
  const found = data && {...data, searchResults, showSharedServiceSearchResultsMessage: isShared};
  put(set.SET_SEARCH_STATE({...found, areResultsLoading: false}));
  // Messages may come along with data: then the results are shown and the failure is told too.
  if (!data || reply.messages) put(handleApiError(reply.messages ? reply : failure('unknown')));
}

/**
 * Compared by identity, not content. If an import waits while a new patient is started, `newest`
 * holds the second object and the check of the import turns false.
 */
let newest = {};
/** Only the newest change of the patient counts, and none for a chart that was left since, even if it is open again. */
function awaited({state}: App) {
  const mine = {};
  newest = mine;
  return () => newest === mine && state().patientSearch.isPatientDataLoading;
}

/** One write: the flags change with the record, and nothing does when that can't be stored. */
async function changePatient(app: App, name: string, isAwaited: () => boolean, change: (report: PcrDocument) => PcrDocument) {
  let problem: unknown;
  const isStored = await changeFromOutside(app, name, report => {
    try {
      return change(report);
    } catch (error) {
      // Caught inside the write, so that the report goes back unchanged; the failure is told once
      // the write is over.
      problem = error;
      return report;
    }
  });
  // An outdated change must not touch the flag, which may by now be that of a newer one.
  if (!isAwaited()) return false;
  // Success clears the whole search, while a failure only lowers the flag.
  app.put(isStored && !problem ? set.RESET_SEARCH_STATE() : set.SET_IS_PATIENT_DATA_LOADING(false));
  if (problem) app.put(handleApiError(failure(problem)));
  return isStored && !problem;
}
const countSignatures = ({signatures, customFormSignature}: State) => signatures.chips.length + customFormSignature.prFormsSignature.length;
async function replacePatient(app: App, name: string, isAwaited: () => boolean, change: (report: PcrDocument) => PcrDocument) {
  const {state, put} = app;
  // Counted before the write, as the old signatures can't be counted afterwards: 3 before and 1
  // after brings the message, equal counts bring none.
  const before = countSignatures(state());
  if (!(await changePatient(app, name, isAwaited, change))) return;
  put(rules.do.SET_XSD_ERRORS(withoutErrorsOfPatient(state().rules.xsdErrors)));
  // Told at once: the patient may soon be gone.
  if (countSignatures(state()) < before) put(showAlert({message: text('patientSearch.signaturesDeleted')}));
}

async function importPatientRecord(job: Job) {
  const {state, put} = job;
  // Taken before the request, so that a change begun during the wait makes this one outdated. It
  // is checked after the reply and again after the write.
  const isAwaited = awaited(job);
  const {selectedPtid: ptid} = state().patientSearch;
  if (ptid === null) throw new Error('ptid does not exist');
  const reply = await api.getPatientData(job, {ptid});
  if (!isAwaited()) return;
  const {data, messages} = reply;
  let record: PatientRecord | undefined;
  if (data)
    return replacePatient(job, 'importPatientRecord', isAwaited, report => {
      // Once: its rows get their keys here.
      record ??= readRecord(data);
      return withPatientRecord(report, state(), ptid, record);
    });
  put(set.SET_IS_PATIENT_DATA_LOADING(false));
  put(handleApiError(messages ? reply : failure('the server sent no record')));
}

const question = (message: TextKey, buttons: readonly AlertButton[], header = '') => showAlert({header, message: text(message), buttons});

/** Brings the record of a found patient into the chart, whose own patient goes. `show` leads to the demographics. */
export function choosePatient({put, state}: App, ptid: PatientSearchResult['ptid'], show: () => void) {
  // The action starts the import through its watcher; `show` doesn't wait for the record.
  const choose = () => {
    put(set.GET_PATIENT_RECORD(ptid));
    show();
  };
  if (!hasExistingPatientData(state())) return choose();
  const buttons = answers(choose, 'No', 'Yes');
  put(question('patientSearch.importPatientDataOverWriteAlertMessage', buttons));
}

/** Begins a patient whom the server doesn't know with what was typed for the search. `show` leads to the demographics. */
export function startNewPatient(app: App, show: () => void) {
  const {put, state} = app;
  const start = (replaces: boolean) => {
    // Kept from before the change, so the new patient is built from the search as it was when the
    // user decided, whatever happens to the state until the write runs.
    const at = state();
    // Raised before the change starts, because `isAwaited` holds only while the flag is up.
    put(set.SET_IS_PATIENT_DATA_LOADING(true));
    // Merging takes the plain change: signatures and the errors of the patient stay, and typed
    // values go over the present demographics.
    const change = replaces ? replacePatient : changePatient;
    void change(app, 'startNewPatient', awaited(app), report => withNewPatient(report, at, replaces));
    show();
  };
  if (!hasExistingPatientData(state())) return start(false);
  put(
    question('patientSearch.mergeReplacePatientSearchAlert', [
      {text: text('common.buttons.Cancel')},
      {text: 'Merge', handler: () => start(false)},
      {text: 'Replace', handler: () => start(true)},
    ]),
  );
}

type Go = (route: string) => void;
/** The patient goes; phones lead to where the next one is looked for. */
function replace({put}: App, go: Go) {
  put(patientInformation.do.REPLACE_PATIENT());
  if (!deviceLayout().isTablet) go(TabRoutes.PATIENT_INFO_ROUTE);
}
export const askToReplacePatient = (app: App, go: Go) =>
  app.put(
    question(
      'patientDemographics.ReplacePatientAlertMessage',
      answers(() => replace(app, go), 'Cancel', 'Yes'),
      text('patientDemographics.ReplacePatient'),
    ),
  );
/** Another name may belong to the patient whom the server knows, or to another one. */
export const askToRename = (app: App, rename: Action, go: Go) =>
  app.put(
    question(
      'patientDemographics.NameChangeAlertMessage',
      [
        {text: 'Update Patient', handler: () => app.put(rename)},
        {text: 'New Patient', handler: () => replace(app, go)},
        {text: text('common.buttons.Cancel')},
      ],
      text('patientDemographics.NameChangeAlertTitle'),
    ),
  );

const {SET_FIRST_NAME, SET_LAST_NAME, SET_DOB, SET_SSN, SET_PATIENT_DEMOGRAPHICS} = patientDemographics.do;
/**
 * Only the search itself is run as `latest`; the jobs that change the patient tell by `awaited`
 * whether they are outdated. The copy also runs on changes of the demographics, so these overwrite
 * what stands in the search fields.
 */
export const patientSearchSection = entrySection(patientSearch)({
  reset: set.RESET_SEARCH_STATE,
  watchers: [
    watcher({
      name: 'copyDemographicsToPatientSearch',
      on: [set.GET_PATIENT_SEARCH_DATA, SET_FIRST_NAME, SET_LAST_NAME, SET_DOB, SET_SSN, SET_PATIENT_DEMOGRAPHICS],
      run: copyDemographicsToPatientSearch,
    }),
    watcher({name: 'searchPatients', on: [set.GET_PATIENT_SEARCH_RESULTS], latest: true, run: searchPatients}),
    watcher({name: 'importPatientRecord', on: [set.GET_PATIENT_RECORD], run: importPatientRecord}),
    watcher({
      name: 'replacePatient',
      on: [patientInformation.do.REPLACE_PATIENT],
      run: job => replacePatient(job, 'replacePatient', awaited(job), report => withPatientReplaced(report, job.state())),
    }),
  ],
});
