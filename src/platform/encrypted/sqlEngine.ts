export type SqlValue = string | number;
/** Runs one statement with its values and gives the rows that it found. */
export type RunSql = <Row>(sql: string, ...values: readonly SqlValue[]) => Promise<readonly Row[]>;

export interface SqlDatabase {
  readonly run: RunSql;
  /** All of it is stored or nothing, and nothing else runs in between. `work` is tried once more when nobody knows what became of it. */
  readonly transaction: <T>(work: (run: RunSql) => Promise<T>) => Promise<T>;
}
/** Encrypted SQL databases on this device. */
export interface SqlEngine {
  readonly exists: (name: string) => Promise<boolean>;
  /** Creates the database when there is none; fails with another key than it was created with. */
  readonly open: (name: string, key: string) => Promise<SqlDatabase>;
}
