/*
 * Gathers the sections that belong to the patient in one map, keyed by slice, and adds the
 * watchers of the contacts to those of the demographics.
 */
import {billingSections} from './billing';
import {contactWatchers} from './contacts';
import {employerSection} from './employer';
import {patientAllergiesSection} from './patientAllergies';
import {patientDemographicsSection} from './patientDemographics';
import {patientImmunizationsSection} from './patientImmunizations';
import {patientMedicalHistorySection} from './patientMedicalHistory';
import {patientMedicationsSection} from './patientMedications';

/**
 * Held here because the entry below replaces it: the new function calls this one with the same
 * key, so the watchers of the age are kept beside the added ones.
 */
const {watchers} = patientDemographicsSection;

/** What belongs to the patient, not to the call: all of it goes when the patient is replaced. */
export const ofPatient = {
  patientDemographics: {...patientDemographicsSection, watchers: (key: string) => [...watchers(key), ...contactWatchers]},
  employer: employerSection,
  patientAllergies: patientAllergiesSection,
  patientMedications: patientMedicationsSection,
  patientMedicalHistory: patientMedicalHistorySection,
  patientImmunizations: patientImmunizationsSection,
  ...billingSections,
};
