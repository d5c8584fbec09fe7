import type {Options, PicklistOption} from '../reference/picklistOption';

const option = null as PicklistOption | null;
const none: Options = [];

export const DIAGNOSIS_INITIAL_STATE = {
  initialPatientAcuity: option,
  organSystems: none,
  symptoms: none,
  symptomsPNNVs: none,
  impressions: none,
  anatomicLocation: none,
  workingDiagnosis: '',
  finalPatientAcuity: option,
  conditionAtDestination: option,
};
