import type {ReactNode} from 'react';
import {phiMark} from '../../platform/PhiLabel';
import type {TypedPnnv} from '../choices/NegativeList';
import {TextArea, TypedField} from './TypedField';

interface PnnvTextAreaProps {
  readonly label: string;
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly maxLength?: number;
  readonly rows?: number;
  /** A heading says it already: the label is for those who can't see that. */
  readonly hidesLabel?: boolean;
  readonly pnnv?: TypedPnnv;
  readonly error?: ReactNode;
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  readonly disabled?: boolean;
}

/** Who writes more than so many characters doesn't want to do it again. */
const LONG = 50;

/** Several lines of free text with a count of its characters. */
export function PnnvTextArea(props: PnnvTextAreaProps) {
  const {label, value, onChange, maxLength = 250, rows = 3, hidesLabel, pnnv, error, testId, id, phi, disabled} = props;
  const full = value.length >= maxLength;
  const counter = maxLength > 0 && (
    <p className="counter" data-full={full || undefined}>
      {value.length}/{maxLength}
    </p>
  );
  return (
    <TypedField
      label={label}
      pnnv={pnnv}
      error={error}
      disabled={disabled}
      filled={value !== ''}
      isLong={value.length > LONG}
      className="wide"
      foot={counter}
      onEmpty={() => onChange('')}
    >
      {negative => (
        // biome-ignore lint/a11y/noLabelWithoutControl: the area is one
        <label className="field-box">
          <span className={hidesLabel ? 'visually-hidden' : 'field-label'}>{label}</span>
          <TextArea
            {...phiMark(phi)}
            className="field-value"
            id={id}
            data-testid={negative ? `${testId}-pnnv` : testId}
            rows={rows}
            maxLength={maxLength || undefined}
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
