/*
 * Wraps a controlled input in `TypedField`, which receives the label, error and negatives and
 * hands back attributes for the input through its render function. The text lives with the caller:
 * each edit goes out through `onChange`, and `onEmpty` clears the field the same way, with an
 * empty string.
 */
import type {ComponentProps, ReactNode} from 'react';
import {phiMark} from '../platform/PhiLabel';
import type {TypedPnnv} from './NegativeList';
import {TypedField} from './TypedField';

interface TextFieldProps
  extends Pick<
    ComponentProps<'input'>,
    'id' | 'maxLength' | 'disabled' | 'autoComplete' | 'inputMode' | 'type' | 'autoCapitalize' | 'onFocus' | 'onBlur'
  > {
  readonly label: string;
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly pnnv?: TypedPnnv;
  readonly testId?: string;
  readonly phi?: boolean;
  readonly error?: ReactNode;
  readonly className?: string;
}
/** One line of typed text. */
export function TextField({label, value, onChange, pnnv, testId, phi, error, className, disabled, ...attributes}: TextFieldProps) {
  // The order of the spreads decides who wins: a caller's `type` replaces the default, while
  // class, value and `onChange` come after it, and `negative` comes last and can override them
  // all.
  return (
    <TypedField {...{label, pnnv, error, className, disabled}} filled={value !== ''} onEmpty={() => onChange('')}>
      {negative => (
        <label className="field-box">
          <span className="field-label">{label}</span>
          <input
            type="text"
            enterKeyHint="done"
            // What the key says.
            onKeyDown={event => event.key === 'Enter' && event.currentTarget.blur()}
            {...attributes}
            {...phiMark(phi)}
            className="field-value"
            data-testid={testId}
            disabled={disabled}
            value={value}
            onChange={event => onChange(event.target.value)}
            {...negative}
          />
        </label>
      )}
    </TypedField>
  );
}
