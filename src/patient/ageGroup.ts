import {type AgeUnit, ageParts, isValidNemsisDOB} from '../platform/dateTime';
import type {PicklistOption} from '../reference/picklistOption';

/** Services set the usual answers of procedures by these. */
export const AgeGroup = {ADULT: 1, ADOLESCENT: 2, CHILD: 3, INFANT: 4, DEFAULT: 1} as const;

/** Some services also count a newborn's hours. */
const PER_YEAR: Readonly<Record<AgeUnit | 'h', number>> = {y: 1, m: 12, d: 365, h: 365 * 24};
export const ageInYears = (age: number, unit?: string): number => age / (PER_YEAR[unit as AgeUnit] ?? 1);

/** By the date of birth, else by the age as documented, in years while its unit isn't chosen; an unknown age counts as an adult's. */
export function ageGroupFor(dateOfBirth: string | null, age: string | number | null, unit: PicklistOption | null): number {
  const documented = age !== null && age !== '' ? ageInYears(Number(age), String(unit?.id)) : Number.NaN;
  // Half a date says nothing, whatever the platform reads in it.
  const years = dateOfBirth && isValidNemsisDOB(dateOfBirth) ? ageParts(dateOfBirth).years : documented;
  if (Number.isNaN(years)) return AgeGroup.DEFAULT;
  if (years >= 18) return AgeGroup.ADULT;
  if (years >= 12) return AgeGroup.ADOLESCENT;
  return years >= 2 ? AgeGroup.CHILD : AgeGroup.INFANT;
}
