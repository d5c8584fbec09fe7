import X from 'lucide-react/icons/x';
import {type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef} from 'react';

interface ToastProps {
  readonly text: ReactNode;
  readonly onClose: () => void;
  readonly icon?: ReactNode;
  readonly tone?: 'warning' | 'danger';
  /** Closes by itself after so many milliseconds, and lets taps through until then; without, it stays. */
  readonly duration?: number;
  readonly testId?: string;
}
/** Who puts a finger down sooner, in milliseconds, has aimed at the page as it was before it moved. */
const REACTION = 400;
/** A finger that rests longer on the screen presses nothing. */
const LONGEST_PRESS = 500;
/** Lets such presses do nothing: another medication has come into the place of the one that was meant. Gives what is to be told of each move. */
function missStrayPresses(signal: AbortSignal) {
  let moved = Number.NEGATIVE_INFINITY;
  let down = moved;
  const hear = (press: MouseEvent) => {
    const isStray = press.detail > 0 && down - moved < REACTION && press.timeStamp - moved < REACTION + LONGEST_PRESS;
    if (!isStray || !(press.target as Partial<Element>).closest?.('.page > main, .subbar')) return;
    press.preventDefault();
    press.stopPropagation();
  };
  addEventListener('pointerdown', ({timeStamp}) => (down = timeStamp), {capture: true, signal});
  addEventListener('click', hear, {capture: true, signal});
  return () => {
    moved = performance.now();
  };
}
/** An error stays until it is closed: the page's content makes room, so that it hides nothing that is needed meanwhile. */
function useRoom(needed: boolean) {
  const toast = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const {current} = toast;
    if (!needed || !current) return;
    const {style} = document.documentElement;
    const shown = new AbortController();
    const noteMove = missStrayPresses(shown.signal);
    const observer = new ResizeObserver(() => {
      const height = `${current.offsetHeight}px`;
      // One behind a dialog that shows the same is hidden, and comes back as it was.
      if (!current.offsetHeight || style.getPropertyValue('--toast') === height) return;
      style.setProperty('--toast', height);
      noteMove();
    });
    observer.observe(current);
    return () => {
      observer.disconnect();
      shown.abort();
      style.removeProperty('--toast');
    };
  }, [needed]);
  return toast;
}

/** News on top of the screen that need no answer. */
export function Toast({text, onClose, icon, tone = undefined, duration, testId}: ToastProps) {
  const close = useEffectEvent(onClose);
  const toast = useRoom(tone === 'danger' && duration === undefined);
  useEffect(() => {
    if (duration === undefined) return;
    const timer = setTimeout(() => close(), duration);
    return () => clearTimeout(timer);
  }, [duration]);
  return (
    <div className="toasts">
      <div
        className={`toast ${tone ?? ''} ${duration ? 'passing' : ''}`}
        ref={toast}
        role={tone === 'danger' ? 'alert' : 'status'}
        data-testid={testId}
      >
        {icon}
        <span>{text}</span>
        <button type="button" className="icon-button" aria-label="Close" onClick={onClose}>
          <X className="icon" />
        </button>
      </div>
    </div>
  );
}
