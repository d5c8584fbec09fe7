import {type ReactNode, useRef, useState} from 'react';
import {phiMark} from '../../platform/PhiLabel';
import {NegativeList, type TypedPnnv} from '../choices/NegativeList';
import {useStable} from '../useStable';
import {useTyping} from '../useTyping';
import {Field, FieldBox} from './Field';
import {Pad} from './Pad';
import {BACKSPACE, type Mask, shownValue, typeKey} from './typing';

interface NumberPadProps {
  readonly label: string;
  /** Exactly as typed. */
  readonly value: string;
  /** Called with the whole new value after every key. */
  readonly onChange: (value: string) => void;
  /** Characters beside the digits, such as ".-"; each has its key at the end of a row. */
  readonly extraKeys?: string;
  readonly mask?: Mask;
  /** Asked when the pad opens: the first digit takes the place of a value that nobody has typed. */
  readonly isSuggested?: () => boolean;
  /** Shown beside the value, such as "cm". */
  readonly unit?: string;
  /** Shown in the empty box in place of the label. */
  readonly placeholder?: string;
  readonly pnnv?: TypedPnnv;
  readonly error?: ReactNode;
  readonly invalid?: boolean;
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  readonly disabled?: boolean;
  readonly className?: string;
}

/** A field of digits, typed on the application's own keys or on a keyboard. */
export function NumberPad(props: NumberPadProps) {
  const {label, value, onChange, extraKeys, mask, unit, placeholder, pnnv, testId, id, disabled, className = ''} = props;
  const [open, setOpen] = useState<'keys' | 'negatives'>();
  const [suggested, setSuggested] = useState(false);
  const setTyping = useTyping();
  const box = useRef<HTMLButtonElement>(null);
  const show = (next: typeof open) => {
    setOpen(next);
    setSuggested(next === 'keys' && props.isSuggested?.() === true);
    setTyping(next !== undefined);
  };
  const change = (next: string) => {
    onChange(next);
    if (pnnv?.value) pnnv.onChange(null);
  };
  const onKey = useStable((key: string) => {
    const next = typeKey(suggested && key !== BACKSPACE ? '' : value, key, extraKeys, mask);
    if (next === undefined) return;
    setSuggested(false);
    change(next);
  });
  const onClose = useStable(() => show(undefined));
  const onCannotComplete = useStable(() => show('negatives'));
  const onClear = () => {
    change('');
    box.current?.focus();
  };
  const shown = pnnv?.value?.name ?? shownValue(value, mask);
  return (
    <Field
      label={label}
      filled={shown !== ''}
      negative={Boolean(pnnv?.value)}
      disabled={disabled}
      error={props.error}
      invalid={props.invalid}
      className={`number ${className}`}
      onClear={shown ? onClear : undefined}
      keysClear
    >
      <FieldBox
        id={id}
        testId={testId}
        disabled={disabled}
        ref={box}
        open={open !== undefined}
        onClick={() => show(pnnv?.value ? 'negatives' : 'keys')}
      >
        <span className={placeholder ? 'visually-hidden' : 'field-label'}>{label}</span>
        {placeholder && !shown && !open && <span className="field-label">{placeholder}</span>}
        {(shown || open) && (
          <span className="field-value" data-suggested={suggested || undefined} {...phiMark(props.phi)}>
            {shown}
          </span>
        )}
        {unit && <small className="field-unit">{unit}</small>}
      </FieldBox>
      {open === 'keys' && !disabled && (
        <Pad label={label} field={box} extraKeys={extraKeys} onKey={onKey} onClose={onClose} onCannotComplete={pnnv && onCannotComplete} />
      )}
      {pnnv && <NegativeList open={open === 'negatives'} onClose={onClose} field={box} pnnv={pnnv} onEmpty={() => onChange('')} />}
    </Field>
  );
}
