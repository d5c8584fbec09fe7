/*
 * Starts the application in the page's `root` element, or shows a page about blocked storage when
 * nothing can be stored. `olderBrowsers` is imported first because modules are evaluated in import
 * order.
 */
import './platform/olderBrowsers';
import {StrictMode} from 'react';
import {createRoot} from 'react-dom/client';
import {initializeApp} from './initializeApp';
import {closeByBackKey} from './platform/backKey';
import {StorageBlockedPage} from './platform/frame/StorageBlockedPage';
import {canStore} from './platform/localItem';
import {followBrowser, go} from './platform/navigation';
import {registerServiceWorker} from './platform/registerServiceWorker';
import {AppRoutes} from './platform/routes';
import {Start} from './Start';

/** A reload there finds nobody signed in: the login page doesn't wait for the application to say so. */
const GUARDED = [AppRoutes.SERVICE_SELECTION_ROUTE, AppRoutes.CREW_ROUTE, AppRoutes.HOME_ROUTE, AppRoutes.TABS_ROUTE];

const root = document.getElementById('root');
if (root && canStore()) {
  initializeApp();
  followBrowser();
  closeByBackKey();
  // The added slashes make whole segments match: a route `/a` fits `/a` and `/a/b` but not `/ab`.
  // It runs before the first render, and `replace` keeps the guarded address out of the history.
  if (GUARDED.some(route => `${location.pathname}/`.startsWith(`${route}/`))) go(AppRoutes.INDEX_ROUTE, {replace: true});
  createRoot(root).render(
    <StrictMode>
      <Start />
    </StrictMode>,
  );
  registerServiceWorker({onUpdate: registration => void registration.update()});
} else if (root) createRoot(root).render(<StorageBlockedPage />);
