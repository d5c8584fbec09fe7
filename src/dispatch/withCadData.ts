import {ageOf, type patientDemographics, patientDemographicsSection} from '../patient/patientDemographics';
import type {CadField} from '../platform/api';
import {Logger} from '../platform/logger';
import {withByPath} from '../platform/paths';
import type {PcrDocument} from '../platform/pcrStore';
import {hasAnyValue, isRecord} from '../platform/records';
import type {PicklistOption} from '../reference/picklistOption';
import {emptyReport, fitting, isKept} from '../report/engine/fitting';
import {patientOf, withPatient} from '../report/engine/patient';
import {stepsOf, valueAt} from '../report/engine/places';
import {timesSection} from '../report/times';
import type {State} from '../state';
import {asEntered, DESTINATION, PICKUP, TRIP} from './enteredValue';
import {milesOf} from './mileage';
import {gridReference, type Position, withoutFormer} from './position';
import {LocationType, positionOf} from './stop';
import {dispatchIdAccess, dispositionDetails, type tripInformation, unitOf} from './tripInformation';

export const isOfPatient = ({id}: CadField) => id.startsWith('PT_');
/** A patient who was looked up isn't replaced by what a caller said. */
const isOfLookedUp = (field: CadField, {patientInformation}: State) => patientInformation.searchImport && isOfPatient(field);
const at = (report: object | null, path: string) => valueAt(report, stepsOf(path));
/** What the last import wrote into a report. */
export const importedFields = (report: object | null) => (at(report, 'cadImport.importedCadData') ?? []) as readonly CadField[];
/** Nobody has corrected a patient who was taken out of the chart: the same record brings them again. */
export function withoutImportedPatient(report: PcrDocument): PcrDocument {
  const imported = importedFields(report);
  const others = imported.filter(field => !isOfPatient(field));
  return imported.length ? withByPath(report, 'cadImport.importedCadData', others) : report;
}

const LONGEST_PATH = 3;
const PATIENT = 'patient.patientDemographics';
type Trip = typeof tripInformation.initial;
type Patient = typeof patientDemographics.initial;
const DISPATCH_IDS = ['dispatchId', `${TRIP}.dispatchID`];
/** The dispatch system says which call it is. Where it left that open, the crew does. */
export const isCallNamed = (report: object | null): boolean => {
  const imported = importedFields(report);
  return (
    imported.length > 0 && !imported.some(({appStateLocation: path, value}) => DISPATCH_IDS.includes(path ?? '') && !hasAnyValue(value))
  );
};
const EMD_PERFORMED = 570;
const isEmdAsked = ({configurations}: State) => Boolean(configurations.serviceConfig.PR_DISP_FIELDS);
/** Where a field goes in the report; some are only shown. */
function pathOf({id, appStateLocation}: CadField, state: State): string | undefined {
  if (!appStateLocation || appStateLocation.split('.').length > LONGEST_PATH) return undefined;
  return id === 'EMD_CODE' && !isEmdAsked(state) ? undefined : appStateLocation;
}

const emptyAt = (path: string) => at(emptyReport(), path);
/** A path through a text or a list would make another value of it, and one that ends at a section would take the whole of it. */
function isPlace(report: PcrDocument, path: string): boolean {
  const steps = path.split('.');
  const isWay = steps.slice(1).every((_, n) => isRecord(valueAt(report, steps.slice(0, n + 1)) ?? {}));
  return isWay && !isKept(path) && !isRecord(emptyAt(path));
}
/** Records missing on the way are made. */
function withValue(report: PcrDocument, path: string, value: unknown): PcrDocument {
  if (!isPlace(report, path)) throw new Error(`${path} is no place for a value`);
  return DISPATCH_IDS.includes(path) ? dispatchIdAccess.into(report, String(value ?? '')) : withByPath(report, path, value);
}
function withImported(report: PcrDocument, path: string, value: unknown): PcrDocument {
  const fit = fitting(emptyAt(path) ?? at(report, path), value);
  if (fit === undefined) throw new Error(`${path} holds another kind of value`);
  return withValue(report, path, fit);
}
const withoutValue = (report: PcrDocument, path: string) => {
  const empty = emptyAt(path);
  return withValue(report, path, empty === undefined ? '' : empty);
};

/** What a value says: a city got its code after the import, a number may have become a text. */
function meaningOf(value: unknown): string {
  if (typeof value !== 'object' || !value) return String(value ?? '').trim();
  const {id, name} = value as Partial<PicklistOption>;
  return JSON.stringify(Array.isArray(value) ? value : [id, name]);
}
const isSame = (a: unknown, b: unknown) => meaningOf(a) === meaningOf(b);

/** A record's way into a report: what was there before it, what is there now, and what it has brought. */
interface Import {
  readonly state: State;
  readonly before: PcrDocument;
  readonly now: PcrDocument;
  readonly isBrought: (path: string) => boolean;
  /** What the record says there, also where a correction stayed. */
  readonly told: (path: string) => unknown;
}
/** What tells a record of the dispatch system from others. */
const recordOf = (fields: readonly CadField[]) => fields.find(({id}) => id === 'ID')?.value;
/** The fields take the place of those of the last import. What the crew has changed since stays, unless the record says something new, or is another one. */
function replaceFields(before: PcrDocument, fields: readonly CadField[], state: State): Import & {readonly imported: readonly CadField[]} {
  const last = importedFields(before);
  const isSameRecord = hasAnyValue(recordOf(fields)) && isSame(recordOf(last), recordOf(fields));
  // What isn't taken again of the same record is still true.
  const kept = isSameRecord ? last.filter(({id}) => !fields.some(field => field.id === id)) : [];
  const former = last.flatMap(field => {
    if (kept.includes(field)) return [];
    const path = isOfLookedUp(field, state) ? undefined : pathOf(field, state);
    const stored = path && isPlace(before, path) ? at(before, path) : undefined;
    return path && stored !== undefined ? {path, value: field.value, isCorrected: !isSame(stored, field.value)} : [];
  });
  const emptied = former.reduce((left, {path, isCorrected}) => (isCorrected ? left : withoutValue(left, path)), before);

  const brought = new Set<string>();
  const imported = [...kept];
  const now = fields.reduce((written, field) => {
    try {
      const value = asEntered(field, state);
      const path = pathOf(field, state);
      // What the crew itself has ticked is meant.
      const isOld =
        isSameRecord &&
        field.performImport &&
        former.some(earlier => earlier.isCorrected && earlier.path === path && isSame(earlier.value, value));
      // What the dispatch system leaves open takes nothing away.
      const isTold = path !== undefined && !isOld && (hasAnyValue(value) || value === false);
      const next = isTold ? withImported(written, path, value) : written;
      if (isTold) brought.add(path);
      imported.push({...field, value, performImport: true});
      return next;
    } catch (error) {
      // It must not hold up the others.
      Logger.error(`The field ${field.id} of the dispatch system can't be imported: ${error}`);
      return written;
    }
  }, emptied);
  const told = (path: string) => imported.findLast(field => pathOf(field, state) === path)?.value;
  return {state, before, now, imported, isBrought: path => brought.has(path), told};
}

interface Places extends Readonly<Record<keyof Position, string>> {
  /** Where the report says that the place is a hospital, and which one. */
  readonly hospital?: readonly [type: string, facility: string];
}
const PLACES: readonly Places[] = [
  {latitude: `${TRIP}.vehicleGPSN`, longitude: `${TRIP}.vehicleGPSE`, usng: `${TRIP}.vehicleUSNG`},
  {
    hospital: [`${PICKUP}.typeValue`, `${PICKUP}.otherType`],
    latitude: `${PICKUP}.referringGPSN`,
    longitude: `${PICKUP}.referringGPSE`,
    usng: `${PICKUP}.referringUSNG`,
  },
  {
    hospital: ['disposition.typeValue', `${DESTINATION}.txToCode`],
    latitude: `${DESTINATION}.gpsn`,
    longitude: `${DESTINATION}.gpse`,
    usng: `${DESTINATION}.usng`,
  },
];
const positionIn = (report: PcrDocument, {latitude, longitude, usng}: Places): Position => {
  const text = (path: string) => String(at(report, path) ?? '');
  return {latitude: text(latitude), longitude: text(longitude), usng: text(usng)};
};
/** Another hospital lies elsewhere. */
function hospitalPosition({before, now, isBrought}: Import, {latitude, hospital}: Places) {
  const [type, facility] = hospital ?? [];
  const isHospital = type && at(now, `${type}.id`) === LocationType.HOSPITAL;
  if (!isHospital || !facility || isBrought(latitude) || isSame(at(before, facility), at(now, facility))) return {};
  return positionOf(at(now, facility) as PicklistOption | null);
}
/** A grid reference belongs to its position. */
const withPositions = (change: Import) =>
  PLACES.reduce((report, places) => {
    const before = positionIn(change.before, places);
    const now = {...positionIn(change.now, places), ...hospitalPosition(change, places)};
    if (before.latitude === now.latitude && before.longitude === now.longitude) return report;
    const usng = change.isBrought(places.usng) ? now.usng : gridReference(now) || withoutFormer({...before, usng: now.usng});
    const moved = {[places.latitude]: now.latitude, [places.longitude]: now.longitude, [places.usng]: usng};
    return Object.entries(moved).reduce((report, [path, value]) => withByPath(report, path, value), report);
  }, change.now);

const ADDRESSES = [
  [PICKUP, 'zip'],
  [DESTINATION, 'zip'],
  [PATIENT, 'zipCode'],
] as const;
/** City and state are those of the ZIP code: with another one they are what the record says, if it does. So is the county, but for one of the same city. */
const withPlaces = ({before, now, isBrought, told}: Import) =>
  ADDRESSES.reduce((report, [address, zip]) => {
    const of = (field: string) => `${address}.${field}`;
    const isOther = (field: string, report: PcrDocument) => !isSame(at(before, of(field)), at(report, of(field)));
    const follow = (report: PcrDocument, field: string) => {
      if (isBrought(of(field)) || !at(report, of(field))) return report;
      return withValue(report, of(field), fitting(emptyAt(of(field)), told(of(field))) || emptyAt(of(field)));
    };
    const isMoved = at(before, of(zip)) && isOther(zip, now);
    const moved = isMoved ? ['city', 'state'].reduce(follow, report) : report;
    return (isMoved && isOther('city', moved)) || isOther('state', moved) ? follow(moved, 'county') : moved;
  }, now);

/** Empties what followed from the trip as it was; what the crew has chosen in its place stays. */
const withoutFollowing = (trip: Trip, former: Partial<Trip>): Partial<Trip> =>
  Object.fromEntries(
    Object.entries(former).flatMap(([field, value]) =>
      isSame(trip[field as keyof Trip], value) ? [[field, emptyAt(`${TRIP}.${field}`)]] : [],
    ),
  );
/** What follows from the unit, the card, the readings and the outcome comes and goes with them. */
function tripAfter(before: Trip | undefined, trip: Trip, {state, isBrought}: Import): Partial<Trip> {
  const {emdPerformedOptions} = state.options.tripInformationOptions;
  const isOtherUnit = isBrought(`${TRIP}.unit`) || (before?.unit && !trip.unit);
  const isNewCard = isBrought(`${TRIP}.emd`) && (trip.emd !== before?.emd || !trip.emdPerformed);
  const isCardGone = before?.emd && !trip.emd && trip.emdPerformed?.id === EMD_PERFORMED;
  const isOtherOutcome = !isSame(before?.disposition, trip.disposition);
  const following: Partial<Trip> = {
    ...(isOtherUnit ? {unit: unitOf(trip.unit ?? trip.__unitOption, state)} : {}),
    ...(isNewCard ? {emdPerformed: emdPerformedOptions.find(({id}) => id === EMD_PERFORMED) ?? null} : {}),
    ...(isCardGone ? {emdPerformed: null} : {}),
    ...(before ? withoutFollowing(trip, milesOf(before, state)) : {}),
    ...milesOf(trip, state),
    ...(isOtherOutcome ? withoutFollowing(trip, dispositionDetails(state, before?.disposition ?? null)) : {}),
    ...(isOtherOutcome && trip.disposition ? dispositionDetails(state, trip.disposition) : {}),
  };
  // Where nothing follows, what came stays.
  return Object.fromEntries(Object.entries(following).filter(([field, value]) => hasAnyValue(value) || !isBrought(`${TRIP}.${field}`)));
}

/** The age follows the date of birth, but for one that came with it. */
function ageAfter(before: Patient | undefined, patient: Patient, {now, state, isBrought}: Import): Partial<Patient> {
  const born = ageOf(patient, {...state, times: now.times as State['times']});
  if (isBrought(`${PATIENT}.age`) && (isBrought(`${PATIENT}.dOB`) || !born)) {
    if (isBrought(`${PATIENT}.ageUnit`)) return {};
    // The unit of another age says nothing about this one: 72 years would be 72 months.
    const known = [before, born].find(other => other?.age === patient.age);
    return {ageUnit: known?.ageUnit ?? null};
  }
  if (born) return born;
  return before?.dOB !== patient.dOB || before?.age !== patient.age ? {age: null, ageUnit: null} : {};
}

/** The report with the fields of a record in place of those imported before, and what follows from them. */
export function withCadData(report: PcrDocument, fields: readonly CadField[], state: State): PcrDocument {
  const {imported, ...replaced} = replaceFields({...report, times: report.times ?? state.times}, fields, state);
  const placed = withPlaces({...replaced, now: withPositions(replaced)});
  const [former, now] = [patientOf(report), patientOf(placed)].map(
    patient => patient as {readonly tripInformation?: Trip; readonly patientDemographics?: Patient},
  );
  const {tripInformation: trip, patientDemographics: patient} = now ?? {};
  const followed = withPatient(placed, {
    ...(trip ? {tripInformation: {...trip, ...tripAfter(former?.tripInformation, trip, replaced)}} : {}),
    ...(patient ? {patientDemographics: {...patient, ...ageAfter(former?.patientDemographics, patient, replaced)}} : {}),
  });

  const times = {...state.times, ...(followed.times as State['times'])};
  const timed = timesSection.store(followed, {times} as State, 'times');
  return {...timed, cadImport: {...state.cadImport, isLoading: false, importedCadData: imported, importSuccess: true}};
}

const USUAL = ['weightUnits', 'heightUnits'];
/** Whether the crew has entered something about the patient: what the last import brought doesn't count. */
export function isPatientEntered(state: State): boolean {
  const report = patientDemographicsSection.store((state.home.pcr ?? {}) as PcrDocument, state, 'patientDemographics');
  const {patientDemographics = {}} = patientOf(withCadData(report, [], state));
  return Object.entries(patientDemographics as object).some(([field, value]) => !USUAL.includes(field) && hasAnyValue(value));
}
