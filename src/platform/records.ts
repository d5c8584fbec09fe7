import {Logger} from './logger';

export const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null && !Array.isArray(value);

/** The records of a list; what else stands there, or in its place, is left out. */
export const recordsOf = <T extends object>(rows: readonly T[] | undefined | null): readonly T[] =>
  Array.isArray(rows) ? rows.filter((row): row is T => isRecord(row)) : [];

/** Something is documented at any depth: 0 counts, an empty text, false and an empty list don't. */
export const hasAnyValue = (value: unknown): boolean =>
  value !== null && typeof value === 'object' ? Object.values(value).some(hasAnyValue) : Boolean(value) || value === 0;

/** What can be shown of a value where a text belongs: imports have written numbers there, and records. */
export const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

/** Whether two values say the same, also when they are two records. */
export const isSame = (a: unknown, b: unknown) => a === b || JSON.stringify(a) === JSON.stringify(b);
const sorted = (record: object) => JSON.stringify(Object.fromEntries(Object.entries(record).toSorted(([a], [b]) => (a < b ? -1 : 1))));
/** Whether a section still is as it began; the order of inner keys counts, fields without a value don't. */
export const isEqualIgnoringKeyOrder = (a: object, b: object) => sorted(a) === sorted(b);

/** A copy without the listed keys, or with only them. */
export function filterKeys<T extends object, K extends keyof T & string>(record: T, keys: readonly K[], mode?: 'filterout'): Omit<T, K>;
export function filterKeys<T extends object, K extends keyof T & string>(record: T, keys: readonly K[], mode: 'filterin'): Pick<T, K>;
export function filterKeys(record: object, keys: readonly string[], mode = 'filterout') {
  return Object.fromEntries(Object.entries(record).filter(([key]) => keys.includes(key) === (mode === 'filterin')));
}

/** How a table names a value of a record: by its key, or by a function for what lies deeper. */
type Getter<T extends object> = (keyof T & string) | ((record: T) => unknown) | null;
export function getValueOrNull<T extends object>(getter: Getter<T>, record: T): unknown {
  if (typeof getter !== 'function') return getter !== null && Object.hasOwn(record, getter) ? record[getter] : null;
  try {
    return getter(record);
  } catch (error) {
    const {message, stackTrace} = error as Error & {stackTrace?: string};
    Logger.error(`Error produced during getValueOrNull invocation: ${message} ${stackTrace}`);
    return null;
  }
}
