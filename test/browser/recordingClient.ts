/*
 * Stands in for the logging client: a call on it becomes one line of JSON text in a list on the
 * page's global object, where a test can read it. `init` also wraps the console methods, `history`
 * and `fetch`, so that later logs, address changes and requests join that list after going through
 * the page's own sanitizers.
 */
import {LEVELS, type Operation, type RemoteLogClient} from '../../src/platform/remoteLog/client';

/** All that has reached the service, as text. */
const sent: string[] = [];
Object.assign(globalThis, {sent});
/**
 * An Error has no enumerable fields, so JSON would write it as `{}` and hide its message and
 * stack.
 */
const plain = (_: string, value: unknown) => (value instanceof Error ? `${value} ${value.stack}` : value);
const record =
  (call: string) =>
  (...values: readonly unknown[]) =>
    void sent.push(JSON.stringify([call, ...values], plain));

/** Records whatever a page lets it: the console, each address, each request with its reply. */
const init: RemoteLogClient['init'] = (appId, {network, browser, ...start}) => {
  record('init')(appId, start);
  for (const level of LEVELS) console[level] = record(`console.${level}`);

  const address = () => record('address')(browser?.urlSanitizer?.(location.href));
  address();
  const {pushState, replaceState} = history;
  const moving = (move: typeof pushState) =>
    function (this: History, ...to: Parameters<typeof pushState>) {
      // The move comes first, so that `location.href` already holds the new address when it is
      // recorded.
      move.apply(this, to);
      address();
    };
  Object.assign(history, {pushState: moving(pushState), replaceState: moving(replaceState)});

  // Kept before the replacement below, which would otherwise call itself without end.
  const {fetch} = globalThis;
  globalThis.fetch = async (url, options) => {
    record('request')(network?.requestSanitizer?.({url: String(url), ...options} as Operation));
    const reply = await fetch(url, options);
    // A body can be read just once, so a clone is read and the page gets the reply unread.
    const body = await reply.clone().text();
    record('response')(network?.responseSanitizer?.({url: reply.url, headers: Object.fromEntries(reply.headers), body}));
    return reply;
  };
};

const calls = ['identify', 'track', 'captureMessage', 'captureException', ...LEVELS].map(call => [call, record(call)]);
export const client = {
  ...Object.fromEntries(calls),
  version: 'recording',
  init,
  getSessionURL: (tell: (address: string) => void) => tell('https://log.example/1'),
} as RemoteLogClient;
