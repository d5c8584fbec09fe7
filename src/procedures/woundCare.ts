import {slice} from '../platform/slice';
import type {Options} from '../reference/picklistOption';
import {commonFields, describing, entryActions, listOf, procedure} from './procedure';

const none: Options = [];
export const woundCare = slice('woundCare', {...commonFields('Wound Care'), actions: none, site: none, size: ''}, e => ({
  ...entryActions(e, 'woundCareState'),
  SAVE_WOUND_CARE: e.event(),
  ON_SELECT_WOUND_CARE: e.event(),
}));

const options = listOf('woundCareOptions');
const {attempted} = describing;
export const woundCareProcedure = procedure({
  type: 'Wound Care',
  slice: woundCare,
  prefill: () => [],
  grid: [
    [
      {
        field: 'actions',
        set: woundCare.do.SET_ACTIONS,
        control: 'multi',
        label: 'Actions',
        testId: 'Actions',
        options: options('actionsOptions'),
      },
      {field: 'site', set: woundCare.do.SET_SITE, control: 'multi', label: 'Site', testId: 'Site', options: options('siteOptions')},
      {
        field: 'size',
        set: woundCare.do.SET_SIZE,
        control: 'number',
        label: 'Size',
        testId: 'Size',
        id: 'Size',
      },
    ],
  ],
  done: ({actions}) => [actions[0]?.name],
  describe: attempted,
});
