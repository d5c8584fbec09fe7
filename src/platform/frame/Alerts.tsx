import CircleExclamationPoint from 'lucide-react/icons/circle-exclamation-point';
import {useEffect, useRef} from 'react';
import {flushSync} from 'react-dom';
import {AlertDialog} from '../AlertDialog';
import {alert, apiErrorHandler, okButton} from '../failures';
import {cancelPendingNotifications} from '../notifications';
import {Toast} from '../Toast';
import {useApp, useValue} from '../useApp';
import {signOut} from './signIn';

/** The alert that any part of the application raises with `showAlert`. */
export function GlobalAlert() {
  const {put} = useApp();
  const {showAlert, ...record} = useValue(state => state.alert);
  return showAlert && <AlertDialog {...record} id="alert" onClose={() => put(alert.do.RESET_SHOW_ALERT())} />;
}

/**
 * The news of a failed call, in the dialog that made the call or over the page, which nothing may move under a finger. There they go aside
 * when the crew goes on: a dialog that opens later isn't what has failed.
 */
export function ApiErrorToast({isOverPage = false}: {readonly isOverPage?: boolean}) {
  const {put} = useApp();
  const {showToast, toastAside, errorMessage} = useValue(state => state.apiErrorHandler);
  const isShown = showToast && !toastAside;
  const toast = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const {current} = toast;
    if (!isShown || !isOverPage || !current) return;
    const putAside = ({target}: Event) => {
      if (target instanceof Element && target.closest('.toasts, .error-sign')) return;
      // While the stylesheet lets presses through, nobody has read it yet. Pages without a title bar have no place for its sign.
      if (getComputedStyle(current).pointerEvents === 'none' || !document.querySelector('.error-sign')) return;
      put(apiErrorHandler.do.SET_TOAST_ASIDE(true));
    };
    const closed = new AbortController();
    for (const move of ['pointerdown', 'keydown', 'wheel']) addEventListener(move, putAside, {capture: true, signal: closed.signal});
    return () => closed.abort();
  }, [isShown, isOverPage, put]);
  const close = () => put(apiErrorHandler.do.RESET_API_ERROR_HANDLER());
  const icon = <CircleExclamationPoint className="icon" />;
  return isShown && <Toast ref={toast} tone="danger" icon={icon} text={errorMessage} onClose={close} testId="ErrorToast" />;
}

/** Stands in the title bar for news that the crew has left open. Its place is always free: nothing moves when it comes. */
export function ErrorSign() {
  const {put} = useApp();
  const {showToast, toastAside, errorMessage} = useValue(state => state.apiErrorHandler);
  const open = () => {
    flushSync(() => put(apiErrorHandler.do.SHOW_TOAST(true)));
    const toast = document.querySelector('#root > .toasts:has(> .danger)');
    // Opened by the crew, it takes presses at once.
    for (const passing of toast?.getAnimations() ?? []) passing.finish();
    // Else the next key, on its way to the cross, would put it aside again.
    toast?.querySelector('button')?.focus();
  };
  return (
    <span className="error-sign">
      {showToast && toastAside && (
        <button type="button" className="icon-button" aria-label={errorMessage} data-testid="ErrorToast" onClick={open}>
          <CircleExclamationPoint className="icon" />
        </button>
      )}
    </span>
  );
}

/** Tells of a failed call of the server, as an alert, a toast or both. */
export function ApiErrorAlert() {
  const app = useApp();
  const {showAlert, errorMessage, callback} = useValue(state => state.apiErrorHandler);
  const close = () => app.put(apiErrorHandler.do.RESET_API_ERROR_HANDLER());
  if (!showAlert) return <ApiErrorToast isOverPage />;

  // The pages send who is signed out to the login page.
  const signOutHere = () => {
    void cancelPendingNotifications();
    void signOut(app);
  };
  const signsOut = callback === 'handleBadJwt' || callback === 'logout';
  return (
    <AlertDialog
      header="Error"
      message={errorMessage}
      buttons={[okButton(signsOut ? signOutHere : undefined)]}
      onClose={close}
      testId="ErrorAlert"
    >
      <ApiErrorToast />
    </AlertDialog>
  );
}
