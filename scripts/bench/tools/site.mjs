import {mkdtempSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {json} from 'node:stream/consumers';
import {chromium} from 'playwright-core';
import {build, preview} from 'vite';
import {buildSite, findChromium} from '../../setup.mjs';
import {instruments} from './instruments.mjs';

const site = mkdtempSync(join(tmpdir(), 'bench-'));
if (!buildSite(site)) process.exit(1);
await build({
  configFile: false,
  logLevel: 'warn',
  root: 'scripts/bench/tools',
  base: '/bench/',
  build: {outDir: join(site, 'bench'), emptyOutDir: true, rolldownOptions: {input: 'scripts/bench/tools/bare.html'}},
});

/** Replies that stand in for the demo service's, by path. @type {Map<string, (body: any) => unknown>} */
export const replies = new Map();
const server = await preview({
  logLevel: 'warn',
  build: {outDir: site},
  preview: {host: 'localhost', port: 0},
  plugins: [
    {
      name: 'replies',
      enforce: 'pre',
      configurePreviewServer: ({middlewares}) =>
        void middlewares.use(async (request, response, next) => {
          const reply = replies.get(request.url ?? '');
          if (!reply) return next();
          const {body} = /** @type {{body: unknown}} */ (await json(request));
          response.setHeader('content-type', 'application/json').end(JSON.stringify({status: 200, data: reply(body)}));
        }),
    },
  ],
});
const browser = await chromium.launch({executablePath: findChromium()});

/** A new device, on which every file is fetched anew. */
export async function device() {
  const baseURL = server.resolvedUrls?.local[0];
  const context = await browser.newContext({viewport: {width: 390, height: 844}, baseURL, serviceWorkers: 'block'});
  await context.addInitScript(instruments);
  return context.newPage();
}
/** A new device with plain controls, to measure others beside. */
export async function bareDevice() {
  const page = await device();
  await page.goto('/bench/bare.html');
  return page;
}

/** A slowed page keeps a core busy as long as it is open. */
export async function closeDevices() {
  for (const context of browser.contexts()) await context.close();
}
export async function close() {
  await browser.close();
  await server.close();
  rmSync(site, {recursive: true});
}
