/** Reports hold dates and times as texts in the device's own time: "MM/DD/YY", "MM/DD/YYYY", "HH:MM", "HH:MM:SS". */
const TIME = /^([01]\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/;
const APP_DATE_PATTERN = /^\d{2}\/\d{2}\/\d{2}$/;
const NEMSIS_DATE_PATTERN = /^\d{2}\/\d{2}\/\d{4}$/;
const FIRST_DATE = new Date(1950, 0, 1);
const LAST_DATE = new Date(2050, 0, 1);

const DAY = 24 * 60 * 60_000;

const two = (n: number) => String(n).padStart(2, '0');

/** A day as servers write it, with or without the midnight that it begins with. */
const ISO_DAY = /^(\d{4}-\d{2}-\d{2})(?:T00:00(?::00(?:\.0+)?)?(?:Z|\+00:00)?)?$/;

/** Without a zone a text means the device's time; the platform would take "2024-03-07" for the evening before. */
function toDate(date: Date | string): Date {
  if (typeof date !== 'string') return date;
  const [, month, day, year = '', time = '00:00'] = /^(\d{2})\/(\d{2})\/(\d{4}|\d{2})(?: (\d{2}:\d{2}(?::\d{2})?))?$/.exec(date) ?? [];
  if (!month) return new Date(date.replace(ISO_DAY, '$1T00:00'));
  const fullYear = year.length === 4 ? year : `${Number(year) < 50 ? 20 : 19}${year}`;
  const read = new Date(`${fullYear}-${month}-${day}T${time}`);
  // The 30th of February would otherwise become a day in March.
  return read.getDate() === Number(day) ? read : new Date(Number.NaN);
}

export const currentYear = () => new Date().getFullYear();
export const formatFullDate = (date: Date | string) => {
  const d = toDate(date);
  return `${two(d.getMonth() + 1)}/${two(d.getDate())}/${d.getFullYear()}`;
};
export const formatShortDate = (date: Date | string) => formatFullDate(date).replace(/\d\d(\d\d)$/, '$1');
export const formatShortTime = (date: Date) => `${two(date.getHours())}:${two(date.getMinutes())}`;
export const formatShortDateTime = (date: Date | string) => `${formatShortDate(date)} ${formatShortTime(toDate(date))}`;

export const getCurrentDate = (fullYear = false) => (fullYear ? formatFullDate : formatShortDate)(new Date());
export const getCurrentTime = () => {
  const now = new Date();
  return `${formatShortTime(now)}:${two(now.getSeconds())}`;
};
export const currentFullDateTime = () => {
  const now = new Date();
  return `${formatFullDate(now)} ${formatShortTime(now)}`;
};

/** "MM/DD/YY HH:MM:SS" where the service is, which may not be where the device's clock is set to. */
export const currentTimeInZoneWithSeconds = (timeZone: string) => {
  const part = '2-digit';
  const form = {year: part, month: part, day: part, hour: part, minute: part, second: part, hourCycle: 'h23'} as const;
  const now = new Date();
  try {
    return now.toLocaleString('en-US', {...form, timeZone}).replace(',', '');
  } catch {
    // A name that this device doesn't know must not keep a crew from signing.
    return now.toLocaleString('en-US', form).replace(',', '');
  }
};
export const currentTimeInZone = (timeZone: string) => currentTimeInZoneWithSeconds(timeZone).slice(0, -':SS'.length);

const within = (text: string, pattern: RegExp, from: Date, to: Date) => {
  const date = toDate(text);
  return pattern.test(text) && date >= from && date <= to;
};
export const isValidNelvTime = (text: string) => TIME.test(text);
export const isValidNelvVynDate = (text: string) => within(text, APP_DATE_PATTERN, FIRST_DATE, LAST_DATE);
export const isValidNemsisDate = (text: string) => within(text, NEMSIS_DATE_PATTERN, FIRST_DATE, LAST_DATE);
export const isValidNemsisDOB = (text: string) => within(text, NEMSIS_DATE_PATTERN, new Date(0, 0, 1), new Date());

export const addMinutes = (date: Date | string, minutes: number) => new Date(toDate(date).getTime() + minutes * 60_000);
export const minutesBetween = (from: Date | string, to: Date | string) =>
  Math.floor((toDate(to).getTime() - toDate(from).getTime()) / 60_000);

/** Times are stored with seconds whether or not the service shows them. */
export const stripSeconds = (text: string, showSeconds: boolean) =>
  (showSeconds ? undefined : /(\d{2}:\d{2}):\d+$/.exec(text)?.[1]) ?? text;

/** How old somebody is on a day, in the largest unit that isn't zero. */
export function ageOn(day: Date, birthDate: string): {count: number; unit: 'y' | 'm' | 'd'} {
  const born = toDate(birthDate);
  if (born > day) return {count: 0, unit: 'd'};
  const begun = (day.getFullYear() - born.getFullYear()) * 12 + day.getMonth() - born.getMonth();
  const months = day.getDate() < born.getDate() ? begun - 1 : begun;
  if (months >= 12) return {count: Math.floor(months / 12), unit: 'y'};
  if (months) return {count: months, unit: 'm'};
  // The day on which clocks change is an hour shorter or longer.
  const midnight = new Date(day).setHours(0, 0, 0, 0);
  return {count: Math.round((midnight - born.getTime()) / DAY), unit: 'd'};
}
