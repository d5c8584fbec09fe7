/** Closes the alert, list, pad or menu on top, as the Escape key does; false when none is open. */
function closeTopmost(): boolean {
  const alert = document.querySelector('dialog[open]');
  if (alert) alert.dispatchEvent(new Event('cancel', {cancelable: true}));
  const press = new KeyboardEvent('keydown', {key: 'Escape', bubbles: true, cancelable: true});
  // Whatever closes takes the key for itself.
  return alert !== null || !(document.activeElement ?? document.body).dispatchEvent(press);
}

/** The Back key of Android closes what is open over a page, and only then leaves the page. */
export function closeByBackKey(): void {
  // Absent from browsers for devices without such a key.
  const {navigation} = globalThis as Partial<Pick<typeof globalThis, 'navigation'>>;
  navigation?.addEventListener('navigate', event => {
    if (event.navigationType === 'traverse' && event.userInitiated && event.cancelable && closeTopmost()) event.preventDefault();
  });
}
