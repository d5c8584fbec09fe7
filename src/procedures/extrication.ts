import {slice} from '../platform/slice';
import {commonFields, describing, freshEntry, procedure} from './procedure';

export const extrication = slice('extrication', commonFields('Extrication'), e => ({
  SET_DATE_TIME: e.fields('time', 'date'),
  SET_STATE: e.merge('extricationState', {updateInputRows: true}),
  RESET_STATE: e.reset(freshEntry),
  SAVE_EXTRICATION: e.event(),
  ON_SELECT_EXTRICATION: e.event(),
}));

const {name, success} = describing;
export const extricationProcedure = procedure({
  type: 'Extrication',
  title: 'Extrication',
  name: 'saveExtrication',
  slice: extrication,
  save: extrication.do.SAVE_EXTRICATION,
  reset: extrication.do.RESET_STATE,
  chosen: extrication.do.ON_SELECT_EXTRICATION,
  load: extrication.do.SET_STATE,
  hide: ['attempts', 'successfulAttempt'],
  done: () => [],
  describe: entry => `By ${name(entry.assessedBy)}, Attempts: ${entry.attempts}, Success: ${success(entry)}, Comments: ${entry.comments}.`,
});
