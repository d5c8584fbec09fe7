import {createHash} from 'node:crypto';
import {readdirSync, readFileSync} from 'node:fs';
import react from '@vitejs/plugin-react';
import {defaultClientConditions, type Plugin} from 'vite';
import {defineConfig} from 'vitest/config';
import {demoService, PAGE_POLICY} from './demo/service.ts';
import type {Setting} from './src/platform/settings';

/** The settings fixed by a build, from its environment. Without addresses the service, its help pages and the map are on the site's own server. */
const SETTINGS: Record<Setting, string | undefined> = {
  NELV_API_URL: '',
  CLIENT_ID: undefined,
  DOMAIN: undefined,
  PERSIST_SHIFT_MINUTES: '720',
  ENABLE_REMOTE_LOG: 'true',
  ENABLE_LOCATION_SEARCH: undefined,
  SHOW_LANDING_PAGE_FOR_PWA: undefined,
  APP_STORE_URL_IOS: undefined,
  APP_STORE_URL_ANDROID: undefined,
  USE_GET_PCR_URL_IN_QR_CODE: undefined,
  LOCAL_DEV_VERSION: undefined,
  USE_MOCK_DATA: undefined,
  BUILD_MODE: 'production',
  REMOTE_LOGGING_APP_ID: undefined,
  HELP_SITE_URL: '',
  MAPS_SITE_URL: '',
};
const settings = Object.fromEntries(Object.entries(SETTINGS).map(([name, value]) => [name, process.env[name] ?? value]));

/** Emits /service-worker.js with the list of the build's files; its text changes whenever a file does. */
const serviceWorker = (): Plugin => ({
  name: 'service-worker',
  apply: 'build',
  enforce: 'post',
  generateBundle(_, bundle) {
    const built = Object.values(bundle).filter(file => file.fileName !== 'index.html' && !file.fileName.endsWith('.map'));
    const copied = readdirSync('public', {recursive: true, withFileTypes: true}).filter(file => file.isFile());
    const copies = copied.map(file => `${file.parentPath}/${file.name}`);
    const files = ['/', ...built.map(file => `/${file.fileName}`), ...copies.map(file => file.replace('public', ''))];
    const hash = createHash('sha256');
    for (const file of Object.values(bundle)) hash.update(file.fileName).update(file.type === 'asset' ? file.source : file.code);
    for (const file of copies) hash.update(readFileSync(file));
    // A worker that is new by itself, too, must not fetch into the version in use: cut off, it clears what it fetched.
    const worker = readFileSync('src/platform/serviceWorker.js', 'utf8');
    hash.update(worker);
    const entry = Object.values(bundle).find(file => file.type === 'chunk' && file.isEntry)?.fileName;
    const told = {VERSION: hash.digest('hex').slice(0, 12), ENTRY: entry, FILES: files};
    const head = Object.entries(told).map(([name, value]) => `const ${name} = ${JSON.stringify(value)};\n`);
    this.emitFile({
      type: 'asset',
      fileName: 'service-worker.js',
      source: head.join('') + worker,
    });
  },
});

/** In Node a wasm file is opened by its path, not by an address of the site. */
const wasmPath = (): Plugin => ({
  name: 'wasm-path',
  // The browser tests build the site for a browser.
  apply: 'serve',
  enforce: 'pre',
  load: id => (process.env.VITEST && id.endsWith('.wasm?url') ? `export default ${JSON.stringify(id.slice(0, -4))}` : undefined),
});

/** Builds for another machine than a browser: the shell of phones and tablets, and its stand-in for development and tests. */
const DEVICES = ['shell', 'phone'];
const LOCAL_HOSTS = ['localhost', '127.0.0.1', '[::1]'];

const {NELV_API_URL, HELP_SITE_URL, MAPS_SITE_URL} = settings;
const shellSettings = {
  // Who has the app from a store needs no way there.
  SHOW_LANDING_PAGE_FOR_PWA: undefined,
  // A shell answers with the application itself wherever it is asked for a page.
  HELP_SITE_URL: HELP_SITE_URL || NELV_API_URL,
  MAPS_SITE_URL: MAPS_SITE_URL || NELV_API_URL,
};

/** In a shell no server names itself, or sends the page's policy. */
const shellPage = (mode: string): Plugin => ({
  name: 'shell-page',
  apply: 'build',
  config() {
    if (mode !== 'shell') return;
    const {protocol, hostname} = new URL(settings.NELV_API_URL || 'unset:');
    if (protocol !== 'https:' && !(protocol === 'http:' && LOCAL_HOSTS.includes(hostname)))
      throw new Error('NELV_API_URL must be the https address of the server: passwords and patients go there.');
  },
  transformIndexHtml: () =>
    Object.entries(PAGE_POLICY).map(([name, content]) => ({tag: 'meta', attrs: {'http-equiv': name, content}, injectTo: 'head-prepend'})),
});

export default defineConfig(({mode}) => {
  const isDevice = DEVICES.includes(mode);
  return {
    plugins: [react(), isDevice ? shellPage(mode) : serviceWorker(), wasmPath(), demoService()],
    define: {__SETTINGS__: JSON.stringify({...settings, ...(isDevice && shellSettings)})},
    resolve: isDevice ? {conditions: [mode, ...defaultClientConditions]} : {},
    build: {target: 'es2022', assetsInlineLimit: 0},
    worker: {format: 'es'},
    // It finds its wasm beside it.
    optimizeDeps: {exclude: ['@evolu/sqlite-wasm']},
    preview: {headers: PAGE_POLICY},
    test: {
      include: ['src/**/*.test.ts', 'demo/**/*.test.ts'],
      setupFiles: ['test/setup.ts'],
      isolate: false,
      // What is logged is of use where a test fails.
      silent: 'passed-only',
    },
  };
});
