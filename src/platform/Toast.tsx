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
/** A press that comes sooner, in milliseconds, was aimed at the page as it was before. */
const AIM = 500;
/**
 * Where a page moves by it, a press on its way does nothing: another choice has come into the place of the one that was meant.
 * The toolbar of a page that stands still has a style of its own.
 */
function makeRoom(height: string) {
  const {style} = document.documentElement;
  if (style.getPropertyValue('--toast') === height) return;
  style.setProperty('--toast', height);
  for (const moved of document.querySelectorAll('.page:has(> header > .toolbar:not([style])) > :is(main, .hub)'))
    moved.animate({pointerEvents: ['none', 'none']}, AIM);
}
/** An error stays until it is closed: pages that are opened meanwhile make room, so that it hides nothing that is needed there. */
function useRoom(needed: boolean) {
  const toast = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const {current} = toast;
    if (!needed || !current) return;
    // One behind a dialog that shows the same is hidden.
    const measure = () => current.offsetHeight && makeRoom(`${current.offsetHeight}px`);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(current);
    return () => {
      observer.disconnect();
      makeRoom('');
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
