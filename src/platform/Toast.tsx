import X from 'lucide-react/icons/x';
import {type ReactNode, type Ref, useEffect, useEffectEvent} from 'react';

interface ToastProps {
  readonly text: ReactNode;
  readonly onClose: () => void;
  readonly icon?: ReactNode;
  readonly tone?: 'warning' | 'danger';
  /** Closes by itself after so many milliseconds, and lets taps through until then; without, it stays. */
  readonly duration?: number;
  readonly testId?: string;
  readonly ref?: Ref<HTMLDivElement> | undefined;
}

/** News on top of the screen that need no answer. */
export function Toast({text, onClose, icon, tone = undefined, duration, testId, ref}: ToastProps) {
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (duration === undefined) return;
    const timer = setTimeout(() => close(), duration);
    return () => clearTimeout(timer);
  }, [duration]);
  return (
    <div className="toasts" ref={ref}>
      <div
        className={`toast ${tone ?? ''} ${duration ? 'passing' : ''}`}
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
