import {Dialog} from '@base-ui/react/dialog';
import {Popover} from '@base-ui/react/popover';
import {type MouseEvent, type ReactNode, type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState} from 'react';
import {text} from '../../resources/text';
import {BOUNCE} from '../isBounce';

/** A form takes the whole screen of a phone and stands in the middle of a tablet's. */
type Form = 'popover' | 'modal' | 'sheet' | 'form';
/** What opens where there is room, and on phones. */
export type Forms = readonly [roomy: Form, phone: Form];

interface ListPopupProps {
  readonly open: boolean;
  /** A press outside or the Escape key. */
  readonly onClose: () => void;
  /** What is chosen in it waits for its Save: once something was pressed in it, a press outside loses nothing and leaves it open. */
  readonly isDraft?: boolean;
  /** The field's button: the popover hangs there, and the focus returns there. */
  readonly anchor: RefObject<HTMLElement | null>;
  readonly label: string;
  /** Test ids of the forms; a sheet has the modal's. */
  readonly testIds: {readonly modal?: string; readonly popover?: string};
  /** The same for element ids. */
  readonly ids?: {readonly modal: string; readonly popover: string};
  readonly forms?: Forms;
  /** Further classes. */
  readonly className?: string;
  /** A function gets what closes the list once the crew has seen its choice. */
  readonly children: ReactNode | ((closeSoon: () => void) => ReactNode);
}
/** Where there is room, what a field opens stands beside it; as in the stylesheet. */
const ROOMY = '(min-width: 768px) and (min-height: 500px)';
/** Long enough to see what was chosen. */
const CLOSE_DELAY = 250;

/** Alerts that a choice has opened keep the focus, and would give it back to the list, which is gone by then. */
function focusAfterAlerts(field: RefObject<HTMLElement | null>) {
  const focus = () => {
    field.current?.focus({preventScroll: true});
    // One answer may lead to the next question.
    focusAfterAlerts(field);
  };
  document.querySelector('dialog:modal')?.addEventListener('close', focus, {once: true});
}

/** What a field with a list opens: the whole screen on phones, a popover that can be resized beside the field on larger ones. */
export function ListPopup(props: ListPopupProps) {
  const [shown, setShown] = useState(false);
  if (props.open && !shown) setShown(true);
  // Nothing stands in the page until it opens: a page of fifty fields stays light.
  return shown && <OpenPopup {...props} onClosed={() => setShown(false)} />;
}

function OpenPopup({
  open,
  onClose,
  onClosed,
  isDraft,
  anchor,
  label,
  testIds,
  ids,
  forms = ['popover', 'modal'],
  className = '',
  children,
}: ListPopupProps & {readonly onClosed: () => void}) {
  const [form] = useState(() => forms[matchMedia(ROOMY).matches ? 0 : 1]);
  // A finger gets the list, not the screen's keyboard over it; who came by the keyboard goes on typing.
  const [typing] = useState(() => !matchMedia('(pointer: coarse)').matches || anchor.current?.matches(':focus-visible'));
  const [entered, setEntered] = useState(false);
  useLayoutEffect(() => setEntered(true), []);
  const popup = useRef<HTMLDivElement>(null);
  const [since] = useState(() => performance.now());
  const isTouched = useRef(false);
  const [isDone, setIsDone] = useState(false);
  if (isDone && !open) setIsDone(false);
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (!isDone) return;
    const timer = setTimeout(() => close(), CLOSE_DELAY);
    return () => clearTimeout(timer);
  }, [isDone]);
  const root = {
    modal: true,
    open: open && entered,
    // The press that opened it may bounce beside it.
    onOpenChange: (next: boolean, {event, reason}: {readonly event: Event; readonly reason: string}) =>
      next || (reason === 'outside-press' && (event.timeStamp - since < BOUNCE || (isDraft && isTouched.current))) || onClose(),
    onOpenChangeComplete: (next: boolean) => next || onClosed(),
  };
  const frame = {
    ref: popup,
    'aria-label': label,
    initialFocus: () => typing || popup.current,
    finalFocus: () => {
      focusAfterAlerts(anchor);
      return anchor.current;
    },
    // The first tap counts: a list on its way out is deaf.
    onClickCapture: (event: MouseEvent) => {
      if (isDone || !open) event.stopPropagation();
      isTouched.current = true;
    },
  };
  const content = typeof children === 'function' ? children(() => setIsDone(true)) : children;
  return form === 'popover' ? (
    <Popover.Root {...root}>
      <Popover.Portal>
        <Popover.Positioner className="positioner" anchor={anchor} align="start" sideOffset={4} collisionPadding={8}>
          <Popover.Popup
            {...frame}
            className={`popover resizable ${className}`}
            {...(ids && {id: ids.popover})}
            data-testid={testIds.popover}
          >
            {content}
            <Popover.Close className="visually-hidden" tabIndex={-1}>
              {text('common.buttons.Close')}
            </Popover.Close>
          </Popover.Popup>
        </Popover.Positioner>
      </Popover.Portal>
    </Popover.Root>
  ) : (
    <Dialog.Root {...root}>
      <Dialog.Portal>
        {form !== 'modal' && <Dialog.Backdrop className="shade" />}
        <Dialog.Popup
          {...frame}
          className={`${form === 'form' ? 'modal form' : form} ${className}`}
          {...(ids && {id: ids.modal})}
          data-testid={testIds.modal}
        >
          {content}
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
