import Timer from 'lucide-react/icons/timer';
import {isValidElement, type ReactNode} from 'react';
import {getCurrentDate, getCurrentTime} from '../../platform/dateTime';
import {useValue} from '../../platform/useApp';
import type {MomentTestIds} from '../rows/formField';
import {Message} from './Field';
import {NumberPad} from './NumberPad';
import {placeholderOf} from './typing';

interface TimesRowProps {
  readonly label: string;
  /** "HH:MM:SS", and what is typed of it so far. */
  readonly time: string;
  /** "MM/DD/YY" */
  readonly date: string;
  /** Given what was typed, or both of them from the stopwatch. */
  readonly onChange: (changed: {readonly time?: string; readonly date?: string}) => void;
  /** Said beside the stopwatch, where there is room. */
  readonly nowLabel?: string;
  readonly error?: ReactNode;
  readonly dateError?: ReactNode;
  readonly disabled?: boolean;
  /** Says why the row is disabled. */
  readonly reason?: string;
  readonly id?: string;
  readonly testId?: string;
  readonly testIds?: MomentTestIds;
}

const textIn = (error: ReactNode) => (isValidElement<{readonly children: ReactNode}>(error) ? error.props.children : error);

/** A point in time: typed, or stamped with the current time and date. */
export function TimesRow({label, time, date, onChange, nowLabel, error, dateError, disabled, reason, id, testId, testIds}: TimesRowProps) {
  const withSeconds = useValue(state => Boolean(state.configurations.serviceConfig.DISPLAY_SECONDS));
  const timeMask = withSeconds ? 'timeWithSeconds' : 'time';
  return (
    <div className="times-row wide" id={id} data-testid={testId}>
      <b>
        {label}
        {disabled && reason && <small>{reason}</small>}
      </b>
      <NumberPad
        label={`${label} time`}
        testId={testIds?.time}
        mask={timeMask}
        placeholder={placeholderOf(timeMask)}
        value={time}
        onChange={value => onChange({time: value})}
        invalid={Boolean(error)}
        disabled={disabled}
      />
      <button
        type="button"
        className="icon-button"
        aria-label={`${label}: add current time`}
        data-testid={testIds?.now}
        disabled={disabled}
        onClick={() => onChange({time: getCurrentTime(), date: getCurrentDate()})}
      >
        <Timer className="icon" />
        {nowLabel && <span className="tablet-only">{nowLabel}</span>}
      </button>
      <NumberPad
        label={`${label} date`}
        testId={testIds?.date}
        mask="date"
        placeholder={placeholderOf('date')}
        value={date}
        onChange={value => onChange({date: value})}
        invalid={Boolean(dateError)}
        disabled={disabled}
      />
      {error && <Message>{error}</Message>}
      {/* What is wrong with both is said once */}
      {dateError && textIn(dateError) !== textIn(error) && <Message>{dateError}</Message>}
    </div>
  );
}
