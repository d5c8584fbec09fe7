import {slice} from '../platform/slice';
import type {PicklistOption} from '../reference/picklistOption';
import {optionWith} from '../report/engine/pressing';
import {commonFields, describing, entryActions, listOf, procedure} from './procedure';

const option = null as PicklistOption | null;
/** What a fetal assessment finds. */
const findings = {variability: option, accelerations: option, deceleration: option, uCStrength: option, dTR: option};
const initial = {
  ...commonFields('Childbirth'),
  action: option,
  fetalHR: '',
  contractionsFreq: '',
  contractionsDur: '',
  size: '',
  ...findings,
};
type Childbirth = typeof initial;

const isAssessment = ({action}: Childbirth) => String(action?.id) === 'Fetal Assessment';
const fitting = (entry: Childbirth): Childbirth => (isAssessment(entry) ? entry : {...entry, ...findings});

export const childbirthOB = slice('childbirthOB', initial, e => ({
  SET_ACTION: e.set('action', fitting),
  SET_FETAL_HR: e.set('fetalHR'),
  SET_UC_STRENGTH: e.set('uCStrength'),
  SET_DTR: e.set('dTR'),
  ...entryActions(e, 'childbirthOBState'),
  SAVE_CHILDBIRTHOB: e.event(),
  ON_SELECT_CHILDBIRTHOB: e.event(),
}));

const set = childbirthOB.do;
const options = listOf('childbirthOBOptions');
const {BREAK, name, success} = describing;

export const childbirthOBProcedure = procedure(childbirthOB)({
  type: 'Childbirth',
  load: entry => set.SET_STATE(fitting(entry)),
  prefill: ({procedureAction}, at) => [set.SET_ACTION(optionWith(options('actionOptions')(at), procedureAction))],
  grid: [
    [
      {control: 'single', field: 'action', set: set.SET_ACTION, label: 'Action', testId: 'Action', options: options('actionOptions')},
      {control: 'number', field: 'fetalHR', set: set.SET_FETAL_HR, label: 'Fetal HR', id: 'FetalHR', testId: 'FetalHR'},
      {
        control: 'number',
        field: 'contractionsFreq',
        set: set.SET_CONTRACTIONS_FREQ,
        label: 'Contractions Frequency (min)',
        id: 'ContractionsFreq',
        testId: 'ContractionsFreq',
      },
      {
        control: 'number',
        field: 'contractionsDur',
        set: set.SET_CONTRACTIONS_DUR,
        label: 'Contractions Duration (min)',
        id: 'ContractionsDur',
        testId: 'ContractionsDur',
      },
      {
        control: 'single',
        field: 'variability',
        set: set.SET_VARIABILITY,
        label: 'Variability',
        testId: 'Variability',
        options: options('variabilityOptions'),
        show: isAssessment,
      },
      {
        control: 'single',
        field: 'accelerations',
        set: set.SET_ACCELERATIONS,
        label: 'Accelerations',
        testId: 'Accelerations',
        options: options('accelerationsOptions'),
        show: isAssessment,
      },
      {
        control: 'single',
        field: 'deceleration',
        set: set.SET_DECELERATION,
        label: 'Deceleration',
        testId: 'Deceleration',
        options: options('decelerationOptions'),
        show: isAssessment,
      },
      {
        control: 'single',
        field: 'uCStrength',
        set: set.SET_UC_STRENGTH,
        label: 'UC Strength',
        testId: 'UCStrength',
        options: options('ucStrengthOptions'),
        show: isAssessment,
      },
      {control: 'single', field: 'dTR', set: set.SET_DTR, label: 'DTR', testId: 'DTR', options: options('dtrOptions'), show: isAssessment},
      {control: 'number', field: 'size', set: set.SET_SIZE, label: 'Size', id: 'Size', testId: 'Size'},
    ],
  ],
  done: ({action}) => [action?.name],
  describe: entry => {
    const found = (label: string, finding: PicklistOption | null) =>
      entry.action?.name === 'Fetal Assessment' ? `${label}: ${name(finding)}, ` : '';
    return [
      `By ${name(entry.assessedBy)}, Action: ${name(entry.action)}, Fetal HR: ${entry.fetalHR},`,
      `Contractions Freq: ${entry.contractionsFreq}, Contractions Dur: ${entry.contractionsDur},`,
      found('Variability', entry.variability),
      found('Accelerations', entry.accelerations),
      found('Deceleration', entry.deceleration),
      found('UC Strength', entry.uCStrength),
      found('DTR', entry.dTR),
      `Attempts: ${entry.attempts}, Success: ${success(entry)}, Comments: ${entry.comments}.`,
    ].join(BREAK);
  },
});
