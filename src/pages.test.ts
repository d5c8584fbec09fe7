/*
 * Holds the page table against the route names and the source text, so that no address lacks a
 * page, no page lacks a way to it, and no page file is left unopened.
 */
import {readdirSync, readFileSync} from 'node:fs';
import {basename} from 'node:path';
import {expect, test} from 'vitest';
import {pages} from './pages';
import {TabRoutes} from './platform/routes';

/** HOME_TAB leaves the chart. */
const routes = Object.entries(TabRoutes).filter(([name]) => name !== 'HOME_TAB');
/** Opened by its address alone. */
const UNLISTED = ['CARDIAC_ARREST_ROUTE'];

test('every address of the open report has its page', () => {
  const served = new Set(pages.map(({path}) => path));
  // Compares whole paths, so a row that would serve an address only as its continuation doesn't
  // count.
  expect(routes.filter(([, path]) => !served.has(path))).toEqual([]);
});

const files = readdirSync('src', {recursive: true, encoding: 'utf8'}).filter(file => /(?<!\.test)\.tsx?$/.test(file));
const sources = new Map(files.map(file => [file, readFileSync(`src/${file}`, 'utf8')]));
test('the crew gets to every page: a menu, a tab or another page leads there', () => {
  // The table itself names the routes, so its text would make each of them look reachable.
  const others = [...sources].flatMap(([file, source]) => (file === 'pages.tsx' ? [] : source)).join('');
  const led = new Set([...(others.match(/(?<=\bTabRoutes\.)\w+/g) ?? []), ...UNLISTED]);
  expect(routes.filter(([name]) => !led.has(name))).toEqual([]);
});
test('every page is opened by a line of pages.tsx, or by a page that holds it', () => {
  const all = [...sources.values()].join('');
  const pageFiles = files.filter(file => file.endsWith('Page.tsx') && sources.get(file)?.includes('export default'));
  // Looks for the end of an import path, such as `/AllergiesPage'`, in all sources: the path must
  // end in the file's name and a single quote.
  expect(pageFiles.filter(file => !all.includes(`/${basename(file, '.tsx')}'`))).toEqual([]);
});
