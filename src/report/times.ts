/*
 * Holds the time and date of each call time in a slice and ties them to the report and its
 * timeline. The actions are generated from the list of call times: a point's stem names its
 * fields, its type names its actions. A change is saved through the section, which then derives
 * the timeline items from the slice. Deleting such an item goes the other way and empties the
 * fields.
 */
import {batch, type Creator, slice} from '../platform/slice';
import {watcher} from '../platform/store';
import {type CallTime, callTimes, type Point} from '../reference/callTimes';
import {instantText} from './engine/instant';
import {patientOf, withPatient} from './engine/patient';
import {section} from './engine/section';
import {showTimeline} from './engine/showTimeline';
import {byTime, type TimelineItem, timeline, upsert} from './engine/timeline';

export type CallTimes = {readonly [P in Point as `${P}Flag`]: boolean} & {readonly [P in Point as `${P}Time` | `${P}Date`]: string};
/** Stored reports hold the first responder last. */
const stored = [...callTimes].sort((a, b) => Number(a.stem === 'firstResponder') - Number(b.stem === 'firstResponder'));

/**
 * The same string names the action that sets time and date together, counts among those that save,
 * and is the key of the point's timeline item. With another text, items stored under the old key
 * would no longer be found.
 */
const stampOf = ({type}: CallTime) => `times/ADD_${type}${type === 'FIRST_RESPONDER' ? '' : '_CURRENT'}_DATETIME`;
/**
 * Only standby starts with its flag off. After the flags come the times and then the dates of the
 * first seven stored points, followed by those of the rest.
 */
const initial = Object.fromEntries([
  ...stored.map(({stem}) => [`${stem}Flag`, stem !== 'standby']),
  ...[stored.slice(0, 7), stored.slice(7)].flatMap(points => [
    ...points.map(({stem}) => [`${stem}Time`, '']),
    ...points.map(({stem}) => [`${stem}Date`, '']),
  ]),
]) as CallTimes;

export const times = slice('times', initial, e => ({
  LOAD_TIMES: e.merge('times'),
  RESET_TIMES_STATE: e.reset(),
  ...(Object.fromEntries(
    callTimes.flatMap(point => {
      const {stem, type} = point;
      return [
        [`SET_${type}_TIME`, e.named('time', `${stem}Time`)],
        [`SET_${type}_DATE`, e.named('date', `${stem}Date`)],
        [
          stampOf(point),
          e.run(
            (state, {time, date}: {readonly time: string; readonly date: string}) =>
              ({...state, [`${stem}Time`]: time, [`${stem}Date`]: date}) as CallTimes,
          ),
        ],
      ];
    }),
  ) as Record<never, never>),
}));

type SetText = Creator<[text: string]>;
/**
 * The cast in the slice hides the generated names from the types, so a misspelt one shows up only
 * at run time.
 */
const creators = times.do as unknown as Record<string, SetText>;
/** The setters of a point's time and date. */
export const settersOf = ({type}: CallTime) => ({
  time: creators[`SET_${type}_TIME`] as SetText,
  date: creators[`SET_${type}_DATE`] as SetText,
});

/** What sets the day on which the crew reached the patient. */
export const arrivalDates = callTimes.flatMap(point => (['onScene', 'atPatient'].includes(point.stem) ? settersOf(point).date : []));

/** The timeline with one item for each call time that is known. */
function withTimes(items: readonly TimelineItem[], times: CallTimes): readonly TimelineItem[] {
  // A point whose event is null gets no item; an undefined event passes and falls back to the
  // label below.
  const points = [...stored.slice(0, -1).reverse(), ...stored.slice(-1)].filter(point => point.event !== null);
  return points.reduce((all, point) => {
    const time = times[`${point.stem}Time`];
    const date = times[`${point.stem}Date`];
    const key = stampOf(point);
    // A date without a time is enough to keep the item.
    if (!time && !date) return all.filter(item => item.key !== key);
    return upsert(all, {
      key,
      itemType: 'Times',
      event: point.event ?? point.label,
      labelHeader: time,
      subHeader: date,
      date: instantText(date, time),
      grid: true,
      rowActionType: 'timeline/SET_TIMES_ITEM',
      defaultHref: '/tabs/times',
    });
  }, items);
}

const texts = callTimes.flatMap(({stem}) => [`${stem}Time`, `${stem}Date`] as const);
export const timesSection = section(times)({
  name: 'saveTimes',
  place: 'times',
  reset: times.do.RESET_TIMES_STATE,
  // Which rows are shown isn't taken over from the report.
  fill: known => times.do.LOAD_TIMES(Object.fromEntries(texts.map(text => [text, known[text]]))),
  savedBy: callTimes.flatMap(point => [settersOf(point).time, settersOf(point).date, {type: stampOf(point)}]),
  also: (report, times) => withPatient(report, {timelineItems: byTime(withTimes(patientOf(report).timelineItems ?? [], times))}),
  after: showTimeline,
  watchers: [
    watcher({
      name: 'deleteCallTime',
      on: [timeline.do.DELETE_TIMELINE_ITEM],
      run: ({action, put}) => {
        // Both fields have to be emptied, since either one left over would bring the item back
        // with the save. Keys of other items match no point, and nothing happens.
        const point = callTimes.find(point => stampOf(point) === action.payload.key);
        // Its item goes with the save that this starts.
        if (point) put(batch([settersOf(point).time(''), settersOf(point).date('')]));
      },
    }),
  ],
});
