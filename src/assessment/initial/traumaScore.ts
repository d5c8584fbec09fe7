import {patientAge} from '../../report/engine/patientAge';
import type {State} from '../../state';

const CHILDHOOD_YEARS = 13;
export function isChild(state: State): boolean {
  const age = patientAge(state);
  return age !== null && age.years <= CHILDHOOD_YEARS;
}

/** Which trauma score fits the patient: none unless the trip's category asks for one; who has no age counts as an adult. */
export function traumaScoreFor(state: State): 'pediatric' | 'revised' | null {
  if (!state.tripInformation.patientCategory?.show_rts) return null;
  return isChild(state) ? 'pediatric' : 'revised';
}
