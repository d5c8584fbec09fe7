import './app.css';
import {StrictMode} from 'react';
import {createRoot} from 'react-dom/client';
import {Provider} from 'react-redux';
import {initializeApp} from './initializeApp';
import {ApiErrorAlert, GlobalAlert} from './platform/Alerts';
import {AppRouter} from './platform/AppRouter';
import {registerServiceWorker} from './platform/registerServiceWorker';
import {QuickActionTimers} from './procedures/quickActions/QuickActionTimers';

const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <StrictMode>
      <Provider store={initializeApp()}>
        <AppRouter />
        <ApiErrorAlert />
        <GlobalAlert />
        <QuickActionTimers />
      </Provider>
    </StrictMode>,
  );
registerServiceWorker({onUpdate: registration => void registration.update()});
