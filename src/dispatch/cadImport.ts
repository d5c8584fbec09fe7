import {ageOf, type patientDemographics} from '../patient/patientDemographics';
import {api, type CadField, type CadRecord, HttpStatus} from '../platform/api';
import {formatFullDate} from '../platform/dateTime';
import {type ApiResponse, handleApiError} from '../platform/failures';
import {Logger} from '../platform/logger';
import {withByPath} from '../platform/paths';
import type {PcrDocument} from '../platform/pcrStore';
import {slice} from '../platform/slice';
import {type App, type Job, watcher} from '../platform/store';
import {ENTRY_KINDS} from '../reference/entryKinds';
import {options} from '../reference/options';
import type {PicklistOption} from '../reference/picklistOption';
import {changeFromOutside} from '../report/engine/outside';
import {patientOf, withPatient} from '../report/engine/patient';
import {stepsOf, valueAt} from '../report/engine/places';
import {entrySection} from '../report/engine/section';
import {sectionTable} from '../report/engine/sectionTable';
import {timesSection} from '../report/times';
import type {State} from '../state';
import {gridReference, type Position, withoutFormer} from './position';
import {dispositionDetails, heldDispatchId, type tripInformation} from './tripInformation';

/** The records of the dispatch system, and what was imported of them. */
export const cadImport = slice(
  'cadImport',
  {
    isLoading: false,
    success: false,
    failure: false,
    responseMessage: '' as string | undefined,
    importedCadRecordId: null,
    importedCadData: [] as readonly CadField[],
    importResponse: {},
    importSuccess: false,
    disableUnitFilteringFlag: false,
    userCanDisableUnitFilter: false,
  },
  e => ({
    GET_CAD_RECORDS: e.run(state => ({...state, isLoading: true})),
    SET_CAD_RECORDS_RESPONSE: e.merge('cadImport', {isLoading: false}),
    RESET_STATE: e.reset(),
  }),
);

/** The message of the reply's own status, else its first. */
const messageOf = ({status, messages = []}: ApiResponse) => (messages.find(message => message.status === status) ?? messages[0])?.message;
type Reply = Awaited<ReturnType<typeof api.doCadImport>>;
function failureOf(reply: Reply, isUnfiltered: boolean): string | undefined {
  const {status, data} = reply;
  if (status !== HttpStatus.SUCCESS_200)
    return messageOf(reply) ?? 'There was an error processing your CAD import. Please contact customer support for further assistance.';
  if (isUnfiltered && !data?.userCanDisableUnitFilter) return "You don't have the required role or privilege to disable unit filtering.";
  if (data?.cadRecords?.length) return undefined;
  return (!data && messageOf(reply)) || 'There are currently no CAD records available.';
}
const filterOf = ({cadImport, tripInformation: {unit}}: State) => {
  if (cadImport.disableUnitFilteringFlag) return {};
  if (!unit)
    throw new Error(
      'unit does not exist. If disable unit filtering is configured for your service, switch the toggle on to search all units.',
    );
  return {filters: [{name: 'UnitId', value: Number(unit.id)}] as const};
};
async function retrieveCadRecords({action, put, state}: Job) {
  // Who has left the page waits for no answer.
  if (action.type !== cadImport.do.GET_CAD_RECORDS.type) return;
  const {user, cadImport: asked} = state();
  const respond = (responseMessage?: string) => {
    const failure = responseMessage !== undefined;
    put(cadImport.do.SET_CAD_RECORDS_RESPONSE({success: !failure, failure, responseMessage}));
  };
  try {
    if (!user.serviceId) throw new Error('serviceId does not exist');
    if (!user.userId) throw new Error('userId does not exist');
    const request = {serviceId: Number(user.serviceId), userId: Number(user.userId), ...filterOf(state())};
    const reply = await api.doCadImport({put, state}, request);
    Logger.info(`CadImportResponse status: ${reply.status}`);
    const {data} = reply;
    if (data) put(cadImport.do.SET_USER_CAN_DISABLE_UNIT_FILTER(data.userCanDisableUnitFilter));
    const failure = failureOf(reply, asked.disableUnitFilteringFlag);
    if (!failure && data?.cadRecords) {
      Logger.info(`CadImportResponse number of records: ${data.cadRecords.length}`);
      put(options.do.SET_CAD_RECORDS({data: data.cadRecords}));
    }
    if (reply.status !== HttpStatus.SUCCESS_200) put(handleApiError(reply));
    respond(failure);
  } catch (error) {
    const text = `An error occurred during CAD Import. Cause: ${error instanceof Error ? error.message : 'unknown'}`;
    Logger.info(text);
    respond(text);
  }
}
export const cadImportSection = entrySection(cadImport)({
  reset: cadImport.do.RESET_STATE,
  watchers: [
    watcher({
      name: 'retrieveCadRecords',
      on: [cadImport.do.GET_CAD_RECORDS, cadImport.do.RESET_STATE],
      latest: true,
      run: retrieveCadRecords,
    }),
  ],
});

/** A patient who was looked up isn't replaced by what a caller said. */
const isOfLookedUp = ({id}: CadField, {patientInformation}: State) => patientInformation.searchImport && id.startsWith('PT_');
/** The fields of a record as the crew is offered them. */
export const offeredFields = ({cadData}: CadRecord, state: State): readonly CadField[] =>
  cadData.map(field => (isOfLookedUp(field, state) ? {...field, performImport: false} : field));

/** What the last import wrote into a report. */
export const importedFields = (report: object | null): readonly CadField[] =>
  (valueAt(report, stepsOf('cadImport.importedCadData')) ?? []) as readonly CadField[];

const LONGEST_PATH = 3;
const TRIP = 'patient.tripInformation';
const PATIENT = 'patient.patientDemographics';
type Patient = typeof patientDemographics.initial;
const DISPATCH_IDS = ['dispatchId', `${TRIP}.dispatchID`];
const EMD_PERFORMED = 570;
const isEmdAsked = ({configurations}: State) => Boolean(configurations.serviceConfig.PR_DISP_FIELDS);
/** Where a field goes in the report; some are only shown. */
function pathOf({id, appStateLocation}: CadField, state: State): string | undefined {
  if (!appStateLocation || appStateLocation.split('.').length > LONGEST_PATH) return undefined;
  return id === 'EMD_CODE' && !isEmdAsked(state) ? undefined : appStateLocation;
}

const LISTS = ENTRY_KINDS.map(({list}) => `patient.${list}`);
/** A path through a text or a list would make another value of it, and the report's own id and version are nobody's to change. */
function isWritable(report: PcrDocument, path: string): boolean {
  const steps = path.split('.');
  const isRecord = (way: readonly string[]) => {
    const holder = valueAt(report, way) ?? {};
    return typeof holder === 'object' && !Array.isArray(holder) && !LISTS.includes(way.join('.'));
  };
  return !['pcrId', 'version'].includes(path) && steps.slice(1).every((_, n) => isRecord(steps.slice(0, n + 1)));
}
/** Records missing on the way are made. */
function withValue(report: PcrDocument, path: string, value: unknown): PcrDocument {
  if (!isWritable(report, path)) throw new Error(`${path} is no place for a value`);
  return DISPATCH_IDS.includes(path) ? heldDispatchId.into(report, String(value ?? '')) : withByPath(report, path, value);
}

let untouched: PcrDocument | undefined;
/** A report in which nothing was entered: it tells what an emptied value looks like. */
function emptyReport(): PcrDocument {
  untouched ??= Object.entries(sectionTable()).reduce(
    (report, [key, {slice, store}]) => store(report, {[key]: slice.initial} as never, key),
    {} as PcrDocument,
  );
  return untouched;
}
/** What a value says: a city got its code after the import, a number may have become a text. */
function meaningOf(value: unknown): string {
  if (typeof value !== 'object' || !value) return String(value ?? '').trim();
  const {id, name} = value as Partial<PicklistOption>;
  return JSON.stringify(Array.isArray(value) ? value : [id, name]);
}
/** The report without what the last import wrote. What the crew has changed since is theirs. */
function withoutImport(report: PcrDocument, state: State): PcrDocument {
  const fields = importedFields(report).filter(field => !isOfLookedUp(field, state));
  if (!fields.length) return report;
  const empty = emptyReport();
  const emptied = fields.reduce((left, field) => {
    const path = pathOf(field, state);
    if (!path || !isWritable(left, path)) return left;
    const stored = valueAt(report, stepsOf(path));
    if (stored === undefined || meaningOf(stored) !== meaningOf(field.value)) return left;
    const value = valueAt(empty, stepsOf(path));
    return withValue(left, path, value === undefined ? '' : value);
  }, report);
  const [before, now] = [patientOf(report), patientOf(emptied)].map(patient => patient.patientDemographics as Patient | undefined);
  if (!before || !now || (now.dOB === before.dOB && now.age === before.age)) return emptied;
  // An age goes with its date of birth, and a unit with its age.
  const age = now.dOB === before.dOB ? now.age : null;
  return withPatient(emptied, {patientDemographics: {...now, age, ageUnit: age && now.ageUnit}});
}

/** Reports hold dates of birth and ages as the crew types them. */
function writtenValue({id, value}: CadField): unknown {
  if (id !== 'PT_DOB') return id === 'PT_AGE' && value !== null ? String(value) : value;
  const date = formatFullDate(String(value));
  if (date.includes('NaN')) throw new Error('It is no date');
  return date;
}
const shapeOf = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value === 'object' ? 'record' : 'text');
/** A record where a text belongs keeps pages from being drawn, even the list of charts; a text in place of a record ends what it holds. */
function isFitting(report: PcrDocument, path: string, value: unknown): boolean {
  const held = valueAt(report, stepsOf(path)) ?? valueAt(emptyReport(), stepsOf(path)) ?? null;
  return held === null || value === null || shapeOf(held) === shapeOf(value);
}
/** The report with the values of the fields, and those that could be written: the others must not hold them up. */
function withFields(report: PcrDocument, fields: readonly CadField[], state: State) {
  return fields.reduce(
    ({written, imported}, field) => {
      try {
        const value = writtenValue(field);
        const path = pathOf(field, state);
        if (path && !isFitting(written, path, value)) throw new Error(`${path} holds another kind of value`);
        return {written: path ? withValue(written, path, value) : written, imported: [...imported, {...field, value}]};
      } catch (error) {
        Logger.error(`The field ${field.id} of the dispatch system can't be imported: ${error}`);
        return {written, imported};
      }
    },
    {written: report, imported: [] as readonly CadField[]},
  );
}

const PICKUP = 'patient.pickupAddress';
const DESTINATION = 'disposition.destination';
const POSITIONS: readonly {readonly [P in keyof Position]: string}[] = [
  {latitude: `${TRIP}.vehicleGPSN`, longitude: `${TRIP}.vehicleGPSE`, usng: `${TRIP}.vehicleUSNG`},
  {latitude: `${PICKUP}.referringGPSN`, longitude: `${PICKUP}.referringGPSE`, usng: `${PICKUP}.referringUSNG`},
  {latitude: `${DESTINATION}.gpsn`, longitude: `${DESTINATION}.gpse`, usng: `${DESTINATION}.usng`},
];
const positionIn = (report: PcrDocument, places: (typeof POSITIONS)[number]) =>
  Object.fromEntries(
    Object.entries(places).map(([part, path]) => [part, String(valueAt(report, stepsOf(path)) ?? '')]),
  ) as unknown as Position;

/** The report with the fields of a record in place of those imported before, and what follows from them. */
export function withCadData(report: PcrDocument, fields: readonly CadField[], state: State): PcrDocument {
  const {written, imported} = withFields(withoutImport({...report, times: report.times ?? state.times}, state), fields, state);
  const wrote = (path: string) => imported.some(field => pathOf(field, state) === path);

  const located = POSITIONS.reduce((located, places) => {
    const [before, now] = [positionIn(report, places), positionIn(located, places)];
    const isMoved = before.latitude !== now.latitude || before.longitude !== now.longitude;
    const usng = gridReference(now) || withoutFormer({...before, usng: now.usng});
    return isMoved && !wrote(places.usng) && usng !== now.usng ? withByPath(located, places.usng, usng) : located;
  }, written);

  const trip = patientOf(located).tripInformation as typeof tripInformation.initial | undefined;
  const {emdPerformedOptions} = state.options.tripInformationOptions;
  const isCardImported = isEmdAsked(state) && wrote(`${TRIP}.emd`) && trip?.emd;
  const former = patientOf(report).tripInformation as typeof tripInformation.initial | undefined;
  const isCardGone = Boolean(former?.emd && !trip?.emd && trip?.emdPerformed?.id === EMD_PERFORMED);
  const isOutcomeGone = Boolean(former?.disposition && !trip?.disposition);
  const details = {
    ...(isCardGone ? {emdPerformed: null} : {}),
    ...(isCardImported ? {emdPerformed: emdPerformedOptions.find(({id}) => id === EMD_PERFORMED) ?? null} : {}),
    ...(trip && (isOutcomeGone || wrote(`${TRIP}.disposition`)) ? dispositionDetails(state, trip.disposition) : {}),
  };
  const patient = patientOf(located).patientDemographics as Patient | undefined;
  const born = patient && ageOf(patient.dOB, state);
  // The unit of the age before says nothing about an age that comes without one: 72 years would be 72 months.
  const isBareAge = wrote(`${PATIENT}.age`) && !wrote(`${PATIENT}.ageUnit`);
  const unit = isBareAge ? {ageUnit: born?.age === patient?.age ? born?.ageUnit : null} : undefined;
  const age = patient?.age ? unit : born;
  const followed = withPatient(located, {
    ...(trip ? {tripInformation: {...trip, ...details}} : {}),
    ...(patient ? {patientDemographics: {...patient, ...age}} : {}),
  });

  const times = {...state.times, ...(followed.times as State['times'])};
  const timed = timesSection.store(followed, {times} as State, 'times');
  return {...timed, cadImport: {...state.cadImport, isLoading: false, importedCadData: imported, importSuccess: true}};
}

/** Writes the fields into the open report; true when they are stored. */
export function importCadData(app: App, fields: readonly CadField[]): Promise<boolean> {
  const state = app.state();
  return changeFromOutside(app, 'saveCadData', report => withCadData(report, fields, state));
}
