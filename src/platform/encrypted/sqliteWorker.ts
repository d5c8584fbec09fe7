import init from '@evolu/sqlite-wasm';
import {DEVICE_FULL} from '../deviceFull';
import type {SqlValue} from './sqlEngine';

/** What the page asks for. */
export type Call =
  | {readonly do: 'exists'; readonly name: string}
  | {readonly do: 'open'; readonly name: string; readonly key: string}
  | {readonly do: 'run'; readonly name: string; readonly sql: string; readonly values: readonly SqlValue[]};

type Sqlite = Awaited<ReturnType<typeof init>>;

/** What the files met during the last call: SQLite itself tells only that one of them failed. */
let failure: unknown;
const config = {
  error: (...told: readonly unknown[]) => {
    failure = told.at(-1);
    console.error(...told);
  },
};
Object.assign(globalThis, {sqlite3ApiConfig: config});
const isNamed = (error: unknown, name: string) => error instanceof Error && error.name === name;
/** iOS closes the files of an application that lies in the background. Only a new worker gets them back. */
const isCutOff = () => isNamed(failure, 'InvalidStateError');
/** The pool's word for a file that took only a part. */
const isFull = () => isNamed(failure, DEVICE_FULL) || String(failure).includes('Unknown write() failure');

const {getFileHandle, removeEntry} = FileSystemDirectoryHandle.prototype;
/** Before it opens anything, the pool tries the file system out on a new file. A full device makes none, and its reports must open all the same. */
const isTrial = (name: string) => name.startsWith('.opfs-sahpool-sync-check-');
const trial = {createSyncAccessHandle: async () => ({close: () => {}})};
FileSystemDirectoryHandle.prototype.getFileHandle = function (name, options) {
  const handle = getFileHandle.call(this, name, options);
  return isTrial(name) ? handle.catch(() => trial as never) : handle;
};
/** Where the pool can't open one of its files it would clear its folder, and with it every report. */
FileSystemDirectoryHandle.prototype.removeEntry = function (name, options) {
  if (options?.recursive) return Promise.reject(new Error('Reports are never cleared'));
  const removed = removeEntry.call(this, name, options);
  return isTrial(name) ? removed.catch(() => {}) : removed;
};

/** The page before this one may still be ending, with its hands on the files. */
const openPool = (sqlite: Sqlite, tries = 10): ReturnType<Sqlite['installOpfsSAHPoolVfs']> =>
  sqlite.installOpfsSAHPoolVfs({forceReinitIfPreviouslyFailed: true} as object).catch(async error => {
    if (tries < 2 || error?.name !== 'NoModificationAllowedError') throw error;
    await new Promise(done => setTimeout(done, 300));
    return openPool(sqlite, tries - 1);
  });
interface OpenFile {
  getSize(): number;
  truncate(size: number): void;
  write(bytes: Uint8Array, options: {readonly at: number}): number;
}
/** Room that only deletions use: each writes a little, and a full device must be able to let go of its reports. */
const RESERVE = 1 << 20;
const PART = new Uint8Array(1 << 16);
async function openReserve(): Promise<OpenFile | undefined> {
  try {
    const file = await (await navigator.storage.getDirectory()).getFileHandle('reserve', {create: true});
    return await (file as unknown as {createSyncAccessHandle(): Promise<OpenFile>}).createSyncAccessHandle();
  } catch {
    return undefined;
  }
}
/** What fails here must fail no deletion: its own file tells whether that is possible. */
function resizeReserve(reserve: OpenFile | undefined, wanted: number) {
  try {
    if (!wanted) reserve?.truncate(0);
    for (let at = reserve?.getSize() ?? wanted; at < wanted; at += PART.length) reserve?.write(PART, {at});
  } catch {
    // No more room is left, or iOS has closed the file.
  }
}

const started = (async () => {
  const sqlite = await init();
  const pool = await openPool(sqlite);
  const reserve = await openReserve();
  resizeReserve(reserve, RESERVE);
  return {sqlite, pool, reserve};
})();
// The page then tries again with a new worker: this one may hold some of the files.
started.catch(reportError);
type Database = InstanceType<Sqlite['oo1']['DB']>;
const databases = new Map<string, {readonly database: Database; readonly key: string}>();
/** From the deletion to the end of its transaction. */
let isDeleting = false;
/** The library's types lack it. */
const hasEnded = ({capi}: Sqlite, database: Database) =>
  (capi as unknown as {sqlite3_get_autocommit(database: Database): number}).sqlite3_get_autocommit(database) !== 0;
/** Gives the room of the log back. What it holds is stored, whether that succeeds or not. */
function emptyLog(database: Database) {
  try {
    database.exec('PRAGMA wal_checkpoint(TRUNCATE)');
  } catch {
    // Later writes try again.
  }
}
const fileOf = (name: string) => `/${encodeURIComponent(name)}`;

async function answer(call: Call): Promise<unknown> {
  const {sqlite, pool, reserve} = await started;
  const {name} = call;
  failure = undefined;
  if (call.do === 'exists') return pool.getFileNames().includes(fileOf(name));
  const open = databases.get(name);
  if (call.do === 'run') {
    // Else a write into it would pass for done.
    if (!open) throw new Error(`The database ${name} is not open`);
    const {database} = open;
    isDeleting ||= call.sql.startsWith('DELETE');
    if (isDeleting) resizeReserve(reserve, 0);
    const rows = database.exec({sql: call.sql, bind: call.values, rowMode: 'object', returnValue: 'resultRows'});
    if (isDeleting && hasEnded(sqlite, database)) {
      isDeleting = false;
      // First: where the log can't be emptied, it would take the rest of this room.
      resizeReserve(reserve, RESERVE);
      emptyLog(database);
    }
    return rows;
  }
  // To close it on a full device may fail.
  if (open?.key === call.key) return;
  open?.database.close();
  databases.delete(name);
  // Each database has a journal beside it. A full device makes no new files, and what it holds needs none.
  await pool.reserveMinimumCapacity(pool.getFileCount() + 4).catch(() => {});
  const database = new sqlite.oo1.DB(`file:${encodeURIComponent(fileOf(name))}?vfs=multipleciphers-${pool.vfsName}`);
  try {
    database.exec(
      `PRAGMA cipher = 'sqlcipher'; PRAGMA legacy = 4; PRAGMA key = '${call.key.replaceAll("'", "''")}'; PRAGMA locking_mode = EXCLUSIVE`,
    );
    // Fails with a wrong key.
    database.selectValue('SELECT count(*) FROM sqlite_master');
    // The pool never lets SQLite roll a journal back after the application was ended in the middle of a write; a log it replays.
    // Each change is on the disk before it counts as stored. After a photo the log gives its room back.
    database.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA journal_size_limit = 1000000');
    // Else a deletion writes zeros over all that it frees. That is encrypted, and a full device has no room to do so.
    database.exec('PRAGMA secure_delete = FAST');
  } catch (error) {
    database.close();
    throw error;
  }
  databases.set(name, {database, key: call.key});
}

addEventListener('message', ({data: {id, call}}: MessageEvent<{id: number; call: Call}>) => {
  answer(call).then(
    result => postMessage({id, result}),
    error => {
      if (isCutOff()) reportError(error);
      else postMessage({id, error: `${isFull() ? `${DEVICE_FULL}: ` : ''}${error?.message ?? error}`});
    },
  );
});
