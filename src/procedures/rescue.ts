import {slice} from '../platform/slice';
import type {Options} from '../reference/picklistOption';
import {commonFields, describing, entryActions, listOf, procedure} from './procedure';

const none: Options = [];
export const rescue = slice(
  'rescue',
  {...commonFields('Rescue', 'nemsisCode'), rescueTypes: none, hydraulics: none, tools: none, rehab: none, activations: none, size: ''},
  e => ({
    ...entryActions(e, 'rescueState'),
    SET_TYPES: e.set('rescueTypes'),
    SAVE_RESCUE: e.event(),
    ON_SELECT_RESCUE: e.event(),
  }),
);

const options = listOf('rescueOptions');
const {BREAK, name} = describing;
export const rescueProcedure = procedure(rescue)({
  type: 'Rescue',
  hide: ['attempts', 'successfulAttempt'],
  prefill: () => [],
  grid: [
    [
      {
        field: 'rescueTypes',
        set: rescue.do.SET_TYPES,
        control: 'multi',
        label: 'Types',
        testId: 'Types',
        options: options('typesOptions'),
      },
      {
        field: 'hydraulics',
        set: rescue.do.SET_HYDRAULICS,
        control: 'multi',
        label: 'Hydraulics',
        testId: 'Hydraulics',
        options: options('hydraulicsOptions'),
      },
      {field: 'tools', set: rescue.do.SET_TOOLS, control: 'multi', label: 'Tools', testId: 'Tools', options: options('toolsOptions')},
      {field: 'rehab', set: rescue.do.SET_REHAB, control: 'multi', label: 'Rehab', testId: 'Rehab', options: options('rehabOptions')},
      {
        field: 'activations',
        set: rescue.do.SET_ACTIVATIONS,
        control: 'multi',
        label: 'Activations',
        testId: 'Activations',
        options: options('activationsOptions'),
      },
      {
        field: 'size',
        set: rescue.do.SET_SIZE,
        control: 'number',
        label: 'Size',
        testId: 'Size',
        id: 'Size',
      },
    ],
  ],
  describe: ({assessedBy, comments}) => `By ${name(assessedBy)},${BREAK}Comments: ${comments}.`,
});
