import {useEffect, useEffectEvent, useRef, useSyncExternalStore} from 'react';
import {navigate} from 'wouter/use-browser-location';
import {device} from './device';
import {leaveBy, reasonToStay} from './guards';
import {AppRoutes} from './routes';

/** The page shown; `place` counts those on the way there. The browser is elsewhere for a moment when Back is pressed on a page that stays open. */
let shown = {path: '', passed: null as object | null, place: 0};
const read = (): typeof shown => ({path: location.pathname, passed: history.state, place: history.state?.place ?? 0});

const listeners = new Set<() => void>();
function arrive() {
  shown = read();
  for (const listener of listeners) listener();
}
const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/** Shows the page of the browser's address from now on. */
export function followBrowser() {
  arrive();
  for (const move of ['pushState', 'replaceState']) addEventListener(move, arrive);
  // The browser follows its own Back and Forward before anybody can be asked. It is led back to the page that stays open: where pages
  // are added instead, it takes them for a trap, and the next Back leaves the whole application.
  let tell: (() => void) | undefined;
  addEventListener('popstate', () => {
    const {path, place} = read();
    const steps = place - shown.place;
    const reason = steps ? reasonToStay(() => history.go(steps), path) : undefined;
    if (reason) {
      // Told once the browser is there: a second Back would answer before, and end its way.
      tell = reason.tell;
      history.go(-steps);
      return;
    }
    arrive();
    if (!steps) tell?.();
    tell = undefined;
  });
}

interface Move {
  /** Puts the page in the place of the one shown, which has lost its ground: it is left without a question. */
  readonly replace?: boolean;
  /** What the page is opened with. */
  readonly state?: object | null;
}
/** Opens a page, unless the one shown stays open: `go('/home', {state: {showToast: true}})`. */
export function go(path: string, {replace = false, state}: Move = {}) {
  const way = () => navigate(path, {replace, state: {...state, place: shown.place + (replace ? 0 : 1)}});
  if (replace) way();
  else leaveBy(way, path);
}
export const useGo = () => go;
export const pathShown = () => shown.path;

/** The address of the page shown. */
export const usePath = () => useSyncExternalStore(subscribe, pathShown);
/** What the page was opened with. */
export const usePassed = <T extends object>(): Partial<T> => useSyncExternalStore(subscribe, () => shown.passed) ?? {};
/** For the links and redirects of wouter. */
export const useAddress = () => [usePath(), go] as [string, typeof go];

export const useOnline = () => useSyncExternalStore(device.onConnection, device.online);

/** Whether a page that belongs to another is opened, or the help guide: who looks there comes back to the page as it was. */
export const belongsTo = (related: readonly string[], path: string) => [AppRoutes.HELP_ROUTE, ...related].includes(path);

/** Runs once the page is left, whichever way, but not for those that belong to it. What may keep it open says `useGuard`. */
export function useLeave(run: () => void, related: readonly string[] = []) {
  const isMounted = useRef(false);
  const leave = useEffectEvent(() => {
    if (!belongsTo(related, shown.path)) run();
  });
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
      // While developing, React takes every page away once and puts it back at once.
      queueMicrotask(() => {
        if (!isMounted.current) leave();
      });
    };
  }, []);
}
