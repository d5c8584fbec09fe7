import {formatFullDate, isValidNelvVynDate, isValidNemsisDOB} from '../platform/dateTime';

/** What a check demands, as data for those who write it down elsewhere. */
interface Constraint {
  readonly pattern?: RegExp;
  readonly format?: 'nelv-vyn-date' | 'nemsis-dob';
  readonly minimum?: number;
  readonly maximum?: number;
  /** Left out where `signing/fieldRule.js` says it in the same words as the check. */
  readonly message?: string | undefined;
  /** What it demands where the service documents times to the second. */
  readonly withSeconds?: Constraint;
}
/** What is wrong with a typed value, if anything. `seconds`: the service documents times to the second. */
export type Check = ((value: string, seconds: boolean) => string | undefined) & {readonly constraint: Constraint};

const check = (constraint: Constraint, find: (value: string, seconds: boolean) => string | undefined): Check =>
  Object.assign(find, {constraint});

export const pattern = (form: RegExp, message: string) =>
  check({pattern: form, message}, value => (form.test(value) ? undefined : message));
/** Characters on one line. */
export const printable = (length: number | '' = '') => new RegExp(`^[ -\\x7f]{1,${length}}$`);
const upTo = (length: number) => `Must be alphanumeric with max length of ${length}`;
export const textUpTo = (length: number) => pattern(printable(length), upTo(length));
/** Also several lines, and letters with accents. */
export const textWithBreaksUpTo = (length: number) => pattern(new RegExp(`^[\\0-\\x7f\\xa0-\\xff]{1,${length}}$`), upTo(length));

interface NumberForm {
  readonly whole?: boolean;
  /** Words that stand for a number. */
  readonly words?: readonly string[];
  readonly message?: string;
}
export const numberWithin = (
  least = Number.NEGATIVE_INFINITY,
  most = Number.POSITIVE_INFINITY,
  {whole, words, message}: NumberForm = {},
): Check =>
  check({minimum: least, maximum: most, message}, value => {
    const number = Number(value);
    if (words?.includes(value) || (number >= least && number <= most && !(whole && !Number.isInteger(number)))) return undefined;
    if (message) return message;
    if (number > most) return `Must be <= ${most}`;
    if (number < least) return `Must be >= ${least}`;
    return Number.isNaN(number) ? 'Must be a number' : 'Must be a whole number';
  });

const DATE_MESSAGE = 'Must be in the format: MM/DD/YY and between 01/01/1950 and 01/01/2050';
export const DATE = check({format: 'nelv-vyn-date', message: DATE_MESSAGE}, value =>
  isValidNelvVynDate(value) ? undefined : DATE_MESSAGE,
);
export const DATE_OF_BIRTH = check({format: 'nemsis-dob'}, value =>
  isValidNemsisDOB(value) ? undefined : `Must be in the format: MM/DD/YYYY and not greater than ${formatFullDate(new Date())}`,
);

const MINUTES = pattern(/^([0-1]?[0-9]|2[0-3]):[0-5][0-9](?::[0-5][0-9])?$/, 'Must be in the format: HH:MM and between 00:00 and 23:59');
const SECONDS = pattern(
  /^([0-1]?[0-9]|2[0-3]):[0-5][0-9]:[0-5][0-9]$/,
  'Must be in the format: HH:MM:SS and between 00:00:00 and 23:59:59',
);
export const TIME = check({...MINUTES.constraint, withSeconds: SECONDS.constraint}, (value, seconds) =>
  (seconds ? SECONDS : MINUTES)(value, seconds),
);
/** For the one time that is checked only where seconds count. */
export const TIME_OF_SECONDS = check({withSeconds: SECONDS.constraint}, (value, seconds) =>
  seconds ? SECONDS(value, seconds) : undefined,
);
