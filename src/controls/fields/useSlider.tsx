import {type ChangeEvent, type PointerEvent, type TouchEvent, useRef, useState} from 'react';
import {LONGEST_TAP} from '../isBounce';

type Input = HTMLInputElement;
/** Width of the knob in px, as in the stylesheet, and how far from its middle a finger takes it. */
const KNOB = 32;
const REACH = 28;
/** A finger that rests or taps moves as much. */
const SLACK = 10;

/** Where a value stands on the slider, in px from its left end. */
const placeOf = ({min, max, clientWidth}: Input, value: number) =>
  KNOB / 2 + ((value - Number(min)) / (Number(max) - Number(min))) * (clientWidth - KNOB);
/** The step nearest to a place. */
function valueAt({min, max, step, clientWidth}: Input, place: number): number {
  const [least, most, one] = [Number(min), Number(max), Number(step) || 1];
  const steps = Math.round((((place - KNOB / 2) / (clientWidth - KNOB)) * (most - least)) / one);
  return Math.min(most, Math.max(least, least + steps * one));
}

/**
 * What a slider shows, and what hears of it. Mouse and keys count at once. Fingers scroll the page and hands rest on it: they
 * move the knob alone, not the line, and count when they are lifted. A tap on the knob says that it stands where it should.
 */
export function useSlider(value: number, onChange: (value: number) => void) {
  const [dragged, setDragged] = useState<number>();
  /** The finger that has taken the knob. */
  const finger = useRef<{readonly id: number; readonly x: number; readonly y: number; readonly since: number; to?: number}>(undefined);
  const fingers = useRef(0);
  const count = ({targetTouches}: TouchEvent) => {
    fingers.current = targetTouches.length;
  };
  const release = () => {
    finger.current = undefined;
    setDragged(undefined);
  };
  return {
    value: dragged ?? value,
    onPointerDown: ({currentTarget, pointerType, pointerId, clientX, clientY, timeStamp}: PointerEvent<Input>) => {
      const knob = currentTarget.getBoundingClientRect().left + placeOf(currentTarget, value);
      if (pointerType === 'mouse' || finger.current || Math.abs(clientX - knob) > REACH) return;
      finger.current = {id: pointerId, x: clientX, y: clientY, since: timeStamp};
    },
    onPointerMove: ({currentTarget, pointerId, clientX, clientY}: PointerEvent<Input>) => {
      const {current} = finger;
      if (current?.id !== pointerId) return;
      const [across, down] = [clientX - current.x, Math.abs(clientY - current.y)];
      if (current.to === undefined) {
        // It scrolls, though the browser may not say so: there may be two.
        if (down > SLACK && down > Math.abs(across)) return release();
        if (Math.abs(across) < SLACK) return;
      }
      current.to = valueAt(currentTarget, placeOf(currentTarget, value) + across);
      setDragged(current.to);
    },
    onPointerCancel: release,
    onPointerUp: ({currentTarget, pointerType, pointerId, timeStamp}: PointerEvent<Input>) => {
      if (pointerType === 'mouse') return onChange(currentTarget.valueAsNumber);
      const {current} = finger;
      if (current?.id !== pointerId) return;
      release();
      if (current.to !== undefined || timeStamp - current.since < LONGEST_TAP) onChange(current.to ?? value);
    },
    onTouchStart: count,
    onTouchCancel: count,
    onTouchEnd: (event: TouchEvent) => {
      count(event);
      // Else the browser presses the line where the finger was.
      if (event.cancelable) event.preventDefault();
    },
    // Browsers move the knob to any finger on the line.
    onChange: ({target}: ChangeEvent<Input>) => {
      if (!fingers.current) onChange(target.valueAsNumber);
    },
  };
}
