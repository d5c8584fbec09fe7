import {Dialog} from '@base-ui/react/dialog';
import {type KeyboardEvent, type ReactNode, type RefObject, useCallback, useState} from 'react';
import {deafAtFirst} from '../isBounce';
import {keepInSight} from './keepInSight';

interface FieldSheetProps {
  readonly label: string;
  /** The field's box: the sheet stands at it, and the focus goes back to it. */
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

/** Holds keys or a calendar while its field stays in sight: beside the field, along the bottom of a phone held upright. Mounted only while open. */
export function FieldSheet({label, field, onClose, testId, takesFocus = false, onKeyDown, children}: FieldSheetProps) {
  const [onFirstClick] = useState(deafAtFirst);
  const sheet = useCallback(
    (popup: HTMLElement | null) => (popup && field.current ? keepInSight(field.current, popup) : undefined),
    [field],
  );
  return (
    <Dialog.Root
      open
      modal={false}
      onOpenChange={(_, {event, reason}) => {
        // What is asked over it takes the focus for a while only
        if (isAlert(event.target) || isAlert((event as FocusEvent).relatedTarget)) return;
        // The box and the cross beside it don't count as outside
        const own = field.current?.parentElement?.contains(event.target as Node);
        if (reason !== 'outside-press' || !own) onClose();
      }}
    >
      <Dialog.Portal>
        <Dialog.Popup
          ref={sheet}
          className="sheet beside"
          aria-label={label}
          data-testid={testId}
          onClickCapture={onFirstClick}
          onKeyDown={onKeyDown}
          initialFocus={takesFocus}
          finalFocus={() => (isElsewhere(field.current) ? false : field.current)}
        >
          {children}
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
