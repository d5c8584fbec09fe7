/*
 * Builds a one-line title from a patient's name and age.
 */
import type {Age} from '../../report/engine/patientAge';

interface Person {
  readonly firstName?: string | null;
  readonly lastName?: string | null;
}
const UNITS: Readonly<Record<string, string>> = {h: 'h', d: 'd', m: 'mo', y: 'yr'};

/** "Eleanor Whitcombe, 72yr"; what isn't known is left out. */
export function pcrTitle({firstName, lastName}: Person, age: Age | null): string {
  const name = `${firstName ?? ''} ${lastName ?? ''}`;
  // 37 characters, the joining space included, stay whole; of 38, the first 35 are kept before the
  // dots.
  const short = name.length > 37 ? `${name.slice(0, 35)}...` : name;
  return [short.trim(), age ? `${age.count}${UNITS[age.unit] ?? ''}` : ''].filter(Boolean).join(', ');
}
