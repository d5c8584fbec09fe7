import {Provider} from 'react-redux';
import {Router} from 'wouter';
import {AppRouter} from './AppRouter';
import {SupportTicketToast} from './devices/SupportTicketToast';
import {ApiErrorAlert, GlobalAlert} from './platform/frame/Alerts';
import * as login from './platform/frame/signIn';
import {useAddress} from './platform/navigation';
import {restoreSignIns} from './platform/signInCopy';
import {QuickActionTimers} from './procedures/quickActions/QuickActionTimers';
import {startStore} from './startStore';

const store = startStore();
// While the crew types: what a sign-in writes comes after it.
void restoreSignIns();

/** Signs in from the login page, which stands outside the store. */
export const signIn = (username: string, password: string) =>
  login.signIn({put: store.dispatch, state: store.getState}, username, password);

/** Everything behind the login page: the store with all sections and workers, and the table of pages. */
export default () => (
  <Provider store={store}>
    <Router hook={useAddress}>
      <AppRouter />
    </Router>
    <ApiErrorAlert />
    <SupportTicketToast />
    <GlobalAlert />
    <QuickActionTimers />
  </Provider>
);
