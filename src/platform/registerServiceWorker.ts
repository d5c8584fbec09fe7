import {device} from './device';

const SCRIPT = '/service-worker.js';
const LOCAL_HOSTS = ['localhost', '127.0.0.1', '[::1]'];

interface Config {
  /** A new version of the application has been stored on the device. */
  readonly onUpdate: (registration: ServiceWorkerRegistration) => void;
}

async function register({onUpdate}: Config) {
  const registration = await navigator.serviceWorker.register(SCRIPT);
  registration.addEventListener('updatefound', () => {
    const worker = registration.installing;
    worker?.addEventListener('statechange', () => {
      if (worker.state === 'installed' && navigator.serviceWorker.controller) onUpdate(registration);
    });
  });
}

/** A development server has no worker: one left by another application on the same port would serve that application's pages. */
async function registerOnLocalHost(config: Config) {
  void navigator.serviceWorker.ready.then(() => console.log('This web app is being served cache-first by a service worker.'));
  try {
    const reply = await fetch(SCRIPT, {headers: {'Service-Worker': 'script'}});
    const type = reply.headers.get('content-type');
    if (reply.status !== 404 && (!type || type.includes('javascript'))) return await register(config);
  } catch {
    console.log('No internet connection found. App is running in offline mode.');
    return;
  }
  const registration = await navigator.serviceWorker.getRegistration();
  if (await registration?.unregister()) location.reload();
}

/** Keeps the application on the device, so that it opens without a connection. */
export function registerServiceWorker(config: Config) {
  // The shells of phones bring the files themselves.
  if (device.isNative || !('serviceWorker' in navigator)) return;
  const start = LOCAL_HOSTS.includes(location.hostname) ? registerOnLocalHost : register;
  addEventListener('load', () => void start(config).catch(error => console.error('Error during service worker registration:', error)));
}
