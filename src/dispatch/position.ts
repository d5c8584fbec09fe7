import {type FormField, rowsOf} from '../controls/rows/formField';
import type {Action, Creator} from '../platform/slice';
import {toUsng} from '../platform/usng';
import type {State} from '../state';

const LATITUDE = /^[+-]?(90(\.0{1,6})?|[1-8]?\d(\.\d{1,6})?)$/;
const LONGITUDE = /^[+-]?(180(\.0{1,6})?|(1[0-7]|[1-9])?\d(\.\d{1,6})?)$/;

/** A position as it was typed, and the grid reference that belongs to it. */
export interface Position {
  readonly latitude: string;
  readonly longitude: string;
  readonly usng: string;
}
/** The reference of a position, to 10 m; empty while it isn't one. */
export const gridReference = ({latitude, longitude}: Omit<Position, 'usng'>): string =>
  LATITUDE.test(latitude) && LONGITUDE.test(longitude) ? toUsng(Number(latitude), Number(longitude), 4) : '';
/** The reference after a move: one that was derived from the former position goes, one that the crew has typed stays. */
export const withoutFormer = (former: Position): string => (former.usng === gridReference(former) ? '' : former.usng);

type Names<F> = {readonly [P in keyof Position]: F};
/**
 * Latitude, longitude and grid reference as rows of a form; `names` are the section's own for them, `who` begins their labels.
 * A reference belongs to its position: both change together.
 */
export function positionFields<F extends string>(
  {setters}: {readonly setters: Readonly<Record<NoInfer<F>, Creator<[value: never]>>>},
  names: Names<F>,
  who: string,
  testIds: Names<string>,
  wide: 'wide' | 'phone-wide' = 'phone-wide',
): readonly FormField<Readonly<Record<F, string>>>[] {
  type Record = Readonly<{[field: string]: string}>;
  const {number, text} = rowsOf({initial: {} as Record, setters: setters as Readonly<{[field: string]: Creator<[value: never]>}>});
  const of = (record: Record): Position => ({
    latitude: record[names.latitude] ?? '',
    longitude: record[names.longitude] ?? '',
    usng: record[names.usng] ?? '',
  });
  const setUsng = ({usng}: Position, next: string): readonly Action[] => (next === usng ? [] : [setters[names.usng](next as never)]);
  const hasReferences = ({configurations}: State) => configurations.serviceConfig.PR_USNG === 1;

  const pad = (name: 'latitude' | 'longitude', sign: string) =>
    number(names[name], `${who} GPS ${sign}`, {
      testId: testIds[name],
      keys: '.-',
      change: (typed, record) => [setters[names[name]](typed as never), ...setUsng(of(record), withoutFormer(of(record)))],
      leave: (record, state, before) => {
        const [former, now] = [of(before), of(record)];
        // Who takes back what they typed has moved nothing: the reference comes back, too.
        if (now.latitude === former.latitude && now.longitude === former.longitude) return setUsng(now, former.usng);
        return hasReferences(state) ? setUsng(now, gridReference(now) || now.usng) : [];
      },
    });
  const fields = [
    {
      ...pad('latitude', 'N'),
      // It may have come without one.
      enter: (record: Record, state: State) => {
        const now = of(record);
        return hasReferences(state) && !now.usng ? setUsng(now, gridReference(now)) : [];
      },
    },
    pad('longitude', 'E'),
    text(names.usng, `${who} USNG`, {testId: testIds.usng, capitals: true, wide, show: (_, state) => hasReferences(state)}),
  ];
  return fields as unknown as readonly FormField<Readonly<{[K in F]: string}>>[];
}
