import {Popover} from '@base-ui/react/popover';
import {type ReactNode, type RefObject, useCallback, useState} from 'react';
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
  return at !== field && at !== document.body && !at?.closest('[role=dialog]');
};

/** Holds keys or a calendar while its field stays in sight: at the field on tablets, along the bottom on phones. Mounted only while open. */
export function FieldSheet({label, field, onClose, testId, takesFocus = false, children}: FieldSheetProps) {
  const [narrow] = useState(() => matchMedia('(width < 768px)').matches);
  const sheet = useCallback((popup: HTMLElement | null) => (popup ? keepInSight(field.current, popup) : undefined), [field]);
  return (
    <Popover.Root
      open
      modal={takesFocus ? 'trap-focus' : false}
      onOpenChange={(_, {event, reason}) => {
        // The box and the cross beside it don't count as outside
        const own = field.current?.parentElement?.contains(event.target as Node);
        if (reason !== 'outside-press' || !own) onClose();
      }}
    >
      <Popover.Portal>
        <Popover.Positioner
          className={narrow ? 'along-bottom' : 'positioner'}
          anchor={field}
          align="start"
          sideOffset={4}
          collisionPadding={8}
          collisionAvoidance={{fallbackAxisSide: 'end'}}
        >
          <Popover.Popup
            ref={narrow ? sheet : undefined}
            className={narrow ? 'sheet' : 'popover'}
            aria-label={label}
            data-testid={testId}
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
