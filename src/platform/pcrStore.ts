import {REMOVE} from './database';
import {device} from './device';
import {Logger} from './logger';
import {randomKey} from './randomKey';

/** What every report has; each section adds its own key. */
export interface PcrDocument {
  readonly pcrId: string;
  readonly createdBy: string;
  readonly createDateTime: string;
  readonly [section: string]: unknown;
}
export interface PcrStorageRecord {
  readonly createdBy: string;
  readonly createDateTime: number;
  readonly pcrId: string;
  readonly data: string;
  /** Changes when a tab takes the report from another that stands still: who has opened it before can't write it any more. */
  readonly taken?: string;
}

/** Where a service's reports lie on this device. */
export interface ReportDatabase {
  /** A user's reports, newest first. */
  perUser(userId: string): Promise<readonly PcrStorageRecord[]>;
  get(pcrId: string): Promise<PcrStorageRecord | undefined>;
  add(record: PcrStorageRecord): Promise<unknown>;
  /** Reads, changes and writes in one transaction; false when the report isn't stored. */
  change(pcrId: string, change: (record: PcrStorageRecord) => PcrStorageRecord | typeof REMOVE): Promise<boolean>;
  remove(pcrId: string): Promise<unknown>;
}

/** The one open report database; another service's takes its place. */
let current: {readonly serviceId: string; readonly database: ReportDatabase} | undefined;
function databaseOf(serviceId: string): ReportDatabase {
  if (current?.serviceId !== serviceId) current = {serviceId, database: device.openReports(serviceId, () => PcrStore.lost())};
  return current.database;
}

/** The reports that this tab has opened, each as it was taken last by then. */
const opened = new Map<string, string | undefined>();
const isOurs = ({pcrId, taken}: PcrStorageRecord) => opened.get(pcrId) === taken;

const stored = (report: PcrDocument): PcrStorageRecord => ({
  createdBy: report.createdBy,
  createDateTime: new Date(report.createDateTime).getTime(),
  pcrId: report.pcrId,
  data: JSON.stringify(report),
});

function reportOf({pcrId, data}: PcrStorageRecord): PcrDocument {
  try {
    return JSON.parse(data);
  } catch {
    // The parser's message would quote the patient.
    throw new Error(`PCR: ${pcrId} can't be read`);
  }
}

/** The only way to read and write reports: one service's, each whole. */
export class PcrStore {
  /** Set once by the application: starts the rules that wait for a save. */
  static saved = () => {};
  /** The same: tells the crew that the device can't read its older reports any more. */
  static lost = () => {};
  private readonly database: ReportDatabase;
  constructor(serviceId: string) {
    this.database = databaseOf(serviceId);
  }

  async getPCRDocsPerUser(userId: string): Promise<PcrDocument[]> {
    return (await this.database.perUser(userId)).flatMap(record => {
      try {
        return [reportOf(record)];
      } catch (error) {
        // The others must stay reachable, and support may still save what can't be read here.
        Logger.errorObj('Listing the reports', error);
        return [];
      }
    });
  }
  async getPCR(pcrId: string): Promise<PcrDocument | undefined> {
    const record = await this.database.get(pcrId);
    return record && reportOf(record);
  }
  createPcrDoc(report: PcrDocument) {
    opened.delete(report.pcrId);
    return this.database.add(stored(report));
  }
  deletePcrDoc = (pcrId: string) => this.database.remove(pcrId);
  savePCR = (report: PcrDocument) => this.changePCR(report.pcrId, () => report);

  /** Removes a report in one step with a look at it; false when it isn't stored or is still wanted. */
  async removePCR(pcrId: string, isDone: (report: PcrDocument) => boolean): Promise<boolean> {
    let removed = false;
    await this.database.change(pcrId, record => {
      removed = isOurs(record) && isDone(reportOf(record));
      return removed ? REMOVE : record;
    });
    return removed;
  }
  /** Changes a report in one step. One that isn't stored (any more), or that another tab has taken, is never written: false. */
  async changePCR(pcrId: string, change: (report: PcrDocument) => PcrDocument): Promise<boolean> {
    let isChanged = false;
    await this.database.change(pcrId, record => {
      isChanged = isOurs(record);
      if (!isChanged) return record;
      const report = reportOf(record);
      const changed = change(report);
      return changed === report ? record : {...record, data: JSON.stringify(changed)};
    });
    if (isChanged) PcrStore.saved();
    return isChanged;
  }
  /** For the tab that has the report: from now on it can write it. */
  async openPCR(pcrId: string): Promise<PcrDocument | undefined> {
    const record = await this.database.get(pcrId);
    opened.set(pcrId, record?.taken);
    return record && reportOf(record);
  }
  /** Until another tab opens the report, none can write it. */
  takePCR = (pcrId: string) => this.database.change(pcrId, record => ({...record, taken: String(randomKey())}));
}
