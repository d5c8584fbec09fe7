import {remoteLog} from './remoteLog';

type Level = Parameters<typeof remoteLog.log>[0];

const write = (level: Level, line: string) => {
  console[level](line);
  remoteLog.log(level, line);
};

/** The one way to write log lines. All go to the device console and to the remote-logging service, but for what `sensitive` is given. */
export const Logger = {
  LINE: '-'.repeat(38),
  log: (line: string) => write('log', line),
  info: (line: string) => write('info', line),
  warn: (line: string) => write('warn', line),
  debug: (line: string) => write('debug', line),
  error: (line: string) => write('error', line),
  apiCall: (method: string, url: string) => write('info', `Making a ${method} call to ${url}`),
  errorObj: (prefix: string, value: unknown) => {
    const label = `${prefix} - Error:`;
    if (value instanceof Error) return write('error', `${label} ${value.message}`);
    // Only a record can be masked by its names, its text can't.
    console.error(...remoteLog.keepHere(), `${label} ${JSON.stringify(value)}`);
    remoteLog.log('error', label, value);
  },
  /** Tells what has failed. The message of the engine's own errors may quote a patient's data: of these only the kind is sent. */
  failure: (name: string, error: unknown) => {
    const isOwn = error instanceof Error && error.name === 'Error';
    write('error', `${name}() error: ${isOwn ? error.message : error instanceof Error ? error.name : typeof error}`);
    if (!isOwn) Logger.sensitive(String(error));
  },
  /** Personal data stays on the device: only the label is sent. */
  sensitive: (value: unknown, label?: string) => {
    if (label) write('log', label);
    console.log(...remoteLog.keepHere(), typeof value === 'string' ? value : JSON.stringify(value, null, 2));
  },
};
