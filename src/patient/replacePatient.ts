import {withoutImportedPatient} from '../dispatch/withCadData';
import {withoutErrorsMatching} from '../fieldrules/ruleErrors';
import type {PatientRecord} from '../platform/api';
import {Logger} from '../platform/logger';
import {getByPath, withByPath} from '../platform/paths';
import type {PcrDocument} from '../platform/pcrStore';
import {randomKey} from '../platform/randomKey';
import {hasAnyValue, isRecord, isSame, textOf} from '../platform/records';
import {emptyReport, fitting, isKept} from '../report/engine/fitting';
import {patientOf, withPatient} from '../report/engine/patient';
import {stepsOf, valueAt} from '../report/engine/places';
import type {Section} from '../report/engine/section';
import {withCrewsForms} from '../signing/customSignatures';
import {withCrewsSignatures} from '../signing/signatures';
import type {State} from '../state';
import {employer} from './employer';
import {ofPatient} from './ofPatient';
import {ageOf, type patientDemographics} from './patientDemographics';
import {type PatientInformation, withForcedSearch} from './patientInformation';
import {criteriaOf} from './patientSearch';

type Records = Readonly<Record<string, object>>;
/** The sections as a report holds them, each with the record that it is given. */
const stored = (recordOf: (section: Section, key: string) => object) =>
  Object.entries<Section>(ofPatient).reduce(
    (report, [key, section]) => section.store(report, {[key]: recordOf(section, key)} as never, key),
    {} as PcrDocument,
  ) as PcrDocument & {readonly patient: Records; readonly billing: Records};

/** As in a new report: with the service's usual units. */
const begun = (state: State) =>
  stored(({slice, usual}) =>
    (usual?.(state) ?? []).reduce<object>((record, action) => slice.effects.get(action.type)?.(record, action) ?? record, slice.initial),
  );

/** Fields that say what was set or removed last, where the crew was, or what a service usually answers. */
const ASIDE: Readonly<Record<string, readonly string[]>> = {
  patientDemographics: ['weightUnits', 'heightUnits'],
  patientAllergies: ['isLoading', 'allergy'],
  patientMedications: [
    'name',
    'dose',
    'doseUnits',
    'route',
    'frequency',
    'patientMedication',
    'currentMedication',
    'showSingleSelectLookup',
    'areOptionsLoading',
    'response',
  ],
  patientMedicalHistory: ['isLoading'],
  patientImmunizations: ['__openAccordion', 'key', 'year', 'immunizationType'],
};
const REMOVED_LAST = /^selected.*Key$/;

/** Whether something would be lost with the patient. */
export function hasExistingPatientData(state: State): boolean {
  const recordsOf = ({patient, billing}: ReturnType<typeof begun>): Records => ({...patient, ...billing});
  const before = recordsOf(begun(state));
  return Object.entries(recordsOf(stored((_, key) => state[key as keyof State]))).some(([section, record]) =>
    Object.entries(record).some(([field, value]) => {
      const isAside = ASIDE[section]?.includes(field) || REMOVED_LAST.test(field);
      return !isAside && hasAnyValue(value) && !isSame(value, before[section]?.[field as keyof object]);
    }),
  );
}

/** What rules said of the patient goes with them. */
export const withoutErrorsOfPatient = (errors: State['rules']['xsdErrors']) => withoutErrorsMatching(errors, Object.keys(ofPatient));

/** Who signed has agreed to terms that name the patient; the crew signs for itself. */
const withoutSignatures = (report: PcrDocument) => withCrewsForms(withCrewsSignatures(report));
/** The report without anything of its patient; what was done on the call stays. */
function withoutPatient(report: PcrDocument, state: State): PcrDocument {
  const {patient, billing} = begun(state);
  const {xsdErrors = [], ...others} = (report.rules ?? {}) as Partial<State['rules']>;
  return {
    ...withoutImportedPatient(report),
    ptid: null,
    patient: {...patientOf(report), ...patient},
    billing,
    ...(report.rules ? {rules: {...others, xsdErrors: withoutErrorsOfPatient(xsdErrors)}} : {}),
  };
}
type Flags = Partial<Pick<PatientInformation, 'searchImport' | 'newPatient' | 'leftToCrew'>>;
const withFlags = (report: PcrDocument, state: State, flags: Flags) =>
  withPatient(report, {patientInformation: withForcedSearch({...state.patientInformation, ...flags}, state)});

type Demographics = typeof patientDemographics.initial;
const demographicsOf = (report: PcrDocument) => patientOf(report).patientDemographics as Demographics;

/** The patient is taken out of the report, for a new one or none. */
export const withPatientReplaced = (report: PcrDocument, state: State): PcrDocument =>
  withFlags(withoutPatient(withoutSignatures(report), state), state, {searchImport: false});

/** The lists whose rows are changed and deleted by their keys. */
const KEYED = [
  'phoneDetails',
  'emailDetails',
  'physicianDataList',
  'patientMedicationsList',
  'immunizations',
  'insuranceInformationList',
  'relationshipsAndGuarantorsList',
];
type Row = {readonly key?: unknown};
const withKeys = (rows: readonly Row[]): readonly Row[] => {
  const keys = rows.map(({key}) => key);
  return rows.map((row, place) => (row.key && keys.indexOf(row.key) === place ? row : {...row, key: String(randomKey())}));
};

const keyed = (value: unknown, field = ''): unknown => {
  if (Array.isArray(value)) return KEYED.includes(field) ? withKeys(value) : value;
  return isRecord(value) ? Object.fromEntries(Object.entries(value).map(([field, inner]) => [field, keyed(inner, field)])) : value;
};

/** What the server sent, as far as it fits the report. */
export function readRecord({patientData, servicePtid}: PatientRecord): PatientRecord {
  const empty = withByPath(emptyReport(), 'patient.patientDemographics.employer', employer.initial);
  const read = patientData.flatMap(({appStateLocation: path, value}) => {
    const fit = isKept(path) ? undefined : fitting(valueAt(empty, stepsOf(path)), value);
    if (fit === undefined && value !== undefined) Logger.error(`What the server knows of a patient doesn't fit ${path}`);
    return fit === undefined ? [] : [{appStateLocation: path, value: keyed(fit, path.split('.').at(-1))}];
  });
  return {patientData: read, ...(servicePtid ? {servicePtid} : {})};
}

const nameOf = (name: unknown) => textOf(name).trim().toLowerCase();
/** Whether a record is that of the patient who was entered, as far as that was done: who has signed may be looked up only then. */
const isSamePerson = (entered: Partial<Demographics> = {}, found: Demographics) =>
  (['firstName', 'lastName'] as const).every(field => !entered[field] || nameOf(entered[field]) === nameOf(found[field])) ||
  (Boolean(found.dOB) && found.dOB === entered.dOB);

/** The report with what the server knows of a patient, and nothing of the one before. A place that can't be there fails it. */
export function withPatientRecord(
  report: PcrDocument,
  state: State,
  ptid: unknown,
  {patientData, servicePtid}: PatientRecord,
): PcrDocument {
  const emptied = withoutPatient(report, state);
  const received = [{appStateLocation: 'patient.patientDemographics.servicePtID', value: servicePtid ?? ''}, ...patientData];
  const imported = received.reduce(
    (report, {appStateLocation: path, value}) => {
      // It fails where a text or null stands in the way.
      getByPath(report, path);
      return withByPath(report, path, value);
    },
    {...emptied, ptid: String(ptid)},
  );

  const {employer, ...demographics} = patientOf(imported).patientDemographics as Demographics & Immunized & {readonly employer?: object};
  const units = demographicsOf(emptied);
  const {immunizationStatus: status, immunizationStatusDate: date = null, immunizationIncompleteReason: reason} = demographics;
  const leftToCrew = (['race', 'dnr'] as const).filter(field => !hasAnyValue(demographics[field]));
  const signed = isSamePerson(demographicsOf(report), demographics) ? imported : withoutSignatures(imported);
  return withPatient(withFlags(signed, state, {searchImport: true, newPatient: false, leftToCrew}), {
    patientDemographics: {
      ...demographics,
      // The age that the server knows may be of last year.
      ...ageOf(demographics, state),
      weightUnits: demographics.weightUnits ?? units.weightUnits,
      heightUnits: demographics.heightUnits ?? units.heightUnits,
      ...(employer ? {employer} : {}),
    },
    // The server sends these with the demographics.
    patientImmunizations: {
      ...(patientOf(imported).patientImmunizations as object),
      ...(status ? {immunizationStatus: status, immunizationStatusDate: date} : {}),
      ...(reason ? {immunizationIncompleteReason: reason} : {}),
    },
  });
}
type Immunized = Partial<
  Pick<State['patientImmunizations'], 'immunizationStatus' | 'immunizationStatusDate' | 'immunizationIncompleteReason'>
>;

/** The report with a patient whom nobody knows yet, by what was typed for the search; what wasn't typed changes nothing. */
export function withNewPatient(report: PcrDocument, state: State, replaces: boolean): PcrDocument {
  const criteria = criteriaOf(state);
  const {firstName, lastName, dOB} = criteria;
  const isSearched = isSame(criteria, state.patientSearch.searchedFor);
  const base = replaces ? withoutPatient(withoutSignatures(report), state) : report;
  // The search is filled from the chart: what nobody changed or searched for may be of the patient who goes.
  const isFormer = (...fields: readonly ('firstName' | 'lastName' | 'dOB')[]) =>
    replaces && !isSearched && fields.every(field => state.patientSearch[field] === state.patientDemographics[field]);
  const typed = {
    ...(isFormer('firstName', 'lastName', 'dOB') ? {} : {...(firstName && {firstName}), ...(lastName && {lastName})}),
    ...(dOB && !isFormer('dOB') ? {dOB, ...ageOf({dOB, age: null, ageUnit: null}, state)} : {}),
  };
  const patientDemographics = {...demographicsOf(base), ...typed, patientRunID: ''};
  return withFlags(withPatient(base, {patientDemographics}), state, {
    newPatient: true,
    ...(replaces || state.patientSearch.isSetSearchImport ? {searchImport: false} : {}),
  });
}
