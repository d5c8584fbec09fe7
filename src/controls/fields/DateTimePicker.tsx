/*
 * Shows a date as text in a field's box and opens a calendar sheet or a list of negatives from it.
 * The date itself is held by the caller: a choice goes out through `onChange` and comes back as
 * `value`, while only what is open is kept here. A negative's name is shown in place of the date,
 * and pressing the box then opens the list instead of the calendar.
 */
import CalendarDays from 'lucide-react/icons/calendar-days';
import {type ReactNode, useRef, useState} from 'react';
import {text} from '../../resources/text';
import {NegativeList, type TypedPnnv} from '../choices/NegativeList';
import {Calendar} from './Calendar';
import {FieldButton} from './Field';
import {FieldSheet} from './FieldSheet';

export interface DateTimePickerProps {
  readonly label: string;
  /** "MM/DD/YYYY HH:mm", or "MM/DD/YYYY" and one blank for a date alone. */
  readonly value: string;
  /** Called by Save, and with an empty text by Clear. */
  readonly onChange: (value: string) => void;
  readonly withTime?: boolean;
  /**
   * When false, the calendar is given no `onClear` at all.
   */
  readonly clearable?: boolean;
  readonly pnnv?: TypedPnnv;
  readonly error?: ReactNode;
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  readonly disabled?: boolean;
  readonly className?: string;
  /** The label is seen only while there is no date. */
  readonly hidesLabel?: boolean;
}

/** A date, with its time or without, chosen in a calendar. */
export function DateTimePicker({value, onChange, withTime = true, clearable = true, pnnv, ...field}: DateTimePickerProps) {
  // One state for both popups, so the calendar and the list can't be open together; undefined
  // means neither is.
  const [open, setOpen] = useState<'calendar' | 'negatives'>();
  // Shared by the sheet and the list, which both belong to this box.
  const box = useRef<HTMLButtonElement>(null);
  const close = () => setOpen(undefined);
  return (
    <>
      <FieldButton
        {...field}
        ref={box}
        value={pnnv?.value?.name ?? value.trim()}
        negative={Boolean(pnnv?.value)}
        open={open !== undefined}
        icon={<CalendarDays className="icon" />}
        onClick={() => setOpen(pnnv?.value ? 'negatives' : 'calendar')}
      />
      {open === 'calendar' && (
        <FieldSheet label={field.label} field={box} onClose={close} testId={field.testId} takesFocus>
          {pnnv && (
            <div className="pad-bar">
              <button type="button" className="button plain danger" onClick={() => setOpen('negatives')}>
                {text('pnnv.cannotComplete')}
              </button>
            </div>
          )}
          <Calendar
            value={value}
            withTime={withTime}
            onCancel={close}
            onClear={
              clearable
                ? () => {
                    onChange('');
                    close();
                  }
                : undefined
            }
            onSave={chosen => {
              // A date and a negative exclude each other, so the negative is taken back before the
              // date is reported.
              if (pnnv?.value) pnnv.onChange(null);
              // An empty choice leaves the old date as it is, and the sheet still closes.
              if (chosen) onChange(chosen);
              close();
            }}
          />
        </FieldSheet>
      )}
      {pnnv && <NegativeList open={open === 'negatives'} onClose={close} field={box} pnnv={pnnv} onEmpty={() => onChange('')} />}
    </>
  );
}
