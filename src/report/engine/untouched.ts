import type {Entry} from '../../reference/entryKinds';

/** Set by screens and saves, never by the crew. */
const OWN = ['key', 'addToTimeline', 'updateInputRows'];

/** Whether nothing was entered. `ignored` names what the kind's page sets by itself. */
export function isUntouched(initial: object, entry: object, ignored: readonly string[] = []): boolean {
  const values = (record: object) =>
    JSON.stringify(
      Object.entries(record)
        .filter(([field]) => !OWN.includes(field) && !ignored.includes(field))
        .sort(),
    );
  return values(initial) === values(entry);
}
/** Whether an entry's page may be left: what holds values needs its date and time. */
export const mayLeave = (initial: object, entry: Entry, ignored?: readonly string[]): boolean =>
  Boolean(entry.date && entry.time) || (entry.pta && !entry.date && !entry.time) || isUntouched(initial, entry, ignored);
