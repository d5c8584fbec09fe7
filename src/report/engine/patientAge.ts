import {ageOn, isValidNemsisDOB} from '../../platform/dateTime';
import type {State} from '../../state';
import {instantOf} from './instant';
import {arrivalOf} from './priorToArrival';

const HALF_A_YEAR = 183 * 24 * 3_600_000;
/**
 * The day of the call, for which a chart's ages hold whenever it is written or read: that of the arrival or, until one is noted,
 * the day on which the chart was begun. One far from today is a mistyped year or a wrong clock, and makes no adult a child.
 */
export function callDay({times, home}: State): Date {
  const arrived = instantOf(arrivalOf(times)?.date ?? '', '').getTime();
  const begun = Date.parse(String(home.pcr?.createDateTime));
  return new Date([arrived, begun].find(day => Math.abs(Date.now() - day) < HALF_A_YEAR) ?? Date.now());
}

/** The ids of the age-unit options; some services also count a newborn's hours. */
const PER_YEAR: Readonly<Record<string, number>> = {y: 1, m: 12, d: 365, h: 365 * 24};
export interface Age {
  readonly count: number;
  /** Empty while none is chosen. */
  readonly unit: string;
  readonly years: number;
}
/** Without a unit, years are meant. */
const counted = (count: number, unit: string): Age => ({count, unit, years: count / (PER_YEAR[unit] ?? 1)});

/** Nothing while a date of birth isn't complete, or lies in the future. */
export function ageFromBirth(dOB: string | null, day: Date): Age | null {
  if (!dOB || !isValidNemsisDOB(dOB)) return null;
  const {count, unit} = ageOn(day, dOB);
  return counted(count, unit);
}

type Documented = Pick<State['patientDemographics'], 'dOB' | 'age' | 'ageUnit'>;
/** By the date of birth, else as documented; null: nobody knows. */
export function ageFrom({dOB, age, ageUnit}: Documented, day: Date): Age | null {
  const born = ageFromBirth(dOB, day);
  const count = age === null || age === '' ? Number.NaN : Number(age);
  const documented = Number.isNaN(count) ? null : counted(count, String(ageUnit?.id ?? ''));
  // Hours say more of a newborn than a date can, as long as the two agree.
  const isExact = documented?.unit === 'h' && born?.unit === 'd' && Math.abs(born.count - documented.count / 24) <= 1;
  return isExact ? documented : (born ?? documented);
}
/** How old the patient is: whoever needs to know asks here, so that doses, scores and titles speak of the same age. */
export const patientAge = (state: State): Age | null => ageFrom(state.patientDemographics, callDay(state));
