/**
 * Opens each page, and what its buttons open, in WebKit, the one engine of iPads and iPhones, and in Chromium beside it. Names what is
 * empty, covered, out of sight or missing in WebKit alone. Takes some four minutes; `node scripts/webkit.mjs cad` looks at the pages of
 * that name.
 */
import {spawn} from 'node:child_process';
import {once} from 'node:events';
import {mkdtempSync, readFileSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {setTimeout as pause} from 'node:timers/promises';
import {fileURLToPath} from 'node:url';
import {buildSite, findChromium, installChromium, installPackages, installWebKit} from './setup.mjs';

/** @typedef {{width: number, height: number}} Size */
/** @typedef {{path: string, buttons: string[], faults: Record<string, string>}} Seen */
const DEVICES = {iPad: {width: 768, height: 1024}, iPhone: {width: 390, height: 844}};
/** Of each device, to share its pages. */
const WINDOWS = 2;
/** What an answer may take, in milliseconds. */
const LIMIT = 120_000;
/** Buttons that take the report away. */
const LEAVING = ['Close', 'Logout', 'Shift Startup', 'Upload Chart'];

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
installPackages();
installChromium();
installWebKit();
const {chromium} = await import('playwright-core');
const {preview, runnerImport} = await import('vite');

// However this ends, it leaves nothing behind: WebKit goes with its screen (a page that hangs, ten seconds later), Chromium by itself.
const site = mkdtempSync(join(tmpdir(), 'webkit-'));
/** @type {import('node:child_process').ChildProcess[]} */
const programs = [];
process.on('exit', () => {
  for (const program of programs) program.kill();
  rmSync(site, {recursive: true});
});
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit(1));

// The licence scanner answers without a camera.
process.env.USE_MOCK_DATA = '1';
if (!buildSite(site)) process.exit(1);
const server = await preview({logLevel: 'warn', build: {outDir: site}, preview: {host: 'localhost', port: 0}});
const url = server.resolvedUrls?.local[0] ?? '';
const browser = await chromium.launch({executablePath: findChromium()});

/** Both give what runs a script in the page. */
async function openChromium(/** @type {Size} */ size) {
  const page = await browser.newPage({viewport: size, screen: size});
  await page.goto(url);
  return (/** @type {string} */ script) => page.evaluate(script);
}
async function openWebKit(/** @type {Size} */ {width, height}) {
  const screen = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', `${width}x${height}x24`], {stdio: ['ignore', 'pipe', 'ignore']});
  programs.push(screen);
  const display = Number((await once(screen.stdout, 'data'))[0]);
  const port = 45_000 + display;
  // Without a graphics card, its usual way to the screen takes three times the work.
  const env = {...process.env, DISPLAY: `:${display}`, WEBKIT_DISABLE_DMABUF_RENDERER: '1'};
  programs.push(spawn('WebKitWebDriver', [`--port=${port}`], {env, stdio: 'ignore'}));
  while (!(await fetch(`http://127.0.0.1:${port}/status`).catch(() => false))) await pause(50);
  const call = async (/** @type {string} */ path, /** @type {object} */ body) => {
    const reply = await fetch(`http://127.0.0.1:${port}/session${path}`, {method: 'POST', body: JSON.stringify(body)});
    const {value} = await reply.json();
    if (!reply.ok) throw Error(value.message);
    return value;
  };
  const alwaysMatch = {'webkitgtk:browserOptions': {args: ['--automation', '--full-screen']}, timeouts: {script: LIMIT}};
  const {sessionId} = await call('', {capabilities: {alwaysMatch}});
  await call(`/${sessionId}/window/rect`, {x: 0, y: 0, width, height});
  await call(`/${sessionId}/url`, {url});
  return (/** @type {string} */ script) => call(`/${sessionId}/execute/sync`, {script: `return ${script}`, args: []});
}

/** In the page: signs in, puts a report on the device and opens it. */
async function enter(/** @type {object} */ report) {
  const find = async (/** @type {string} */ selector, text = '') => {
    for (;;) {
      const found = [...document.querySelectorAll(selector)].find(({ariaLabel, textContent}) => (ariaLabel ?? textContent)?.includes(text));
      // No hand is faster.
      await new Promise(done => setTimeout(done, 100));
      if (found?.isConnected) return /** @type {HTMLElement} */ (found);
    }
  };
  // WebKit would ask in a bar that takes room from the page.
  navigator.geolocation.getCurrentPosition = () => {};
  for (const [field, value] of Object.entries({username: 'demo.one', 'current-password': 'Demo-One-2026'})) {
    (await find(`[autocomplete=${field}]`)).focus();
    document.execCommand('insertText', false, value);
  }
  (await find('button:enabled', 'LOGIN')).click();
  await find('button', 'Demoson, Alex');
  const opening = indexedDB.open('nelv_vyn_17');
  await new Promise(done => opening.addEventListener('success', done));
  const writing = opening.result.transaction('pcrDocs', 'readwrite');
  writing.objectStore('pcrDocs').put({...report, createDateTime: 0, data: JSON.stringify(report)});
  await new Promise(done => writing.addEventListener('complete', done));
  // On the way by the menu the list of reports is read anew.
  for (const name of ['Menu', 'Shift Startup', 'Next']) (await find('button', name)).click();
  (await find('button.report')).click();
  await find('.tab-bar');
}

/** In the page: goes a way of addresses and names of buttons, and tells where it leads, what can be pressed there and what each box lacks. */
async function look(/** @type {string[]} */ ...way) {
  const BUTTONS = 'button, [role=button]';
  /** What can be read or used of what was opened last, by its name. */
  const named = () => {
    const top = [...document.querySelectorAll('dialog[open], [role=dialog]')].at(-1) ?? document.body;
    /** @type {Map<string, HTMLElement>} */
    const names = new Map();
    for (const box of /** @type {NodeListOf<HTMLElement>} */ (top.querySelectorAll('*'))) {
      const isText = [...box.childNodes].some(({nodeType}) => nodeType === Node.TEXT_NODE);
      const isOffered = isText || box.matches(`${BUTTONS}, a, input, textarea, canvas, img`);
      if (!isOffered || !box.checkVisibility({visibilityProperty: true}) || box.closest('.visually-hidden')) continue;
      // Times, and numbers that a device has given, are its own.
      let name = (box.dataset.testid ?? box.ariaLabel ?? box.textContent ?? '').replaceAll(/\d+/g, '#').slice(0, 40) || box.localName;
      while (names.has(name)) name += "'";
      names.set(name, box);
    }
    return names;
  };
  /** As a finger does it: what only cuts off stays as it is. */
  const scrollTo = (/** @type {Element} */ box) => {
    for (let around = box.parentElement; around; around = around.parentElement) {
      if (!/auto|scroll/.test(getComputedStyle(around).overflow)) continue;
      const [inner, outer] = [box.getBoundingClientRect(), around.getBoundingClientRect()];
      const left = inner.left + inner.width / 2 - outer.left - outer.width / 2;
      const top = inner.top + inner.height / 2 - outer.top - outer.height / 2;
      around.scrollBy({left, top, behavior: 'instant'});
    }
  };
  /** Does something, and waits until the page has taken it in. */
  const act = async (/** @type {() => void} */ work) => {
    const [first, start] = [document.body.innerHTML, performance.now()];
    work();
    for (let before = first, time = 0; time < 3000; time = performance.now() - start) {
      await new Promise(done => setTimeout(done, 50));
      for (const motion of document.getAnimations()) if (Number(motion.effect?.getComputedTiming().endTime) < 5000) motion.finish();
      const now = document.body.innerHTML;
      // What shows nothing yet may have to be loaded first.
      if (now === before && !document.querySelector('.spinner') && (now !== first || time > 500)) return;
      before = now;
    }
  };
  const faultOf = (/** @type {Element} */ box) => {
    // Of a text that goes on in the next line, the first.
    const {x = 0, y = 0, width = 0, height = 0} = box.getClientRects()[0] ?? {};
    if (!width || !height) return 'empty';
    // What differs by a hair is no fault: in Chromium less counts as covered.
    const edge = navigator.userAgent.includes('Chrome') ? 0.05 : 0.2;
    const hits = [edge, 0.5, 1 - edge].map(part => document.elementFromPoint(x + width / 2, y + part * height));
    const over = hits.find(hit => !hit || !(box.contains(hit) || hit === box.closest('button, a, label')));
    return over === undefined ? '' : over ? `covered by ${over.localName}.${over.getAttribute('class')}` : 'out of sight';
  };

  for (const step of way) {
    if (step.startsWith('/')) {
      // The first answer to a question leaves all as it is.
      while (document.querySelector('dialog[open]')) await act(() => document.querySelector('dialog')?.querySelector('button')?.click());
      await act(() => history.pushState({}, '', step));
    } else {
      const button = named().get(step);
      // What was pressed since may have taken it away.
      if (!button) return {path: '', buttons: [], faults: {}};
      scrollTo(button);
      await act(() => button.dispatchEvent(new MouseEvent('click', {bubbles: true})));
    }
  }
  /** @type {Record<string, string>} */
  const faults = {};
  /** @type {string[]} */
  const buttons = [];
  const lists = new Set();
  for (const [name, box] of named()) {
    if (faultOf(box)) {
      scrollTo(box);
      // Rows far below are drawn once they come into sight.
      await new Promise(requestAnimationFrame);
    }
    faults[name] = faultOf(box);
    if (!box.matches(BUTTONS) || box.matches(':disabled')) continue;
    // One row of a list stands for all, as do one key of a pad and one part of the body.
    const kind = box.closest('ul, .list, .chips, .calendar, .number-pad, svg') && `${box.getAttribute('class')}`;
    if (!lists.has(kind)) buttons.push(name);
    if (kind) lists.add(kind);
  }
  return {path: location.pathname, buttons, faults};
}

let count = 0;
/** Looks at pages while any are left, and presses in them what wasn't pressed yet. */
async function explore(
  /** @type {string} */ device,
  /** @type {Size} */ size,
  /** @type {string[]} */ left,
  /** @type {Set<string>} */ pressed,
) {
  const browsers = await Promise.all([openWebKit(size), openChromium(size)]);
  const both = (/** @type {string} */ script) => {
    const late = pause(LIMIT).then(() => {
      throw Error(`${device} doesn't answer ${script.slice(-200)}`);
    });
    return Promise.race([late, Promise.all(browsers.map(run => run(script)))]);
  };
  /** What WebKit alone lacks at the end of a way, and what can be pressed there. */
  const compare = async (/** @type {string[]} */ ...way) => {
    const [webkit, chromium] = /** @type {[Seen, Seen]} */ (await both(`(${look})(...${JSON.stringify(way)})`));
    const names = Object.keys(chromium.faults).filter(name => !chromium.faults[name] && webkit.faults[name] !== '');
    return {...chromium, faults: names.map(name => `"${name}" is ${webkit.faults[name] ?? 'missing'}`)};
  };
  await both(`(${enter})(${readFileSync('scripts/bench/tools/report.json', 'utf8')})`);
  for (let page = left.pop(); page; page = left.pop()) {
    /** @type {string[][]} */
    const ways = [[]];
    for (const way of ways) {
      const button = way.at(-1)?.replaceAll("'", '') ?? page;
      if (pressed.has(button)) continue;
      pressed.add(button);
      const {path, buttons, faults} = await compare('/tabs/chart', page, ...way);
      if (path) count++;
      else pressed.delete(button);
      // One of them may have been slower.
      const later = faults.length ? await pause(1000).then(() => compare()) : {faults};
      const [fault, ...others] = faults.filter(fault => later.faults.includes(fault));
      if (fault) {
        console.log(`${device}, ${[page, ...way].join(' > ')}: ${fault}${others.length ? `, and ${others.length} more` : ''}`);
        process.exitCode = 1;
      }
      // Other pages are looked at by themselves.
      if (way.length < 2 && path === page) ways.push(...buttons.map(name => [...way, name]));
    }
  }
}

/** @type {{module: {pages: {path: string}[]}}} */
const {module} = await runnerImport('src/pages.tsx');
const wanted = (process.argv[2] ?? '').toLowerCase();
// From the last on: the first leave the report.
const pages = module.pages.map(({path}) => path).filter(path => path.toLowerCase().includes(wanted));
await Promise.all(
  Object.entries(DEVICES).flatMap(([device, size]) => {
    const [left, pressed] = [[...pages], new Set(LEAVING)];
    return Array.from({length: WINDOWS}, () => explore(device, size, left, pressed));
  }),
);
console.log(`Looked at ${count} pages and what they open.`);
process.exit();
