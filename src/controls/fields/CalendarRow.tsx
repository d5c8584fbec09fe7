import {SwitchRow} from '../Switch';
import {DateTimePicker, type DateTimePickerProps} from './DateTimePicker';

interface CalendarRowProps extends Omit<DateTimePickerProps, 'label'> {
  readonly label?: string;
  /** Offers to mark the date as unknown: 1 when it is. */
  readonly unknown?: {
    readonly value: number;
    /** Given with what the date becomes, so that one press is one change. */
    readonly onChange: (value: 0 | 1, date: string | null) => void;
  };
}
/** A date that may be unknown. */
export function CalendarRow({label = 'Time Last Well Known', unknown, disabled, ...picker}: CalendarRowProps) {
  const date = <DateTimePicker {...picker} label={label} disabled={disabled || unknown?.value === 1} />;
  if (!unknown) return date;
  return (
    <div className="pair">
      {date}
      <SwitchRow
        label="Unknown"
        checked={unknown.value !== 0}
        disabled={disabled}
        onChange={on => unknown.onChange(on ? 1 : 0, on ? null : '')}
      />
    </div>
  );
}
