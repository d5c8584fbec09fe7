import CircleExclamationPoint from 'lucide-react/icons/circle-exclamation-point';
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

/** The news of a failed call, also within a dialog that stays open below it. */
export function ApiErrorToast() {
  const {put} = useApp();
  const {showToast, errorMessage} = useValue(state => state.apiErrorHandler);
  const close = () => put(apiErrorHandler.do.RESET_API_ERROR_HANDLER());
  return (
    showToast && (
      <Toast tone="danger" icon={<CircleExclamationPoint className="icon" />} text={errorMessage} onClose={close} testId="ErrorToast" />
    )
  );
}

/** Tells of a failed call of the server, as an alert, a toast or both. */
export function ApiErrorAlert() {
  const app = useApp();
  const {showAlert, errorMessage, callback} = useValue(state => state.apiErrorHandler);
  const close = () => app.put(apiErrorHandler.do.RESET_API_ERROR_HANDLER());
  const toast = <ApiErrorToast />;
  if (!showAlert) return toast;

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
      {toast}
    </AlertDialog>
  );
}
