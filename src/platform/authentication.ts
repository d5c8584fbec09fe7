import {device} from './device';
import {localItem, localMap} from './localItem';
import {Logger} from './logger';
import {copySignIns} from './signInCopy';
import type {AuthState, Claims} from './user';

const authStateMap = localMap<AuthState>('authStateMap');

/** Providers put the claims into the token itself or under its `claims`. */
export const claimsOf = (token: AuthState['idToken']): Claims => ({...token, ...token?.claims});
export const authStateIsAuthenticated = (state: AuthState | null | undefined) => state?.isAuthenticated === true;

/** Keeps a sign-in for later starts without a connection, under the server's name of the user and the one they typed. */
export function setAuthStateMap(state: AuthState, typed = '') {
  const {preferred_username, sub} = claimsOf(state.idToken);
  const states = authStateMap.read();
  const former = sub?.toLowerCase();
  const name = preferred_username?.toLowerCase() || former;
  if (former && former !== name) states.delete(former);
  for (const key of [name, typed.toLowerCase()]) if (key) states.set(key, state);
  authStateMap.write(states);
  copySignIns();
}
export const getOfflineAuthState = (userName: string) => authStateMap.read().get(userName.toLowerCase());
/** Says whether the stored sign-in opens the application without a connection. */
export function setOfflineAuthState(userName: string, isAuthenticated: boolean): AuthState | undefined {
  const stored = getOfflineAuthState(userName);
  if (!stored) {
    Logger.error(`Can't find authState for username: ${userName}`);
    return undefined;
  }
  const state = {...stored, isAuthenticated};
  setAuthStateMap(state, userName);
  return state;
}
/** Whether the pages that need a signed-in user may be shown. */
export const allowSecureRoutes = ({authState, userName}: {readonly authState: AuthState | null; readonly userName: string}) =>
  authStateIsAuthenticated(device.online() ? authState : getOfflineAuthState(userName));

interface OfflineCredential {
  readonly salt: string;
  readonly iterations: number;
  readonly hash: string;
}
const credentials = localMap<OfflineCredential>('offlineCredentialMap');
const ITERATIONS = 600_000;
const toText = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
const toBytes = (text: string) => Uint8Array.from(atob(text), character => character.charCodeAt(0));

async function hashOf(password: string, salt: Uint8Array<ArrayBuffer>, iterations: number) {
  const key = await crypto.subtle.importKey('raw', new TextEncoder().encode(password), 'PBKDF2', false, ['deriveBits']);
  return new Uint8Array(await crypto.subtle.deriveBits({name: 'PBKDF2', hash: 'SHA-256', salt, iterations}, key, 256));
}
/** What a later sign-in without a connection is checked against; the password itself is never stored. */
export async function storeOfflineCredential(userName: string, password: string) {
  const salt = crypto.getRandomValues(new Uint8Array(16));
  const hash = await hashOf(password, salt, ITERATIONS);
  credentials.write(credentials.read().set(userName.toLowerCase(), {salt: toText(salt), iterations: ITERATIONS, hash: toText(hash)}));
  copySignIns();
}
export async function verifyOfflineCredential(userName: string, password: string): Promise<boolean> {
  const stored = credentials.read().get(userName.toLowerCase());
  if (!stored) return false;
  const expected = toBytes(stored.hash);
  const hash = await hashOf(password, toBytes(stored.salt), stored.iterations);
  // Looks at every byte, so that the time taken says nothing about the first that differs.
  return expected.length === hash.length && hash.reduce((difference, byte, n) => difference | (byte ^ (expected[n] as number)), 0) === 0;
}

type Suffix = 'email' | 'serviceList' | 'serviceId' | 'serviceName';
const storedKeys = () => Array.from({length: localStorage.length}, (_, n) => localStorage.key(n) ?? '');
const sameKeys = (key: string) => storedKeys().filter(stored => stored.toLowerCase() === key.toLowerCase());

/** What the device knows of each user, by user id; older entries stand under the user's name in the service's database. */
export const UserLocalStorage = {
  getItemForUserIdElseDatabaseUserName(userId: string, databaseUserName: string, suffix: Suffix): string | null {
    const item = userId ? localItem(`${userId}:${suffix}`).read() : null;
    return item || this.getItemCaseInsensitive(`${databaseUserName}:${suffix}`);
  },
  getItemCaseInsensitive(key: string): string | null {
    const [stored] = sameKeys(key);
    return stored === undefined ? null : localItem(stored).read();
  },
  setItemForUserIdAndCleanDatabaseUserName(userId: string, databaseUserName: string, suffix: Suffix, value: string) {
    const [key, older] = [`${userId}:${suffix}`, `${databaseUserName}:${suffix}`];
    localItem(key).write(value);
    if (key.toLowerCase() !== older.toLowerCase()) this.cleanLocalStorageKey(older);
    copySignIns();
  },
  cleanLocalStorageKey(key: string) {
    for (const stored of sameKeys(key)) {
      localItem(stored).remove();
      Logger.info(`Removed key [${stored}] from localStorage`);
    }
  },
};
