/** A wall-clock date and time: no time zone moves it. Months count from 1. */
export interface CalendarDate {
  readonly year: number;
  readonly month: number;
  readonly day: number;
  readonly hours: number;
  readonly minutes: number;
}

const daysIn = (year: number, month: number) => new Date(year, month, 0).getDate();
const two = (number: number) => String(number).padStart(2, '0');

/** Reads "MM/DD/YYYY HH:mm"; without a time it is midnight. */
export function parseCalendarText(text: string): CalendarDate | null {
  const parts = /^(\d\d)\/(\d\d)\/(\d{4})(?: (\d\d):(\d\d)| ?)$/.exec(text)?.slice(1);
  if (!parts) return null;
  const [month = 0, day = 0, year = 0, hours = 0, minutes = 0] = parts.map(part => Number(part ?? 0));
  const exists = month >= 1 && month <= 12 && day >= 1 && day <= daysIn(year, month) && hours < 24 && minutes < 60;
  return exists ? {year, month, day, hours, minutes} : null;
}

/** A date alone ends in one blank, as it is stored. */
export const calendarText = ({year, month, day, hours, minutes}: CalendarDate, withTime: boolean) =>
  `${two(month)}/${two(day)}/${String(year).padStart(4, '0')} ${withTime ? `${two(hours)}:${two(minutes)}` : ''}`;

export const calendarNow = (now = new Date()): CalendarDate => ({
  year: now.getFullYear(),
  month: now.getMonth() + 1,
  day: now.getDate(),
  hours: now.getHours(),
  minutes: now.getMinutes(),
});

/** The days of a month in weeks from Sunday on; 0 stands for the blanks before the first. */
export const monthDays = (year: number, month: number): readonly number[] => [
  ...Array<number>(new Date(year, month - 1, 1).getDay()).fill(0),
  ...Array.from({length: daysIn(year, month)}, (_, i) => i + 1),
];

export function addMonths({year, month}: Pick<CalendarDate, 'year' | 'month'>, months: number): Pick<CalendarDate, 'year' | 'month'> {
  const count = year * 12 + month - 1 + months;
  return {year: Math.floor(count / 12), month: (count % 12) + 1};
}

export function addDays(date: CalendarDate, days: number): CalendarDate {
  const moved = new Date(date.year, date.month - 1, date.day + days);
  return {...date, year: moved.getFullYear(), month: moved.getMonth() + 1, day: moved.getDate()};
}
