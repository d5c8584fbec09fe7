import type {Form, FormField} from '../controls/formField';
import {filterKeys, hasAnyValue} from '../platform/records';
import type {Action, Creator} from '../platform/slice';
import type {State} from '../state';

interface Row {
  readonly key: string;
}
/** The rows that an entry lists: how they are shown, edited, added and removed. */
export interface EntryRows<R extends Row> {
  readonly id: string;
  readonly list: (state: State) => readonly R[];
  readonly blank: R;
  /** The setters of a row carry it under this name. */
  readonly rowAs: string;
  /** The fields of the row at a place in the list. */
  readonly fields: (place: number) => readonly FormField<R>[];
  readonly holdsUsual?: (state: State, row: R, field: string) => boolean;
  readonly add: Creator<[]>;
  readonly remove: (row: R) => Action;
  readonly save: Creator<[]>;
  readonly addLabel: string;
  readonly addTestId: string;
  readonly cardId: (row: R) => string;
  readonly cardTestId?: string;
}
export function rowForm<R extends Row>({list, blank, rowAs, holdsUsual}: EntryRows<R>, key: string): Form<R> {
  // A row that was just removed is still drawn once.
  const record = (state: State) => list(state).find(row => row.key === key) ?? blank;
  return {
    initial: blank,
    record,
    holdsUsual: (state, field) => holdsUsual?.(state, record(state), field) ?? false,
    keyed: true,
    rowAs,
  };
}

/** An entry with a value set in one of its rows. It keeps the value set last too; a row that is gone stays so. */
export function withRowValue<E extends object, R extends Row>(
  entry: E,
  {rows, last}: {readonly rows: keyof E; readonly last: keyof E},
  row: R,
  value: Partial<R>,
  derived: Partial<R> = {},
): E {
  const list = entry[rows] as readonly R[];
  const found = list.find(({key}) => key === row.key);
  const changed = found && {...found, ...value, ...derived};
  return {
    ...entry,
    ...value,
    [last]: changed ?? row,
    [rows]: changed ? list.with(list.indexOf(found), changed) : list,
  };
}

/** Rows in which something was entered, whatever the `ignored` fields hold. */
export const filledRows = <R extends Row>(rows: readonly R[], ignored: readonly (keyof R & string)[]): readonly R[] =>
  rows.filter(row => hasAnyValue(filterKeys(row, ignored)));
