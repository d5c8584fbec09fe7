/** Nobody presses twice on purpose in less time. */
export const BOUNCE = 300;
/** What rests longer on the screen is a hand; as browsers have it for a single finger. */
export const LONGEST_TAP = 500;
/** A finger that bounces comes down as near as this. */
const SLACK = 30;

type Click = Pick<MouseEvent, 'detail' | 'timeStamp' | 'clientX' | 'clientY'> & Partial<Pick<PointerEvent, 'pointerType' | 'target'>>;
/** The last press that was no bounce: what comes long enough after it counts, however often the finger bounced. */
let last: Click = {detail: 0, timeStamp: Number.NEGATIVE_INFINITY, clientX: 0, clientY: 0};
let noted = last;
/** Whether the latest press came down where the one before did, and whether so soon that it is a bounce. */
let isNear = false;
let isSecond = false;

/** A press on a label comes a second time, for the field that it names. */
const isPassedOn = ({target: label}: Click, {target: field}: Click) =>
  field && field !== label && (label as Partial<Element> | undefined)?.closest?.('label')?.control === field;

function note(click: Click) {
  const before = noted;
  noted = click;
  if (click === before || isPassedOn(before, click)) return;
  // A press by key or script has no place, and 0 as detail. Mice count; of taps that number can't be trusted: some phones always say 1.
  isNear =
    click.detail > (click.pointerType === 'mouse' ? 1 : 0) &&
    Math.hypot(click.clientX - last.clientX, click.clientY - last.clientY) < SLACK;
  isSecond = isNear && click.timeStamp - last.timeStamp < BOUNCE;
  if (!isSecond) last = click;
}
/** What the first half has opened in the place of what it pressed knows nothing of the second. */
function hear(click: MouseEvent) {
  const pressed = last as MouseEvent;
  note(click);
  if (!isSecond || (pressed.target as Node).isConnected) return;
  click.preventDefault();
  click.stopPropagation();
}
/** Enter held down means one press, too: the browser would press the button again and again. */
function hearKey(event: KeyboardEvent) {
  const {key, repeat, target} = event;
  if (!repeat || key !== 'Enter' || !(target as Partial<Element>).closest?.('button, a, [role=button]')) return;
  event.preventDefault();
  event.stopPropagation();
}
if (typeof window !== 'undefined') {
  window.addEventListener('click', hear, {capture: true});
  window.addEventListener('keydown', hearKey, {capture: true});
}

/** Whether a click is the second half of a double tap: a finger that bounces means one press. */
export function isBounce(click: Click): boolean {
  note(click);
  return isSecond;
}

interface Press {
  readonly nativeEvent: Click;
  readonly stopPropagation: () => void;
}
/** For what stands round buttons: a bounce presses none of them. */
export const deafToBounces = {
  onClickCapture: (press: Press) => {
    if (isBounce(press.nativeEvent)) press.stopPropagation();
  },
};
/** Keeps presses from what stands within until it hears one. After that it may be pressed as fast as fingers go. */
function deafUntil(hearsFirst: (click: Click) => boolean) {
  let hears = false;
  return (press: Press) => {
    hears ||= hearsFirst(press.nativeEvent);
    if (!hears) press.stopPropagation();
  };
}
/** For what opens at a press: a bounce of that presses nothing there. */
export const deafAtFirst = () => deafUntil(click => !isBounce(click));

let isOpening = false;
/** Said by a press that opens buttons which document at once: the browser's way back opens them without any. */
export const opensButtons = () => {
  isOpening = true;
};
/** For these buttons: who taps again where they were opened, while the device was busy, hasn't seen them. */
export function deafUntilSeen() {
  const since = performance.now();
  const isOpened = isOpening;
  isOpening = false;
  return deafUntil(({timeStamp}) => !isOpened || !isNear || timeStamp - since > BOUNCE);
}
