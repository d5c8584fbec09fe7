import {ageInYears} from '../../patient/ageGroup';
import type {State} from '../../state';

export const isPediatricAge = (age: number, unit: string, limit: number): boolean => ageInYears(age, unit) <= limit;
export const PEDIATRIC_YEARS = 13;

/** Which trauma score fits the patient: none unless the trip's category asks for one; who has no age counts as an adult. */
export function traumaScoreFor({tripInformation, patientDemographics}: State): 'pediatric' | 'revised' | null {
  if (!tripInformation.patientCategory?.show_rts) return null;
  const {age, ageUnit} = patientDemographics;
  return age && isPediatricAge(Number(age), String(ageUnit?.id ?? ''), PEDIATRIC_YEARS) ? 'pediatric' : 'revised';
}
