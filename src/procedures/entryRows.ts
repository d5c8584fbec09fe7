import {filterKeys, hasAnyValue} from '../platform/records';

interface Row {
  readonly key: string;
}
/** The fields of an entry that hold its rows and the one last changed. */
interface Holds<E> {
  readonly rows: keyof E;
  readonly last: keyof E;
}

/** An entry with a value set in one of its rows. It keeps the value set last too; a row that is gone stays so. */
export function withRowValue<E extends object, R extends Row>(
  entry: E,
  {rows, last}: Holds<E>,
  row: R,
  value: Partial<R>,
  derived = {},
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
