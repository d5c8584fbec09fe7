import {noteSetters} from '../../fieldrules/rules';
import type {Action, Creator, Slice} from '../../platform/slice';
import type {App} from '../../platform/store';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import type {State} from '../../state';
import type {Description} from '../choices/description';
import type {PnnvValue} from '../choices/pnnv';
import type {Mask} from '../fields/typing';
import {type CardList, cardForm, isAnyCardFilled} from './cardList';

interface Bound<R> {
  readonly field: keyof R & string;
  /** Its check, rules and messages name the field by this action's type. */
  readonly set: Creator<[value: never]>;
}
/** The fields of a record whose values fit a control. */
type Holding<R, V> = {[F in keyof R & string]: [R[F]] extends [V] ? F : never}[keyof R & string];
/** Another field that belongs to the row. Who writes a row by `rowsOf` only names it. */
type Beside<R, V, Written> = Written extends true ? {readonly field: Holding<R, V>} : Bound<R>;

/** What a press does, in the record as it is then; `go` opens a page. */
type Press<R> = (app: App, record: R, go: (route: string) => void) => void;

type Share = 'short' | 'long' | 'line';
type TabletShare = `of-${2 | 3 | 4 | 6 | 10}`;

/** What every row can have. */
interface Row<R> extends Bound<R> {
  readonly label: string | ((record: R, state: State) => string);
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  /** Shows what rules say while it is typed, not what they say after a save. */
  readonly atOnce?: boolean;
  /** Takes a whole line of the grid, or only on phones; in a "packed" grid a share of the line, and another one on tablets. */
  readonly wide?: 'wide' | 'phone-wide' | Share | TabletShare | `${Share} ${TabletShare}`;
  /** Belongs to the switch above its grid, which stands back for it. */
  readonly part?: boolean;
  /**
   * A field that is being typed in stays, whatever this says. A hidden one keeps its value, and the server gets it, unless the `change`
   * of what it depends on empties it.
   */
  readonly show?: (record: R, state: State) => boolean;
  readonly disabled?: (record: R, state: State) => boolean;
  /** What is wrong with the value beside what its check and the rules say. */
  readonly message?: (record: R, state: State) => string | undefined;
  /** What a change dispatches, where that is more than the setter with the value. It gets the record and the state as they were. */
  readonly change?: (value: never, record: R, state: State) => readonly Action[];
  /** Asked before a change that loses what else was entered; without a question the change is made at once. */
  readonly ask?: (record: R, state: State) => {readonly message: string; readonly yes: string} | undefined;
  /** What follows when it comes into sight, with what it holds by then. */
  readonly enter?: (record: R, state: State) => readonly Action[];
  /** What follows once the crew has typed: its pad closes, the focus goes, or the page with the field still open. `before`: as it was then opened. */
  readonly leave?: (record: R, state: State, before: R) => readonly Action[];
  /** The place that the field tells of, for a link beside it that shows the way there. */
  readonly directions?: (record: R, state: State) => string | undefined;
  /** Stands beside the field. */
  readonly button?: {readonly label: string; readonly testId?: string; readonly press: Press<R>};
}
interface Negatable<R, Written> {
  /** What holds a pertinent negative in place of the value. A picklist has them among its options, other fields a list of their own. */
  readonly pnnv?: Beside<R, PnnvValue | null, Written> & {
    readonly options?: (state: State) => Options;
    readonly change?: (value: PnnvValue | null, record: R, state: State) => readonly Action[];
  };
  /** Title of its list, where that is not the label. */
  readonly header?: string;
}
interface Listed<R, Written> extends Negatable<R, Written> {
  readonly options: (state: State) => Options;
  /** What it belongs to, where another field on the page has the same label: said to those who can't see what stands beside it. */
  readonly of?: string;
}

/** Of what stands within a row of time and date. */
export interface MomentTestIds {
  readonly time: string;
  readonly now: string;
  readonly date: string;
}
/** What the rows of each control have of their own. */
interface Own<R, Written = false> {
  number: Negatable<R, Written> & {
    /** Keys of the pad beside the digits. */
    readonly keys?: string;
    readonly mask?: Mask;
    /** Stands in the box, also while it is empty. */
    readonly unit?: string;
  };
  /** What a device is set to: "- -" while it is unknown. Other numbers with a unit are a `number`, which can be cleared and takes usual answers. */
  measure: {readonly unit: string; readonly keys?: string};
  text: Negatable<R, Written> & {
    /** Nothing can be typed beyond it. Left out, the field's check says what is too long. */
    readonly length?: number;
    readonly capitals?: boolean;
  };
  /** The name in a record, such as a city's. */
  name: {
    /** The record of a name that was typed. */
    readonly record: (name: string) => object;
  };
  area: Negatable<R, Written> & {
    readonly lines?: number;
    readonly length?: number;
    /** A heading says the label already. */
    readonly hidesLabel?: boolean;
  };
  single: Listed<R, Written> & {
    /** How the field calls the chosen option, where that isn't its name. */
    readonly shownName?: (chosen: PicklistOption) => string | null;
    /** An attribute shown in parentheses before the names. */
    readonly codeShown?: string;
    /** Something follows from the choice that may be missing: the same option chosen again is a change, too. */
    readonly again?: boolean;
    /** Said while the chosen option is no longer offered. */
    readonly gone?: string;
    /** Free text under one option. */
    readonly describe?: Beside<R, string | null, Written> & {readonly optionId: PicklistOption['id']; readonly length?: number};
  };
  /** `open` leads to a page of its own that has the list. */
  multi: Listed<R, Written> & {readonly chips?: boolean; readonly describe?: Description; readonly open?: Press<R>};
  /** One of a few, all of them in sight. */
  buttons: {readonly options: (state: State) => Options};
  toggle: {
    /** What a switch between two units holds while it is off; its label is the other one. */
    readonly left?: string;
  };
  date: Negatable<R, Written> & {
    readonly withTime?: boolean;
    /** Offers to mark the date as unknown; without a field of its own the mark lasts as long as the page. */
    readonly unknown?: Partial<Beside<R, 0 | 1, Written>> & {readonly show?: (state: State) => boolean};
  };
  /** Chosen elsewhere: a press leads there. */
  link: {readonly open: Press<R>};
  times: {
    readonly date: Beside<R, string, Written>;
    /** Said beside the stopwatch, where there is room. */
    readonly nowLabel?: string;
    /** Says why it is disabled. */
    readonly reason?: string;
    readonly testIds?: MomentTestIds;
  };
}
export type Control = keyof Own<never>;
/** A field of a form as a row: the control is drawn straight from the record and dispatches the field's setter. */
export type FormField<R, C extends Control = Control> = {[K in C]: Row<R> & Own<R>[K] & {readonly control: K}}[C];

/** The record that a form edits. */
export interface Form<R> {
  readonly initial: R;
  readonly record: (state: State) => R;
  /** Whether a field still holds what the service usually answers: who types on it means another value. */
  readonly holdsUsual?: (state: State, field: string) => boolean;
  /** Dispatched with every change, where the setters alone start no save. */
  readonly save?: () => Action;
  /** The lines of messages carry the record's key in their ids. */
  readonly keyed?: boolean;
  /** The record is an entry of a list: its setters are told which. */
  readonly ofEntry?: boolean;
}

/** The values that each control can show. */
interface Values {
  number: string | null;
  measure: string | null;
  text: string | null;
  name: {readonly name?: string | null} | null;
  area: string | null;
  single: PicklistOption | '' | null;
  multi: Options;
  buttons: PicklistOption | null;
  /** Stored as a flag where it isn't a boolean; null while the switch was never used. */
  toggle: boolean | 0 | 1 | null;
  date: string | null;
  link: PicklistOption | string | null;
  times: string;
}
type More<S, C extends Control, V> = Partial<Omit<Row<S>, keyof Bound<S> | 'label' | 'change'>> &
  Own<S, true>[C] & {readonly change?: (value: V, record: S, state: State) => readonly Action[]};
type Rest<M> = Record<never, never> extends M ? [more?: M] : [more: M];
type RowsOf<S, Settable> = {
  readonly [C in Control]: <F extends Holding<S, Values[C]> & Settable>(
    field: F,
    label: Row<S>['label'],
    ...more: Rest<More<S, C, S[F]>>
  ) => FormField<S, C>;
};

/**
 * Makes the rows of a slice, a function for each control: `const {text, single} = rowsOf(employer)`.
 * Each takes only fields whose values it can show. A row has its field's setter, and the field's name as test id.
 */
export function rowsOf<S extends object, F extends string>({
  setters,
}: {
  readonly initial: S;
  readonly setters: {readonly [K in F]: {readonly type: string}};
}): RowsOf<S, F> {
  const withSetter = (value: unknown) =>
    value && typeof value === 'object' && 'field' in value ? {...value, set: setters[value.field as keyof typeof setters]} : value;
  const row =
    (control: string) =>
    (field: keyof typeof setters, label: unknown, more: object = {}) => ({
      testId: field.charAt(0).toUpperCase() + field.slice(1),
      ...Object.fromEntries(Object.entries(more).map(([name, value]) => [name, withSetter(value)])),
      control,
      field,
      label,
      set: setters[field],
    });
  return new Proxy({}, {get: (_, control: string) => row(control)}) as RowsOf<S, F>;
}

/** A record within a slice for `rowsOf`: `rowsOf(within(patientDemographics, 'physicianData'))`. */
export const within = <S extends object, F extends keyof S & string>(
  {initial, setters}: Pick<Slice<S>, 'initial' | 'setters'>,
  field: F,
) => ({
  initial: initial[field] as S[F] & object,
  setters: Object.fromEntries(
    Object.keys(initial[field] as object).flatMap(inner => {
      const set = (setters as Readonly<Record<string, Creator<[value: never]>>>)[`${field}.${inner}`];
      return set ? [[inner, set]] : [];
    }),
  ) as object as {readonly [K in keyof S[F] & string]: {readonly type: string}},
});

/** What rows need that choose from the service's lists: `const from = listsOf('vitalOptions')`. `also` goes with each. */
export const listsOf =
  <G extends keyof State['options'], const A extends object = object>(group: G, also?: A) =>
  <L extends keyof State['options'][G]>(list: L) => ({...(also as A), options: ({options}: State) => options[group][list]});

/** What is read of a value as text: a city without a name counts as none. */
const shownOf = (value: unknown) => (value && typeof value === 'object' && 'name' in value ? value.name : value);
export const isOption = (value: unknown): value is PicklistOption => value !== null && typeof value === 'object' && 'id' in value;
/** A stored option may have got other attributes since; its id is what was chosen. */
const chosen = (value: unknown) => (isOption(value) ? `id ${value.id}` : JSON.stringify(value));
/** Whether a field holds one value as well as the other. Names that were typed share an id. */
export const isSameValue = ({control}: {readonly control: Control}, a: unknown, b: unknown) =>
  control === 'name' ? (shownOf(a) || '') === (shownOf(b) || '') : chosen(a) === chosen(b);
const isFilled = <R>({control, field}: FormField<R>, record: R) => {
  const value = control === 'name' ? shownOf(record[field]) : record[field];
  return Boolean(Array.isArray(value) ? value.length : value);
};

/** Rows under a title. The title hides with them. */
export interface Group<R> {
  readonly title?: string;
  /** Its grid's element id. */
  readonly id?: string;
  readonly form: Form<R>;
  readonly rows: readonly GroupRow<R>[];
  /** Further classes of its grid: "packed" for fields as wide as what they hold, "paper" for one text as high as the page. */
  readonly grid?: string;
  /** Stands at the end of the title: what acts on the whole group. */
  readonly end?: Part;
}
/** What is no field may hide by the state alone. */
interface Shown {
  readonly show?: (state: State) => boolean;
}
/** A group that folds away under its title, as a row among others. A check mark tells that one of its fields is filled. */
export interface Fold extends Group<never>, Shown {
  readonly title: string;
  readonly testId: string;
  /** What the check mark tells, where its fields don't say it. */
  readonly filled?: (state: State) => boolean;
  /** Where the state holds whether it is open. */
  readonly open?: {readonly is: (state: State) => boolean | null; readonly set: (open: boolean) => readonly Action[]};
  /** A switch in its heading: it opens only while that is on. */
  readonly switch?: {readonly isOn: (state: State) => boolean; readonly set: (on: boolean) => readonly Action[]};
}
/** A component of the page's own among the rows, made by `part`. */
export interface Part extends Shown {
  readonly id: string;
  readonly component: unknown;
  readonly filled?: (state: State) => boolean;
}
/** Buttons for the rows above them, such as Clear and Save. */
export interface Buttons extends Shown {
  /** Their share of a packed grid's line; all of it when absent. */
  readonly wide?: Share | 'wide';
  readonly buttons: readonly {
    readonly label: string;
    readonly testId?: string;
    readonly look?: 'primary' | 'danger';
    readonly disabled?: (state: State) => boolean;
    readonly press: (app: App, go: (route: string) => void) => void;
  }[];
}
export type GroupRow<R> = FormField<R> | Fold | CardList | Part | Buttons;

/** Each group keeps its own form: fields of several slices can stand on one page, and in one group. */
export const group = <R extends object>(group: Group<R>) => group as unknown as Group<never>;
export const fold = <R extends object>(group: Group<R> & Omit<Fold, keyof Group<R>> & {readonly title: string}) => group as unknown as Fold;

export const isField = <R>(row: GroupRow<R>): row is FormField<R> => 'control' in row;
/** What React knows a row by: one setter can serve several rows. */
export function keyOfRow<R>(row: GroupRow<R>) {
  if (isField(row)) return `${row.set.type} ${row.testId}`;
  if ('rows' in row) return row.testId;
  if ('list' in row) return row.name;
  return 'component' in row ? row.id : row.buttons.map(({label}) => label).join();
}
export const isRowFilled = <R>(state: State, form: Form<R>, row: GroupRow<R>): boolean => {
  if (isField(row)) return isFilled(row, form.record(state));
  if ('list' in row) return isAnyCardFilled(state, row);
  if ('rows' in row) return row.filled?.(state) ?? row.rows.some(inner => isRowFilled(state, row.form, inner));
  return 'component' in row && (row.filled?.(state) ?? false);
};
export const isRowShown = <R>(state: State, form: Form<R>, row: GroupRow<R>): boolean =>
  (isField(row) ? row.show?.(form.record(state), state) : row.show?.(state)) ?? true;

/** Whether a row, or one within it, is the field of a setter. */
export const hasSetter = <R>(row: GroupRow<R>, setter: string): boolean => {
  if (isField(row)) return row.set.type === setter;
  if ('list' in row) return row.fields(0).some(field => hasSetter(field, setter));
  return 'rows' in row && row.rows.some(inner => hasSetter(inner, setter));
};

function filledSetters<R>(state: State, {form, rows}: Group<R>): readonly string[] {
  const record = form.record(state);
  return rows.flatMap(row => {
    if ('rows' in row) return filledSetters(state, row);
    if ('list' in row) return row.list(state).flatMap(({key}) => filledSetters(state, {form: cardForm(row, key), rows: row.fields(0)}));
    if (!isField(row)) return [];
    const date = row.control === 'times' && record[row.date.field] ? [row.date.set.type] : [];
    return [...(isFilled(row, record) ? [row.set.type] : []), ...date];
  });
}
/** The fields of a record that is opened again count as just set for the rules; nothing of it changes. */
export const noteFilled = <R>({state, put}: App, form: Form<R>, rows: readonly GroupRow<R>[]) => noteGroups({state, put}, [{form, rows}]);
export const noteGroups = <R>({state, put}: App, groups: readonly Group<R>[]) =>
  noteSetters(
    state,
    put,
    groups.flatMap(group => filledSetters(state(), group)),
  );
