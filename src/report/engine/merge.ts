import {valueAt, withValueAt} from './places';

/**
 * Two tabs may have one report open, and an import changes it past both. So a save writes only what was changed here since
 * it was read. Three versions of each value tell what that is: `stored` on the device now, `mine` on the screen, and `known`,
 * as the screen was when it was filled or stored last.
 *
 *                known      mine                 stored               merged
 *   heart rate   '72'       '75'                 '72'                 '75'                            changed here
 *   SpO2         '98'       '98'                 '97'                 '97'                            changed by the other tab
 *   given        [aspirin]  [aspirin, glucagon]  [aspirin, naloxone]  [aspirin, naloxone, glucagon]   lists go row by row
 *   weight       '70' kg    '72' kg              '154' lb             '72' kg                         one value in two fields
 *
 * A row is one value, and so is a chosen option: half of one and half of another would say what nobody has entered.
 */
export const isSame = (a: unknown, b: unknown) => a === b || JSON.stringify(a) === JSON.stringify(b);

type Rows<Row = unknown> = readonly Row[];
/** What tells a row from the others of its list. Two rows that share one of these can't stand side by side. */
export type NamesOf<Row = never> = (row: Row) => readonly unknown[];
const namesOf: NamesOf<unknown> = row => {
  const {key, quesId, procId, crewId, id, name, locationId} = Object(row) as Readonly<Record<string, unknown>>;
  return [JSON.stringify(key ?? quesId ?? procId ?? crewId ?? [id, name, locationId])];
};
const whole = (row: unknown) => [JSON.stringify(row)];
function without<Row>(rows: Rows<Row>, others: Rows<Row>): Rows<Row> {
  const there = new Set(others.flatMap(whole));
  return rows.filter(row => !there.has(JSON.stringify(row)));
}
/** Rows that were changed here take their place in the list or join it, and those that were removed here go. */
function mergedRows<Row>(stored: Rows<Row>, mine: Rows<Row>, known: Rows<Row>, namesOf: NamesOf<Row>): Rows<Row> {
  const areUnique = (rows: Rows<Row>) => new Set(rows.flatMap(namesOf)).size === rows.flatMap(namesOf).length;
  // Where two rows share a name, all that they say tells them apart.
  const names = [stored, mine, known].every(areUnique) ? namesOf : whole;
  const joining = new Set(without(mine, known));
  const now = new Map<unknown, Row | undefined>();
  for (const row of without(known, mine)) for (const name of names(row)) now.set(name, undefined);
  for (const row of joining) for (const name of names(row)) now.set(name, row);
  const left = stored.flatMap(row => {
    const changed = names(row).filter(name => now.has(name));
    const next = changed.map(name => now.get(name)).find(next => next && joining.delete(next));
    return changed.length ? (next ?? []) : row;
  });
  return [...left, ...joining];
}

/** A field, or a field of an inner record. */
type Field = readonly string[];
const nameOf = (field: Field) => field.join('.');
const UNIT = /(Units?|Bool|Type|Degrees|Method)$/;
/** By what else the names of fields that say one thing differ. */
const ASIDE = /^(dt|unk)|(PNNVs?|DateTime|Date|Time)$/g;
/**
 * Fields, those side by side that say one thing: a number with its unit, a day with its hour, a value with the reason why there
 * is none, a row that is being entered. Their names tell; `together` names others.
 */
export function inValues(fields: readonly Field[], together: readonly (readonly string[])[] = []): readonly (readonly Field[])[] {
  const values = new Map<unknown, Field[]>();
  const names = new Set(fields.map(nameOf));
  for (const field of fields) {
    const name = nameOf(field);
    const holder = nameOf(field.slice(0, -1));
    const stem = names.has(`${holder}.key`) ? holder : name.replace(UNIT, '').replace(ASIDE, '');
    const value = together.find(names => names.includes(name)) ?? stem;
    values.set(value, [...(values.get(value) ?? []), field]);
  }
  return [...values.values()];
}

/** Options say one thing; lists hold several, and so do other records. */
const isOne = (value: unknown) => typeof value !== 'object' || value === null || ['key', 'id', 'name'].some(mark => mark in value);
type Names = {readonly [list: string]: NamesOf | undefined};
/** The fields of one value. Of two words the last one counts, in all of them; while they agree, lists go row by row. */
function mergedValue(fields: readonly Field[], stored: Rows, mine: Rows, known: Rows, names: Names): Rows {
  if (isSame(stored, known)) return mine;
  // Pages show the usual unit before there is a number.
  const isUnit = (n: number) => fields.length > 1 && UNIT.test(nameOf(fields[n] ?? []));
  const isNumber = mine.some((value, n) => value && !isUnit(n));
  const isChanged = mine.map((value, n) => !isSame(value, known[n]) && (isNumber || !isUnit(n)));
  if (!isChanged.includes(true)) return stored;
  // Lists of one value are one list: what was found here isn't among what another tab missed.
  const rowsOf = (values: Rows) => values.flatMap((value, n) => (Array.isArray(value) ? value.map(row => ({n, row})) : []));
  const [theirs, own, before] = [rowsOf(stored), rowsOf(mine), rowsOf(known)];
  if (mine.some((value, n) => isOne(value) && !isSame(value, stored[n]))) {
    // Who only takes rows away says nothing of the rest.
    const isSaid = mine.some((value, n) => isChanged[n] && isOne(value)) || without(own, before).length > 0;
    return isSaid ? mine : stored;
  }
  const rows = mergedRows(theirs, own, before, ({n, row}) => (names[nameOf(fields[n] ?? [])] ?? namesOf)(row as never));
  return mine.map((value, n) => {
    if (Array.isArray(value)) return rows.filter(row => row.n === n).map(({row}) => row);
    return isOne(value) ? value : mergedEntry(Object(stored[n]), value as object, Object(known[n]));
  });
}
export const mergedRecord = <R extends object>(values: readonly (readonly Field[])[], stored: R, mine: R, known: R, names: Names = {}): R =>
  values.reduce((record, fields) => {
    const of = (record: R) => fields.map(field => valueAt(record, field));
    const theirs = of(stored);
    const merged = mergedValue(fields, theirs, of(mine), of(known), names);
    return fields.reduce((record, field, n) => (merged[n] === theirs[n] ? record : withValueAt(record, field, merged[n])), record);
  }, stored);
/** An entry whose fields are entered one by one. */
export const mergedEntry = <E extends object>(stored: E, mine: E, known: E, together?: readonly (readonly string[])[]): E => {
  const fields = Object.keys({...stored, ...mine}).map(field => [field]);
  return mergedRecord(inValues(fields, together), stored, mine, known);
};
