import {expect, test} from 'vitest';
import {batch, reducerOf, slice} from './slice';

const address = slice(
  'address',
  {city: null as string | null, place: {zipCode: '', name: ''}, key: 1, options: [] as readonly string[]},
  e => ({
    SET_TOWN: e.named('town', 'city', {options: []}),
    ...e.inner('place'),
    SET_BOTH: e.fields('city', 'key'),
    LOAD: e.merge('address'),
    RESTORE: e.replace('address'),
    RESET_STATE: e.reset(({options}) => ({options, key: 2})),
    ADD: e.run((state, {option}: {readonly option: string}) => ({...state, options: [...state.options, option]})),
    'other/CLEAR': e.reset(),
    SAVE: e.event<{readonly id: string}>(),
  }),
);
const reduce = reducerOf({address}, true);
const start = {address: address.initial};

test.each([
  ['a plain setter', address.do.SET_OPTIONS(['a']), {type: 'address/SET_OPTIONS', options: ['a']}, {options: ['a']}],
  ['another payload name', address.do.SET_TOWN('Elm'), {type: 'address/SET_TOWN', town: 'Elm'}, {city: 'Elm', options: []}],
  ['an inner record', address.do.SET_ZIP_CODE('1'), {type: 'address/SET_ZIP_CODE', zipCode: '1'}, {place: {zipCode: '1', name: ''}}],
  ['two fields', address.do.SET_BOTH({city: 'A', key: 7}), {type: 'address/SET_BOTH', city: 'A', key: 7}, {city: 'A', key: 7}],
  ['a record laid over', address.do.LOAD({key: 9}), {type: 'address/LOAD', address: {key: 9}}, {key: 9}],
  ['a reset that keeps and renews', address.do.RESET_STATE(), {type: 'address/RESET_STATE'}, {key: 2}],
  ['a function', address.do.ADD({option: 'x'}), {type: 'address/ADD', option: 'x'}, {options: ['x']}],
  ['a type of another slice', address.do['other/CLEAR'](), {type: 'other/CLEAR'}, {}],
  ['an event', address.do.SAVE({id: '3'}), {type: 'address/SAVE', id: '3'}, {}],
])('%s', (_, action, record, change) => {
  expect(action).toEqual(record);
  expect(reduce(start, action).address).toEqual({...address.initial, ...change});
});

test('a batch is one step, and no record can be changed in place', () => {
  const {address: town} = reduce(start, batch([address.do.SET_CITY('A'), address.do.ADD({option: 'x'})]));
  expect(town).toMatchObject({city: 'A', options: ['x']});
  expect(() => (town.options as string[]).push('y')).toThrow();
  expect(() => Object.assign(address.initial, {city: 'B'})).toThrow();
});
