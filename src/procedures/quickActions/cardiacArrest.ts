/*
 * Keeps how often and when the buttons of the cardiac arrest page were pressed, and builds those
 * buttons for display. One table drives this: the state's fields, the actions and the button
 * properties derive from its rows. A press raises a count and, for a timed row, notes the steady
 * clock's reading, from which the face counts. The defibrillation button alone also reaches the
 * report, through a watcher that adds a timeline item.
 */
import {randomKey} from '../../platform/randomKey';
import {slice} from '../../platform/slice';
import {clockAt, steadyNow} from '../../platform/steadyClock';
import {type Job, type Watcher, watcher} from '../../platform/store';
import {patientOf, withPatient} from '../../report/engine/patient';
import {changeReport} from '../../report/engine/saves';
import {showTimeline} from '../../report/engine/showTimeline';
import {byTime, type TimelineItem} from '../../report/engine/timeline';
import type {QuickActionProps} from './face';
import {lostPress} from './presses';

interface Row extends Pick<QuickActionProps, 'label' | 'color' | 'startTime'> {
  readonly name: string;
  readonly type: string;
  /** Only counted. */
  readonly untimed?: true;
}
/**
 * The name is the stem of the state fields: epi gives epiButtonClickCount and epiButtonSavedTime,
 * while the untimed bvm gives bvmButtonClickCount alone. The literal types kept by `as const` are
 * what the field and action types below are computed from.
 */
const ROWS = [
  {label: 'End CPR', name: 'endCpr', type: 'UPDATE_END_CPR', color: 'nelv-red', startTime: {hours: 0, minutes: 1, seconds: 45}},
  {label: 'Airway', name: 'airway', type: 'UPDATE_AIRWAY'},
  {label: 'Defib 200 J', name: 'defib', type: 'UPDATE_DEFIB', color: 'nelv-green'},
  {label: 'Amiodarone 300mg', name: 'amiodarone', type: 'UPDATE_AMIODARONE'},
  {label: 'EPI 1:10,000', name: 'epi', type: 'UPDATE_EPI'},
  {label: 'Atropine', name: 'atropine', type: 'UPDATE_ATROPINE'},
  {label: 'Intubation Oral', name: 'intubation', type: 'UPDATE_INTUBATION', untimed: true},
  {label: 'Initiate IV Peripheral', name: 'iv', type: 'UPDATE_INITIATE_IV', untimed: true},
  {label: 'BVM', name: 'bvm', type: 'UPDATE_BVM', untimed: true},
] as const satisfies readonly Row[];

type Rows = (typeof ROWS)[number];
type Counts = Readonly<
  Record<`${Rows['name']}ButtonClickCount`, number> & Record<`${Exclude<Rows, {untimed: true}>['name']}ButtonSavedTime`, number>
>;
const countOf = ({name}: Rows) => `${name}ButtonClickCount` as const;
const timeOf = (row: Rows) => ('untimed' in row ? undefined : (`${row.name}ButtonSavedTime` as const));
/**
 * An untimed row adds an empty list here and so gets no time field. A time of 0 does no harm
 * before the first press, because the face shows zero while the count is 0.
 */
const initial = Object.fromEntries([...ROWS.map(countOf), ...ROWS.flatMap(row => timeOf(row) ?? [])].map(field => [field, 0])) as Counts;

/** Counts and times stay until the application is started anew, whichever report is open. */
export const cardiacArrest = slice('cardiacArrest', initial, e => {
  const pressed = (row: Rows) => {
    const [count, time] = [countOf(row), timeOf(row)];
    // Each press overwrites the time, so a running timer starts over: End CPR shows 01:45 again
    // and runs down to 00:00, where it stays.
    return e.run(state => ({...state, [count]: state[count] + 1, ...(time && {[time]: steadyNow()})}));
  };
  return Object.fromEntries(ROWS.map(row => [row.type, pressed(row)])) as Record<Rows['type'], ReturnType<typeof pressed>>;
});

/** The buttons of the page as they stand. */
export const cardiacArrestButtons = (state: Counts): readonly QuickActionProps[] =>
  ROWS.map(row => {
    const time = timeOf(row);
    return {
      label: row.label,
      action: cardiacArrest.do[row.type].type,
      color: 'color' in row ? row.color : 'nelv-blue',
      timer: Boolean(time),
      timerDirection: 'startTime' in row ? 'down' : 'up',
      startTime: 'startTime' in row ? row.startTime : undefined,
      count: state[countOf(row)],
      savedTime: time && state[time],
    };
  });

/** A shock is a note on the timeline: it has no page of its own. */
async function addDefibToActivityLog({at, state, put}: Job) {
  // Taken from the saved press and not from the moment of writing, so a slow write does not shift
  // the time on the timeline.
  const time = clockAt(at.cardiacArrest.defibButtonSavedTime);
  const label = 'Defib 200 J';
  const item: TimelineItem = {
    avatarPosition: 'start',
    key: String(randomKey()),
    itemType: 'Procedures',
    event: '',
    labelHeader: label,
    subHeader: 'Defibrillation shock of 200 joules given to patient.',
    paragraph: time.toTimeString().slice(0, 'HH:MM:SS'.length),
    rowActionType: 'timeline/NOT_IMPLEMENTED',
    date: time.toISOString(),
  };
  // The item is added to the list of the report that the callback receives, and byTime puts it in
  // its place among the others.
  const report = await changeReport(
    {at, state, put},
    'addDefibToActivityLog',
    report => withPatient(report, {timelineItems: byTime([...(patientOf(report).timelineItems ?? []), item])}),
    {entry: item.key, lost: lostPress(label)},
  );
  // Without a report from the write there is nothing new to show, and the timeline stays as it is.
  if (report) showTimeline(report, {state, put});
}
export const cardiacArrestWatchers: readonly Watcher[] = [
  watcher({name: 'addDefibToActivityLog', on: [cardiacArrest.do.UPDATE_DEFIB], lock: true, run: addDefibToActivityLog}),
];
