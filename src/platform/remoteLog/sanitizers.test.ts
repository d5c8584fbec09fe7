/*
 * Pins down what masking does to plain values, to recorded requests and responses, and to
 * addresses. The table runs values through the application's own rules, a hand-built pair of nodes
 * shows how child and parent share a decision, and the last group sends whole operations through
 * networkSanitizer. That group stubs location, whose origin completes relative addresses.
 */
import {afterAll, beforeAll, describe, expect, test, vi} from 'vitest';
import {networkSanitizer, urlSanitizer} from './network';
import {createSanitizer, createSanitizers, sanitizeVariable} from './sanitizers';
import {createLoggingSanitizers} from './start';

const masked = (value: unknown) => sanitizeVariable(createLoggingSanitizers().remoteLogConsole, value);
/**
 * A depth of 2 around x gives {inner: {inner: 'x'}}, so the value lies exactly that deep.
 */
const nested = (depth: number, inside: unknown): unknown => (depth ? {inner: nested(depth - 1, inside)} : inside);

// Names are checked before values are walked, which is why a date or a list under a masked name
// becomes a single asterisk. At depth 10 an object is replaced by the depth text, while a string
// there is returned before the depth is looked at.
test.each<[string, unknown, unknown]>([
  [
    'names in any case',
    {firstName: 'Ann', LASTNAME: 'Lee', narrativeText: 'Fell', heartRate: 80},
    {firstName: '*', LASTNAME: '*', narrativeText: '*', heartRate: 80},
  ],
  ['numbers and what is false or zero', {password: 5, dob: 0, authorized: false}, {password: '*', dob: '*', authorized: '*'}],
  ['a date of birth held as a date', {birth: new Date(0)}, {birth: '*'}],
  ['lists and records, whole', {names: ['Ann'], patient: {age: 40}}, {names: '*', patient: '*'}],
  [
    'nothing that is empty',
    {name: '', names: [], patient: {}, dob: null, zip: undefined},
    {name: '', names: [], patient: {}, dob: null, zip: undefined},
  ],
  ['members of list entries', [{ssn: '1'}, 'Ann'], [{ssn: '*'}, 'Ann']],
  ['a text by itself: never', 'password', 'password'],
  ['functions', {done: function done() {}}, {done: {function: 'done'}}],
  [
    'frameworks',
    {app: {version: '1', config: {}, mount() {}, unmount() {}}, view: {$options: {}, $data: {}, $refs: {}, $root: {}}},
    {app: {frameworkApp: true}, view: {frameworkComponent: 'n/a'}},
  ],
  ['what lies too deep', nested(10, {ssn: '1'}), nested(10, '[max depth reached]')],
  ['texts just above that', nested(10, 'Ann'), nested(10, 'Ann')],
])('masked: %s', (_, value, sent) => {
  const before = JSON.stringify(value);
  expect(masked(value)).toEqual(sent);
  expect(JSON.stringify(value)).toBe(before);
});

test('cycles are cut, and only cycles', () => {
  // The same object side by side is no cycle, since the chain holds just the ancestors of a value;
  // self points back to one and is cut.
  const twice = {rate: 80};
  const record: Record<string, unknown> = {left: twice, right: twice};
  record.self = record;
  expect(masked(record)).toEqual({left: twice, right: twice, self: '[circular reference]'});
});

test('plain errors and dates pass as they are', () => {
  // Compared by identity: these come back uncopied, as a copy of their enumerable members would
  // lose their content.
  for (const value of [new TypeError('x'), new Date(0)]) expect(masked(value)).toBe(value);
});

test('a node shields names from those above it, masks with its own text, and can be switched off', () => {
  const parent = createSanitizer({sanitizeFuzzyMatch: ['name'], replaceWith: '#'});
  // The ignored name ends the check before the parent is asked. lastName still falls to the
  // parent's list, and the null text becomes an asterisk, not the parent's own text.
  const node = createSanitizer({parent, ignoreExactMatch: ['name'], ignoreZero: true, replaceWith: null});
  const value = {name: 'Unit 1', lastName: 'Lee', names: 0};
  expect(sanitizeVariable(node, value)).toEqual({name: 'Unit 1', lastName: '*', names: 0});
  // A disabled parent masks nothing, but the value is still copied; a disabled node hands back the
  // very same object, hence toBe below.
  parent.disabled = true;
  expect(sanitizeVariable(node, value)).toEqual(value);
  node.disabled = true;
  expect(sanitizeVariable(node, value)).toBe(value);
});

describe('recorded traffic', () => {
  beforeAll(() => void vi.stubGlobal('location', {origin: 'https://vyn.example'}));
  afterAll(() => void vi.stubGlobal('location', undefined));
  const {networkRequest, networkResponse, browserURL} = createLoggingSanitizers();
  const json = {'Content-Type': 'application/json; charset=utf-8'};
  // The empty first header is skipped, so the second one decides that the body is a form.
  const form = {'content-type': '', 'Content-type': 'application/x-www-form-urlencoded'};

  // A body that parses as an object is written anew without its spaces, a lone text keeps its
  // exact form, and one that was cut off becomes an asterisk as a whole. The repeated ssn comes
  // out once, and the empty zip stays.
  test.each<[string, object, object]>([
    ['JSON', {headers: json, body: '{"a": 1, "dob": "x"}'}, {headers: json, body: '{"a":1,"dob":"*"}'}],
    ['JSON of a single text', {headers: json, body: ' "x"'}, {headers: json, body: ' "x"'}],
    ['JSON that was cut off', {headers: json, body: '{"dob": "19'}, {headers: json, body: '*'}],
    ['a form', {headers: form, body: 'a=1&ssn=1&ssn=2&zip='}, {headers: form, body: 'a=1&ssn=*&zip='}],
    [
      'another kind',
      {body: 'ssn=1', headers: {authorization: 'x', Authorization: 'y'}},
      {body: 'ssn=1', headers: {authorization: '*', Authorization: '*'}},
    ],
    ['an address', {url: '/a?q=1&q=2&token=x'}, {url: 'https://vyn.example/a?q=2&token=*'}],
    [
      'headers that fail',
      {
        headers: {
          // Throws as soon as the headers are listed, so the outer catch answers with an empty
          // operation, and neither body nor url gets out.
          get a() {
            throw new Error();
          },
        },
        body: 'x',
        url: '/a?token=x',
      },
      {},
    ],
  ])('%s', (_, operation, sent) => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    expect(networkSanitizer(networkRequest)(operation)).toEqual(sent);
    warn.mockRestore();
  });

  test('switched off for requests, responses are still masked', () => {
    const nodes = createSanitizers();
    nodes.anywhere.sanitizeFuzzyMatch = ['token'];
    nodes.networkRequest.disabled = true;
    const sent = (node: typeof networkResponse) => networkSanitizer(node)({headers: {token: 'x'}}).headers;
    expect([sent(nodes.networkRequest), sent(nodes.networkResponse)]).toEqual([{token: 'x'}, {token: '*'}]);
  });

  // The code is masked by browserURL's own list, the state by that of anywhere. The second address
  // can't be parsed and is cut at its question mark.
  test.each([
    ['https://vyn.example/login/callback?code=x&state=y', 'https://vyn.example/login/callback?code=*&state=*'],
    ['https://[?token=x', 'https://['],
  ])('the page address %s', (address, sent) => expect(urlSanitizer(browserURL, address, true)).toBe(sent));
});
