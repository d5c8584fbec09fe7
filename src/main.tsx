import './app.css';
import {StrictMode} from 'react';
import {createRoot} from 'react-dom/client';
import {Provider} from 'react-redux';
import {startStore} from './startStore';

const root = document.getElementById('root');
if (root)
  createRoot(root).render(
    <StrictMode>
      <Provider store={startStore()}>
        <main />
      </Provider>
    </StrictMode>,
  );
