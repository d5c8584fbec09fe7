/* global VERSION, FILES -- the build writes them before this text */
self.addEventListener('install', event => {
  const files = FILES.map(file => new Request(file, {cache: 'no-cache'}));
  const stored = caches.open(VERSION).then(cache => cache.addAll(files));
  event.waitUntil(stored.then(() => self.skipWaiting()));
});
/** The version before stays: pages that were open during the update still fetch their own files. */
self.addEventListener('activate', event => {
  const old = caches.keys().then(names => names.filter(name => name !== VERSION).slice(0, -1));
  event.waitUntil(old.then(names => Promise.all(names.map(name => caches.delete(name)))).then(() => self.clients.claim()));
});
/** The page and its files come from the device first: the application opens without a connection. */
self.addEventListener('fetch', event => {
  const {origin, pathname} = new URL(event.request.url);
  if (event.request.method !== 'GET' || origin !== self.location.origin) return;
  const file = event.request.mode === 'navigate' ? '/' : pathname;
  const stored = async () => (await (await caches.open(VERSION)).match(file)) ?? (await caches.match(file)) ?? fetch(event.request);
  event.respondWith(stored());
});
