import type {PatientSearchResult} from '../platform/api';
import {isValidNemsisDOB} from '../platform/dateTime';
import {slice} from '../platform/slice';
import type {State} from '../state';

interface Criteria {
  readonly firstName: string;
  readonly lastName: string;
  readonly dOB: string | null;
  readonly sSN: string | null;
}
/** The search for an earlier record of the patient: never stored. */
export const patientSearch = slice(
  'patientSearch',
  {
    areResultsLoading: false,
    firstName: '',
    lastName: '',
    dOB: '' as string | null,
    sSN: '' as string | null,
    /** The criteria of the last search. */
    searchedFor: null as Criteria | null,
    /** None: the last search wasn't answered. */
    searchResults: [] as readonly PatientSearchResult[] | null,
    selectedPtid: null as PatientSearchResult['ptid'] | null,
    showSharedServiceSearchResultsMessage: false,
    totalAvailableResults: 0,
    totalSearchResults: 0,
    /** The patient is being replaced: what is typed about them now would be lost. */
    isPatientDataLoading: false,
    /** A new patient is begun from the search, which undoes an import. */
    isSetSearchImport: false,
  },
  e => ({
    SET_DOB: e.set('dOB'),
    SET_SSN: e.set('sSN'),
    SET_PATIENT_SEARCH_RESULTS: e.set('searchResults'),
    SET_IS_SEARCH_IMPORT: e.set('isSetSearchImport'),
    GET_PATIENT_RECORD: e.set('selectedPtid', {isPatientDataLoading: true}),
    'PatientInformation/REPLACE_PATIENT': e.run(state => ({...state, isPatientDataLoading: true})),
    GET_PATIENT_SEARCH_RESULTS: e.event(),
    GET_PATIENT_SEARCH_DATA: e.event(),
    SET_SEARCH_STATE: e.merge('patientSearch'),
    RESET_SEARCH: e.run(state => ({...state, firstName: '', lastName: '', dOB: '', sSN: ''})),
    RESET_SEARCH_STATE: e.reset(),
  }),
);

/** What is searched for: a blank that is typed between two names stands at the end for a moment. */
export function criteriaOf({patientSearch: {lastName, firstName, sSN, dOB}}: State): Criteria {
  return {lastName: lastName.trim(), firstName: firstName.trim(), sSN, dOB};
}
/** Enough is known to search, and nothing of it is wrong. */
export function maySearch(state: State): boolean {
  const criteria = criteriaOf(state);
  const {sSN, dOB} = criteria;
  const isKnown = Object.values(criteria).filter(Boolean).length >= leastCriteria(state);
  return isKnown && (!sSN || sSN.length === 4) && (!dOB || isValidNemsisDOB(dOB));
}
export const leastCriteria = ({configurations}: State) => Number(configurations.serviceConfig.PR_PT_CRITERIA_SEARCH) || 4;
