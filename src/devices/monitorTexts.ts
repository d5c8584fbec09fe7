/*
 * Turns the server's date texts, file sizes and measurements into short display texts. Input that
 * can't be read mostly gives empty text instead of an error, so callers can show the result as it
 * is.
 */
import type {MonitorEvent} from '../platform/api';
import {getCurrentDate} from '../platform/dateTime';

/** The server's texts read "MM/DD/YYYY HH:MM:SS". */
const dateIn = (text: string | null | undefined) => /\S+/.exec(text ?? '')?.[0] ?? '';
export function formatPowerOnDate(text: string): string {
  const date = dateIn(text);
  // A plain text comparison, so getCurrentDate(true) has to write the date just as the server
  // does.
  return date === getCurrentDate(true) ? 'TODAY' : date;
}
export function formatEkgTime(text: string | null | undefined): string {
  // Needs a space after the date: "03/05/2024 14:07:09" gives "14" and "07", while "14:07" alone
  // doesn't match.
  const [, hours, minutes = ''] = /^\S* ([^:]*):([^:]*)/.exec(text ?? '') ?? [];
  // Blank hours must become NaN, since Number('') is 0 and would show as midnight.
  const hour = Number(hours?.trim() || Number.NaN);
  // The remainder is 0 at 0 and 12 o'clock, which is shown as 12.
  return Number.isNaN(hour) ? '' : `${hour % 12 || 12}:${minutes} ${hour >= 12 ? 'pm' : 'am'}`;
}
export function formatReceivedDate(text: string | null | undefined): string {
  if (!text) return 'Not yet received';
  const date = dateIn(text);
  return date && `${date} at ${formatEkgTime(text)}`;
}
/**
 * Greedy up to the last colon, which cuts off the seconds: "2024-03-05T14:07:09" gives "14:07".
 */
export const formatEventTime = (text: string): string => /T(.*):/.exec(text)?.[1] ?? '';
/** 1000 bytes to a KB, rounded up. */
export const formatSize = (bytes: number): string => `${Math.ceil(bytes / 1000)} KB`;

/**
 * The order here is the order in which the tags appear.
 */
const TAGS = [
  ['respirationRate', 'Resp'],
  ['systolicBP', 'BP/Sys'],
  ['diastolicBP', 'BP/Dias'],
  ['etCO2', 'ETCO2'],
  ['spCO', 'SpCO'],
  ['spMet', 'SpMet'],
  ['temperature', 'Temp'],
] as const satisfies readonly (readonly [keyof MonitorEvent, string])[];
/** A monitor that names no unit measures in Celsius. */
export const temperatureUnit = ({temperatureType}: Pick<MonitorEvent, 'temperatureType'>): string => temperatureType || 'C';
/** What was measured beside heart rate and saturation, with its labels. */
export const tagsOf = (event: MonitorEvent): readonly (readonly [label: string, value: string])[] =>
  TAGS.flatMap(([field, label]) => {
    const value = event[field];
    // Missing and empty values are skipped, but the text "0" is kept.
    if (typeof value !== 'string' || !value) return [];
    return [[label, field === 'temperature' ? `${value} ${temperatureUnit(event)}°` : value] as const];
  });
