import {applyMiddleware, compose, legacy_createStore, type Middleware, type Store, type StoreEnhancer} from 'redux';
import type {State} from '../state';
import {Logger} from './logger';
import {performWithMutexHOG} from './reportLock';
import {type Action, type Creator, isBatch} from './slice';

export type Put = (action: Action) => void;

/** What the logic behind a screen works on. */
export interface App {
  /** Dispatches; the workers that hear of it have done their first step when it returns. */
  readonly put: Put;
  /** The state now. */
  readonly state: () => State;
}
/** What a worker is given. */
export interface Job<A = Action> extends App {
  readonly action: A;
  /** The state right after the action and what it set off at once: a save takes the report's id and its content from here. */
  readonly at: State;
  /** Of a worker that a new action may end: ends its calls with it, since a silent one would keep its connection from others. */
  readonly signal?: AbortSignal | undefined;
}

/** Runs a worker for each of its actions. */
export interface Watcher {
  /** Printed when the worker fails; as text, since the build renames functions. */
  readonly name: string;
  readonly on: readonly {readonly type: string}[];
  readonly run: (job: Job<never>) => void | Promise<void>;
  /** Waits for its turn among all that read or write reports. */
  readonly lock?: boolean;
  /** For a save under the lock: what it writes, so that a newer save of the same takes a waiting one's place. */
  readonly writes?: (at: State) => string;
  /** Without the lock: a new action ends the run in progress, which then dispatches nothing more. */
  readonly latest?: boolean;
}

type ActionOf<C> = C extends (...args: never[]) => infer A ? A : Action;
/** A row of the watcher table; `run` knows the actions that `on` names. */
export const watcher = <const C extends readonly Creator[]>(
  row: Omit<Watcher, 'on' | 'run'> & {readonly on: C; readonly run: (job: Job<ActionOf<C[number]>>) => void | Promise<void>},
): Watcher => row as Watcher;

/** A developer tool that shows the store, where the browser has one. */
const inspector = () =>
  (globalThis as {__REDUX_DEVTOOLS_EXTENSION_COMPOSE__?: (options: object) => typeof compose}).__REDUX_DEVTOOLS_EXTENSION_COMPOSE__;

/** Screens hear of an action after its workers: by then its save has begun, and all that it set off at once is drawn in one go. */
const screensLast: StoreEnhancer = create => (reduce, initial) => {
  const store = create(reduce, initial);
  const screens = new Set<() => void>();
  let running = 0;
  let isChanged = false;
  store.subscribe(() => {
    isChanged = true;
  });
  return {
    ...store,
    dispatch: action => {
      running++;
      try {
        return store.dispatch(action);
      } finally {
        running--;
        if (!running && isChanged) {
          isChanged = false;
          for (const tell of [...screens]) tell();
        }
      }
    },
    subscribe: tell => {
      screens.add(tell);
      return () => void screens.delete(tell);
    },
  };
};

/** Reducers come first, then the rules' look at the action, then the workers. */
export function configureStore(
  reduce: (state: State | undefined, action: Action) => State,
  watchers: readonly Watcher[],
  rulesMiddleware: (state: () => State, dispatch: Put, action: Action) => void,
): Store<State, Action> {
  const listeners = new Map<string, Watcher[]>();
  for (const row of watchers) for (const {type} of row.on) listeners.set(type, [...(listeners.get(type) ?? []), row]);
  const newest = new Map<Watcher, AbortController>();

  const start = (row: Watcher, action: Action, at: State): Promise<void> => {
    const run = row.latest ? new AbortController() : undefined;
    if (run) {
      newest.get(row)?.abort();
      newest.set(row, run);
    }
    const job: Job = {
      action,
      at,
      state: store.getState,
      put: a => {
        if (!run?.signal.aborted) put(a);
      },
      signal: run?.signal,
    };
    const failed = (error: unknown) => {
      Logger.failure(row.name, error);
      put({type: 'pcr/THROW_PCR_EXCEPTION', exception: `${row.name}() error: ${error}`} as Action);
    };
    return (async () => row.run(job as Job<never>))().catch(failed);
  };
  const hear = (action: Action, loads = false) => {
    if (isBatch(action)) {
      for (const inner of action.actions) hear(inner, action.loads);
      return;
    }
    const rows = listeners.get(action.type);
    if (!rows) return;
    let at = store.getState();
    // Turns are taken in the order of the actions: what the workers below set off saves after this action's own turn.
    for (const row of rows) if (row.lock && !loads) void performWithMutexHOG(row.name, () => start(row, action, at), row.writes?.(at));
    for (const row of rows) if (!row.lock) void start(row, action, store.getState());
    // The turns above begin later, and with what the other workers have set off at once.
    at = store.getState();
  };

  /** What a dispatch by a worker has caused, while it is being reduced. */
  let caused: Action[] | undefined;
  const runner: Middleware = () => next => action => {
    const result = next(action);
    if (caused) caused.push(action as Action);
    else hear(action as Action);
    return result;
  };
  const rules: Middleware = api => next => action => {
    const result = next(action);
    rulesMiddleware(api.getState, api.dispatch as Put, action as Action);
    return result;
  };
  /** A worker's own action is heard before those that the rules add to it; a screen's after them. */
  const put: Put = action => {
    const outer = caused;
    const mine: Action[] = [];
    caused = mine;
    try {
      store.dispatch(action);
    } finally {
      caused = outer;
    }
    const own = mine.pop();
    for (const a of own ? [own, ...mine] : mine) hear(a);
  };
  const enhancer = (inspector()?.({trace: true, traceLimit: 25}) ?? compose)(screensLast, applyMiddleware(runner, rules));
  const store = legacy_createStore(reduce as never, enhancer as never) as Store<State, Action>;
  return store;
}
