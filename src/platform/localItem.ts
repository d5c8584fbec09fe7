/** Stored JSON; what can't be read counts as absent. */
export const parsed = <T>(json: string | null): T | undefined => {
  try {
    return JSON.parse(json || 'null') ?? undefined;
  } catch {
    return undefined;
  }
};

/** A small value in the device's key-value storage. */
export const localItem = (key: string) => ({
  read: () => localStorage.getItem(key),
  write: (value: string) => localStorage.setItem(key, value),
  remove: () => localStorage.removeItem(key),
  parse: <T>() => parsed<T>(localStorage.getItem(key)),
});

/** A stored list of pairs, as a map in their order. */
export const localMap = <Value>(key: string) => ({
  read: () => {
    const pairs = localItem(key).parse<[string, Value][]>();
    return new Map(Array.isArray(pairs) ? pairs : []);
  },
  write: (map: ReadonlyMap<string, Value>) => localItem(key).write(JSON.stringify([...map])),
});

/** Whether the browser lets the page store anything: where it blocks cookies, it blocks databases and files with them, and mere access fails. */
export const canStore = (): boolean => {
  try {
    return Boolean(localStorage);
  } catch {
    return false;
  }
};
