/*
 * Checks that the ids, names and places of the drawn body agree with each other. The first test
 * compares each front region with its enlarged pictures, then gathers the names in all pictures by
 * location id. The second reads the points out of each listed burn path and compares their extent
 * with an expected box.
 */
import {expect, test} from 'vitest';
import {BODY_BACK_PARTS, BODY_FRONT_PARTS, BODY_PART_ZOOM_SETS} from './bodyDiagrams';
import {BURN_SHAPES} from './burnFigure';
import {ALL_BODY_LOCATIONS} from './defaultFindings';

test('each region lists the parts of its own enlarged pictures, and a location has one name everywhere', () => {
  const sets = Object.values(BODY_PART_ZOOM_SETS).flatMap(({svgData}) => svgData.map(picture => picture ?? []));
  for (const {id, hasZoom, childrenIds = []} of BODY_FRONT_PARTS) {
    const pictures = BODY_PART_ZOOM_SETS[id as number]?.svgData ?? [];
    const parts = pictures.flatMap(picture => picture ?? []).filter(part => part.id && !part.isDisabled);
    // The id stands in both arrays so that a failure names the region.
    expect([id, pictures.length > 0]).toEqual([id, Boolean(hasZoom)]);
    expect(new Set(childrenIds)).toEqual(new Set([...(hasZoom ? [id] : []), ...parts.map(part => part.id)]));
    for (const part of parts) expect(part.parentId).toBe(id);
  }
  const names = new Map<unknown, Set<string>>();
  for (const {id, name} of [...BODY_FRONT_PARTS, ...BODY_BACK_PARTS, ...sets.flat()])
    if (id) names.set(id, new Set([...(names.get(id) ?? []), name]));
  // The abdomen is the one location with two names: its enlarged picture calls it generalized.
  expect([...names].filter(([, {size}]) => size > 1)).toEqual([[19, new Set(['Abdomen', 'Abdomen (Generalized)'])]]);
  expect(ALL_BODY_LOCATIONS.find(({id}) => id === 19)?.name).toBe('Abdomen (Generalized)');
  // Array.from counts upward: 57 ids from 26 to 82 here, and 22 from 85 to 106 in the next line. A
  // newly drawn location has to be added, too.
  const known = [2, 3, 4, 5, 8, ...[14, 15, 16, 17, 18, 19], 21, 24, ...Array.from({length: 57}, (_, n) => 26 + n), 84];
  expect([...names.keys()].toSorted((a, b) => Number(a) - Number(b))).toEqual([...known, ...Array.from({length: 22}, (_, n) => 85 + n)]);
});

const LEGS = [171.5, 411.5];
const ARMS = [67.5, 223.5];
test.each([
  ['AdultFLegR', [32.5, 66.5], LEGS],
  ['AdultFLegL', [76.5, 110.5], LEGS],
  ['AdultFHead', [51, 91], [0, 64]],
  ['AdultFChestLung', [34, 106], [58.5, 124]],
  ['AdultFGenitalia', [60, 82], [192, 203]],
  ['AdultFArmR', [0, 36], ARMS],
  ['AdultFArmL', [104.5, 140.5], ARMS],
  ['AdultFPelvis', [40.5, 102], [112.5, 189.5]],
  ['AdultBLegL', [32.5, 70], [177.5, 411.5]],
  ['AdultBLegR', [73, 110.5], [179, 411.5]],
  ['AdultBHead', [51, 91], [0, 57.5]],
  ['AdultBBack', [34, 106], [58.5, 154.5]],
  ['AdultBArmL', [0, 36], ARMS],
  ['AdultBArmR', [104.5, 140.5], ARMS],
  ['AdultBPelvis', [40.5, 102.5], [156, 184]],
])('the burned region %s lies in its place', (key, across, down) => {
  // An unknown key gives an empty path and no points; Math.min then returns Infinity, so the test
  // fails instead of passing on nothing.
  const {path = ''} = BURN_SHAPES[key] ?? {};
  // Each curve and line ends with the point that it leads to.
  const points = [...path.matchAll(/([\d.-]+) ([\d.-]+)(?=[LCZ])/g)].map(([, x, y]) => [Number(x), Number(y)]);
  // Axis 0 is x against `across`, axis 1 is y against `down`.
  for (const [axis, box] of [across, down].entries()) {
    const places = points.map(point => point[axis] as number);
    for (const [n, edge] of [Math.min(...places), Math.max(...places)].entries())
      expect(Math.abs(edge - (box[n] as number)), `${n ? 'end' : 'start'} ${edge}`).toBeLessThanOrEqual(2);
  }
});
