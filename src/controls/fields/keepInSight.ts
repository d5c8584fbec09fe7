/** The room that a page made for a sheet goes once it is out of sight: nothing moves under a finger that is about to press. */
function clear(this: HTMLElement) {
  const hidden = this.scrollHeight - this.scrollTop - this.clientHeight;
  if (this.dataset.sheet !== 'closed' || hidden < Number.parseInt(this.style.getPropertyValue('--sheet'), 10)) return;
  delete this.dataset.sheet;
  this.removeEventListener('scroll', clear);
}

/** Scrolls the page so that a field stands above the sheet that it opened, where that takes the whole width. Gives what ends it. */
export function keepInSight(field: Element | null, sheet: HTMLElement): () => void {
  const page = field?.closest<HTMLElement>('.content');
  if (!field || !page || sheet.offsetWidth < innerWidth) return () => {};
  page.style.setProperty('--sheet', `${sheet.offsetHeight}px`);
  page.dataset.sheet = 'open';
  field.scrollIntoView({block: 'nearest'});
  return () => {
    page.dataset.sheet = 'closed';
    page.addEventListener('scroll', clear);
    clear.call(page);
  };
}
