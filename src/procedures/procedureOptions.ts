import {slice} from '../platform/slice';
import type {Options} from '../reference/picklistOption';
import type {NemsisCodeOption} from './nemsisCode';

const none: Options = [];
/** The lists that all procedure pages share. */
export const procedure = slice('procedure', {
  assessedByOptions: none,
  type: '',
  inputRows: [] as readonly never[],
  complicationsOptions: none,
  responseOptions: none,
  authorizationOptions: none,
  rolePerformingOptions: none,
  /** The page was opened for a new entry: the service's usual answers apply. */
  isFirstVisit: false,
  nemsisCodeOptions: [] as readonly NemsisCodeOption[],
});
