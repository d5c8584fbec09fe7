import {slice} from '../platform/slice';
import {noOptions} from '../reference/picklistOption';
import type {NemsisCodeOption} from './nemsisCode';

/** The lists that all procedure pages share. */
export const procedure = slice('procedure', {
  assessedByOptions: noOptions,
  type: '',
  inputRows: [] as readonly never[],
  complicationsOptions: noOptions,
  responseOptions: noOptions,
  authorizationOptions: noOptions,
  rolePerformingOptions: noOptions,
  /** The page was opened for a new entry, or a medication was chosen on it: the service's usual answers apply. */
  isFirstVisit: false,
  nemsisCodeOptions: [] as readonly NemsisCodeOption[],
});
