import {text} from '../resources/text';
import {DateTimePicker, type DateTimePickerProps} from './DateTimePicker';
import {SwitchRow} from './Switch';

interface CalendarRowProps extends Omit<DateTimePickerProps, 'onChange' | 'label'> {
  readonly label?: string;
  /** Null once the date is marked as unknown. */
  readonly onChange: (value: string | null) => void;
  /** Offers to mark the date as unknown: 1 when it is. */
  readonly unknown?: {readonly value: number; readonly onChange: (value: 0 | 1) => void};
}
/** A date that may be unknown. */
export const CalendarRow = ({label = text('common.TimeLastWellKnown'), onChange, unknown, disabled, ...picker}: CalendarRowProps) => (
  <>
    <DateTimePicker {...picker} label={label} onChange={onChange} disabled={disabled || unknown?.value === 1} />
    {unknown && (
      <SwitchRow
        label={text('common.Unknown')}
        checked={unknown.value !== 0}
        disabled={disabled}
        onChange={on => {
          unknown.onChange(on ? 1 : 0);
          onChange(on ? null : '');
        }}
      />
    )}
  </>
);
