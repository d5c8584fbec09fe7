import type {CadField} from '../platform/api';
import {formatFullDate} from '../platform/dateTime';
import {isRecord} from '../platform/records';
import type {Options, PicklistOption} from '../reference/picklistOption';
import type {State} from '../state';
import {normalizeMileage} from './mileage';

/** Where reports hold the call. */
export const TRIP = 'patient.tripInformation';
export const PICKUP = 'patient.pickupAddress';
export const DESTINATION = 'disposition.destination';

/** The lists of those options of which others ask more than the name. */
const listsOf = ({options}: State): Readonly<Record<string, Options>> => ({
  [`${TRIP}.patientCategory`]: options.tripInformationOptions.patientCategoryOptions,
  [`${TRIP}.disposition`]: options.tripInformationOptions.dispositionOptions,
  [`${TRIP}.staffingLevel`]: options.tripInformationOptions.staffingLevelOptions,
  [`${TRIP}.unit`]: options.tripInformationOptions.unitOptions,
  [`${PICKUP}.otherType`]: options.pickupAddressOptions.hospitalNameOptions,
  [`${DESTINATION}.txToCode`]: options.destinationAddressOptions.hospitalOptions,
});
/** By its name, too: a facility of another type may have a hospital's id. Dispatch systems like capitals. */
const nameplate = ({id, name}: PicklistOption) => `${id} ${name}`.toLowerCase();
/** The dispatch system may know of an option no more than its id and name. */
const asChosen = (option: PicklistOption, path: string, state: State): PicklistOption => ({
  ...option,
  ...listsOf(state)[path]?.find(row => nameplate(row) === nameplate(option)),
});
function asText(value: unknown): string {
  if (typeof value === 'object') throw new Error('It is no text');
  return String(value);
}
function asBirthDate(value: unknown): string {
  const date = formatFullDate(asText(value));
  if (date.includes('NaN')) throw new Error('It is no date');
  return date;
}
function asTime(value: unknown, {configurations}: State): string {
  const time = asText(value);
  return configurations.serviceConfig.DISPLAY_SECONDS ? time.replace(/^\d\d:\d\d$/, '$&:00') : time;
}
/** A value of the dispatch system as reports hold it when the crew types or chooses it. What can't be one fails. */
export function asEntered({id, value, appStateLocation}: CadField, state: State): unknown {
  const path = appStateLocation ?? '';
  if (value === null || value === undefined) return value;
  if (id === 'PT_AGE') return asText(value);
  if (id === 'PT_DOB') return asBirthDate(value);
  if (isRecord(value)) return asChosen(value as PicklistOption, path, state);
  if (path.startsWith(`${TRIP}.vehicleMileage`)) return normalizeMileage(asText(value), state);
  if (/^times\..*(Date|Time)$/.test(path)) return asTime(value, state);
  return value;
}
