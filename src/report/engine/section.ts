import type {PcrDocument} from '../../platform/pcrStore';
import {isRecord, isSame} from '../../platform/records';
import type {Action, Creator, Slice} from '../../platform/slice';
import type {Job, Watcher} from '../../platform/store';
import type {State} from '../../state';
import {type Place, stepsOf, valueAt, withValueAt} from './places';
import {savingBy} from './saves';
import {type Import, importsAfter} from './storedReport';

/** How a value is read from the report and written into it, where it doesn't lie at a place as it is: an entry under other keys, or one that goes with its value. */
export interface Access<V = unknown> {
  /** Undefined when the report knows nothing of it. */
  from(report: Partial<PcrDocument>): V | undefined;
  into(report: PcrDocument, value: V): PcrDocument;
}

/** What the application must know of a section beside its slice. Whoever opens, leaves, creates or saves a report reads it here. */
interface Row<S extends object> {
  /** The name of its save, with which failure texts begin. */
  readonly name: string;
  /** The record of the report that holds its fields, alone or with other sections. */
  readonly place: Place;
  /** Where fields lie that this record doesn't hold; null: on the screen alone. */
  readonly elsewhere?: {readonly [F in keyof S]?: Place | Access<S[F]> | null};
  readonly reset: () => Action;
  /** Takes the record in; starts no save. */
  readonly fill: (section: S) => Action;
  /** The actions that save it, also another section's; left out, everything does that changes the slice. */
  readonly savedBy?: readonly {readonly type: string}[];
  /** The report holds it from its creation on, whether or not something was entered. */
  readonly fromCreation?: boolean;
  /** Whether nothing is documented: its record is then taken out of the report. */
  readonly isEmpty?: (section: S) => boolean;
  /** What is stored, where that isn't what the screen shows. */
  readonly stored?: (section: S) => S;
  /** What the screen shows, where that isn't what is stored or nothing is: asked when a report is opened or begun. */
  readonly shown?: (section: S, state: State, isStored: boolean) => S;
  /** What a new report starts with beside the initial values: setters, dispatched one by one. */
  readonly usual?: (state: State) => readonly Action[];
  /** In its texts null says something else than an empty text. */
  readonly nullTexts?: boolean;
  /** What else in the report follows from the section. */
  readonly also?: (report: PcrDocument, section: S) => PcrDocument;
  /** Hears of the report as written, while it is still the open one. */
  readonly after?: (written: PcrDocument, job: Job) => void;
  readonly watchers?: readonly Watcher[];
}

/** A value that is stored by itself: beside it in its record lie those of other sections. */
interface Value extends Access {
  readonly field: readonly string[];
  readonly initial: unknown;
}
const isAccess = (at: Place | Access): at is Access => typeof at === 'object' && 'from' in at;
const accessTo = (place: Place): Access => {
  const steps = stepsOf(place);
  return {from: report => valueAt(report, steps), into: (report, value) => withValueAt(report, steps, value)};
};
/** Each field is a value, and each field of an inner record whose fields have setters of their own. */
function valuesOf<S extends object>(
  {initial, setters}: Pick<Slice<S>, 'initial' | 'setters'>,
  {place, elsewhere}: Row<S>,
): readonly Value[] {
  const split = (record: object, within: readonly string[], at: Place | null): readonly Value[] =>
    Object.entries(record).flatMap(([key, initial]) => {
      const field = [...within, key];
      const own: Place | Access | null | undefined = within.length ? undefined : elsewhere?.[key as keyof S];
      if (own && isAccess(own)) return {...own, field, initial};
      const place = own === undefined ? at && [...stepsOf(at), key] : own;
      const name = field.join('.');
      if (Object.keys(setters).some(setter => setter.startsWith(`${name}.`))) return split(initial, field, place);
      return place ? {...accessTo(place), field, initial} : [];
    });
  return split(initial, [], place);
}
/** What the pages can't show where a list or a text belongs. */
const isMisfit = (initial: unknown, stored: unknown) =>
  Array.isArray(initial) ? !Array.isArray(stored) : typeof initial === 'string' && typeof stored === 'object' && stored !== null;
/** A stored value over the one that a section starts with: imports and older versions leave records with a few keys, and no page may miss a list or a text. */
function over(initial: unknown, stored: unknown, nullTexts = false): unknown {
  if (stored === undefined || (stored === null && initial === '' && !nullTexts) || isMisfit(initial, stored)) return initial;
  if (!isRecord(initial) || !isRecord(stored)) return stored;
  const known = Object.entries(initial).map(([key, inner]) => [key, over(inner, stored[key as keyof object], nullTexts)]);
  return {...stored, ...Object.fromEntries(known)};
}
/** By a name that the compiler doesn't know. */
export const setterOf = ({setters}: {readonly setters: object}, field: string) =>
  (setters as Readonly<Record<string, Creator<[value: never]>>>)[field];
/** A section as the tables of the application hold it, under the key of its slice. */
export interface Section<S extends object = object, Do = unknown> {
  readonly slice: Slice<S, Do>;
  readonly fromCreation: boolean;
  /** The fields that the report holds, an inner record's as `record.field`. */
  readonly fields: readonly string[];
  readonly reset?: (() => Action) | undefined;
  readonly usual?: Row<S>['usual'];
  /** The actions that fill the slice when a report is opened, or begun. */
  readonly load: (report: Partial<PcrDocument>, state: State) => readonly Action[];
  /** The report with the section as the state has it. */
  readonly store: (report: PcrDocument, state: State, key: string) => PcrDocument;
  readonly watchers: (key: string) => readonly Watcher[];
  /** What the open report's slice takes over from an import, with the setters that stand for that. What isn't stored yet stays. */
  readonly takeOver: (one: Import, state: State, key: string) => {readonly fill: Action; readonly setters: readonly string[]} | undefined;
}

/** In two steps, so that the compiler knows the slice, and with it the state, before it reads the functions of the row. */
export const section =
  <S extends object, Do>(slice: Slice<S, Do>) =>
  (row: Row<S>): Section<S, Do> => {
    const {initial} = slice;
    const values = valuesOf(slice, row);
    const of = (state: State, key: string) => state[key as keyof State] as unknown as S;
    const [outer, inner] = [values.filter(({field}) => field.length === 1), values.filter(({field}) => field.length > 1)];
    const valueIn = (report: Partial<PcrDocument>, {from, initial}: Value) => over(initial, from(report), row.nullTexts);
    const read = (report: Partial<PcrDocument>): S =>
      inner.reduce((section, value) => withValueAt(section, value.field, valueIn(report, value)), {
        ...initial,
        ...Object.fromEntries(outer.map(value => [value.field[0], valueIn(report, value)])),
      });
    const isStored = (report: Partial<PcrDocument>) => values.some(({from}) => from(report) !== undefined);
    const shown = (report: Partial<PcrDocument>, state: State) => row.shown?.(read(report), state, isStored(report)) ?? read(report);
    const stored = row.stored ?? ((section: S) => section);
    /** What counts as unchanged: where nothing is stored, what would be stored of what the pages show then. */
    const unchanged = (report: Partial<PcrDocument>, state: State) => stored(isStored(report) ? read(report) : shown(report, state));
    const write = (report: PcrDocument, mine: S) => {
      const written = values.reduce((written, value) => {
        const next = valueAt(mine, value.field);
        const isThere = value.from(report) !== undefined && isSame(valueIn(report, value), next);
        return isThere ? written : value.into(written, next);
      }, report);
      const kept = row.isEmpty?.(mine) ? withValueAt(written, stepsOf(row.place), undefined) : written;
      return row.also?.(kept, mine) ?? kept;
    };
    const toStore = (state: State, key: string) => stored(of(state, key));
    /** What an import has changed, in a section as it was filled in before: where the crew has changed the same, that stays. */
    const withImport = (mine: S, {before, written}: Import, state: State) => {
      const [old, now] = [unchanged(before, state), unchanged(written, state)];
      const imported = values.filter(({field}) => !isSame(valueAt(now, field), valueAt(old, field)));
      const taken = imported.filter(({field}) => isSame(valueAt(mine, field), valueAt(old, field)));
      return {imported, section: taken.reduce((section, {field}) => withValueAt(section, field, valueAt(now, field)), mine)};
    };

    return {
      slice,
      fromCreation: row.fromCreation ?? false,
      fields: values.map(({field}) => field.join('.')),
      reset: row.reset,
      usual: row.usual,
      load: (report, state) => (isStored(report) || row.shown ? [row.fill(shown(report, state))] : []),
      store: (report, state, key) => write(report, toStore(state, key)),
      watchers: key => [
        savingBy({
          name: row.name,
          on: row.savedBy ?? [...slice.effects.keys()].flatMap(type => (type === row.fill(initial).type ? [] : [{type}])),
          save: at => {
            // What was typed while an import was being stored must not undo that.
            const mine = importsAfter(at).reduce((mine, one) => withImport(mine, one, at).section, toStore(at, key));
            return report => write(report, mine);
          },
          after: row.after,
        }),
        ...(row.watchers ?? []),
      ],
      takeOver: (one, state, key) => {
        const {section, imported} = withImport(toStore(state, key), one, state);
        if (!imported.length) return undefined;
        return {
          fill: row.fill(row.shown?.(section, state, true) ?? section),
          setters: imported.flatMap(({field}) => setterOf(slice, field.join('.'))?.type ?? []),
        };
      },
    };
  };

interface Own {
  /** Absent: it outlives the report. */
  readonly reset?: () => Action;
  readonly load?: (report: PcrDocument, state: State) => readonly Action[];
  readonly watchers?: readonly Watcher[];
}
/** A section that its own workers store, such as vitals, whose entries are saved one by one and opened by a tap. */
export const entrySection =
  <S extends object, Do>(slice: Slice<S, Do>) =>
  ({reset, load = () => [], watchers = []}: Own): Section<S, Do> => ({
    slice,
    fromCreation: false,
    fields: [],
    reset,
    load: (report, state) => (report.pcrId ? load(report as PcrDocument, state) : []),
    store: report => report,
    watchers: () => watchers,
    takeOver: () => undefined,
  });
