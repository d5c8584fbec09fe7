/*
 * Keeps a service's reports as rows of an encrypted SQLite database, each with its content as one
 * text. The first query finds the newest database of the service, gets its key from the vault,
 * opens it and creates the table; later queries share that opening. Changes that read before they
 * write run in one transaction, whose work the engine may run a second time.
 */
import {REMOVE} from '../database';
import type {Device} from '../device';
import {Logger} from '../logger';
import type {PcrStorageRecord, ReportDatabase} from '../pcrStore';
import {KeyVaultService, type Vault} from './keyVault';
import type {RunSql, SqlDatabase, SqlEngine, SqlValue} from './sqlEngine';

interface Row {
  readonly id: number;
  readonly createdBy: string;
  readonly createDateTime: number;
  readonly data: string;
}
/**
 * The table holds the id as a number: "42" is stored as 42 and comes back as "42", but "042" would
 * come back as "42", too.
 */
const recordOf = ({id, ...row}: Row): PcrStorageRecord => ({...row, pcrId: String(id)});

const TABLE = 'PCRDocs';
const CREATE = [
  `CREATE TABLE IF NOT EXISTS ${TABLE} (id INTEGER PRIMARY KEY, createdBy TEXT, createDateTime INTEGER, data TEXT)`,
  `CREATE INDEX IF NOT EXISTS PCRDocs_idx ON ${TABLE} (createdBy, createDateTime)`,
];
/**
 * The index on both columns serves the filter and the order at once.
 */
const BY_USER = `SELECT * FROM ${TABLE} WHERE createdBy = ? ORDER BY createDateTime DESC`;
const GET = `SELECT * FROM ${TABLE} WHERE id = ?`;
const ADD = `INSERT INTO ${TABLE} (id, createdBy, createDateTime, data) VALUES (?, ?, ?, ?)`;
const UPDATE = `UPDATE ${TABLE} SET data = ? WHERE id = ?`;
/**
 * Has to begin with `DELETE`: by that word the worker knows to free its reserve, without which a
 * full device might not delete.
 */
const DELETE = `DELETE FROM ${TABLE} WHERE id = ?`;

/** The statement alone: its values are the patient's. */
async function logged(run: RunSql, sql: string, ...values: SqlValue[]) {
  await run(sql, ...values);
  // Within a transaction this comes before the commit, so the line doesn't prove that anything is
  // stored.
  Logger.info(`Successfully ran SQL: [${sql}]`);
}

/** A service's reports in the encrypted database of a phone or tablet, which is named by the service's id; further ones by its number, too. */
class PcrDocsDatabase implements ReportDatabase {
  private opening: Promise<SqlDatabase> | undefined;
  constructor(
    private readonly serviceId: string,
    private readonly engine: SqlEngine,
    private readonly keys: KeyVaultService,
    private readonly lost: () => void,
  ) {}
  /** What is asked while it opens fails with the opening; what is asked later tries again. */
  private ready(): Promise<SqlDatabase> {
    this.opening ??= this.open().catch(error => {
      this.opening = undefined;
      Logger.errorObj(`SecureStorageService: Error creating a DB Handle to database: ${this.serviceId}`, error);
      throw error;
    });
    return this.opening;
  }
  /** The newest database. One whose key is lost stays as it is, and the next is begun beside it. */
  private async find(number = 1): Promise<{readonly name: string; readonly key: string}> {
    const {serviceId, engine, keys} = this;
    const nameOf = (number: number) => (number === 1 ? serviceId : `${serviceId}-${number}`);
    // Numbers may have no gap, as the search ends at the first missing name. With "a" and "a-2"
    // there, it goes on to 2, misses "a-3" and takes "a-2". If the key of that is lost, "a-3" gets
    // a new key, and once created it is what later searches find, so `lost` isn't called for "a-2"
    // again.
    if (await engine.exists(nameOf(number + 1))) return this.find(number + 1);
    const name = nameOf(number);
    Logger.info(`SecureStorageService: Attempting to open database: ${name}`);
    const key = await keys.get(name, () => engine.exists(name));
    if (key) return {name, key};
    this.lost();
    return this.find(number + 1);
  }
  private async open(): Promise<SqlDatabase> {
    const {engine} = this;
    const {name, key} = await this.find();
    Logger.info(`SecureStorageService: Got the key of database: ${name}`);
    const database = await engine.open(name, key);
    Logger.info(`SecureStorageService: Successfully created a DB Handle to database: ${name}`);
    // Runs at each opening and changes nothing where both exist already.
    await database.transaction(async run => {
      for (const sql of CREATE) await logged(run, sql);
    });
    return database;
  }

  async perUser(userId: string): Promise<readonly PcrStorageRecord[]> {
    // `run` is taken off its object, so an engine's functions can't rely on `this`.
    const {run} = await this.ready();
    return (await run<Row>(BY_USER, userId)).map(recordOf);
  }
  async get(pcrId: string): Promise<PcrStorageRecord | undefined> {
    const {run} = await this.ready();
    const [row] = await run<Row>(GET, Number(pcrId));
    return row && recordOf(row);
  }
  async add({pcrId, createdBy, createDateTime, data}: PcrStorageRecord): Promise<void> {
    const {transaction} = await this.ready();
    // Counted outside the work, to outlast its first run. That one sees 0 and inserts at once, so
    // an id already taken fails on the primary key. A second run sees 1 and looks for the row
    // first.
    let tries = 0;
    await transaction(async run => {
      // What is tried once more may have been stored already.
      if (tries++ && (await run(GET, Number(pcrId))).length) return;
      await logged(run, ADD, Number(pcrId), createdBy, createDateTime, data);
    });
  }
  async remove(pcrId: string): Promise<void> {
    const {run} = await this.ready();
    await logged(run, DELETE, Number(pcrId));
  }
  async change(pcrId: string, change: (record: PcrStorageRecord) => PcrStorageRecord | typeof REMOVE): Promise<boolean> {
    const {transaction} = await this.ready();
    return transaction(async run => {
      const [row] = await run<Row>(GET, Number(pcrId));
      if (!row) return false;
      const record = recordOf(row);
      // May be called twice for one change, so it should do nothing but compute.
      const changed = change(record);
      if (changed === REMOVE) await logged(run, DELETE, row.id);
      else if (changed !== record) await run(UPDATE, changed.data, row.id);
      return true;
    });
  }
}

/** Opens each service's database with its key from the vault. */
export function encryptedReports(engine: SqlEngine, vault: Vault): Device['openReports'] {
  // Shared by all services, so the vault is opened once.
  const keys = new KeyVaultService(vault);
  return (serviceId, lost) => new PcrDocsDatabase(serviceId, engine, keys, lost);
}
