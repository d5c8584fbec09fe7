/*
 * Drives the home slice through the signed-in test store and reads back what the list shows. The
 * first test presses status filters over a fixed set of reports, the second changes the service,
 * and the third follows `listRead` through two readings. Where a reading has to end first, the
 * test awaits `saved()`.
 */
import {expect, test} from 'vitest';
import {saved, signedIn} from '../../../test/crew';
import {user} from '../../platform/user';
import {home, type PcrStatus} from './home';

const report = (pcrId: string, status: PcrStatus) => ({pcrId, status, createdBy: '1001', createDateTime: ''});
const REPORTS = [report('1', 'Incomplete'), report('2', 'Complete'), report('3', 'Needs Review'), report('4', 'Incomplete')];

test('the status buttons narrow the list, and a fresh list stays narrowed', () => {
  const {dispatch, getState} = signedIn();
  const press = (...actions: Parameters<typeof dispatch>[0][]) => {
    for (const action of actions) dispatch(action);
    const {filteredPCRDocs, filter} = getState().home;
    return [filteredPCRDocs.map(({pcrId}) => pcrId).join(''), filter.showClearFiltersButton];
  };
  // SET_PCR_LIST puts the whole list into `filteredPCRDocs`, so APPLY_FILTERS has to follow it for
  // the filters in force to count again.
  expect(press(home.do.SET_PCR_LIST({docs: REPORTS}), home.do.APPLY_FILTERS())).toEqual(['1234', false]);
  expect(press(home.do.FILTER_INCOMPLETE())).toEqual(['14', true]);
  expect(press(home.do.FILTER_COMPLETE())).toEqual(['124', true]);
  // Both filters are still on: of the new reports 2, 3 and 4, the one that needs review drops out.
  expect(press(home.do.SET_PCR_LIST({docs: REPORTS.slice(1)}), home.do.APPLY_FILTERS())).toEqual(['24', true]);
  expect(press(home.do.FILTER_INCOMPLETE())).toEqual(['2', true]);
  // A second press turns a filter off. With none left on, the full list returns and the clear
  // button goes.
  expect(press(home.do.FILTER_COMPLETE())).toEqual(['234', false]);
  expect(press(home.do.FILTER_NEEDS_REVIEW(), home.do.CLEAR_FILTERS())).toEqual(['234', false]);
});

test('the next user never sees the patients of the one before', async () => {
  const {dispatch, getState} = signedIn();
  await saved();
  dispatch(home.do.SET_PCR_LIST({docs: REPORTS}));
  dispatch(user.do.SET_SERVICE({serviceId: '17', serviceName: 'Demo County EMS'}));
  expect(getState().home.filteredPCRDocs).toEqual([]);
});

test('an empty list says that there are no charts only when it has been read', async () => {
  const {dispatch, getState} = signedIn();
  const states = [getState().home.listRead];
  await saved();
  states.push(getState().home.listRead);
  // The reducer sets `listRead` back at once, so the push right after it sees false before the new
  // reading has ended.
  dispatch(home.do.GET_ALL_PCR_DOCS());
  states.push(getState().home.listRead);
  await saved();
  expect([...states, getState().home.listRead]).toEqual([false, true, false, true]);
});
