import {configurations} from '../../reference/configurations';
import {beginClosing, home, isClosing} from '../../report/engine/home';
import {text} from '../../resources/text';
import type {State} from '../../state';
import {api, createFallbackResponse, createMockErrorResponse, HttpStatus, isUnanswered, type SignInReply} from '../api';
import {
  allowSecureRoutes,
  claimsOf,
  getOfflineAuthState,
  setOfflineAuthState,
  storeOfflineCredential,
  UserLocalStorage,
  verifyOfflineCredential,
} from '../authentication';
import {device} from '../device';
import {EndOfSupportStore} from '../endOfSupport';
import {type ApiResponse, apiErrorHandler, handleApiError} from '../failures';
import {localItem, parsed} from '../localItem';
import {Logger} from '../logger';
import {remoteLog} from '../remoteLog';
import {performWithMutexHOG, turnsEnded} from '../reportLock';
import {copySignIns, restoreSignIns} from '../signInCopy';
import {batch} from '../slice';
import {type App, type Watcher, watcher} from '../store';
import {login, type ServiceListEntry, services, user} from '../user';

/** How long a sign-out waits for saves, in milliseconds: who is signed out may close the application, and what isn't stored by then is lost. */
const SAVES_LIMIT = 30_000;

/** Whether the pages that need a signed-in user may be shown: also while the sign-in to the chosen service is on its way. */
export const secureRoutesOpen = ({user, services}: State): boolean => services.isLoading || allowSecureRoutes(user);

function fail({put}: App, envelope: ApiResponse): undefined {
  put(login.do.SET_LOGIN_FAILED(true));
  put(handleApiError(envelope));
}
const showEndOfSupport = ({put}: App, notice: string) =>
  put(batch([apiErrorHandler.do.SET_ERROR_MESSAGE(notice), apiErrorHandler.do.SHOW_TOAST(true)]));

/** The state with nobody signed in: what a user or service leaves behind is never the next one's. Shift and upload hear of it, too. */
const nobody = () => [
  user.do.RESET_USER(),
  login.do.SET_AUTHENTICATION_JWT(null),
  services.do.SET_IS_LOADING(false),
  configurations.do.RESET_CONFIG(),
  // Closed or not: saves that outlast the sign-out close their chart no more.
  home.do.RESET_PCR(),
];

function enter(app: App, username: string, password: string, {user: account, services: list, endOfSupport}: SignInReply) {
  const {put} = app;
  const userName = username.toLowerCase();
  const userId = String(account.userId);
  const email = account.email ?? '';
  UserLocalStorage.setItemForUserIdAndCleanDatabaseUserName(userId, account.username, 'email', email);
  remoteLog.identify(userId, {name: userName});
  Logger.log(`Online Login success for user: ${username} (${userId}) - dbUsername: ${account.username}`);
  put(
    batch([
      ...nobody(),
      user.do.SET_PASSWORD(password),
      user.do.SET_EMAIL(email),
      user.do.SET_USER_NAME(userName),
      user.do.SET_DATABASE_USER_NAME(account.username),
    ]),
  );
  put(services.do.SET_SERVICES_LIST((list ?? []).map(entry => ({...entry, id: String(entry.id), userId: String(entry.userId)}))));
  if (endOfSupport?.endOfSupportSet) {
    showEndOfSupport(app, endOfSupport.endOfSupportMessage);
    EndOfSupportStore.crudEndOfSupportForVersion(endOfSupport.endOfSupportMessage);
  } else EndOfSupportStore.removeEndOfSupportForVersion();
}

async function signInOnline(app: App, username: string, password: string): Promise<'/serviceSelection' | '/crew' | undefined> {
  const call = api.doLogin({username, password});
  const known = (await isUnanswered(call)) && (await knownUser(username.toLowerCase(), password));
  if (known) {
    enterOffline(app, known);
    app.put(handleApiError(createFallbackResponse()));
    return '/crew';
  }
  const reply = await call;
  if (reply.status !== HttpStatus.SUCCESS_200) return fail(app, reply);
  if (!reply.data?.user) return fail(app, createFallbackResponse());
  enter(app, username, password, reply.data);
  // Hashing takes a while, and needs a secure address: the crew doesn't wait for it.
  storeOfflineCredential(username, password).catch(error => Logger.errorObj('No offline sign-in for this user', error));
  device.keepStorage().catch(error => Logger.errorObj('The browser may clear what is stored', error));
  return '/serviceSelection';
}

/** What the device needs to know of a user to sign in without the server. */
async function knownUser(userName: string, password: string) {
  await restoreSignIns();
  const authState = getOfflineAuthState(userName);
  if (!authState?.accessToken || !(await verifyOfflineCredential(userName, password))) return undefined;
  const {nameId = '', sub = ''} = claimsOf(authState.accessToken);
  const item = (suffix: 'serviceList' | 'email') => UserLocalStorage.getItemForUserIdElseDatabaseUserName(nameId, sub, suffix);
  const list = parsed<readonly ServiceListEntry[]>(item('serviceList'));
  const userId = list?.[0]?.userId;
  return list && userId ? {userName, userId, nameId, databaseUserName: sub, list, email: item('email') ?? ''} : undefined;
}
type KnownUser = NonNullable<Awaited<ReturnType<typeof knownUser>>>;

async function signInOffline(app: App, username: string, password: string): Promise<'/crew' | undefined> {
  const userName = username.toLowerCase();
  const known = await knownUser(userName, password);
  if (!known) {
    setOfflineAuthState(userName, false);
    return fail(app, createMockErrorResponse(HttpStatus.UNAUTHORIZED_401, text('login.loginForm.defaultAuthError')));
  }
  enterOffline(app, known);
  return '/crew';
}
function enterOffline(app: App, {userName, userId, nameId, databaseUserName, list, email}: KnownUser) {
  const {put} = app;
  const last = localItem(`${userId}:serviceId`).read();
  const service = list.length === 1 ? list[0] : list.find(({id}) => id === last);
  put(
    batch([
      ...nobody(),
      user.do.SET_USER_NAME(userName),
      user.do.SET_USER_ID(userId),
      user.do.SET_EMAIL(email),
      user.do.SET_DATABASE_USER_NAME(databaseUserName),
      user.do.SET_AUTHORIZATION(setOfflineAuthState(userName, true) ?? null),
    ]),
  );
  put(services.do.SET_SERVICES_LIST(list));
  // A single service has been chosen with the list.
  if (list.length > 1) put(user.do.SET_SERVICE({serviceId: service?.id ?? '', serviceName: service?.name ?? ''}));
  remoteLog.identify(nameId || userName, {name: userName});
  Logger.log(`Offline Login success for user: ${userName} (${nameId || userName}) - dbUsername: ${databaseUserName}`);
  const notice = EndOfSupportStore.getEosMessageForVersion();
  if (notice) showEndOfSupport(app, notice);
}

/** Gives the page to go to; none when it failed, which has been shown then. */
export async function signIn(app: App, username: string, password: string): Promise<'/serviceSelection' | '/crew' | undefined> {
  // What the attempt before it met is no longer true.
  app.put(batch([login.do.SET_LOGIN_FAILED(false), apiErrorHandler.do.RESET_API_ERROR_HANDLER()]));
  try {
    return await (device.online() ? signInOnline : signInOffline)(app, username, password);
  } catch (error) {
    Logger.errorObj('Sign-in failed', error);
    return fail(app, createFallbackResponse());
  }
}

/** The crew has been asked what to do about changes that can't be stored. */
const staysOpen = (state: State) => Boolean(state.home.pcrId) && !isClosing(state);

/** What touching an entry of the service list does. */
export async function chooseService(app: App, {id, name}: ServiceListEntry): Promise<void> {
  const {put, state} = app;
  const {userName, userId} = state().user;
  if (!id) return;
  if (beginClosing(app)) await performWithMutexHOG('chooseService', async () => {});
  const {user: now} = state();
  if (staysOpen(state()) || now.userName !== userName) return;
  if (id !== now.serviceId) put(configurations.do.RESET_CONFIG());
  else if (secureRoutesOpen(state())) return;
  Logger.info(`User: ${userId} navigating into service: '${name}' (S${now.serviceId})`);
  localItem(`${userId}:serviceId`).write(id);
  localItem(`${userId}:serviceName`).write(name);
  copySignIns();
  put(user.do.SET_SERVICE({serviceId: id, serviceName: name}));
}

/** "Next" on the services page: false when no service has been chosen. */
export function continueToCrew({put, state}: App): boolean {
  const {serviceId, serviceName} = state().user;
  if (serviceId && !secureRoutesOpen(state())) put(user.do.SET_SERVICE({serviceId, serviceName}));
  return serviceId !== '';
}
/** Nothing can be chosen with the password any more; a sign-in on its way has sent it already. */
export const leaveServiceSelection = ({put}: App): void => put(user.do.SET_PASSWORD(''));

function doLogout({put}: App, userName: string) {
  Logger.log(`Logout for user: ${userName}`);
  put(batch(nobody()));
  setOfflineAuthState(userName, false);
}
/** Waits for the saves of an open chart. With changes that can't be stored the user stays signed in and decides about them first. */
export async function signOut(app: App): Promise<void> {
  const {userName} = app.state().user;
  // A save that ends late, or Logout pressed twice, signs out nobody who comes next.
  const leave = () => {
    if (app.state().user.userName === userName) doLogout(app, userName);
  };
  if (beginClosing(app, leave)) await turnsEnded(SAVES_LIMIT);
  if (!staysOpen(app.state())) leave();
}

/** Keeps the list for later starts without a connection; a single service needs no choice. */
function setServices({state, put}: App) {
  const {
    services: {services: list},
    user: {databaseUserName},
  } = state();
  const [first] = list;
  if (!first) return;
  const {userId, id, name} = first;
  UserLocalStorage.setItemForUserIdAndCleanDatabaseUserName(userId, databaseUserName, 'serviceList', JSON.stringify(list));
  put(user.do.SET_USER_ID(userId));
  Logger.sensitive(list, `setServices - userId: ${userId} belongs to ${list.length} services`);
  if (list.length === 1) put(user.do.SET_SERVICE({serviceId: id, serviceName: name}));
}

export const signInWatchers: readonly Watcher[] = [watcher({name: 'setServices', on: [services.do.SET_SERVICES_LIST], run: setServices})];
