import {Dialog} from '@base-ui/react/dialog';
import {Popover} from '@base-ui/react/popover';
import {type KeyboardEvent, type ReactNode, type RefObject, useCallback, useState} from 'react';
import {ROOMY} from '../choices/ListPopup';
import {deafAtFirst} from '../isBounce';
import {keepInSight} from './keepInSight';

interface FieldSheetProps {
  readonly label: string;
  /** The field's box: the popover stands at it, and the focus goes back to it. */
  readonly field: RefObject<HTMLElement | null>;
  readonly onClose: () => void;
  readonly testId?: string;
  /** The focus goes into it; else it stays at the field. */
  readonly takesFocus?: boolean;
  readonly onKeyDown?: (event: KeyboardEvent) => void;
  readonly children: ReactNode;
}
/** Who has gone on to another field stays there. */
const isElsewhere = (field: Element | null) => {
  const at = document.activeElement;
  const popup = at?.closest('[role=dialog]');
  return at !== field && at !== document.body && (!popup || popup.contains(field));
};

const isAlert = (target: EventTarget | null | undefined) => target instanceof Element && target.closest('[role=alertdialog]') !== null;

/** A low screen has no room for both one above the other: the field begins in one half, the sheet stands in the other. */
const otherHalf = (field: Element | null) => ((field?.getBoundingClientRect().left ?? 0) < innerWidth / 2 ? 'right' : 'left');

/** Holds keys or a calendar while its field stays in sight: at the field on tablets, along an edge of the screen on phones. Mounted only while open. */
export function FieldSheet({label, field, onClose, testId, takesFocus = false, onKeyDown, children}: FieldSheetProps) {
  const [isRoomy] = useState(() => matchMedia(ROOMY).matches);
  const [half] = useState(() => otherHalf(field.current));
  const [onFirstClick] = useState(deafAtFirst);
  const sheet = useCallback((popup: HTMLElement | null) => (popup ? keepInSight(field.current, popup) : undefined), [field]);
  const Part = isRoomy ? Popover : Dialog;
  const popup = (
    <Part.Popup
      ref={isRoomy ? undefined : sheet}
      className={isRoomy ? 'popover' : 'sheet'}
      data-half={half}
      aria-label={label}
      data-testid={testId}
      onClickCapture={onFirstClick}
      onKeyDown={onKeyDown}
      initialFocus={takesFocus}
      finalFocus={() => (isElsewhere(field.current) ? false : field.current)}
    >
      {children}
    </Part.Popup>
  );
  return (
    <Part.Root
      open
      modal={false}
      onOpenChange={(_: boolean, {event, reason}: {readonly event: Event; readonly reason: string}) => {
        // What is asked over it takes the focus for a while only
        if (isAlert(event.target) || isAlert((event as FocusEvent).relatedTarget)) return;
        // The box and the cross beside it don't count as outside
        const own = field.current?.parentElement?.contains(event.target as Node);
        if (reason !== 'outside-press' || !own) onClose();
      }}
    >
      <Part.Portal>
        {isRoomy ? (
          <Popover.Positioner className="positioner" anchor={field} align="start" sideOffset={4} collisionPadding={8}>
            {popup}
          </Popover.Positioner>
        ) : (
          popup
        )}
      </Part.Portal>
    </Part.Root>
  );
}
