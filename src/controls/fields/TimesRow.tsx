import Timer from 'lucide-react/icons/timer';
import type {ReactNode} from 'react';
import {getCurrentDate, getCurrentTime} from '../../platform/dateTime';
import {useValue} from '../../platform/useApp';
import type {MomentTestIds} from '../rows/formField';
import {Message} from './Field';
import {NumberPad} from './NumberPad';
import {placeholderOf} from './typing';

interface TimesRowProps {
  readonly header: string;
  /** "HH:MM:SS", and what is typed of it so far. */
  readonly time: string;
  /** "MM/DD/YY" */
  readonly date: string;
  readonly onChange: (part: 'time' | 'date', value: string) => void;
  /** Sets both to the current ones in one step; without it `onChange` gets one after the other. */
  readonly onNow?: () => void;
  /** Said beside the stopwatch, where there is room. */
  readonly nowLabel?: string;
  readonly timeError?: ReactNode;
  readonly dateError?: ReactNode;
  readonly disabled?: boolean;
  /** Says why the row is disabled. */
  readonly subHeader?: string;
  readonly id?: string;
  readonly testId?: string;
  readonly testIds?: MomentTestIds;
}

/** A point in time: typed, or stamped with the current time and date. */
export function TimesRow({
  header,
  time,
  date,
  onChange,
  onNow,
  nowLabel,
  timeError,
  dateError,
  disabled,
  subHeader,
  id,
  testId,
  testIds,
}: TimesRowProps) {
  const withSeconds = useValue(state => Boolean(state.configurations.serviceConfig.DISPLAY_SECONDS));
  const timeMask = withSeconds ? 'timeWithSeconds' : 'time';
  return (
    <div className="times-row wide" id={id} data-testid={testId}>
      <b>
        {header}
        {disabled && subHeader && <small>{subHeader}</small>}
      </b>
      <NumberPad
        label={`${header} time`}
        testId={testIds?.time}
        mask={timeMask}
        placeholder={placeholderOf(timeMask)}
        value={time}
        onChange={value => onChange('time', value)}
        invalid={Boolean(timeError)}
        disabled={disabled}
      />
      <button
        type="button"
        className="icon-button"
        aria-label={`${header}: add current time`}
        data-testid={testIds?.now}
        disabled={disabled}
        onClick={() => {
          if (onNow) return onNow();
          onChange('time', getCurrentTime());
          onChange('date', getCurrentDate());
        }}
      >
        <Timer className="icon" />
        {nowLabel && <span className="tablet-only">{nowLabel}</span>}
      </button>
      <NumberPad
        label={`${header} date`}
        testId={testIds?.date}
        mask="date"
        placeholder={placeholderOf('date')}
        value={date}
        onChange={value => onChange('date', value)}
        invalid={Boolean(dateError)}
        disabled={disabled}
      />
      {timeError && <Message>{timeError}</Message>}
      {dateError && <Message>{dateError}</Message>}
    </div>
  );
}
