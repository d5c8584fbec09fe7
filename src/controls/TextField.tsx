import type {ComponentProps, ReactNode} from 'react';
import {phiMark} from '../platform/PhiLabel';
import {Field} from './Field';

interface TextFieldProps
  extends Pick<
    ComponentProps<'input'>,
    'id' | 'maxLength' | 'disabled' | 'autoComplete' | 'inputMode' | 'type' | 'ref' | 'autoCapitalize' | 'onFocus' | 'onBlur'
  > {
  readonly label: string;
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly testId?: string;
  readonly phi?: boolean;
  readonly error?: ReactNode;
  readonly className?: string;
}
/** One line of typed text. */
export const TextField = ({label, value, onChange, testId, phi, error, className, disabled, ...input}: TextFieldProps) => (
  <Field label={label} filled={value !== ''} disabled={disabled} error={error} className={className}>
    <label className="field-box">
      <span className="field-label">{label}</span>
      <input
        type="text"
        {...input}
        {...phiMark(phi)}
        className="field-value"
        data-testid={testId}
        disabled={disabled}
        value={value}
        onChange={event => onChange(event.target.value)}
      />
    </label>
  </Field>
);
