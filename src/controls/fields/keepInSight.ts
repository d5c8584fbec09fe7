/** Between the sheet and its field; from the edges of the screen it keeps twice as much. */
const GAP = 4;
/** Of a field, what has its value or can be tapped when the rest is covered. */
const INSET = 12;
const VALUE = 160;

interface Place {
  readonly left: number;
  readonly top: number;
}
/** The room on the screen for the upper left corner of a sheet, clear of cameras and rounded edges. */
function onScreen({offsetWidth, offsetHeight}: HTMLElement) {
  const style = getComputedStyle(document.documentElement);
  const edge = (side: string) => Number.parseFloat(style.getPropertyValue(`--safe-${side}`)) + 2 * GAP;
  return ({left, top}: Place): Place => ({
    left: Math.max(edge('left'), Math.min(left, innerWidth - offsetWidth - edge('right'))),
    top: Math.max(edge('top'), Math.min(top, innerHeight - offsetHeight - edge('bottom'))),
  });
}

/** Puts a sheet where it leaves its field free, and the one that is typed next: at the field, else at an edge of the screen. */
function putBeside(field: Element, sheet: HTMLElement) {
  const {offsetWidth: width, offsetHeight: height} = sheet;
  const box = field.getBoundingClientRect();
  const others = field.closest('.content, [role=dialog]')?.querySelectorAll('.field-box') ?? [];
  const next = [...others].find(other => field.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING);
  const leaves = (field: Element | undefined) => {
    const {left, right, top, bottom} = field?.getBoundingClientRect() ?? new DOMRect();
    return (sheet: Place) =>
      sheet.left >= Math.min(right, left + VALUE) || sheet.left + width <= left + INSET || sheet.top >= bottom || sheet.top + height <= top;
  };
  const places = [
    {left: box.left, top: box.bottom + GAP},
    {left: box.left, top: box.top - GAP - height},
    {left: box.right + GAP, top: box.top},
    {left: box.left - GAP - width, top: box.top},
    {left: 0, top: box.top},
    {left: innerWidth, top: box.top},
  ].map(onScreen(sheet));
  const free = places.filter(leaves(field));
  const {left, top} = free.find(leaves(next)) ?? free[0] ?? (places.at(-1) as Place);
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
  const isAcross = () => sheet.offsetWidth === innerWidth;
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
