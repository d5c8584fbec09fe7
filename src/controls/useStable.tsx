import {useCallback, useLayoutEffect, useRef} from 'react';

/** The same function for good, which runs what was last given: what it is handed to needn't redraw. */
export function useStable<Args extends readonly unknown[]>(run: (...args: Args) => void): (...args: Args) => void {
  const latest = useRef(run);
  useLayoutEffect(() => {
    latest.current = run;
  });
  return useCallback((...args) => latest.current(...args), []);
}
