import {rules} from '../fieldrules/rules';
import {pcr} from '../platform/failures';
import type {PcrDocument} from '../platform/pcrStore';
import type {Action} from '../platform/slice';
import {procedures} from '../procedures';
import {quickActions} from '../procedures/quickActions/quickActions';
import {options} from '../reference/options';
import {reportSections} from '../reportSections';
import {loadSubmitChart, submitChart} from '../signing/submitChart';
import type {State} from '../state';
import {comments} from './comments';
import {patientOf} from './patient';
import {timeline} from './timeline';

/** What a section of the report needs when a report is opened or left. */
export interface Section {
  readonly reset: readonly Action[];
  /** The actions that fill the section from the stored report. */
  readonly load?: (report: PcrDocument, state: State) => readonly Action[];
}

export const sections: readonly Section[] = [
  {
    reset: [rules.do.RESET_RULES_STATE()],
    load: ({rules: stored}) => {
      const {xsdErrors = []} = (stored ?? {}) as Partial<State['rules']>;
      return xsdErrors.length ? [rules.do.SET_XSD_ERRORS(xsdErrors)] : [];
    },
  },
  {reset: [pcr.do.RESET_PCR_ERROR()]},
  {reset: [submitChart.do.RESET_STATE()], load: loadSubmitChart},
  {
    reset: [timeline.do.RESET_TIMELINE_STATE()],
    load: report => [timeline.do.SET_ACTIVITY_LOG({items: patientOf(report).timelineItems ?? []})],
  },
  // What the page of comments was left with belongs to the last patient.
  {reset: [comments.do.RESET_COMMENTS_STATE()]},
  // The lists that hold what was chosen for the last patient.
  {reset: [options.do.RESET_PATIENT_ALLERGIES_OPTIONS(), options.do.RESET_INSURED_OPTIONS()]},
  {reset: procedures.map(({reset}) => reset())},
  {reset: [quickActions.do.RESET_STATE()]},
  ...Object.values(reportSections).map(({reset, load}) => ({reset: [reset()], load})),
];

/** What the slices of a report that is begun hold beside their initial values. */
export const begunSections = (state: State): readonly Action[] => Object.values(reportSections).flatMap(({load}) => load({}, state));
/** A new report with the sections that it holds from its creation on. */
export const withNewSections = (report: PcrDocument, state: State): PcrDocument =>
  Object.entries(reportSections).reduce((all, [key, {fromCreation, store}]) => (fromCreation ? store(all, state, key) : all), report);
