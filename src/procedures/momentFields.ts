import type {FormField} from '../controls/rows/formField';
import type {Creator} from '../platform/slice';
import type {Entry} from '../reference/entryKinds';

const isImported = ({isEkgImport}: Entry) => Boolean(isEkgImport);

/** When an entry was made. One from the monitor has the date, time and mark of its vitals. */
export function momentFields(setters: {readonly [name: string]: Creator<never[]>}, id: string) {
  const set = (name: string) => setters[name] as Creator<[value: never]>;
  return {
    time: {
      control: 'times',
      field: 'time',
      set: set('SET_TIME'),
      date: {field: 'date', set: set('SET_DATE')},
      label: 'Date & Time',
      id,
      disabled: isImported,
      reason: 'Inherited from associated vitals',
    },
    pta: {
      control: 'toggle',
      field: 'pta',
      set: set('SET_PTA'),
      label: 'Mark as PTA',
      testId: 'PTA',
      disabled: isImported,
    },
  } as const satisfies Record<string, FormField<Entry>>;
}
