/*
 * Builds one slice that uses each kind of departure, then checks the action that a creator makes
 * and the state that the reducer returns for it. The later tests look at the table of setters, and
 * at batches and frozen records. All share one slice and one starting state, which works because
 * reducing never changes a record in place.
 */
import {expect, test} from 'vitest';
import {batch, reducerOf, slice} from './slice';

/**
 * What has no departure follows the rule: `options` gets SET_OPTIONS, and `zipCode` inside `place`
 * gets SET_ZIP_CODE. SET_TOWN sets `city` and so displaces SET_CITY, while SET_BOTH claims no
 * field and leaves the setters of `city` and `key` as they are.
 */
const address = slice(
  'address',
  {
    city: null as string | null,
    phoneNumber: '',
    place: {zipCode: '', name: '', grid: {north: ''}},
    key: 1,
    options: [] as readonly string[],
  },
  e => ({
    SET_TOWN: e.named('town', 'city', {options: []}),
    ...e.joined('phoneNumber'),
    ...e.inner('place', p => ({SET_LOCATION: p.set('name'), ...p.inner('grid')})),
    SET_KEY: e.setWith('key', 'city'),
    SET_BOTH: e.fields('city', 'key'),
    LOAD: e.merge('address'),
    RESTORE: e.replace('address'),
    RESET_STATE: e.reset(({options}) => ({options, key: 2})),
    ADD: e.run((state, {option}: {readonly option: string}) => ({...state, options: [...state.options, option]})),
    'other/CLEAR': e.reset(),
    SAVE: e.event<{readonly id: string}>(),
  }),
);
/**
 * With `true` the records are frozen, `address.initial` among them, since the reducer takes that
 * same object as its initial state.
 */
const reduce = reducerOf({address}, true);
const start = {address: address.initial};
const {place} = address.initial;

// A row holds its title, the action made, the action expected, and what differs from the initial
// record afterwards; an empty change means that the state stays equal to it.
test.each([
  ['a plain setter', address.do.SET_OPTIONS(['a']), {type: 'address/SET_OPTIONS', options: ['a']}, {options: ['a']}],
  ['another payload name', address.do.SET_TOWN('Elm'), {type: 'address/SET_TOWN', town: 'Elm'}, {city: 'Elm', options: []}],
  ['an inner record', address.do.SET_ZIP_CODE('1'), {type: 'address/SET_ZIP_CODE', zipCode: '1'}, {place: {...place, zipCode: '1'}}],
  ['a record in it', address.do.SET_NORTH('5'), {type: 'address/SET_NORTH', north: '5'}, {place: {...place, grid: {north: '5'}}}],
  ['a name without underscores', address.do.SET_PHONENUMBER('7'), {type: 'address/SET_PHONENUMBER', phoneNumber: '7'}, {phoneNumber: '7'}],
  ['a field with another', address.do.SET_KEY(3, {city: 'B'}), {type: 'address/SET_KEY', key: 3, city: 'B'}, {key: 3, city: 'B'}],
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

test('each field has one setter', () => {
  // @ts-expect-error -- the compiler doesn't offer another
  expect([address.do.SET_CITY, address.do.SET_NAME, address.do.SET_PHONE_NUMBER, address.do.SET_PLACE]).toEqual(Array(4).fill(undefined));
  // The setter of `city` has the type address/SET_TOWN and gives "city TOWN"; a field inside a
  // record shows its whole path.
  const names = Object.entries(address.setters).map(([field, {type}]) => `${field} ${type.replace('address/SET_', '')}`);
  expect(names.sort()).toEqual([
    ...['city TOWN', 'key KEY', 'options OPTIONS', 'phoneNumber PHONENUMBER'],
    ...['place.grid.north NORTH', 'place.name LOCATION', 'place.zipCode ZIP_CODE'],
  ]);
});

test('a batch is one step, and no record can be changed in place', () => {
  // The order counts: SET_TOWN empties `options`, then ADD appends 'x'. The other way round the
  // list would end up empty.
  const {address: town} = reduce(start, batch([address.do.SET_TOWN('A'), address.do.ADD({option: 'x'})]));
  expect(town).toMatchObject({city: 'A', options: ['x']});
  expect(() => (town.options as string[]).push('y')).toThrow();
  expect(() => Object.assign(address.initial, {city: 'B'})).toThrow();
});
