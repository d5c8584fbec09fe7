/* global VERSION, FILES -- the build writes them before this text */
self.addEventListener('install', event => {
  const stored = caches.open(VERSION).then(cache => cache.addAll(FILES));
  event.waitUntil(stored.then(() => self.skipWaiting()));
});
self.addEventListener('activate', event => {
  const removed = caches.keys().then(names => Promise.all(names.filter(name => name !== VERSION).map(name => caches.delete(name))));
  event.waitUntil(removed.then(() => self.clients.claim()));
});
/** The page and its files come from the device first: the application opens without a connection. */
self.addEventListener('fetch', event => {
  const {origin, pathname} = new URL(event.request.url);
  if (event.request.method !== 'GET' || origin !== self.location.origin) return;
  const file = event.request.mode === 'navigate' ? '/' : FILES.includes(pathname) ? pathname : undefined;
  if (file) event.respondWith(caches.match(file).then(reply => reply ?? fetch(event.request)));
});
