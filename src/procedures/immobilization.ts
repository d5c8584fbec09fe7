import {slice} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {optionInInfo} from '../report/engine/pressing';
import {commonFields, describing, entryActions, listOf, procedure} from './procedure';

const none: Options = [];
const initial = {
  ...commonFields('Immobilization'),
  option: null as PicklistOption | null,
  devicesUsed: none,
  assessment: none,
  site: none,
  size: '',
};

export const immobilization = slice('immobilization', initial, e => ({
  ...entryActions(e, 'immobilizationState'),
  SAVE_IMMOBILIZATION: e.event(),
  ON_SELECT_IMMOBILIZATION: e.event(),
}));

const set = immobilization.do;
const options = listOf('immobilizationOptions');
const {BREAK, name, names} = describing;

export const immobilizationProcedure = procedure(immobilization)({
  type: 'Immobilization',
  hide: ['attempts', 'successfulAttempt'],
  prefill: (button, at) => [
    set.SET_OPTION(optionInInfo(options('optionOptions')(at), button)),
    set.SET_DEVICES_USED(options('devicesUsedOptions')(at).filter(({id}) => id === button.procedureAction)),
  ],
  grid: [
    [
      {control: 'single', field: 'option', set: set.SET_OPTION, label: 'Option', testId: 'Option', options: options('optionOptions')},
      {
        control: 'multi',
        field: 'devicesUsed',
        set: set.SET_DEVICES_USED,
        label: 'Devices Used',
        testId: 'DevicesUsed',
        options: options('devicesUsedOptions'),
      },
      {
        control: 'multi',
        field: 'assessment',
        set: set.SET_ASSESSMENT,
        label: 'Assessment',
        testId: 'Assessment',
        options: options('assessmentOptions'),
      },
      {control: 'multi', field: 'site', set: set.SET_SITE, label: 'Site', testId: 'Site', options: options('siteOptions')},
      {control: 'number', field: 'size', set: set.SET_SIZE, label: 'Size', id: 'Size', testId: 'Size'},
    ],
  ],
  done: ({devicesUsed: [device]}) => [device?.name],
  describe: entry =>
    [
      `By ${name(entry.assessedBy)}, Option: ${name(entry.option)}, Devices Used: ${names(entry.devicesUsed)},`,
      `Assessment: ${names(entry.assessment)}, Site: ${names(entry.site)}, Comments: ${entry.comments}.`,
    ].join(BREAK),
});
