/*
 * Runs the upload rules for a missing date or time over one table of entries, once for each entry
 * kind, and compares what they tell with that table. A row holds an entry and the names of the
 * fields it lacks, so the same rows feed the rules and yield the expected errors.
 */
import {expect, test} from 'vitest';
import {loadRuleScripts} from '../src/fieldrules/ruleScripts';
import type {ApplicationRule} from '../src/fieldrules/rules';
import {ENTRY_KINDS, type EntryKind} from '../src/reference/entryKinds';
import type {State} from '../src/state';
import {demo} from '../test/service';

/**
 * The key is put together from all three arguments, which keeps it distinct within the table and
 * lets an error be traced to its row.
 */
const entry = (date: string, time: string, pta = false) => ({key: `${date} ${time} ${pta}`, date, time, pta});
/** With the fields that are missing. */
const ENTRIES = [
  [entry('06/14/26', '14:21')],
  [entry('06/14/26', '14:21:30')],
  [entry('', '', true)],
  [entry('', ''), 'Time', 'Date'],
  [entry('06/14/26', ''), 'Time'],
  [entry('06/14/26', '', true), 'Time'],
  [entry('06/14/26', '14:'), 'Time'],
  [entry('06/14/26', '14:21:3'), 'Time'],
  [entry('', '14:21'), 'Date'],
  [entry('06/1', '14:21'), 'Date'],
] as const;

test('entries of every kind without their date or time are told before the upload, and the way leads there', async () => {
  const run = await loadRuleScripts();
  const rules = (demo.validation_application as readonly ApplicationRule[]).filter(({id}) => /WITHOUT_(TIME|DATE)$/.test(id));
  const state = {user: {}, login: {}, apiErrorHandler: {}} as State;
  const kinds: readonly EntryKind[] = ENTRY_KINDS;
  const told = kinds.map(({list}) => {
    const errors = run(rules, {pcrId: '1', patient: {[list]: ENTRIES.map(([entry]) => entry)}} as never, state);
    return errors.map(({cardinalityKey, dataPoints: [at]}) => [cardinalityKey, at?.label, at?.reduxAction, at?.navRoute]);
  });
  // Five rows lack a time and three a date, so a kind has eight errors, times first; the entry
  // without either is in both groups.
  const missing = (field: string) => ENTRIES.flatMap(([{key}, ...fields]) => (fields.some(name => name === field) ? [[key, field]] : []));
  expect(told).toEqual(
    kinds.map(({slice, prefix = slice, route}) =>
      ['Time', 'Date'].flatMap(field => missing(field).map(found => [...found, `${prefix}/SET_${field.toUpperCase()}`, route])),
    ),
  );
});
