/*
 * Runs the remote log against a client that only notes its calls in one list, while a replaced
 * console notes in another what the device prints. Each test starts the facade through one helper,
 * acts, and compares the two lists, so that masking, routing and silence can be told apart. The
 * facade is held in a global that outlives a test, and the console is overwritten; both are put
 * back after each test. Tests that don't care about the lines of the start empty the first list
 * once the start is done.
 */
import {afterEach, beforeEach, describe, expect, test, vi} from 'vitest';
import {LEVELS, type RemoteLogClient} from './client';
import {loadRemoteLog} from './nRemoteLog';
import {createLoggingSanitizers} from './start';
import {isSwitchedOn} from './switches';

/** What the client was told, each call as its name and its values. */
let sent: unknown[][];
let client: RemoteLogClient;
/** What the device printed. */
let printed: unknown[][];
/**
 * The listener that the code under test last gave to addEventListener; calling it plays an
 * uncaught error of the page.
 */
let pageFailed: (event: {error?: Error}) => void;
/**
 * Copied while the module loads, before a test has replaced a console function, so it can restore
 * the real ones.
 */
const own = {...console};

const page = (address: string, userAgent = 'Browser') => {
  vi.stubGlobal('location', new URL(address));
  vi.stubGlobal('navigator', {userAgent});
};
beforeEach(() => {
  [sent, printed] = [[], []];
  const names = [...LEVELS, 'init', 'identify', 'track', 'captureMessage', 'captureException'];
  // The functions look up the list at each call, so a test may put a new empty one in its place
  // after the start and the client goes on writing there.
  const calls = Object.fromEntries(names.map(name => [name, (...values: unknown[]) => void sent.push([name, ...values])]));
  client = {...(calls as unknown as RemoteLogClient), version: '1.2', getSessionURL: tell => tell('https://log.example/1')};
  // This has to come before the start: the functions that the console holds at that moment are the
  // ones taken as the device's own.
  for (const level of LEVELS) console[level] = (...values) => void printed.push([level, ...values]);
  vi.stubGlobal('addEventListener', (_: string, listener: typeof pageFailed) => {
    pageFailed = listener;
  });
  page('https://vyn.example/');
});
afterEach(() => {
  Object.assign(console, own);
  // Without this the next load would find the facade of the last test and go on telling that
  // test's client.
  globalThis.NELV = undefined;
  vi.stubGlobal('location', undefined);
  vi.stubGlobal('navigator', {onLine: false});
});
/**
 * Reads the client only when called, so a test can exchange it first. Options reach the start as
 * given, as the release does below.
 */
function started(options = {}) {
  const log = loadRemoteLog(client);
  log.initialize({appId: 'vyn/test', sanitizers: createLoggingSanitizers(), options});
  return log;
}

const ENABLE = 'nRemoteLog.enable';
const DISABLE = 'nRemoteLog.disable';
// Columns: the expected answer, the address of the page, its user agent and the key in the local
// storage. A local host is off unless a switch enables it, another host on unless one disables it.
// In the last row the address disables what both the user agent and the storage enable, and it
// stays off.
test.each<[boolean, string, string, string | undefined]>([
  [true, 'https://vyn.example/', '', undefined],
  [false, 'https://vyn.example/', '', DISABLE],
  [false, 'https://vyn.example/', DISABLE, undefined],
  [false, 'http://LOCALHOST:5173/', '', undefined],
  [false, 'http://127.0.0.1/', '', undefined],
  [true, 'http://localhost/', '', ENABLE],
  [true, 'http://localhost/', ENABLE, undefined],
  [true, `http://localhost/?${ENABLE}`, '', undefined],
  [false, `http://localhost/?${DISABLE}`, ENABLE, ENABLE],
])('on: %s at %s with the user agent "%s" and %s stored', (on, address, userAgent, stored) => {
  page(address, userAgent);
  if (stored) localStorage.setItem(stored, '');
  expect(isSwitchedOn()).toBe(on);
});

// No init is among the calls, and the line is printed once and not recorded, so the console was
// never wrapped.
test('while it is off the console is left alone and only the user is named', () => {
  page('http://localhost/');
  const log = started();
  log.info('line');
  log.trackEvent('event');
  log.captureMessage('message');
  log.identify('1001', {name: 'medic1'});
  console.log('line');
  expect([sent, printed]).toEqual([[['identify', '1001', {name: 'medic1'}]], [['log', 'line']]]);
});

test('it starts once, and tells the client what it masks', () => {
  const log = started({release: '11.0'});
  // The second call must change nothing: one init with the first id is all that the client sees.
  log.initialize({appId: 'again', sanitizers: createLoggingSanitizers()});
  expect(sent).toEqual([
    ['init', 'vyn/test', expect.objectContaining({release: '11.0'})],
    ['info', 'remotelog SDK version', '1.2'],
    ['info', '@nelv/remotelog-base-lib version', '5.0.0'],
  ]);
  expect(log.data.sessionURL).toBe('https://log.example/1');
  // Skips the name of the call and the application's id to reach the start record, whose functions
  // are then tried directly.
  const [, , {network, browser}] = sent[0] as ['init', ...Parameters<RemoteLogClient['init']>];
  expect(network?.requestSanitizer?.({headers: {Authorization: 'x'}})).toEqual({headers: {Authorization: '*'}});
  // The address is relative, so the result also shows that it is completed with the stubbed page's
  // own.
  expect(browser?.urlSanitizer?.('/a?token=x')).toBe('https://vyn.example/a?token=*');
});

test('a client that cannot start leaves the device its console', () => {
  // The console is silenced before init runs. When init throws, the device's functions have to be
  // put back, or the line below would be printed nowhere.
  client = {...client, init: () => expect.unreachable()};
  expect(() => started()).toThrow();
  console.log('line');
  expect(printed).toEqual([['log', 'line']]);
});

test('what the facade is given is masked, and stays as it was with the caller', () => {
  const log = started();
  sent = [];
  // Kept in a variable to show at the end that masking works on a copy: the caller's dob is still
  // x.
  const options = {extra: {dob: 'x', rate: 80}};
  log.warn('line', {dob: 'x'});
  log.trackEvent('saved', {eventProperties: {dob: 'x'}, meta: {zip: 1}});
  // With log: false the event is tracked without an info line. The event before it gives both, and
  // its meta appears in the info line only.
  log.trackEvent('saved', {log: false});
  log.captureMessage('message', options);
  log.captureException('error');
  expect(sent).toEqual([
    ['warn', 'line', {dob: '*'}],
    ['info', 'remotelog trackEvent', 'saved', {dob: '*'}, {zip: '*'}],
    ['track', 'saved', {dob: '*'}],
    ['track', 'saved', undefined],
    ['captureMessage', 'message', {extra: {dob: '*', rate: 80}}],
    ['captureException', 'error', undefined],
  ]);
  expect(options.extra.dob).toBe('x');
});

describe('the console', () => {
  const error = new Error('failed');
  // The stack is one joined text here. It names this test file both for the error, made above, and
  // for a plain message, whose stack is read where the console is called. Only part of extra is
  // compared, because errors also carry their raw stack.
  const issue = (source: string) => ({tags: {source}, extra: expect.objectContaining({stack: expect.stringContaining('.test.ts')})});
  const record = {dob: 'x'};
  const DUPLICATE = '--- DUPLICATE ENTRY ---';

  // The client leaves a console that records, as "record".
  test.each<[string, (typeof LEVELS)[number], unknown[], unknown[][]]>([
    ['an error is an issue', 'error', [error], [['captureException', error, issue('console.error')]]],
    [
      'its details follow masked',
      'error',
      [error, record],
      [
        ['record', DUPLICATE, error, {dob: '*'}],
        ['captureException', error, issue('console.error')],
      ],
    ],
    ['so is a warning', 'warn', ['slow'], [['captureMessage', 'slow', issue('console.warn')]]],
    ['not one that begins with an error', 'warn', [error], [['record', error]]],
    ['nor a plain line', 'info', ['line', record], [['record', 'line', {dob: '*'}]]],
    ['a marked line stays here', 'error', [{ignoreLogEntry: true}, 'Ann'], []],
    ['a marker in second place is none', 'log', ['line', {ignoreLogEntry: true}], [['record', 'line', {ignoreLogEntry: true}]]],
  ])('%s', async (_, level, values, told) => {
    const {init} = client;
    client = {
      ...client,
      // Plays a client that takes over the console during init. The line that it prints must
      // vanish, since the console is silent by then; the functions that it leaves behind are what
      // later receives the masked lines.
      init: (...start) => {
        init(...start);
        console.log('dropped');
        for (const name of LEVELS) console[name] = (...line) => void sent.push(['record', ...line]);
      },
    };
    started();
    sent = [];
    console[level](...values);
    // Only the marked line tells the client nothing. Its marker is cut off before printing, so
    // {ignoreLogEntry: true}, 'Ann' prints just Ann; other lines are printed as they came,
    // unmasked.
    const isMarked = told.length === 0;
    expect(printed).toEqual([[level, ...(isMarked ? values.slice(1) : values)]]);
    // Issues are sent only after their stack has been read, which takes promises. That is also why
    // the recorded line stands before the issue in the second case.
    await new Promise(done => setTimeout(done));
    expect(sent).toEqual(told);
  });

  test('errors that nobody has caught are told with their stack', async () => {
    started();
    sent = [];
    // An event without an error is passed over, so just one entry is expected from the two. Its
    // stack stays a list of frames, unlike the joined text of console issues.
    pageFailed({});
    pageFailed({error});
    await new Promise(done => setTimeout(done));
    const extra = {rawStack: error.stack, stack: expect.arrayContaining([expect.stringContaining('.test.ts')])};
    expect(sent).toEqual([['error', DUPLICATE, error, {tags: {source: 'window.error'}, extra}]]);
  });
});

test('a part of the page built by itself shares the facade and adds the names that it wants masked', () => {
  const first = started();
  // The second client fails the test if its info is called, so both lines must go through the
  // first one.
  const second = loadRemoteLog({...client, info: () => expect.unreachable()});
  const sanitizers = createLoggingSanitizers();
  // The name badge is new and must be masked for the first part as well; ssn is there already and
  // must not be listed twice.
  sanitizers.anywhere.sanitizeFuzzyMatch = ['badge', 'ssn'];
  second.initialize({appId: 'other', sanitizers});
  sent = [];
  first.info({badge: 7});
  second.info({badge: 7});
  expect(sent).toEqual([
    ['info', {badge: '*'}],
    ['info', {badge: '*'}],
  ]);
  expect(first.data.sanitizers.anywhere?.sanitizeFuzzyMatch.filter(name => name === 'ssn')).toHaveLength(1);
  // A global that exists but holds no working facade is an error, not a reason to build another.
  globalThis.NELV = {RemoteLog: {} as typeof first};
  expect(() => loadRemoteLog(client)).toThrow('instance has not been set');
});

describe('a worker', () => {
  // Stands for both ends of a worker: it keeps what the page posts to it, and say delivers a
  // message to the page in the nRemoteLog envelope.
  class Worker extends EventTarget {
    posted: unknown[] = [];
    postMessage = (message: unknown) => void this.posted.push(message);
    say = (type: string, data?: unknown) => this.dispatchEvent(new MessageEvent('message', {data: {nRemoteLog: {type, data}}}));
  }
  class SharedWorker {
    port = Object.assign(new Worker(), {start: vi.fn()});
  }
  class ServiceWorker {}
  // Goes through the global, which is filled only once a test has called started.
  const add = (worker: object) => globalThis.NELV?.RemoteLog?.addWebWorker(worker as never);

  test('logs through the page, masked and under its name', () => {
    started();
    const worker = new Worker();
    const shared = new SharedWorker();
    // The refused worker uses up no number: the next one still gets 0.
    expect(() => add(new ServiceWorker())).toThrow('The provided Web Worker is not yet supported.');
    expect([add(worker), add(shared)]).toEqual(['0', '1']);
    expect([worker.posted, shared.port.posted]).toEqual([[{nRemoteLog: {type: 'start'}}], [{nRemoteLog: {type: 'start'}}]]);
    // A message port whose listener is added with addEventListener holds its messages back until
    // it is started.
    expect(shared.port.start).toHaveBeenCalled();
    sent = [];
    worker.say('info', ['line', {dob: 'x'}]);
    // Registering sends nothing itself, but adds the name to the worker's label: dedicatedWorker:0
    // before, dedicatedWorker:0(rules) in the message after it.
    worker.say('register', {href: '/rules.js', name: 'rules'});
    worker.say('captureMessage', {message: 'slow'});
    shared.port.say('trackEvent', {name: 'ran', options: {log: false}});
    expect(sent).toEqual([
      ['info', 'dedicatedWorker:0', 'line', {dob: '*'}],
      ['captureMessage', 'slow', {tags: {source: 'dedicatedWorker:0(rules)'}}],
      ['track', 'ran', undefined],
    ]);
  });

  // Messages with the wrong shape or type are dropped without a call to the client. The type
  // toString is one that every plain object inherits, so finding a property of that name must not
  // be enough; start goes from the page to the worker, not back.
  test.each<[string, unknown]>([
    ['log', 'no list'],
    ['trackEvent', {name: ''}],
    ['trackEvent', {name: 'x', options: null}],
    ['register', {href: 'x', name: 5}],
    ['captureException', {exception: null}],
    ['toString', {}],
    ['start', undefined],
  ])('says nothing with %s %j', (type, data) => {
    started();
    const worker = new Worker();
    add(worker);
    sent = [];
    worker.say(type, data);
    // Workers also post messages of their own, which need not hold a record at all.
    worker.dispatchEvent(new MessageEvent('message', {data: null}));
    expect(sent).toEqual([]);
  });
});
