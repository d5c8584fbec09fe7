/*
 * Decides by the current address and the sign-in state between the landing page, a page of the
 * table and the way to the login.
 */
import {Redirect} from 'wouter';
import {type PageRow, pageAt, pages} from '../pages';
import {lazyPage} from './lazyPage';
import {useOnline, usePath, useSecureRoute} from './navigation';
import {AppRoutes} from './routes';
import {settings} from './settings';
import {secureRoutesOpen} from './signIn';
import {useValue} from './useApp';

const LandingPage = lazyPage(() => import('./LandingPage'));
/**
 * The slash at the end matters: the tabs route itself stays, only paths below it go.
 */
const topLevel = pages.filter(({path}) => !path.startsWith(`${AppRoutes.TABS_ROUTE}/`));

/**
 * A component of its own, as hooks can't be called for some rows only.
 */
function SecurePage({page: Page}: Pick<PageRow, 'page'>) {
  return useSecureRoute() ? <Page /> : null;
}

/** Shows the page of the current address. */
export function AppRouter() {
  const row = pageAt(topLevel, usePath());
  useOnline();
  const storesOnly = useValue(state => settings.SHOW_LANDING_PAGE_FOR_PWA === 'true' && !secureRoutesOpen(state));
  // Comes before the check of the row, so unknown addresses land here too.
  if (storesOnly) return <LandingPage />;
  if (!row) return <Redirect to={AppRoutes.LOGIN_ROUTE} replace />;
  return <div id="main-vyn-content">{row.secure ? <SecurePage page={row.page} /> : <row.page />}</div>;
}
