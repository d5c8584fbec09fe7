import {beforeEach, expect, test, vi} from 'vitest';
import {charting, saved, storedPatient} from '../../test/crew';
import type {Action, Creator} from '../platform/slice';
import type {PicklistOption} from '../reference/picklistOption';
import type {Entry, EntryType} from '../report/entryKinds';
import {procedures} from '.';
import {cardiac} from './cardiac';
import {beginProcedure, leaveProcedure} from './procedure';

const option = (name: string): PicklistOption => ({id: name, name});

/** What a crew enters, and what the timeline says of it. */
const ENTRIES: {readonly [type in EntryType]?: readonly [actions: readonly Action[], description: string]} = {
  Cardiac: [
    [cardiac.do.SET_ACTION(option('12-Lead EKG')), cardiac.do.SET_LEAD_CHANGE([option('V1'), option('V2')])],
    'By Kim, Action: 12-Lead EKG, \n      \n      \n      Lead Change: V1,V2, \n      Success: Yes, Comments: .',
  ],
  Extrication: [[], 'By Kim, Attempts: 1, Success: Yes, Comments: .'],
};

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}));

test.each(procedures.map(row => [row.title, row] as const))(
  '%s: each visit makes one entry, which is opened again under its key and deleted with its item',
  async (_, row) => {
    const {dispatch, getState, pcrId} = await charting();
    const app = {put: dispatch, state: getState};
    const entries = async () => (await storedPatient(pcrId))[row.kind.list] as readonly Entry[];
    const [actions, description] = ENTRIES[row.kind.type as EntryType] ?? [];
    if (!actions) throw new Error('what does the timeline say of it?');

    const by = (row.setters.SET_ASSESSED_BY as unknown as Creator<[PicklistOption]>)(option('Kim'));
    for (const entry of [[by, ...actions], [by]]) {
      beginProcedure(app, row);
      for (const action of entry) dispatch(action);
      leaveProcedure(app, row);
      await saved();
    }
    const [first, second] = await entries();
    expect(await entries()).toHaveLength(2);
    expect(first?.key).not.toBe(second?.key);

    const item = getState().timeline.items.find(({key}) => key === first?.key);
    expect(item).toMatchObject({event: row.kind.event, eventSubHeader: description});
    dispatch({type: item?.rowActionType, payload: item} as Action);
    await saved();
    expect(row.form.record(getState())).toMatchObject({key: first?.key, assessedBy: option('Kim')});
    (dispatch as (action: object) => void)({type: 'timeline/DELETE_TIMELINE_ITEM', payload: item});
    await saved();
    expect(await entries()).toEqual([second]);
    expect(getState().timeline.items.map(({key}) => key)).toEqual([second?.key]);
  },
);
