/** Measures the built application in Chromium: medians, each beside a raw baseline of the same run. Fails when a limit is passed. */
import {mkdtempSync, readFileSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {json} from 'node:stream/consumers';
import {fileURLToPath} from 'node:url';
import {instruments} from './bench/instruments.mjs';
import {buildSite, findChromium, installChromium, installPackages} from './setup.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
installPackages();
installChromium();
const {chromium} = await import('playwright-core');
const {build, preview, runnerImport} = await import('vite');

const ROUNDS = 9;
/** @typedef {import('playwright-core').Page} Page */
/** @typedef {ReturnType<typeof instruments>} Bench */

const site = mkdtempSync(join(tmpdir(), 'bench-'));
if (!buildSite(site)) process.exit(1);
await build({
  ...{configFile: false, logLevel: 'warn', root: 'scripts/bench', base: '/bench/'},
  build: {outDir: join(site, 'bench'), emptyOutDir: true, rolldownOptions: {input: 'scripts/bench/bare.html'}},
});

/** Replies that stand in for the demo service's, by path. @type {Map<string, (body: any) => unknown>} */
const replies = new Map();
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

const sorted = (/** @type {number[]} */ times) => [...times].sort((a, b) => a - b);
const median = (/** @type {number[]} */ times) => sorted(times)[times.length >> 1] ?? Number.NaN;

/** A new device, on which every file is fetched anew. */
async function device() {
  const baseURL = server.resolvedUrls?.local[0];
  const context = await browser.newContext({viewport: {width: 390, height: 844}, baseURL, serviceWorkers: 'block'});
  await context.addInitScript(instruments);
  return context.newPage();
}
/** A new device with plain controls, to measure others beside. */
async function bareDevice() {
  const page = await device();
  await page.goto('/bench/bare.html');
  return page;
}
/** Divides the speed of the page's processor. */
async function slowDown(/** @type {Page} */ page, /** @type {number} */ rate) {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', {rate});
}
/**
 * Runs a function in the page, with its instruments.
 * @template T, A
 * @param {Page} page
 * @param {(bench: Bench, argument: A) => T} work
 * @param {A} [argument]
 * @returns {Promise<Awaited<T>>}
 */
const inPage = (page, work, argument) => page.evaluate(`(${work})(bench, ${JSON.stringify(argument)})`);

/** Fails the run when a figure is above its limit. */
function tell(/** @type {string} */ name, /** @type {number} */ figure, /** @type {number} */ limit, unit = 'ms', raw = Number.NaN) {
  const isFine = figure <= limit;
  if (!isFine) process.exitCode = 1;
  const beside = Number.isNaN(raw) ? '' : `, ${(figure / raw).toFixed(1)} times the raw ${raw.toFixed(1)} ${unit}`;
  console.log(`${isFine ? 'ok  ' : 'SLOW'} ${name}: ${figure.toFixed(1)} ${unit}, at most ${limit.toFixed(0)}${beside}`);
}
const FRAME = 1000 / 60;
/** What is ready within a frame can't be seen earlier. */
const tellTimes = (/** @type {string} */ name, /** @type {number[]} */ times, /** @type {number[]} */ raw, /** @type {number} */ factor) =>
  tell(name, median(times), Math.max(FRAME, factor * median(raw)), 'ms', median(raw));

async function signIn(/** @type {Page} */ page) {
  await page.goto('/');
  await page.getByLabel('Username').fill('demo.one');
  await page.getByLabel('Password').fill('Demo-One-2026');
  await page.getByRole('button', {name: 'LOGIN'}).click();
  await page.getByText('Demoson, Alex').waitFor();
}
/** Key press to paint. */
async function keysIn(/** @type {Page} */ page, /** @type {import('playwright-core').Locator} */ field, keys = [...'medic one and two']) {
  await field.focus();
  await inPage(page, bench => void bench.keys.splice(0));
  for (const key of keys) await page.keyboard.press(key, {delay: 40});
  await page.waitForTimeout(200);
  return inPage(page, bench => bench.keys.map(({paint}) => paint));
}

async function firstScreen() {
  /** @type {Record<string, number[]>} */
  const times = {'/': [], '/bench/bare.html': []};
  let size = 0;
  for (let round = 0; round < ROUNDS; round++)
    for (const [path, seen] of Object.entries(times)) {
      const page = await device();
      await page.goto(path, {waitUntil: 'commit'});
      seen.push(await inPage(page, bench => bench.until(() => document.querySelector('form input'))));
      if (path === '/')
        size = await inPage(page, () => {
          const files = /** @type {PerformanceResourceTiming[]} */ (performance.getEntriesByType('resource'));
          return files.reduce((sum, {name, encodedBodySize}) => sum + (name.endsWith('.js') ? encodedBodySize : 0), 0);
        });
      await page.context().close();
    }
  tell('JavaScript before sign-in, compressed', size / 1000, 150, 'kB');
  tellTimes('Sign-in form on the screen, beside a bare page', times['/'] ?? [], times['/bench/bare.html'] ?? [], 1.5);
}

/** Typing with a processor four times slower: in a login field and in the search of 5,000 options. And how fast that list opens. */
async function fieldsAndLists() {
  const bare = await bareDevice();
  const page = await device();
  await signIn(page);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const units = await bench.read(database, 'clientData', 'units');
    const entity = Array.from({length: 5000}, (_, n) => ({id: 1000 + n, name: `Medic ${n}`, nemsisCode: String(n)}));
    await bench.store(database, 'clientData', [{...units, entity}]);
  });
  await signIn(page);
  const lists = /** @type {const} */ ([
    [page, 'Unit', '[data-testid^=Option_]', () => page.keyboard.press('Escape')],
    [bare, 'List', 'li', () => bare.locator('button').click()],
  ]);
  /** @type {number[][]} */
  const [opened = [], plain = []] = [[], []];
  for (let round = 0; round < ROUNDS; round++)
    for (const [n, [page, button, row, close]] of lists.entries()) {
      const time = await inPage(page, (bench, [button, row]) => bench.press(button, row), /** @type {const} */ ([button, row]));
      (n ? plain : opened).push(time);
      await close();
      await page.locator(row).first().waitFor({state: 'detached'});
    }
  tellTimes('5,000 options opened, beside a plain list of 50', opened, plain, 3);

  await slowDown(bare, 4);
  await slowDown(page, 4);
  const raw = await keysIn(bare, bare.locator('input'));
  await page.getByRole('button', {name: 'Unit', exact: true}).click();
  tellTimes('Key press to paint in their search', await keysIn(page, page.getByTestId('Searchbar')), raw, 5);
  await page.goto('/');
  tellTimes('Key press to paint in a login field', await keysIn(page, page.getByLabel('Username')), raw, 5);
}

async function manyPlaces() {
  const places = (/** @type {string} */ id) =>
    Array.from({length: 5000}, (_, n) => ({
      id: `${id}${n}_MI_kent`,
      city: `${id}${n}`,
      state: 'MI',
      county: 'Kent',
      nemsisCode: String(n),
    }));
  const ids = [...'abcdefghij'];
  replies.set('/api/GlobalData/retrievePagination', () => ids.map(id => ({docIds: [id]})));
  replies.set('/api/GlobalData/retrieve', ({globalData: [{id}]}) => [
    {id, docGroup: 'locations', lastUpdatedTime: '1', dataSize: 1, docData: JSON.stringify({entity: places(id)})},
  ]);
  const times = [];
  const raw = [];
  const blocks = [];
  for (let round = 0; round < 3; round++) {
    const page = await device();
    await signIn(page);
    const {time, longest} = await inPage(page, async bench => {
      const end = await bench.until(() => !document.querySelector('.loader'));
      const [first] = performance.getEntriesByType('resource').filter(({name}) => name.endsWith('GlobalData/retrieve'));
      const start = first?.startTime ?? Number.NaN;
      const meanwhile = bench.blocks.filter(({startTime}) => startTime > start && startTime < end);
      return {time: end - start, longest: Math.max(0, ...meanwhile.map(({duration}) => duration))};
    });
    times.push(time);
    blocks.push(longest);
    raw.push(
      await inPage(
        page,
        async (bench, rows) => {
          const create = (/** @type {IDBDatabase} */ database) =>
            void database.createObjectStore('places', {keyPath: 'id'}).createIndex('[state+city]', ['state', 'city']);
          return bench.store(await bench.open('raw', create), 'places', rows);
        },
        ids.flatMap(places),
      ),
    );
    await page.context().close();
  }
  replies.clear();
  tellTimes('50,000 places imported, beside their raw write', times, raw, 5);
  tell('Longest block of the page meanwhile', median(blocks), 200);
}

/** A list of 500 reports of 20 kB: read again after one is deleted, and shown when the crew goes to it. */
async function manyReports() {
  const page = await device();
  await signIn(page);
  await inPage(page, async bench => {
    const reports = Array.from({length: 500}, (_, n) => {
      const record = {pcrId: String(20_000_000 + n), createdBy: '1001', createDateTime: n};
      const address = `${n} Main Street`;
      const report = {...record, version: '11.0', status: 'Incomplete', patient: {pickupAddress: {address}}, text: 'Stable. '.repeat(2500)};
      return {...record, data: JSON.stringify(report)};
    });
    await bench.store(await bench.open('nelv_vyn_17'), 'pcrDocs', reports);
  });
  await signIn(page);
  // The reports are read while the crew sets up its shift.
  await page.waitForTimeout(2000);
  const shown = [];
  const read = [];
  const raw = [];
  for (let round = 0; round < ROUNDS; round++) {
    shown.push(await inPage(page, bench => bench.press('Next', '.row.report .place')));
    raw.push(
      await inPage(page, async bench => {
        const database = await bench.open('nelv_vyn_17');
        const start = performance.now();
        for (const {data} of await bench.read(database, 'pcrDocs')) JSON.parse(data);
        return performance.now() - start;
      }),
    );
    await inPage(page, () => /** @type {HTMLElement} */ (document.querySelector('.swipe-action')).click());
    await page.getByRole('alertdialog').waitFor();
    read.push(
      await inPage(page, async bench => {
        const first = () => document.querySelector('.row.report .place')?.textContent;
        const before = first();
        const start = performance.now();
        const ok = [...document.querySelectorAll('button')].find(({textContent}) => textContent === 'Ok');
        ok?.click();
        return (await bench.until(() => first() !== before)) - start;
      }),
    );
    await page.getByRole('button', {name: 'Back'}).click();
    await page.getByRole('button', {name: 'Next', exact: true}).waitFor();
  }
  tellTimes('A report of 500 deleted and the others read again, beside raw reading and parsing', read, raw, 3);
  tell('The list of 500 reports on the screen', median(shown), 300);
}

/** A call documented whole, as the device stores it; its drawings are one pixel large. */
const documented = JSON.parse(readFileSync('scripts/bench/report.json', 'utf8'));
const {pcrId, createdBy, createDateTime, version, status} = documented;
const {patientVitals, cardiacStateList, timelineItems} = documented.patient;
/** The same before anything but vitals and procedures was entered. */
const begun = {pcrId, createdBy, createDateTime, version, status, patient: {patientVitals, cardiacStateList, timelineItems}};
/** Puts a report with so many vitals and characters of photos on the device, and goes to the list that shows it alone. */
async function withReport(/** @type {Page} */ page, /** @type {{vitals: number, photos: number}} */ content, report = begun) {
  await signIn(page);
  await inPage(
    page,
    async (bench, {report, vitals, photos}) => {
      const {pcrId, createdBy, patient} = report;
      const repeat = (/** @type {object} */ row, /** @type {number} */ count, /** @type {number} */ first) =>
        Array.from({length: count}, (_, n) => ({...row, key: String(first + n)}));
      const listed = (/** @type {{key: string}} */ {key}) =>
        patient.timelineItems.find((/** @type {{key: string}} */ item) => item.key === key);
      const [vital] = patient.patientVitals;
      const [cardiac] = patient.cardiacStateList;
      const timelineItems = [
        ...patient.timelineItems.filter((/** @type {{key: string}} */ {key}) => key !== vital.key && key !== cardiac.key),
        ...repeat(listed(vital), vitals, 30_000_000),
        ...repeat(listed(cardiac), 40, 40_000_000),
      ];
      const patientVitals = repeat(vital, vitals, 30_000_000);
      const cardiacStateList = repeat(cardiac, 40, 40_000_000);
      const photo = {category: null, fileExtension: 'jpg', uploadedDt: '2026-06-14T14:21:00.000Z', data: 'a'.repeat(photos / 4)};
      const data = JSON.stringify({
        ...report,
        patient: {...patient, patientVitals, cardiacStateList, timelineItems},
        _fileAttachments: Array.from({length: photos && 4}, (_, id) => ({...photo, id: String(id), name: `Photo ${id}`})),
      });
      await bench.store(await bench.open('nelv_vyn_17'), 'pcrDocs', [{pcrId, createdBy, createDateTime: 0, data}]);
    },
    {report, ...content},
  );
  await signIn(page);
  await page.getByRole('button', {name: 'Next', exact: true}).click();
  await page.locator('button.row.report').waitFor();
}

async function withOpenReport(/** @type {{vitals: number, photos: number}} */ content) {
  const page = await device();
  await withReport(page, content);
  await page.locator('button.row.report').click();
  return page;
}

/** A call documented whole, with long lists and four photos: opened, and typed in on each of its pages, with a processor four times slower. */
async function wholeChart() {
  const bare = await bareDevice();
  const page = await device();
  await withReport(page, {vitals: 100, photos: 4 << 20}, documented);
  const stored = [];
  const raw = [];
  await newVitals(page);
  for (let round = 0; round < ROUNDS; round++) {
    stored.push(await storedEdit(page, round));
    raw.push(await bareEdit(page));
  }
  tellTimes('An edit of a whole chart stored, beside a bare transaction', stored, raw, 2);
  const go = (/** @type {string} */ path) => inPage(page, (_, path) => history.pushState({}, '', path), path);
  await go('/tabs/chart');

  await slowDown(bare, 4);
  await slowDown(page, 4);
  const opened = [];
  for (let round = 0; round < ROUNDS; round++) {
    await page.getByRole('button', {name: 'Close'}).click();
    await page.locator('button.row.report').waitFor();
    // The list is being read again.
    await page.waitForTimeout(1000);
    opened.push(
      await inPage(page, async bench => {
        const start = performance.now();
        /** @type {HTMLElement} */ (document.querySelector('button.row.report')).click();
        return (await bench.until(() => document.querySelector('.chart-menu a'))) - start;
      }),
    );
  }
  tell('A whole chart with 100 vitals, 40 procedures and 4 MB of photos opened', median(opened), 300);

  const {module: routes} = await runnerImport('./src/platform/routes.ts', {configFile: false, logLevel: 'warn'});
  const keys = await keysIn(bare, bare.locator('input'));
  const slowest = {path: '', times: [0]};
  // The way home closes the chart.
  const {HOME_TAB: _, ...pages} = routes.TabRoutes;
  for (const path of Object.values(pages)) {
    await go(path);
    await page.waitForTimeout(400);
    const typed = page.locator(':is(input:not([type]), [type=text], [type=search], textarea):enabled:visible').first();
    if (!(await typed.count())) continue;
    const times = await keysIn(page, typed, [...'medics']);
    if (median(times) > median(slowest.times)) Object.assign(slowest, {path, times});
  }
  tellTimes(`Key press to paint on the slowest page of a whole chart, ${slowest.path}`, slowest.times, keys, 5);
}

/** Calls documented whole, fifty times one is opened and closed. */
async function manyCharts() {
  const page = await device();
  await withReport(page, {vitals: 10, photos: 0}, documented);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const [record] = await bench.read(database, 'pcrDocs');
    const copies = Array.from({length: 24}, (_, n) => {
      const pcrId = String(20_000_001 + n);
      return {...record, pcrId, createDateTime: n, data: JSON.stringify({...JSON.parse(record.data), pcrId})};
    });
    await bench.store(database, 'pcrDocs', copies);
  });
  await signIn(page);
  await page.getByRole('button', {name: 'Next', exact: true}).click();
  const session = await page.context().newCDPSession(page);
  const used = [];
  for (let n = 0; n < 50; n++) {
    await page
      .locator('button.row.report')
      .nth(n % 25)
      .click();
    for (const path of ['times', 'chart', 'timeline', 'attachment', 'chart']) await page.locator(`a[href="/tabs/${path}"]`).first().click();
    await page.getByRole('button', {name: 'Close'}).click();
    await page.locator('button.row.report').first().waitFor();
    if (n !== 4 && n !== 49) continue;
    await page.waitForTimeout(1000);
    await session.send('HeapProfiler.collectGarbage');
    used.push((await session.send('Runtime.getHeapUsage')).usedSize / 1e6);
  }
  const [fifth = Number.NaN, fiftieth = Number.NaN] = used;
  tell('Memory after fifty charts, beside that after five', fiftieth, 1.1 * fifth, 'MB', fifth);
}

/** Opens the report and new vitals in it, after its other pages. Gives the field with an open pad. */
async function newVitals(/** @type {Page} */ page) {
  await page.locator('button.row.report').click();
  for (const path of ['times', 'chart', 'timeline']) await page.locator(`a[href="/tabs/${path}"]`).first().click();
  await page.getByTestId('AddVitals').click();
  const field = page.getByRole('button', {name: 'Heart Rate'}).first();
  await field.click();
  return field;
}
const EDITS = ['8', 'Backspace'];
/** From a key press to its report stored for good. */
async function storedEdit(/** @type {Page} */ page, /** @type {number} */ round) {
  await inPage(page, bench => void bench.saves.splice(0));
  await page.keyboard.press(EDITS[round % 2] ?? '');
  return inPage(page, async bench => {
    await bench.until(() => bench.saves.length);
    return (bench.saves[0] ?? Number.NaN) - (bench.keys.at(-1)?.at ?? Number.NaN);
  });
}

/** The least that a change of a stored report can take: it is read, parsed, serialised and written. `begins`: the event that it follows. */
const bareSave = (/** @type {Page} */ page, begins = '') =>
  inPage(
    page,
    async (bench, begins) => {
      const database = await bench.open('nelv_vyn_17');
      if (begins) await new Promise(done => addEventListener(begins, done, {once: true}));
      const start = performance.now();
      const record = await bench.read(database, 'pcrDocs', '20000000');
      const data = JSON.stringify({...JSON.parse(record.data), status: 'Complete'});
      await bench.store(database, 'pcrDocs', [{...record, pcrId: '1', data}]);
      const time = performance.now() - start;
      database.transaction('pcrDocs', 'readwrite').objectStore('pcrDocs').delete('1');
      return time;
    },
    begins,
  );
/** The same after a key press, as an edit is: the browser draws a frame before it lets the database answer. */
async function bareEdit(/** @type {Page} */ page) {
  const time = bareSave(page, 'keydown');
  await page.waitForTimeout(50);
  await page.keyboard.press('Shift');
  return time;
}

/** A key press in the vitals of a report: when it is stored for good, and its paint with a processor four times slower. */
async function typingVitals() {
  const bare = await bareDevice();
  await slowDown(bare, 4);
  const rawKeys = await keysIn(bare, bare.locator('input'));
  for (const size of [100, 500, 4000]) {
    const page = await device();
    await withReport(page, {vitals: 10, photos: size * 1000});
    const field = await newVitals(page);

    const stored = [];
    const raw = [];
    for (let round = 0; round < ROUNDS; round++) {
      stored.push(await storedEdit(page, round));
      raw.push(await bareEdit(page));
    }
    tellTimes(`An edit of a ${size} kB report stored, beside a bare transaction`, stored, raw, 2);

    if (size < 4000) {
      await inPage(page, bench => void bench.saves.splice(0));
      for (let n = 0; n < 20; n++) await page.keyboard.press(EDITS[(n + 1) % 2] ?? '');
      await page.waitForTimeout(2500);
      const queue = await inPage(page, bench => (bench.saves.at(-1) ?? Number.NaN) - (bench.keys.at(-20)?.at ?? Number.NaN));
      tell(`Twenty quick edits of a ${size} kB report stored`, queue, 2000);
    }

    if (size === 500) continue;
    await slowDown(page, 4);
    const keys = await keysIn(page, field, Array(10).fill(EDITS).flat());
    tellTimes(`Key press to paint in vitals of a ${size} kB report`, keys, rawKeys, 5);
    tell('19 of 20 such key presses', sorted(keys)[18] ?? Number.NaN, size === 100 ? 100 : 10 * median(rawKeys));
    await page.context().close();
  }
}

async function manyVitals() {
  /** @type {number[][]} */
  const [tenth = [], hundredth = []] = [[], []];
  for (const [vitals, times] of /** @type {const} */ ([
    [9, tenth],
    [99, hundredth],
  ])) {
    const page = await device();
    await withReport(page, {vitals, photos: 0});
    await newVitals(page);
    for (let round = 0; round < 2 * ROUNDS; round++) times.push(await storedEdit(page, round));
    await page.context().close();
  }
  tellTimes('The 100th row of vitals stored, beside the 10th', hundredth, tenth, 2);
}

async function manyRules() {
  const page = await device();
  await signIn(page);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const document = await bench.read(database, 'clientData', 'validation_application');
    const rules = Array.from({length: 300}, (_, n) => ({...document.rules[n % document.rules.length], id: `rule ${n}`}));
    await bench.store(database, 'clientData', [{...document, rules}]);
  });
  await withReport(page, {vitals: 100, photos: 100_000});
  await page.locator('button.row.report').click();
  const checked = [];
  for (let round = 0; round < ROUNDS; round++) {
    await page.getByTestId('Times').click();
    await page.locator('#TimesPage').waitFor();
    checked.push(
      await inPage(page, async bench => {
        const start = performance.now();
        /** @type {HTMLElement} */ (document.querySelector('a[href="/tabs/share"]')).click();
        return (await bench.until(() => document.querySelector('#SharePage ol'))) - start;
      }),
    );
  }
  tell('A 200 kB report checked by 300 rules', median(checked), 200);
}

/** Fifty buttons of one page in a 200 kB report, pressed with a processor four times slower. */
async function quickActions() {
  const page = await device();
  await page.setViewportSize({width: 1180, height: 820});
  await signIn(page);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const buttons = await bench.read(database, 'clientData', 'tb_mdc_quick_buttons');
    const more = {
      quickActionPage: 1,
      procName: 'Cardiac',
      procedureAction: 'Defibrillation',
      timeToWarn: 5,
      count: 1,
      savedTime: Date.now(),
    };
    const entity = Array.from({length: 50}, (_, id) => ({id, title1: `Button ${id}`, buttonRow: 1 + (id % 5), buttonCol: id, ...more}));
    await bench.store(database, 'clientData', [{...buttons, entity}]);
  });
  await withReport(page, {vitals: 10, photos: 200_000});
  await page.locator('button.row.report').click();
  await page.locator('a[href="/tabs/quickActions"]').click();
  await page.getByRole('button', {name: 'Cardiac Arrest'}).click();
  await page.getByText('Button 49').first().waitFor();

  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', {timeDomain: 'threadTicks'});
  const busy = async () =>
    (await session.send('Performance.getMetrics')).metrics.find(({name}) => name === 'TaskDuration')?.value ?? Number.NaN;
  await page.waitForTimeout(1000);
  const before = await busy();
  await page.waitForTimeout(5000);
  tell('Fifty running timers, of one core', (100 * ((await busy()) - before)) / 5, 5, '%');

  await slowDown(page, 4);
  const presses = await inPage(page, async bench => {
    bench.saves.splice(0);
    const start = performance.now();
    const shown = [];
    const frames = [];
    for (let n = 0; n < 20; n++) {
      await new Promise(done => setTimeout(done, start + 100 * n - performance.now()));
      const button = document.querySelectorAll('.quick-action')[n % 7];
      const badge = button?.querySelector('.badge');
      const count = badge?.textContent;
      const pressed = performance.now();
      button?.querySelector('button')?.click();
      shown.push((await bench.until(() => badge?.textContent !== count)) - pressed);
      const then = performance.now();
      frames.push((await bench.until(() => true)) - then);
    }
    const last = performance.now();
    const database = await bench.open('nelv_vyn_17');
    const entries = async () => JSON.parse((await bench.read(database, 'pcrDocs', '20000000')).data).patient.cardiacStateList.length - 40;
    while ((await entries()) < 20) await new Promise(done => setTimeout(done, 50));
    return {shown, frames, stored: Math.max(0, (bench.saves.at(-1) ?? Number.NaN) - last)};
  });
  tell('Press of a quick-action button to its count', median(presses.shown), 100, 'ms', median(presses.frames));
  tell('Twenty presses in two seconds stored after the last', presses.stored, 1000);
}

/** Typing about the call with a processor four times slower, and a dispatch record: found among 500, and taken over into a large report. */
async function dispatching() {
  const bare = await bareDevice();
  const cadField = (/** @type {string} */ id, /** @type {unknown} */ value, appStateLocation = '') => ({
    ...{id, value, appStateLocation, displayLabel: id, performImport: true, isAllowedToToggleImport: true},
  });
  const texts = ['address', 'aptSuiteRoom', 'crossStreetDirections', 'location', 'milePostMajorRoadway', 'zip'];
  const values = Array.from({length: 59}, (_, n) => cadField(`FIELD_${n}`, `${n} Main Street`, `patient.pickupAddress.${texts[n % 6]}`));
  // The second has more fields than any real one.
  const cadRecords = Array.from({length: 500}, (_, n) => ({cadData: [cadField('ID', String(n)), ...values.slice(0, n === 1 ? 59 : 20)]}));
  replies.set('/api/Cad/retrieve', () => ({userCanDisableUnitFilter: true, cadRecords}));
  const page = await withOpenReport({vitals: 10, photos: 500_000});
  await page.getByTestId('TripInformation').click();
  await page.getByRole('button', {name: 'Unit', exact: true}).click();
  await page.getByTestId('Option_301').click();
  await page.getByRole('button', {name: 'Back'}).click();
  // Each further import asks first, so that the clock can begin with the answer.
  await page.getByTestId('CadImport').click();
  await page.getByTestId('CadRecord_0').click();
  await page.getByTestId('MultiSelectSave').click();
  await page.getByTestId('TripInformation').waitFor();

  /** @type {Record<'seen' | 'plain' | 'closed' | 'stored' | 'raw', number[]>} */
  const times = {seen: [], plain: [], closed: [], stored: [], raw: []};
  for (let round = 0; round < ROUNDS; round++) {
    times.plain.push(await inPage(bare, bench => bench.press('List', 'li')));
    await bare.locator('button').click();
    times.seen.push(
      await inPage(page, async bench => {
        const {json} = Response.prototype;
        let arrived = 0;
        Response.prototype.json = async function () {
          const reply = await json.call(this);
          arrived = performance.now();
          return reply;
        };
        /** @type {HTMLElement} */ (document.querySelector('[data-testid=CadImport]')).click();
        const end = await bench.until(() => document.querySelector('.record'));
        Response.prototype.json = json;
        return end - arrived;
      }),
    );
    const ask = async () => {
      await page.getByTestId('CadRecord_1').click();
      await page.getByTestId('MultiSelectSave').click();
      await page.locator('#alert').waitFor();
    };
    // The question goes before anything can be stored.
    await ask();
    times.closed.push(
      await inPage(page, async bench => {
        const start = performance.now();
        /** @type {HTMLElement} */ (document.querySelector('#alert button')).click();
        return (await bench.until(() => !document.querySelector('#alert'))) - start;
      }),
    );
    await ask();
    times.stored.push(
      await inPage(page, async bench => {
        bench.saves.splice(0);
        const start = performance.now();
        /** @type {HTMLElement} */ (document.querySelector('#alert .primary')).click();
        await bench.until(() => bench.saves.length);
        return (bench.saves[0] ?? Number.NaN) - start;
      }),
    );
    times.raw.push(await bareSave(page));
    await page.getByTestId('TripInformation').waitFor();
  }
  replies.clear();
  tellTimes('500 dispatch records on the screen once they have come, beside a plain list of 50', times.seen, times.plain, 3);
  const {closed, stored, raw} = times;
  const name = 'A dispatch record taken over into a 500 kB report, beside a bare transaction';
  tell(name, median(stored), 3 * median(raw) + median(closed), 'ms', median(raw));

  await slowDown(bare, 4);
  await slowDown(page, 4);
  const keys = await keysIn(bare, bare.locator('input'));
  for (const [section, field] of /** @type {const} */ ([
    ['TripInformation', 'DispatchLocation'],
    ['PickupAddress', 'RFT'],
  ])) {
    await page.getByTestId(section).click();
    tellTimes(`Key press to paint in ${section}`, await keysIn(page, page.getByTestId(field)), keys, 5);
    await page.getByRole('button', {name: 'Back'}).click();
  }
}

/** Parts of the body tapped in a 200 kB report, and the findings of one part and of ten, with a processor four times slower. */
async function examination() {
  const bare = await bareDevice();
  const page = await withOpenReport({vitals: 10, photos: 200_000});
  await page.getByText('Additional Assessments').click();
  await page.getByRole('button', {name: 'Create Assessment'}).click();
  await page.locator('#front-body').waitFor();
  await slowDown(bare, 4);
  await slowDown(page, 4);
  const tap = (/** @type {Page} */ page, /** @type {number} */ part) =>
    inPage(
      page,
      async (bench, part) => {
        const shape = /** @type {SVGElement} */ (document.querySelector(`[data-part="${part}"]:not(.margins *)`));
        const before = shape.dataset.look;
        const start = performance.now();
        shape.dispatchEvent(new MouseEvent('click', {bubbles: true}));
        return (await bench.until(() => shape.dataset.look !== before)) - start;
      },
      part,
    );
  const [taps, raw] = [[], []].map(times => /** @type {number[]} */ (times));
  for (let round = 0; round < 2 * ROUNDS; round++) {
    taps?.push(await tap(page, 62));
    raw?.push(await tap(bare, 25));
  }
  tellTimes('A tap on a part of the body to its colour, beside one of 50 plain shapes', taps ?? [], raw ?? [], 5);

  const arms = [38, 37, 54, 53, 68, 67, 62, 61, 66, 65];
  /** @type {number[][]} */
  const [ofTen = [], ofOne = []] = [[], []];
  for (let round = 0; round < ROUNDS; round++)
    for (const [times, parts] of /** @type {const} */ ([
      [ofTen, arms],
      [ofOne, arms.slice(0, 1)],
    ])) {
      for (const part of parts) await tap(page, part);
      times.push(await inPage(page, bench => bench.press('Document Findings', '#presence-absence-toggle-row .row')));
      await page.getByTestId('Back').click();
      await page.locator('#front-body').waitFor();
    }
  tellTimes('The findings of ten parts on the screen, beside those of one', ofTen, ofOne, 3);
}

/** Pages of the report with the address in the chart's menu and what is seen last on them. */
const SECTIONS = /** @type {const} */ ([
  ['The neuro section', '/tabs/initialAssessment', '[data-testid=LevelOfConsciousness]'],
  ['The complaint page', '/tabs/ccHpi', '[data-testid=CardiacArrest]'],
]);
/** A plain list of 50 on the screen after a press, with a processor four times slower. */
async function plainLists() {
  const bare = await bareDevice();
  await slowDown(bare, 4);
  const times = [];
  for (let round = 0; round < ROUNDS; round++) {
    times.push(await inPage(bare, bench => bench.press('List', 'li')));
    await bare.locator('button').click();
  }
  return times;
}
/** From a press on a link to what is seen last on its page, and back. */
async function visits(/** @type {Page} */ page, /** @type {string} */ address, /** @type {string} */ seen) {
  const times = [];
  for (let round = 0; round < ROUNDS; round++) {
    // What the last visit has set off ends first.
    await page.waitForTimeout(500);
    times.push(
      await inPage(
        page,
        async (bench, [address, seen]) => {
          const start = performance.now();
          /** @type {HTMLElement} */ (document.querySelector(`a[href="${address}"]`)).click();
          return (await bench.until(() => document.querySelector(seen))) - start;
        },
        /** @type {const} */ ([address, seen]),
      ),
    );
    await page.getByRole('button', {name: 'Back'}).click();
    await page.locator(`a[href="${address}"]`).waitFor();
  }
  return times;
}
async function sectionsOfAReport() {
  const raw = await plainLists();
  const page = await withOpenReport({vitals: 10, photos: 100_000});
  await page.locator('.chart-menu a').first().waitFor();
  await slowDown(page, 4);
  for (const [name, address, seen] of SECTIONS)
    tellTimes(`${name} on the screen, beside a plain list of 50`, await visits(page, address, seen), raw, 5);
}

/** 5,000 impressions to choose from, and typing in a narrative of 9,000 characters. */
async function impressionsAndNarrative() {
  const page = await device();
  await signIn(page);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const impressions = await bench.read(database, 'clientData', 'v_primpression');
    const entity = Array.from({length: 5000}, (_, n) => ({id: 1000 + n, name: `Impression ${n}`, nemsisCode: String(n)}));
    await bench.store(database, 'clientData', [{...impressions, entity}]);
  });
  await withReport(page, {vitals: 10, photos: 100_000});
  await page.locator('button.row.report').click();
  await page.locator('a[href="/tabs/ccHpi"]').click();
  await page.getByTestId('DiagnosisSegment').click();
  await slowDown(page, 4);
  const shown = await visits(page, '/tabs/diagnosis/impression', '[data-testid=Option_1000]');
  tellTimes('5,000 impressions on their page, beside a plain list of 50', shown, await plainLists(), 5);

  await page.getByRole('button', {name: 'Back'}).click();
  await page.locator('a[href="/tabs/patientNarrative"]').click();
  const narrative = page.locator('textarea');
  await narrative.fill('Found on the floor. '.repeat(450));
  const bare = await bareDevice();
  await slowDown(bare, 4);
  const raw = await keysIn(bare, bare.locator('input'));
  tellTimes('Key press to paint in a narrative of 9,000 characters', await keysIn(page, narrative), raw, 5);
}

/** The last name, typed after the patient's other pages with a processor four times slower; and a record that comes into a report of 500 kB. */
async function describingThePatient() {
  const bare = await bareDevice();
  const page = await withOpenReport({vitals: 100, photos: 400_000});
  await page.getByText('Patient Information').click();
  // The page that the tap leads to is drawn before a real server answers.
  await page.route('**/PatientSearch/retrieve', async route => {
    await page.waitForTimeout(100);
    await route.continue();
  });
  /** @type {number[][]} */
  const [times = [], raw = []] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    await page.getByTestId('PatientSearchButton').click();
    await page.getByTestId('LastName').fill('onedemo');
    await page.getByTestId('FirstName').fill('patient');
    await page.getByTestId('Search').click();
    await page.getByTestId('70001').waitFor();
    await inPage(page, bench => void bench.saves.splice(0));
    await page.getByTestId('70001').click();
    await page.getByTestId('ReplacePatientButton').waitFor();
    await page.waitForTimeout(500);
    times.push(
      await inPage(page, bench => {
        const replies = /** @type {PerformanceResourceTiming[]} */ (performance.getEntriesByType('resource'));
        const reply = replies.filter(({name}) => name.endsWith('PatientSearch/retrieve')).at(-1);
        return (bench.saves[0] ?? Number.NaN) - (reply?.responseEnd ?? 0);
      }),
    );
    raw.push(
      await inPage(page, async bench => {
        const database = await bench.open('nelv_vyn_17');
        const start = performance.now();
        const row = await bench.read(database, 'pcrDocs', '20000000');
        await bench.store(database, 'pcrDocs', [{...row, data: JSON.stringify({...JSON.parse(row.data), ptid: '1'})}]);
        return performance.now() - start;
      }),
    );
    await page.getByTestId('ReplacePatientButton').click();
    await page.getByRole('button', {name: 'Yes'}).click();
    await page.getByTestId('PatientSearchButton').waitFor();
  }
  tellTimes('A patient record in a 500 kB report, from reply to storage, beside a bare transaction', times, raw, 5);

  for (const entry of ['PatientMedicalHistory', 'PatientAllergies', 'PatientMedications', 'PatientDemographics']) {
    await page.getByTestId(entry).click();
    if (entry !== 'PatientDemographics') await page.getByTestId('Back').click();
  }
  await slowDown(bare, 4);
  await slowDown(page, 4);
  const keys = await keysIn(page, page.getByTestId('LastName'));
  tellTimes("Key press to paint in the patient's last name", keys, await keysIn(bare, bare.locator('input')), 5);
}

/** A picture of 12 megapixels from the choice of its file to its preview, beside decoding, scaling and encoding it. */
async function photographing() {
  const page = await withOpenReport({vitals: 10, photos: 0});
  await page.getByTestId('Attach').click();
  const [shown, raw] = await inPage(
    page,
    async (bench, rounds) => {
      const picture = async (/** @type {number} */ n) => {
        const canvas = new OffscreenCanvas(4000, 3000);
        const context = /** @type {OffscreenCanvasRenderingContext2D} */ (canvas.getContext('2d'));
        for (let spot = 0; spot < 3000; spot++) {
          context.fillStyle = `hsl(${(spot * 47 + n) % 360} 50% 60%)`;
          context.fillRect((spot * 7919) % 4000, (spot * 104729) % 3000, 150, 110);
        }
        return new File([await canvas.convertToBlob({type: 'image/jpeg', quality: 0.92})], `${n}.jpg`, {type: 'image/jpeg'});
      };
      const files = [await picture(0), await picture(1)];
      let chosen = 0;
      /** @type {File} */
      let file;
      HTMLInputElement.prototype.click = function () {
        const transfer = new DataTransfer();
        transfer.items.add(file);
        this.files = transfer.files;
        chosen = performance.now();
        this.dispatchEvent(new Event('change'));
      };
      const camera = () => [...document.querySelectorAll('button')].find(({textContent}) => textContent === 'Camera');
      const preview = () => /** @type {HTMLImageElement | null} */ (document.querySelector('.photo img'));
      /** @type {number[][]} */
      const [shown = [], raw = []] = [[], []];
      for (let round = 0; round < rounds; round++) {
        file = /** @type {File} */ (files[round % 2]);
        const before = preview()?.src;
        camera()?.click();
        shown.push((await bench.until(() => preview()?.complete && preview()?.src !== before)) - chosen);
        const start = performance.now();
        const bitmap = await createImageBitmap(file);
        const canvas = Object.assign(document.createElement('canvas'), {width: 2048, height: 1536});
        const context = /** @type {CanvasRenderingContext2D} */ (canvas.getContext('2d'));
        context.imageSmoothingQuality = 'high';
        context.drawImage(bitmap, 0, 0, 2048, 1536);
        await new Promise(done => canvas.toBlob(done, 'image/jpeg', 0.7));
        raw.push(performance.now() - start);
      }
      return [shown, raw];
    },
    ROUNDS,
  );
  tellTimes('A picture of 12 megapixels from choice to preview, beside the bare work', shown ?? [], raw ?? [], 1.5);
}

/** Moves a pen over a canvas; gives how long each move took to be painted. */
async function ink(/** @type {Page} */ page) {
  const {x, y} = (await page.locator('canvas').boundingBox()) ?? {x: 0, y: 0};
  await page.mouse.move(x + 20, y + 100);
  await page.mouse.down();
  await inPage(page, bench => void bench.moves.splice(0));
  for (let n = 0; n < 150; n++) await page.mouse.move(x + 20 + 2 * n, y + 100 + 40 * Math.sin(n / 8));
  await page.mouse.up();
  return inPage(page, bench => bench.moves.map(({paint}) => paint));
}
async function signing() {
  const page = await withOpenReport({vitals: 10, photos: 0});
  await page.getByTestId('Attach').click();
  await page.getByRole('button', {name: 'Add Signature'}).click();
  await page.getByRole('button', {name: 'Signature Type'}).click();
  await page.getByRole('dialog').getByText('Patient', {exact: true}).click();
  await page.getByText('Signatory must agree').click();
  await page.getByRole('button', {name: 'I Agree'}).click();
  const bare = await bareDevice();
  await inPage(bare, () => {
    const canvas = Object.assign(document.createElement('canvas'), {width: 585, height: 322});
    canvas.style.width = '390px';
    document.body.append(canvas);
    const context = /** @type {CanvasRenderingContext2D} */ (canvas.getContext('2d'));
    canvas.onpointermove = ({offsetX, offsetY}) => {
      context.lineTo(1.5 * offsetX, 1.5 * offsetY);
      context.stroke();
      context.beginPath();
      context.moveTo(1.5 * offsetX, 1.5 * offsetY);
    };
  });
  await slowDown(page, 4);
  await slowDown(bare, 4);
  tellTimes('Ink under a moving pen, beside a bare canvas', await ink(page), await ink(bare), 2);
}

/** What a monitor recorded on a long transport; each fifth event is a procedure. */
function monitorEvents(/** @type {number} */ count) {
  const two = (/** @type {number} */ n) => String(n).padStart(2, '0');
  return Array.from({length: count}, (_, n) => {
    const key = String(80_000_000 + 2 * n);
    const time = `${two(Math.floor(n / 60) + 8)}:${two(n % 60)}:00`;
    const measured = {heartRate: '92', systolicBP: '138', diastolicBP: '84', respirationRate: '18', spo2: '98'};
    const linked = n % 5 ? {clientEventId: null, vsAction: null} : {clientEventId: String(Number(key) + 1), vsAction: 'Cardiac'};
    return {
      ...{id: Number(key), dtDevice: `2026-06-14T${time}`, description: `Vital Signs ${n}`, importByDefault: true, ...measured},
      ...{procedure: n % 5 ? '' : 'Cardiac', procedureAction: '12-Lead EKG'},
      eventVitals: {key, date: '06/14/26', time, dateTime: `2026-06-14T${time}`, isEkgImport: 1, ...measured, ...linked},
    };
  });
}
/** Opens the import on its list of so many events. */
async function toMonitorEvents(/** @type {Page} */ page, /** @type {number} */ count) {
  replies.set('/api/Daxoran/events-and-reports', () => ({events: monitorEvents(count), reports: []}));
  await withReport(page, {vitals: 10, photos: 500_000});
  await page.locator('button.row.report').click();
  await page.locator('a[href="/tabs/timeline"]').first().click();
  await page.getByTestId('EkgImport').click();
  await page.locator('button.power-on').first().click();
  await page.getByTestId('Toggle-80000000').waitFor();
}
async function importingFromMonitors() {
  const stored = [];
  const raw = [];
  for (let round = 0; round < 5; round++) {
    const page = await device();
    await toMonitorEvents(page, 300);
    for (const step of ['Next', 'Skip']) await page.getByRole('button', {name: step, exact: true}).click();
    stored.push(
      await inPage(page, async bench => {
        bench.saves.splice(0);
        const start = performance.now();
        [...document.querySelectorAll('button')].find(({textContent}) => textContent === 'Import')?.click();
        await bench.until(() => bench.saves.length);
        return (bench.saves[0] ?? Number.NaN) - start;
      }),
    );
    raw.push(await bareSave(page));
    await page.context().close();
  }
  tellTimes('300 events of a monitor imported into a 500 kB report, beside a bare transaction', stored, raw, 5);

  const page = await device();
  await toMonitorEvents(page, 600);
  const bare = await bareDevice();
  const taps = async (/** @type {Page} */ page, /** @type {string} */ switches) => {
    await slowDown(page, 4);
    const times = [];
    for (let round = 0; round < ROUNDS; round++)
      times.push(
        await inPage(
          page,
          async (bench, switches) => {
            const box = /** @type {HTMLInputElement} */ (document.querySelector(switches));
            const isOn = () => box.checked ?? box.getAttribute('aria-checked') === 'true';
            const before = isOn();
            const start = performance.now();
            box.click();
            return (await bench.until(() => isOn() !== before)) - start;
          },
          switches,
        ),
      );
    return times;
  };
  await inPage(bare, () => document.body.append(Object.assign(document.createElement('input'), {type: 'checkbox'})));
  tellTimes(
    'A tap on one of 600 events, beside a bare checkbox',
    await taps(page, '[data-testid="Toggle-80000100"]'),
    await taps(bare, '[type=checkbox]'),
    5,
  );
  replies.clear();
}

/** @type {Record<string, () => Promise<void>>} */
const BENCHES = {
  ...{firstScreen, fieldsAndLists, manyPlaces, manyReports, wholeChart, manyCharts, typingVitals, manyVitals, manyRules, quickActions},
  ...{
    sectionsOfAReport,
    impressionsAndNarrative,
    describingThePatient,
    photographing,
    signing,
    examination,
    dispatching,
    importingFromMonitors,
  },
};
const wanted = process.argv.slice(2);
for (const [name, measure] of Object.entries(BENCHES)) {
  if (wanted.length && !wanted.includes(name)) continue;
  await measure();
  // A slowed page keeps a core busy as long as it is open.
  for (const context of browser.contexts()) await context.close();
}
await browser.close();
await server.close();
rmSync(site, {recursive: true});
