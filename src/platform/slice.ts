/**
 * One slice of the state as a row: its initial record and, where they depart from the rule, its actions.
 * The rule: each field `someField` has the action `<prefix>/SET_SOME_FIELD` that carries and sets it.
 * A departure that sets a field takes that action's place: checks, rules and saves know one setter for each field.
 */
export interface Action {
  readonly type: string;
}
/** Makes one kind of action; `type` is its text. */
export type Creator<Args extends readonly unknown[] = readonly never[], Payload extends object = object> = ((
  ...args: Args
) => Action & Payload) & {readonly type: string};
export type Reduce = (state: object, action: Action) => object;

/** What an action carries and what it does to its slice. */
export interface Effect<Args extends readonly unknown[], Payload extends object, Field extends string = never> {
  /** The fields that it sets, an inner record's as `record.field`. */
  readonly sets?: readonly (Field | `${Field}.${string}`)[];
  readonly carry: (...args: Args) => Payload;
  readonly reduce?: Reduce;
}
type Fields<S> = keyof S & string;
type Carried<Payload extends object> = [keyof Payload] extends [never]
  ? []
  : Record<never, never> extends Payload
    ? [carried?: Payload]
    : [carried: Payload];

/** What an action sets beside the values that it carries; a function gets the record that holds them. */
type Also<S> = Partial<S> | ((state: S) => Partial<S>);
/** The departures from the rule. */
export interface Effects<S extends object> {
  /** Another name than SET_<FIELD>, or something set beside the field. */
  set<F extends Fields<S>>(field: F, also?: Also<S>): Effect<[value: S[F]], Pick<S, F>, F>;
  /** The value travels under another name than the field's. */
  named<N extends string, F extends Fields<S>>(name: N, field: F, also?: Also<S>): Effect<[value: S[F]], Record<N, S[F]>, F>;
  /** The setter of one field that carries others along; those that are left out stay. */
  setWith<F extends Fields<S>, O extends Fields<S>>(
    field: F,
    ...others: O[]
  ): Effect<[value: S[F], others?: Pick<S, O>], Pick<S, F | O>, F>;
  /** Several fields in one action, beside the setters that they have. */
  fields<F extends Fields<S>>(...fields: F[]): Effect<[values: Pick<S, F>], Pick<S, F>>;
  /** Setters without underscores between the words: SET_SOMEFIELD. */
  joined<F extends Fields<S>>(...fields: F[]): {[I in F as `SET_${Uppercase<I>}`]: Effect<[value: S[I]], Pick<S, I>, I>};
  /** The fields of an inner record, each with its setter by the same rule and with departures of its own. */
  inner<F extends Fields<S>, E extends AnyEffects = Record<never, never>>(
    field: F,
    departures?: (effects: Effects<S[F] & object>) => E,
  ): {
    [N in keyof AllEffects<S[F], E>]: AllEffects<S[F], E>[N] extends Effect<infer Args, infer Payload, string>
      ? Effect<Args, Payload, F>
      : never;
  };
  /** A whole record that takes the slice's place. */
  replace<N extends string>(name: N): Effect<[record: S], Record<N, S>>;
  /** A record laid over the slice: what it lacks stays. */
  merge<N extends string>(name: N, also?: Partial<S>): Effect<[record: Partial<S>], Record<N, Partial<S>>>;
  /** Back to the initial record, but for what `keep` gives (kept fields, a fresh key). */
  reset(keep?: (state: S) => Partial<S>): Effect<[], object>;
  /** Changes nothing here: it starts workers. */
  event<Payload extends object = Record<never, never>>(): Effect<Carried<Payload>, Payload>;
  /** The few that need a function. */
  run<Payload extends object = Record<never, never>>(reduce: (state: S, action: Payload) => S): Effect<Carried<Payload>, Payload>;
}

type Snake<Text extends string, Before extends string = '', Done extends string = ''> = Text extends `${infer C}${infer Rest}`
  ? Snake<Rest, C, `${Done}${C extends Lowercase<C> ? '' : Before extends Uppercase<Before> ? '' : '_'}${Uppercase<C>}`>
  : Done;
type Setter<F extends string> = `SET_${Snake<F>}`;
const nameOfSetter = (field: string) => `SET_${field.replace(/([a-z])([A-Z])/g, '$1_$2').toUpperCase()}`;

// biome-ignore lint/suspicious/noExplicitAny: stands for every effect; the builder gives each its own types
type AnyEffect = Effect<any, any, string>;
type AnyEffects = Record<string, AnyEffect>;
type FieldOf<E> = {[N in keyof E]: E[N] extends Effect<never, object, infer F> ? F : never}[keyof E];
/** The departures, and by the rule the setters of all fields that these don't set. */
type AllEffects<S, E> = Omit<{[F in Fields<S> as Setter<F>]: Effect<[value: S[F]], Pick<S, F>, F>}, keyof E | Setter<FieldOf<E>>> & E;
type Creators<S extends object, E> = {
  [N in keyof AllEffects<S, E>]: AllEffects<S, E>[N] extends Effect<infer Args, infer Payload, string> ? Creator<Args, Payload> : never;
};

export interface Slice<S extends object = object, Do = unknown> {
  readonly initial: S;
  /** The slice's action creators by name. */
  readonly do: Do;
  /** The setter of each field, whatever its name; of an inner record's fields under `record.field`. */
  readonly setters: {readonly [F in Fields<S> | `${Fields<S>}.${string}`]: Creator<[value: never]>};
  readonly effects: ReadonlyMap<string, Reduce>;
}

const carry = (field: string) => (value: unknown) => ({[field]: value});
const effectsOf = <S extends object>(initial: S): Effects<S> => {
  const named = (name: string, field: string, also?: Also<S>): AnyEffect => ({
    sets: [field],
    carry: carry(name),
    reduce: (state, action) => {
      const next = {...state, [field]: action[name as keyof Action]};
      return {...next, ...(typeof also === 'function' ? also(next as S) : also)};
    },
  });
  const carried = (payload?: object) => ({...payload});
  const fields = (...fields: string[]): AnyEffect => ({
    carry: carried,
    reduce: (state, action) => ({
      ...state,
      ...Object.fromEntries(fields.flatMap(f => (f in action ? [[f, action[f as keyof Action]]] : []))),
    }),
  });
  const effects = {
    set: (field: string, also?: Also<S>) => named(field, field, also),
    named,
    fields,
    setWith: (field: string, ...others: string[]): AnyEffect => ({
      ...fields(field, ...others),
      sets: [field],
      carry: (value: unknown, others?: object) => ({[field]: value, ...others}),
    }),
    joined: (...fields: string[]) => Object.fromEntries(fields.map(f => [`SET_${f.toUpperCase()}`, named(f, f)])),
    inner: (field: string, departures?: (effects: Effects<object>) => AnyEffects): AnyEffects => {
      const lift = ({sets, carry, reduce}: AnyEffect): AnyEffect => ({
        carry,
        sets: sets?.map(inner => `${field}.${inner}`),
        reduce: reduce && ((state, action) => ({...state, [field]: reduce(state[field as never], action)})),
      });
      const rows = allEffects(initial[field as keyof S] as object, departures);
      return Object.fromEntries(Object.entries(rows).map(([name, effect]) => [name, lift(effect)]));
    },
    replace: (name: string): AnyEffect => ({carry: carry(name), reduce: (_, action) => action[name as keyof Action] as never as object}),
    merge: (name: string, also?: object): AnyEffect => ({
      carry: carry(name),
      reduce: (state, action) => ({...state, ...(action[name as keyof Action] as never as object), ...also}),
    }),
    reset: (keep?: (state: S) => Partial<S>): AnyEffect => ({
      carry: carried,
      reduce: state => (keep ? {...initial, ...keep(state as S)} : initial),
    }),
    event: (): AnyEffect => ({carry: carried}),
    run: (reduce: Reduce): AnyEffect => ({carry: carried, reduce}),
  };
  return effects as unknown as Effects<S>;
};
function allEffects<S extends object>(initial: S, departures?: (effects: Effects<S>) => AnyEffects): AnyEffects {
  const build = effectsOf(initial);
  const own = departures?.(build) ?? {};
  const set = new Set(Object.values(own).flatMap(({sets = []}) => sets.map(field => field.split('.')[0])));
  const byRule = Object.keys(initial).filter(field => !set.has(field));
  const named = byRule.flatMap(field => {
    const name = nameOfSetter(field);
    const departure = own[name];
    // The name may have gone to another field's setter.
    if (departure?.sets) return [];
    return [[name, departure ? {...departure, sets: [field]} : build.set(field as Fields<S>)]];
  });
  return {...own, ...Object.fromEntries(named)};
}

/** `departures` are named as in SET_SOME_FIELD; a name with a slash is the action's whole text. */
export function slice<S extends object, E extends AnyEffects = Record<never, never>>(
  prefix: string,
  initial: S,
  departures?: (effects: Effects<S>) => E,
): Slice<S, Creators<S, E>> {
  const effects = new Map<string, Reduce>();
  const setters: Record<string, Creator<[value: never]>> = {};
  const creators = Object.entries(allEffects(initial, departures)).map(([name, {sets = [], carry, reduce}]) => {
    const type = name.includes('/') ? name : `${prefix}/${name}`;
    if (reduce) effects.set(type, reduce);
    const creator = Object.assign((...args: never[]) => ({type, ...carry(...args)}), {type});
    for (const field of sets) setters[field] ??= creator;
    return [name, creator];
  });
  return {initial, effects, setters: setters as Slice<S>['setters'], do: Object.fromEntries(creators) as Creators<S, E>};
}

/** The state that a table of slices holds. */
export type StateOf<Table> = {readonly [K in keyof Table]: Table[K] extends Slice<infer S> ? S : never};

/** Several actions reduced in one step, so that screens redraw once. What `loads` fills in starts no save. */
const BATCH = 'store/BATCH';
interface Batch extends Action {
  readonly actions: readonly Action[];
  readonly loads: boolean;
}
export const batch = (actions: readonly Action[], loads = false): Batch => ({type: BATCH, actions, loads});
export const isBatch = (action: Action): action is Batch => action.type === BATCH;

/** Records handed out once and shared by all: a change in place fails at once instead of leaking into the next report. */
const freeze = <T>(value: T): T => {
  if (value && typeof value === 'object' && !Object.isFrozen(value) && !ArrayBuffer.isView(value)) {
    Object.freeze(value);
    for (const inner of Object.values(value)) freeze(inner);
  }
  return value;
};

/** One look-up by type text, whatever the number of slices. */
export function reducerOf<Table extends Record<string, Slice>>(table: Table, frozen: boolean) {
  type State = StateOf<Table>;
  const keep = frozen ? freeze : <T>(value: T) => value;
  const heard = new Map<string, [key: string, reduce: Reduce][]>();
  for (const [key, {effects}] of Object.entries(table))
    for (const [type, reduce] of effects) heard.set(type, [...(heard.get(type) ?? []), [key, reduce]]);
  const initial = keep(Object.fromEntries(Object.entries(table).map(([key, {initial}]) => [key, initial])) as State);
  const reduce = (state: State = initial, action: Action): State => {
    if (isBatch(action)) return action.actions.reduce<State>(reduce, state);
    const effects = heard.get(action.type);
    if (!effects) return state;
    const changed = Object.fromEntries(effects.map(([key, reduce]) => [key, keep(reduce(state[key] as object, action))]));
    return keep({...state, ...changed});
  };
  return reduce;
}
