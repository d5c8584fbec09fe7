import type {PcrDocument} from '../../platform/pcrStore';

/**
 * Two tabs may have one report open, and an import changes it past both. So a save writes only what was changed here since
 * it was read. Three versions of each value tell what that is: `stored` on the device now, `mine` on the screen, and `known`,
 * as it was when it was read or stored from here last.
 *
 *                known      mine                 stored               merged
 *   heart rate   '72'       '75'                 '72'                 '75'                            changed here
 *   SpO2         '98'       '98'                 '97'                 '97'                            changed by the other tab
 *   given        [aspirin]  [aspirin, glucagon]  [aspirin, naloxone]  [aspirin, naloxone, glucagon]   lists go row by row
 *
 * A row is one value, and so is a chosen option: half of one and half of another would say what nobody has entered.
 */
export type Merge<V> = (stored: V, mine: V, known: V) => V;

export const isSame = (a: unknown, b: unknown) => a === b || JSON.stringify(a) === JSON.stringify(b);

/** Rows are told apart by `nameOf`, or by all that they say where two share a name. */
export const eachRow =
  <E>(nameOf: (row: E) => unknown): Merge<readonly E[]> =>
  (stored, mine, known) => {
    for (const name of [nameOf, JSON.stringify]) {
      const byName = (rows: readonly E[]) => new Map(rows.map(row => [name(row), row]));
      const [theirs, own, before] = [byName(stored), byName(mine), byName(known)];
      if (theirs.size < stored.length || own.size < mine.length || before.size < known.length) continue;
      const isChanged = (row: E) => !isSame(own.get(name(row)), before.get(name(row)));
      const kept = stored.map(row => (isChanged(row) ? own.get(name(row)) : row)).filter(row => row !== undefined);
      return [...kept, ...mine.filter(row => isChanged(row) && !theirs.has(name(row)))];
    }
    return mine;
  };
const rowName = (row: unknown) => {
  const {key, id, name} = Object(row) as {readonly key?: unknown; readonly id?: unknown; readonly name?: unknown};
  return key ?? JSON.stringify(id === undefined ? row : [id, name]);
};
const fields = eachRow<[field: string, value: unknown]>(([field]) => field);
export const eachField = <R extends object>(stored: R, mine: R, known: R) =>
  Object.fromEntries(fields(Object.entries(stored), Object.entries(mine), Object.entries(known))) as R;

/** `both` has the say where both sides have changed the value. */
export function merged<V>(stored: V, mine: V, known: V, both?: Merge<V>): V {
  if (isSame(mine, known)) return stored;
  if (isSame(stored, known)) return mine;
  if (both && stored && mine && known) return both(stored, mine, known);
  const lists = [stored, mine, known].map(value => value ?? []);
  return lists.every(Array.isArray) ? (eachRow(rowName)(...(lists as [[], [], []])) as V) : mine;
}
/** An entry whose fields are entered one by one. */
export const mergedEntry = <E extends object>(stored: E, mine: E, known: Partial<E>): E => ({
  ...mine,
  ...Object.fromEntries(
    Object.entries(stored).map(([field, value]) => [field, merged(value, mine[field as keyof E], known[field as keyof E])]),
  ),
});

/** The report opened or created last as it was then, with what was stored from here since. */
let opened: PcrDocument | undefined;
export const noteKnown = (report: PcrDocument) => {
  opened = report;
};
export const knownReport = (pcrId: string) => (opened?.pcrId === pcrId ? opened : undefined);
