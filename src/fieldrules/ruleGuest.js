/**
 * More than the entries of any report that a rule could complain about. The first ones keep a chart from its upload as all would,
 * and the others follow once these are mended.
 */
const MOST_FAILURES = 1000;

/**
 * Runs inside the interpreter, where nothing exists but this file, the service's scripts and the language's own objects.
 * @param {(question: string, argument: string) => string} ask the one way out; answers are JSON
 * @param {boolean} shared in a sealed realm, in which the others run too
 * @returns {(script: string) => string} runs one rule: its failures, or why it couldn't run; nothing when it needs a realm of its own
 */
export default function start(ask, shared) {
  /** @type {Map<string, string>} */
  const answers = new Map();
  const answer = (/** @type {string} */ question, /** @type {string} */ argument) => {
    const key = `${question} ${argument}`;
    const known = answers.get(key) ?? ask(question, argument);
    answers.set(key, known);
    return JSON.parse(known);
  };

  /** @param {any} value @returns {any} */
  const freeze = value => {
    if (typeof value === 'object' && value !== null) for (const inner of Object.values(Object.freeze(value))) freeze(inner);
    return value;
  };
  /**
   * The report or the state; its parts are read when a script first looks at them.
   * @param {readonly string[]} path @returns {any}
   */
  const open = path => {
    const {keys, value} = answer('read', JSON.stringify(path));
    if (!keys) return shared ? freeze(value) : value;
    const record = {};
    for (const key of keys) {
      let isRead = false;
      /** @type {unknown} */
      let part;
      const set = (/** @type {unknown} */ value) => {
        isRead = true;
        part = value;
      };
      const get = () => {
        if (!isRead) set(open([...path, key]));
        return part;
      };
      Object.defineProperty(record, key, {get: Object.freeze(get), set: shared ? undefined : set, enumerable: true, configurable: !shared});
    }
    return shared ? Object.freeze(record) : record;
  };

  const tell = (/** @type {string} */ question) => (/** @type {unknown} */ argument) => answer(question, String(argument ?? ''));
  const checks = ['isValidNelvVynDate', 'isValidNelvTime', 'isValidNemsisDate', 'isValidNemsisDOB'];
  const names = ['RulesUtils', ...checks, 'store', 'getCurrentDate', 'data'];
  const {isArray} = Array;
  const {stringify} = JSON;
  /** @param {string} script */
  const failuresOf = script => {
    const number = (/** @type {unknown} */ value) => (value === 'P' ? 0 : Number(value));
    const inputs = [{number}, ...checks.map(tell), {getState: () => state}, tell('getCurrentDate')];
    const results = new Function(...names, script)(...inputs)(report);
    if (!isArray(results)) throw new TypeError('the rule gave no list');
    // Without the methods of lists, and prototypes that JSON would ask: the script may have replaced them.
    /** @type {any} */
    const failures = {__proto__: null};
    let count = 0;
    for (let n = 0; n < results.length; n++) {
      const {isValid, errorMessage, cardinalityKey, dataPointCardinalityKey} = results[n];
      if (isValid) continue;
      if (count < MOST_FAILURES)
        failures[count] = {
          __proto__: null,
          errorMessage: `${errorMessage || ''}`,
          cardinalityKey: `${cardinalityKey || ''}`,
          dataPointCardinalityKey: `${dataPointCardinalityKey || ''}`,
        };
      count++;
    }
    return stringify({__proto__: null, failures, count});
  };

  const report = open(['report']);
  const state = open(['state']);
  /**
   * With these a script could go on after a refused change, tell strict code from other, or leave something to be done later.
   * "this" before another word is part of a message.
   */
  const notices =
    /\b(catch|finally|this(?! (?!in\b|instanceof\b)\w)|arguments|eval|Function|constructor|Reflect|isFrozen|isSealed|isExtensible|Promise|async|import)\b/;

  return script => {
    if (!shared)
      try {
        return failuresOf(script);
      } catch (error) {
        // Two lines stand before the script's own.
        const line = Number(/<input>:(\d+)/.exec(Object(error).stack)?.[1]) - 2;
        return stringify({__proto__: null, error: `${error}${line > 0 ? ` in line ${line}` : ''}`});
      }
    if (notices.test(script)) return '';
    // Nearly all rules only read. One that changes the report or the language fails here.
    try {
      return failuresOf(`'use strict';${script}`);
    } catch {
      return '';
    }
  };
}

/**
 * Gives dates, numbers and texts the device's language and clock. The interpreter writes each in one form alone, and takes 6:50 for later
 * than 7:10 on the morning on which clocks are put forward.
 * @param {(method: string, given: string) => string} ask what a method gives on the page, as JSON
 */
export function settle(ask) {
  // Through these a script would get at the functions that call it, "ask" among them, and could still change a sealed realm.
  for (const name of ['prepareStackTrace', 'stackTraceLimit']) Reflect.deleteProperty(Error, name);
  const {parse, stringify} = JSON;
  const {construct} = Reflect;
  /** JSON would give null for what is left out or no number, and null is zero to a date. @param {string} _ @param {any} value */
  const told = (_, value) => (value === undefined || (typeof value === 'number' && value - value !== 0) ? '\0' : value);
  /** @param {string} method @param {unknown[]} made @param {unknown[]} given */
  const asked = (method, made, ...given) => parse(ask(method, stringify([made, ...given], told))) ?? Number.NaN;
  /** @param {any} type @param {string[]} methods */
  const replace = ({name, prototype}, ...methods) => {
    for (const method of methods) {
      const sets = method.startsWith('set');
      /** @this {any} @param {unknown[]} given */
      prototype[method] = function (...given) {
        const answer = asked(`${name}.${method}`, [this.valueOf()], ...given);
        return sets ? this.setTime(answer) : answer;
      };
    }
  };
  replace(Number, 'toLocaleString');
  replace(String, 'localeCompare');
  replace(Date, 'toLocaleString', 'toLocaleDateString', 'toLocaleTimeString');
  replace(Date, 'setFullYear', 'setMonth', 'setDate', 'setHours', 'setMinutes', 'setSeconds', 'setMilliseconds');
  globalThis.Date = new Proxy(Date, {
    construct(type, given, made) {
      const isLocal = given.length > 1 || typeof given[0] === 'string';
      return construct(type, isLocal ? [asked('Date.getTime', given)] : given, made);
    },
  });
  Date.parse = text => asked('Date.getTime', [String(text)]);
  Date.prototype.constructor = Date;
}

/** Makes a realm one that scripts can share: what they leave there, none could read. */
export function seal() {
  /** @type {Set<object>} */
  const found = new Set([
    globalThis,
    // No name leads to the prototypes of these.
    ...[[].values(), new Map().values(), new Set().values(), ''[Symbol.iterator](), ''.matchAll(/x/g)],
    ...[function* () {}, async () => {}, async function* () {}],
  ]);
  for (const object of found) {
    Object.freeze(object);
    const inner = Reflect.ownKeys(object).flatMap(key => Object.values(Reflect.getOwnPropertyDescriptor(object, key) ?? {}));
    for (const part of [Object.getPrototypeOf(object), ...inner]) if (Object(part) === part) found.add(part);
  }
}
