/** Between a sheet and its field, and twice as much to the edges of the screen. */
const GAP = 4;
/** Where the value of a field lies, in px from its left end: what else of it is covered can still be tapped. */
const VALUE = [12, 160] as const;

/** Puts a sheet where it leaves its field free, and the one that is typed next: at the field, else at an edge of the screen. */
function putBeside(field: Element, sheet: HTMLElement) {
  const {offsetWidth: width, offsetHeight: height} = sheet;
  const screen = document.documentElement;
  const safe = getComputedStyle(screen);
  const edge = (side: string) => Number.parseFloat(safe.getPropertyValue(`--safe-${side}`)) + 2 * GAP;
  const place = (left: number, top: number) => ({
    left: Math.max(edge('left'), Math.min(left, screen.clientWidth - width - edge('right'))),
    top: Math.max(edge('top'), Math.min(top, screen.clientHeight - height - edge('bottom'))),
  });
  const isFree = (box: DOMRect | undefined, {left, top}: ReturnType<typeof place>) =>
    !box ||
    left + width <= box.left + VALUE[0] ||
    left >= Math.min(box.right, box.left + VALUE[1]) ||
    top + height <= box.top ||
    top >= box.bottom;

  const box = field.getBoundingClientRect();
  const others = field.closest('.content, [role=dialog]')?.querySelectorAll('.field-box') ?? [];
  const next = [...others].find(other => field.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING)?.getBoundingClientRect();
  const right = place(screen.clientWidth, box.top);
  const places = [
    place(box.left, box.bottom + GAP),
    place(box.left, box.top - GAP - height),
    place(box.right + GAP, box.top),
    place(box.left - GAP - width, box.top),
    place(0, box.top),
    right,
  ].filter(place => isFree(box, place));
  const {left, top} = places.find(place => isFree(next, place)) ?? places[0] ?? right;
  sheet.style.setProperty('--left', `${left}px`);
  sheet.style.setProperty('--top', `${top}px`);
}

/** The room that a page made for a sheet goes once it is out of sight: nothing moves under a finger that is about to press. */
function clear(this: HTMLElement) {
  const hidden = this.scrollHeight - this.scrollTop - this.clientHeight;
  if (this.dataset.sheet !== 'closed' || hidden < Number.parseInt(this.style.getPropertyValue('--sheet'), 10)) return;
  delete this.dataset.sheet;
  this.removeEventListener('scroll', clear);
}
function makeRoom(page: HTMLElement, sheet: HTMLElement) {
  page.style.setProperty('--sheet', `${sheet.offsetHeight}px`);
  page.dataset.sheet = 'open';
}
function giveBack(page: HTMLElement) {
  if (page.dataset.sheet !== 'open') return;
  page.dataset.sheet = 'closed';
  page.addEventListener('scroll', clear);
  clear.call(page);
}

/** Keeps a field in sight while its sheet is open, also when the screen turns. Gives what ends it. */
export function keepInSight(field: Element, sheet: HTMLElement): () => void {
  const page = field.closest<HTMLElement>('.content');
  /** Along the bottom of a phone it takes the whole width, and the page stands still above it. */
  const isAcross = () => sheet.offsetWidth === document.documentElement.clientWidth;
  const follow = () => isAcross() || putBeside(field, sheet);
  const arrange = () => {
    if (page) (isAcross() ? makeRoom : giveBack)(page, sheet);
    field.scrollIntoView({block: 'nearest'});
    follow();
  };
  arrange();
  addEventListener('resize', arrange);
  addEventListener('scroll', follow, {capture: true});
  return () => {
    removeEventListener('resize', arrange);
    removeEventListener('scroll', follow, {capture: true});
    if (page) giveBack(page);
  };
}
