import type {PicklistOption} from '../reference/picklistOption';

/** In the order of the user's language; options without a name come first. */
export const sortByName = <T extends {readonly name?: string | null}>(options: readonly T[]): readonly T[] => {
  const {compare} = new Intl.Collator();
  return options.toSorted((a, b) => compare(a.name ?? '', b.name ?? ''));
};

/** The first item with this id goes to the end of the list. */
export function moveItemToEnd<T extends {readonly id?: unknown}>(list: readonly T[], id: T['id']): readonly T[] {
  const found = id === null || id === undefined ? undefined : list.find(item => item.id === id);
  return found ? [...list.filter(item => item !== found), found] : list;
}

/**
 * The list with an item added, or with those items changed or deleted that have all values of `match`: every item when it is empty.
 */
export function updateListByMatch<T extends object>(
  list: readonly T[],
  item: Partial<T>,
  mode: 'ADD' | 'UPDATE' | 'DELETE',
  match: Partial<T> = {},
): readonly T[] {
  if (mode === 'ADD') return [...list, item as T];
  const fits = (other: T) => Object.entries(match).every(([key, value]) => other[key as keyof T] === value);
  return mode === 'DELETE' ? list.filter(other => !fits(other)) : list.map(other => (fits(other) ? {...other, ...item} : other));
}

/** Forms hold ids as text, code tables as they were sent. */
export const findOptionById = <T extends Pick<PicklistOption, 'id'>>(options: readonly T[], id: string): T | undefined =>
  options.find(option => String(option.id) === id);

type Comparable = string | number | boolean | null | undefined;

/** For sorting: a value before an absent one; 0 and the empty text count as absent. */
export function compareNullable(a: Comparable, b: Comparable): number {
  if (!a || !b) return Number(!a) - Number(!b);
  return Number(a > b) - Number(a < b);
}
