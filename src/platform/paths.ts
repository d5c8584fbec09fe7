/** Where a value lies in a record: its keys, or their text joined by dots. */
type Path = string | readonly string[];

/** Paths also come from the server: these keys would reach what all records share. */
const REFUSED = ['__proto__', 'prototype', 'constructor'];

const keysOf = (path: Path): readonly string[] => {
  const keys = typeof path !== 'string' ? path : path ? path.split('.') : [];
  const refused = keys.find(key => REFUSED.includes(key));
  if (refused) throw new Error(`Path ${keys.join('.')} holds the refused key ${refused}`);
  return keys;
};
const recordAt = (value: unknown, key: string): Record<string, unknown> => {
  if (typeof value !== 'object' || value === null) throw new TypeError(`No record to hold ${key}`);
  return value as Record<string, unknown>;
};
const inner = (value: unknown, key: string) => {
  const record = recordAt(value, key);
  return Object.hasOwn(record, key) ? record[key] : undefined;
};

/** The value at the path; null when a key is missing. */
export function getByPath(record: object, path: Path): unknown {
  let value: unknown = record;
  for (const key of keysOf(path)) {
    value = inner(value, key);
    if (value === undefined) return null;
  }
  return value;
}

/** Changes the record in place, with a new record for each key missing on the way. Without a value the last key gets one too, if it is missing. */
export function setByPath(record: object, path: Path, value?: unknown): void {
  const keys = keysOf(path);
  let at: unknown = record;
  keys.forEach((key, n) => {
    const holder = recordAt(at, key);
    if (n === keys.length - 1 && value !== undefined) holder[key] = value;
    else if (inner(holder, key) === undefined) holder[key] = {};
    at = holder[key];
  });
}

/** A copy of the record with the value at the path; what lies beside the path is shared with it. */
export function withByPath<T extends object>(record: T, path: Path, value: unknown): T {
  const [key = '', ...rest] = keysOf(path);
  const changed = rest.length ? withByPath((inner(record, key) ?? {}) as object, rest, value) : value;
  return Object.assign(Array.isArray(record) ? [...record] : {...record}, {[key]: changed}) as T;
}

/** Changes the record in place; a path that isn't there changes nothing. */
export function deleteByPath(record: object, path: Path): void {
  const keys = keysOf(path);
  const last = keys.at(-1);
  let at: unknown = record;
  for (const key of keys.slice(0, -1)) {
    at = inner(at, key);
    if (at === undefined) return;
  }
  if (last) delete recordAt(at, last)[last];
}

/** Changes the record in place; a missing value arrives as null. */
export function moveByPath(record: object, from: Path, to: Path): void {
  const value = getByPath(record, from);
  setByPath(record, to, value);
  deleteByPath(record, from);
}
