import {type TextProps, TypedField} from './TypedField';

interface PnnvTextAreaProps extends Omit<TextProps, 'className'> {
  readonly rows?: number;
}

/** Who writes more than so many characters doesn't want to do it again. */
const LONG = 50;

/** Several lines of free text with a count of its characters. */
export function PnnvTextArea({rows = 3, maxLength = 250, testId, ...field}: PnnvTextAreaProps) {
  const {length} = field.value;
  return (
    <TypedField
      {...field}
      className="wide"
      testId={field.pnnv?.value ? `${testId}-pnnv` : testId}
      maxLength={maxLength || undefined}
      isLong={length > LONG}
      foot={
        maxLength > 0 && (
          <p className="counter" data-full={length >= maxLength || undefined}>
            {length}/{maxLength}
          </p>
        )
      }
      input={{rows}}
    />
  );
}
