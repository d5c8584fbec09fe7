/*
 * Lets web workers log through the page's facade. The bridge listens to a worker and posts it a
 * start message; what the worker posts under nRemoteLog is checked by messageOf against the
 * MESSAGES table and passed by handle to the matching facade method. Captures and log lines carry
 * the worker's kind, id and name as their source.
 */
import type {Level} from './client';
import type {NRemoteLog} from './nRemoteLog';

const KINDS = {Worker: 'dedicatedWorker', SharedWorker: 'sharedWorker', ServiceWorker: 'serviceWorker'} as const;
const kindOf = (worker: object) => KINDS[worker.constructor.name as keyof typeof KINDS] ?? 'unknown';

type LogWorker = Worker | SharedWorker;
const isSharedWorker = (worker: LogWorker): worker is SharedWorker => kindOf(worker) === 'sharedWorker';

interface Registered {
  readonly id: string;
  readonly webWorker: LogWorker;
  readonly type: (typeof KINDS)[keyof typeof KINDS];
  /** As the worker calls itself. */
  name?: string;
}
interface Message {
  readonly type: string;
  readonly data?: unknown;
}

const isRecord = (value: unknown): value is Readonly<Record<string, unknown>> => typeof value === 'object' && value !== null;
const isText = (value: unknown) => typeof value === 'string';
const isFilled = (value: unknown) => isText(value) && value !== '';
const optional = (is: (value: unknown) => boolean) => (value: unknown) => value === undefined || is(value);
/**
 * Checks the listed members alone; further ones don't make a message invalid.
 */
const record = (members: Readonly<Record<string, (value: unknown) => boolean>>) => (data: unknown) =>
  isRecord(data) && Object.entries(members).every(([name, is]) => is(data[name]));

/** What a message of each type has to hold. */
const MESSAGES: Readonly<Record<string, (data: unknown) => boolean>> = {
  // Goes from the page to the worker, so one that arrives here is turned down.
  start: () => false,
  register: record({href: isText, name: optional(isText)}),
  log: Array.isArray,
  info: Array.isArray,
  debug: Array.isArray,
  warn: Array.isArray,
  error: Array.isArray,
  trackEvent: record({name: isFilled, options: optional(isRecord)}),
  captureMessage: record({message: isFilled}),
  captureException: record({exception: isRecord}),
};
/** The message to the page in what a worker has posted; none when it isn't one, or not a whole one. */
function messageOf(posted: unknown): Message | undefined {
  const message = isRecord(posted) ? posted.nRemoteLog : undefined;
  // Own keys alone count, or a type such as toString would find an inherited function in the
  // table.
  if (!isRecord(message) || !isText(message.type) || !Object.hasOwn(MESSAGES, message.type as string)) return undefined;
  return MESSAGES[message.type as string]?.(message.data) ? (message as unknown as Message) : undefined;
}

/**
 * Worker 0 gives dedicatedWorker:0, and dedicatedWorker:0(parser) once it has registered as
 * parser.
 */
const prefixOf = ({type, id, name}: Registered) => `${type}:${id}${name ? `(${name})` : ''}`;

function handle(worker: Registered, {type, data}: Message, log: NRemoteLog) {
  const source = prefixOf(worker);
  // The last branch below takes the log types, whose data is a list and leaves these four
  // undefined. A new type in MESSAGES needs a branch of its own before it.
  const {name, options, message, exception} = data as {name: string; options?: object; message: string; exception: unknown};
  if (type === 'register') worker.name = name;
  else if (type === 'trackEvent') log.trackEvent(name, options);
  else if (type === 'captureMessage') log.captureMessage(message, {tags: {source}});
  else if (type === 'captureException') log.captureException(exception, {tags: {source}});
  else log[type as Level](source, ...(data as readonly unknown[]));
}

/** Lets workers of the page log through it. Gives what registers one and returns its id. */
export function webWorkerBridge(log: () => NRemoteLog): (webWorker: LogWorker) => string {
  const pool = new Map<string, Registered>();
  return webWorker => {
    const type = kindOf(webWorker);
    if (type !== 'dedicatedWorker' && type !== 'sharedWorker') throw new Error('The provided Web Worker is not yet supported.');
    // Nothing is taken out of the pool, so its size before adding gives a fresh id: 0 for the
    // first worker, 1 for the next.
    const worker: Registered = {id: String(pool.size), webWorker, type};
    const port = isSharedWorker(webWorker) ? webWorker.port : webWorker;
    // A message port listened to by addEventListener holds its messages back until it is started;
    // a dedicated worker has no such method.
    if ('start' in port) port.start();
    port.addEventListener('message', event => {
      const message = messageOf((event as MessageEvent).data);
      if (message) handle(worker, message, log());
    });
    // Posted once the listener is in place, so that a quick answer isn't missed.
    port.postMessage({nRemoteLog: {type: 'start'}});
    pool.set(worker.id, worker);
    return worker.id;
  };
}
