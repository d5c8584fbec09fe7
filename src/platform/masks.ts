import {isValidNelvTime} from './dateTime';

/** Typed digits in the groups of the form, those beyond it dropped; a text with anything else is refused. */
function grouped(text: string, separator: string, form: RegExp): string {
  const digits = text.replaceAll(separator, '');
  const groups = /\D/.test(digits) ? null : form.exec(digits);
  return groups?.slice(1).filter(Boolean).join(separator) ?? '';
}

export const formatPhoneNumber = (text: string) => grouped(text, '-', /(\d{1,3})(\d{1,3})?(\d{1,4})?/);
export const formatSsn = (text: string) => grouped(text, '-', /(\d{1,3})(\d{1,2})?(\d{1,4})?/);

const PAIRS = /(\d{1,2})(\d{1,2})?(\d{1,2})?/;
/** "HH:MM:SS" as it is typed; without seconds a complete time gets those that it is stored with. A digit too many empties it. */
export function formatTypedTime(text: string, withSeconds: boolean): string {
  if (!withSeconds && text.length === 'HH:MM'.length && isValidNelvTime(text)) return `${text}:00`;
  if (text.replaceAll(':', '').length > (withSeconds ? 6 : 4)) return '';
  return grouped(text, ':', PAIRS).replace(/^\d\d$/, '$&:');
}
/** "MM/DD/YY" as it is typed, each slash as soon as the digits before it are there. A digit too many empties it. */
export function formatTypedDate(text: string): string {
  if (text.replaceAll('/', '').length > 6) return '';
  return grouped(text, '/', PAIRS).replace(/^\d\d(\/\d\d)?$/, '$&/');
}
/** "MM/DD/YYYY" as it is typed, each slash with the digit after it. */
export const formatTypedFullDate = (text: string) => grouped(text, '/', /(\d{1,2})(\d{1,2})?(\d{1,4})?/);

export const capitalize = (text: string) => text.slice(0, 1).toUpperCase() + text.slice(1).toLowerCase();
