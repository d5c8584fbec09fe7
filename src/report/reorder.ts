import {addMinutes, formatShortDate, formatShortTime, isValidNelvTime, isValidNelvVynDate, minutesBetween} from '../platform/dateTime';
import {instantOf, instantText} from './engine/instant';
import type {TimelineItem} from './engine/timeline';

/** An event and those that will stand above and below it. */
export interface Move {
  readonly item: TimelineItem;
  readonly above?: TimelineItem;
  readonly below?: TimelineItem;
}
/** What is measured elsewhere can't be moved here: call times, what came from the monitor with its vitals, and notes. */
export const isMovable = ({grid, itemType, isEkgImport}: TimelineItem) =>
  Boolean(grid) && itemType !== 'Times' && !(isEkgImport && (itemType === 'Procedures' || itemType === 'Medications'));

export const moveTo = (items: readonly TimelineItem[], item: TimelineItem, place: number): Move => {
  const others = items.filter(({key}) => key !== item.key);
  return {item, above: others[place - 1], below: others[place]};
};

/** The time between two events, in minutes from the first; none while one of them has no date and time. */
export function gapOf({above, below}: Move): {readonly start: Date; readonly minutes: number} | undefined {
  if (!(above?.labelHeader && above.subHeader && below?.labelHeader && below.subHeader)) return undefined;
  const [start, end] = [above, below].map(({subHeader, labelHeader}) => instantOf(subHeader, labelHeader, false)) as [Date, Date];
  const minutes = minutesBetween(start, end);
  return Number.isNaN(minutes) ? undefined : {start, minutes: Math.max(0, minutes)};
}

export interface Moment {
  readonly time: string;
  readonly date: string;
}
export const momentAfter = (start: Date, minutes: number): Moment => {
  const at = addMinutes(start, minutes);
  return {time: `${formatShortTime(at)}:00`, date: formatShortDate(at)};
};
export const isComplete = ({time, date}: Moment) => isValidNelvTime(time) && isValidNelvVynDate(date);
export const movedItem = (item: TimelineItem, {time, date}: Moment): TimelineItem => ({
  ...item,
  date: instantText(date, time),
  // Also where seconds show, hours and minutes are enough to say when something happened.
  labelHeader: time.length === 'HH:MM'.length ? `${time}:00` : time,
  subHeader: date,
});
