/*
 * Runs a series of presses through toggleOption and checks which values remain, and in which
 * segment.
 */
import {expect, test} from 'vitest';
import {type Segment, type SegmentValue, toggleOption} from './segments';

const primary: Segment = {id: 1, name: 'Primary', type: 'single'};
const other: Segment = {id: 2, name: 'Other', type: 'multi'};
const cardiac = {id: 10, name: 'Cardiovascular'};
const skin = {id: 11, name: 'Skin'};
const lungs = {id: 12, name: 'Pulmonary'};

test('a single segment keeps its last value, a multi segment collects and drops', () => {
  const presses: [Segment, typeof skin][] = [
    [primary, cardiac],
    [other, skin],
    [other, lungs],
    [primary, {id: 13, name: 'Renal'}],
    [other, skin],
  ];
  // Each press gets the values left by the one before. Renal replaces Cardiovascular in the single
  // segment, and the second press on Skin removes it, leaving Pulmonary.
  const values = presses.reduce<readonly SegmentValue[]>((held, [segment, option]) => toggleOption(held, segment, option), []);
  expect(values.map(({name, segmentId}) => [name, segmentId])).toEqual([
    ['Renal', 1],
    ['Pulmonary', 2],
  ]);
});
