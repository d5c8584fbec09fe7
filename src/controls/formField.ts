import {noteSetters} from '../fieldrules/rules';
import type {Action, Creator} from '../platform/slice';
import type {App} from '../platform/store';
import type {Options} from '../reference/picklistOption';
import type {State} from '../state';

interface Bound<R> {
  readonly field: keyof R & string;
  /** Its check, rules and messages name the field by this action's type. */
  readonly set: Creator<[value: never]>;
}
/** A field of a form as a row: the control is drawn straight from the record and dispatches the field's setter. */
export interface FormField<R> extends Bound<R> {
  readonly control: 'number' | 'text' | 'area' | 'single' | 'multi' | 'toggle' | 'times';
  readonly label: string | ((record: R) => string);
  /** Title of its list, where that is another. */
  readonly header?: string;
  readonly testId?: string;
  readonly id?: string;
  readonly options?: (state: State) => Options;
  /** The chosen option's id is a score and stands before its name. */
  readonly scored?: boolean;
  /** Said while the chosen option is no longer offered. */
  readonly gone?: string;
  /** What a switch between two units holds while it is off; its label is the other one. */
  readonly left?: string;
  /** Keys of the number pad beside the digits. */
  readonly keys?: string;
  /** Lines of a text, and how many characters it holds at most. */
  readonly lines?: number;
  readonly length?: number;
  /** What holds a pertinent negative in place of the value. A picklist has them among its options, other fields a list of their own. */
  readonly pnnv?: Bound<R> & {readonly options?: (state: State) => Options};
  /** What goes with the time of the control "times". */
  readonly date?: Bound<R>;
  /** Shows what rules say while it is typed, not what they say after a save. */
  readonly atOnce?: boolean;
  readonly phi?: boolean;
  /** Takes a whole line of the grid, or only on phones. */
  readonly wide?: 'wide' | 'phone-wide';
  /** Belongs to the switch above its grid, which stands back for it. */
  readonly part?: boolean;
  readonly show?: (record: R, state: State) => boolean;
  readonly disabled?: (record: R) => boolean;
  /** Says why it is disabled. */
  readonly reason?: string;
  /** What a change dispatches, where that is more than the setter with the value. */
  readonly change?: (value: never, record: R) => readonly Action[];
}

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
  /** The record is a row of a list: its setters carry it too, under this name. */
  readonly rowAs?: string;
}

const isFilled = (value: unknown) => Boolean(Array.isArray(value) ? value.length : value);
/** The fields of a record that is opened again count as just set for the rules; nothing of it changes. */
export function noteFilled<R>({state, put}: App, {record}: Form<R>, rows: readonly FormField<R>[]) {
  const values = record(state());
  const fields = rows.flatMap(({date, ...row}) => (date ? [row, date] : [row]));
  noteSetters(
    state,
    put,
    fields.flatMap(({field, set}) => (isFilled(values[field]) ? [set.type] : [])),
  );
}
