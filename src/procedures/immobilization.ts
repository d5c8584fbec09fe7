/*
 * Keeps an immobilization entry: one option, lists of devices, assessments and sites, and a size.
 * A pressed button can fill in the option and the device, both looked up in the
 * `immobilizationOptions` of the state at that moment.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, noOptions} from '../reference/picklistOption';
import {optionInInfo} from '../report/engine/pressing';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

const initial = {
  ...commonFields('Immobilization'),
  option: noOption,
  devicesUsed: noOptions,
  assessment: noOptions,
  site: noOptions,
  size: '',
};

export const immobilization = slice('immobilization', initial, e => ({
  ...entryActions(e, 'immobilizationState'),
  SAVE_IMMOBILIZATION: e.event(),
}));

const set = immobilization.do;
const options = optionsOf('immobilizationOptions');
const {BREAK, name, names} = describing;

const {single, multi, number} = rowsOf(immobilization);
export const immobilizationProcedure = procedure(immobilization)({
  type: 'Immobilization',
  hide: ['attempts', 'successfulAttempt'],
  // The device is matched by id, not by name. `filter` gives the list that this field needs: one
  // device for a match, an empty list for none.
  prefill: (button, at) => [
    set.SET_OPTION(optionInInfo(options('optionOptions')(at), button)),
    set.SET_DEVICES_USED(options('devicesUsedOptions')(at).filter(({id}) => id === button.procedureAction)),
  ],
  grid: [
    [
      single('option', 'Option', {options: options('optionOptions')}),
      multi('devicesUsed', 'Devices Used', {options: options('devicesUsedOptions')}),
      multi('assessment', 'Assessment', {options: options('assessmentOptions')}),
      multi('site', 'Site', {options: options('siteOptions')}),
      number('size', 'Size', {id: 'Size'}),
    ],
  ],
  // Only the first device is named, however many were used; with an empty list the name is
  // undefined.
  done: ({devicesUsed: [device]}) => [device?.name],
  // The two parts are joined by `BREAK`, so the devices end the first one.
  describe: entry =>
    [
      `By ${name(entry.assessedBy)}, Option: ${name(entry.option)}, Devices Used: ${names(entry.devicesUsed)},`,
      `Assessment: ${names(entry.assessment)}, Site: ${names(entry.site)}, Comments: ${entry.comments}.`,
    ].join(BREAK),
});
