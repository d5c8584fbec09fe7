import {expect, test} from 'vitest';
import {tripInformation} from '../../dispatch/tripInformation';
import {vitals} from '../../report/vitals';
import {isSameValue, rowsOf} from './formField';

test('a row has the setter of its field, whatever that is called, and a control that can show the value', () => {
  const {text, single, multi, toggle} = rowsOf(tripInformation);
  expect(text('emd', 'EMD Card')).toMatchObject({control: 'text', testId: 'Emd', set: tripInformation.do.SET_EMD_CARD});
  const {number, times} = rowsOf(vitals);
  expect(number('temperature', 'Temp').set).toBe(vitals.do.SET_TEMPERATURE);
  expect(times('time', 'Assessment', {date: {field: 'date'}}).date.set).toBe(vitals.do.SET_DATE);

  const options = () => [];
  // @ts-expect-error a record as typed text
  text('base', 'Base');
  // @ts-expect-error one of a list for several
  multi('base', 'Base', {options});
  // @ts-expect-error a text as a switch
  toggle('emd', 'EMD Card');
  // @ts-expect-error a list without its options
  single('base', 'Base');
  // @ts-expect-error a number pad's keys on a text
  text('emd', 'EMD Card', {keys: '.'});
  // @ts-expect-error a date in a field that holds a switch
  times('time', 'Assessment', {date: {field: 'pta'}});
});

test.each([
  ['name', {id: 0, name: 'Asp'}, {id: 0, name: 'Aspi'}, false],
  ['name', null, {id: 0, name: ''}, true],
  ['single', {id: 4, name: 'Oral'}, {id: 4, name: 'Oral', nemsisCode: '9927035'}, true],
  ['single', {id: 4, name: 'Oral'}, {id: 5, name: 'Oral'}, false],
] as const)('a %s that goes from %o to %o: the same is %s', (control, before, after, same) => {
  expect(isSameValue({control}, before, after)).toBe(same);
});
