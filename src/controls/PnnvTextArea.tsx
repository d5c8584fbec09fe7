/*
 * Edits a long text that the caller holds, or shows a pertinent negative over it. While a negative
 * is set the text area is read-only and shows the negative's name, and a click on it opens the
 * list of reasons, as the button below does. The cross appears only then and sets the negative to
 * null without touching the text. The list can also empty the text, through `onEmpty`.
 */
import {type ReactNode, useRef, useState} from 'react';
import {phiMark} from '../platform/PhiLabel';
import {text} from '../resources/text';
import {Field} from './Field';
import {NegativeList, type TypedPnnv} from './NegativeList';

interface PnnvTextAreaProps {
  readonly label: string;
  readonly value: string;
  readonly onChange: (value: string) => void;
  /**
   * 250 when absent. With 0 the text area gets no limit and the counter isn't drawn.
   */
  readonly maxLength?: number;
  readonly rows?: number;
  readonly pnnv?: TypedPnnv;
  /** Shown once the text is as long as it may be. */
  readonly error?: ReactNode;
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  readonly disabled?: boolean;
}

/** Several lines of free text with a count of its characters, or a pertinent negative in their place. */
export function PnnvTextArea({
  label,
  value,
  onChange,
  maxLength = 250,
  rows = 3,
  pnnv,
  error,
  testId,
  id,
  phi,
  disabled,
}: PnnvTextAreaProps) {
  // The list is opened from two places, the button and the text area under a negative, and closes
  // only through its `onClose`.
  const [listed, setListed] = useState(false);
  const area = useRef<HTMLTextAreaElement>(null);
  const negative = pnnv?.value;
  // Counts the caller's text, not the negative's name, as the counter does. With the default limit
  // 249 characters are not yet full and 250 are, which is when the error is handed on and the
  // counter is marked.
  const full = value.length >= maxLength;
  return (
    <Field
      label={label}
      filled={Boolean(value || negative)}
      negative={Boolean(negative)}
      disabled={disabled}
      error={full && error}
      className="wide"
      onClear={negative ? () => pnnv.onChange(null) : undefined}
    >
      <label className="field-box">
        <span className="field-label">{label}</span>
        <textarea
          {...phiMark(phi)}
          className="field-value"
          ref={area}
          id={id}
          data-testid={negative ? `${testId}-pnnv` : testId}
          rows={rows}
          maxLength={maxLength || undefined}
          readOnly={Boolean(negative)}
          disabled={disabled}
          value={negative?.name ?? value}
          onChange={event => onChange(event.target.value)}
          onClick={negative ? () => setListed(true) : undefined}
        />
      </label>
      {(maxLength > 0 || pnnv) && (
        <div className="field-foot">
          {pnnv && (
            <button type="button" className="button plain danger" disabled={disabled} onClick={() => setListed(true)}>
              {text('pnnv.cannotComplete')}
            </button>
          )}
          {maxLength > 0 && (
            <p className="counter" data-full={full || undefined}>
              {value.length}/{maxLength}
            </p>
          )}
        </div>
      )}
      {pnnv && <NegativeList open={listed} onClose={() => setListed(false)} field={area} pnnv={pnnv} onEmpty={() => onChange('')} />}
    </Field>
  );
}
