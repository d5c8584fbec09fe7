/*
 * Builds the watcher that saves a single entry by merging it into the stored report. When its turn
 * comes, it fixes the entry as edited and the report as last known. Each attempt to write then
 * compares these two with what is stored at that moment.
 */
import type {PcrDocument} from '../../platform/pcrStore';
import type {Watcher} from '../../platform/store';
import type {Entry, EntryKind} from '../../reference/entryKinds';
import type {State} from '../../state';
import {knownAt} from './known';
import {isUntouched} from './leaving';
import {mergedEntry} from './merge';
import {entriesOf, patientOf} from './patient';
import {savingBy} from './saves';

const entryIn = (report: PcrDocument | undefined, kind: EntryKind, key: string) =>
  report && entriesOf(patientOf(report), kind).find(entry => entry.key === key);

interface Row<E extends Entry> {
  readonly name: string;
  readonly on: Watcher['on'];
  readonly kind: EntryKind;
  readonly initial: E;
  readonly record: (state: State) => E;
  readonly write: (report: PcrDocument, entry: E, at: State) => PcrDocument;
  /** Fields that its page sets by itself. */
  readonly own?: readonly string[];
  readonly after: Parameters<typeof savingBy>[0]['after'];
  /** Fields that say one thing, where their names don't tell. */
  readonly together?: readonly (readonly string[])[];
}
/** The save of the entry being edited. */
export const savingEntry = <E extends Entry>({kind, initial, record, write, together = [], own, ...row}: Row<E>): Watcher =>
  savingBy({
    ...row,
    // The key makes each entry wait under its own name, so a failed save of one isn't replaced by
    // that of another.
    entry: at => record(at).key,
    save: ({at}) => {
      const mine = record(at);
      const before = knownAt(at);
      const known = entryIn(before, kind, mine.key);
      return {
        write: report => {
          const stored = entryIn(report, kind, mine.key);
          // Another tab has deleted it, and nothing was changed here since.
          if (!stored && before && known && isUntouched(known, entryIn(write(before, mine, at), kind, mine.key) ?? {}, own)) return report;
          // With 72 known and unchanged here, 75 stored and a new 98 here, the result has 75 and
          // 98. `initial` fills in fields that either side lacks.
          const merged =
            stored && mergedEntry({...initial, ...stored}, mine, {...initial, ...known}, [['date', 'time', 'pta'], ...together]);
          return write(report, merged ?? mine, at);
        },
      };
    },
  });
