import {patientDemographicsSection} from './patientDemographics';

/** The sections of this folder, each under the key of its slice in the state. */
export const patientSections = {patientDemographics: patientDemographicsSection};
