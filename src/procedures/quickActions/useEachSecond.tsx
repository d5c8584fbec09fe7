import {useSyncExternalStore} from 'react';
import {steadyNow} from '../../platform/steadyClock';

const listeners = new Set<() => void>();
/** Whole seconds of the clock: all timers change their digits together, and a face shows the clock less the time that it began. */
let second = 0;
let next: ReturnType<typeof setTimeout> | undefined;

function tick() {
  const now = steadyNow();
  second = Math.floor(now / 1000);
  for (const listener of listeners) listener();
  next = setTimeout(tick, 1000 - (now % 1000));
}
function listen(listener: () => void) {
  listeners.add(listener);
  if (listeners.size === 1) tick();
  return () => {
    listeners.delete(listener);
    if (!listeners.size) clearTimeout(next);
  };
}
const never = () => () => {};

/** What `read` makes of the current second. One tick serves all; a screen redraws only when its own value changes. */
export const useEachSecond = <T extends string | number | boolean>(read: (second: number) => T, running = true): T =>
  useSyncExternalStore(running ? listen : never, () => read(second));
