/*
 * Ties fields to their checks and answers what is wrong with a value typed into one. The table is
 * written by check, with the fields as short strings of a section and its setters; at load it is
 * turned round into a map from a setter's action type to its check. Both `messageOf` and
 * `constraintOf` read that map, so a field's message and its constraint come from the same check.
 * Dates and times are not written out by hand but follow from the entry kinds and the call times,
 * apart from the dispatched time, which is checked only where seconds count.
 */
import {callTimes} from '../reference/callTimes';
import {ENTRY_KINDS, type EntryKind} from '../reference/entryKinds';
import {
  type Check,
  DATE,
  DATE_OF_BIRTH,
  numberWithin,
  pattern,
  printable,
  TIME,
  TIME_OF_SECONDS,
  textUpTo,
  textWithBreaksUpTo,
} from './checks';

/** Stand for a value beyond the meter's range. */
export const GLUCOSE_RANGES = ['Low', 'High'];

/** The setters of everything that has a date and a time. */
const momentsOf = (part: 'DATE' | 'TIME') => [
  ...ENTRY_KINDS.map(({slice, prefix = slice}: EntryKind) => `${prefix} ${part}`),
  `intubation DECISION_TO_MANAGE_${part} ABANDONED_${part}`,
  `pcsInformation PCSSIGNED${part}`,
  ...callTimes.filter(({stem}) => stem !== 'dispatched').map(({type}) => `times ${type}_${part}`),
];
/**
 * The area code and the exchange each start with 2 to 9, and the hyphens are required, so
 * '3372913333' fails. Keep it free of the g flag: the check calls `test` on this one object again
 * and again, and a global expression would carry its `lastIndex` from one value to the next.
 */
const phone = /^[2-9]\d\d-[2-9]\d\d-\d{4}$/;
/**
 * One text for two rows of different strictness. 'a@b' passes for `options EMAIL`, which wants
 * only printable characters on both sides of the @, but fails for `nelvSupportTicket
 * EMAIL_ADDRESS`, which also wants a dot and at least two letters at the end.
 */
const email = 'Must be in the format: name@example.com';

/** Each check with its fields: a section and the names of its setters. */
const table: readonly (readonly [check: Check, ...fields: string[]])[] = [
  [DATE, ...momentsOf('DATE')],
  [TIME, ...momentsOf('TIME')],
  [TIME_OF_SECONDS, 'times DISPATCHED_TIME'],
  [DATE_OF_BIRTH, 'patientDemographics DOB', 'relationshipsAndGuarantors DOB', 'patientSearch DOB'],

  [textUpTo(1), 'patientDemographics MIDDLE_INITIAL', 'relationshipsAndGuarantors MIDDLE_INITIAL'],
  [textUpTo(15), 'pickupAddress APT_SUITE_ROOM', 'destinationAddress APT_SUITE_ROOM'],
  [textUpTo(20), 'patientDemographics DRIVERS_LICENSE_NUMBER', 'relationshipsAndGuarantors DRIVERS_LICENSE'],
  [textUpTo(25), 'obstetrics GRAVIDA PARA DILATION', 'patientDemographics PATIENT_RUN_ID PATIENT_ID'],
  [textUpTo(30), 'insuranceInformation GROUP_NAME', 'employer CITY'],
  [textUpTo(35), 'pickupAddress MILE_POST_MAJOR_ROADWAY', 'destinationAddress MILE_POST_MAJOR_ROADWAY'],
  [textUpTo(40), 'sceneDescription LAWNUM FIRENUM'],
  [
    textUpTo(50),
    'patientDemographics FIRST_NAME PHYSICIAN_FIRSTNAME PHYSICIAN_MIDDLENAME',
    'relationshipsAndGuarantors FIRST_NAME',
    'medicalConsult PHYSICIAN OTHER_PHYSICIAN METHOD',
    'operations LAST_NAME FIRST_NAME',
    'ventilator MODE BREATH_TYPE',
    'hospitalNotify METHOD ALERT_TYPE',
    'insuranceInformation GROUP_NUMBER POLICY',
    'tripInformation BASE UNIT STAFFING_LEVEL SHIFT DISPATCH_ID REGISTRATION_TAIL_NUMBER DISPATCH_PRIORITY TYPE_OF_SERVICE SCHEDULED',
    'tripInformation PATIENT_CATEGORY DISPATCHED_AS DISPOSITION AMBULANCE_TRANSPORT_CODE MASS_CASUALTY DISPATCH_LOCATION VEHICLE_GRID',
    'cardio PMMODE',
    'airway TUBE_SIZE DEPTH',
    'employer ADDRESS1 ADDRESS2',
    'patientImmunizations OTHERNAME UPTODATE',
  ],
  [textUpTo(52), 'authorizationInformation TRANSPORTAUTHORIZATIONCODE'],
  [textUpTo(60), 'patientDemographics LAST_NAME PHYSICIAN_LASTNAME', 'relationshipsAndGuarantors LAST_NAME'],
  [
    textUpTo(100),
    'drainsAndTubes NG_TUBE FOLEY PEG_TUBE VENTRICULOSTOMY',
    'diagnosis WORKING_DIAGNOSIS',
    'addMedicationAdministered MEDICATION',
    'patientMedications NAME',
    'pickupAddress LOCATION',
    'destinationAddress LOCATION',
    'pcsInformation LASTNAME FIRSTNAME',
    'insuranceInformation INSURANCE_CARRIER',
    'employer PRIMARY_BUSINESS',
    'signatures SECTION_TWO_REASON_INCAPABLE_OF_SIGNING SECTION_THREE_REASON_INCAPABLE_OF_SIGNING',
  ],
  [textUpTo(150), 'patientDemographics CITY COUNTY', 'pickupAddress CITY COUNTY', 'destinationAddress CITY COUNTY'],
  [textUpTo(200), 'obstetrics PRESENTING_PART', 'patientImmunization PATIENT_IMMUNIZATIONS_INCOMPLETE_REASON'],
  [
    textUpTo(250),
    'drainsAndTubes OG_TUBE CHEST_TUBE_L CHEST_TUBE_R COMMENTS_OTHER',
    'pickupAddress REFERRING_MD REFERRING_MD_OTHER REFERRING_RN RFT',
    'destinationAddress RECEIVING_RN RECEIVING_MD COMMENT',
    'motorSensoryAssessment MOTORCOMMENTS HEADSENSORY',
    'pupils HEADREACTIVE',
  ],
  [
    textUpTo(255),
    'authorizationInformation JUSTIFICATIONFORTRANSFER',
    'patientDemographics ADDRESS_1 ADDRESS_2',
    'pickupAddress ADDRESS CROSS_STREET_DIRECTIONS',
    'destinationAddress ADDRESS CROSS_STREET_DIRECTIONS',
  ],
  [
    textUpTo(1000),
    'addMedicationAdministered COMMENTS',
    ...['cardiac', 'airway', 'initiateIv', 'intubation', 'imagingUltrasound', 'titrate'].map(section => `${section} COMMENTS`),
  ],
  [textUpTo(4000), 'obstetrics COMMENTS', 'wasPatientImmobilized COLLAR CID LBB KED MAST'],
  [
    textWithBreaksUpTo(250),
    'customSignatures CUSTOM_SIGNATURE_SIGNATORY_NAME CUSTOM_SIGNATURE_SIGNING_REASON CUSTOM_SIGNATURE_SIGNATORY_RELATION',
  ],
  [textWithBreaksUpTo(10_000), 'narrative NARRATIVE_TEXT'],
  [pattern(printable(3), 'Ma must be numeric with max length of 3'), 'cardio MA'],
  [pattern(printable(3), 'Rate must be numeric with max length of 3'), 'cardio RATE'],
  [pattern(printable(50), 'O2 must be numeric with max length of 50'), 'Respiratory O2'],
  [pattern(printable(), 'Must be alphanumeric'), 'addMedicationAdministered LOT_NUMBER'],

  [pattern(/^\d{3}-\d\d-\d{4}$/, 'Must be in the format: NNN-NN-NNNN'), 'patientDemographics SSN', 'relationshipsAndGuarantors SSN'],
  [pattern(/^\d{4}$/, 'Must have only 4 digits'), 'patientSearch SSN'],
  [
    pattern(/^\d{5}(-\d{4})?$/, 'Must be in the format: NNNNN or NNNNN-NNNN'),
    'patientDemographics ZIP_CODE',
    'pickupAddress ZIP',
    'destinationAddress ZIP',
    'employer ZIPCODE',
  ],
  [
    pattern(phone, 'Must be in the format: NNN-NNN-NNNN'),
    'options PHONE',
    'customSignatures CUSTOM_SIGNATURE_SIGNATORY_PHONE',
    'nelvSupportTicket PHONE_NUMBER',
    'employer PHONENUMBER',
  ],
  [pattern(/^\d{11}$/, 'Must be an 11-digit number'), 'pickupAddress CENSUS_TRACT', 'destinationAddress CENSUS_TRACT'],
  [
    pattern(/([1-9]|[1-5]\d|60)[C-HJ-NP-X][A-HJ-NP-Z][A-HJ-NP-V]\d{8}/, 'Must be in the format of USNG (e.g., 18SUJ2337106519).'),
    'pickupAddress REFERRING_USNG',
    'destinationAddress RECEIVING_USNG',
  ],
  [pattern(/^[ -\x7f]+@[ -\x7f]+$/, email), 'options EMAIL'],
  [pattern(/^[\w.%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}$/, email), 'nelvSupportTicket EMAIL_ADDRESS'],

  [pattern(/^(500|[1-4]\d\d|[1-9]\d|\d|P|p)$/, 'Must be 0-500 or P'), 'vitals DIASTOLIC_BLOOD_PRESSURE'],
  [numberWithin(0, 500, {whole: true}), 'vitals SYSTOLIC_BLOOD_PRESSURE'],
  [numberWithin(0, 500), 'vitals HEART_RATE MAP_VITAL'],
  [numberWithin(0, 300), 'vitals RESPIRATION_RATE'],
  [numberWithin(0, 100), 'vitals SPO2 SPCO SPMET'],
  [numberWithin(0, 760), 'vitals ETCO2'],
  [numberWithin(0, 2000, {whole: true, words: GLUCOSE_RANGES}), 'vitals GLUCOSE'],
  [numberWithin(0, 48), 'cardiac HEART_RATE'],
  [numberWithin(0, 360), 'cardiac JOULES'],
  [pattern(/^-?\d+(\.\d{1,2})?$/, 'FiO2 must be a numeric value.  Decimal values support two digits of precision.'), 'Respiratory RFIO2'],
  [
    pattern(/^\d+(\.\d)?$/, 'Air Temp must be a positive value.  Decimal values support one digit of precision.'),
    'Respiratory FIO2AirTemp',
  ],
  [pattern(/^(100|\d{1,2}|0+)$/, 'Humidity must be a positive whole number with max of 100.'), 'Respiratory FIO2Humidity'],
  [
    numberWithin(0.1, 999.9),
    'patientDemographics WEIGHT HEIGHT',
    'airway FLOW FIO2 HUMIDITY AIR_TEMPERATURE PRESSURE INSPIRATORY_PRESSURE EXPIRATORY_PRESSURE',
    'childbirthOB FETAL_HR CONTRACTIONS_FREQ CONTRACTIONS_DUR SIZE',
    'rescue TYPES HYDRAULICS TOOLS REHAB ACTIVATIONS SIZE',
    'ventilator TIDAL_VOLUME PEEP FIO2 AIR_TEMPERATURE PRESSURE_SUPPORT FLOW_RATE SENSITIVITY MEAN_AIRWAY_PRESSURE HERTZ INO',
    'ventilator PEAK_INSP_PRESSURE PLATEAU_PRESSURE AUTO_PEEP MINUTE_VENT EXHALED_TIDAL_VOLUME ET_CUFF_PRESSURE_MEASUREMENT',
    'woundCare ACTIONS SITE SIZE',
    'hospitalNotify POTENTIAL_REGISTRY',
  ],
  [numberWithin(0.1, 999_999.999), 'addMedicationAdministered DOSE', 'patientMedications DOSE'],
  [numberWithin(0.1, 999_999_999.999), 'pnMedication MEDDOSE'],
  [numberWithin(), 'addMedicationAdministered RATE CONCENTRATION'],
  [numberWithin(0, 200, {whole: true}), 'patientDemographics AGE'],
  [numberWithin(0, 120, {whole: true}), 'relationshipsAndGuarantors AGE'],
  [numberWithin(0, 999, {message: 'Must be <= 999'}), 'sceneDescription NUM_PTS_SCENE'],
  [numberWithin(0, 1000, {message: 'Mileage to closest hospital must be between 0 to 1000 or blank'}), 'pcsInformation MILESTOHOSP'],
];

/**
 * Turns the table round, from fields by check to a check by field. The row with 'vitals SPO2 SPCO
 * SPMET' yields `vitals/SET_SPO2`, `vitals/SET_SPCO` and `vitals/SET_SPMET`, which all point to
 * the same check object. A setter can have one check only: if two rows name it, the later row wins
 * without a word, so look for an existing row before adding a field.
 */
const bySetter: ReadonlyMap<string, Check> = new Map(
  table.flatMap(([check, ...fields]) =>
    fields.flatMap(field => {
      // The first word is the section, the others are setters. Names must be parted by exactly one
      // space, since a second one would produce an empty name and the key `section/SET_`. Case is
      // kept and counts in the lookup, which is why 'Respiratory' has its capital.
      const [section, ...setters] = field.split(' ');
      // `as const` keeps the pair a tuple; as a plain array of mixed items it would not fit the
      // constructor of Map.
      return setters.map(setter => [`${section}/SET_${setter}`, check] as const);
    }),
  ),
);
/**
 * In the order of the table, each setter once. The test of the registry walks this list to find
 * checked fields that service rules don't know.
 */
export const checkedSetters: readonly string[] = [...bySetter.keys()];
/** What the check of a field demands, by its setter's type. */
export const constraintOf = (setter: string) => bySetter.get(setter)?.constraint;
/**
 * What a field's own check says of its value, if anything; the field is named by its setter's type.
 * An empty one says nothing, whatever its check demands, nor do lists and chosen options, though the table names some.
 * `seconds`: the service documents times to the second.
 */
export function messageOf(setter: string, value: unknown, seconds: boolean): string | undefined {
  // Checks take text, so a number is written out first: an age of 150 becomes '150', which passes
  // the limit of 200 for the patient and fails the limit of 120 for a guarantor. Zero becomes '0',
  // which isn't empty, and is therefore checked like any other value.
  const typed = typeof value === 'number' ? String(value) : value;
  // Trimming only decides whether anything was typed; the check gets the text with its blanks, so
  // ' 7:05' fails as a time. Without this test a blank flow would be read as the number 0 and
  // reported as 'Must be >= 0.1'. A setter without a check gives undefined as well, and callers
  // rely on undefined: `useValidationMessage` moves on to its other messages with `??`, which an
  // empty string would stop.
  return typeof typed === 'string' && typed.trim() ? bySetter.get(setter)?.(typed, seconds) : undefined;
}
/** For a check that knows one line alone: in a field of several a line break is no fault. */
export const onOneLine = (text: string) => text.replaceAll('\n', ' ');
