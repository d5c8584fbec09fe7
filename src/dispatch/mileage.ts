import {textOf} from '../platform/records';
import type {State} from '../state';
import type {tripInformation} from './tripInformation';

type Trip = typeof tripInformation.initial;

/** A reading with one point at most; services that want tenths always get one. Older imports have left numbers. */
export function normalizeMileage(typed: string, {configurations}: State): string {
  const [whole = '', ...rest] = textOf(typed).split('.');
  const digits = rest.join('');
  const reading = whole || digits ? `${whole}${rest.length ? '.' : ''}${digits}` : '';
  if (!reading || Number.isNaN(Number(reading)) || configurations.serviceConfig.FORCE_MILEAGE_TENTHS !== 1) return reading;
  if (!reading.includes('.')) return `${reading}.0`;
  return reading.endsWith('.') ? `${reading}0` : reading;
}
/** The way between two readings, once both are known. */
function distance(from: string, to: string, state: State): string | undefined {
  const [begin, end] = [from, to].map(reading => (/\d/.test(reading) ? Number(normalizeMileage(reading, state)) : Number.NaN));
  const miles = Number(end) - Number(begin);
  return Number.isNaN(miles) ? undefined : miles.toFixed(2);
}
/** What follows from the readings of a trip. The report says which of the two its service wanted when it was created. */
export function milesOf(trip: Trip, state: State): Partial<Trip> {
  const loaded = trip.lpm_lpm ? distance(trip.vehicleMileageRef, trip.vehicleMileageRec, state) : undefined;
  const total = trip.lpm_lpm === 2 ? distance(trip.vehicleMileageStart, trip.vehicleMileageEnd, state) : undefined;
  return {...(loaded && {vehicleMileageLoaded: loaded}), ...(total && {vehicleMileageTotal: total})};
}
