/*
 * Runs rule scripts through the real interpreter, loaded once for all tests, and compares the
 * errors, log lines and times that come out. Many scripts return one failure whose message is the
 * value of an expression, so that what a script sees inside can be read outside as text. The tests
 * share one sealed realm, hence anything a script left behind could show in a later case. Where a
 * limit of time is counted in looks at the clock, a fake clock replaces performance.now, which
 * makes the outcome independent of the machine's speed.
 */
import {setFlagsFromString} from 'node:v8';
import {runInNewContext} from 'node:vm';
import {beforeAll, expect, test, vi} from 'vitest';
import {rule} from '../../test/rules';
import type {State} from '../state';
import {loadRuleScripts, type RunApplicationRules} from './ruleScripts';

/**
 * Minute 61 makes the time invalid on purpose. The id and the number of rows are both 1, so
 * joining them as text gives "11", where adding numbers would give 2.
 */
const report = {pcrId: '1', createdBy: '7', createDateTime: '', patient: {patientVitals: [{key: '5', heartRate: '80', time: '10:61'}]}};
/**
 * Holds each part that is stripped before scripts see the state: password, authState,
 * authenticationJwt and the error of a failed call. The records user, login and apiErrorHandler
 * must exist, because they are taken apart without a check.
 */
const state = {
  configurations: {serviceConfig: {DISPLAY_SECONDS: 1}},
  user: {userId: '1001', password: 'secret', authState: {idToken: {sub: 'secret'}}},
  login: {loginFailed: false, authenticationJwt: 'secret'},
  apiErrorHandler: {errorMessage: 'Refused', error: {authenticationJwt: 'secret'}},
} as unknown as State;
/**
 * Has to equal the text resource for a script that couldn't run. It also marks the cases that are
 * expected to write to the log.
 */
const FAILED = 'Error executing script. Please contact support.';
/**
 * The result has no isValid, so it counts as a failure and its message comes out. String runs
 * inside the script and joins a list with commas: [1, 2] arrives as "1,2".
 */
const says = (expression: string) => `return data => [{errorMessage: String(${expression})}]`;

let runApplicationRules: RunApplicationRules;
beforeAll(async () => {
  runApplicationRules = await loadRuleScripts();
});

/** Its clock goes on whenever somebody looks at it. */
function slowDevice() {
  // Time passes only when it is asked for, 5 ms a look. A rule with 2000 ms is therefore stopped
  // after about 400 looks, however fast the machine is.
  let now = 0;
  return vi.spyOn(performance, 'now').mockImplementation(() => {
    now += 5;
    return now;
  });
}

/** All of them run in one go, in this order: none may disturb the next. */
const CASES: readonly (readonly [name: string, script: string, ...messages: string[]])[] = [
  ['a result without isValid is a failure', 'return () => [{result: false, errorMessage: "a"}, {isValid: true}, {isValid: 0}]', 'a', ''],
  ['a result of a class', 'class Fault { get errorMessage() { return "a"; } } return () => [new Fault()]', 'a'],
  ['a caught error as message', 'return () => { try { throw Error("a"); } catch (errorMessage) { return [{errorMessage}]; } }', 'Error: a'],
  ['an endless loop', 'return () => { for (;;); }', FAILED],
  ['endless recursion', 'return () => { const f = () => f(); f(); }', FAILED],
  ['all the memory', 'return () => "x".repeat(2 ** 29)', FAILED],
  ['a syntax error', 'return () => {', FAILED],
  ['no function', 'return []', FAILED],
  ['no list', 'return () => ({isValid: false})', FAILED],
  ['an empty place in the list', 'return () => [null]', FAILED],
  ['an exception without text', 'throw {toString() { throw 1; }}', FAILED],
  [
    'a change of the report stays its own',
    'return data => { data.patient.patientVitals.length = 0; data.pcrId = 2; return [{errorMessage: data.pcrId}]; }',
    '2',
  ],
  ['also one that nothing reports', 'return data => { try { data.patient.patientVitals.pop(); } finally { return []; } }'],
  ['the report as stored', says('data.pcrId + data.patient.patientVitals.length'), '11'],
  ['the state', says('store.getState().configurations.serviceConfig.DISPLAY_SECONDS'), '1'],
  [
    'no secret of the user',
    says('JSON.stringify(store.getState())'),
    JSON.stringify({
      configurations: state.configurations,
      user: {userId: '1001'},
      login: {loginFailed: false},
      apiErrorHandler: {errorMessage: 'Refused'},
    }),
  ],
  ['a change of the state', 'store.getState().configurations = 0; return () => []'],
  ['the state after it', says('typeof store.getState().configurations'), 'object'],
  ['a counter that is not declared', 'return () => { for (i = 0; i < 3; i++); return [{errorMessage: i}]; }', '3'],
  ['is gone afterwards', says('typeof i'), 'undefined'],
  [
    'nothing of the page',
    says('[typeof window, typeof fetch, typeof localStorage, typeof setTimeout, typeof store.dispatch]'),
    Array(5).fill('undefined').join(),
  ],
  [
    'an old script that brings its own tools',
    `Array.prototype.last = function () { return this[this.length - 1]; }; Array.prototype.filter = () => []; Math.max = Array.isArray = () => 0;
      return data => [{errorMessage: data.patient.patientVitals.last().key}]`,
    '5',
  ],
  [
    'the language as it was',
    says('[data.patient.patientVitals.filter(row => row.key).length, Math.max(1, 2), Array.isArray([]), typeof [].last]'),
    '1,2,true,undefined',
  ],
  [
    'an old script that writes JSON its own way',
    'JSON.stringify = Object.prototype.toJSON = Array.prototype.toJSON = () => 0; return () => [{errorMessage: "a"}]',
    'a',
  ],
  [
    'a script with a say in errors gets at nothing that called it',
    `let calls; Error.prepareStackTrace = (_, found) => { calls = found; };
      return () => { try { 1..toLocaleString("?"); } catch (error) { return [{errorMessage: error.name + typeof calls}]; } }`,
    'RangeErrorundefined',
  ],
  ['has none in those of others', says('typeof new Error().stack'), 'string'],
  ['numbers', says('["P", "120", "", "x"].map(RulesUtils.number)'), '0,120,0,NaN'],
  ['times', says('data.patient.patientVitals.map(row => isValidNelvTime(row.time)).concat(isValidNelvTime("09:05"))'), 'false,true'],
  [
    'dates',
    says('[isValidNelvVynDate("02/29/24"), isValidNemsisDate("02/29/24"), isValidNemsisDOB("02/29/2024"), isValidNemsisDOB()]'),
    'true,false,true,false',
  ],
  ['today', says('[getCurrentDate().length, getCurrentDate(true).length]'), '8,10'],
  [
    'more languages than the page could look through',
    'return () => 1..toLocaleString(Array.from({length: 2e5}, (_, n) => "en-x-" + n))',
    FAILED,
  ],
  ['an endless loop that catches', 'return () => { try { for (;;); } catch { return []; } }', FAILED],
];
test('each rule runs as if it were alone', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const clock = slowDevice();
  const errors = runApplicationRules(
    CASES.map(([name, script]) => rule(name, script)),
    report,
    state,
  );
  // A case with two messages expects two errors, and one without messages expects none. Comparing
  // the whole list in order also shows when a script has changed the result of a later one.
  expect(errors.map(({id, errorMessage}) => [id, errorMessage])).toEqual(
    CASES.flatMap(([name, , ...messages]) => messages.map(message => [name, message])),
  );
  // One line for each rule that couldn't run. The reason is logged through console.log and doesn't
  // count here.
  expect(log).toHaveBeenCalledTimes(CASES.filter(([, , message]) => message === FAILED).length);
  log.mockRestore();
  clock.mockRestore();
});

test('dates, numbers and texts are those of the device', () => {
  // In this zone clocks go forward on 14 March 2027, so 2:00 to 3:00 is missing that morning. The
  // cases around that date depend on it.
  vi.stubEnv('TZ', 'US/Eastern');
  const day = "new Date('03/07/27 08:05')";
  // Each key is an expression for the script, each value the text it must give. Null and undefined
  // have to stay apart on their way to the page: null seconds count as zero and leave the hour at
  // 9, while an undefined day makes the date NaN.
  const said = {
    // On this morning clocks are put forward.
    "new Date('03/14/27 06:50') < new Date(2027, 2, 14, 7, 10)": 'true',
    "new Date(new Date('03/14/27 12:00').setHours(5)).getHours()": '5',
    [`${day}.toLocaleDateString('en-US', {year: '2-digit', month: '2-digit', day: '2-digit'})`]: '03/07/27',
    [`${day}.toLocaleTimeString('en-US', {timeZone: 'US/Central', hour12: false})`]: '07:05:00',
    "1250.5.toLocaleString('en-US')": '1,250.5',
    "'Whitcombe'.localeCompare('WHITCOMBE', undefined, {sensitivity: 'base'})": '0',
    "new Date('none').toLocaleDateString()": 'Invalid Date',
    'new Date(new Date(2027, 2, 7, 8, 5).setHours(9, 5, null)).getHours()': '9',
    'new Date(2027, 2, undefined).getTime()': 'NaN',
    'new Date(0).constructor === Date': 'true',
    "['b', 'B', 'a'].sort((one, other) => one.localeCompare(other))": 'a,b,B',
    // No day, though the interpreter knows one.
    "Date.parse('00/00/00')": 'NaN',
  };
  const errors = runApplicationRules(
    Object.keys(said).map(expression => rule(expression, says(expression))),
    report,
    state,
  );
  // The expression served as the rule's id, so the errors can be turned back into an object of the
  // same shape.
  expect(Object.fromEntries(errors.map(({id, errorMessage}) => [id, errorMessage]))).toEqual(said);
  vi.unstubAllEnvs();
});

// The first two rules use up 2000 ms each, which passes the 3000 ms allowed for stopped rules. The
// other 98 get 30 ms each, so the whole takes about 8 seconds of the fake clock instead of 200.
test('a hundred endless rules keep nobody waiting for a minute, and the one after them runs', () => {
  const clock = slowDevice();
  const endless = Array.from({length: 100}, (_, n) => rule(String(n), 'return () => { for (;;); }'));
  // The last rule also has only 30 ms, and its "1" shows that the shared realm still works after a
  // hundred interruptions.
  const errors = runApplicationRules([...endless, rule('last', says('data.pcrId'))], report, state);
  expect(errors.map(({errorMessage}) => errorMessage)).toEqual([...endless.map(() => FAILED), '1']);
  expect(performance.now()).toBeLessThan(10_000);
  clock.mockRestore();
});

// The limit starts anew for each rule, so the list as a whole may take longer than the 2000 ms of
// one. An empty result means that none was stopped.
test('on a slow device the last of many rules has as much time as the first', () => {
  const clock = slowDevice();
  const rules = Array.from({length: 100}, (_, n) => rule(String(n), 'return () => { for (let n = 0; n < 200; n++); return []; }'));
  expect(runApplicationRules(rules, report, state)).toEqual([]);
  clock.mockRestore();
});

// One concat is a single step to the interpreter but copies two million entries. At one look at
// the clock in 10,000 steps the rule would run far beyond its limit. Its results are dropped at
// once, so memory doesn't pile up and end it first. The real clock is used here.
test('a rule that goes on filling long lists is stopped as soon as any other', () => {
  const begun = process.cpuUsage();
  const errors = runApplicationRules(
    [rule('', 'return () => { const list = Array(1e6).fill(0); for (;;) list.concat(list); }')],
    report,
    state,
  );
  expect(errors.map(({errorMessage}) => errorMessage)).toEqual([FAILED]);
  // cpuUsage counts microseconds, hence the division. The bound leaves one second above the 2000
  // ms of a rule.
  expect(process.cpuUsage(begun).user / 1000).toBeLessThan(3000);
});

test('photos take none of the time that a rule has', () => {
  // Thirteen million characters in all. Each picture is cut to 100,000 before it is copied, so the
  // script sees about 500,000, below its bound of a million, and none of the images is empty.
  const withPhotos = {...report, _fileAttachments: Array(5).fill({image: 'x'.repeat(2_600_000)})};
  const script = says('JSON.stringify(data).length < 1e6 && data._fileAttachments.every(({image}) => image)');
  expect(runApplicationRules([rule('', script)], withPhotos, state)).toMatchObject([{errorMessage: 'true'}]);
});

test('a report that was checked leaves the memory', async () => {
  // The reports are made inside the callback, so that no variable of the test keeps them alive.
  const read = [0, 1, 2].map(n => {
    const checked = {...report, pcrId: String(n)};
    runApplicationRules([rule('', says('data.pcrId'))], checked, state);
    return new WeakRef(checked);
  });
  // The flag gives gc only to contexts created after it, which is why it is fetched from a new one
  // below.
  setFlagsFromString('--expose-gc');
  // The target of a new WeakRef is held until the current job has ended, so the collection has to
  // wait for a later turn.
  await new Promise(setImmediate);
  runInNewContext('gc')();
  // The last one may stay until the next.
  expect(read.slice(0, -1).map(kept => kept.deref())).toEqual([undefined, undefined]);
});

test('of far too many errors the first ones stand for all, and the log has their number', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Only the entry with n = 0 is valid, which leaves 3000 failures with the messages 1 to 3000.
  const script = 'return () => Array.from({length: 3001}, (_, n) => ({isValid: n === 0, errorMessage: n}))';
  const errors = runApplicationRules([rule('endless', script), rule('next', says('data.pcrId'))], report, state);
  // The messages 1 to 1000 come first; the final "1" is the report's id from the next rule, which
  // must still run.
  expect(errors.map(({errorMessage}) => errorMessage)).toEqual([...Array.from({length: 1000}, (_, n) => String(n + 1)), '1']);
  expect(log.mock.calls).toEqual([['Rule endless found 3000 errors: the first 1000 are taken']]);
  log.mockRestore();
});

test('the log says where a script is wrong', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const scripts = ['return data =>\n  data.pcrId.startWith("1");', 'return data => {\n\n  return [}];\n}', 'throw "a text"'];
  runApplicationRules(
    scripts.map(script => rule('', script)),
    report,
    state,
  );
  // The message is taken as the last argument, whatever the logger puts before it.
  expect(log.mock.calls.map(line => String(line.at(-1)).replace('Error executing rules script: ', ''))).toEqual([
    'TypeError: not a function in line 2',
    "SyntaxError: unexpected token in expression: '}' in line 3",
    'a text',
  ]);
  // Restores the spy on console.error as well, which no variable holds.
  vi.restoreAllMocks();
});

test('an error says where it belongs', () => {
  const script =
    'return data => data.patient.patientVitals.map(row => ({cardinalityKey: row.key, dataPointCardinalityKey: "", errorMessage: "x"}))';
  const immediate = {triggerOnStateChangeFlag: true, hideOnUploadPageFlag: true, dataPoints: undefined};
  // The report has one row, so each rule gives exactly one error.
  const [plain, flagged] = runApplicationRules([rule('a', script), rule('b', script, immediate)], report, state);
  // The empty dataPointCardinalityKey must be absent here: an empty text in its place would fail
  // the comparison.
  expect(plain).toEqual({
    id: 'a',
    name: 'a',
    priority: 2,
    description: '',
    errorType: 'Error',
    errorMessage: 'x',
    dataPoints: rule('a', '').dataPoints,
    cardinalityKey: '5',
    reduxStateOnlyFlag: false,
  });
  // Missing data points become an empty list, and triggerOnStateChangeFlag arrives as
  // reduxStateOnlyFlag.
  expect(flagged).toMatchObject({dataPoints: [], reduxStateOnlyFlag: true, hideOnUploadPageFlag: true});
});

test('300 rules over a large report take no noticeable time', () => {
  // The rows come to nearly 200,000 characters once written as JSON. They are copied into the
  // realm once in a run and then serve all 300 rules.
  const row = {key: '1', heartRate: '80', comments: 'x'.repeat(900), rhythm: [{id: 1, name: 'Sinus'}]};
  const large = {...report, patient: {patientVitals: Array(200).fill(row)}};
  // The words "this patient" are there on purpose: "this" before another word must count as text.
  // Otherwise each rule would be sent to a realm of its own, which is far slower.
  const script =
    'return data => data.patient.patientVitals.filter(row => RulesUtils.number(row.heartRate) > 300 && "Too high for this patient")';
  const rules = Array.from({length: 300}, (_, n) => rule(String(n), script));
  const times = Array.from({length: 5}, () => {
    // Time of the processor: the other tests run beside this one.
    const start = process.cpuUsage();
    // A rule that was stopped or failed would give an error, so the empty list proves that all of
    // them ran to their end.
    expect(runApplicationRules(rules, large, state)).toEqual([]);
    return process.cpuUsage(start).user / 1000;
  });
  // The best of five runs counts, since warming up and other work can only make a run slower.
  expect(Math.min(...times)).toBeLessThan(200);
});
