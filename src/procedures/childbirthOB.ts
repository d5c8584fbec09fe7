/*
 * Records a childbirth procedure in which one action, the fetal assessment, has findings of its
 * own. The same test on the action shows the findings in the grid and, through fitting, blanks
 * them for other actions, both when the action is set and when a stored entry is loaded. The heart
 * rate, contraction and size fields apply whatever the action.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {optionWith} from '../report/engine/pressing';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

/** What a fetal assessment finds. */
const findings = {variability: noOption, accelerations: noOption, deceleration: noOption, uCStrength: noOption, dTR: noOption};
const initial = {
  ...commonFields('Childbirth'),
  action: noOption,
  fetalHR: '',
  contractionsFreq: '',
  contractionsDur: '',
  size: '',
  ...findings,
};
type Childbirth = typeof initial;

const isAssessment = ({action}: Childbirth) => String(action?.id) === 'Fetal Assessment';
/**
 * An assessment passes through unchanged; otherwise a copy with blank findings is returned. A DTR
 * of '2+' entered during an assessment is therefore null once Delivery is chosen, and going back
 * does not restore it. Having no action also blanks the findings.
 */
const fitting = (entry: Childbirth): Childbirth => (isAssessment(entry) ? entry : {...entry, ...findings});

/**
 * These setters are spelled out because the capitals in fetalHR, uCStrength and dTR do not follow
 * the usual word breaks.
 */
export const childbirthOB = slice('childbirthOB', initial, e => ({
  SET_ACTION: e.set('action', fitting),
  SET_FETAL_HR: e.set('fetalHR'),
  SET_UC_STRENGTH: e.set('uCStrength'),
  SET_DTR: e.set('dTR'),
  ...entryActions(e, 'childbirthOBState'),
  SAVE_CHILDBIRTHOB: e.event(),
}));

const set = childbirthOB.do;
const options = optionsOf('childbirthOBOptions');
const {BREAK, name, success} = describing;

const {single, number} = rowsOf(childbirthOB);
export const childbirthOBProcedure = procedure(childbirthOB)({
  type: 'Childbirth',
  // Fitting comes before SET_STATE, so findings left in a stored entry of another action never
  // reach the form.
  load: entry => set.SET_STATE(fitting(entry)),
  prefill: ({procedureAction}, at) => [set.SET_ACTION(optionWith(options('actionOptions')(at), procedureAction))],
  grid: [
    [
      single('action', 'Action', {options: options('actionOptions')}),
      number('fetalHR', 'Fetal HR', {id: 'FetalHR'}),
      number('contractionsFreq', 'Contractions Frequency (min)', {id: 'ContractionsFreq'}),
      number('contractionsDur', 'Contractions Duration (min)', {id: 'ContractionsDur'}),
      single('variability', 'Variability', {options: options('variabilityOptions'), show: isAssessment}),
      single('accelerations', 'Accelerations', {options: options('accelerationsOptions'), show: isAssessment}),
      single('deceleration', 'Deceleration', {options: options('decelerationOptions'), show: isAssessment}),
      single('uCStrength', 'UC Strength', {options: options('ucStrengthOptions'), show: isAssessment}),
      single('dTR', 'DTR', {options: options('dtrOptions'), show: isAssessment}),
      number('size', 'Size', {id: 'Size'}),
    ],
  ],
  // The code depends on the action alone; the findings and measurements do not narrow it.
  done: ({action}) => [action?.name],
  describe: entry => {
    // Outside an assessment each finding gives an empty string, which leaves out the label as well
    // as the value.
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
