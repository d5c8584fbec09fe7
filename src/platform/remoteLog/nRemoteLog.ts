/*
 * Gives the page one facade for remote logging and puts masking between the page and the client.
 * The first call of loadRemoteLog registers its facade on globalThis.NELV; later calls reuse that
 * facade and its client. initialize brings in the tree of sanitizers and, for the first part,
 * starts the client with masking around console, network and page address. Until then the log
 * levels, trackEvent and the two capture methods find no sanitizer of theirs and send nothing.
 */
import {
  type IssueOptions,
  LEVELS,
  type LogFunctions,
  type MaskAddress,
  type MaskOperation,
  type RemoteLogClient,
  type StartRecord,
} from './client';
import {consoleSanitizerPostInit, consoleSanitizerPreInit, IGNORE_LOG_ENTRY, logWindowErrors} from './consoleCapture';
import {networkSanitizer, urlSanitizer} from './network';
import {createSanitizer, createSanitizers, type Sanitizer, type Sanitizers, sanitizeVariable} from './sanitizers';
import {isSwitchedOn, TOGGLE_KEYS} from './switches';
import {webWorkerBridge} from './webWorkers';

interface Data {
  isInitialized: boolean;
  /** Where the service shows the session. */
  sessionURL: string | null;
  /**
   * Holds anywhere alone until initialize puts the full tree here, so a reader has to expect a
   * missing node.
   */
  sanitizers: Partial<Sanitizers>;
  network: {requestSanitizer?: MaskOperation; responseSanitizer?: MaskOperation};
  browser: {urlSanitizer?: MaskAddress};
  readonly isPrimaryInstance: boolean;
}
interface Start {
  readonly appId: string;
  readonly sanitizers: Sanitizers;
  readonly options?: StartRecord;
  readonly readyCallback?: (data: Data) => void;
}
interface TrackOptions {
  readonly eventProperties?: unknown;
  readonly meta?: unknown;
  /**
   * Counts as true when left out. With false the event is still tracked, but its log line is
   * dropped, and meta with it.
   */
  readonly log?: boolean;
}

/** Masks what the page tells the client of the remote-logging service. */
export interface NRemoteLog extends Readonly<LogFunctions>, Pick<RemoteLogClient, 'identify' | 'captureMessage' | 'captureException'> {
  readonly initialize: (start: Start) => void;
  readonly trackEvent: (event: string, options?: TrackOptions) => void;
  readonly addWebWorker: ReturnType<typeof webWorkerBridge>;
  readonly data: Data;
  readonly instance: RemoteLogClient;
  readonly constants: typeof constants;
  readonly utilities: typeof utilities;
}

declare global {
  /** Shared by all parts of the page, also by those that are built separately. */
  var NELV: {RemoteLog?: NRemoteLog} | undefined;
}

export const VERSION = '5.0.0';
const constants = {
  toggleKeys: TOGGLE_KEYS,
  globalEvents: {postInit: 'nelv/remotelog:post-init'},
  console: {ignoreLogEntryKey: IGNORE_LOG_ENTRY},
} as const;
const utilities = {createSanitizers, sanitizeVariable};

/** Starts the client with a silent console, and puts the masking between it and the page. */
function startClient(client: RemoteLogClient, data: Data, {appId, sanitizers, options = {}}: Start) {
  // Taken before init, since the same device is needed afterwards either way: handed to
  // consoleSanitizerPostInit on success, copied back onto console on failure.
  const device = consoleSanitizerPreInit();
  const {network, browser} = options;
  data.network.requestSanitizer = network?.requestSanitizer ?? networkSanitizer(sanitizers.networkRequest);
  data.network.responseSanitizer = network?.responseSanitizer ?? networkSanitizer(sanitizers.networkResponse);
  // The last argument keeps urlSanitizer quiet: an address it can't read loses its query without a
  // console warning.
  data.browser.urlSanitizer = browser?.urlSanitizer ?? (address => urlSanitizer(sanitizers.browserURL, address, true));
  try {
    client.init(appId, {
      network: {
        requestSanitizer: operation => data.network.requestSanitizer?.(operation) ?? operation,
        responseSanitizer: operation => data.network.responseSanitizer?.(operation) ?? operation,
      },
      browser: {urlSanitizer: address => data.browser.urlSanitizer?.(address) ?? address},
      ...options,
    });
  } catch (error) {
    // Else the device would stay without a console.
    Object.assign(console, device);
    throw error;
  }
  consoleSanitizerPostInit(sanitizers.console, device, client);
  logWindowErrors(client);
}

/** What a part of the page wants masked holds for the whole page. */
function mergeSanitizers(into: Partial<Sanitizers>, from: Partial<Sanitizers>) {
  // Pushes into the existing lists, so sanitizers that already hold these nodes see the new names
  // at once. With name in the one list and name and ssn in the other, just ssn is added. A place
  // missing from the first tree is passed over.
  for (const [key, node] of Object.entries(into) as [keyof Sanitizers, Sanitizer][])
    for (const list of ['sanitizeExactMatch', 'sanitizeFuzzyMatch', 'ignoreExactMatch'] as const)
      node[list].push(...(from[key]?.[list] ?? []).filter(entry => !node[list].includes(entry)));
}

/** The page's one facade; the first part of the page to ask for it decides about the client. */
export function loadRemoteLog(ownClient: RemoteLogClient): NRemoteLog {
  const primary = globalThis.NELV?.RemoteLog;
  const client = primary ? primary.instance : ownClient;
  // Another part of the page may have been built with another version.
  if (typeof client !== 'object') throw new Error('The Primary nRemoteLog instance has not been set!');
  const data: Data = {
    isInitialized: false,
    sessionURL: null,
    sanitizers: {anywhere: createSanitizer()},
    network: {},
    browser: {},
    isPrimaryInstance: !primary,
  };
  const initialize = (start: Start) => {
    // A call made while logging is switched off leaves the flag false, so a later call can still
    // start. After a call that got through, further ones do nothing.
    if (data.isInitialized || !isSwitchedOn()) return;
    data.isInitialized = true;
    data.sanitizers = start.sanitizers;
    // A later part keeps its own data, apart from the data of the facade it returns. Its appId and
    // options go unused, as the client is the first part's.
    if (primary) mergeSanitizers(primary.data.sanitizers, start.sanitizers);
    else startClient(client, data, start);
    client.getSessionURL(address => {
      data.sessionURL = address;
      start.readyCallback?.(data);
      client.info('remotelog SDK version', client.version);
    });
    client.info('@nelv/remotelog-base-lib version', VERSION);
  };
  // A later part adds its names to mask; all else is shared.
  if (primary) return {...primary, initialize};

  // Masks extra in a copy and passes the other options on as given.
  const masked = (options: IssueOptions | undefined, node: Sanitizer) =>
    options && {...options, ...(options.extra ? {extra: sanitizeVariable(node, options.extra)} : {})};
  const write =
    (level: (typeof LEVELS)[number]) =>
    (...values: readonly unknown[]) => {
      // Looked up at each call, because initialize swaps the whole tree.
      const node = data.sanitizers.remoteLogConsole;
      if (node) client[level](...values.map(value => sanitizeVariable(node, value)));
    };
  // The worker bridge takes a function because facade has no value yet while this literal is being
  // built.
  const facade: NRemoteLog = {
    initialize,
    identify: (userId, traits) => client.identify(userId, traits),
    trackEvent: (event, {eventProperties, meta, log = true} = {}) => {
      const node = data.sanitizers.trackEvent;
      if (!node) return;
      const properties = sanitizeVariable(node, eventProperties);
      if (log) client.info('remotelog trackEvent', event, properties, sanitizeVariable(node, meta));
      client.track(event, properties);
    },
    ...(Object.fromEntries(LEVELS.map(level => [level, write(level)])) as LogFunctions),
    captureMessage: (message, options) => {
      const node = data.sanitizers.captureMessage;
      if (node) client.captureMessage(message, masked(options, node));
    },
    captureException: (error, options) => {
      const node = data.sanitizers.captureException;
      if (node) client.captureException(error, masked(options, node));
    },
    addWebWorker: webWorkerBridge(() => facade),
    data,
    instance: client,
    constants,
    utilities,
  };
  // Keeps what else hangs on NELV. From here on loadRemoteLog finds this facade as the primary.
  globalThis.NELV = {...globalThis.NELV, RemoteLog: facade};
  return facade;
}
