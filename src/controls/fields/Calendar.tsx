/*
 * Shows one month as a grid of day buttons, with an optional choice of time, and hands the result
 * back as text. The chosen day, the time and the month in view are separate states: paging through
 * months leaves the choice alone, and choosing another day keeps the time. Save joins day and time
 * again. The text from the props is read once at mount, so a later value needs a new mount to
 * show.
 */
import ChevronLeft from 'lucide-react/icons/chevron-left';
import ChevronRight from 'lucide-react/icons/chevron-right';
import {type KeyboardEvent, useLayoutEffect, useRef, useState} from 'react';
import {text} from '../../resources/text';
import {addDays, addMonths, type CalendarDate, calendarNow, calendarText, monthDays, parseCalendarText} from './calendarDate';

interface CalendarProps {
  readonly value: string;
  readonly withTime: boolean;
  readonly onCancel: () => void;
  /**
   * Without it there is no Clear button.
   */
  readonly onClear?: () => void;
  /** Given the date as text; empty when none was chosen. */
  readonly onSave: (value: string) => void;
}
/**
 * Days to move per arrow key; up and down move a week, which is one row of the grid.
 */
const STEPS: Record<string, number> = {ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7};
/**
 * Two-digit labels from zero: count(3) gives 00, 01, 02. The position of a label is also its
 * numeric value.
 */
const count = (numbers: number) => Array.from({length: numbers}, (_, n) => String(n).padStart(2, '0'));

/** A month of days to choose from; nothing leaves it before Save. */
export function Calendar({value, withTime, onCancel, onClear, onSave}: CalendarProps) {
  // Taken once, so the day marked as today and the fallback time stay the same while the calendar
  // is mounted.
  const [now] = useState(calendarNow);
  const [chosen, setChosen] = useState(() => parseCalendarText(value));
  const [time, setTime] = useState(() => ({hours: (chosen ?? now).hours, minutes: (chosen ?? now).minutes}));
  const [shown, setShown] = useState<Pick<CalendarDate, 'year' | 'month'>>(chosen ?? now);
  const days = useRef<HTMLDivElement>(null);
  // Months count from 1 here but from 0 in Date, so 3 becomes 2, which is March.
  const name = new Date(shown.year, shown.month - 1).toLocaleDateString('en-US', {month: 'long', year: 'numeric'});
  // Zero means the choice lies outside the month in view or there is none. No day matches it, and
  // the first of the month takes the tab stop instead.
  const chosenDay = chosen?.year === shown.year && chosen.month === shown.month ? chosen.day : 0;

  // Set by the arrow keys only, so that focus follows them but isn't pulled into the grid by a
  // click, by paging or at mount. Focus has to wait for the render, because the newly selected
  // button may belong to another month.
  const walked = useRef(false);
  useLayoutEffect(() => {
    if (walked.current) days.current?.querySelector<HTMLElement>('[data-selected]')?.focus();
    walked.current = false;
  });
  const walk = (event: KeyboardEvent) => {
    // Other keys have no step and keep their usual effect, such as Tab and Enter.
    const step = STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    // From day 10, ArrowDown asks for 7 days later, the 17th. Without a chosen day in view, the
    // first arrow press selects day 1, whichever arrow it is. The day comes last in the spread
    // because shown can carry a day of its own.
    const next = addDays(chosen && chosenDay ? chosen : {...now, ...shown, day: 1}, chosenDay ? step : 0);
    walked.current = true;
    setChosen(next);
    // The view follows the choice when a step leaves the month.
    setShown(next);
  };
  // Save lays this time over the chosen date, so the hours and minutes inside chosen don't count.
  // In a month other than the current one, changing the time without a chosen day selects nothing,
  // and Save then gives an empty text.
  const changeTime = (changed: Partial<typeof time>) => {
    setTime({...time, ...changed});
    // Today is marked in its month: who only sets the time means today.
    if (!chosen && shown.month === now.month && shown.year === now.year) setChosen(now);
  };
  return (
    <>
      <div className="pad-bar">
        <button type="button" className="icon-button" aria-label="Previous month" onClick={() => setShown(addMonths(shown, -1))}>
          <ChevronLeft className="icon" />
        </button>
        <b aria-live="polite">{name}</b>
        <button type="button" className="icon-button" aria-label="Next month" onClick={() => setShown(addMonths(shown, 1))}>
          <ChevronRight className="icon" />
        </button>
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset can't be laid out as a grid everywhere */}
      <div className="calendar" role="group" aria-label={name} ref={days} onKeyDown={walk}>
        {['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'].map(day => (
          <small key={day}>{day[0]}</small>
        ))}
        {monthDays(shown.year, shown.month).map((day, n) =>
          day ? (
            <button
              key={day}
              type="button"
              data-selected={day === chosenDay || undefined}
              aria-pressed={day === chosenDay}
              aria-current={day === now.day && shown.month === now.month && shown.year === now.year ? 'date' : undefined}
              tabIndex={day === (chosenDay || 1) ? 0 : -1}
              onClick={() => setChosen({...now, ...shown, day})}
            >
              {day}
            </button>
          ) : (
            <span key={-n} />
          ),
        )}
      </div>
      {withTime && (
        <div className="clock">
          {(['hours', 'minutes'] as const).map(part => (
            <label key={part} className="field-box">
              <span className="field-label">{part === 'hours' ? 'Hour' : 'Minute'}</span>
              <select className="field-value" value={time[part]} onChange={event => changeTime({[part]: Number(event.target.value)})}>
                {count(part === 'hours' ? 24 : 60).map((label, n) => (
                  <option key={label} value={n}>
                    {label}
                  </option>
                ))}
              </select>
            </label>
          ))}
        </div>
      )}
      <div className="pad-bar">
        <button type="button" className="button plain" onClick={onCancel}>
          {text('common.buttons.Cancel')}
        </button>
        {onClear && (
          <button type="button" className="button plain" onClick={onClear}>
            {text('common.buttons.Clear')}
          </button>
        )}
        <button type="button" className="button plain" onClick={() => onSave(chosen ? calendarText({...chosen, ...time}, withTime) : '')}>
          {text('common.buttons.Save')}
        </button>
      </div>
    </>
  );
}
