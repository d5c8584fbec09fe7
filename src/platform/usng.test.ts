import {expect, test} from 'vitest';
import {toUsng} from './usng';

/** Grid references as maps print them. */
test.each([
  ['Honolulu', 21.309444, -157.916861, '4QFJ12345678'],
  ['Washington Monument', 38.8895, -77.0353, '18SUJ23470648'],
  ['Sydney Opera House', -33.8568, 151.2153, '56HLH34905228'],
  ['Ushuaia', -54.8, -68.3, '19FEV45002723'],
  ['Quito, just south of the equator', -0.1807, -78.4678, '17MQV81868000'],
  ['Bergen, in the wide zone of Norway', 60.3913, 5.3221, '32VKN97350064'],
  ['Longyearbyen, in a wide zone of Svalbard', 78.2232, 15.6267, '33XWG14278335'],
  ['the date line from the west', -16.8, 180, '1KAB80214014'],
  ['the date line from the east', -16.8, -180, '1KAB80214014'],
  ['beyond the pole', 91, 0, ''],
  ['beyond the west', 0, -181, ''],
  ['no number', Number.NaN, 0, ''],
])('%s', (_, latitude, longitude, reference) => expect(toUsng(latitude, longitude, 4)).toBe(reference));
