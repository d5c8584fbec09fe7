/*
 * Draws a labelled single-line input inside `Field`, with the text held by the caller and sent
 * back through `onChange` at each edit. The field counts as filled once the value isn't empty, so
 * a single space already fills it.
 */
import type {FocusEventHandler, InputHTMLAttributes} from 'react';
import {phiMark} from '../platform/PhiLabel';
import {Field} from './Field';

export interface TextInputProps
  extends Pick<InputHTMLAttributes<HTMLInputElement>, 'maxLength' | 'autoCapitalize' | 'autoComplete' | 'type' | 'inputMode'> {
  readonly label: string;
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly error?: string;
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  readonly disabled?: boolean;
  readonly className?: string;
  /**
   * This and `onBlur` reach the input with the rest of the attributes, which are spread after the
   * defaults: a caller's `autoComplete` therefore replaces `off`.
   */
  readonly onFocus?: FocusEventHandler;
  readonly onBlur?: FocusEventHandler;
}

/** One line of free text. */
export const TextInput = ({
  label,
  value,
  onChange,
  error,
  testId,
  id,
  phi,
  disabled,
  className,
  autoCapitalize = 'sentences',
  ...input
}: TextInputProps) => (
  <Field label={label} filled={value !== ''} disabled={disabled} error={error} className={className}>
    <label className="field-box">
      <span className="field-label">{label}</span>
      <input
        type="text"
        autoComplete="off"
        {...input}
        {...phiMark(phi)}
        className="field-value"
        id={id}
        data-testid={testId}
        autoCapitalize={autoCapitalize}
        disabled={disabled}
        value={value}
        onChange={event => onChange(event.target.value)}
      />
    </label>
  </Field>
);
