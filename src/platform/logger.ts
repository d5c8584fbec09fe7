import {nRemoteLog} from './remoteLog';

const write = (level: 'log' | 'info' | 'warn' | 'debug' | 'error', line: string) => {
  console[level](line);
  nRemoteLog.log(level, line);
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
  errorObj: (prefix: string, value: unknown) =>
    write('error', `${prefix} - Error: ${value instanceof Error ? value.message : JSON.stringify(value)}`),
  /** Personal data stays on the device: only the label is sent. */
  sensitive: (value: unknown, label?: string) => {
    if (label) write('log', label);
    console.log(typeof value === 'string' ? value : JSON.stringify(value, null, 2));
  },
};
