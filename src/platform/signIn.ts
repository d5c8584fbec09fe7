/*
 * Stands at the sign-in and service choice with fixed answers: the functions read neither their
 * arguments nor the state, the asynchronous ones resolve to undefined without waiting for
 * anything, and the two that answer yes or no say false.
 */
import type {State} from '../state';
import type {App} from './store';
import type {ServiceListEntry} from './user';

export async function signIn(_app: App, _username: string, _password: string): Promise<'/serviceSelection' | '/crew' | undefined> {
  return undefined;
}
export async function userTypeHint(
  _username: string,
): Promise<{readonly text: string; readonly danger: boolean; readonly allowed: boolean} | undefined> {
  return undefined;
}
export async function chooseService(_app: App, _service: ServiceListEntry): Promise<void> {}
export const continueToCrew = (_app: App): boolean => false;
export function leaveServiceSelection(_app: App): void {}
export async function signOut(_app: App): Promise<void> {}
export const secureRoutesOpen = (_state: State): boolean => false;
