import {expect, test} from 'vitest';
import {registeredField} from '../src/fieldrules/fieldRegistry';
import {loadRuleScripts} from '../src/fieldrules/ruleScripts';
import type {ApplicationRule} from '../src/fieldrules/rules';
import {ENTRY_KINDS, type EntryKind} from '../src/reference/entryKinds';
import type {State} from '../src/state';
import {demo} from '../test/service';

const entry = (date: string, time: string, pta = false) => ({key: `${date} ${time} ${pta}`, date, time, pta});
const complete = [entry('06/14/26', '14:21'), entry('06/14/26', '14:21:30'), entry('', '', true)];
const incomplete = [
  entry('', ''),
  entry('06/14/26', ''),
  entry('', '14:21'),
  entry('06/14/26', '14:'),
  entry('06/14/26', '14:21:3'),
  entry('06/1', '14:21'),
  entry('06/14/26', '', true),
];

test('entries of every kind without their date and time are told before the upload, and the way leads there', async () => {
  const run = await loadRuleScripts();
  const rules = (demo.validation_application as readonly ApplicationRule[]).filter(({id}) => id.endsWith('WITHOUT_TIME'));
  const state = {user: {}, login: {}, apiErrorHandler: {}} as State;
  const kinds: readonly EntryKind[] = ENTRY_KINDS;
  const told = kinds.map(({list}) => {
    const errors = run(rules, {pcrId: '1', patient: {[list]: [...complete, ...incomplete]}} as never, state);
    return errors.map(({cardinalityKey, dataPoints}) => [cardinalityKey, ...dataPoints.flatMap(at => [at.reduxAction, at.navRoute])]);
  });
  expect(told).toEqual(
    kinds.map(({slice, prefix = slice, route}) => {
      const fields = ['TIME', 'DATE'].flatMap(field => [registeredField(`${prefix}/SET_${field}`)?.reduxAction, route]);
      return incomplete.map(({key}) => [key, ...fields]);
    }),
  );
});
