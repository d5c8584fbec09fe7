import {readdirSync, readFileSync} from 'node:fs';
import {expect, test} from 'vitest';
import {pages} from './pages';
import {TabRoutes} from './platform/routes';

/** HOME_TAB leaves the chart. */
const routes = Object.entries(TabRoutes).filter(([name]) => name !== 'HOME_TAB');
/** Opened by its address alone. */
const UNLISTED = ['CARDIAC_ARREST_ROUTE'];

test('every address of the open report has its page', () => {
  const served = new Set(pages.map(({path}) => path));
  expect(routes.filter(([, path]) => !served.has(path))).toEqual([]);
});
test('the crew gets to every page: a menu, a tab or another page leads there', () => {
  const files = readdirSync('src', {recursive: true, encoding: 'utf8'}).filter(
    file => /(?<!\.test)\.tsx?$/.test(file) && file !== 'pages.tsx',
  );
  const sources = files.map(file => readFileSync(`src/${file}`, 'utf8')).join('');
  const led = new Set([...(sources.match(/(?<=\bTabRoutes\.)\w+/g) ?? []), ...UNLISTED]);
  expect(routes.filter(([name]) => !led.has(name))).toEqual([]);
});
