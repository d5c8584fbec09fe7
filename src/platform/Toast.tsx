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
/** A finger that was on its way comes down, and leaves again, within so many milliseconds. */
const ON_ITS_WAY = 500;
/** What has moved lets such a press go: another medication has come into the place of the one that was meant. */
function missPress() {
  for (const moved of document.querySelectorAll('.page > :is(main, .hub), .subbar'))
    moved.animate({pointerEvents: ['none', 'none']}, ON_ITS_WAY);
}
/** An error stays until it is closed: the page's content makes room, so that it hides nothing that is needed meanwhile. */
function useRoom(needed: boolean) {
  const toast = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const {current} = toast;
    if (!needed || !current) return;
    const {style} = document.documentElement;
    const observer = new ResizeObserver(() => {
      const height = `${current.offsetHeight}px`;
      // One behind a dialog that shows the same is hidden, and comes back as it was.
      if (!current.offsetHeight || style.getPropertyValue('--toast') === height) return;
      style.setProperty('--toast', height);
      missPress();
    });
    observer.observe(current);
    return () => {
      observer.disconnect();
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
