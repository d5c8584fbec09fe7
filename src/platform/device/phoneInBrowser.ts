import {encryptedReports} from '../encrypted/pcrDocsDatabase';
import {sqlite} from '../encrypted/sqlite';
import {localMap} from '../localItem';
import type {Device} from '.';
import {device as browser} from './browser';

const keys = localMap<string>('vaultForTests');

/** For development and tests: a phone's application in a browser, with encrypted reports but a vault that hides nothing. */
export const device: Device = {
  ...browser,
  platform: 'android',
  isNative: true,
  openReports: encryptedReports(sqlite(), {
    open: async () => {},
    get: async name => keys.read().get(name) ?? null,
    set: async (name, value) => keys.write(keys.read().set(name, value)),
  }),
  scanCode: async video => (await import('./codeScanner')).openCodeScanner(video),
  liveUpdates: async () => ({}),
};
