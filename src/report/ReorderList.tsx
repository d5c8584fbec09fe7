/*
 * Shows the events as rows that can be dragged by a handle or pressed, and opens the time popover
 * for either. A drag starts at the handle, a loop of animation frames moves the row and scrolls
 * the page, and letting go turns the new place into a move. While the popover is open the dragged
 * row stays where it was dropped; closing it clears both, and the order again comes from the state
 * alone.
 */
import GripVertical from 'lucide-react/icons/grip-vertical';
import {memo, type PointerEvent, useEffect, useRef, useState} from 'react';
import {useStable} from '../controls/useStable';
import {phiMark} from '../platform/PhiLabel';
import {useValue} from '../platform/useApp';
import type {TimelineItem} from './engine/timeline';
import {ItemCells} from './ItemCells';
import {isMovable, type Move, moveTo} from './reorder';
import {TimesReorderPopover} from './TimesReorderPopover';

interface RowProps {
  readonly item: TimelineItem;
  readonly selected: boolean;
  readonly onPress: (item: TimelineItem) => void;
}
/**
 * Memoised because a drag renders the list again at each change of place; this helps only while
 * `item` and `onPress` keep their identity.
 */
const Row = memo(function Row({item, selected, onPress}: RowProps) {
  const cells = <ItemCells item={item} />;
  return (
    <li data-key={item.key} data-selected={selected || undefined}>
      {isMovable(item) ? (
        <>
          <button type="button" className="row timeline-item" onClick={() => onPress(item)}>
            {cells}
          </button>
          <span className="icon-button" data-handle>
            <GripVertical className="icon" />
          </span>
        </>
      ) : (
        <div className="row timeline-item">{cells}</div>
      )}
    </li>
  );
});

/** Rows whose middle lies above the finger stand above the dragged one. */
const placeAt = (list: HTMLElement, key: string, y: number) =>
  [...list.children].filter(row => {
    const {top, height} = row.getBoundingClientRect();
    // With rows 50 pixels high and the second of three dragged, a finger at 130 has the middles 25
    // and 125 above it: place 2, the last. The dragged row is left out, so the count is an index
    // into the list without it.
    return (row as HTMLElement).dataset.key !== key && top + height / 2 < y;
  }).length;
/** So near the list's edge, in pixels, a drag scrolls it. */
const EDGE = 72;

/** The events, to be dragged to where they belong or pressed to correct their time. */
export function ReorderList() {
  const items = useValue(({timeline}) => timeline.filteredItems ?? timeline.items);
  /** Stays in its new place until its time is set there. */
  const [dragged, setDragged] = useState<{readonly item: TimelineItem; readonly place: number}>();
  const [move, setMove] = useState<Move>();
  const list = useRef<HTMLUListElement>(null);
  // A ref, since the pointer moves often and only the frame loop needs its position.
  const finger = useRef(0);
  const isDragging = dragged !== undefined && !move;

  // Runs by frames and not by pointer events: near an edge the rows scroll under a finger that
  // holds still, and the place must still follow.
  useEffect(() => {
    const rows = list.current;
    const content = rows?.closest('.content');
    if (!isDragging || !rows || !content) return;
    let frame = requestAnimationFrame(function follow() {
      const {top, bottom} = content.getBoundingClientRect();
      const y = finger.current;
      if (y < top + EDGE) content.scrollBy(0, -8);
      if (y > bottom - EDGE) content.scrollBy(0, 8);
      // The effect doesn't restart when the place changes, so the current drag comes from the
      // updater's argument. Returning the same object spares a render.
      setDragged(now => {
        const place = now && placeAt(rows, now.item.key, y);
        return !now || place === undefined || place === now.place ? now : {...now, place};
      });
      frame = requestAnimationFrame(follow);
    });
    return () => cancelAnimationFrame(frame);
  }, [isDragging]);

  const placeOf = ({key}: TimelineItem) => items.findIndex(item => item.key === key);
  const onPointerDown = ({target, pointerId, clientY}: PointerEvent) => {
    // From the handle up to its row. A press elsewhere finds no key, thus no item, and starts no
    // drag.
    const key = (target as Element).closest('[data-handle]')?.closest<HTMLElement>('[data-key]')?.dataset.key;
    const item = items.find(item => item.key === key);
    if (!item) return;
    // The list itself follows the finger: a row loses it while it is put elsewhere.
    list.current?.setPointerCapture(pointerId);
    // Set before the drag begins, or the first frame would use the position of an earlier one.
    finger.current = clientY;
    setDragged({item, place: placeOf(item)});
  };
  const onPointerUp = () => {
    if (!dragged) return;
    // Dropped where it was: there is no new time to ask for.
    if (dragged.place === placeOf(dragged.item)) setDragged(undefined);
    else setMove(moveTo(items, dragged.item, dragged.place));
  };
  // A press is a move to the place the item already has, so the same popover corrects its time.
  const onPress = useStable((item: TimelineItem) => setMove(moveTo(items, item, placeOf(item))));
  const onClose = () => {
    setMove(undefined);
    setDragged(undefined);
  };
  // Taken out first, then put in: `place` counts the rows without the dragged one.
  const rows = dragged ? items.filter(({key}) => key !== dragged.item.key).toSpliced(dragged.place, 0, dragged.item) : items;
  return (
    <>
      <ul
        className="list reorder"
        {...phiMark(true)}
        ref={list}
        onPointerDown={onPointerDown}
        onPointerMove={({clientY}) => {
          finger.current = clientY;
        }}
        onPointerUp={onPointerUp}
        onPointerCancel={() => setDragged(undefined)}
      >
        {rows.map(item => (
          <Row key={item.key} item={item} selected={item.key === (move ?? dragged)?.item.key} onPress={onPress} />
        ))}
      </ul>
      {move && <TimesReorderPopover move={move} onClose={onClose} />}
    </>
  );
}
