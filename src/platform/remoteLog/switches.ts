import {localItem} from '../localItem';

export const TOGGLE_KEYS = {enable: 'nRemoteLog.enable', disable: 'nRemoteLog.disable'} as const;

const isStored = (key: string) => {
  try {
    return localItem(key).read() !== null;
  } catch {
    return false;
  }
};
const isGiven = (key: string) => location.href.includes(key) || navigator.userAgent.includes(key) || isStored(key);

/** On, but for what is switched off; on a developer's own machine off, but for what is switched on. */
export const isSwitchedOn = (): boolean =>
  !isGiven(TOGGLE_KEYS.disable) && (!['localhost', '127.0.0.1'].includes(location.hostname.toLowerCase()) || isGiven(TOGGLE_KEYS.enable));
