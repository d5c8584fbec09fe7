import type {Age} from '../report/engine/patientAge';

/** Services set the usual answers of procedures by these. */
export const AgeGroup = {ADULT: 1, ADOLESCENT: 2, CHILD: 3, INFANT: 4, DEFAULT: 1} as const;

export function ageGroupOf(age: Age | null): number {
  if (!age) return AgeGroup.DEFAULT;
  if (age.years >= 18) return AgeGroup.ADULT;
  if (age.years >= 12) return AgeGroup.ADOLESCENT;
  return age.years >= 2 ? AgeGroup.CHILD : AgeGroup.INFANT;
}
