import {useEffect} from 'react';
import {Redirect} from 'wouter';
import {Spinner} from './controls/Spinner';
import {type PageRow, pageAt, pages} from './pages';
import {lazyPage} from './platform/frame/lazyPage';
import {PageBoundary} from './platform/frame/PageBoundary';
import {secureRoutesOpen} from './platform/frame/signIn';
import {useGo, useOnline, usePath} from './platform/navigation';
import {AppRoutes, isLoginPath, TabRoutes} from './platform/routes';
import {settings} from './platform/settings';
import {useApp, useValue} from './platform/useApp';
import {isClosing} from './report/engine/home';
import {text} from './resources/text';

const LandingPage = lazyPage(() => import('./platform/frame/LandingPage'));
const topLevel = pages.filter(({path}) => !path.startsWith(`${AppRoutes.TABS_ROUTE}/`));

/** Sends everybody who isn't signed in to the login page. */
function SecurePage({page: Page, ofReport}: PageRow) {
  const go = useGo();
  useOnline();
  const open = useValue(secureRoutesOpen);
  useEffect(() => {
    if (!open) go(AppRoutes.INDEX_ROUTE, {replace: true});
  }, [open, go]);
  if (!open) return null;
  return ofReport ? <PageOfReport page={Page} /> : <Page />;
}

/** What is documented while no report is open would be lost; an uploaded one is gone from the device. */
function PageOfReport({page: Page}: Pick<PageRow, 'page'>) {
  const open = useValue(({home}) => home.pcr !== null);
  const uploaded = useValue(({submitChart}) => submitChart.success);
  if (!open) return <Redirect to={AppRoutes.HOME_ROUTE} replace />;
  return uploaded ? <Redirect to={TabRoutes.SHARE_TAB} replace /> : <Page />;
}

/** What the application adds to the login page. */
function BesideLogin() {
  const {state} = useApp();
  const go = useGo();
  const branch = useValue(state => state.cookie.cookie);
  useEffect(() => {
    // Who comes back signed in goes on.
    if (secureRoutesOpen(state())) go(AppRoutes.CREW_ROUTE, {replace: true});
  }, [state, go]);
  return (
    branch && (
      <p className="branch">
        {text('login.version.branch')} {branch}
      </p>
    )
  );
}

/** Shows the page of the current address. */
export function AppRouter() {
  const path = usePath();
  const row = pageAt(topLevel, path);
  const closing = useValue(isClosing);
  useOnline();
  const storesOnly = useValue(state => settings.SHOW_LANDING_PAGE_FOR_PWA === 'true' && !secureRoutesOpen(state));
  if (storesOnly) return <LandingPage />;
  if (isLoginPath(path)) return <BesideLogin />;
  if (!row) return <Redirect to={AppRoutes.LOGIN_ROUTE} replace />;
  return (
    <div id="main-vyn-content">
      <PageBoundary path={path}>{row.secure || row.ofReport ? <SecurePage {...row} /> : <row.page />}</PageBoundary>
      {/* Whatever page the crew leaves the chart from, or goes to meanwhile: what is entered there now belongs to none. */}
      {closing && <Spinner label={text('home.closingChart')} />}
    </div>
  );
}
