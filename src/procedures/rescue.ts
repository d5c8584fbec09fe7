/*
 * Holds the state of a rescue entry and tells the procedure code how to show and describe it. The
 * slice keeps the chosen options and the size, the grid binds its inputs to those fields by name,
 * and the option lists come from the service's rescueOptions.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOptions} from '../reference/picklistOption';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

export const rescue = slice(
  'rescue',
  {
    ...commonFields('Rescue', 'nemsisCode'),
    rescueTypes: noOptions,
    hydraulics: noOptions,
    tools: noOptions,
    rehab: noOptions,
    activations: noOptions,
    size: '',
  },
  e => ({
    ...entryActions(e, 'rescueState'),
    SET_TYPES: e.set('rescueTypes'),
    SAVE_RESCUE: e.event(),
  }),
);

const options = optionsOf('rescueOptions');
const {BREAK, name} = describing;
const {multi, number} = rowsOf(rescue);
export const rescueProcedure = procedure(rescue)({
  type: 'Rescue',
  hide: ['attempts', 'successfulAttempt'],
  // Adds no actions of its own, so an entry gets no starting values from here.
  prefill: () => [],
  grid: [
    [
      multi('rescueTypes', 'Types', {testId: 'Types', options: options('typesOptions')}),
      multi('hydraulics', 'Hydraulics', {options: options('hydraulicsOptions')}),
      multi('tools', 'Tools', {options: options('toolsOptions')}),
      multi('rehab', 'Rehab', {options: options('rehabOptions')}),
      multi('activations', 'Activations', {options: options('activationsOptions')}),
      number('size', 'Size', {id: 'Size'}),
    ],
  ],
  // The text gives who assessed and the comments; the chosen options and the size are not part of
  // it.
  describe: ({assessedBy, comments}) => `By ${name(assessedBy)},${BREAK}Comments: ${comments}.`,
});
