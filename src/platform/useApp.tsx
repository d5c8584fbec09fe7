import {useMemo} from 'react';
import {useSelector, useStore} from 'react-redux';
import type {State} from '../state';
import type {Action} from './slice';
import type {App} from './store';

export type {App} from './store';

/** Stays the same object for the whole run: a screen that only dispatches never redraws. */
export function useApp(): App {
  const store = useStore<State, Action>();
  return useMemo(() => ({put: store.dispatch, state: store.getState}), [store]);
}
/** One value of the state; the screen redraws only when it changes. */
export const useValue = useSelector.withTypes<State>();
