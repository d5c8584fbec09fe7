import {type ComponentProps, type ReactNode, useRef, useState} from 'react';
import {phiMark} from '../../platform/PhiLabel';
import {text} from '../../resources/text';
import {NegativeList, type TypedPnnv} from '../choices/NegativeList';
import {useTyping} from '../useTyping';
import {Field, type FieldProps, useMessage} from './Field';

/** Browsers without `field-sizing`, such as Safari before 26.2, leave a text area as high as it began: half of an address would stay unseen. */
function showWhole(area: HTMLTextAreaElement | null) {
  if (!area || CSS.supports('field-sizing', 'content')) return;
  const grow = () => {
    if (!area.value) area.style.height = '';
    if (area.scrollHeight > area.clientHeight) area.style.height = `${area.scrollHeight}px`;
  };
  grow();
  // On a device that is turned the lines break anew, in a folded card once it is opened.
  const observer = new ResizeObserver(grow);
  observer.observe(area);
  return () => observer.disconnect();
}

function TextArea({onBlur, ...props}: ComponentProps<'textarea'>) {
  const setTyping = useTyping();
  return (
    <textarea
      {...useMessage()}
      {...props}
      // New at each drawing, so that React calls it with each change of the text.
      ref={area => showWhole(area)}
      onFocus={() => setTyping(true)}
      onBlur={event => {
        setTyping(false);
        onBlur?.(event);
      }}
    />
  );
}

export interface TextProps extends Pick<FieldProps, 'label' | 'disabled' | 'error' | 'className'> {
  readonly value: string;
  readonly onChange: (value: string) => void;
  /** A heading says it already: the label is for those who can't see that. */
  readonly hidesLabel?: boolean;
  readonly pnnv?: TypedPnnv;
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  readonly maxLength?: number;
}
interface Typed extends TextProps {
  readonly isLong?: boolean;
  readonly foot?: ReactNode;
  /** What else the input takes. */
  readonly input: ComponentProps<'textarea'>;
}

/** A typed text, which may offer a pertinent negative in its place. */
export function TypedField({value, onChange, hidesLabel, pnnv, testId, id, phi, maxLength, isLong, foot, input, ...field}: Typed) {
  const [listed, setListed] = useState(false);
  /** The list stands at it: beside a text as high as the page there is no room. */
  const opener = useRef<HTMLButtonElement>(null);
  const list = () => setListed(true);
  const negative = pnnv?.value;
  return (
    <Field
      {...field}
      filled={value !== '' || Boolean(negative)}
      negative={Boolean(negative)}
      onClear={negative ? () => pnnv.onChange(null) : undefined}
    >
      {/* biome-ignore lint/a11y/noLabelWithoutControl: the area is one */}
      <label className="field-box">
        <span className={hidesLabel ? 'visually-hidden' : 'field-label'}>{field.label}</span>
        <TextArea
          {...phiMark(phi)}
          className="field-value"
          id={id}
          data-testid={testId}
          maxLength={maxLength}
          disabled={field.disabled}
          value={value}
          onChange={({target}) => onChange(target.value)}
          {...input}
          {...(negative && {value: negative.name, readOnly: true, onClick: list})}
        />
      </label>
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
      {pnnv && (
        <NegativeList
          open={listed}
          onClose={() => setListed(false)}
          field={opener}
          pnnv={pnnv}
          onEmpty={() => onChange('')}
          isLong={isLong}
        />
      )}
    </Field>
  );
}
