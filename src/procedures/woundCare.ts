/*
 * Declares the wound care procedure: a slice with its fields, and a page whose rows are bound to
 * that slice, so the slice must exist before them.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOptions} from '../reference/picklistOption';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

export const woundCare = slice('woundCare', {...commonFields('Wound Care'), actions: noOptions, site: noOptions, size: ''}, e => ({
  ...entryActions(e, 'woundCareState'),
  SAVE_WOUND_CARE: e.event(),
}));

const {multi, number} = rowsOf(woundCare);
const options = optionsOf('woundCareOptions');
const {attempted} = describing;
export const woundCareProcedure = procedure(woundCare)({
  type: 'Wound Care',
  // The filter yields an empty list, not undefined, when no option has the id of
  // `procedureAction`.
  prefill: ({procedureAction}, at) => [woundCare.do.SET_ACTIONS(options('actionsOptions')(at).filter(({id}) => id === procedureAction))],
  grid: [
    [
      multi('actions', 'Actions', {options: options('actionsOptions')}),
      multi('site', 'Site', {options: options('siteOptions')}),
      number('size', 'Size', {id: 'Size'}),
    ],
  ],
  // With no action chosen, the one element is undefined.
  done: ({actions}) => [actions[0]?.name],
  describe: attempted,
});
