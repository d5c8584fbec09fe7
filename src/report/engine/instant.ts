/** Reports hold dates as "MM/DD/YY" or "MM/DD/YYYY"; two-digit years lie between 1950 and 2049. */
const DATE = /^(\d{2})\/(\d{2})\/(\d{2}|\d{4})$/;
const START = new Date(0);

/** The instant of a date text and a time text, in local time. An undated entry lies at the epoch; an unreadable date gives an invalid instant. */
export function instantOf(date: string, time: string, seconds = true): Date {
  const [, month, day, year = ''] = DATE.exec(date) ?? [];
  if (date && !month) return new Date(Number.NaN);
  const century = year.length === 4 ? 0 : Number(year) < 50 ? 2000 : 1900;
  const at = date ? new Date(century + Number(year), Number(month) - 1, Number(day)) : new Date(START);
  if (!time) return at;
  const [h, m, s] = time.split(':').map(part => Number(part) || 0);
  at.setHours(h ?? 0, m ?? 0, s !== undefined && seconds ? s : at.getSeconds());
  return at;
}
const HOUR = 3_600_000;
/** The night in which clocks are set back has one hour twice, and a text in it names two instants: the later of them. */
export const latestOf = (instant: number): number =>
  new Date(instant).getHours() === new Date(instant + HOUR).getHours() ? instant + HOUR : instant;
/** The instant as reports store it; what can't be read yet sorts first. */
export const instantText = (date: string, time: string): string => {
  const at = instantOf(date, time);
  return (Number.isNaN(at.getTime()) ? START : at).toISOString();
};
