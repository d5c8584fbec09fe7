import {type ChangeEvent, type PointerEvent, useRef, useState} from 'react';

type Input = HTMLInputElement;
/**
 * What a slider shows, and what hears of it. A finger that scrolls the page may come down on it: what a finger sets
 * counts once it is lifted, and not at all when the browser takes it for scrolling. Mouse and keys count at once.
 */
export function useSlider(value: number, onChange: (value: number) => void) {
  const [held, setHeld] = useState<number>();
  const isHeld = useRef(false);
  const release = () => {
    isHeld.current = false;
    setHeld(undefined);
  };
  return {
    value: held ?? value,
    onPointerDown: ({pointerType}: PointerEvent<Input>) => {
      isHeld.current = pointerType !== 'mouse';
    },
    onPointerCancel: release,
    onPointerUp: ({currentTarget}: PointerEvent<Input>) => {
      const set = currentTarget.valueAsNumber;
      release();
      onChange(set);
    },
    onChange: ({target}: ChangeEvent<Input>) => (isHeld.current ? setHeld : onChange)(target.valueAsNumber),
  };
}
