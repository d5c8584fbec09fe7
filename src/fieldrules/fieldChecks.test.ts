/*
 * Looks checks up by the type of a setter, so it covers both the table that ties fields to checks
 * and the checks behind it. A row that expects no message can mean that the value passes, that it
 * is blank or null, or that the field has no check, as with '99' in `times/SET_DISPATCHED_DATE`.
 * The date of birth has its own test under a fixed clock.
 */
import {expect, test, vi} from 'vitest';
import {messageOf} from './fieldChecks';

const HHMM = 'Must be in the format: HH:MM and between 00:00 and 23:59';
const HHMMSS = 'Must be in the format: HH:MM:SS and between 00:00:00 and 23:59:59';
/**
 * Rebuilds the text that the length checks share, so that a row states its limit alone: 1001
 * characters in a field of 1000 give `upTo(1000)`.
 */
const upTo = (length: number) => `Must be alphanumeric with max length of ${length}`;
const ZIP = 'Must be in the format: NNNNN or NNNNN-NNNN';
/**
 * '337-291-3333' passes and '137-291-3333' fails, because the first and the second group of digits
 * must each start with 2 to 9.
 */
const PHONE = 'Must be in the format: NNN-NNN-NNNN';

/** Field, value, what stands under the field, and whether the service documents seconds. */
const cases: readonly [setter: string, value: unknown, message?: string, seconds?: boolean][] = [
  ['vitals/SET_TIME', '7:05'],
  ['vitals/SET_TIME', '07:05:09'],
  ['times/SET_ONSET_TIME', '24:00', HHMM],
  ['pcsInformation/SET_PCSSIGNEDTIME', '12:5', HHMM],
  ['intubation/SET_ABANDONED_TIME', '07:05', HHMMSS, true],
  ['titrate/SET_TIME', '7:05:09', undefined, true],
  ['vitals/SET_TIME', '  '],
  ['times/SET_DISPATCHED_TIME', '99'],
  ['times/SET_DISPATCHED_TIME', '07:05', HHMMSS, true],
  ['times/SET_DISPATCHED_DATE', '99'],
  ['cardiac/SET_DATE', '02/30/26', 'Must be in the format: MM/DD/YY and between 01/01/1950 and 01/01/2050'],
  ['times/SET_FIRST_RESPONDER_DATE', '12/31/49'],

  ['patientDemographics/SET_MIDDLE_INITIAL', 'AB', upTo(1)],
  ['patientDemographics/SET_FIRST_NAME', 'Zoë', upTo(50)],
  ['airway/SET_COMMENTS', 'x'.repeat(1000)],
  ['airway/SET_COMMENTS', 'x'.repeat(1001), upTo(1000)],
  ['addMedicationAdministered/SET_LOT_NUMBER', 'x'.repeat(5000)],
  ['addMedicationAdministered/SET_LOT_NUMBER', 'two\nlines', 'Must be alphanumeric'],
  ['narrative/SET_NARRATIVE_TEXT', 'Zoë\nsat up'],
  ['narrative/SET_NARRATIVE_TEXT', 'x'.repeat(10_001), upTo(10_000)],

  ['patientSearch/SET_SSN', '123-45-6789', 'Must have only 4 digits'],
  ['employer/SET_ZIPCODE', '70501-1234'],
  ['pickupAddress/SET_ZIP', '70501-123', ZIP],
  ['options/SET_PHONE', '337-291-3333'],
  ['options/SET_PHONE', '137-291-3333', PHONE],
  ['pickupAddress/SET_REFERRING_USNG', 'at 18SUJ2337106519'],
  ['destinationAddress/SET_RECEIVING_USNG', '18IUJ2337106519', 'Must be in the format of USNG (e.g., 18SUJ2337106519).'],
  ['options/SET_EMAIL', 'a@b'],
  ['nelvSupportTicket/SET_EMAIL_ADDRESS', 'a@b', 'Must be in the format: name@example.com'],

  ['vitals/SET_DIASTOLIC_BLOOD_PRESSURE', 'P'],
  ['vitals/SET_DIASTOLIC_BLOOD_PRESSURE', '05', 'Must be 0-500 or P'],
  ['vitals/SET_HEART_RATE', '12.5'],
  ['vitals/SET_GLUCOSE', '12.5', 'Must be a whole number'],
  ['vitals/SET_GLUCOSE', '2001', 'Must be <= 2000'],
  ['vitals/SET_GLUCOSE', 'High'],
  ['vitals/SET_GLUCOSE', 'Higher', 'Must be a number'],
  ['vitals/SET_GLUCOSE', null],
  ['cardiac/SET_HEART_RATE', '49', 'Must be <= 48'],
  ['airway/SET_FLOW', '0', 'Must be >= 0.1'],
  ['Respiratory/SET_RFIO2', '-5'],
  ['Respiratory/SET_RFIO2', '21.255', 'FiO2 must be a numeric value.  Decimal values support two digits of precision.'],
  ['Respiratory/SET_FIO2Humidity', '101', 'Humidity must be a positive whole number with max of 100.'],
  ['addMedicationAdministered/SET_RATE', '1e9'],
  ['addMedicationAdministered/SET_RATE', '1.2.3', 'Must be a number'],
  ['patientDemographics/SET_AGE', 150],
  ['relationshipsAndGuarantors/SET_AGE', 150, 'Must be <= 120'],
  ['sceneDescription/SET_NUM_PTS_SCENE', '1000', 'Must be <= 999'],
];
// The comparison is strict, so a row without a message demands undefined; an empty string would
// fail. Seconds are off unless a row turns them on.
test.each(cases)('%s: %s says %s', (setter, value, message, seconds = false) => expect(messageOf(setter, value, seconds)).toBe(message));

test('a date of birth lies in the past, and the message names the day', () => {
  // Fixes today as 14 June 2026, since the month counts from 0; the last day in the message comes
  // from this clock.
  vi.useFakeTimers({now: new Date(2026, 5, 14)});
  const message = 'Must be in the format: MM/DD/YYYY and not greater than 06/14/2026';
  expect(messageOf('patientDemographics/SET_DOB', '06/15/2026', false)).toBe(message);
  // Another section on purpose: the search field has to share the check of the demographics field.
  expect(messageOf('patientSearch/SET_DOB', '06/13/2026', false)).toBeUndefined();
  vi.useRealTimers();
});
