/*
 * Checks what a map is asked for, one row per kind of place: title, place, expected text.
 */
import {expect, test} from 'vitest';
import {directionsTo} from './directions';

/**
 * The ampersand is expected back as it is, so the result isn't URL-encoded.
 */
const address = '12 Alder & Oak';
const city = {name: 'Adrian', nemsisCode: ''};
const state = {name: 'Michigan'};
// The third row has a latitude but no longitude, so the address is used.
test.each([
  ['a position, whatever the address', {address, zip: '49221', latitude: '41.9', longitude: '-84.0'}, '41.9,-84.0'],
  ['all of an address', {address, city, state, zip: '49221', country: {name: 'USA'}}, `${address},Adrian,Michigan 49221,USA`],
  ['a street and its ZIP code', {address, zip: '49221', latitude: '41.9', longitude: ''}, `${address} 49221`],
  ['a street in a city without its state', {address, city}, undefined],
  ['no street', {address: '', city, state, zip: '49221'}, undefined],
])('the way to %s', (_, place, way) => expect(directionsTo(place)).toBe(way));
