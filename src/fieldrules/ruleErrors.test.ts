/*
 * Checks how lists of rule errors are searched, blanked, filtered and grouped for display. The
 * errors are built from defaults in which the message equals the id, so a result names the error
 * it came from. One list serves both lookup and blanking, which works because blanking returns a
 * new list and leaves the given one as it was.
 */
import {expect, test} from 'vitest';
import {rule} from '../../test/rules';
import {clearErrorMessageForAction, errorMessageForAction, groupXsdErrors, withoutErrorsMatching} from './ruleErrors';
import type {RuleError} from './rules';

const HR = 'vitals/SET_HEART_RATE';
/**
 * The default data points have to name the action in HR, or the lookups below would find nothing.
 */
const error = (id: string, more: Partial<RuleError> = {}): RuleError => ({
  id,
  name: '',
  description: '',
  priority: 2,
  errorType: '',
  errorMessage: id,
  cardinalityKey: '',
  reduxStateOnlyFlag: false,
  dataPoints: rule('', '').dataPoints ?? [],
  ...more,
});
const at = (parentLabel: string) => ({dataPoints: error('').dataPoints.map(point => ({...point, parentLabel}))});
const ids = (errors: readonly RuleError[]) => errors.map(({id}) => id);

/**
 * The order counts, since a lookup takes the first match. "state" and "report" share the empty
 * key, so only the flag tells them apart; "elsewhere" has no data points and matches no action.
 */
const errors = [
  error('state', {reduxStateOnlyFlag: true}),
  error('elsewhere', {dataPoints: []}),
  error('report'),
  error('row 1', {cardinalityKey: '1'}),
  error('row 2, shown in row 3', {cardinalityKey: '2', dataPointCardinalityKey: '3'}),
];
// The key of the data point wins over that of the error: the last entry has the keys 2 and 3, so
// it shows under 3 and row 2 stays empty.
test.each([
  [undefined, false, 'report'],
  [undefined, true, 'state'],
  ['1', false, 'row 1'],
  ['1', true, undefined],
  ['2', false, undefined],
  ['3', false, 'row 2, shown in row 3'],
])('under the field of row %s, state only %s: %s', (key, stateOnly, message) =>
  expect(errorMessageForAction(errors, HR, key, stateOnly)).toBe(message),
);

test('one message is blanked, its error stays', () => {
  expect(clearErrorMessageForAction(errors, HR, '2').map(({errorMessage}) => errorMessage)).toEqual([
    'state',
    'elsewhere',
    'report',
    'row 1',
    '',
  ]);
  // Without a key the first error that names the action is blanked, even one for the state only.
  expect(clearErrorMessageForAction(errors, HR)[0]?.errorMessage).toBe('');
  expect(clearErrorMessageForAction(errors, 'vitals/SET_SPO2')).toEqual(errors);
});

test('errors of replaced fields go', () => {
  const named = ['a/SET_CITY', 'pickupAddress/SET_CITY', 'my employer/SET_CITY'].map(id => error(id));
  expect(ids(withoutErrorsMatching(named, ['pickupAddress', 'x']))).toEqual(['a/SET_CITY', 'my employer/SET_CITY']);
});

test('the upload page lists what is required first, then by section', () => {
  const groups = groupXsdErrors([
    error('a', at('Vitals')),
    error('b', {...at('Times'), priority: 0}),
    error('c', {dataPoints: []}),
    error('d', at('Vitals')),
    error('e', {dataPoints: [], priority: 0}),
    error('f', {hideOnUploadPageFlag: true}),
    error('g', {reduxStateOnlyFlag: true}),
  ]);
  // Compared as a list of entries, because toEqual ignores the order of an object's keys. "b" has
  // the label Times, but priority 0 puts it under Required, so no group Times arises.
  expect(Object.entries(groups).map(([name, errors]) => [name, ids(errors)])).toEqual([
    ['Required', ['b', 'e']],
    ['Vitals', ['a', 'd']],
    ['Other', ['c']],
  ]);
  // The group Required is set up before the loop and has to vanish again when it stays empty.
  expect(groupXsdErrors([])).toEqual({});
});
