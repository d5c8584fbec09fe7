import {filterKeys, hasAnyValue, isSame} from '../../platform/records';
import {type Action, batch, type Creator, type Effects} from '../../platform/slice';
import type {State} from '../../state';
import type {Form, FormField} from './formField';

/** An entry of a list, found again by its key. */
export interface CardEntry {
  readonly key: string;
}
type AtPlace = string | ((place: number) => string);

/** The entries of a list as a row among others: each is a card with fields of its own, and a button adds the next. */
export interface CardList<E extends CardEntry = CardEntry> {
  /** What an entry is called: "Phone" heads its cards with "Phone 1", "Phone 2". */
  readonly name: string;
  readonly list: (state: State) => readonly E[];
  /** An entry without values; one that differs from it in a field counts as filled. */
  readonly blank: E;
  /** The fields of the card at a place in the list, made by `rowsOf(cardSetters(…))`. */
  readonly fields: (place: number) => readonly FormField<E>[];
  readonly addLabel: string;
  readonly add: (state: State) => readonly Action[];
  readonly remove: (entry: E, state: State) => readonly Action[];
  /** Without it every card has the button that deletes it; all of them can be swiped away. */
  readonly hasDelete?: (entry: E) => boolean;
  readonly show?: (state: State) => boolean;
  /** Follows each change of a card, where the setters alone start no save. */
  readonly save?: () => Action;
  /** Whether a field still holds what the service usually answers: who types on it means another value. */
  readonly holdsUsual?: (state: State, entry: E, field: string) => boolean;
  /** A card's number alone heads it, or wide tablets have its title beside the fields. */
  readonly heading?: 'number' | 'beside';
  /** Classes of the grid in a card; "packed" for fields as wide as what they hold. */
  readonly grid?: string;
  /** The list's element id. */
  readonly id?: string;
  /** Element id of a card; its key, where that is left out. */
  readonly cardId?: (entry: E) => string;
  readonly testIds?: {readonly add?: string; readonly card?: AtPlace; readonly delete?: AtPlace; readonly swipe?: AtPlace};
}
/** Keeps the type of its entries within the row, as `group` does. */
export const cardList = <E extends CardEntry>(cards: CardList<E>) => cards as unknown as CardList;

/** A field's setter that is told which entry it changes, as all in a card are. */
type CardSetter<E, V> = ((value: V, entry: E, state: State) => Action) & {readonly type: string};
type CardSetters<E> = {readonly [F in keyof E & string]?: CardSetter<E, E[F]>};
/** The fields of a card for `rowsOf`: `rowsOf(cardSetters(newPhone(), {number: …, type: …}))`. */
export const cardSetters = <E extends CardEntry, S extends CardSetters<E>>(blank: E, setters: S & CardSetters<E>) => ({
  initial: blank,
  setters: setters as {readonly [F in keyof S & keyof E & string]: {readonly type: string}},
});
/** Out of a setter whose action carries the entry: `ofEntry(SET_PHONE, (number, phoneDetail) => ({number, phoneDetail}))`. */
export const ofEntry = <V, E, P extends object>(set: Creator<[carried: P]>, carry: (value: V, entry: E) => NoInfer<P>): CardSetter<E, V> =>
  Object.assign((value: V, entry: E) => set(carry(value, entry)), {type: set.type});
/** The same for all fields at once, where the value travels under its field's name and the entry under `as`. */
export const ofEntries = <As extends string, E extends CardEntry, F extends keyof E & string>(
  as: As,
  blank: E,
  setters: {readonly [K in F]: Creator<[carried: Record<K, E[K]> & Record<As, E>]>},
) => ({
  initial: blank,
  setters: Object.fromEntries(
    Object.entries(setters).map(([field, set]) => [
      field,
      ofEntry(set as Creator<[carried: object]>, (value, entry) => ({[field]: value, [as]: entry})),
    ]),
  ) as unknown as {readonly [K in F]: {readonly type: string}},
});
/** A list that is set as a whole: what adds, changes and removes its entries. `checks` names the setter by which a field is checked. */
export function wholeList<E extends CardEntry>(
  list: (state: State) => readonly E[],
  set: Creator<[entries: readonly E[]]>,
  fresh: () => E,
) {
  const change = (state: State, entry: E, value: Partial<E>) => list(state).map(e => (e.key === entry.key ? {...e, ...value} : e));
  return {
    list,
    blank: fresh(),
    add: (state: State) => [set([...list(state), fresh()])],
    remove: (entry: E, state: State) => [set(list(state).filter(({key}) => key !== entry.key))],
    setters: <F extends keyof E & string>(checks: {readonly [K in F]: string | undefined}) => ({
      initial: fresh(),
      setters: Object.fromEntries(
        Object.entries<string | undefined>(checks).map(([field, type = set.type]) => [
          field,
          Object.assign(
            (value: unknown, entry: E, state: State) => {
              const changed = set(change(state, entry, {[field]: value} as Partial<E>));
              // The rules about the field look at it again.
              return type === set.type ? changed : batch([changed, {type}]);
            },
            {type},
          ),
        ]),
      ) as unknown as {readonly [K in F]: {readonly type: string}},
    }),
  };
}

export function cardForm<E extends CardEntry>({list, blank, holdsUsual, save}: CardList<E>, key: string): Form<E> {
  // An entry that was just removed is still drawn once.
  const record = (state: State) => list(state).find(entry => entry.key === key) ?? blank;
  return {
    initial: blank,
    record,
    holdsUsual: (state, field) => holdsUsual?.(state, record(state), field) ?? false,
    keyed: true,
    ofEntry: true,
    save,
  };
}
export const isAnyCardFilled = (state: State, {list, blank, fields}: CardList) =>
  list(state).some(entry => fields(0).some(({field}) => !isSame(entry[field], blank[field])));

/**
 * What a slice does to the entries of a list: `SET_DOSE: entry.set('dose')`. The actions carry the entry under the name of the field
 * that keeps the one changed last. The slice also has each value as it was set last; an entry that is gone stays so.
 */
export function entryEffects<S extends object, K extends keyof S & string, E extends CardEntry>(
  e: Effects<S>,
  {list, last, fresh}: {readonly list: keyof S; readonly last: K; readonly fresh: () => E},
) {
  type Told = {readonly [N in K]: E};
  const entriesOf = (section: S) => section[list] as readonly E[];
  return {
    /** `derived` follows from the value in the entry, `also` in the section. */
    set: <F extends keyof E & string>(field: F, derived?: (value: E[F]) => Partial<E>, also?: (section: S) => Partial<S>) =>
      e.run((section, action: Pick<E, F> & Told) => {
        const value = {[field]: action[field]};
        const {[last]: entry} = action;
        const found = entriesOf(section).find(({key}) => key === entry.key);
        const changed = found && {...found, ...value, ...derived?.(action[field] as E[F])};
        const entries = entriesOf(section).map(other => (other === found && changed ? changed : other));
        const next = {...section, ...value, [last]: changed ?? entry, [list]: entries};
        return {...next, ...also?.(next)};
      }),
    add: (also?: Partial<S>) => e.run(section => ({...section, ...also, [list]: [...entriesOf(section), fresh()]})),
    remove: (also?: Partial<S>) =>
      e.run((section, action: Told) => ({
        ...section,
        [last]: action[last],
        ...also,
        [list]: entriesOf(section).filter(({key}) => key !== action[last].key),
      })),
  };
}

/** Entries in which something was documented, whatever the `ignored` fields hold. */
export const filledEntries = <E extends CardEntry>(entries: readonly E[], ignored: readonly (keyof E & string)[]): readonly E[] =>
  entries.filter(entry => hasAnyValue(filterKeys(entry, ignored)));
