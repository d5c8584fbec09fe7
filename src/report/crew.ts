import {showAlert} from '../platform/failures';
import {sortByName} from '../platform/lists';
import {localItem} from '../platform/localItem';
import {pcr} from '../platform/pcr';
import {randomKey} from '../platform/randomKey';
import {isSame, recordsOf} from '../platform/records';
import {settings} from '../platform/settings';
import {type Action, batch, slice} from '../platform/slice';
import {type App, type Job, type Watcher, watcher} from '../platform/store';
import {user} from '../platform/user';
import {ClientDataService} from '../reference/clientDataService';
import {configurations, DEFAULT_TIMEZONE} from '../reference/configurations';
import {clientData} from '../reference/importState';
import {options} from '../reference/options';
import {noOption, noOptions, type Options, type PicklistOption} from '../reference/picklistOption';
import {text} from '../resources/text';
import type {State} from '../state';
import {home} from './engine/home';
import {saving} from './engine/saves';

/** A row of the crew as the crew page edits it. */
export interface CrewMember {
  readonly key: string;
  readonly userId: PicklistOption | null;
  readonly certificationLevelId: string;
  readonly roleId: Options;
  readonly licensures?: readonly Licensure[];
}
/** A row of the crew as reports hold it. */
interface ReportCrewMember {
  readonly crewId: number;
  readonly user: PicklistOption | Record<string, never> | null;
  readonly roles: Options;
  readonly licensures?: readonly Licensure[];
}
interface Licensure {
  readonly certType?: unknown;
  readonly crewLevel?: unknown;
  readonly stateId?: unknown;
  readonly state?: unknown;
  readonly stateType?: unknown;
}
interface UserLicensures {
  readonly userId: number;
  readonly licensures?: readonly Licensure[];
}
interface ServiceUser {
  readonly userId: number | string;
  readonly firstName: string | null;
  readonly lastName: string | null;
}
export const newCrewMember = (): CrewMember => ({key: String(randomKey()), userId: null, certificationLevelId: '', roleId: []});

const noShift = {
  shift: noOption,
  base: noOption,
  staffingLevel: noOption,
  vehicle: noOption,
  unitEquipment: noOption,
  primaryMonitor: noOption,
};
const noReportCrew: readonly ReportCrewMember[] = [{crewId: 1, user: {}, roles: []}];
const noLists = {
  shiftOptions: noOptions,
  baseOptions: noOptions,
  staffingLevelOptions: noOptions,
  vehicleOptions: noOptions,
  unitEquipmentOptions: noOptions,
  primaryMonitorOptions: noOptions,
  roleOptions: noOptions,
  crewListData: noOptions,
  crewLicensuresOptions: [] as readonly UserLicensures[],
};

const withoutShift = <S extends object>(state: S) => ({...state, ...noShift, crewList: [newCrewMember()], pcrCrew: noReportCrew});

export const crew = slice(
  'crew',
  {
    ...noShift,
    ...noLists,
    /** The row being edited, with what was just chosen for it. */
    crewMember: null as CrewMember | null,
    userId: noOption,
    certificationLevelId: '',
    roleId: noOptions,
    crewList: [newCrewMember()] as readonly CrewMember[],
    pcrCrew: noReportCrew,
    isLoading: true,
    /** The last shift's set-up has been offered: who comes back to the page finds what was chosen since. */
    isOffered: false,
  },
  e => ({
    // The next user or service begins with an empty shift.
    'configurations/RESET_CONFIG': e.run(state => ({...withoutShift(state), userId: noOption, crewMember: null})),
    SET_NAME: e.setWith('userId', 'crewMember'),
    SET_ROLE: e.setWith('roleId', 'crewMember'),
    SET_CERTIFICATION_LEVEL: e.setWith('certificationLevelId', 'crewMember'),
    ON_ADD_CREW_MEMBER: e.run(state => ({...state, crewList: [...state.crewList, newCrewMember()]})),
    SET_CREW_LIST_DATA: e.set('crewListData', {isLoading: false}),
    CHECK_CREW_LIST: e.event(),
    SET_PERSIST_SHIFT_STARTUP: e.event(),
    GET_PERSIST_SHIFT_STARTUP: e.run(state => ({...state, isOffered: true})),
    // Its own lists come with its documents: codes of another service must not enter a report.
    'user/SET_SERVICE': e.run(state => ({...state, ...noLists, isLoading: true, isOffered: false})),
    RESET_SHIFT_STARTUP: e.run(withoutShift),
  }),
);

const MIN_NO_OF_CREW_MEMBERS_DEL = 1;
const ADD_CREW_MEMBER_LIMIT = 24;

/** The rows with one of them changed; a row that isn't there changes nothing. */
const withRow = (rows: readonly CrewMember[], key: string | undefined, change: Partial<CrewMember>) =>
  rows.map(row => (row.key === key ? {...row, ...change} : row));

/** The same for its member; licensures belong to the person, not to the row. */
const withMember = (rows: readonly CrewMember[], key: string | undefined, userId: PicklistOption | null) => {
  const changed = rows.find(row => row.key === key)?.userId?.id !== userId?.id;
  return withRow(rows, key, changed ? {userId, licensures: undefined} : {userId});
};

/** Everybody who can be a crew member, by last name; the signed-in user always among them. */
export function crewOptions(serviceUsers: readonly ServiceUser[], clinicalUsers: readonly ServiceUser[], userId: string): Options {
  const isMe = (user: ServiceUser) => Number(user.userId) === Number(userId);
  const me = clinicalUsers.some(isMe) ? [] : serviceUsers.filter(isMe).slice(0, 1);
  const named = [...clinicalUsers, ...me].map(({userId, firstName, lastName}) =>
    firstName == null || lastName == null
      ? {userId, firstName: `${firstName ?? 'Unknown'} (${userId})`, lastName: lastName ?? 'Unknown'}
      : {userId, firstName, lastName},
  );
  return named
    .sort((a, b) => String(a.lastName).localeCompare(String(b.lastName)))
    .map(({userId, firstName, lastName}) => ({id: Number(userId), name: `${lastName}, ${firstName}`}));
}

/** State and national licensures, one entry a user. */
export function mergeLicensures(state: readonly UserLicensures[], national: readonly UserLicensures[]): readonly UserLicensures[] {
  const merged = state.map(entry => ({
    ...entry,
    licensures: [entry, ...national.filter(({userId}) => userId === entry.userId)].flatMap(({licensures}) => recordsOf(licensures)),
  }));
  return [...merged, ...national.filter(({userId}) => !state.some(entry => entry.userId === userId))];
}

const reportCrew = (rows: readonly CrewMember[]): readonly ReportCrewMember[] =>
  rows.map(({userId, roleId, licensures}, n) => ({crewId: n + 1, user: userId, roles: roleId, licensures}));

const refuse = (message: string) => showAlert({message});

export function addCrewMember({put, state}: App) {
  const full = state().crew.crewList.length > ADD_CREW_MEMBER_LIMIT;
  put(full ? refuse(text('shift.crewIsFull')) : crew.do.ON_ADD_CREW_MEMBER());
}
export function deleteCrewMember({put, state}: App, key: string) {
  const {crewList} = state().crew;
  const needed = crewList.length <= MIN_NO_OF_CREW_MEMBERS_DEL;
  put(
    needed
      ? refuse(`Delete failed! Minimum ${MIN_NO_OF_CREW_MEMBERS_DEL} crew members are required`)
      : crew.do.SET_CREW_LIST(crewList.filter(row => row.key !== key)),
  );
}
/** Whether the service's lists have arrived. A chart begun before would lack what they bring. */
export const shiftCanBeSetUp = ({configurations, crew}: State) => !configurations.isServiceConfigLoading && !crew.isLoading;
/** Whether the last shift's set-up can be offered; until then an empty one must not be stored in its place. */
export const shiftCanBeRestored = (state: State) =>
  shiftCanBeSetUp(state) && state.user.serviceName !== '' && state.crew.staffingLevelOptions.length > 0;
/** Ends the set-up of the shift. */
export function finishShiftSetUp({put, state}: App) {
  if (shiftCanBeRestored(state())) put(crew.do.SET_PERSIST_SHIFT_STARTUP());
  put(crew.do.CHECK_CREW_LIST());
}

/** Reads the rows of documents of the service that was current at the action; nothing when another was chosen meanwhile. */
async function documentsOf<Row extends object>({at, state}: Job, ...ids: string[]) {
  const service = new ClientDataService(at.user.serviceId);
  const documents = await Promise.all(ids.map(id => service.getDocument<Row>(id)));
  return state().user.serviceId === at.user.serviceId ? documents.map(document => recordsOf(document?.entity)) : undefined;
}

/** Lists that arrive change no report. */
function setRows({action, put}: Job, rows: readonly CrewMember[]) {
  const changesReport = action.type === pcr.do.CREATE_PCR.type || ('crewMember' in action && action.crewMember !== null);
  put(batch([crew.do.SET_CREW_LIST(rows)], !changesReport));
}

/** Puts the chosen member into its row; without a choice a single empty row is the signed-in user's. */
function setCrewMemberUser(job: Job) {
  const {
    crew: {crewList, crewMember, userId, crewListData},
    user,
  } = job.state();
  const me = crewListData.find(({id}) => id === Number(user.userId)) ?? null;
  const [only] = crewList;
  const isOpen = crewList.length === 1 && !userId && !only?.userId;
  const rows = isOpen ? withMember(crewList, only?.key, me) : withMember(crewList, crewMember?.key, userId);
  setRows(job, rows);
}

function saveCrewLicensures(job: Job) {
  const {crewList, crewLicensuresOptions} = job.state().crew;
  const rows = crewList.map(row => {
    const licensures = crewLicensuresOptions.find(({userId}) => userId === row.userId?.id)?.licensures;
    if (!licensures) return row;
    return {
      ...row,
      licensures: licensures.map(({certType, crewLevel, stateId, state, stateType}) =>
        certType ? {certType, crewLevel, stateId} : {state, stateId, stateType},
      ),
    };
  });
  setRows(job, rows);
}

type ShiftSetUp = Pick<State['crew'], 'shift' | 'base' | 'staffingLevel' | 'vehicle' | 'crewList' | 'unitEquipment'>;
const shiftItem = ({user}: State) => localItem(`shiftStartupData:${user.userId}:${user.serviceId}`);

function persistShiftStartup({state}: Job) {
  const {shift, base, staffingLevel, vehicle, crewList, unitEquipment} = state().crew;
  const record: ShiftSetUp = {shift, base, staffingLevel, vehicle, crewList, unitEquipment};
  const item = shiftItem(state());
  const {timestamp: _, ...stored} = item.parse<ShiftSetUp & {timestamp?: string}>() ?? {};
  // An unchanged set-up keeps its time, so that it ends when the shift does.
  if (!isSame(stored, record)) item.write(JSON.stringify({...record, timestamp: new Date().toISOString()}));
}

function restoreShiftStartup({state, put}: Job) {
  const {
    crew: {staffingLevelOptions},
    configurations,
  } = state();
  const usual = staffingLevelOptions.find(({id}) => id === configurations.serviceConfig.STAFF_DEFAULT) ?? null;
  const stored = shiftItem(state()).parse<ShiftSetUp & {readonly timestamp: string}>();
  // A clock that was set back makes no old set-up new.
  const minutes = Math.abs(Date.now() - Date.parse(stored?.timestamp ?? '')) / 60_000;
  if (!stored || !(minutes < (Number(settings.PERSIST_SHIFT_MINUTES) || 720))) {
    put(crew.do.SET_STAFFING_LEVEL(usual));
    return;
  }
  put(crew.do.SET_SHIFT(stored.shift));
  put(crew.do.SET_BASE(stored.base));
  put(crew.do.SET_STAFFING_LEVEL(stored.staffingLevel ?? usual));
  put(crew.do.SET_VEHICLE(stored.vehicle));
  put(crew.do.SET_CREW_LIST(stored.crewList));
  put(crew.do.SET_UNIT_EQUIPMENT(stored.unitEquipment));
}

function chooseTimeZone({state, put}: Job) {
  const {
    configurations: {serviceConfig},
    crew: {base},
    options,
  } = state();
  const zone = (id: unknown) => options.configurationOptions.timeZoneOptions.find(option => option.id === id);
  const ofService = serviceConfig.TIMEZONE ? zone(serviceConfig.TIMEZONE) : {name: DEFAULT_TIMEZONE};
  put(configurations.do.SET_TIME_ZONE((base && zone(base.timezone)) ?? ofService));
}

/** Who may have done something in the open report: its own crew, which may be that of an earlier shift, and who is on duty now. */
export function peopleOnCall({crew, home}: State): Options {
  const ofReport = (home.pcr?.crew ?? []) as readonly ReportCrewMember[];
  const people = [...ofReport.map(({user}) => user), ...crew.crewList.map(({userId}) => userId)].filter(isPerson);
  return people.filter(({id}, place) => people.findIndex(other => other.id === id) === place);
}
const isPerson = (user: ReportCrewMember['user']): user is PicklistOption => user?.id != null;
/** Offers them wherever a report asks who did something. */
function getSelectedCrewMembers({state, put}: Job) {
  const members = sortByName(peopleOnCall(state()).map(({id, name}) => ({id, name})));
  put(
    batch([
      {type: 'procedure/SET_ASSESSED_BY_OPTIONS', assessedByOptions: members} as Action,
      options.do.SET_PERFORMED_BY_OPTIONS(members),
      options.do.SET_SELECTED_CREW_MEMBERS(members),
      options.do.SET_VITALS_ASSESSED_BY_OPTIONS(members),
    ]),
  );
}

const imported = clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS;
const reportBegins = [pcr.do.CREATE_PCR, home.do.ON_SELECT_PCR] as const;
export const crewWatchers: readonly Watcher[] = [
  watcher({
    name: 'getCrewList',
    on: [imported],
    run: async job => {
      try {
        const found = await documentsOf<ServiceUser>(job, 'serviceusers', 'clinicalusers');
        if (!found) return;
        const [serviceUsers = [], clinicalUsers = []] = found;
        job.put(crew.do.SET_CREW_LIST_DATA(crewOptions(serviceUsers, clinicalUsers, job.state().user.userId)));
        job.put(crew.do.SET_NAME(null, {crewMember: null}));
      } catch (error) {
        // Nobody to choose from keeps no crew from its charts.
        job.put(crew.do.SET_IS_LOADING(false));
        throw error;
      }
    },
  }),
  watcher({
    name: 'getCrewLicensures',
    on: [imported],
    run: async job => {
      const found = await documentsOf<UserLicensures>(job, 'tb_crew_licensures_data-custom', 'tb_crew_licensures_data_national-custom');
      if (!found) return;
      const [state = [], national = []] = found;
      job.put(crew.do.SET_CREW_LICENSURES_OPTIONS(mergeLicensures(state, national)));
    },
  }),
  // The member must stand in its row before its licensures are looked up.
  watcher({name: 'setCrewMemberUserSaga', on: [crew.do.SET_NAME], run: setCrewMemberUser}),
  watcher({
    name: 'saveCrewLicensures',
    on: [pcr.do.CREATE_PCR, crew.do.SET_CREW_LICENSURES_OPTIONS, crew.do.SET_NAME],
    run: saveCrewLicensures,
  }),
  watcher({
    name: 'setCrewMemberRoleSaga',
    on: [crew.do.SET_ROLE],
    run: ({state, put}) => {
      const {crewList, crewMember, roleId} = state().crew;
      put(crew.do.SET_CREW_LIST(withRow(crewList, crewMember?.key, {roleId})));
    },
  }),
  watcher({
    name: 'setCrewMemberCertificationSaga',
    on: [crew.do.SET_CERTIFICATION_LEVEL],
    run: ({state, put}) => {
      const {crewList, crewMember, certificationLevelId} = state().crew;
      put(crew.do.SET_CREW_LIST(withRow(crewList, crewMember?.key, {certificationLevelId})));
    },
  }),
  watcher({
    name: 'checkCrewListSaga',
    on: [user.do.SET_SERVICE, crew.do.CHECK_CREW_LIST],
    run: ({state, put}) => {
      const {crewList} = state().crew;
      if (crewList.length > MIN_NO_OF_CREW_MEMBERS_DEL)
        put(crew.do.SET_CREW_LIST(crewList.filter(({roleId, userId}) => roleId.length || userId)));
    },
  }),
  watcher({
    name: 'buildReportCrewSaga',
    on: [imported, crew.do.SET_CREW_LIST],
    run: ({state, put}) => put(crew.do.SET_PCR_CREW(reportCrew(state().crew.crewList))),
  }),
  saving({
    name: 'saveCrewList',
    on: [crew.do.SET_CREW_LIST],
    write: (report, {crew}) => ({...report, crew: crew.pcrCrew.filter(({user}) => user !== null)}),
  }),
  watcher({name: 'getSelectedCrewMembers', on: reportBegins, run: getSelectedCrewMembers}),
  watcher({name: 'chooseTimeZone', on: [...reportBegins, crew.do.SET_BASE], run: chooseTimeZone}),
  watcher({name: 'persistShiftStartupSaga', on: [crew.do.SET_PERSIST_SHIFT_STARTUP], run: persistShiftStartup}),
  watcher({name: 'restoreShiftStartupSaga', on: [crew.do.GET_PERSIST_SHIFT_STARTUP], run: restoreShiftStartup}),
];
