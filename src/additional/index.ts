import {additionalAssessmentsSection, bodySurveySection} from './additionalAssessments';
import {bodyAssessmentSection} from './bodyAssessment';
import {burnsSection} from './burns';
import {drainsAndTubesSection} from './drainsAndTubes';
import {obstetricsSection} from './obstetrics';

/** The sections of this folder, each under the key of its slice in the state. */
export const additionalSections = {
  additionalAssessments: additionalAssessmentsSection,
  bodySurvey: bodySurveySection,
  bodyAssessment: bodyAssessmentSection,
  burns: burnsSection,
  drainsAndTubes: drainsAndTubesSection,
  obstetrics: obstetricsSection,
};
