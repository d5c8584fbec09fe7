/** Nobody presses twice on purpose in less time. */
const BOUNCE = 300;
let last = Number.NEGATIVE_INFINITY;

/** Whether a click is the second half of a double tap: a finger that bounces means one press. To be asked once of each click. */
export function isBounce({detail, timeStamp}: Pick<UIEvent, 'detail' | 'timeStamp'>): boolean {
  const since = timeStamp - last;
  last = timeStamp;
  return detail > 1 && since < BOUNCE;
}
