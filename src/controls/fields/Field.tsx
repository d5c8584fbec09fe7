import ChevronDown from 'lucide-react/icons/chevron-down';
import CircleExclamationPoint from 'lucide-react/icons/circle-exclamation-point';
import X from 'lucide-react/icons/x';
import {type ComponentProps, createContext, type ReactNode, use, useId} from 'react';
import {phiMark} from '../../platform/PhiLabel';
import {breakable} from '../breakable';

export interface FieldProps {
  readonly label: string;
  readonly filled?: boolean;
  /** A pertinent negative stands in place of a value. */
  readonly negative?: boolean;
  readonly disabled?: boolean;
  /** What is wrong with the value, shown under the box. */
  readonly error?: ReactNode;
  /** Something is wrong with the value, and the message stands elsewhere. */
  readonly invalid?: boolean;
  /** "number" for large digits, "wide" for a whole line of the grid. */
  readonly className?: string;
  /** Shows the cross that empties the field. */
  readonly onClear?: () => void;
  /** Keys empty the field, too: Tab goes past the cross, where Enter would erase what was just typed. */
  readonly keysClear?: boolean;
  readonly children?: ReactNode;
}

/** The message under a field: its control is told together with that. */
const Described = createContext<string | undefined>(undefined);
export const useMessage = () => ({'aria-describedby': use(Described)});

export const Message = ({id, children}: {readonly id?: string; readonly children: ReactNode}) => (
  <p className="message" role="alert" id={id}>
    <CircleExclamationPoint className="icon" />
    {children}
  </p>
);

/** The frame of every field: its box, the cross that empties it, and the message under it. */
export function Field({label, filled, negative, disabled, error, invalid, className = '', onClear, keysClear, children}: FieldProps) {
  const message = useId();
  return (
    <div
      className={`field ${className}`}
      data-filled={filled || undefined}
      data-negative={negative || undefined}
      data-disabled={disabled || undefined}
      data-invalid={invalid || Boolean(error) || undefined}
    >
      <Described value={error ? message : undefined}>{children}</Described>
      {onClear && !disabled && (
        <button type="button" className="field-clear" aria-label={`Clear ${label}`} tabIndex={keysClear ? -1 : undefined} onClick={onClear}>
          <X className="icon" />
        </button>
      )}
      {error && <Message id={message}>{error}</Message>}
    </div>
  );
}

interface FieldBoxProps extends ComponentProps<'button'> {
  readonly open: boolean;
  readonly testId?: string;
}
/** The box of a field that opens a list or a pad. */
export const FieldBox = ({open, testId, ...button}: FieldBoxProps) => (
  <button
    type="button"
    className="field-box"
    data-testid={testId}
    data-popup-open={open || undefined}
    aria-haspopup="dialog"
    aria-expanded={open}
    {...useMessage()}
    {...button}
  />
);

interface FieldButtonProps extends Omit<FieldProps, 'filled' | 'children'>, Pick<ComponentProps<'button'>, 'onClick' | 'id' | 'ref'> {
  /** Text of the value; an empty field shows its label alone. */
  readonly value: string;
  readonly open: boolean;
  readonly testId?: string;
  readonly icon?: ReactNode;
  readonly phi?: boolean;
  /** Said before the label, to those who can't see what stands beside the field. */
  readonly of?: string;
  /** The label goes once there is a value. */
  readonly hidesLabel?: boolean;
}

/** Half the width of a phone would break it. */
const LONG_WORD = /[^\s/-]{11}/;

/** A field that shows its value as text in its box. */
export const FieldButton = ({
  value,
  open,
  testId,
  id,
  icon,
  phi,
  of,
  hidesLabel,
  onClick,
  ref,
  className = '',
  ...field
}: FieldButtonProps) => (
  <Field {...field} className={LONG_WORD.test(value) ? `${className} phone-wide` : className} filled={value !== ''}>
    <FieldBox ref={ref} id={id} testId={testId} open={open} onClick={onClick} disabled={field.disabled}>
      {of && <span className="visually-hidden">{of} </span>}
      <span className={hidesLabel && value ? 'visually-hidden' : 'field-label'}>{breakable(field.label)}</span>
      {value && (
        <span className="field-value" {...phiMark(phi)}>
          {breakable(value)}
        </span>
      )}
      {icon ?? <ChevronDown className="icon" />}
    </FieldBox>
  </Field>
);
