import {contactWatchers} from './contacts';
import {patientDemographicsSection} from './patientDemographics';

const {watchers} = patientDemographicsSection;

/** The sections of this folder, each under the key of its slice in the state. */
export const patientSections = {
  patientDemographics: {...patientDemographicsSection, watchers: (key: string) => [...watchers(key), ...contactWatchers]},
};
