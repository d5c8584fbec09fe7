import {type ComponentProps, type ReactNode, useRef, useState} from 'react';
import {text} from '../../resources/text';
import {NegativeList, type TypedPnnv} from '../choices/NegativeList';
import {useTyping} from '../useTyping';
import {Field, type FieldProps, useMessage} from './Field';

export function TextArea({onBlur, ...props}: ComponentProps<'textarea'>) {
  const setTyping = useTyping();
  return (
    <textarea
      {...useMessage()}
      {...props}
      onFocus={() => setTyping(true)}
      onBlur={event => {
        setTyping(false);
        onBlur?.(event);
      }}
    />
  );
}

interface TypedFieldProps extends Omit<FieldProps, 'negative' | 'onClear' | 'children'> {
  readonly pnnv?: TypedPnnv;
  readonly onEmpty: () => void;
  readonly isLong?: boolean;
  readonly foot?: ReactNode;
  /** Given what the input is to show in place of its text while a negative stands there. */
  readonly children: (negative?: {readonly value: string; readonly readOnly: true; readonly onClick: () => void}) => ReactNode;
}

/** The frame of a typed text, which may offer a pertinent negative in its place. */
export function TypedField({pnnv, onEmpty, isLong, foot, children, ...field}: TypedFieldProps) {
  const [listed, setListed] = useState(false);
  /** The list stands at it: beside a text as high as the page there is no room. */
  const opener = useRef<HTMLButtonElement>(null);
  const list = () => setListed(true);
  const negative = pnnv?.value;
  return (
    <Field
      {...field}
      filled={field.filled || Boolean(negative)}
      negative={Boolean(negative)}
      onClear={negative ? () => pnnv.onChange(null) : undefined}
    >
      {children(negative ? {value: negative.name, readOnly: true, onClick: list} : undefined)}
      {(foot || pnnv) && (
        <div className="field-foot">
          {pnnv && (
            <button type="button" className="button plain danger" ref={opener} disabled={field.disabled} onClick={list}>
              {text('pnnv.cannotComplete')}
            </button>
          )}
          {foot}
        </div>
      )}
      {pnnv && <NegativeList open={listed} onClose={() => setListed(false)} field={opener} pnnv={pnnv} onEmpty={onEmpty} isLong={isLong} />}
    </Field>
  );
}
