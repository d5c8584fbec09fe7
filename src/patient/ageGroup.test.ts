/*
 * Checks ageGroupFor row by row, with the date of birth, the age and its unit as input.
 */
import {expect, test} from 'vitest';
import {formatFullDate} from '../platform/dateTime';
import {AgeGroup, ageGroupFor} from './ageGroup';

/**
 * The first of the current month has been reached on whatever day the test runs, so born(18) is
 * exactly 18 years old and never a few days short.
 */
const born = (years: number) => {
  const today = new Date();
  return formatFullDate(new Date(today.getFullYear() - years, today.getMonth(), 1));
};
const {ADULT, ADOLESCENT, CHILD, INFANT} = AgeGroup;
// 30 months are two and a half years, hence CHILD, while 400 days are short of two, hence INFANT.
test.each([
  ['30 months', '', '30', 'm', CHILD],
  ['400 days', '', '400', 'd', INFANT],
  ['20 hours', '', '20', 'h', INFANT],
  ['less than a year', '', 0, 'y', INFANT],
  ['12 years', '', '12', 'y', ADOLESCENT],
  ['an unknown age', '', '', 'y', ADULT],
  ['an age without its unit', '', '4', null, CHILD],
  ['a date of birth before a documented age', born(2), '40', 'y', CHILD],
  ['an adult by the date of birth', born(18), null, null, ADULT],
  ['an unreadable date of birth', '13/45/2000', null, null, ADULT],
  ['an age beside half a date of birth', '03/07', '4', 'y', CHILD],
])('%s', (_, birth, age, unit, group) => expect(ageGroupFor(birth, age, unit ? {id: unit, name: ''} : null)).toBe(group));
