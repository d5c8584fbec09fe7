/*
 * Turns the text of a scanned licence into patient fields and stores them in the open report. A
 * read is parsed and kept in the dlScanner slice with the keys chosen of it. The import takes both
 * from there, maps each chosen element through FIELDS and hands the change to changeFromOutside. A
 * licence must therefore be shown before it is imported; without one the demographics stay as they
 * are.
 */
import {withoutErrorsMatching} from '../fieldrules/ruleErrors';
import {rules} from '../fieldrules/rules';
import {ageWith, patientDemographics, usualUnits} from '../patient/patientDemographics';
import {Logger} from '../platform/logger';
import {pcr} from '../platform/pcr';
import type {PcrDocument} from '../platform/pcrStore';
import {slice} from '../platform/slice';
import type {App} from '../platform/store';
import type {Options} from '../reference/picklistOption';
import {changeFromOutside} from '../report/engine/outside';
import {patientOf, withPatient} from '../report/engine/patient';
import {callDay} from '../report/engine/patientAge';
import {entrySection} from '../report/engine/section';
import type {State} from '../state';
import {type DriversLicenseInfo, isToggleKey, type LicenseKey, parseDriverLicense} from './licenseText';

/** The licence last read, and what of it is to be imported. */
export const dlScanner = slice(
  'dlScanner',
  {
    licenseInfo: null as DriversLicenseInfo | null,
    licenseKeys: [] as readonly LicenseKey[],
    // Nothing sets these; rules of services may read them.
    libLoaded: false,
    message: null as string | null,
    resultValue: '',
    resultItems: [] as readonly unknown[],
    showScanner: false,
  },
  e => ({
    SET_DRIVERS_LICENSE_KEYS: e.set('licenseKeys'),
    RESET_STATE: e.reset(),
  }),
);
const set = dlScanner.do;
export const dlScannerSection = entrySection(dlScanner)({reset: set.RESET_STATE});

/** Shows what was read, all of it chosen. */
export function showLicense({put}: App, licenseInfo: DriversLicenseInfo) {
  put(set.SET_LICENSE_INFO(licenseInfo));
  // Replaces the choice made for an earlier licence, whose keys may not occur in this one.
  put(set.SET_DRIVERS_LICENSE_KEYS(Object.keys(licenseInfo) as LicenseKey[]));
}
export function onUnduplicatedRead(app: App, text: string) {
  Logger.info('DriversLicenseScanner successfully scanned a license and displayed the license data to the user for import.');
  // Text that is no licence parses to an empty object, so no key is chosen and an import would
  // change no field.
  showLicense(app, parseDriverLicense(text));
}

type Demographics = typeof patientDemographics.initial;
type Lists = State['options']['patientDemographicsOptions'];
/**
 * Ids are compared as text, so a numeric id matches as well. Without a match the field becomes
 * null.
 */
const byId = (options: Options, id: string) => options.find(option => String(option.id) === id) ?? null;

/** Years come first on Canadian licences, months on all others. */
function birthDate(text: string): string {
  // 19540314 starts with 19, more than any month, so the year leads; 03141954 starts with 03, so
  // the month does. Both give 03/14/1954. Nothing here checks that the day exists.
  const isYearFirst = Number(text.slice(0, 2)) > 12;
  const [year, month, day] = isYearFirst
    ? [text.slice(0, 4), text.slice(4, 6), text.slice(6, 8)]
    : [text.slice(4, 8), text.slice(0, 2), text.slice(2, 4)];
  return `${month}/${day}/${year}`;
}
/** What each element says of the patient. */
const FIELDS: {readonly [K in LicenseKey]?: (content: string, lists: Lists, day: Date) => Partial<Demographics>} = {
  // Each entry returns only the fields it can fill. An empty object leaves what was set before it:
  // the blank value or the usual unit.
  DAC: firstName => ({firstName}),
  DAD: name => ({middleInitial: name === 'NONE' ? '' : name.slice(0, 1)}),
  DCS: lastName => ({lastName}),
  DAG: address1 => ({address1}),
  DAI: name => ({city: {name, nemsisCode: ''}}),
  DAJ: (id, {stateOptions}) => ({state: byId(stateOptions, id), dlState: byId(stateOptions, id)}),
  DAK: zipCode => ({zipCode: zipCode.slice(0, 5)}),
  DAQ: driversLicense => ({driversLicense}),
  DAU: (text, {heightUnitOptions}) => {
    // "163 cm" gives 163 in centimetres; "70", with no unit, counts as inches.
    const [height, unit = ''] = text.split(' ');
    return height ? {height, heightUnits: byId(heightUnitOptions, unit.toLowerCase() === 'cm' ? 'cm' : 'in')} : {};
  },
  DAW: (text, {weightUnitOptions}) => {
    const weight = text.replace(/\D/g, '');
    return weight ? {weight, weightUnits: byId(weightUnitOptions, 'l')} : {};
  },
  DBB: (text, {ageUnitOptions}, day) => {
    const dOB = birthDate(text);
    const age = ageWith(dOB, ageUnitOptions, day);
    // For a date such as 02/30/1954 there is no age, and then the date is left out too. The age is
    // counted on the day passed in, not today.
    return age ? {dOB, ...age} : {};
  },
  DBC: (text, {genderOptions}) => ({gender: byId(genderOptions, {male: 'M', female: 'F'}[text.toLowerCase()] ?? 'U')}),
  DCG: (text, {countryOptions}) => ({country: byId(countryOptions, ['CA', 'CAN'].includes(text) ? '2' : '1')}),
  DBK: sSN => ({sSN}),
  // Fills the same field as DBK; if both are chosen, the later key wins.
  DBM: sSN => ({sSN}),
};
/** Emptied first, so that the data of two people never mix. */
const BLANK: Partial<Demographics> = {
  firstName: '',
  middleInitial: '',
  lastName: '',
  address1: '',
  zipCode: '',
  driversLicense: '',
  city: null,
  state: null,
  dlState: null,
  height: null,
  weight: null,
  dOB: null,
  age: null,
  ageUnit: null,
  gender: null,
  country: null,
  county: null,
};
/** The patient with what was chosen of a licence; nothing chosen changes nothing. */
function transformDriverLicenseInfo(demographics: Demographics, state: State): Demographics {
  const {licenseInfo, licenseKeys} = state.dlScanner;
  // Without this return, a choice holding no toggle key would still empty the patient below.
  if (!licenseInfo || !licenseKeys.some(isToggleKey)) return demographics;
  const lists = state.options.patientDemographicsOptions;
  // A key without an entry in FIELDS gives undefined, which Object.assign skips.
  const told = licenseKeys.map(key => FIELDS[key]?.(licenseInfo[key]?.content ?? '', lists, callDay(state)));
  // Later sources win: the held patient, then the blanks, the usual units and the licence. An
  // element left unchosen thus ends up empty instead of keeping its old value. The social security
  // number isn't among the blanks, so a typed one survives.
  return Object.assign({...demographics, ...BLANK, ...usualUnits(state)}, ...told);
}

/** Takes what is chosen into the open report: true when it is stored. What can't be is told, and can be tried again. */
export async function importDriversLicenseInfo(app: App): Promise<boolean> {
  // Taken once, so the change works with the licence, choice and lists of this moment even if the
  // store moves on while it is being stored.
  const at = app.state();
  const change = (report: PcrDocument) => {
    // The initial values come first, so fields that the report lacks are still defined.
    const held = {...patientDemographics.initial, ...(patientOf(report).patientDemographics as object)};
    return withPatient(report, {patientDemographics: transformDriverLicenseInfo(held, at)});
  };
  const isStored = await changeFromOutside(app, 'importDriversLicenseInfo', change);
  // The rules' look at the new patient comes after this.
  if (isStored) app.put(rules.do.SET_XSD_ERRORS(withoutErrorsMatching(app.state().rules.xsdErrors, ['patientDemographics'])));
  else app.put(pcr.do.THROW_PCR_EXCEPTION('importDriversLicenseInfo() error: The licence could not be stored'));
  // The slice isn't reset here, so after a failure the same choice can be imported again.
  return isStored;
}
