import {api, type ClientDataReply, createFallbackResponse, type GlobalDataReply, HttpStatus, isSilent, isUnanswered} from '../platform/api';
import {
  authStateIsAuthenticated,
  getOfflineAuthState,
  setAuthStateMap,
  setOfflineAuthState,
  verifyOfflineCredential,
} from '../platform/authentication';
import {device} from '../platform/device';
import {type ApiResponse, handleApiError, showAlert, signInAgain} from '../platform/failures';
import {Logger} from '../platform/logger';
import {recordsOf} from '../platform/records';
import {batch} from '../platform/slice';
import {type App, type Job, type Watcher, watcher} from '../platform/store';
import {login, services, user} from '../platform/user';
import {text} from '../resources/text';
import {type ClientDataDocument, ClientDataService} from './clientDataService';
import {configurations} from './configurations';
import {GlobalMetadataService, type Location, LocationsService} from './globalDatabase';
import {clientData, globalData} from './importState';

/** A sign-in to a service with the import that follows it. */
interface Run extends App {
  readonly userName: string;
  readonly serviceId: string;
  /** Another choice ends the run before it, and its silent calls: they would keep their connections from an upload. */
  readonly signal: AbortSignal;
  /** The server has kept silent, and the crew has gone on with what this device holds. */
  isLate?: boolean;
}
let newest = new AbortController();
const begin = ({put, state}: App): Run => {
  const {userName, serviceId} = state().user;
  newest.abort();
  newest = new AbortController();
  return {put, state, userName, serviceId, signal: newest.signal};
};
/** Asked after every wait: what arrives late belongs to no other service, and signs nobody in again. */
const holds = (run: Run) => {
  const {userName, serviceId} = run.state().user;
  return !run.signal.aborted && userName === run.userName && serviceId === run.serviceId;
};

const {SET_CLIENT_DATA_IMPORT_ERROR, ON_CLIENT_DATA_IMPORT_SUCCESS} = clientData.do;
/** The crew page shows the text in place of its form, and waits for the service's settings no longer. */
const importFailed = (message: string) =>
  batch([SET_CLIENT_DATA_IMPORT_ERROR(message), configurations.do.SET_IS_SERVICE_CONFIG_LOADING(false)]);

const documentOf = ({docData = '', id, contentType, contentDataType, createDateTime}: ClientDataReply): ClientDataDocument => {
  const {entity = [], rules = []} = JSON.parse(docData) as Pick<ClientDataDocument, 'entity' | 'rules'>;
  return {...(contentType === 'RULES' ? {rules} : {entity}), id, contentType, contentDataType, createDateTime};
};

/** The documents on this device serve the crew as they are. */
async function takeStored(run: Run) {
  const {put, serviceId} = run;
  const empty = await new ClientDataService(serviceId).isEmpty();
  if (!holds(run)) return;
  if (empty) put(importFailed(text('shift.noClientDataOffline')));
  else {
    put(ON_CLIENT_DATA_IMPORT_SUCCESS());
    put(SET_CLIENT_DATA_IMPORT_ERROR(''));
  }
}

/**
 * All at once: one after the other would take slow storage minutes, and what was cut off would pass for the whole.
 * One that can't be read fails at the end: the others serve the crew until the service has mended it.
 */
async function storeDocuments(run: Run, service: ClientDataService, replies: readonly ClientDataReply[]) {
  let unreadable: unknown;
  const documents = replies.flatMap(reply => {
    try {
      return reply.id && reply.docData ? [documentOf(reply)] : [];
    } catch (error) {
      unreadable ??= error;
      return [];
    }
  });
  if (holds(run)) await service.updateDocs(documents);
  if (unreadable) throw unreadable;
}
/** Stores what is new in the service's reference documents, then tells their readers. */
async function importClientData(run: Run) {
  const {put} = run;
  const service = new ClientDataService(run.serviceId);
  let isKnown = false;
  try {
    const stored = await service.getAllDoc();
    isKnown = stored.length > 0;
    if (!holds(run)) return;
    const call = api.getClientData(run, {clientData: stored.map(({id, createDateTime}) => ({id, createDateTime}))});
    if (isKnown && (await isSilent(call))) {
      await takeStored(run);
      run.isLate = true;
    }
    const reply = await call;
    await storeDocuments(run, service, recordsOf(reply.data));
    // The next sign-in takes them: no list changes under the hands of a crew at work.
    if (run.isLate) return;
    const empty = await service.isEmpty();
    if (!holds(run)) return;
    if (empty && !reply.data) put(importFailed(text('shift.noClientDataOffline')));
    else {
      put(SET_CLIENT_DATA_IMPORT_ERROR(empty ? text('shift.noClientData') : ''));
      put(ON_CLIENT_DATA_IMPORT_SUCCESS());
    }
    if (reply.messages?.length) put(handleApiError(reply));
  } catch (error) {
    Logger.error(`Error retrieving client data', ${error}`);
    if (!holds(run) || run.isLate) return;
    if (!isKnown) return void put(importFailed(String(error)));
    // Else one broken document, or a full device, would keep every crew from the charts that wait for their upload.
    await takeStored(run);
    if (holds(run)) put(showAlert({message: `${text('shift.olderClientData')}${error}`}));
  }
}

/** The document counts as held only when all its rows are stored. */
async function storeLocations({id, docGroup, docData, lastUpdatedTime, dataSize}: GlobalDataReply) {
  if (!id || docGroup !== 'locations' || !docData) return;
  const {entity = []} = JSON.parse(docData) as {readonly entity?: readonly Location[]};
  const last = await LocationsService.createOrUpdateAllLocationsData(entity);
  if (last !== undefined) await GlobalMetadataService.createOrUpdateDocument({id, lastUpdatedTime, docGroup, dataSize});
}
const placesFailed = (error: unknown) => Logger.error(`Error retrieving global data', ${error}, cause `);
async function importPlaces(run: Run) {
  try {
    const stored = await GlobalMetadataService.getAllDoc();
    const pages = await api.getGlobalDataPagination(run, {globalData: stored.map(({id, lastUpdatedTime}) => ({id, lastUpdatedTime}))});
    for (const {docIds} of pages.data ?? []) {
      if (!holds(run)) return;
      const reply = await api.getGlobalData(run, {globalData: docIds.map(id => ({id, lastUpdatedTime: ''}))});
      // One that can't be read leaves the others in reach; it is asked for again.
      for (const document of reply.data ?? []) await storeLocations(document).catch(placesFailed);
    }
  } catch (error) {
    placesFailed(error);
  }
}
/** Places that are long in coming keep no crew from its shift; they are stored all the same. */
async function importGlobalData(run: Run) {
  const loading = (isLoading: boolean) => {
    if (!run.signal.aborted) run.put(globalData.do.IS_GLOBAL_DATA_LOADING(isLoading));
  };
  if (!run.isLate) loading(true);
  const places = importPlaces(run);
  if (await isSilent(places)) {
    loading(false);
    await places;
  }
  // Addresses that were entered before the places were there are looked up now.
  loading(false);
}

function refused({put, userName}: Run, reply: ApiResponse) {
  put(services.do.SET_IS_LOADING(false));
  if (getOfflineAuthState(userName)) setOfflineAuthState(userName, false);
  put(handleApiError(reply));
}
/** Whether this device can serve a user in a service without the server. */
const canGoOn = async ({userName, serviceId}: Run, password: string) =>
  getOfflineAuthState(userName) !== undefined &&
  !(await new ClientDataService(serviceId).isEmpty()) &&
  (await verifyOfflineCredential(userName, password));

async function signInToService(run: Run, password: string) {
  const {put, userName, serviceId} = run;
  if (!password) return refused(run, signInAgain());
  const call = api.doAuthentication({serviceId: Number(serviceId), username: userName, password});
  if ((await isUnanswered(call)) && (await canGoOn(run, password))) {
    if (!holds(run)) return;
    const known = setOfflineAuthState(userName, true) ?? null;
    put(batch([user.do.SET_AUTHORIZATION(known), services.do.SET_IS_LOADING(false)]));
    put(handleApiError(createFallbackResponse()));
    return takeStored(run);
  }
  const reply = await call;
  if (!holds(run)) return;
  const authState = reply.data?.authState;
  if (reply.status !== HttpStatus.SUCCESS_200 || !authState || !authStateIsAuthenticated(authState))
    return refused(run, reply.messages?.length ? reply : createFallbackResponse());
  put(
    batch([
      user.do.SET_AUTHORIZATION(authState),
      login.do.SET_AUTHENTICATION_JWT(reply.authenticationJwt ?? null),
      services.do.SET_IS_LOADING(false),
    ]),
  );
  setAuthStateMap(authState, userName);
  await importClientData(run);
  if (holds(run)) await importGlobalData(run);
}

/** Signs in to the chosen service and brings its reference data up to date; without a connection it takes what is stored. */
async function syncServiceData({at, put, state}: Job) {
  const run = begin({put, state});
  const {user: signedIn, login: held} = at;
  // Who has signed in with what the device knows goes on with that, whatever the network says.
  const isKnown = authStateIsAuthenticated(signedIn.authState) && !signedIn.password && held.authenticationJwt === null;
  const online = device.online() && !isKnown;
  // The server has just accepted a password that is still held: the connection was lost before the choice.
  const known = online ? undefined : signedIn.password ? setOfflineAuthState(run.userName, true) : getOfflineAuthState(run.userName);
  put(
    batch([
      // What is held belongs to the service before.
      user.do.SET_AUTHORIZATION(known?.isAuthenticated ? known : null),
      login.do.SET_AUTHENTICATION_JWT(null),
      services.do.SET_IS_LOADING(online),
      SET_CLIENT_DATA_IMPORT_ERROR(null),
      globalData.do.IS_GLOBAL_DATA_LOADING(false),
    ]),
  );
  try {
    if (online) return await signInToService(run, at.user.password);
    // The pages stay closed: the crew must learn why.
    if (!known?.isAuthenticated) put(handleApiError(createFallbackResponse()));
    await takeStored(run);
  } catch (error) {
    Logger.errorObj('Error signing in to a service', error);
    if (holds(run)) put(batch([services.do.SET_IS_LOADING(false), importFailed(String(error))]));
  }
}

export const serviceImportWatchers: readonly Watcher[] = [
  watcher({name: 'syncServiceDataSaga', on: [user.do.SET_SERVICE], run: syncServiceData}),
  watcher({name: 'importClientDataSaga', on: [clientData.do.SET_CLIENT_DATA], run: job => importClientData(begin(job))}),
];
