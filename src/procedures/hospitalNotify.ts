/*
 * Keeps an entry on notifying a hospital: the method, the alert type and any number of registries,
 * next to the common fields. The form's choices come from the `hospitalNotifyOptions` in the
 * state, and a pressed button can fill in the method.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, noOptions} from '../reference/picklistOption';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

export const hospitalNotify = slice(
  'hospitalNotify',
  {
    ...commonFields('Hosp. Notify', 'procedureComplications', 'response', 'authorization'),
    method: noOption,
    alertType: noOption,
    potentialRegistry: noOptions,
  },
  e => ({
    ...entryActions(e, 'hospitalNotifyState'),
    SAVE_HOSPITAL_NOTIFY: e.event(),
  }),
);

const options = optionsOf('hospitalNotifyOptions');
const {BREAK, name} = describing;
const {single, multi} = rowsOf(hospitalNotify);
export const hospitalNotifyProcedure = procedure(hospitalNotify)({
  type: 'Hosp. Notify',
  hide: ['attempts', 'successfulAttempt'],
  // The button's action must equal an option's name exactly, including case. When none does, the
  // method is set to null and left for the crew to choose.
  prefill: ({procedureAction}, at) => [
    hospitalNotify.do.SET_METHOD(options('methodOptions')(at).find(({name}) => name === procedureAction) ?? null),
  ],
  grid: [
    [
      single('method', 'Method', {options: options('methodOptions')}),
      single('alertType', 'Alert Type', {testId: 'Alert Type', options: options('alertOptions')}),
      multi('potentialRegistry', 'Potential Registry', {testId: 'Potential Registry', options: options('potentialRegistryOptions')}),
    ],
  ],
  // Gives a list holding undefined while no method is chosen.
  done: ({method}) => [method?.name],
  describe: ({assessedBy, comments}) => `By ${name(assessedBy)},${BREAK}Comments: ${comments}.`,
});
