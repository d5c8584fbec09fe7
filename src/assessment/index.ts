import {historySection, situationSection} from './ccHpi';
import {ccHpiCardiacArrestSection} from './ccHpiCardiacArrest';
import {ccHpiInjuryDetailsSection} from './ccHpiInjuryDetails';
import {diagnosisSection} from './diagnosis';
import {initialAssessmentSections} from './initial';
import {motorVehicleIncidentSection} from './motorVehicleIncident';
import {narrativeSection} from './narrative';

/** The sections of this folder, each under the key of its slice in the state. */
export const assessmentSections = {
  situation: situationSection,
  history: historySection,
  ccHpiCardiacArrest: ccHpiCardiacArrestSection,
  ccHpiInjuryDetails: ccHpiInjuryDetailsSection,
  motorVehicleIncident: motorVehicleIncidentSection,
  diagnosis: diagnosisSection,
  narrative: narrativeSection,
  ...initialAssessmentSections,
};
