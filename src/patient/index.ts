import {billingSection} from './billing/billing';
import {ofPatient} from './ofPatient';
import {patientInformationSection} from './patientInformation';
import {patientSearchSection} from './searchPatients';

/** The sections of this folder, each under the key of its slice in the state. */
export const patientSections = {
  ...ofPatient,
  patientInformation: patientInformationSection,
  patientSearch: patientSearchSection,
  billing: billingSection,
};
