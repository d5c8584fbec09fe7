import {stripSeconds} from '../../platform/dateTime';
import {formatPhoneNumber, formatSsn, formatTypedDate, formatTypedFullDate, formatTypedTime} from '../../platform/masks';

/** A value whose separators come by themselves: only its digits are typed. */
interface TypingMask {
  readonly placeholder: string;
  readonly separator: string;
  /** The typed characters as they are stored. */
  readonly shape: (typed: string) => string;
  /** The stored value as the pad shows it. */
  readonly show: (value: string) => string;
}
const asStored = (value: string) => value;
const MASKS = {
  time: {placeholder: 'HH:MM', separator: ':', shape: typed => formatTypedTime(typed, false), show: value => stripSeconds(value, false)},
  timeWithSeconds: {placeholder: 'HH:MM:SS', separator: ':', shape: typed => formatTypedTime(typed, true), show: asStored},
  date: {placeholder: 'MM/DD/YY', separator: '/', shape: formatTypedDate, show: asStored},
  fullDate: {placeholder: 'MM/DD/YYYY', separator: '/', shape: formatTypedFullDate, show: asStored},
  phone: {placeholder: 'NNN-NNN-NNNN', separator: '-', shape: formatPhoneNumber, show: asStored},
  ssn: {placeholder: 'NNN-NN-NNNN', separator: '-', shape: formatSsn, show: asStored},
} satisfies Record<string, TypingMask>;
export type Mask = keyof typeof MASKS;

export const BACKSPACE = 'Backspace';
const DIGITS = '0123456789';

export const shownValue = (value: string, mask?: Mask) => (mask ? MASKS[mask].show(value) : value);
export const placeholderOf = (mask: Mask) => MASKS[mask].placeholder;

const count = (text: string, part: string) => text.split(part).length - 1;

/** The value after one key, or nothing when the pad doesn't take that key. */
export function typeKey(value: string, key: string, extraKeys = '', mask?: Mask): string | undefined {
  const before = shownValue(value, mask);
  if (key !== BACKSPACE && (key.length !== 1 || !(DIGITS + extraKeys).includes(key))) return undefined;
  // A dose of 5..0 is none, and not every field is checked. Each number of a range has its own point.
  if (key === '.' && /\.\d*$/.test(before)) return undefined;
  const typed = key === BACKSPACE ? before.slice(0, -1) : before + key;
  if (!mask) return typed;
  const {separator, shape} = MASKS[mask];
  // A separator comes back by itself, so the digit before it goes too
  const shaped = shape(count(typed, separator) < count(before, separator) ? typed.slice(0, -1) : typed);
  // What had no room for the digit is done: the digit begins anew.
  return shaped || key === BACKSPACE ? shaped : shape(key);
}

/** The pad's keys row by row; an extra key stands at the end of the row of its own number. */
export function keyRows(extraKeys = ''): readonly (readonly string[])[] {
  const rows = [
    ['1', '2', '3'],
    ['4', '5', '6'],
    ['7', '8', '9'],
    ['', '0', BACKSPACE],
  ];
  return rows.map((row, i) => (extraKeys[i] ? [...row, extraKeys[i]] : row));
}

/** Keys of the keyboard that keep their own meaning while a pad is open. */
export const passesPad = ({key, ctrlKey, altKey, metaKey}: Pick<KeyboardEvent, 'key' | 'ctrlKey' | 'altKey' | 'metaKey'>) =>
  ctrlKey || altKey || metaKey || /^(Tab|Escape|F\d+)$/.test(key);
