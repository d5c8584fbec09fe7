import CircleExclamationPoint from 'lucide-react/icons/circle-exclamation-point';
import type {ReactElement} from 'react';
import {useValue} from '../platform/useApp';
import {useDeviceLayout} from '../platform/useDeviceLayout';
import {errorMessageForAction} from './ruleErrors';

interface ValidationMessageProps {
  /** The type of the field's setter action. */
  readonly id: string;
  /** The key of the list entry that the field belongs to. */
  readonly cardinalityKey?: string;
  /** Shows what rules say at once, in place of what they say after a save. */
  readonly showReduxStateErrorsOnlyFlag?: boolean;
}

/** What is wrong with a field, for the `error` of its control; nothing when nothing is. */
export function useValidationMessage({id, cardinalityKey, showReduxStateErrorsOnlyFlag}: ValidationMessageProps): ReactElement | undefined {
  const {isTablet} = useDeviceLayout();
  const message = useValue(({rules}) => errorMessageForAction(rules.xsdErrors, id, cardinalityKey, showReduxStateErrorsOnlyFlag));
  const elementId = `${id}/${cardinalityKey || null}/${isTablet ? 'tablet' : 'mobile'}`;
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
