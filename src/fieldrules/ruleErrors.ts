import type {RuleError} from './rules';

type Errors = readonly RuleError[];

const names = (error: RuleError, action: string) => error.dataPoints.some(({reduxAction}) => reduxAction === action);

/**
 * Without the errors whose id contains one of the texts: the fields that they are about were emptied or replaced.
 * Older charts hold errors whose id is a number.
 */
export const withoutErrorsMatching = (errors: Errors, texts: readonly string[]): Errors =>
  errors.filter(({id}) => !texts.some(text => String(id).includes(text)));

/** What stands under a field, or under the field of one entry of a list. Errors that only the state shows have places of their own. */
export const errorMessageForAction = (errors: Errors, action: string, cardinalityKey = '', stateOnly = false): string | undefined =>
  errors.find(
    error =>
      ((cardinalityKey && error.dataPointCardinalityKey) || error.cardinalityKey) === cardinalityKey &&
      error.reduxStateOnlyFlag === stateOnly &&
      names(error, action),
  )?.errorMessage;

/** The first error of the field says nothing more; it still counts until its rule runs again. */
export function clearErrorMessageForAction(errors: Errors, action: string, cardinalityKey?: string): Errors {
  const cleared = errors.find(error => (!cardinalityKey || error.cardinalityKey === cardinalityKey) && names(error, action));
  return errors.map(error => (error === cleared ? {...error, errorMessage: ''} : error));
}

const REQUIRED = 'Required';
/** The errors as the upload page lists them: what is required first, the others by section. */
export function groupXsdErrors(errors: Errors): Readonly<Record<string, Errors>> {
  const groups = new Map<string, RuleError[]>([[REQUIRED, []]]);
  for (const error of errors) {
    if (error.reduxStateOnlyFlag || error.hideOnUploadPageFlag) continue;
    const group = error.priority === 0 ? REQUIRED : error.dataPoints[0]?.parentLabel || 'Other';
    const others = groups.get(group);
    if (others) others.push(error);
    else groups.set(group, [error]);
  }
  return Object.fromEntries([...groups].filter(([, errors]) => errors.length));
}
