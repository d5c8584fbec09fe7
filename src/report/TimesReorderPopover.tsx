/*
 * Asks for the time of an event that was moved or pressed, and stores it in the timeline. If a gap
 * between the neighbours can be worked out, a slider and two buttons pick a minute counted from
 * its start; otherwise time and date are entered in a row of fields. Both ways change the same
 * moment, which stays in this component until Save puts the changed item. Cancel and Escape close
 * without storing.
 */
import {Dialog} from '@base-ui/react/dialog';
import Minus from 'lucide-react/icons/minus';
import Plus from 'lucide-react/icons/plus';
import {useCallback, useState} from 'react';
import {keepInSight} from '../controls/fields/keepInSight';
import {TimesRow} from '../controls/fields/TimesRow';
import {minutesBetween, stripSeconds} from '../platform/dateTime';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {instantOf} from './engine/instant';
import {type TimelineItem, timeline} from './engine/timeline';
import {gapOf, isComplete, type Moment, type Move, momentAfter, movedItem} from './reorder';

interface RangeProps {
  readonly gap: NonNullable<ReturnType<typeof gapOf>>;
  readonly move: Move;
  readonly moment: Moment;
  readonly onChange: (moment: Moment) => void;
}
/** Any minute between the neighbours on the slider, and beyond them by the buttons. */
function Range({gap, move, moment: {time, date}, onChange}: RangeProps) {
  const withSeconds = useValue(({configurations}) => Boolean(configurations.serviceConfig.DISPLAY_SECONDS));
  // Derived from the moment on each render, so the slider and the buttons can't drift apart. With
  // a gap from 10:00 and a moment of 10:07 this is 7, and the minus button asks for minute 6,
  // which is 10:06.
  const minutes = minutesBetween(gap.start, instantOf(date, time));
  // No limit here: the buttons may go below 0 or past the gap's length. The slider's thumb then
  // rests at its end while the output shows the real time.
  const change = (next: number) => onChange(momentAfter(gap.start, next));
  // The neighbour may be missing, at either end of the list; its span is then empty but keeps its
  // place beside the slider.
  const neighbour = (item: TimelineItem | undefined) => (
    <span>
      {stripSeconds(item?.labelHeader ?? '', withSeconds)}
      <small>{item?.subHeader}</small>
    </span>
  );
  return (
    <>
      <p>{move.item.event}</p>
      <div className="pad-bar">
        <button type="button" className="icon-button" aria-label="One minute earlier" onClick={() => change(minutes - 1)}>
          <Minus className="icon" />
        </button>
        <output>
          {stripSeconds(time, false)}
          <small>{date}</small>
        </output>
        <button type="button" className="icon-button" aria-label="One minute later" onClick={() => change(minutes + 1)}>
          <Plus className="icon" />
        </button>
      </div>
      <div className="pad-bar">
        {neighbour(move.above)}
        <input
          className="slider"
          type="range"
          min={0}
          max={gap.minutes}
          value={minutes}
          aria-label="Times Range"
          aria-valuetext={stripSeconds(time, false)}
          onChange={event => change(event.target.valueAsNumber)}
        />
        {neighbour(move.below)}
      </div>
    </>
  );
}

/** Asks when an event happened that was put between two others. */
export function TimesReorderPopover({move, onClose}: {readonly move: Move; readonly onClose: () => void}) {
  const {put} = useApp();
  const {key, event, labelHeader, subHeader} = move.item;
  // Worked out once when the popover opens, so title and controls don't change during the entry. A
  // different move needs a newly mounted popover.
  const [gap] = useState(() => gapOf(move));
  // Starts in the middle of the gap, in whole minutes: 15 minutes give minute 7. Without a gap it
  // starts from the item's own time and date.
  const [moment, setMoment] = useState<Moment>(() =>
    gap ? momentAfter(gap.start, Math.floor(gap.minutes / 2)) : {time: labelHeader.trim(), date: subHeader.trim()},
  );
  // Looked up at each use and not kept, so a row drawn anew is still found. It anchors the popover
  // and gets the focus back on closing.
  const row = useCallback(() => document.getElementById(`${key}_col`), [key]);
  // Its identity must hold between renders: React calls a new ref function again, and each step of
  // the slider would then place the popup anew.
  const atRow = useCallback(
    (popup: HTMLElement | null) => {
      const anchor = row();
      return popup && anchor ? keepInSight(anchor, popup) : undefined;
    },
    [row],
  );
  const title = gap ? 'Modify Event Time' : 'Set Event Time';
  const save = () => {
    // Stored before closing, since onClose takes away the move and with it this popover.
    put(timeline.do.SET_EDITED_ITEM({payload: movedItem(move.item, moment)}));
    onClose();
  };
  // `open` is fixed, so the dialog goes only when the parent drops it. Of the dialog's own reasons
  // only Escape is passed on: a press beside it doesn't discard the time.
  return (
    <Dialog.Root open onOpenChange={(_, {reason}) => reason === 'escape-key' && onClose()}>
      <Dialog.Portal>
        <Dialog.Backdrop className="shade" />
        <Dialog.Popup ref={atRow} className="popover card event-time" finalFocus={() => row()?.closest('button')}>
          <Dialog.Title>{title}</Dialog.Title>
          {gap ? (
            <Range gap={gap} move={move} moment={moment} onChange={setMoment} />
          ) : (
            <TimesRow label={event} {...moment} onChange={changed => setMoment(now => ({...now, ...changed}))} />
          )}
          <div className="buttons">
            <button type="button" className="button" onClick={onClose}>
              {text('common.buttons.Cancel')}
            </button>
            <button type="button" className="button primary" disabled={!isComplete(moment)} onClick={save}>
              {text('common.buttons.Save')}
            </button>
          </div>
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
