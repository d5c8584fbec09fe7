import type {PcrDocument} from '../../platform/pcrStore';
import type {Watcher} from '../../platform/store';
import type {State} from '../../state';
import {withEntry} from './entries';
import type {Entry, EntryKind} from './entryKinds';
import {openReportId} from './home';
import {entriesOf, patientOf} from './patient';
import {savingBy} from './saves';
import {isSame, knownReport, noteOpened} from './section';

const entryIn = (report: PcrDocument | undefined, kind: EntryKind, key: string) =>
  report && entriesOf(patientOf(report), kind).find(entry => entry.key === key);
/** The report is known to hold the entry like this from now on. */
export function noteEntry(pcrId: string, kind: EntryKind, entry: Entry | undefined) {
  const report = knownReport(pcrId);
  if (report && entry) noteOpened(withEntry(report, kind, entry));
}

/** The fields of entries that were changed and may not be stored yet: a value taken back since must be written, too. */
const waiting = new Map<string, ReadonlySet<string>>();

interface Row<E extends Entry> {
  readonly name: string;
  readonly on: Watcher['on'];
  readonly kind: EntryKind;
  readonly initial: E;
  readonly record: (state: State) => E;
  readonly write: (report: PcrDocument, entry: E, at: State) => PcrDocument;
  readonly after: Parameters<typeof savingBy>[0]['after'];
}
/** The save of the entry being edited. What wasn't changed here stays as it is stored: another tab may have changed it. */
export const savingEntry = <E extends Entry>({kind, initial, record, write, ...row}: Row<E>): Watcher =>
  savingBy({
    ...row,
    entry: at => record(at).key,
    save: ({at}) => {
      const pcrId = openReportId(at);
      const mine = record(at);
      const known = entryIn(knownReport(pcrId), kind, mine.key);
      const before: E | undefined = known && {...initial, ...known};
      const id = `${pcrId} ${mine.key}`;
      const differing = Object.keys(mine).filter(field => !isSame(mine[field as keyof E], before?.[field as keyof E]));
      const changed = new Set([...differing, ...(waiting.get(id) ?? [])]);
      waiting.set(id, changed);
      const merged = (report: PcrDocument): E => {
        const stored = entryIn(report, kind, mine.key);
        if (!stored || !before) return mine;
        return {...mine, ...Object.fromEntries(Object.entries(stored).filter(([field]) => !changed.has(field)))};
      };
      return {
        write: report => write(report, merged(report), at),
        stored: () => {
          waiting.delete(id);
          noteEntry(pcrId, kind, mine);
        },
      };
    },
  });
