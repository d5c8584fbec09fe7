/*
 * Checks the timeline from its pure helpers up to what a stored report holds after an action. The
 * sort order and the drag gap are computed directly from small items, while deleting, moving and
 * opening run in an application with an open chart. Those tests start from `documented`, which
 * writes the same three events and their entries into the store, then dispatch an action, wait for
 * the saves and compare what was stored or what the slices show. The events are shared constants,
 * so a changed time or key shifts the expected orders in many tests.
 */
import {expect, test} from 'vitest';
import {charting, SERVICE, saved, signedIn, stored} from '../../../test/crew';
import {tripInformation} from '../../dispatch/tripInformation';
import {PcrStore} from '../../platform/pcrStore';
import {configurations} from '../../reference/configurations';
import {gapOf, isMovable, momentAfter, moveTo} from '../reorder';
import {vitals} from '../vitals';
import {home} from './home';
import {instantText} from './instant';
import {patientOf} from './patient';
import {sortTimelineItems, type TimelineItem, timeline} from './timeline';

const DAY = '06/14/26';
/**
 * An empty time empties the date as well, which makes an undated item. The sort counts a date that
 * doesn't parse as 0, so such an item comes first.
 */
const item = (key: string, time: string, more?: Partial<TimelineItem>): TimelineItem => ({
  key,
  itemType: 'Procedures',
  event: 'Cardiac',
  labelHeader: time,
  subHeader: time && DAY,
  labelHeaderFlag: '',
  date: instantText(time && DAY, time),
  grid: true,
  rowActionType: 'timeline/SET_CARDIAC_PROCEDURE_ITEM',
  ...more,
});
const vitalsItem = (key: string, time: string, more?: Partial<TimelineItem>) =>
  item(key, time, {itemType: 'Vitals', event: 'Vitals', rowActionType: 'timeline/SET_VITAL_ITEM', ...more});
/** Vitals and a shock as the monitor sent them, and a shock entered by hand. */
const fromMonitor = vitalsItem('V', '10:20:00', {isEkgImport: 1, clientEventId: 'C', vsAction: 'Cardiac'});
/**
 * Its key equals the `clientEventId` of the vitals, which is the link between the two. Its time
 * lies after that of `byHand`, so the order shows whether it follows the vitals or its own time.
 */
const itsShock = item('C', '11:00:00', {isEkgImport: 1});
const byHand = item('H', '10:30:00');

/**
 * Keys are mostly single letters, so an order reads as one word: 'VCH' is vitals, shock, entry by
 * hand. An empty list gives an empty text.
 */
const keys = (items: readonly {readonly key: string}[] | undefined) => items?.map(({key}) => key).join('');

// By time alone the first case would be V 10:20, H 10:30, C 11:00; the link pulls C up behind V.
// In the last, '2' and 'H' share 10:30:00 and keep the order in which they were given.
test.each([
  ['what came with vitals follows them, whatever its own time', [itsShock, byHand, fromMonitor], 'VCH'],
  ['without its vitals it stands at its own time', [itsShock, byHand], 'HC'],
  ['undated events come first, equal ones stay as they were', [item('2', '10:30:00'), byHand, item('1', '')], '12H'],
])('%s', (_, items, order) => expect(keys(sortTimelineItems(items))).toBe(order));

/** A chart with these events and their entries. */
async function documented(items = [fromMonitor, byHand, itsShock]) {
  const app = await charting();
  const entry = ({key, labelHeader: time, subHeader: date, isEkgImport}: TimelineItem) => ({key, time, date, pta: false, isEkgImport});
  // The procedures are stored as C, H, not by time, which is why later expectations read 'CH' for
  // them. The vitals row repeats the link fields because `entry` copies only what all entries
  // share.
  await new PcrStore(SERVICE).changePCR(app.pcrId, report => ({
    ...report,
    patient: {
      timelineItems: items,
      patientVitals: [{...entry(fromMonitor), clientEventId: 'C', vsAction: 'Cardiac'}],
      cardiacStateList: [entry(itsShock), entry(byHand)],
    },
  }));
  // Reading before the saves are through would give the report as it was before the action.
  const patient = async () => {
    await saved();
    const report = await stored(app.pcrId);
    return patientOf(report ?? expect.fail('no report'));
  };
  // Three words, in this order: the timeline, the vitals, the procedures.
  const left = async () => {
    const {timelineItems, patientVitals, cardiacStateList} = await patient();
    return [timelineItems, patientVitals, cardiacStateList as TimelineItem[]].map(keys);
  };
  return {...app, patient, left};
}

// Where nothing is deleted the timeline reads 'VHC', not 'VCH': the report holds its items by
// time, and only the screen puts the shock behind its vitals.
test.each([
  ['an entry made by hand', [byHand], ['VC', 'V', 'C']],
  ['two at once', [byHand, fromMonitor], ['', '', '']],
  ['vitals with the shock of the same event', [fromMonitor], ['H', '', 'H']],
  ['vitals linked to what nobody knows', [{...fromMonitor, vsAction: 'Leeches'}], ['HC', '', 'CH']],
  ['an event whose entry is gone', [{...fromMonitor, key: 'X'}], ['VHC', 'V', 'CH']],
  ['a note that stands for no entry', [{...byHand, rowActionType: 'timeline/NOT_IMPLEMENTED'}], ['VHC', 'V', 'CH']],
] as const)('deleting %s', async (_, deleted, expected) => {
  const {dispatch, left} = await documented();
  // No wait between the deletions, so the second must build on the first and not bring back what
  // that removed.
  for (const payload of deleted) dispatch(timeline.do.DELETE_TIMELINE_ITEM({payload, linkedToo: true}));
  expect(await left()).toEqual(expected);
});

test('vitals whose shock is deleted go on as plain ones under a new key', async () => {
  const {dispatch, getState, patient} = await documented();
  // Without `linkedToo` the vitals must survive the deletion of their shock.
  dispatch(timeline.do.DELETE_TIMELINE_ITEM({payload: itsShock}));
  const {patientVitals: [row] = [], timelineItems = []} = await patient();
  expect(row).toMatchObject({isEkgImport: -1, clientEventId: null, vsAction: null});
  expect(row?.key).not.toBe('V');
  expect(keys(timelineItems)).toBe(`${row?.key}H`);
  // The row keeps the link as null, but the item must lose the property altogether.
  expect(timelineItems[0]).not.toHaveProperty('clientEventId');
  expect(getState().timeline.filteredItems).toEqual(timelineItems);
});

test('vitals take their shock along, and both count as moved', async () => {
  const {dispatch, getState, patient} = await documented();
  const moved = {...fromMonitor, labelHeader: '10:40:00', date: instantText(DAY, '10:40:00')};
  dispatch(timeline.do.SET_EDITED_ITEM({payload: moved}));
  dispatch(timeline.do.SET_EDITED_ITEM({payload: {...byHand, labelHeader: '10:50:00', date: instantText(DAY, '10:50:00')}}));
  const {cardiacStateList, timelineItems} = await patient();
  // The shock was never moved itself: it gets 10:40:00 from its vitals, and its key joins
  // `editedKeys` right after theirs.
  expect(cardiacStateList).toMatchObject([{time: '10:40:00'}, {time: '10:50:00'}]);
  expect(timelineItems?.map(({labelHeader}) => labelHeader)).toEqual(['10:40:00', '10:40:00', '10:50:00']);
  expect(getState().timeline.editedKeys).toEqual(['V', 'C', 'H']);
});

test('an entry that arrives after its page was left changes nothing', async () => {
  const {dispatch, getState} = await documented();
  dispatch(timeline.do.SET_VITAL_ITEM({payload: fromMonitor}));
  expect(getState().timeline.procedureLoader).toBe(true);
  // Turning the loader off before the entry has arrived stands for leaving the page; the entry
  // must then not fill the vitals slice.
  dispatch(timeline.do.SET_PROCEDURE_LOADER(false));
  await saved();
  expect(getState().vitals.key).not.toBe('V');
  // The stored row says 10:20:00, so the expected 10:25:00 can only come from the tapped item.
  dispatch(timeline.do.SET_VITAL_ITEM({payload: {...fromMonitor, labelHeader: '10:25:00'}}));
  await saved();
  expect(getState().vitals).toMatchObject({key: 'V', time: '10:25:00', date: DAY});
  expect(getState().timeline.procedureLoader).toBe(false);
});

test('chosen kinds stay chosen while the list grows', () => {
  const {dispatch, getState} = signedIn();
  const shown = () => keys(getState().timeline.filteredItems);
  dispatch(timeline.do.SET_ACTIVITY_LOG({items: [byHand, vitalsItem('A', '10:00:00')]}));
  dispatch(timeline.do['timeline/FILTER_VITALS']());
  expect(shown()).toBe('A');
  // A new log builds the chips anew, and the choice has to be carried over by kind. B is from
  // 09:00:00 and so comes before A.
  dispatch(timeline.do.SET_ACTIVITY_LOG({items: [byHand, vitalsItem('A', '10:00:00'), vitalsItem('B', '09:00:00')]}));
  expect(shown()).toBe('BA');
  // A second chosen kind adds to the first instead of replacing it.
  dispatch(timeline.do['timeline/FILTER_PROCEDURES']());
  expect(shown()).toBe('BAH');
  dispatch(timeline.do.CLEAR_FILTERS());
  // With both kinds chosen everything was shown already, so the list stays 'BAH' and only the
  // button tells that the filters are gone.
  expect([shown(), getState().timeline.showClearFiltersButton]).toEqual(['BAH', false]);
});

test('what needs advanced staffing is offered to such crews alone, at the end of the list', () => {
  const {dispatch, getState} = signedIn();
  const names = () => getState().timeline.actionsList.map(({name}) => name);
  const advanced = ['Drain', 'Titrate', 'Labs', 'Ventilator'];
  const offered = () => names().filter(name => advanced.includes(name)).length;
  const {datapointsConfig} = getState().configurations;
  dispatch(configurations.do.SET_DATA_POINTS_CONFIG({...datapointsConfig, DP_HIDE_FIELDS_BY_STAFF: 1}));
  dispatch(tripInformation.do.SET_STAFFING_LEVEL({id: 1, name: 'BLS', isAls: 0}));
  expect(offered()).toBe(0);
  dispatch(tripInformation.do.SET_STAFFING_LEVEL({id: 2, name: 'ALS', isAls: 1}));
  // They stand at the end in just this order because the step before took them out and they are
  // appended again one by one.
  expect(names().slice(-advanced.length)).toEqual(advanced);
  // Another value hides fields alone.
  dispatch(configurations.do.SET_DATA_POINTS_CONFIG({...datapointsConfig, DP_HIDE_FIELDS_BY_STAFF: 2}));
  dispatch(tripInformation.do.SET_STAFFING_LEVEL({id: 1, name: 'BLS', isAls: 0}));
  expect(offered()).toBe(advanced.length);
});

test.each([
  ['between two others', 1, ['10:25:00', 10]],
  ['to the top', 0, undefined],
  ['beside an undated one', 2, undefined],
] as const)('an event dragged %s', (_, place, proposal) => {
  // At place 1 the neighbours are 10:20:00 and 10:30:59: the gap counts 10 whole minutes, and half
  // of it proposes 10:25:00. At the top, or beside the undated C, one side has no time to measure
  // from, so there is no gap.
  const items = [vitalsItem('A', '10:20:00'), vitalsItem('B', '10:30:59'), item('C', ''), byHand];
  const gap = gapOf(moveTo(items, byHand, place));
  expect(gap && [momentAfter(gap.start, Math.floor(gap.minutes / 2)).time, gap.minutes]).toEqual(proposal);
});

test('call times and what the monitor sent with its vitals stay where they are', () => {
  // The vitals themselves can be moved, but the shock linked to them can't. The last item has a
  // text where others have their time, and no grid.
  const events = [byHand, fromMonitor, itsShock, item('T', '10:00:00', {itemType: 'Times'}), item('N', 'Defib 200 J', {grid: false})];
  expect(events.map(isMovable)).toEqual([true, true, false, false, false]);
});

test('late vitals of a closed chart never stand on the timeline of the next', async () => {
  const {dispatch, getState} = await charting();
  dispatch(vitals.do.SET_HEART_RATE('80'));
  dispatch(vitals.do.VITALS_ACTION_SAVE());
  await saved();
  const [payload = expect.fail('no item')] = getState().timeline.items;
  // From here to the new log nothing is awaited, so the deletion's work can end only after the
  // chart was closed and the next list is in place. That list must still hold H alone.
  dispatch(timeline.do.DELETE_TIMELINE_ITEM({payload}));
  dispatch(home.do.RESET_PCR());
  dispatch(timeline.do.SET_ACTIVITY_LOG({items: [byHand]}));
  await saved();
  expect(keys(getState().timeline.items)).toBe('H');
});
