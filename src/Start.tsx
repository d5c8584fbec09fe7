import {useState} from 'react';
import {LoginPage} from './platform/frame/LoginPage';
import {lazyPage} from './platform/frame/lazyPage';
import {usePath} from './platform/navigation';
import {isLoginPath} from './platform/routes';
import {settings} from './platform/settings';

const fetchApplication = () => import('./Application');
const Application = lazyPage(fetchApplication);

/**
 * The login page at once; the application is fetched while the crew types.
 * Keep sections and the store out of what this imports: the crew would wait for them before it can sign in.
 */
export function Start() {
  const path = usePath();
  const [isLoaded, setLoaded] = useState(false);
  const load = async () => {
    await Application.preload();
    setLoaded(true);
    return fetchApplication();
  };
  const atLogin = isLoginPath(path) && settings.SHOW_LANDING_PAGE_FOR_PWA !== 'true';
  return (
    <>
      {atLogin && <LoginPage load={load} />}
      {(isLoaded || !atLogin) && <Application />}
    </>
  );
}
