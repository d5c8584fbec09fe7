/*
 * Shows the logo for three seconds and then goes to the login route; leaving earlier clears the
 * timer, so no late navigation follows.
 */
import {useEffect} from 'react';
import {useGo} from '../navigation';
import {AppRoutes} from '../routes';
import './entry.css';

export default function SplashScreen() {
  const go = useGo();
  useEffect(() => {
    const timer = setTimeout(() => go(AppRoutes.LOGIN_ROUTE), 3000);
    return () => clearTimeout(timer);
  }, [go]);
  return (
    <main className="entry">
      <img className="logo" src="/assets/images/nelv-logo-white.png" alt="Morvix Vyn" />
    </main>
  );
}
