import type {PcrDocument} from '../../platform/pcrStore';
import type {Watcher} from '../../platform/store';
import type {Entry, EntryKind} from '../../reference/entryKinds';
import type {State} from '../../state';
import {withEntry} from './entries';
import {openReportId} from './home';
import {knownReport, mergedEntry, noteKnown} from './merge';
import {entriesOf, patientOf} from './patient';
import {savingBy} from './saves';

const entryIn = (report: PcrDocument | undefined, kind: EntryKind, key: string) =>
  report && entriesOf(patientOf(report), kind).find(entry => entry.key === key);
/** The report is known to hold the entry like this from now on. */
export function noteEntry(pcrId: string, kind: EntryKind, entry: Entry | undefined) {
  const report = knownReport(pcrId);
  if (report && entry) noteKnown(withEntry(report, kind, entry));
}

interface Row<E extends Entry> {
  readonly name: string;
  readonly on: Watcher['on'];
  readonly kind: EntryKind;
  readonly initial: E;
  readonly record: (state: State) => E;
  readonly write: (report: PcrDocument, entry: E, at: State) => PcrDocument;
  readonly after: Parameters<typeof savingBy>[0]['after'];
}
/** The save of the entry being edited. */
export const savingEntry = <E extends Entry>({kind, initial, record, write, ...row}: Row<E>): Watcher =>
  savingBy({
    ...row,
    entry: at => record(at).key,
    save: ({at}) => {
      const pcrId = openReportId(at);
      const mine = record(at);
      const entry = entryIn(knownReport(pcrId), kind, mine.key);
      const known: E | undefined = entry && {...initial, ...entry};
      const mergedInto = (report: PcrDocument): E => {
        const stored = entryIn(report, kind, mine.key) as E | undefined;
        return stored && known ? mergedEntry(stored, mine, known) : mine;
      };
      return {
        write: report => write(report, mergedInto(report), at),
        stored: () => noteEntry(pcrId, kind, mine),
      };
    },
  });
