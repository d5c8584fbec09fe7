/*
 * Backs IndexedDB and `localStorage` with memory, and wipes both after each test.
 */
import 'fake-indexeddb/auto';
import {afterEach, vi} from 'vitest';
import {deleteDatabases} from '../src/platform/database';
import {turnsEnded} from '../src/platform/reportLock';
import {forgetUnsaved} from '../src/report/engine/saves';

const items = new Map<string, string>();
const storage: Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'clear' | 'key' | 'length'> = {
  // A missing key must read as null, as in a browser; a stored empty string stays one.
  getItem: key => items.get(key) ?? null,
  setItem: (key, value) => void items.set(key, String(value)),
  removeItem: key => void items.delete(key),
  clear: () => items.clear(),
  key: n => [...items.keys()][n] ?? null,
  get length() {
    return items.size;
  },
};
vi.stubGlobal('localStorage', storage);
// A test that needs a server says so.
vi.stubGlobal('navigator', {onLine: false, language: 'en-US'});

/** Each test starts on an empty device. */
afterEach(async () => {
  // Awaited first, so the databases are not deleted until this wait has ended.
  await turnsEnded(1000);
  forgetUnsaved();
  await deleteDatabases();
  items.clear();
});
