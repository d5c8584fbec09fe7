import Trash from 'lucide-react/icons/trash';
import {type MouseEvent, type PointerEvent, type ReactNode, useEffect, useRef, useState} from 'react';

interface SwipeRowProps {
  /** One element: the row or card that slides aside. */
  readonly children: ReactNode;
  /** Text of the action under the row. */
  readonly label: string;
  /** What the row is about, for those who can't see it. */
  readonly name?: string;
  readonly onAction: () => void;
  /** The row has a button for it, too: keys needn't come here. */
  readonly isElsewhere?: boolean;
  readonly testId?: string;
  readonly actionTestId?: string;
}
/** As wide as the stylesheet makes the action. */
const ACTION = 88;
/** Less than this is a tap, or the start of a scroll. */
const SLACK = 10;

/** A row of a list that slides aside to its action: under a finger or a mouse, and when the keyboard reaches the action. */
export function SwipeRow({children, label, name, onAction, isElsewhere, testId, actionTestId}: SwipeRowProps) {
  const [open, setOpen] = useState(false);
  const row = useRef<HTMLLIElement>(null);
  /** Where the press began; `offset` is set once it slides the row. */
  const press = useRef<{readonly x: number; readonly y: number; offset?: number}>(null);

  useEffect(() => {
    if (!open) return;
    const closeOutside = ({target}: Event) => row.current?.contains(target as Node) || setOpen(false);
    document.addEventListener('pointerdown', closeOutside);
    return () => document.removeEventListener('pointerdown', closeOutside);
  }, [open]);

  const onPointerMove = ({clientX, clientY, pointerId}: PointerEvent) => {
    const start = press.current;
    if (!start || !row.current) return;
    const across = clientX - start.x;
    if (start.offset === undefined) {
      if (Math.abs(clientY - start.y) > SLACK) press.current = null;
      if (Math.abs(across) <= SLACK || !press.current) return;
      row.current.setPointerCapture(pointerId);
      row.current.dataset.swiping = '';
    }
    start.offset = Math.min(0, Math.max(-ACTION, across - (open ? ACTION : 0)));
    row.current.style.setProperty('--swipe', `${start.offset}px`);
  };
  const onPointerEnd = () => {
    if (press.current?.offset === undefined || !row.current) return;
    delete row.current.dataset.swiping;
    row.current.style.removeProperty('--swipe');
    setOpen(press.current.offset < -ACTION / 2);
  };
  /** The end of a swipe presses nothing, and a tap on a row that is open closes it. */
  const onClickCapture = (event: MouseEvent) => {
    const swiped = press.current?.offset !== undefined;
    press.current = null;
    const target = event.target as Element;
    if (!swiped && (!open || target.closest('.swipe-action') || !row.current?.contains(target))) return;
    event.stopPropagation();
    event.preventDefault();
    if (!swiped) setOpen(false);
  };
  const onPointerDown = ({clientX, clientY, target, pointerType}: PointerEvent) => {
    const selects = pointerType === 'mouse' && (target as Element).closest('input, textarea');
    // React also reports presses in the lists that fields of this row have opened over the page.
    press.current = row.current?.contains(target as Node) && !selects ? {x: clientX, y: clientY} : null;
  };
  return (
    <li
      className="swipe-row"
      ref={row}
      data-testid={testId}
      data-open={open || undefined}
      onPointerDown={onPointerDown}
      onPointerMove={onPointerMove}
      onPointerUp={onPointerEnd}
      onPointerCancel={onPointerEnd}
      onClickCapture={onClickCapture}
    >
      {children}
      {/* After the row: who goes through a list by keys opens it before it can be deleted */}
      <button
        type="button"
        className="swipe-action"
        aria-label={name && `${label} ${name}`}
        tabIndex={isElsewhere ? -1 : undefined}
        data-testid={actionTestId}
        onClick={onAction}
      >
        <Trash className="icon" />
        {label}
      </button>
    </li>
  );
}
