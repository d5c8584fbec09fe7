import {useEffect} from 'react';
import {Spinner} from '../../controls/Spinner';
import {Logger} from '../logger';
import {useGo} from '../navigation';
import {AppRoutes} from '../routes';
import {settings} from '../settings';

/** Ends a sign-in at the identity provider; gives the page that was asked for before it. */
async function endProviderSignIn(): Promise<string> {
  const {DOMAIN, CLIENT_ID} = settings;
  if (!DOMAIN || !CLIENT_ID) return AppRoutes.LOGIN_ROUTE;
  try {
    const {InMemoryWebStorage, UserManager, WebStorageStateStore} = await import('oidc-client-ts');
    const provider = new UserManager({
      authority: `https://${DOMAIN}/oauth2/default`,
      client_id: CLIENT_ID,
      redirect_uri: location.origin + AppRoutes.LOGIN_CALLBACK_ROUTE,
      // Its tokens serve nothing here: none is left in the browser.
      userStore: new WebStorageStateStore({store: new InMemoryWebStorage()}),
    });
    const {url_state = AppRoutes.INDEX_ROUTE} = await provider.signinRedirectCallback();
    const {pathname, search, hash} = new URL(url_state, location.origin);
    return pathname + search + hash;
  } catch (error) {
    Logger.errorObj('Sign-in at the identity provider', error);
    return AppRoutes.LOGIN_ROUTE;
  }
}

/** Where the identity provider sends the user back to. The application's own pages still ask for its own sign-in. */
export default function ProviderCallbackPage() {
  const go = useGo();
  useEffect(() => void endProviderSignIn().then(page => go(page, {replace: true})), [go]);
  return <Spinner />;
}
