/*
 * Turns the loose id and value pairs of a dispatch record into labelled lines in a fixed order,
 * and picks out the record's own ID. The fields are indexed by id first, small readers then make
 * text of them, and every line but the dispatch ID falls back to a placeholder.
 */
import type {CadRecord} from '../platform/api';
import {formatFullDate, stripSeconds} from '../platform/dateTime';
import {capitalize} from '../platform/masks';

interface Line {
  readonly label: string;
  readonly value: string;
  readonly isWide?: boolean;
  /** It tells nothing about the patient. */
  readonly isPublic?: boolean;
}
const MISSING = 'Not Available';

/** What a crew knows a dispatch record by. */
export function linesOf({cadData}: CadRecord, showSeconds: boolean): readonly Line[] {
  // Where an id occurs twice, the later value wins.
  const values = new Map(cadData.map(({id, value}) => [id, value]));
  const text = (id: string) => String(values.get(id) ?? '');
  // For fields whose value is an object; a missing field, or one without that attribute, gives an
  // empty string.
  const part = (id: string, attribute: 'id' | 'name') =>
    String((values.get(id) as {id?: unknown; name?: unknown} | undefined)?.[attribute] ?? '');
  // Asks whether a field is there, whatever its value: a city alone is enough to show the address
  // line.
  const has = (...ids: string[]) => ids.some(id => values.has(id));
  const address = `${text('REF_ADDR')} ${part('REF_CITY', 'name')}, ${part('REF_STATE', 'id')} ${text('REF_ZIP')}`;
  const [date, time] = [text('DT_DISPATCH_DATE'), text('DT_DISPATCH_TIME')];
  // Stays empty without a date of birth; one that formats to something with NaN in it is replaced
  // below.
  const born = text('PT_DOB') && formatFullDate(text('PT_DOB'));
  return [
    {label: 'Unit', value: part('UNIT', 'name') || MISSING},
    {label: 'Dispatch ID', value: text('DISPATCH_RECORD_ID')},
    {
      label: 'Street address / scene of call',
      value: has('REF_ADDR', 'REF_CITY', 'REF_STATE', 'REF_ZIP') ? address : MISSING,
      isWide: true,
    },
    {label: 'Dispatch Date/Time', value: date && time ? `${date} ${stripSeconds(time, showSeconds)}` : MISSING},
    {label: 'Nature', value: part('MEDICAL_CATEGORY', 'name') || MISSING, isPublic: true},
    {
      label: 'Patient name',
      value: has('PT_FNAME', 'PT_LNAME') ? `${capitalize(text('PT_FNAME'))} ${capitalize(text('PT_LNAME'))}` : MISSING,
    },
    {label: 'DOB', value: born && !born.includes('NaN') ? born : MISSING},
  ];
}
export const recordId = ({cadData}: CadRecord): string => String(cadData.find(({id}) => id === 'ID')?.value);
