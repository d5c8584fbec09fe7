/*
 * Describes one intravenous line as a documented procedure: the slice holds the entry being
 * edited, and `procedure` joins it to its usual values, its grid of inputs and its timeline text.
 * Inputs write to the slice through its setters, and `describe` reads the finished entry back as
 * one sentence.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption} from '../reference/picklistOption';
import {optionWith} from '../report/engine/pressing';
import type {ProcedureAgeGroupDefaults} from './defaults';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

const initial = {
  ...commonFields('Initiate IV'),
  site: noOption,
  gauge: '',
  iVType: noOption,
  initiateIvDefaults: null as ProcedureAgeGroupDefaults | null,
};

export const initiateIv = slice('initiateIv', initial, e => ({
  SET_TYPE: e.set('iVType'),
  ...entryActions(e, 'initiateIvState'),
  SAVE_INITIATE_IV: e.event(),
  ON_SELECT_INITIATE_IV: e.event(),
}));

const set = initiateIv.do;
/**
 * Each reader made from this still wants the state (`at`), so a list is looked up when it is
 * needed and not while the module loads.
 */
const options = optionsOf('initiateIvOptions');
const {BREAK, name, success} = describing;

const {single, text} = rowsOf(initiateIv);
export const initiateIvProcedure = procedure(initiateIv)({
  type: 'Initiate IV',
  defaults: {
    field: 'initiateIvDefaults',
    set: set.SET_INITIATE_IV_DEFAULTS,
    action: 'iVType',
    fields: {field1: ['site', 'id'], field2: ['gauge']},
  },
  // The action picked for this procedure is a type of line, so it is looked up among the type
  // options.
  prefill: ({procedureAction}, at) => [set.SET_TYPE(optionWith(options('typeOptions')(at), procedureAction))],
  grid: [
    [
      single('site', 'Site', {options: options('siteOptions')}),
      text('gauge', 'Gauge'),
      single('iVType', 'Type', {testId: 'Type', options: options('typeOptions')}),
    ],
  ],
  // `site` is null until one is chosen, which leaves undefined here.
  done: ({site}) => [site?.name],
  describe: entry =>
    [
      `By ${name(entry.assessedBy)}, Site: ${name(entry.site)}, Gauge: ${entry.gauge}, Type: ${name(entry.iVType)},`,
      `Attempts: ${entry.attempts}, Success: ${success(entry)}, Comments: ${entry.comments}.`,
    ].join(BREAK),
});
