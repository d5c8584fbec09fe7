import {rules} from '../fieldrules/rules';
import {pcr} from '../platform/failures';
import type {PcrDocument} from '../platform/pcrStore';
import type {Action} from '../platform/slice';
import {procedures} from '../procedures';
import {options} from '../reference/options';
import type {State} from '../state';
import {patientOf} from './patient';
import {timeline} from './timeline';
import {loadTimes, times} from './times';
import {vitals} from './vitals';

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
  {reset: [times.do.RESET_TIMES_STATE()], load: loadTimes},
  {
    reset: [timeline.do.RESET_TIMELINE_STATE()],
    load: report => [timeline.do.SET_ACTIVITY_LOG({items: patientOf(report).timelineItems ?? []})],
  },
  {reset: [vitals.do.RESET_PATIENT_VITALS_STATE()]},
  // The lists that hold what was chosen for the last patient.
  {reset: [options.do.RESET_PATIENT_ALLERGIES_OPTIONS(), options.do.RESET_INSURED_OPTIONS()]},
  {reset: procedures.map(({reset}) => reset())},
];
