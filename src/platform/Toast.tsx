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
/** A press that comes sooner after another, in milliseconds, was aimed before that one changed the page. */
const AIM = 500;
/** Keeps the pages shown where they are when a notice comes: moved by it, another medication would come under the finger. */
export function stand() {
  if (document.documentElement.style.getPropertyValue('--toast')) return;
  for (const toolbar of document.querySelectorAll('.page > header > .toolbar:not(.yields)')) toolbar.classList.add('stands');
}
/** An error stays until it is closed: pages that are opened meanwhile make room, so that it hides nothing that is needed there. */
function useRoom(needed: boolean) {
  const toast = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const {current} = toast;
    if (!needed || !current) return;
    const {style} = document.documentElement;
    const makeRoom = (height: string) => {
      if (style.getPropertyValue('--toast') === height) return;
      style.setProperty('--toast', height);
      // What makes room moves, and another medication may come to where the next press is on its way.
      for (const moved of document.querySelectorAll('.page > header:not(:has(> .stands)) ~ :is(main, .hub)'))
        moved.animate({pointerEvents: ['none', 'none']}, AIM);
    };
    const measure = () => {
      // One behind a dialog that shows the same is hidden.
      if (current.offsetHeight) makeRoom(`${current.offsetHeight}px`);
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(current);
    return () => {
      observer.disconnect();
      makeRoom('');
      stand();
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
