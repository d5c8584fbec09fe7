import CircleExclamationPoint from 'lucide-react/icons/circle-exclamation-point';
import type {ReactElement} from 'react';
import {useValue} from '../platform/useApp';
import {useDeviceLayout} from '../platform/useDeviceLayout';
import {messageOf} from './fieldChecks';
import {errorMessageForAction} from './ruleErrors';

interface ValidationMessageProps {
  /** The type of the field's setter action. */
  readonly id: string;
  /** The key of the list entry that the field belongs to. */
  readonly cardinalityKey?: string;
  /** The entry on the page, where the line isn't named after it. */
  readonly entryKey?: string;
  /** What the field's own check looks at; its message goes first. */
  readonly value?: unknown;
  /** What else is known to be wrong with the value. */
  readonly own?: string;
  /** Shows what rules say at once, in place of what they say after a save. */
  readonly showReduxStateErrorsOnlyFlag?: boolean;
}

/** What is wrong with a field, for the `error` of its control; nothing when nothing is. */
export function useValidationMessage(line: ValidationMessageProps): ReactElement | undefined {
  const {id, cardinalityKey, entryKey, value, own, showReduxStateErrorsOnlyFlag} = line;
  const {isTablet} = useDeviceLayout();
  const ruled = useValue(({rules: {xsdErrors}}) => {
    const said = (key?: string) => errorMessageForAction(xsdErrors, id, key, showReduxStateErrorsOnlyFlag);
    return said(cardinalityKey) ?? (entryKey && said(entryKey));
  });
  const seconds = useValue(state => Boolean(state.configurations.serviceConfig.DISPLAY_SECONDS));
  const message = messageOf(id, value, seconds) ?? own ?? ruled;
  const isOwn = message === own && !cardinalityKey;
  const elementId = isOwn ? `${id}_ERROR` : `${id}/${cardinalityKey || null}/${isTablet ? 'tablet' : 'mobile'}`;
  return message ? (
    <span id={elementId} data-testid={elementId}>
      {message}
    </span>
  ) : undefined;
}

/** The same as a line of its own, where no control shows it. */
export function ValidationMessage(field: ValidationMessageProps) {
  const message = useValidationMessage(field);
  return message ? (
    <p className="message" role="alert">
      <CircleExclamationPoint className="icon" />
      {message}
    </p>
  ) : null;
}
