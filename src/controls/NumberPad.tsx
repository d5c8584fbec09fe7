/*
 * Shows a number in a box and opens a pad of keys under it. The text lives with the caller: a key
 * goes from the pad to `onKey`, `typeKey` works out the whole next text, and `change` reports it.
 * A pertinent negative may stand in place of the number, and any change of the number takes it
 * away. Only whether the pad is open is kept here.
 */
import {useRef, useState} from 'react';
import {phiMark} from '../platform/PhiLabel';
import {Field} from './Field';
import {Pad} from './Pad';
import type {PnnvField} from './pnnv';
import {type Mask, placeholderOf, shownValue, typeKey} from './typing';
import {useStable} from './useStable';

export interface NumberPadProps {
  readonly label: string;
  /** Exactly as typed. */
  readonly value: string;
  /** Called with the whole new value after every key. */
  readonly onChange: (value: string) => void;
  /** Characters beside the digits, such as ".-"; each has its key at the end of a row. */
  readonly extraKeys?: string;
  readonly mask?: Mask;
  readonly pnnv?: PnnvField;
  readonly error?: string;
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  readonly disabled?: boolean;
  readonly className?: string;
  /**
   * Told of every opening and closing; pressing the box while the pad is open reports true once
   * more.
   */
  readonly onOpenChange?: (open: boolean) => void;
}

/** A field of digits, typed on the application's own keys or on a keyboard. */
export function NumberPad({
  label,
  value,
  onChange,
  extraKeys,
  mask,
  pnnv,
  error,
  testId,
  id,
  disabled,
  className = '',
  onOpenChange,
  ...rest
}: NumberPadProps) {
  const [open, setOpen] = useState(false);
  const box = useRef<HTMLButtonElement>(null);
  // Clearing comes through here with an empty text, so the cross removes the number and the
  // negative together.
  const change = (next: string) => {
    onChange(next);
    if (pnnv?.value) pnnv.onChange(null);
  };
  const show = (next: boolean) => {
    setOpen(next);
    onOpenChange?.(next);
  };
  // Undefined means that the key changes nothing. The test is for undefined and not for falsiness,
  // because an empty text is a real new value. Typing builds on `value`, never on the negative's
  // name that may be shown: if "5" is accepted over an empty value, `onChange` gets the new text
  // and then the negative is set to null.
  const onKey = useStable((key: string) => {
    const next = typeKey(value, key, extraKeys, mask);
    if (next !== undefined) change(next);
  });
  const onClose = useStable(() => show(false));
  // A negative's name goes before the number. If neither gives any text, the field counts as
  // unfilled and has no cross; with a mask its placeholder then stands in the box until the pad
  // opens.
  const shown = pnnv?.value?.name ?? shownValue(value, mask);
  return (
    <Field
      label={label}
      filled={shown !== ''}
      negative={Boolean(pnnv?.value)}
      disabled={disabled}
      error={error}
      className={`number ${className}`}
      onClear={shown ? () => change('') : undefined}
    >
      <button
        type="button"
        className="field-box"
        ref={box}
        id={id}
        data-testid={testId}
        data-popup-open={open || undefined}
        aria-haspopup="dialog"
        aria-expanded={open}
        disabled={disabled}
        onClick={() => show(true)}
      >
        <span className={mask ? 'visually-hidden' : 'field-label'}>{label}</span>
        {mask && !shown && !open && <span className="field-label">{placeholderOf(mask)}</span>}
        {(shown || open) && (
          <span className="field-value" {...phiMark(rest.phi)}>
            {shown}
          </span>
        )}
      </button>
      {open && <Pad label={label} field={box} extraKeys={extraKeys} onKey={onKey} onClose={onClose} />}
    </Field>
  );
}
