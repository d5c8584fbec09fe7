import type {ComponentProps} from 'react';
import {type TextProps, TypedField} from './TypedField';

interface TextFieldProps extends Omit<TextProps, 'hidesLabel'>, Pick<ComponentProps<'textarea'>, 'onBlur'> {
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
export const TextField = ({capitals, onBlur, ...field}: TextFieldProps) => (
  <TypedField
    {...field}
    input={{
      rows: 1,
      enterKeyHint: 'done',
      onKeyDown: event => {
        if (event.key !== 'Enter') return;
        event.preventDefault();
        // "Done" puts the screen's keyboard away. Who types on a real one goes on from here.
        if (matchMedia('(pointer: coarse)').matches) event.currentTarget.blur();
      },
      autoCapitalize: capitals ? 'characters' : undefined,
      // Names and numbers: a phone's keyboard would put the words it knows in their place.
      autoCorrect: 'off',
      spellCheck: false,
      onBlur,
      onChange: ({target, nativeEvent}) => {
        // Corrected while the keyboard still composes them, letters would come twice.
        if (!(nativeEvent instanceof InputEvent && nativeEvent.isComposing)) correct(target, capitals);
        field.onChange(target.value);
      },
      onCompositionEnd: ({currentTarget}) => {
        correct(currentTarget, capitals);
        field.onChange(currentTarget.value);
      },
    }}
  />
);
