/* global VERSION, FILES -- the build writes them before this text */
self.addEventListener('install', event => {
  const stored = caches.open(VERSION).then(cache => cache.addAll(FILES));
  event.waitUntil(stored.then(() => self.skipWaiting()));
});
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
