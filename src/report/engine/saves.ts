import {showAlert} from '../../platform/failures';
import {Logger} from '../../platform/logger';
import {type PcrDocument, PcrStore} from '../../platform/pcrStore';
import type {Job, Watcher} from '../../platform/store';
import {alertText} from '../../resources/text';
import type {State} from '../../state';
import {openReportId} from './home';
import {noteStored} from './known';
import {showTimeline} from './showTimeline';

type Write = (report: PcrDocument) => PcrDocument;
interface Save {
  /** Pure: once it is stored, what is known of the report goes through it, too. */
  readonly write: Write;
  /** Given up when it can't be stored: whoever asked for it is told and may ask again. */
  readonly once?: boolean;
}

/** What isn't stored yet, in the order of the crew's changes, each under what it writes: a newer save of the same takes its place. */
const unsaved = new Map<string, Save & {readonly pcrId: string; readonly serviceId: string}>();
const unsavedOf = (pcrId: string) => [...unsaved].filter(([, save]) => save.pcrId === pcrId);

/** Reports that could not be created or are gone: what is typed for one has nowhere to go, and the crew has been told. */
const gone = new Set<string>();
export const giveUpSaves = (pcrId: string) => void gone.add(pcrId);
/** Another tab has uploaded or deleted the report that is open here. */
function tellGone(pcrId: string, {state, put}: Pick<Job, 'state' | 'put'>) {
  if (openReportId(state()) !== pcrId || state().submitChart.success) return;
  giveUpSaves(pcrId);
  put(showAlert(alertText('chart.goneWhileOpen')));
}

/** The report with all that isn't stored yet. A save that can't be made holds up no other. */
function withUnsaved(report: PcrDocument, saves = unsavedOf(report.pcrId)) {
  const errors = new Map<string, unknown>();
  const written = saves.reduce((changed, [key, {write}]) => {
    try {
      return write(changed);
    } catch (error) {
      errors.set(key, error);
      return changed;
    }
  }, report);
  return {written, errors};
}
/** Stores what an earlier save could not together with the newest: written later, it would undo that. */
async function storeUnsaved(serviceId: string, pcrId: string, at?: State) {
  let result: ReturnType<typeof withUnsaved> | undefined;
  await new PcrStore(serviceId).changePCR(pcrId, report => {
    result = withUnsaved(report);
    return result.written;
  });
  const done = unsavedOf(pcrId).filter(([key]) => !result?.errors.has(key));
  for (const [key] of done) unsaved.delete(key);
  // What comes from outside is known only once the pages show it.
  const own = done.filter(([, {once}]) => !once);
  if (result) noteStored(pcrId, known => withUnsaved(known, own).written, at);
  return result;
}

/**
 * Writes a change into the report that was open when the action was heard and gives the report as written.
 * A failure is told once, not at every key press; what was typed stays on the screen.
 */
export async function changeReport(
  {at, state, put}: Pick<Job, 'at' | 'state' | 'put'>,
  name: string,
  save: Write | Save,
  entry = '',
  /** Said each time, of a change that no screen holds. */
  lost?: string,
): Promise<PcrDocument | undefined> {
  const pcrId = openReportId(at);
  if (!pcrId || gone.has(pcrId)) return undefined;
  const {serviceId} = at.user;
  const key = `${pcrId} ${name} ${entry}`;
  const isTold = unsavedOf(pcrId).length > 0;
  unsaved.delete(key);
  unsaved.set(key, {...(typeof save === 'function' ? {write: save} : save), pcrId, serviceId});
  try {
    const result = await storeUnsaved(serviceId, pcrId, at);
    if (result?.errors.has(key)) throw result.errors.get(key);
    if (!result) {
      Logger.info(`${name}: PCR ${pcrId} is no longer on this device`);
      tellGone(pcrId, {state, put});
    }
    return result?.written;
  } catch (error) {
    if (typeof save !== 'function' && save.once) unsaved.delete(key);
    if (lost || !isTold) {
      const {header, message} = alertText('chart.changeNotStored');
      put(showAlert({header, message: lost ?? message}));
    }
    const report = await readWithUnsaved(at).catch(error => Logger.errorObj('Reading what is not saved', error));
    if (report) showTimeline(report, {state, put});
    throw error;
  }
}

interface SavingRow {
  readonly name: string;
  readonly on: Watcher['on'];
  /** Names the list entry that it writes, when it writes one. */
  readonly entry?: (at: State) => string;
  /** Hears of the report as written, while it is still the open one. */
  readonly after?: ((written: PcrDocument, job: Job) => void) | undefined;
}
export const savingBy = ({name, on, entry, after, save}: SavingRow & {readonly save: (job: Job) => Save}): Watcher => ({
  name,
  on,
  lock: true,
  writes: at => `${openReportId(at)} ${name} ${entry?.(at) ?? ''}`,
  run: async job => {
    const written = await changeReport(job, name, save(job), entry?.(job.at));
    if (written && openReportId(job.state()) === written.pcrId) after?.(written, job);
  },
});

/** A section's save: a row of the watcher table. */
export const saving = ({write, ...row}: SavingRow & {readonly write: (report: PcrDocument, at: State) => PcrDocument}): Watcher =>
  savingBy({...row, save: ({at}) => ({write: report => write(report, at)})});

/** Tries once more what could not be stored of a report; true when nothing is left unsaved. */
export async function retryFailedSaves(pcrId: string): Promise<boolean> {
  const [first] = unsavedOf(pcrId);
  if (first) await storeUnsaved(first[1].serviceId, pcrId).catch(error => Logger.errorObj('Saving failed again', error));
  return !unsavedOf(pcrId).length;
}
/** A stored report with what could not be written into it. */
export const withFailedSaves = (report: PcrDocument): PcrDocument => withUnsaved(report).written;
/** Of one report, or of all. */
export const forgetFailedSaves = (pcrId?: string) => {
  for (const [key] of pcrId === undefined ? unsaved : unsavedOf(pcrId)) unsaved.delete(key);
};
/** The open report as it is stored. */
export async function readAsStored(at: State): Promise<PcrDocument | undefined> {
  const pcrId = openReportId(at);
  return pcrId ? new PcrStore(at.user.serviceId).getPCR(pcrId) : undefined;
}
/** The same with what could not be written into it. */
export async function readWithUnsaved(at: State): Promise<PcrDocument | undefined> {
  const report = await readAsStored(at);
  return report && withFailedSaves(report);
}
