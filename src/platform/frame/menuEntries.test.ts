/*
 * Checks the `shown` and `disabled` rules of the menu's entries against prepared states, without
 * rendering anything. A row of the table gives the state, what differs from an online page with
 * nothing unsaved, the labels offered and those disabled.
 */
import {expect, test} from 'vitest';
import {startStore} from '../../startStore';
import type {State} from '../../state';
import {menuEntries} from './menuEntries';

const closed = startStore().getState();
const open: State = {...closed, home: {...closed.home, pcrId: '10000001', pcr: {status: 'Incomplete'}, upgradeStatus: 'COMPLETE'}};
const opening: State = {...open, home: {...open.home, upgradeStatus: 'IN_PROGRESS'}};
const uploaded: State = {...open, submitChart: {...open.submitChart, success: true, prid: '500001'}};

const TICKET = 'Create Support Ticket';
const ALWAYS = ['Shift Startup', 'Help Guide', TICKET, 'Logout'];
const all = ['Chart Summary', ...ALWAYS];
// "PCR Details" is missing from `all`, as it has no `disabled` rule and stays usable with an
// unsaved signature.
test.for([
  ['no report open', closed, {}, ALWAYS, []],
  ['a report being opened', opening, {}, [...ALWAYS, 'PCR Details'], []],
  ['an open report', open, {}, [...all, 'PCR Details'], []],
  ['an uploaded report', uploaded, {}, [...ALWAYS, 'PCR Details'], []],
  ['a lost connection', open, {online: false}, [...all, 'PCR Details'], ['Help Guide', TICKET]],
  ['an unsaved signature on the page', open, {unsaved: true}, [...all, 'PCR Details'], all.filter(label => label !== TICKET)],
] as const)('with %s the menu offers what can be done', ([, state, now, shown, disabled]) => {
  const offered = menuEntries.filter(entry => entry.shown?.(state) ?? true);
  // Sorted on both sides, so the order of the menu isn't tested.
  const names = (rows: typeof menuEntries) => rows.map(({label}) => label).sort();
  expect(names(offered)).toEqual([...shown].sort());
  expect(names(offered.filter(entry => entry.disabled?.({online: true, unsaved: false, ...now})))).toEqual([...disabled].sort());
});
