/*
 * Keeps an extrication entry made of the common fields alone, so its form adds no grid, a button
 * prefills nothing and `done` names nothing.
 */
import {slice} from '../platform/slice';
import {commonFields, describing, entryActions, procedure} from './procedure';

export const extrication = slice('extrication', commonFields('Extrication'), e => ({
  ...entryActions(e, 'extricationState'),
  SAVE_EXTRICATION: e.event(),
}));

const {name, success} = describing;
export const extricationProcedure = procedure(extrication)({
  type: 'Extrication',
  hide: ['attempts', 'successfulAttempt'],
  done: () => [],
  prefill: () => [],
  describe: entry => `By ${name(entry.assessedBy)}, Attempts: ${entry.attempts}, Success: ${success(entry)}, Comments: ${entry.comments}.`,
});
