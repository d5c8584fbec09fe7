export const LEVELS = ['info', 'log', 'warn', 'error', 'debug'] as const;
export type Level = (typeof LEVELS)[number];
export type LogFunctions = Record<Level, (...values: readonly unknown[]) => void>;

/** A request or a response as the client records it. */
export interface Operation {
  body?: string;
  headers?: Readonly<Record<string, unknown>>;
  url?: string;
}
export type MaskOperation = (operation: Operation) => Operation;
export type MaskAddress = (address: string) => string;

/** What the client starts with. It keeps what these functions return in place of what it has recorded. */
export interface StartRecord {
  readonly release?: string;
  readonly console?: {readonly isEnabled: boolean};
  readonly network?: {readonly requestSanitizer?: MaskOperation; readonly responseSanitizer?: MaskOperation};
  readonly browser?: {readonly urlSanitizer?: MaskAddress};
}
export interface IssueOptions {
  readonly tags?: Readonly<Record<string, string>>;
  readonly extra?: unknown;
}

/** The client of an outside service that records a session with its log lines, issues, events and network traffic. */
export interface RemoteLogClient extends Readonly<LogFunctions> {
  readonly version: string;
  readonly init: (appId: string, start: StartRecord) => void;
  readonly getSessionURL: (tell: (address: string) => void) => void;
  readonly identify: (userId: string, traits: {readonly name: string}) => void;
  readonly track: (event: string, properties: unknown) => void;
  readonly captureMessage: (message: string, options?: IssueOptions) => void;
  readonly captureException: (error: unknown, options?: IssueOptions) => void;
}

const nothing = () => {};
/** Sends nothing. To log to a service, write the calls of its client here and build with REMOTE_LOGGING_APP_ID. */
export const client: RemoteLogClient = {
  version: 'none',
  init: nothing,
  getSessionURL: nothing,
  identify: nothing,
  track: nothing,
  captureMessage: nothing,
  captureException: nothing,
  info: nothing,
  log: nothing,
  warn: nothing,
  error: nothing,
  debug: nothing,
};
