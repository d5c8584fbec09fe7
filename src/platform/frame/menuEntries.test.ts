import {expect, test} from 'vitest';
import {text} from '../../resources/text';
import {startStore} from '../../startStore';
import type {State} from '../../state';
import {menuEntries} from './menuEntries';

const closed = startStore().getState();
const open: State = {...closed, home: {...closed.home, pcrId: '10000001', pcr: {status: 'Incomplete'}, upgradeStatus: 'COMPLETE'}};
const opening: State = {...open, home: {...open.home, upgradeStatus: 'IN_PROGRESS'}};
const uploaded: State = {...open, submitChart: {...open.submitChart, success: true, prid: '500001'}};
const drawn = {...open, signatures: {hasUnsavedStandardSignature: true}};
const drawnOnForm = {...open, customFormSignature: {customSignatureClientData: {hasUnsavedCustomSignature: true}}};

const ALWAYS = ['Shift Startup', 'Help Guide', 'Logout'];
test.for([
  ['no report open', closed, true, ALWAYS, []],
  ['a report being opened', opening, true, [...ALWAYS, 'PCR Details'], []],
  ['an open report', open, true, [...ALWAYS, 'PCR Details', 'Chart Summary'], []],
  ['an uploaded report', uploaded, true, [...ALWAYS, 'PCR Details'], []],
  ['a lost connection', open, false, [...ALWAYS, 'PCR Details', 'Chart Summary'], ['Help Guide']],
  ['an unsaved signature', drawn, true, [...ALWAYS, 'PCR Details', 'Chart Summary'], [...ALWAYS, 'Chart Summary']],
  ['one on a form of the service', drawnOnForm, true, [...ALWAYS, 'PCR Details', 'Chart Summary'], [...ALWAYS, 'Chart Summary']],
] as const)('with %s the menu offers what can be done', ([, state, online, shown, disabled]) => {
  const offered = menuEntries.filter(entry => entry.shown?.(state) ?? true);
  const names = (rows: typeof menuEntries) => rows.map(({label}) => text(label)).sort();
  expect(names(offered)).toEqual([...shown].sort());
  expect(names(offered.filter(entry => entry.disabled?.(state, online)))).toEqual([...disabled].sort());
});
