import {type ReactNode, useRef, useState} from 'react';
import {TwoLabelToggle} from '../Switch';
import {useStable} from '../useStable';
import {useTyping} from '../useTyping';
import {Field, FieldBox} from './Field';
import {Pad} from './Pad';
import {typeKey} from './typing';

interface NumberPadToggleBoxProps {
  readonly label: string;
  readonly value: string;
  /** Without it the box has no pad: it shows its score and can be pressed. */
  readonly onChange?: (value: string) => void;
  readonly onClick?: () => void;
  /** Shown beside a value, such as "bpm". */
  readonly unit?: string;
  /** For the temperature of inhaled air, which reports hold in either unit: it is switched in the pad. No page asks for it yet. */
  readonly degrees?: {readonly fahrenheit: boolean; readonly onChange: (fahrenheit: boolean) => void; readonly testId?: string};
  readonly extraKeys?: string;
  readonly error?: ReactNode;
  readonly testId?: string;
  readonly id?: string;
  readonly disabled?: boolean;
  readonly className?: string;
}

/** A score or a measured value with its unit. */
export function NumberPadToggleBox(props: NumberPadToggleBoxProps) {
  const {label, value, onChange, onClick, unit, degrees, extraKeys, error, testId, id, disabled, className = ''} = props;
  const [open, setOpen] = useState(false);
  const setTyping = useTyping();
  const show = (next: boolean) => {
    setOpen(next);
    setTyping(next);
  };
  const box = useRef<HTMLButtonElement>(null);
  const onKey = useStable((key: string) => {
    const next = typeKey(value, key, extraKeys);
    if (next !== undefined) onChange?.(next);
  });
  const onClose = useStable(() => show(false));
  return (
    <Field label={label} filled disabled={disabled} error={error} className={`number ${className}`}>
      <FieldBox
        id={id}
        testId={testId}
        open={open}
        disabled={disabled}
        ref={box}
        aria-haspopup={onChange && 'dialog'}
        aria-expanded={onChange && open}
        onClick={() => {
          if (onChange) show(true);
          onClick?.();
        }}
      >
        <span className="field-label">{label}</span>
        <span className="field-value">{value || (open ? '' : '- -')}</span>
        {value && unit && <small className="field-unit">{unit}</small>}
      </FieldBox>
      {open && (
        <Pad
          label={label}
          field={box}
          extraKeys={extraKeys}
          onKey={onKey}
          onClose={onClose}
          header={
            <div className="pad-head">
              <h2>{label}</h2>
              {degrees ? (
                <TwoLabelToggle
                  isAirTemp
                  leftLabel="C°"
                  rightLabel="F°"
                  checked={degrees.fahrenheit}
                  onChange={degrees.onChange}
                  testId={degrees.testId}
                />
              ) : (
                unit
              )}
            </div>
          }
        />
      )}
    </Field>
  );
}
