import type {PicklistOption} from '../../reference/picklistOption';

interface Person {
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly age?: number | string | null;
  readonly ageUnit?: PicklistOption | null;
}
const UNITS: Readonly<Record<string, string>> = {h: 'h', d: 'd', m: 'mo', y: 'yr'};

/** "Eleanor Whitcombe, 72yr"; what isn't known is left out. */
export function pcrTitle({firstName, lastName, age = null, ageUnit}: Person = {}): string {
  const name = `${firstName ?? ''} ${lastName ?? ''}`;
  const short = name.length > 37 ? `${name.slice(0, 35)}...` : name;
  const years = age === null || age === '' ? '' : `${age}${UNITS[String(ageUnit?.id)] ?? ''}`;
  return [short.trim(), years].filter(Boolean).join(', ');
}
