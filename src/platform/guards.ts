/**
 * How a page is left: each way out asks the guards of the page first. `go`, and with it all links, tabs and buttons, does so by itself, as
 * the browser's Back and Forward do; a sign-out or the closing of the chart goes through `leaveBy`. Redirects ask nobody.
 */

/** What keeps a page open. */
interface Reason {
  /** Something would be lost, and the crew decides; else the page stays until it is complete. */
  readonly isQuestion: boolean;
  /** Says so to the crew. */
  readonly tell: () => void;
}
/** Looks whether the page may be left for `path`, or for what is no page where that is ''. `leave` goes on there all the same. */
type Guard = (leave: () => void, path: string) => Reason | undefined;

/** Of the page shown, which sets them with `useGuard`. */
const guards = new Set<Guard>();
/** Those that have been answered: they ask no more while the page is being left. */
let answered = new WeakSet<Guard>();
export function guard(look: Guard) {
  guards.add(look);
  return () => void guards.delete(look);
}
/** A later question keeps the crew in the page after all: what it enters there from now on is asked about again. */
export function stay() {
  answered = new WeakSet();
}

/** What keeps the page open now, if anything does; the crew's answer to it may lead on by `way`. */
export function reasonToStay(way = () => {}, path = ''): Reason | undefined {
  for (const look of guards) {
    if (answered.has(look)) continue;
    const leave = () => {
      answered.add(look);
      leaveBy(way, path);
    };
    const reason = look(leave, path);
    if (reason) return reason;
  }
  return undefined;
}
/** Leaves the page, unless something keeps it open: for ways that are no address, too, such as a sign-out. */
export function leaveBy(way: () => void, path = '') {
  const reason = reasonToStay(way, path);
  if (reason) reason.tell();
  else way();
}
