/*
 * Files a server text under the running client version in a stored map. Both changing methods read
 * the map, alter it and write it back whole.
 */
import {localMap} from './localItem';
import {Logger} from './logger';
import {getClientVersion} from './version';

const KEY = 'endOfSupportMap';
const KEPT = 4;
const stored = localMap<string>(KEY);

/** What the server says about the end of support of each client version that ran on this device. */
export const EndOfSupportStore = {
  getEosMessageForVersion: () => stored.read().get(getClientVersion()),
  crudEndOfSupportForVersion(text: string) {
    const version = getClientVersion();
    const notices = stored.read().set(version, text);
    // With five keys `slice(0, -4)` gives the first alone, with four or fewer nothing. Keys come
    // in insertion order, so a version set again keeps its place.
    for (const oldest of [...notices.keys()].slice(0, -KEPT)) {
      notices.delete(oldest);
      Logger.info(`Removed key: ${oldest} from ${KEY}`);
    }
    stored.write(notices);
    Logger.info(`EOS message: '${text}' set for version: ${version}`);
  },
  removeEndOfSupportForVersion() {
    const version = getClientVersion();
    const notices = stored.read();
    if (!notices.delete(version)) return;
    stored.write(notices);
    Logger.info(`Removed version: ${version} from ${KEY}`);
  },
};
