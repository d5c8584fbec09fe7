import Delete from 'lucide-react/icons/delete';
import {
  type KeyboardEvent as ButtonKey,
  type MouseEvent,
  memo,
  type PointerEvent,
  type ReactNode,
  type RefObject,
  type TouchEvent,
  useEffect,
  useRef,
} from 'react';
import {text} from '../../resources/text';
import {LONGEST_TAP} from '../isBounce';
import {FieldSheet} from './FieldSheet';
import {BACKSPACE, keyRows, passesPad} from './typing';

/** What a key is called in test ids, and by screen readers where the sign alone says little. */
const KEYS: Record<string, readonly [testId: string, name?: string]> = {
  [BACKSPACE]: ['Backspace', 'Backspace'],
  '1': ['NumberOne'],
  '2': ['NumberTwo'],
  '3': ['NumberThree'],
  '4': ['NumberFour'],
  '5': ['NumberFive'],
  '6': ['NumberSix'],
  '7': ['NumberSeven'],
  '8': ['NumberEight'],
  '9': ['NumberNine'],
  '0': ['NumberZero'],
  P: ['NumberP', 'P, palpated'],
  '.': ['NumberDecimalPoint', 'Decimal point'],
  '-': ['NumberHyphen', 'Minus'],
  ':': ['NumberRatio', 'Colon'],
  '*': ['NumberAsterisk', 'Asterisk'],
  '#': ['NumberHashSign', 'Hash sign'],
};

/** The focus stays at the field, so that Enter never repeats the last key pressed. Who uses a keyboard types on it. */
const keepFocus = (event: MouseEvent) => event.preventDefault();

interface PadProps {
  readonly label: string;
  readonly field: RefObject<HTMLElement | null>;
  readonly extraKeys?: string;
  readonly onKey: (key: string) => void;
  readonly onClose: () => void;
  /** Offers what stands in place of a value. */
  readonly onCannotComplete?: () => void;
  /** Stands above the keys. */
  readonly header?: ReactNode;
}

/** What is typed on a keyboard goes into the open field, which has the focus. Tab leads on to the next one, past the one button that has no key. */
function useKeyboard({onKey, onClose}: PadProps, cannotComplete: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const {key, target} = event;
      // What is asked over the pad is answered first.
      if (target instanceof Element && target.closest('[role=alertdialog]')) return;
      if (key === 'Tab') {
        const next = event.shiftKey ? null : cannotComplete.current;
        if (!next) return onClose();
        event.preventDefault();
        return next.focus();
      }
      // The browser would take back what was typed last in another field.
      if ((event.ctrlKey || event.metaKey) && /^[yz]$/i.test(key)) event.preventDefault();
      if (passesPad(event)) return;
      event.preventDefault();
      if (key === 'Enter') onClose();
      else onKey(key);
    };
    document.addEventListener('keydown', onKeyDown);
    return () => document.removeEventListener('keydown', onKeyDown);
  }, [onKey, onClose, cannotComplete]);
}

/** The keys of an open field. While they show, the keyboard types into the field too. */
export const Pad = memo(function Pad(props: PadProps) {
  const {label, field, extraKeys = '', onKey, onClose, onCannotComplete, header} = props;
  const cannotComplete = useRef<HTMLButtonElement>(null);
  useKeyboard(props, cannotComplete);
  /** Buttons that have the focus are pressed, and left for the field. */
  const onButtonKey = (event: ButtonKey) => {
    if (!['Tab', 'Enter', ' '].includes(event.key)) return;
    event.stopPropagation();
    if (event.key !== 'Tab') return;
    event.preventDefault();
    onClose();
  };
  /** A finger that isn't alone on the screen, such as the second of two thumbs, gives no click. */
  const isShared = useRef(false);
  const began = useRef(new Map<EventTarget, number>());
  const onTouchStart = ({touches, target, timeStamp}: TouchEvent) => {
    isShared.current = touches.length > 1;
    began.current.set(target, timeStamp);
  };
  /** The finger scrolls. */
  const onPointerCancel = ({target}: PointerEvent) => void began.current.delete(target);
  return (
    <FieldSheet label={label} field={field} onClose={onClose} onKeyDown={onButtonKey}>
      {header}
      <div className="pad-bar">
        {onCannotComplete ? (
          <button type="button" className="button plain danger" ref={cannotComplete} onClick={onCannotComplete}>
            {text('pnnv.cannotComplete')}
          </button>
        ) : (
          <span />
        )}
        <button type="button" className="button plain" data-testid="doneButton" onClick={onClose}>
          {text('common.buttons.Done')}
        </button>
      </div>
      <div className={extraKeys ? 'number-pad extra' : 'number-pad'} onTouchStart={onTouchStart} onPointerCancel={onPointerCancel}>
        {keyRows(extraKeys).map(row => (
          <div key={row.join()}>
            {row.map((key, column) =>
              key ? (
                <button
                  key={key}
                  type="button"
                  className={column > 2 ? 'key special' : 'key'}
                  data-testid={KEYS[key]?.[0]}
                  aria-label={KEYS[key]?.[1]}
                  tabIndex={-1}
                  onMouseDown={keepFocus}
                  onClick={() => onKey(key)}
                  onTouchEnd={event => {
                    if (!isShared.current) return;
                    // It can't be once a thumb has moved a little, as they all do.
                    if (event.cancelable) event.preventDefault();
                    // A hand that rests on a key presses none.
                    if (event.timeStamp - (began.current.get(event.target) ?? 0) < LONGEST_TAP) onKey(key);
                  }}
                >
                  {key === BACKSPACE ? <Delete className="icon" /> : key}
                </button>
              ) : (
                <span key="blank" />
              ),
            )}
          </div>
        ))}
      </div>
    </FieldSheet>
  );
});
