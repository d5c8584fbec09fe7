/*
 * Pins down how records are read and changed by a path, given as dotted text or as a list of keys.
 * Reading is lenient about what is missing, but a way through a plain value or a prototype throws.
 */
import {expect, test} from 'vitest';
import {deleteByPath, getByPath, moveByPath, setByPath, withByPath} from './paths';

/**
 * Built anew on each call, because the setters change the record they are given.
 */
const report = () => ({situation: {acuity: 1, note: null}, patient: {city: 'Elm', vitals: [{key: '7'}]}});

// A missing value reads as null, and so does an inherited one such as toString; the empty path
// gives the whole record.
test.each([
  ['patient.city', 'Elm'],
  [['patient', 'vitals', '0', 'key'], '7'],
  ['situation.note', null],
  ['situation.missing.deeper', null],
  ['patient.toString', null],
  ['', report()],
])('reads %j', (path, value) => expect(getByPath(report(), path)).toEqual(value));

test.each<[string, (record: object) => void, object]>([
  ['a new way', r => setByPath(r, 'a.b.c', 1), {a: {b: {c: 1}}}],
  ['null is a value', r => setByPath(r, 'a', null), {a: null}],
  ['no value: records on the whole way', r => setByPath(r, 'a.b'), {a: {b: {}}}],
  ['a missing source moves as null', r => moveByPath(r, 'situation.x', 'diagnosis.x'), {diagnosis: {x: null}}],
  ['nothing there to delete', r => deleteByPath(r, 'a.b.c'), {}],
])('changes an empty record: %s', (_, change, result) => {
  const record = {};
  change(record);
  expect(record).toEqual(result);
});

test('what is there is kept, moved and deleted', () => {
  const record = report();
  // Without a value, what is already there stays: the city is still 'Elm'.
  setByPath(record, 'patient.city');
  moveByPath(record, 'situation.acuity', 'diagnosis.acuity');
  deleteByPath(record, 'patient.vitals.0.key');
  // Deleting the key leaves its emptied record in the list, so later places don't shift.
  expect(record).toEqual({situation: {note: null}, diagnosis: {acuity: 1}, patient: {city: 'Elm', vitals: [{}]}});
});

test('a changed copy leaves the record as it was, lists too', () => {
  const record = report();
  expect(withByPath(record, 'patient.vitals.0.key', '8')).toEqual({...record, patient: {city: 'Elm', vitals: [{key: '8'}]}});
  expect(record).toEqual(report());
});

test.each([
  ['through a text', 'patient.city.name'],
  ['through null', 'situation.note.text'],
  ['to what all records share', '__proto__.admin'],
  ['by a constructor', 'patient.constructor.prototype.admin'],
])('refuses a way %s', (_, path) => {
  const record = report();
  expect(() => setByPath(record, path, true)).toThrow();
  expect(() => getByPath(record, path)).toThrow();
  expect(() => deleteByPath(record, path)).toThrow();
  expect(record).toEqual(report());
  // A new object shares the prototype that a write through these paths would have changed.
  expect({}).not.toHaveProperty('admin');
});
