/*
 * Checks that `movedItem` adds seconds to a time of hours and minutes and keeps those already
 * given.
 */
import {expect, test} from 'vitest';
import {movedItem} from './reorder';

test.each([
  ['14:45', '14:45:00'],
  ['14:45:10', '14:45:10'],
])('an event moved to %s stands at %s', (time, stored) => {
  const item = {key: '1', itemType: 'Vitals', event: 'Vitals', labelHeader: '', subHeader: '', date: '', rowActionType: ''} as const;
  expect(movedItem(item, {time, date: '06/14/26'})).toMatchObject({labelHeader: stored, subHeader: '06/14/26'});
});
