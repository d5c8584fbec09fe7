/* global VERSION, ENTRY, FILES -- the build writes them before this text */
/**
 * Stores a version, the page last: only then is it whole. While one is being uploaded, the server may still have the page of the
 * one before, and answers with a page for scripts that it lacks. The next visit tries again.
 */
const storeVersion = async () => {
  // One that was cut off would pass for the version before the next one, whose files an open page may still need.
  for (const name of await caches.keys()) if (!(await (await caches.open(name)).match('/'))) await caches.delete(name);
  const cache = await caches.open(VERSION);
  const [page, ...others] = FILES.map(file => new Request(file, {cache: 'no-cache'}));
  await cache.addAll(others);
  // What a network says in place of a file would stay until the next version. Browsers take scripts and styles under their own types alone.
  const isOther = async file => {
    const type = (await cache.match(file)).headers.get('content-type') ?? '';
    const own = {js: /script/i, css: /css/i}[file.url.split('.').at(-1)];
    return own ? !own.test(type) : type.startsWith('text/html');
  };
  const areOthers = await Promise.all(others.map(isOther));
  const reply = await fetch(page);
  if (areOthers.includes(true) || !(await reply.clone().text()).includes(ENTRY))
    throw new Error('The server has not all files of the new version yet');
  await cache.put(page, reply);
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
  // What the server has beside the application: its answers, maps, and in a frame the online help.
  if (method !== 'GET' || origin !== self.location.origin || /^\/(api|maps)\//.test(pathname) || destination === 'iframe') return;
  const file = mode === 'navigate' ? '/' : pathname;
  event.respondWith(stored(file).then(reply => reply ?? fetch(event.request)));
});
