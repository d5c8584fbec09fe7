import CircleExclamationPoint from 'lucide-react/icons/circle-exclamation-point';
import {type Ref, useEffect, useRef} from 'react';
import {flushSync} from 'react-dom';
import type {State} from '../../state';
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

const isWhole = ({apiErrorHandler: {showToast, toastAside}}: State) => showToast && !toastAside;

/** The news of a failed call, until the crew has gone on: a dialog opened later isn't what has failed. */
export function ApiErrorToast({ref}: {readonly ref?: Ref<HTMLDivElement>}) {
  const {put} = useApp();
  const isShown = useValue(isWhole);
  const {errorMessage} = useValue(state => state.apiErrorHandler);
  const close = () => put(apiErrorHandler.do.RESET_API_ERROR_HANDLER());
  const icon = <CircleExclamationPoint className="icon" />;
  return isShown && <Toast ref={ref} tone="danger" icon={icon} text={errorMessage} onClose={close} testId="ErrorToast" />;
}

/** Lies over the page until the crew goes on there: moved by it, another medication would come under the finger. */
function PageErrorToast() {
  const {put} = useApp();
  const isShown = useValue(isWhole);
  const toast = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!isShown) return;
    const putAside = ({target}: Event) => {
      const {current} = toast;
      if (!current || (target instanceof Element && target.closest('.toasts, .error-sign'))) return;
      // It waits below what is open over the page, is seen before it goes, and stays where no bar has room for its sign.
      if (getComputedStyle(current).pointerEvents === 'none' || !document.querySelector('.error-sign')) return;
      put(apiErrorHandler.do.SET_TOAST_ASIDE(true));
    };
    const closed = new AbortController();
    for (const move of ['pointerdown', 'keydown', 'wheel']) addEventListener(move, putAside, {capture: true, signal: closed.signal});
    return () => closed.abort();
  }, [isShown, put]);
  return <ApiErrorToast ref={toast} />;
}

/** Stands in the title bar for news that the crew has left open. Its place is always free: nothing moves when it comes. */
export function ErrorSign() {
  const {put} = useApp();
  const {showToast, toastAside, errorMessage} = useValue(state => state.apiErrorHandler);
  const open = () => {
    flushSync(() => put(apiErrorHandler.do.SHOW_TOAST(true)));
    const toast = document.querySelector('.toasts:has(> .danger)');
    // Who has opened it aims at it.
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
  if (!showAlert) return <PageErrorToast />;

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
