import {api, type CadField, type CadRecord, HttpStatus} from '../platform/api';
import {type ApiResponse, handleApiError} from '../platform/failures';
import {Logger} from '../platform/logger';
import {recordsOf} from '../platform/records';
import {type Action, slice} from '../platform/slice';
import {type App, type Job, watcher} from '../platform/store';
import {options} from '../reference/options';
import {changeFromOutside} from '../report/engine/outside';
import {entrySection} from '../report/engine/section';
import {text} from '../resources/text';
import type {State} from '../state';
import {isOfPatient, isPatientEntered, withCadData} from './withCadData';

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

const isFiltered = ({configurations}: State) => configurations.cadImportConfig.filter_unit === 1;
/** Whether the crew may ask for the records of all units: who has no unit has no other way to any. */
export const offersAllUnits = (state: State): boolean =>
  isFiltered(state) && (state.cadImport.userCanDisableUnitFilter || !state.tripInformation.unit);
/** What the page does as it opens and with each use of its switch. Records of before may be those of all units. */
export const fetchRecords = (state: State): readonly Action[] => [
  options.do.RESET_CAD_RECORDS(),
  ...(isFiltered(state) ? [] : [cadImport.do.SET_DISABLE_UNIT_FILTERING_FLAG(true)]),
  cadImport.do.GET_CAD_RECORDS(),
];

/** The message of the reply's own status, else its first. */
const messageOf = ({status, messages = []}: ApiResponse) => (messages.find(message => message.status === status) ?? messages[0])?.message;
type Reply = Awaited<ReturnType<typeof api.doCadImport>>;
/** What of a reply can be shown: one odd row must not keep the crew from the others. */
const recordsIn = ({data}: Reply): readonly CadRecord[] =>
  recordsOf(data?.cadRecords)
    .map(({cadData}) => ({cadData: recordsOf(cadData).filter(({id}) => typeof id === 'string')}))
    .filter(({cadData}) => cadData.length);
function failureOf(reply: Reply, isUnfiltered: boolean): string | undefined {
  const {status, data} = reply;
  if (status !== HttpStatus.SUCCESS_200) return messageOf(reply) ?? text('cadImport.failure');
  if (isUnfiltered && !data?.userCanDisableUnitFilter) return text('cadImport.mayNotDisableUnitFiltering');
  if (recordsIn(reply).length) return undefined;
  return (!data && messageOf(reply)) || text('cadImport.noRecords');
}
const filterOf = ({cadImport, tripInformation: {unit}}: State) => {
  if (cadImport.disableUnitFilteringFlag) return {};
  if (!unit)
    throw new Error(
      'unit does not exist. If disable unit filtering is configured for your service, switch the toggle on to search all units.',
    );
  return {filters: [{name: 'UnitId', value: Number(unit.id)}] as const};
};
async function retrieveCadRecords(job: Job) {
  const {action, put, state} = job;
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
    const reply = await api.doCadImport(job, request);
    Logger.info(`CadImportResponse status: ${reply.status}`);
    const {data} = reply;
    if (data) put(cadImport.do.SET_USER_CAN_DISABLE_UNIT_FILTER(data.userCanDisableUnitFilter));
    const failure = failureOf(reply, asked.disableUnitFilteringFlag);
    if (!failure) {
      const records = recordsIn(reply);
      Logger.info(`CadImportResponse number of records: ${records.length}`);
      put(options.do.SET_CAD_RECORDS({data: records}));
    }
    // The page itself says who has to sign in again: opening it signs nobody out in the middle of a chart.
    if (reply.status !== HttpStatus.SUCCESS_200 && !reply.callback) put(handleApiError(reply));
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

/** The fields of a record as the crew is offered them: who the patient is was looked up, or entered, and isn't replaced unasked. */
export function offeredFields({cadData}: CadRecord, state: State): readonly CadField[] {
  const {searchImport} = state.patientInformation;
  if (!searchImport && !isPatientEntered(state)) return cadData;
  return cadData.map(field => {
    if (!isOfPatient(field)) return field;
    return {...field, performImport: false, isAllowedToToggleImport: field.isAllowedToToggleImport || !searchImport};
  });
}

/** Writes the fields into the open report; true when they are stored. */
export function importCadData(app: App, fields: readonly CadField[]): Promise<boolean> {
  const state = app.state();
  return changeFromOutside(app, 'saveCadData', report => withCadData(report, fields, state));
}
