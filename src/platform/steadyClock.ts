/** By how much the device's clock was set back since the start. */
let back = 0;
let last = {now: Date.now(), running: performance.now()};
/** Less is the clock keeping in step. */
const SET_BACK = 1000;

/** The time as `Date.now()` gives it, but for a clock that is set back: what is timed runs on. */
export function steadyNow(): number {
  const running = performance.now();
  const due = last.now + running - last.running;
  // While the device sleeps, its clock alone goes on.
  const lag = due - (Date.now() + back);
  if (lag > SET_BACK) back += lag;
  last = {now: Math.round(Date.now() + back), running};
  return last.now;
}
/** What the device's clock shows at such a time. */
export const clockAt = (steady: number): Date => new Date(steady - back);
