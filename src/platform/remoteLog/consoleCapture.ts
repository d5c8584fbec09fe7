import {LEVELS, type Level, type LogFunctions, type RemoteLogClient} from './client';
import {isError, NOT_AVAILABLE, type Sanitizer, sanitizeVariable} from './sanitizers';
import {readStack} from './stackTrace';

export const IGNORE_LOG_ENTRY = 'ignoreLogEntry';
const DUPLICATE_ENTRY = '--- DUPLICATE ENTRY ---';

/** The console is silent while the client starts. Gives the device's own functions. */
export function consoleSanitizerPreInit(): LogFunctions {
  const {info, log, warn, error, debug} = console;
  for (const level of LEVELS) console[level] = () => {};
  return {info, log, warn, error, debug};
}

/** From now on the device prints as before, and the client receives each call masked. */
export function consoleSanitizerPostInit(node: Sanitizer, device: LogFunctions, client: RemoteLogClient): void {
  for (const level of LEVELS) {
    const record = console[level];
    console[level] = (...values: readonly unknown[]) => {
      if (node.disabled) {
        record(...values);
        device[level](...values);
        return;
      }
      const {proxiedParams, sanitizedParams, ignoreLogEntry} = parseParams(node, values);
      if (!ignoreLogEntry) processLogEntry(level, proxiedParams, sanitizedParams, record, client);
      device[level](...proxiedParams);
    };
  }
}

/** What is printed and what is sent. A first value {ignoreLogEntry: true} keeps the others on the device. */
function parseParams(node: Sanitizer, values: readonly unknown[]) {
  const [first, ...others] = values;
  const ignoreLogEntry =
    typeof first === 'object' && first !== null && (first as {readonly [IGNORE_LOG_ENTRY]?: unknown})[IGNORE_LOG_ENTRY] === true;
  if (ignoreLogEntry) return {proxiedParams: others, sanitizedParams: others, ignoreLogEntry};
  return {proxiedParams: values, sanitizedParams: values.map(value => sanitizeVariable(node, value)), ignoreLogEntry};
}

/** Errors, and warnings that begin with a text, become issues; all else goes to what the client has made of the console. */
function processLogEntry(
  level: Level,
  printed: readonly unknown[],
  sent: readonly unknown[],
  record: LogFunctions[Level],
  client: RemoteLogClient,
): void {
  const isException = level === 'error' && isError(printed[0]);
  const isMessage = (level === 'error' || level === 'warn') && typeof printed[0] === 'string';
  if (isException) void captureException(client, sent[0] as Error);
  else if (isMessage) void captureMessage(client, sent[0] as string, `console.${level}`);
  const isCaptured = isException || isMessage;
  if (isCaptured && printed.length === 1) return;
  try {
    record(...(isCaptured ? [DUPLICATE_ENTRY] : []), ...sent);
  } catch {
    // A client that fails takes no line from the device.
  }
}

const joined = (frames: readonly string[]) => frames.join('\n');
const missing = () => NOT_AVAILABLE;

async function captureException(client: RemoteLogClient, error: Error) {
  const stack = await readStack(error).then(joined, missing);
  client.captureException(error, {tags: {source: 'console.error'}, extra: {rawStack: error.stack || NOT_AVAILABLE, stack}});
}
async function captureMessage(client: RemoteLogClient, message: string, source: string) {
  const stack = await readStack().then(joined, missing);
  client.captureMessage(message, {tags: {source}, extra: {stack}});
}

/** Errors that nothing on the page has caught. */
export function logWindowErrors(client: RemoteLogClient): void {
  addEventListener('error', async ({error}) => {
    if (!error) return;
    const stack = await readStack(error).catch(() => [NOT_AVAILABLE]);
    client.error(DUPLICATE_ENTRY, error, {tags: {source: 'window.error'}, extra: {rawStack: error.stack || NOT_AVAILABLE, stack}});
  });
}
