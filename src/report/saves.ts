import {showAlert} from '../platform/failures';
import {Logger} from '../platform/logger';
import {getByPath, type Path, withByPath} from '../platform/paths';
import {type PcrDocument, PcrStore} from '../platform/pcrStore';
import type {Creator} from '../platform/slice';
import {type Job, type Watcher, watcher} from '../platform/store';
import type {State} from '../state';
import {openReportId} from './home';

type Write = (report: PcrDocument, at: State) => PcrDocument;

/** Saves that failed, each under what it writes, until the same is written by a newer one or tried again. */
const failed = new Map<
  string,
  {readonly pcrId: string; readonly write: Write; readonly at: State; readonly retry: () => Promise<unknown>}
>();

/** Reports that could not be created: what was typed for one has nowhere to go, and the crew has been told. */
const uncreated = new Set<string>();
export const giveUpSaves = (pcrId: string) => void uncreated.add(pcrId);

/**
 * Writes a change into the report that was open when the action was heard and gives the report as written.
 * A failure is told once, not at every key press; what was typed stays on the screen.
 */
export async function changeReport(
  {at, put}: Pick<Job, 'at' | 'put'>,
  name: string,
  write: Write,
  entry = '',
  /** Said each time, of a change that no screen holds. */
  lost?: string,
): Promise<PcrDocument | undefined> {
  const pcrId = openReportId(at);
  if (!pcrId || uncreated.has(pcrId)) return undefined;
  const key = `${pcrId} ${name} ${entry}`;
  const save = async () => {
    let written: PcrDocument | undefined;
    await new PcrStore(at.user.serviceId).changePCR(pcrId, report => {
      written = write(report, at);
      return written;
    });
    if (!written) Logger.info(`${name}: PCR ${pcrId} is no longer on this device`);
    failed.delete(key);
    return written;
  };
  try {
    return await save();
  } catch (error) {
    if (lost || !failed.size)
      put(
        showAlert({
          header: 'Not saved',
          subHeader: '',
          message:
            lost ??
            'The last changes could not be stored on this device. They stay on the screen. Please free some storage and change a field again.',
          buttons: [{text: 'Ok'}],
        }),
      );
    failed.set(key, {pcrId, write, at, retry: save});
    throw error;
  }
}

/** A section's save: a row of the watcher table. `entry` names the list entry that it writes, when it writes one. */
export const saving = (row: {
  readonly name: string;
  readonly on: readonly Creator[];
  readonly write: Write;
  readonly entry?: (at: State) => string;
  /** Hears of every write, also of one that ends when the report is closed already. */
  readonly stored?: (at: State) => void;
  /** Hears of the report as written, while it is still the open one. */
  readonly after?: (written: PcrDocument, job: Job) => void;
}): Watcher =>
  watcher({
    name: row.name,
    on: row.on,
    lock: true,
    writes: at => `${openReportId(at)} ${row.name} ${row.entry?.(at) ?? ''}`,
    run: async job => {
      const written = await changeReport(job, row.name, row.write, row.entry?.(job.at));
      if (written) row.stored?.(job.at);
      if (written && openReportId(job.state()) === written.pcrId) row.after?.(written, job);
    },
  });

/**
 * The save of a section that the report holds as its slice does. What was not changed here since the last save, or since
 * the report was opened, stays as it is stored: another tab may have changed it.
 */
export function savingSection<S extends object>(row: {
  readonly name: string;
  readonly on: readonly Creator[];
  readonly place: Path;
  readonly initial: S;
  readonly section: (at: State) => S;
  /** What else in the report follows from the section. */
  readonly also?: (report: PcrDocument, section: S) => PcrDocument;
  readonly after?: (written: PcrDocument, job: Job) => void;
}): Watcher {
  const {name, on, place, initial, section, also = report => report, after} = row;
  const saved = new WeakMap<object, S>();
  const write: Write = (report, at) => {
    const opened = at.home.pcr ?? {};
    const before = saved.get(opened) ?? {...initial, ...(getByPath(opened, place) as Partial<S> | null)};
    const mine = section(at);
    const changed = Object.entries(mine).filter(([field, value]) => value !== before[field as keyof S]);
    const merged = {...mine, ...(getByPath(report, place) as S | null), ...Object.fromEntries(changed)};
    return also(withByPath(report, place, merged), merged);
  };
  const stored = (at: State) => {
    if (at.home.pcr) saved.set(at.home.pcr, section(at));
  };
  return saving({name, on, write, stored, after});
}

/** Tries a report's failed saves once more; true when nothing is left unsaved. */
export async function retryFailedSaves(pcrId: string): Promise<boolean> {
  for (const save of [...failed.values()])
    if (save.pcrId === pcrId) await save.retry().catch(error => Logger.errorObj('Saving failed again', error));
  return ![...failed.values()].some(save => save.pcrId === pcrId);
}
/** A stored report with what could not be written into it. */
export const withFailedSaves = (report: PcrDocument): PcrDocument =>
  [...failed.values()].filter(({pcrId}) => pcrId === report.pcrId).reduce((changed, {write, at}) => write(changed, at), report);
export const forgetFailedSaves = (pcrId: string) => {
  for (const [key, save] of failed) if (save.pcrId === pcrId) failed.delete(key);
};
