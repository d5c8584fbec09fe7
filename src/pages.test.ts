import {expect, test} from 'vitest';
import {pages} from './pages';
import {TabRoutes} from './platform/routes';
import {ENTRY_KINDS} from './report/engine/entryKinds';

/** The tab that leaves the chart, and an address that has no page. */
const WITHOUT: readonly string[] = [TabRoutes.HOME_TAB, TabRoutes.PATIENT_INFO_TABLET];
test('every address of the open report leads to a page', () => {
  const served = new Set(pages.map(({path}) => path));
  const led = [...Object.values(TabRoutes), ...ENTRY_KINDS.map(({route}) => route)];
  expect(led.filter(path => !served.has(path) && !WITHOUT.includes(path))).toEqual([]);
});
