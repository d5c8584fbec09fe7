import {slice} from '../platform/slice';
import {section} from '../report/engine/section';
import type {State} from '../state';

/** What the tablet shows beside the menu; reports hold these texts. */
export const PatientPanel = {
  SEARCH: 'PatientInformation/PatientSearch',
  SEARCH_RESULTS: 'PatientInformation/PatientSearchResults',
  DEMOGRAPHICS: 'PatientInformation/PatientDemographics',
  DNR: 'PatientInformation/SET_DO_NOT_RESUSCITATE',
  BARRIERS_TO_CARE: 'patientInformation/SET_BARRIERS_TO_CARE',
  ALLERGIES: 'PatientInformation/PatientAllergies',
  ALLERGY_LIST: 'PATIENT_ALLERGIES_SEARCH_LIST_OPTION',
  MEDICAL_HISTORY: 'PatientInformation/PatientMedicalHistory',
  MEDICAL_HISTORY_LOOKUP: 'PatientInformation/MedicalHistoryLookupContent',
  MEDICATIONS: 'PatientInformation/PatientMedication',
} as const;

/** Where the patient comes from, and what is shown of the sections about them. */
export const patientInformation = slice(
  'PatientInformation',
  {
    selectedOption: PatientPanel.DEMOGRAPHICS as string,
    hidePatientAndBilling: false,
    searchImport: false,
    /** What the server didn't know of a patient who was looked up: the crew fills it in, and may correct that. Older charts don't tell: null. */
    leftToCrew: null as readonly string[] | null,
    newPatient: false,
    noPatient: false,
    __enablePageScroll: false,
  },
  e => ({
    ENABLE_PAGE_SCROLL: e.set('__enablePageScroll'),
    SET_PATIENT_INFORMATION: e.replace('patientInformation'),
    RESET_PATIENT_INFORMATION_STATE: e.reset(),
    REPLACE_PATIENT: e.event(),
  }),
);
export type PatientInformation = typeof patientInformation.initial;

/** Some services want the patient looked for first: until one is imported or begun, there is only the search. */
export function withForcedSearch(information: PatientInformation, {configurations}: State): PatientInformation {
  const isForced = configurations.serviceConfig.FORCE_PT_SEARCH === 1 && !information.searchImport && !information.newPatient;
  return {...information, hidePatientAndBilling: isForced, selectedOption: isForced ? PatientPanel.SEARCH : PatientPanel.DEMOGRAPHICS};
}

export const patientInformationSection = section(patientInformation)({
  name: 'savePatientInformation',
  place: 'patient.patientInformation',
  reset: patientInformation.do.RESET_PATIENT_INFORMATION_STATE,
  fill: patientInformation.do.SET_PATIENT_INFORMATION,
  savedBy: [patientInformation.do.SET_SEARCH_IMPORT, patientInformation.do.SET_NEW_PATIENT],
  fromCreation: true,
  shown: withForcedSearch,
});
