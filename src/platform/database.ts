interface Sort {
  readonly orderBy: string;
  readonly asc: boolean;
}
type Row = Record<string, unknown>;
/** Given in place of a changed record. */
export const REMOVE = Symbol('remove');
type Schema = readonly ((database: IDBDatabase) => void)[];

/** Rows written before the page may answer. */
const SLICE = 100;

const resultOf = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((done, failed) => {
    request.onsuccess = () => done(request.result);
    request.onerror = () => failed(request.error);
  });
/** Only then is it stored. */
const endOf = (transaction: IDBTransaction): Promise<void> =>
  new Promise((done, failed) => {
    transaction.oncomplete = () => done();
    transaction.onabort = () => failed(transaction.error ?? new DOMException('The transaction was aborted', 'AbortError'));
  });

/** The document through which the databases are reached. */
let reach: {readonly indexedDB: IDBFactory} = globalThis;
let frame: HTMLIFrameElement | undefined;
/** When the last one was made, until it has led to a database. */
let madeAt = 0;
/** One that has led nowhere isn't replaced before: each key that is typed would make another. */
const PAUSE = 60_000;
/**
 * iOS may end what stores for a page that lies in the background. That page never reaches its databases again
 * ("Refresh the page to try again") and would lose all that is typed from then on; a new document within it does.
 */
function reachAnew() {
  if (madeAt) frame?.remove();
  madeAt = Date.now();
  frame = Object.assign(document.createElement('iframe'), {hidden: true});
  document.body.append(frame);
  reach = frame.contentWindow as unknown as typeof globalThis;
}
async function openDatabase(name: string, schema: Schema): Promise<IDBDatabase> {
  const attempt = () => {
    const request = reach.indexedDB.open(name, schema.length);
    request.onupgradeneeded = ({oldVersion}) => {
      for (const step of schema.slice(oldVersion)) step(request.result);
    };
    return resultOf(request);
  };
  const tried = reach;
  const database = await attempt().catch(error => {
    if (error?.name !== 'UnknownError') throw error;
    // Another database may have led to a new document meanwhile.
    if (reach === tried && Date.now() - madeAt > PAUSE) reachAnew();
    if (reach === tried) throw error;
    return attempt();
  });
  madeAt = 0;
  return database;
}

/** One connection for each database, shared by all that use it. One that stands is no promise: a save needn't wait a turn for it, in which the page would redraw first. */
const connections = new Map<string, IDBDatabase | Promise<IDBDatabase>>();
function connect(name: string, schema: Schema): IDBDatabase | Promise<IDBDatabase> {
  const known = connections.get(name);
  if (known) return known;
  const stands = (database: IDBDatabase) => {
    const forget = () => {
      if (connections.get(name) === database) connections.delete(name);
    };
    database.onclose = forget;
    // A newer version in another tab must be able to upgrade the database.
    database.onversionchange = () => {
      forget();
      database.close();
    };
    connections.set(name, database);
    return database;
  };
  const failed = (error: unknown) => {
    connections.delete(name);
    throw error;
  };
  const opening = openDatabase(name, schema).then(stands, failed);
  connections.set(name, opening);
  return opening;
}
/** For tests: each starts on an empty device. */
export const deleteDatabases = async () => {
  for (const [name, connection] of connections) {
    (await connection).close();
    await resultOf(indexedDB.deleteDatabase(name));
  }
  connections.clear();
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

  getAll = <T>(table: string): Promise<T[]> => this.read(table, store => store.getAll());
  get = <T>(key: IDBValidKey, table: string): Promise<T | undefined> => this.read(table, store => store.get(key));
  getWhereAttributeEquals = async <T>(attribute: string, value: IDBValidKey, table: string, sort?: Sort): Promise<T[]> =>
    sorted(await this.read(table, store => store.index(attribute).getAll(value)), sort);
  getWhereAttributeStartsWith = async <T>(attribute: string, prefix: string, table: string, sort?: Sort): Promise<T[]> =>
    sorted(await this.read(table, store => store.index(attribute).getAll(IDBKeyRange.bound(prefix, `${prefix}\uffff`))), sort);
  save = (record: object, table: string) => this.write(table, store => store.put(record));
  add = (record: object, table: string) => this.write(table, store => store.add(record));
  addAll = (records: readonly object[], table: string) => this.writeAll(records, table, 'add');
  updateAll = (records: readonly object[], table: string) => this.writeAll(records, table, 'put');
  /** The tables take the key from the record itself. */
  addWithKey = (record: object, table: string, _key: IDBValidKey) => this.add(record, table);
  createOrUpdate = (_key: IDBValidKey, record: object, table: string) => this.save(record, table);
  remove = (key: IDBValidKey, table: string) => this.write(table, store => store.delete(key));
  getCount = (table: string) => this.read(table, store => store.count());
  update = (key: IDBValidKey, changes: object, table: string) => this.change<object>(key, table, record => ({...record, ...changes}));

  /** Reads, changes and writes in one transaction, so that nothing written elsewhere meanwhile is lost. False when there is no such record. */
  change<T>(key: IDBValidKey, table: string, change: (record: T) => T | typeof REMOVE): Promise<boolean> {
    return this.perform(table, 'readwrite', async store => {
      const record: T | undefined = await resultOf(store.get(key));
      const changed = record && change(record);
      if (changed === record) return record !== undefined;
      const request: IDBRequest = changed === REMOVE ? store.delete(key) : store.put(changed);
      await resultOf(request);
      return true;
    });
  }
  private read = <T>(table: string, ask: (store: IDBObjectStore) => IDBRequest<T>) =>
    this.perform(table, 'readonly', store => resultOf(ask(store)));
  private write = <T>(table: string, ask: (store: IDBObjectStore) => IDBRequest<T>) =>
    this.perform(table, 'readwrite', store => resultOf(ask(store)));
  /** Long lists go in slices, between which the page can answer, and can be fetched again. Gives the last key. */
  private writeAll(records: readonly object[], table: string, how: 'add' | 'put'): Promise<IDBValidKey | undefined> {
    const write = async (store: IDBObjectStore) => {
      let last: IDBValidKey | undefined;
      for (let start = 0; start < records.length; start += SLICE) {
        // A promise for each row would take as long as the writing.
        const requests = records.slice(start, start + SLICE).map(record => store[how](record));
        last = await resultOf(requests.at(-1) as IDBRequest<IDBValidKey>);
      }
      return last;
    };
    return this.perform(table, 'readwrite', write, 'relaxed');
  }
  /** One transaction: all that `work` asks for is stored, or nothing. */
  private async perform<T>(
    table: string,
    mode: 'readonly' | 'readwrite',
    work: (store: IDBObjectStore) => Promise<T>,
    durability: IDBTransactionDurability = 'strict',
  ): Promise<T> {
    const begin = (database: IDBDatabase) => database.transaction(table, mode, {durability});
    const connection = connect(this.name, this.schema);
    let transaction: IDBTransaction;
    try {
      transaction = begin(connection instanceof Promise ? await connection : connection);
    } catch (error) {
      if ((error as Error).name !== 'InvalidStateError') throw error;
      // The system has closed it, and says so later. Nothing is written yet.
      connections.delete(this.name);
      transaction = begin(await connect(this.name, this.schema));
    }
    const working = work(transaction.objectStore(table));
    if (mode === 'readonly') return working;
    try {
      const [result] = await Promise.all([working, endOf(transaction)]);
      return result;
    } catch (error) {
      // Of many requests the last one knows only that the others failed.
      throw transaction.error ?? error;
    }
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
