/* global VERSION, ENTRY, FILES -- the build writes them before this text */
/**
 * Stores a version whole or not at all. While one is being uploaded, the server may still have the page of the one before,
 * and answers with a page for scripts that it lacks. The next visit tries again.
 */
const storeVersion = async () => {
  const cache = await caches.open(VERSION);
  try {
    await cache.addAll(FILES.map(file => new Request(file, {cache: 'no-cache'})));
  } catch (error) {
    // Empty, it would pass for the version before the next one, whose files a page may still need.
    await caches.delete(VERSION);
    throw error;
  }
  const [page, ...others] = await Promise.all(FILES.map(file => cache.match(file)));
  const isPage = reply => reply.headers.get('content-type')?.startsWith('text/html');
  if ((await page.text()).includes(ENTRY) && !others.some(isPage)) return;
  await caches.delete(VERSION);
  throw new Error('The server has not all files of the new version yet');
};
self.addEventListener('install', event => event.waitUntil(storeVersion().then(() => self.skipWaiting())));
/** A page that stays open over an update still asks for files of the build before. */
self.addEventListener('activate', event => {
  const removed = caches.keys().then(names => Promise.all(names.slice(0, -2).map(name => caches.delete(name))));
  event.waitUntil(removed.then(() => self.clients.claim()));
});
const stored = async file => {
  const latest = await caches.open(VERSION);
  return (await latest.match(file, {ignoreVary: true})) ?? caches.match(file, {ignoreVary: true});
};
/** The page and its files come from the device first: the application opens without a connection. */
self.addEventListener('fetch', event => {
  const {method, url, mode, destination} = event.request;
  const {origin, pathname} = new URL(url);
  // A frame shows what isn't the application: the online help.
  if (method !== 'GET' || origin !== self.location.origin || pathname.startsWith('/api/') || destination === 'iframe') return;
  const file = mode === 'navigate' ? '/' : pathname;
  event.respondWith(stored(file).then(reply => reply ?? fetch(event.request)));
});
