import {historySection, situationSection} from './ccHpi';
import {diagnosisSection} from './diagnosis';
import {initialAssessmentSections} from './initial';
import {narrativeSection} from './narrative';

/** The sections of this folder, each under the key of its slice in the state. */
export const assessmentSections = {
  situation: situationSection,
  history: historySection,
  diagnosis: diagnosisSection,
  narrative: narrativeSection,
  ...initialAssessmentSections,
};
