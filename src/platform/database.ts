import {deleteDB, type IDBPDatabase, openDB, unwrap, wrap} from 'idb';

interface Sort {
  readonly orderBy: string;
  readonly asc: boolean;
}
type Row = Record<string, unknown>;
/** Given in place of a changed record. */
export const REMOVE = Symbol('remove');
type Schema = readonly ((database: IDBPDatabase) => void)[];

/** Rows written before the page may answer. */
const SLICE = 100;

/** When a new document was tried that has led to no database yet, in milliseconds. The next one waits: each key that is typed would add another. */
let triedAt = 0;
const PAUSE = 60_000;
const CLASSES = ['IDBRequest', 'IDBDatabase', 'IDBTransaction', 'IDBObjectStore', 'IDBIndex', 'IDBCursor'] as const;
/**
 * iOS may end what stores for a page that lies in the background. That page never reaches its databases again
 * ("Refresh the page to try again") and would lose all that is typed from then on; a new document within it does.
 */
function reachAnew() {
  triedAt = Date.now();
  const frame = Object.assign(document.createElement('iframe'), {hidden: true});
  document.body.append(frame);
  const anew = frame.contentWindow as unknown as typeof globalThis;
  Object.defineProperty(globalThis, 'indexedDB', {value: anew.indexedDB, configurable: true});
  // What comes from there must pass for the page's own.
  for (const name of CLASSES) Object.setPrototypeOf(anew[name].prototype, globalThis[name].prototype);
}

/** One connection for each database, shared by all that use it. */
const open = new Map<string, Promise<IDBPDatabase>>();
/** The same once they stand: a save needn't wait a turn for them, in which the page would redraw first. */
const opened = new Map<string, IDBPDatabase>();
const connect = (name: string, schema: Schema): Promise<IDBPDatabase> => {
  const known = open.get(name);
  if (known) return known;
  const forget = () => {
    open.delete(name);
    opened.delete(name);
  };
  const attempt = () =>
    openDB(name, schema.length, {
      upgrade: (database, from) => {
        for (const step of schema.slice(from)) step(database);
      },
      // A newer version in another tab must be able to upgrade the database.
      blocking: (_now, _next, event) => {
        forget();
        (event.target as IDBDatabase).close();
      },
      terminated: forget,
    });
  const way = indexedDB;
  const opening = attempt().catch(error => {
    if (error?.name !== 'UnknownError') throw error;
    if (indexedDB === way && Date.now() - triedAt > PAUSE) reachAnew();
    return attempt();
  });
  open.set(name, opening);
  opening.then(database => {
    triedAt = 0;
    if (open.get(name) === opening) opened.set(name, database);
  }, forget);
  return opening;
};
/** For tests: each starts on an empty device. */
export const deleteDatabases = async () => {
  for (const [name, opening] of open) {
    (await opening).close();
    await deleteDB(name);
  }
  open.clear();
  opened.clear();
};

const sorted = <T>(rows: T[], sort?: Sort): T[] => {
  if (!sort) return rows;
  const by = (row: T) => (row as Row)[sort.orderBy] as number;
  return rows.sort((a, b) => (by(a) < by(b) ? -1 : by(a) > by(b) ? 1 : 0) * (sort.asc ? 1 : -1));
};

/** Access to the tables of one browser database. */
export class IndexedDbService {
  constructor(
    readonly name: string,
    private readonly schema: Schema,
  ) {}
  connection = () => connect(this.name, this.schema);

  getAll = async <T>(table: string): Promise<T[]> => (await this.connection()).getAll(table);
  get = async <T>(key: IDBValidKey, table: string): Promise<T | undefined> => (await this.connection()).get(table, key);
  getWhereAttributeEquals = async <T>(attribute: string, value: IDBValidKey, table: string, sort?: Sort): Promise<T[]> =>
    sorted(await (await this.connection()).getAllFromIndex(table, attribute, value), sort);
  getWhereAttributeStartsWith = async <T>(attribute: string, prefix: string, table: string, sort?: Sort): Promise<T[]> =>
    sorted(await (await this.connection()).getAllFromIndex(table, attribute, IDBKeyRange.bound(prefix, `${prefix}\uffff`)), sort);
  save = async (record: object, table: string) => (await this.connection()).put(table, record);
  add = async (record: object, table: string) => (await this.connection()).add(table, record);
  addAll = (records: readonly object[], table: string) => this.writeAll(records, table, 'add');
  updateAll = (records: readonly object[], table: string) => this.writeAll(records, table, 'put');
  /** The tables take the key from the record itself. */
  addWithKey = (record: object, table: string, _key: IDBValidKey) => this.add(record, table);
  createOrUpdate = (_key: IDBValidKey, record: object, table: string) => this.save(record, table);
  remove = async (key: IDBValidKey, table: string) => (await this.connection()).delete(table, key);
  getCount = async (table: string) => (await this.connection()).count(table);
  update = (key: IDBValidKey, changes: object, table: string) => this.change<object>(key, table, record => ({...record, ...changes}));

  /** Reads, changes and writes in one transaction, so that nothing written elsewhere meanwhile is lost. False when there is no such record. */
  async change<T>(key: IDBValidKey, table: string, change: (record: T) => T | typeof REMOVE): Promise<boolean> {
    const database = opened.get(this.name) ?? (await this.connection());
    const transaction = database.transaction(table, 'readwrite', {durability: 'strict'});
    try {
      const record: T | undefined = await transaction.store.get(key);
      const changed = record && change(record);
      if (changed !== record) await (changed === REMOVE ? transaction.store.delete(key) : transaction.store.put(changed));
      await transaction.done;
      return record !== undefined;
    } catch (error) {
      await transaction.done.catch(() => {});
      throw error;
    }
  }
  /** Long lists go in slices, between which the page can answer. Gives the last key. */
  private async writeAll(records: readonly object[], table: string, how: 'add' | 'put'): Promise<IDBValidKey | undefined> {
    const transaction = (await this.connection()).transaction(table, 'readwrite');
    // A promise for each row would take as long as the writing.
    const store = unwrap(transaction.store) as IDBObjectStore;
    const write = async () => {
      let last: IDBValidKey | undefined;
      for (let start = 0; start < records.length; start += SLICE) {
        const requests = records.slice(start, start + SLICE).map(record => store[how](record));
        last = await wrap(requests.at(-1) as IDBRequest<IDBValidKey>);
      }
      return last;
    };
    const [last] = await Promise.all([write(), transaction.done]);
    return last;
  }
}

/** The database of one service: its reports (in the browser) and its reference documents. */
export class ServiceDatabase extends IndexedDbService {
  readonly pcrDocs = {name: 'pcrDocs'};
  readonly clientData = {name: 'clientData'};
  constructor(serviceId: string) {
    super(`nelv_vyn_${serviceId}`, [
      database => database.createObjectStore('pcrDocs', {keyPath: 'pcrId'}).createIndex('createdBy', 'createdBy'),
      database => database.createObjectStore('clientData', {keyPath: 'id'}).createIndex('createDateTime', 'createDateTime'),
    ]);
  }
}
