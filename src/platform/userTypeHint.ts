/*
 * Turns a user name into a short hint for the login form: the server is asked for the type of the
 * account, and the answer is mapped to a text, a danger flag and whether signing in is allowed.
 */
import {text} from '../resources/text';
import {api, HttpStatus} from './api';
import {device} from './device';
import {Logger} from './logger';

interface UserTypeHint {
  readonly text: string;
  readonly danger: boolean;
  /** The account may sign in. */
  readonly allowed: boolean;
}
const hint = (shown: string, danger = false, allowed = true): UserTypeHint => ({text: shown, danger, allowed});
const hintOf = (userType: string): UserTypeHint => {
  switch (userType) {
    case 'sso':
      return hint(text('login.loginForm.viaNelvOnlineSSO'));
    case 'sso_inactive':
      return hint(text('login.loginForm.ssoInactiveMessage'), true, false);
    case 'oracle':
      return hint(text('login.loginForm.viaNelvMorvixWeb'));
    // An unknown type is shown as the server sent it, marked as danger but still allowed, because
    // the third argument of hint defaults to true.
    default:
      return hint(userType, true);
  }
};
/** What kind of account the name belongs to; none when nobody can tell. */
export async function userTypeHint(username: string): Promise<UserTypeHint | undefined> {
  // Stands before the check for an empty name, so offline even an empty name gets this hint and no
  // request is sent.
  if (!device.online()) return hint(text('login.loginForm.viaNelvOffline'));
  if (!username) return undefined;
  const {status, data} = await api.doGetUserType({username});
  if (status !== HttpStatus.SUCCESS_200 || !data?.userType) return undefined;
  Logger.log(`GetUserType success for user: ${username} - userType: ${data.userType}`);
  return hintOf(data.userType);
}
