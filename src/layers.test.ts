/*
 * Builds a graph of which source file loads which, by reading the import lines as text, and holds
 * it against three rules: no logic loads a screen, no layer loads a higher one, and no file comes
 * back to itself. Paths are relative to `src`, and the tests must run from the folder above it. An
 * `import()` within a line isn't matched, so pages loaded that way make no edge.
 */
import {readdirSync, readFileSync, statSync} from 'node:fs';
import {dirname, join, normalize} from 'node:path';
import {expect, test} from 'vitest';

/** From the ground up: each knows those before it. The sections know each other, the tables beside this file know all. */
const LAYERS = [
  ['resources'],
  ['platform'],
  ['reference'],
  ['fieldrules'],
  ['controls'],
  ['report/engine'],
  ['platform/frame'],
  ['report', 'procedures', 'patient', 'dispatch', 'assessment', 'additional', 'signing', 'devices'],
  [''],
];

const files = readdirSync('src', {recursive: true, encoding: 'utf8'}).filter(file => /\.tsx?$/.test(file) && !file.includes('.test.'));
/**
 * A missing path gives undefined instead of throwing, and a folder counts as no file, so that
 * `fileOf` goes on to its `index.ts`.
 */
const isFile = (path: string) => statSync(join('src', path), {throwIfNoEntry: false})?.isFile() ?? false;
const fileOf = (path: string) => [path, `${path}.ts`, `${path}.tsx`, `${path}/index.ts`].find(isFile);
/** What a file needs when it is loaded: neither types nor pages fetched later. */
const importsOf = (file: string) =>
  [...readFileSync(join('src', file), 'utf8').matchAll(/^(?:import|export) (?!type )(?:([^;']*?) from )?'(\.[^'?]*)'/gm)].flatMap(
    ([, names = '', path = '']) => {
      // Undefined for a default, namespace or bare import, which therefore counts as needed. The
      // filter drops the empty piece after a trailing comma.
      const inner = /^\{(.*)\}$/s
        .exec(names)?.[1]
        ?.split(',')
        .filter(name => name.trim());
      // One plain name among types is enough to keep the import: `{type Action, isBatch, slice}`
      // loads its file.
      if (inner?.every(name => name.trim().startsWith('type '))) return [];
      return fileOf(normalize(join(dirname(file), path))) ?? [];
    },
  );
const imports = new Map(files.map(file => [file, importsOf(file)]));
/**
 * The longest folder that fits decides. `report/engine/a.ts` fits '' (layer 8), `report` (7) and
 * `report/engine` (5), and so belongs to layer 5; a file directly in `src` fits only ''.
 */
const layerOf = (file: string) => {
  const fits = (folder: string) => folder === '' || file.startsWith(`${folder}/`);
  const inner = LAYERS.flatMap((folders, layer) => folders.filter(fits).map(folder => ({layer, length: folder.length})));
  return inner.toSorted((a, b) => b.length - a.length)[0]?.layer ?? 0;
};
const edges = [...imports].flatMap(([file, needed]) => needed.map(other => [file, other] as const));

test('logic has no screens in it', () => {
  expect(edges.filter(([file, other]) => file.endsWith('.ts') && other.endsWith('.tsx'))).toEqual([]);
});
test('each layer stands on those below it', () => {
  // Only a strictly higher layer is an offence, so files of one layer may load each other.
  expect(edges.filter(([file, other]) => layerOf(other) > layerOf(file))).toEqual([]);
});
test('no file needs itself', () => {
  const done = new Set<string>();
  const circles: string[] = [];
  // Walks depth first; `way` holds the files from the start down to this one. Meeting one of them
  // again is a circle, cut to its own part: with the way x, a, b, reaching a gives "a > b > a".
  const visit = (file: string, way: readonly string[]) => {
    if (way.includes(file)) circles.push([...way.slice(way.indexOf(file)), file].join(' > '));
    if (done.has(file) || way.includes(file)) return;
    for (const other of imports.get(file) ?? []) visit(other, [...way, file]);
    // Marked only after everything below it has been walked, so a later start needn't go through
    // it again.
    done.add(file);
  };
  for (const file of files) visit(file, []);
  expect(circles).toEqual([]);
});
