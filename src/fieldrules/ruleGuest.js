/**
 * Runs inside the interpreter, where nothing exists but this file, the service's scripts and the language's own objects.
 * @param {(question: string, argument: string) => string} ask the one way out; answers are JSON
 * @returns {(script: string) => string} runs one rule: its failures, or why it couldn't run
 */
export default function start(ask) {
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
   * @param {readonly string[]} path @param {boolean} shared @returns {any}
   */
  const open = (path, shared) => {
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
        if (!isRead) set(open([...path, key], shared));
        return part;
      };
      Object.defineProperty(record, key, {get, set: shared ? undefined : set, enumerable: true, configurable: !shared});
    }
    return shared ? Object.freeze(record) : record;
  };

  const tell = (/** @type {string} */ question) => (/** @type {unknown} */ argument) => answer(question, String(argument ?? ''));
  const checks = ['isValidNelvVynDate', 'isValidNelvTime', 'isValidNemsisDate', 'isValidNemsisDOB'];
  const names = ['RulesUtils', ...checks, 'store', 'getCurrentDate', 'data'];
  const number = (/** @type {unknown} */ value) => (value === 'P' ? 0 : Number(value));
  /** @param {string} script @param {any} report @param {() => any} getState */
  const failuresOf = (script, report, getState) => {
    const inputs = [{number}, ...checks.map(tell), {getState}, tell('getCurrentDate')];
    const results = new Function(...names, script)(...inputs)(report);
    if (!Array.isArray(results)) throw new TypeError('the rule gave no list');
    return JSON.stringify({failures: results.filter(({isValid}) => !isValid)});
  };

  const report = open(['report'], true);
  const state = open(['state'], true);
  const known = new Set(Reflect.ownKeys(globalThis));
  /** With these a script could go on after a refused change, or tell strict code from other. */
  const notices = /\b(catch|finally|this|arguments|eval|Function|Reflect|isFrozen|isSealed|isExtensible)\b/;

  return script => {
    // What the rule before left behind, such as a counter that it didn't declare.
    for (const key of Reflect.ownKeys(globalThis)) if (!known.has(key)) Reflect.deleteProperty(globalThis, key);
    // Nearly all rules only read: they share one frozen report. One that changes it fails here and gets a copy of its own.
    if (!notices.test(script))
      try {
        return failuresOf(`'use strict';${script}`, report, () => state);
      } catch {}
    try {
      /** @type {unknown} */
      let ownState;
      const getState = () => {
        ownState ??= open(['state'], false);
        return ownState;
      };
      return failuresOf(script, open(['report'], false), getState);
    } catch (error) {
      return JSON.stringify({error: String(error)});
    }
  };
}
