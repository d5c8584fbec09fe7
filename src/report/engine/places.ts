/** A key of a record, or the entry of a list that has these values. */
type Step = string | Readonly<Record<string, unknown>>;
/** The way to a value in the report; as text, its keys are joined by dots. */
export type Place = string | readonly Step[];
export const stepsOf = (place: Place): readonly Step[] => (typeof place === 'string' ? place.split('.') : place);

const entryAt = (list: readonly object[], marks: object) =>
  list.findIndex(entry => Object.entries(marks).every(([key, value]) => entry[key as keyof object] === value));

/** The value at the place; undefined when something on the way there is missing. */
export function valueAt(holder: unknown, [step, ...rest]: readonly Step[]): unknown {
  if (step === undefined || holder === null || typeof holder !== 'object') return step === undefined ? holder : undefined;
  const inner = typeof step === 'string' ? holder[step as keyof object] : (holder as readonly object[])[entryAt(holder as [], step)];
  return valueAt(inner, rest);
}

/** A copy with the value at the place; what is missing on the way there is added, what lies beside it is shared. */
export function withValueAt<T>(holder: T, [step, ...rest]: readonly Step[], value: unknown): T {
  if (step === undefined) return value as T;
  if (typeof step === 'string') return {...holder, [step]: withValueAt(holder?.[step as keyof T], rest, value)};
  const list = (holder ?? []) as readonly object[];
  const place = entryAt(list, step);
  return (place < 0 ? [...list, withValueAt(step, rest, value)] : list.with(place, withValueAt(list[place] as object, rest, value))) as T;
}
