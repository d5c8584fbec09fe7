/** Longer than a page takes to load and to fill. */
const LIMIT = 5000;

/** Shows the crew the field with the setter's message and gives it the focus, as soon as the page holds it. Gives what ends the search. */
export function seekField(page: Element, setter: string): () => void {
  const find = () => {
    const message = page.querySelector(`[id^="${setter}/"], [id="${setter}_ERROR"]`);
    const row = message?.closest('.field, .times-row, .pair, .crossed');
    const field =
      row?.querySelector<HTMLElement>('[data-invalid] :is(button, input, textarea)') ??
      row?.querySelector<HTMLElement>('button, input, textarea');
    if (!field) return;
    stop();
    field.scrollIntoView({block: 'center'});
    field.focus({preventScroll: true});
  };
  const observer = new MutationObserver(find);
  const stop = () => {
    observer.disconnect();
    clearTimeout(timer);
    page.removeEventListener('pointerdown', stop);
  };
  const timer = setTimeout(stop, LIMIT);
  observer.observe(page, {childList: true, subtree: true});
  // Who has begun elsewhere goes on there.
  page.addEventListener('pointerdown', stop);
  find();
  return stop;
}
