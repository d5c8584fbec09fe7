import type {Form, FormField} from '../controls/rows/formField';
import {Logger} from '../platform/logger';
import type {PcrDocument} from '../platform/pcrStore';
import {randomKey} from '../platform/randomKey';
import {isSame} from '../platform/records';
import {type Action, batch, type Creator, type Effects, type Slice} from '../platform/slice';
import type {App, Watcher} from '../platform/store';
import {type Entry, type EntryKind, type EntryType, kindOf} from '../reference/entryKinds';
import {noOption, noOptions, type Options, type PicklistOption} from '../reference/picklistOption';
import {withEntry, withoutEntry} from '../report/engine/entries';
import {opening} from '../report/engine/openingEntry';
import {entriesOf, patientOf} from '../report/engine/patient';
import {type Prefill, type Press, pressing} from '../report/engine/pressing';
import {markingPta} from '../report/engine/priorToArrival';
import {saving} from '../report/engine/saves';
import {showTimeline} from '../report/engine/showTimeline';
import {itemOf, timeline} from '../report/engine/timeline';
import {isUntouched, mayLeave} from '../report/engine/untouched';
import type {State} from '../state';
import {defaultsWatchers, holdsUsual, suggestedFields, type UsesDefaults} from './defaults';
import {type Done, lookupNemsisCode} from './nemsisCode';
import {procedure as shared} from './procedureOptions';

const allFields = (type: string) => ({
  key: String(randomKey()),
  date: '',
  time: '',
  pta: false,
  assessedBy: noOption,
  rolePerforming: noOption,
  attempts: '1',
  successfulAttempt: true,
  procedureComplications: noOptions,
  response: noOption,
  authorization: noOption,
  comments: '',
  addToTimeline: false,
  updateInputRows: false,
  type,
  isEkgImport: null as number | null,
  nemsisCode: null as string | null,
});
type Common = ReturnType<typeof allFields>;
/** The fields that procedures share, without those that the kind lacks. */
export const commonFields = <Lacks extends keyof Common = never>(type: string, ...lacks: readonly Lacks[]) =>
  Object.fromEntries(Object.entries(allFields(type)).filter(([field]) => !(lacks as readonly string[]).includes(field))) as Omit<
    Common,
    Lacks
  >;
/** A reset draws a new key: the next entry must not take the place of the last. */
export const freshEntry = () => ({key: String(randomKey()), updateInputRows: true});
/** What every kind's slice does beside setting fields; `state` is the name under which a whole entry travels. */
export const entryActions = <S extends Entry & {readonly updateInputRows: boolean}, N extends string>(e: Effects<S>, state: N) => ({
  SET_DATE_TIME: e.fields('time', 'date'),
  SET_STATE: e.merge(state, {updateInputRows: true} as Partial<S>),
  RESET_STATE: e.reset(() => freshEntry() as Partial<S>),
});

type Shared = Partial<Common> & Entry;
type Setters = {readonly [name: string]: Creator<never[]>};

/** One kind of procedure: its page, its saves and its timeline item follow from this row. */
export interface Procedure<R extends Shared = Shared> {
  readonly kind: EntryKind;
  readonly title: string;
  readonly form: Form<R>;
  readonly setters: Setters;
  readonly save: Creator<[]>;
  readonly reset: () => Action;
  /** The page's own inputs, row by row. */
  readonly grid: readonly (readonly FormField<R>[])[];
  readonly hide: readonly ('attempts' | 'successfulAttempt')[];
  /** Fields that the application fills by itself: alone they make no entry. */
  readonly own: readonly string[];
  /** The fields that hold the service's usual answers alone: suggestions, until the crew enters something. */
  readonly suggested: (entry: R) => readonly string[];
  /** What of an entry is stored: a card that was added and left blank is nothing. */
  readonly kept: (entry: R) => R;
  /** What the application fills in where an entry lacks it; it is stored with the next change. */
  readonly usual?: (state: State, entry: R) => readonly Action[];
  /** Dispatched when the kind was chosen for a new entry, where something waits for it, such as the service's defaults. */
  readonly chosen?: Creator<[]>;
  /** The entry with the code of what was done. */
  readonly coded: (state: State, entry: R, before?: Entry) => R;
  /** Absent: no quick-action button documents the kind. */
  readonly press?: Press;
  readonly watchers: readonly Watcher[];
}

interface Row<R extends Shared, Name extends string = string> {
  readonly type: EntryType;
  /** Its page's title, where that is not the name under which the kind is chosen. */
  readonly title?: string;
  /** Its save worker's name. */
  readonly name?: string;
  /** The slice's actions for these, where they are not SAVE_<KIND>, RESET_STATE and SET_STATE. */
  readonly save?: Creator<[]>;
  readonly reset?: () => Action;
  readonly load?: (entry: R) => Action;
  readonly grid?: Procedure<R>['grid'];
  readonly hide?: Procedure<R>['hide'];
  readonly own?: readonly (keyof R & string)[];
  readonly usual?: Procedure<R>['usual'];
  /** What a quick-action button chooses beside time and crew member; absent: none documents the kind. */
  readonly prefill?: Prefill;
  /** The timeline item's description. */
  readonly describe: (entry: R, state: State) => string;
  /** What is handed to the code table; absent: the kind has no code. */
  readonly done?: (entry: R) => Done;
  /** What of an entry is stored, where that is not all. */
  readonly stores?: (entry: R) => R;
  /** Setters that start no save. */
  readonly quiet?: readonly Name[];
  readonly watchers?: readonly Watcher[];
  /** How the service's defaults for the patient's age fill a new entry: the slice tells of one by ON_SELECT_<KIND>. */
  readonly defaults?: UsesDefaults<keyof R & string>;
}

/** What a kind's row must name, since its slice has no action of the usual name. */
type Unnamed<R extends Shared, Name extends string> = Pick<
  Required<Row<R>>,
  | ([Extract<Name, `SAVE_${string}`>] extends [never] ? 'save' : never)
  | ('RESET_STATE' extends Name ? never : 'reset')
  | ('SET_STATE' extends Name ? never : 'load')
> &
  ([Extract<Name, `ON_SELECT_${string}`>] extends [never] ? {readonly defaults?: 'need an action ON_SELECT_<KIND> in the slice'} : unknown);

const QUIET = ['SET_KEY', 'SET_IS_EKG_IMPORT', 'SET_NEMSIS_CODE', 'SET_ADD_TO_TIMELINE', 'SET_UPDATE_INPUT_ROWS', 'SET_STATE'];

/** In two steps, as for all sections: the compiler knows the slice before it reads the functions of the row. */
export const procedure =
  <R extends Shared, Do>(slice: Slice<R, Do>) =>
  (row: Row<R, keyof Do & string> & Unnamed<R, keyof Do & string>): Procedure<R> & {readonly slice: Slice<R, Do>} => ({
    ...kindOfProcedure(slice, row),
    slice,
  });

function kindOfProcedure<R extends Shared>(slice: Slice<R>, row: Row<R>): Procedure<R> {
  const kind = kindOf(row.type);
  const setters = slice.do as Setters;
  const named = (start: string) => Object.entries(setters).find(([name]) => name.startsWith(start))?.[1] as unknown;
  const {
    title = kind.chooser?.[1] ?? row.type,
    name = `save${kind.slice.charAt(0).toUpperCase()}${kind.slice.slice(1)}`,
    save = named('SAVE_') as Creator<[]>,
    reset = named('RESET_STATE') as () => Action,
    load = named('SET_STATE') as (entry: R) => Action,
  } = row;
  const chosen = named('ON_SELECT_') as Creator<[]> | undefined;
  const record = (state: State) => state[kind.slice as keyof State] as unknown as R;
  /** A code stays only with what it was found for. */
  const codeOf = (done: (entry: R) => Done, {procedure}: State, entry: R, before: Entry | undefined) => {
    try {
      const found = lookupNemsisCode(procedure.nemsisCodeOptions, row.type, done(entry));
      const isOld = before && isSame(done(before as R), done(entry));
      return found ?? (isOld ? (before as R).nemsisCode : null) ?? null;
    } catch (error) {
      // An odd row of the service's table must not keep what was done out of the report.
      Logger.errorObj('Error occurred while looking up filter values', error);
      return null;
    }
  };
  const coded = (state: State, entry: R, before?: Entry): R =>
    row.done ? {...entry, nemsisCode: codeOf(row.done, state, entry, before)} : entry;
  const keptOf = row.stores ?? (entry => entry);
  const stored = (state: State, entry: R, before: Entry | undefined): R => {
    const kept = keptOf(entry);
    return coded(state, row.defaults ? {...kept, [row.defaults.field]: null} : kept, before);
  };
  const storedIn = (report: PcrDocument, {key}: Entry) =>
    entriesOf(patientOf(report), kind).find(entry => entry.key === key) as R | undefined;
  const write = (report: PcrDocument, entry: R, at: State) => {
    const next = stored(at, entry, storedIn(report, entry));
    return withEntry(report, kind, next, itemOf(kind, next, {eventSubHeader: row.describe(next, at)}));
  };
  const own = ['nemsisCode', ...(row.own ?? []), ...(row.defaults ? [row.defaults.field] : [])];
  const suggestions = (entry: R) => (row.defaults ? suggestedFields(row.defaults, entry) : []);
  const writeOrRemove = (report: PcrDocument, at: State) => {
    const entry = keptOf(record(at));
    const before = storedIn(report, entry);
    // A usual answer that has taken the place of another one was typed.
    const suggested = suggestions(record(at)).filter(field => !before || isSame(before[field as keyof R], entry[field as keyof R]));
    return isUntouched(slice.initial, entry, [...own, ...suggested]) ? withoutEntry(report, kind, entry.key) : write(report, entry, at);
  };
  const starts = Object.keys(setters).filter(
    name => name.startsWith('SET_') && ![...QUIET, ...(row.quiet ?? [])].includes(name) && setters[name] !== row.defaults?.set,
  );
  const on = (names: readonly string[]) => names.flatMap(name => setters[name] ?? []) as unknown as readonly Creator[];
  return {
    kind,
    title,
    form: {
      initial: slice.initial,
      record,
      // The one attempt that an entry begins with counts as an answer too: typing 2 means two, not twelve.
      holdsUsual: (state, field) => {
        const entry = record(state);
        const isFirst = entry[field as keyof R] === slice.initial[field as keyof R];
        return isFirst || (row.defaults !== undefined && holdsUsual(row.defaults, entry, field));
      },
    },
    setters,
    save,
    reset,
    chosen,
    grid: row.grid ?? [],
    hide: row.hide ?? [],
    own,
    suggested: entry => (entry.addToTimeline ? [] : suggestions(entry)),
    kept: keptOf,
    usual: row.usual,
    coded,
    press: row.prefill && pressing(slice, row.prefill, write),
    watchers: [
      saving({
        name,
        on: [...on(starts), save as never],
        entry: at => record(at).key,
        write: writeOrRemove,
        after: (report, job) => {
          const entry = record(job.state());
          const mark = setters.SET_ADD_TO_TIMELINE as unknown as Creator<[boolean]> | undefined;
          const isThere = storedIn(report, entry) !== undefined;
          if (mark && entry.addToTimeline !== isThere) job.put(mark(isThere));
          showTimeline(report, job);
        },
      }),
      markingPta({
        name: `${name}Mark`,
        entry: record,
        mark: setters.SET_PTA as Creator<[pta: boolean]>,
        on: on(['SET_DATE', 'SET_TIME', 'SET_DATE_TIME']),
        marked: ({key, pta, isEkgImport}) =>
          isEkgImport ? [timeline.do['procedure/SYNC_PTA_WITH_PARENT_VITALS']({ptaToSync: pta, key})] : [],
      }),
      ...(row.defaults && chosen ? defaultsWatchers(row.type, chosen, row.defaults, (row.grid ?? []).flat(), record) : []),
      ...(row.watchers ?? []),
      opening(kind, (stored, state) => {
        const entry: R = {...slice.initial, ...stored};
        return batch([load(entry), ...(row.usual?.(state, entry) ?? [])], true);
      }),
    ],
  };
}

/** Begins an entry of the kind, whatever its slice still holds. */
export function beginProcedure({put, state}: App, {form, reset, chosen, usual}: Procedure) {
  put(reset());
  if (usual) put(batch(usual(state(), form.record(state())), true));
  if (chosen) put(chosen());
}
/** Who goes back leaves suggestions behind; who saves means what the page shows. The time of one from the monitor is that of its vitals, if they have any. */
export const mayLeaveProcedure = <R extends Shared>({form, own, suggested, kept}: Procedure<R>, entry: R, saves: boolean) =>
  Boolean(entry.isEkgImport) ||
  (saves ? mayLeave(form.initial, entry, own) : mayLeave(form.initial, kept(entry), [...own, ...suggested(entry)]));

export function leaveProcedure<R extends Shared>({put}: Pick<App, 'put'>, {reset}: Procedure<R>) {
  put(reset());
  put(shared.do.SET_IS_FIRST_VISIT(false));
}

/** The lists of a kind's pickers. */
export const optionsOf =
  <G extends keyof State['options']>(group: G) =>
  (list: keyof State['options'][G]) =>
  ({options}: State) =>
    options[group][list] as Options;

const BREAK = '\n      ';
export const describing = {
  BREAK,
  name: (option: PicklistOption | null | undefined) => option?.name ?? '',
  names: (options: Options) => options.map(({name}) => name).join(','),
  success: (entry: {readonly successfulAttempt?: boolean}) => (entry.successfulAttempt ? 'Yes' : 'No'),
  /** All that is said of kinds whose details stay on their page. */
  attempted: (entry: Shared) =>
    `By ${entry.assessedBy?.name ?? ''},${BREAK}Attempts: ${entry.attempts}, Success: ${entry.successfulAttempt ? 'Yes' : 'No'}, Comments: ${entry.comments}.`,
};
