import {useEffect, useEffectEvent, useRef, useSyncExternalStore} from 'react';
import {navigate, useHistoryState, usePathname} from 'wouter/use-browser-location';
import {device} from './device';
import {AppRoutes} from './routes';

/** The address of the page shown. */
export const usePath = () => usePathname();
/** Opens a page: `go('/home', {state: {showToast: true}})`. */
export const useGo = () => navigate;
/** What the page was opened with. */
export const usePassed = <T extends object>(): Partial<T> => useHistoryState<Partial<T> | null>() ?? {};

export const useOnline = () => useSyncExternalStore(device.onConnection, device.online);

/**
 * Runs once the page is left, whichever way. Who looks into the help guide comes back to the page as it was,
 * and so does who turns to one of the pages that belong to it.
 */
export function useLeave(run: () => void, related: readonly string[] = []) {
  const shown = useRef(false);
  const leave = useEffectEvent(() => {
    if (![AppRoutes.HELP_ROUTE, ...related].includes(location.pathname)) run();
  });
  useEffect(() => {
    shown.current = true;
    return () => {
      shown.current = false;
      // While developing, React takes every page away once and puts it back at once.
      queueMicrotask(() => {
        if (!shown.current) leave();
      });
    };
  }, []);
}
