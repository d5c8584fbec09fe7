import type {CityValue} from './cityValue';

interface Named {
  readonly name?: string | null;
}
interface Destination {
  readonly address: string;
  readonly city?: CityValue | null;
  readonly state?: Named | null;
  readonly zip?: string;
  readonly country?: Named | null;
  readonly latitude?: string;
  readonly longitude?: string;
}
/** What a map is asked for; nothing while the place isn't known well enough. A position is more exact than an address. */
export function directionsTo({address, city, state, zip, country, latitude, longitude}: Destination): string | undefined {
  if (latitude && longitude) return `${latitude},${longitude}`;
  if (!address || !(zip || (city?.name && state?.name))) return undefined;
  const after = (sign: string, part: string | null | undefined) => (part ? `${sign}${part}` : '');
  return [address, after(',', city?.name), after(',', state?.name), after(' ', zip), after(',', country?.name)].join('');
}
