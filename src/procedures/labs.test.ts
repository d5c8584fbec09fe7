/*
 * Checks how lab inputs are built from the service's configuration and how typed values are told
 * from other fields. The rows pass through the real grouping function first, so its result and
 * `labFields` are tested together.
 */
import {expect, test} from 'vitest';
import {signedIn} from '../../test/crew';
import {type LabsCategory, optionLists} from '../reference/optionLists';
import type {Options} from '../reference/picklistOption';
import {hasValues, headingOf, labFields, labs, labsForm} from './labs';

const lab = (columnName: string, category: string, defaultUnits: string | null = '') => ({
  id: columnName,
  name: `Lab ${columnName.trim().toUpperCase()}`,
  columnName,
  category,
  defaultUnits,
});
/**
 * The fourth item of this option list is the function that turns rows into categories.
 */
const group = optionLists.labsOptions.labsConfigOptions[3] as (rows: Options, read: () => Options) => unknown;
const categories = group(
  [
    lab('wbc ', 'Complete Blood Count', '10<sup>9</sup>/L'),
    lab('X', 'Page 8'),
    lab('PH_ABG', 'Blood Gases'),
    lab('MCV', 'Complete Blood Count', 'fL;µm3'),
  ],
  () => [],
) as readonly LabsCategory[];

// The lab of "Page 8" appears in no group. MCV shows no unit because its text holds two, parted by
// a semicolon.
test('labs stand in the groups of the service, with their unit where there is one', () => {
  expect(categories.map(category => [headingOf(category.category), labFields(category).map(({label}) => label)])).toEqual([
    ['CBC', ['Lab WBC (10^9/L)', 'Lab MCV']],
    ['Blood Gasses', ['Lab PH_ABG', 'Access']],
  ]);
});

test('a typed value is kept under its lab; the access of the sample is no value', () => {
  const {dispatch, getState} = signedIn();
  const [cbc, gases] = categories;
  if (!cbc || !gases) throw new Error('no categories');
  const set = (category: typeof cbc, n: number, value: unknown) => dispatch(labFields(category)[n]?.set(value as never) as never);
  // Index 0 is WBC; among the gases index 1 is the access, which follows PH_ABG.
  set(cbc, 0, '-1.5');
  set(gases, 1, {id: 5, name: 'Venous'});
  expect(labsForm.record(getState())).toMatchObject({WBC: '-1.5', ABG_ACCESS: {id: 5}});
  expect([hasValues(getState().labs, cbc), hasValues(getState().labs, gases)]).toEqual([true, false]);
  // Clearing an input stores an empty string, which must count as no value again.
  set(cbc, 0, '');
  expect(hasValues(getState().labs, cbc)).toBe(false);
  dispatch(labs.do.RESET_STATE());
  expect(getState().labs.ABG_ACCESS).toBeNull();
});
