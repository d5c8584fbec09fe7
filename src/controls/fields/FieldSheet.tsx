import {Popover} from '@base-ui/react/popover';
import {type ReactNode, type RefObject, useCallback, useState} from 'react';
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
  readonly children: ReactNode;
}
/** Who has gone on to another field stays there. */
const isElsewhere = (field: Element | null) => {
  const at = document.activeElement;
  const popup = at?.closest('[role=dialog]');
  return at !== field && at !== document.body && (!popup || popup.contains(field));
};

const isAlert = (target: EventTarget | null | undefined) => target instanceof Element && target.closest('[role=alertdialog]') !== null;

/** Short screens have no room above or below a field: the popover goes to the other side of the screen. */
function placeFor(field: Element | null): 'positioner' | 'along-bottom' | 'along-left' | 'along-right' {
  if (innerWidth < 768) return 'along-bottom';
  if (innerHeight >= 500 || !field) return 'positioner';
  const {left, right} = field.getBoundingClientRect();
  return (left + right) / 2 < innerWidth / 2 ? 'along-right' : 'along-left';
}

/** Holds keys or a calendar while its field stays in sight: at the field on tablets, along the bottom on phones. Mounted only while open. */
export function FieldSheet({label, field, onClose, testId, takesFocus = false, children}: FieldSheetProps) {
  const [place] = useState(() => placeFor(field.current));
  const [onFirstClick] = useState(deafAtFirst);
  const isSheet = place === 'along-bottom';
  const sheet = useCallback((popup: HTMLElement | null) => (popup ? keepInSight(field.current, popup) : undefined), [field]);
  return (
    <Popover.Root
      open
      modal={takesFocus ? 'trap-focus' : false}
      onOpenChange={(_, {event, reason}) => {
        // What is asked over it takes the focus for a while only
        if (isAlert(event.target) || isAlert((event as FocusEvent).relatedTarget)) return;
        // The box and the cross beside it don't count as outside
        const own = field.current?.parentElement?.contains(event.target as Node);
        if (reason !== 'outside-press' || !own) onClose();
      }}
    >
      <Popover.Portal>
        <Popover.Positioner className={place} anchor={field} align="start" sideOffset={4} collisionPadding={8}>
          <Popover.Popup
            ref={isSheet ? sheet : undefined}
            className={isSheet ? 'sheet' : 'popover'}
            aria-label={label}
            data-testid={testId}
            onClickCapture={onFirstClick}
            initialFocus={takesFocus}
            finalFocus={() => (isElsewhere(field.current) ? false : field.current)}
          >
            {children}
          </Popover.Popup>
        </Popover.Positioner>
      </Popover.Portal>
    </Popover.Root>
  );
}
