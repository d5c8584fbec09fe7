import {glassgowCommaScoreSection} from './glassgowCommaScore';
import {initialAssessmentSection} from './initialAssessment';
import {initialAssessmentAirwaySection} from './initialAssessmentAirway';
import {initialAssessmentCardioSection} from './initialAssessmentCardio';
import {motorSensoryAssessmentSection} from './motorSensoryAssessment';
import {neuroSection} from './neuro';
import {pediatricTraumaScoreSection} from './pediatricTraumaScore';
import {pulsesSection} from './pulses';
import {pupilsSection} from './pupils';
import {respiratorySection} from './respiratory';
import {revisedTraumaScoreSection} from './revisedTraumaScore';
import {wasPatientImmobilizedSection} from './wasPatientImmobilized';

/** What the crew finds at first, each under the key of its slice in the state. */
export const initialAssessmentSections = {
  initialAssessment: initialAssessmentSection,
  neuro: neuroSection,
  motorSensoryAssessment: motorSensoryAssessmentSection,
  pupils: pupilsSection,
  wasPatientImmobilized: wasPatientImmobilizedSection,
  initialAssessmentAirway: initialAssessmentAirwaySection,
  respiratory: respiratorySection,
  pulses: pulsesSection,
  initialAssessmentCardio: initialAssessmentCardioSection,
  glassgowCommaScore: glassgowCommaScoreSection,
  pediatricTraumaScore: pediatricTraumaScoreSection,
  revisedTraumaScore: revisedTraumaScoreSection,
};
