interface Rules {
  /** What a masked value becomes. */
  replaceWith: string;
  /** Names to mask, as they are written. */
  sanitizeExactMatch: string[];
  /** Names to mask are those that contain one of these, in any case. */
  sanitizeFuzzyMatch: string[];
  /** Names that neither this node nor one above it masks. */
  ignoreExactMatch: string[];
  ignoreNull: boolean;
  ignoreUndefined: boolean;
  ignoreEmptyString: boolean;
  ignoreEmptyArray: boolean;
  ignoreEmptyObject: boolean;
  ignoreFalse: boolean;
  ignoreZero: boolean;
  /** Asked when this node neither masks nor ignores. */
  parent: Sanitizer | undefined;
}
/** The parts of a request, a response or an address that have rules of their own. */
export type Parts = Record<
  'networkBodyJson' | 'networkBodyApplicationXWWWFormUrlEncoded' | 'networkHeaders' | 'networkURL' | 'networkURLQueryParams',
  Sanitizer
>;
/** What is masked at one of the places where values leave the device. */
export interface Sanitizer extends Rules {
  children: Partial<Parts>;
  /** Hands values back as they are. */
  disabled: boolean;
}

export const createSanitizer = (given: {readonly [K in keyof Rules]?: Rules[K] | null} = {}): Sanitizer => ({
  replaceWith: given.replaceWith ?? '*',
  sanitizeExactMatch: given.sanitizeExactMatch ?? [],
  sanitizeFuzzyMatch: given.sanitizeFuzzyMatch ?? [],
  ignoreExactMatch: given.ignoreExactMatch ?? [],
  ignoreNull: given.ignoreNull ?? true,
  ignoreUndefined: given.ignoreUndefined ?? true,
  ignoreEmptyString: given.ignoreEmptyString ?? true,
  ignoreEmptyArray: given.ignoreEmptyArray ?? true,
  ignoreEmptyObject: given.ignoreEmptyObject ?? true,
  ignoreFalse: given.ignoreFalse ?? false,
  ignoreZero: given.ignoreZero ?? false,
  parent: given.parent ?? undefined,
  children: {},
  disabled: false,
});

/** Each place with the one above it, which comes first. */
const PARENTS = {
  anywhere: undefined,
  storeMutation: 'anywhere',
  storeMutationEvent: 'anywhere',
  store: 'anywhere',
  storeAction: 'store',
  storeState: 'store',
  sharedStore: 'anywhere',
  sharedStoreAction: 'sharedStore',
  sharedStoreState: 'sharedStore',
  console: 'anywhere',
  remoteLogConsole: 'anywhere',
  networkRequest: 'anywhere',
  networkRequestURL: 'networkRequest',
  networkRequestURLQueryParams: 'networkRequestURL',
  networkRequestBody: 'networkRequest',
  networkRequestBodyJson: 'networkRequestBody',
  networkRequestBodyApplicationXWWWFormUrlEncoded: 'networkRequestBody',
  networkRequestHeaders: 'networkRequest',
  networkResponse: 'anywhere',
  networkResponseURL: 'networkResponse',
  networkResponseURLQueryParams: 'networkResponseURL',
  networkResponseBody: 'networkResponse',
  networkResponseBodyJson: 'networkResponseBody',
  networkResponseBodyApplicationXWWWFormUrlEncoded: 'networkResponseBody',
  networkResponseHeaders: 'networkResponse',
  trackEvent: 'anywhere',
  captureException: 'anywhere',
  captureMessage: 'anywhere',
  browserURL: 'anywhere',
} as const;
export type Sanitizers = Record<keyof typeof PARENTS, Sanitizer>;

/** A tree of its own for each call; what is set on `anywhere` holds everywhere. */
export function createSanitizers(): Sanitizers {
  const nodes = {} as Sanitizers;
  for (const [key, parent] of Object.entries(PARENTS) as [keyof Sanitizers, keyof Sanitizers | undefined][])
    nodes[key] = createSanitizer({parent: parent && nodes[parent]});
  for (const direction of ['networkRequest', 'networkResponse'] as const) {
    nodes[direction].children = {
      networkBodyJson: nodes[`${direction}BodyJson`],
      networkBodyApplicationXWWWFormUrlEncoded: nodes[`${direction}BodyApplicationXWWWFormUrlEncoded`],
      networkHeaders: nodes[`${direction}Headers`],
      networkURL: nodes[`${direction}URL`],
    };
    nodes[`${direction}URL`].children = {networkURLQueryParams: nodes[`${direction}URLQueryParams`]};
  }
  return nodes;
}

const kindOf = (value: unknown) => Object.prototype.toString.call(value).slice(8, -1);

const shouldIgnore = (node: Sanitizer, name: string, value: unknown): boolean =>
  node.ignoreExactMatch.includes(name) ||
  (node.ignoreNull && value === null) ||
  (node.ignoreUndefined && value === undefined) ||
  (node.ignoreFalse && value === false) ||
  (node.ignoreZero && value === 0) ||
  (node.ignoreEmptyString && value === '') ||
  (node.ignoreEmptyArray && Array.isArray(value) && value.length === 0) ||
  // A date has no members either, but a day of birth is not nothing.
  (node.ignoreEmptyObject && kindOf(value) === 'Object' && Object.keys(value as object).length === 0);

/** Whether a value is masked because of the name that it stands under. */
export function shouldSanitize(node: Sanitizer, name: string, value: unknown): boolean {
  if (node.disabled || shouldIgnore(node, name, value)) return false;
  const lower = name.toLowerCase();
  return (
    node.sanitizeExactMatch.includes(name) ||
    node.sanitizeFuzzyMatch.some(part => lower.includes(part.toLowerCase())) ||
    (node.parent !== undefined && shouldSanitize(node.parent, name, value))
  );
}

const ERROR_MEMBERS = ['name', 'message', 'stack', 'description', 'number', 'fileName', 'lineNumber', 'columnNumber'];
/** An error that holds nothing of its own. */
export function isError(value: unknown): value is Error {
  if (typeof value !== 'object' || value === null) return false;
  const {name, message} = value as Partial<Error>;
  return (
    typeof name === 'string' &&
    typeof message === 'string' &&
    Object.getOwnPropertyNames(value).every(member => ERROR_MEMBERS.includes(member))
  );
}

export const NOT_AVAILABLE = 'n/a';
const MAX_OBJECT_DEPTH = 10;
const isRecord = (value: unknown) => typeof value === 'object' && value !== null;
const isObject = (value: unknown): value is object => isRecord(value) || typeof value === 'function';

/** Applications and components of screen frameworks hold the whole page. */
function frameworkPart(value: object) {
  const {version, config, mount, unmount, $options, $data, $refs, $root} = value as Readonly<Record<string, unknown>>;
  if (typeof version === 'string' && isRecord(config) && typeof mount === 'function' && typeof unmount === 'function')
    return {frameworkApp: true};
  if ([$options, $data, $refs, $root].every(isRecord))
    return {frameworkComponent: ($options as {readonly name?: unknown}).name ?? NOT_AVAILABLE};
  return undefined;
}

/** A copy of a value with the members masked whose names ask for it. A text by itself stays as it is. */
export function sanitizeVariable(node: Sanitizer, value: unknown, depth = 0, above: readonly object[] = []): unknown {
  if (node.disabled || !isObject(value)) return value;
  if (depth === MAX_OBJECT_DEPTH) return '[max depth reached]';
  const part = frameworkPart(value);
  if (part) return part;
  if (typeof value === 'function') return {function: value.name ?? NOT_AVAILABLE};
  if (['Date', 'String', 'Number', 'Boolean'].includes(kindOf(value)) || isError(value)) return value;
  const chain = [...above, value];
  const walk = (inner: unknown) =>
    isObject(inner) && chain.includes(inner) ? '[circular reference]' : sanitizeVariable(node, inner, depth + 1, chain);
  if (Array.isArray(value)) return value.map(walk);
  return Object.fromEntries(
    Object.entries(value).map(([name, inner]) => [name, shouldSanitize(node, name, inner) ? node.replaceWith : walk(inner)]),
  );
}
