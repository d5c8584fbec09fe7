import {showAlert} from '../../platform/failures';
import {Logger} from '../../platform/logger';
import {type PcrDocument, PcrStore} from '../../platform/pcrStore';
import type {Job, Watcher} from '../../platform/store';
import {alertText, text} from '../../resources/text';
import type {State} from '../../state';
import {home, openReportId, shownReportId} from './home';
import {showTimeline} from './showTimeline';
import {noteStored} from './storedReport';

/**
 * How a value gets into the report: its setter changes the slice; a watcher made by `saving` hears that and waits for its turn;
 * then it reads the stored report, puts its section in and writes it back, in one transaction. What can't be stored waits here
 * and goes with the next save, or is asked about when the chart is closed; until then the title bar says so.
 */

type Write = (report: PcrDocument) => PcrDocument;

/** What isn't stored yet, in the order of the crew's changes, each under what it writes: a newer save of the same takes its place. */
const unsaved = new Map<string, {readonly write: Write; readonly pcrId: string; readonly serviceId: string}>();
const unsavedOf = (pcrId: string) => [...unsaved].filter(([, save]) => save.pcrId === pcrId);
const UPGRADE = 'upgrade';
/** Whether something waits that the crew has entered. */
const isWaiting = (pcrId: string) => unsavedOf(pcrId).some(([key]) => key !== `${pcrId} ${UPGRADE}`);

/** Reports that could not be created: what is typed for one has nowhere to go, and the crew has been told. */
const notCreated = new Set<string>();
export const giveUpSaves = (pcrId: string) => void notCreated.add(pcrId);
/** Another tab has taken the report while this one stood still. */
export function leaveTaken(pcrId: string, {state, put}: Pick<Job, 'state' | 'put'>) {
  if (openReportId(state()) !== pcrId || state().submitChart.success) return;
  put(home.do.RESET_PCR());
  put(showAlert(alertText('chart.gone')));
}

/** The report with all that isn't stored yet. A save that can't be made holds up no other. */
function writeUnsaved(report: PcrDocument) {
  const errors = new Map<string, unknown>();
  const written = unsavedOf(report.pcrId).reduce((changed, [key, {write}]) => {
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
async function storeUnsaved(serviceId: string, pcrId: string) {
  let result: ReturnType<typeof writeUnsaved> | undefined;
  await new PcrStore(serviceId).changePCR(pcrId, report => {
    result = writeUnsaved(report);
    return result.written;
  });
  for (const [key] of unsavedOf(pcrId)) if (!result?.errors.has(key)) unsaved.delete(key);
  if (result) noteStored(result.written);
  return result;
}

/** Tells the title bar of the open report whether something of it waits. An alert would take the keys that follow. */
export function showWaiting(pcrId: string, {state, put}: Pick<Job, 'state' | 'put'>) {
  const waits = isWaiting(pcrId);
  if (shownReportId(state()) === pcrId && state().home.notStored !== waits) put(home.do.SET_NOT_STORED(waits));
}

interface Change {
  /** Names the list entry that it writes, when it writes one. */
  readonly entry?: string;
  /** Given up when it can't be stored: the crew is told and may ask again, or loses nothing by it. */
  readonly once?: boolean;
  /** Said each time, of a change that no screen holds. */
  readonly lost?: string;
}
/**
 * Writes a change into the report that was open when the action was heard and gives the report as written.
 * When that fails, what was typed stays on the screen.
 */
export async function changeReport(
  {at, state, put}: Pick<Job, 'at' | 'state' | 'put'>,
  name: string,
  write: Write,
  {entry = '', once, lost}: Change = {},
): Promise<PcrDocument | undefined> {
  const pcrId = openReportId(at);
  if (!pcrId || notCreated.has(pcrId)) return undefined;
  const {serviceId} = at.user;
  const key = `${pcrId} ${name} ${entry}`;
  unsaved.delete(key);
  unsaved.set(key, {write, pcrId, serviceId});
  try {
    const result = await storeUnsaved(serviceId, pcrId);
    if (result?.errors.has(key)) throw result.errors.get(key);
    if (!result) {
      Logger.info(`${name}: PCR ${pcrId} is no longer this tab's`);
      leaveTaken(pcrId, {state, put});
    }
    showWaiting(pcrId, {state, put});
    return result?.written;
  } catch (error) {
    if (once) unsaved.delete(key);
    showWaiting(pcrId, {state, put});
    if (lost) put(showAlert({header: text('chart.changeNotStored.header'), message: lost}));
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
/** `save` is asked once for what may have to be written several times. */
export const savingBy = ({name, on, entry, after, save}: SavingRow & {readonly save: (at: State) => Write}): Watcher => ({
  name,
  on,
  lock: true,
  writes: at => `${openReportId(at)} ${name} ${entry?.(at) ?? ''}`,
  run: async job => {
    const written = await changeReport(job, name, save(job.at), {entry: entry?.(job.at)});
    if (written && openReportId(job.state()) === written.pcrId) after?.(written, job);
  },
});
/** The save of a section or of a list entry: a row of the watcher table. */
export const saving = ({write, ...row}: SavingRow & {readonly write: (report: PcrDocument, at: State) => PcrDocument}): Watcher =>
  savingBy({...row, save: at => report => write(report, at)});

/** Tries once more what could not be stored of a report; true when nothing of the crew's is left unsaved. */
export async function retryUnsaved(pcrId: string, app: Pick<Job, 'state' | 'put'>): Promise<boolean> {
  const [first] = unsavedOf(pcrId);
  if (first) await storeUnsaved(first[1].serviceId, pcrId).catch(error => Logger.errorObj('Saving failed again', error));
  showWaiting(pcrId, app);
  return !isWaiting(pcrId);
}
/** What the opening of a report has changed is stored at the latest with the next save: it opens on a full device, too. */
export const noteUpgrade = (serviceId: string, pcrId: string, write: Write) =>
  void unsaved.set(`${pcrId} ${UPGRADE}`, {write, pcrId, serviceId});
/** A stored report with what could not be written into it. */
export const withUnsaved = (report: PcrDocument): PcrDocument => writeUnsaved(report).written;
/** The same for whoever takes it for the whole: nothing where a change can't be written at all. */
export function withAllUnsaved(report: PcrDocument): PcrDocument | undefined {
  const {written, errors} = writeUnsaved(report);
  return errors.size ? undefined : written;
}
/** Of one report, or of all. */
export const forgetUnsaved = (pcrId?: string) => {
  for (const [key] of pcrId === undefined ? unsaved : unsavedOf(pcrId)) unsaved.delete(key);
};
/** The open report, with what could not be written into it. */
export async function readWithUnsaved(at: State): Promise<PcrDocument | undefined> {
  const pcrId = openReportId(at);
  const report = pcrId ? await new PcrStore(at.user.serviceId).getPCR(pcrId) : undefined;
  return report && withUnsaved(report);
}
