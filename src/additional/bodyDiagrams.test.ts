import {expect, test} from 'vitest';
import {BODY_BACK_PARTS, BODY_FRONT_PARTS, BODY_PART_ZOOM_SETS} from './bodyDiagrams';
import {ALL_BODY_LOCATIONS} from './defaultFindings';

test('each region lists the parts of its own enlarged pictures, and a location has one name everywhere', () => {
  const sets = Object.values(BODY_PART_ZOOM_SETS).flatMap(({svgData}) => svgData.map(picture => picture ?? []));
  for (const {id, hasZoom, childrenIds = []} of BODY_FRONT_PARTS) {
    const pictures = BODY_PART_ZOOM_SETS[id as number]?.svgData ?? [];
    const parts = pictures.flatMap(picture => picture ?? []).filter(part => part.id && !part.isDisabled);
    expect([id, pictures.length > 0]).toEqual([id, Boolean(hasZoom)]);
    expect(new Set(childrenIds)).toEqual(new Set([...(hasZoom ? [id] : []), ...parts.map(part => part.id)]));
    for (const part of parts) expect(part.parentId).toBe(id);
  }
  const names = new Map<unknown, Set<string>>();
  for (const {id, name} of [...BODY_FRONT_PARTS, ...BODY_BACK_PARTS, ...sets.flat()])
    if (id) names.set(id, new Set([...(names.get(id) ?? []), name]));
  expect([...names].filter(([, {size}]) => size > 1)).toEqual([[19, new Set(['Abdomen', 'Abdomen (Generalized)'])]]);
  expect(ALL_BODY_LOCATIONS.find(({id}) => id === 19)?.name).toBe('Abdomen (Generalized)');
  const known = [2, 3, 4, 5, 8, ...[14, 15, 16, 17, 18, 19], 21, 24, ...Array.from({length: 57}, (_, n) => 26 + n), 84];
  expect([...names.keys()].toSorted((a, b) => Number(a) - Number(b))).toEqual([...known, ...Array.from({length: 22}, (_, n) => 85 + n)]);
});
