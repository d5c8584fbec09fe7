/** A small value in the device's key-value storage. */
export const localItem = (key: string) => ({
  read: () => localStorage.getItem(key),
  write: (value: string) => localStorage.setItem(key, value),
  remove: () => localStorage.removeItem(key),
  /** The stored JSON; what can't be read counts as absent. */
  parse: <T>(): T | undefined => {
    try {
      return JSON.parse(localStorage.getItem(key) || 'null') ?? undefined;
    } catch {
      return undefined;
    }
  },
});
