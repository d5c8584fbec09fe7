/** Pixels of the drawing for each of the page: enough for a fine line, and the report holds every signature several times. */
const SCALE = 1.5;
const PEN = 2.5 * SCALE;

interface Point {
  readonly x: number;
  readonly y: number;
}
const between = (a: Point, b: Point): Point => ({x: (a.x + b.x) / 2, y: (a.y + b.y) / 2});
/** What has never been further than this from where it came down, in pixels of the drawing, rests there. */
const SLACK = 12 * SCALE;

interface Line {
  readonly pointer: number;
  readonly left: number;
  readonly top: number;
  last: Point;
  middle: Point;
  /** How wide it touches the paper, where it came down, and the paper before. */
  readonly width: number;
  readonly first: Point;
  readonly before: ImageData;
  isResting: boolean;
}
/** A hand that was laid on the paper before its finger came down. */
const isHand = ({width, isResting}: Line, finger: PointerEvent) => isResting && finger.width <= width;

/**
 * Makes a canvas a paper to sign on. One finger or pen draws at a time, also beside a hand that rests there, and each line is told as a
 * "data:" address of the whole drawing.
 * `show` draws another one; what the paper has drawn itself is never drawn anew under the pen.
 */
export function paperOn(canvas: HTMLCanvasElement, onDrawn: (drawing: string) => void) {
  // In the memory of the page itself: the system may end what draws for a page in the background, and its ink would be gone.
  const context = canvas.getContext('2d', {willReadFrequently: true}) as CanvasRenderingContext2D;
  let shown = '';
  let wanted = '';
  let isLoading = false;
  let line: Line | undefined;

  const sizes = () => [Math.round(canvas.clientWidth * SCALE), Math.round(canvas.clientHeight * SCALE)] as const;
  /** A drawing made on a wider screen shrinks to fit, but keeps its proportions. */
  const redraw = () => {
    [canvas.width, canvas.height] = sizes();
    const ink = getComputedStyle(canvas).color;
    Object.assign(context, {lineWidth: PEN, lineCap: 'round', lineJoin: 'round', strokeStyle: ink, fillStyle: ink});
    shown = wanted;
    isLoading = Boolean(shown);
    if (!isLoading) return;
    const image = new Image();
    const drawing = shown;
    image.onload = () => {
      if (drawing !== shown) return;
      const fit = Math.min(1, canvas.width / image.width, canvas.height / image.height);
      context.drawImage(image, 0, (canvas.height - image.height * fit) / 2, image.width * fit, image.height * fit);
      isLoading = false;
    };
    image.src = drawing;
  };
  const settle = () => {
    const [width, height] = sizes();
    if (!line && (shown !== wanted || canvas.width !== width || canvas.height !== height)) redraw();
  };

  const pointOf = ({clientX, clientY}: PointerEvent, {left, top}: {readonly left: number; readonly top: number}) => ({
    x: (clientX - left) * SCALE,
    y: (clientY - top) * SCALE,
  });
  const start = (event: PointerEvent) => {
    if ((line && !isHand(line, event)) || isLoading || event.button !== 0) return;
    if (line) context.putImageData(line.before, 0, 0);
    canvas.setPointerCapture(event.pointerId);
    const {left, top} = canvas.getBoundingClientRect();
    const point = pointOf(event, {left, top});
    const before = context.getImageData(0, 0, canvas.width, canvas.height);
    line = {pointer: event.pointerId, left, top, last: point, middle: point, width: event.width, first: point, before, isResting: true};
    // The dot of an i; a line begins with it.
    context.beginPath();
    context.arc(point.x, point.y, PEN / 2, 0, 2 * Math.PI);
    context.fill();
  };
  const draw = (event: PointerEvent) => {
    if (line?.pointer !== event.pointerId) return;
    const events = event.getCoalescedEvents?.() ?? [];
    context.beginPath();
    context.moveTo(line.middle.x, line.middle.y);
    for (const passed of events.length ? events : [event]) {
      const point = pointOf(passed, line);
      const middle = between(line.last, point);
      context.quadraticCurveTo(line.last.x, line.last.y, middle.x, middle.y);
      line.last = point;
      line.middle = middle;
      line.isResting &&= Math.hypot(point.x - line.first.x, point.y - line.first.y) < SLACK;
    }
    context.stroke();
  };
  const end = (event: PointerEvent) => {
    if (line?.pointer !== event.pointerId) return;
    context.beginPath();
    context.moveTo(line.middle.x, line.middle.y);
    context.lineTo(line.last.x, line.last.y);
    context.stroke();
    line = undefined;
    // What was cleared under the pen stays cleared.
    if (shown === wanted) {
      shown = wanted = canvas.toDataURL('image/png');
      onDrawn(shown);
    }
    settle();
  };
  /** The system takes back what it knows for a hand. */
  const cancel = (event: PointerEvent) => {
    if (line?.pointer !== event.pointerId || !line.isResting) return end(event);
    context.putImageData(line.before, 0, 0);
    line = undefined;
    settle();
  };
  canvas.onpointerdown = start;
  canvas.onpointermove = draw;
  canvas.onpointerup = end;
  canvas.onpointercancel = cancel;
  const observer = new ResizeObserver(settle);
  observer.observe(canvas);

  return {
    show: (drawing: string) => {
      wanted = drawing;
      settle();
    },
    release: () => observer.disconnect(),
  };
}
