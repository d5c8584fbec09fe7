import type {ComponentProps, ReactNode} from 'react';
import {phiMark} from '../../platform/PhiLabel';
import type {TypedPnnv} from '../choices/NegativeList';
import {TextArea, TypedField} from './TypedField';

interface TextFieldProps extends Pick<ComponentProps<'textarea'>, 'id' | 'maxLength' | 'disabled' | 'onBlur'> {
  readonly label: string;
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly pnnv?: TypedPnnv;
  readonly testId?: string;
  readonly phi?: boolean;
  readonly error?: ReactNode;
  readonly className?: string;
  readonly capitals?: boolean;
}
/** Done in place: a value that came back changed would send the caret to its end. */
function correct(area: HTMLTextAreaElement, capitals = false) {
  const {selectionStart, selectionEnd, value} = area;
  const line = value.replaceAll('\n', ' ');
  const corrected = capitals ? line.toUpperCase() : line;
  if (corrected === value) return;
  area.value = corrected;
  area.setSelectionRange(selectionStart, selectionEnd);
}

/** One line of typed text, which wraps where its field is too narrow. */
export function TextField({
  label,
  value,
  onChange,
  pnnv,
  testId,
  phi,
  error,
  className,
  disabled,
  capitals,
  ...attributes
}: TextFieldProps) {
  return (
    <TypedField
      label={label}
      pnnv={pnnv}
      error={error}
      className={className}
      disabled={disabled}
      filled={value !== ''}
      onEmpty={() => onChange('')}
    >
      {negative => (
        // biome-ignore lint/a11y/noLabelWithoutControl: the area is one
        <label className="field-box">
          <span className="field-label">{label}</span>
          <TextArea
            rows={1}
            enterKeyHint="done"
            onKeyDown={event => {
              if (event.key !== 'Enter') return;
              event.preventDefault();
              // "Done" puts the screen's keyboard away. Who types on a real one goes on from here.
              if (matchMedia('(pointer: coarse)').matches) event.currentTarget.blur();
            }}
            autoCapitalize={capitals ? 'characters' : undefined}
            // Names and numbers: a phone's keyboard would put the words it knows in their place.
            autoCorrect="off"
            spellCheck={false}
            {...attributes}
            {...phiMark(phi)}
            className="field-value"
            data-testid={testId}
            disabled={disabled}
            value={value}
            onChange={({target}) => {
              correct(target, capitals);
              onChange(target.value);
            }}
            {...negative}
          />
        </label>
      )}
    </TypedField>
  );
}
