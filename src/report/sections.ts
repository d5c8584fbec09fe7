import {history, situation} from '../assessment/ccHpi';
import {narrative} from '../assessment/narrative';
import {disposition} from '../dispatch/disposition';
import {pickupAddress} from '../dispatch/pickupAddress';
import {tripInformation} from '../dispatch/tripInformation';
import {rules} from '../fieldrules/rules';
import {patientDemographics} from '../patient/patientDemographics';
import {pcr} from '../platform/failures';
import {getByPath} from '../platform/paths';
import type {PcrDocument} from '../platform/pcrStore';
import type {Action} from '../platform/slice';
import {procedures} from '../procedures';
import {quickActions} from '../procedures/quickActions/quickActions';
import {options} from '../reference/options';
import {loadSubmitChart, submitChart} from '../signing/submitChart';
import type {State} from '../state';
import {comments} from './comments';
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

/** A section that the report holds as its slice does. */
const whole = <S extends object>(place: string, reset: () => Action, fill: (stored: Partial<S>) => Action): Section => ({
  reset: [reset()],
  load: report => {
    const stored = getByPath(report, place) as Partial<S> | null;
    return stored && Object.keys(stored).length ? [fill(stored)] : [];
  },
});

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
  {reset: [times.do.RESET_TIMES_STATE()], load: loadTimes},
  {
    reset: [timeline.do.RESET_TIMELINE_STATE()],
    load: report => [timeline.do.SET_ACTIVITY_LOG({items: patientOf(report).timelineItems ?? []})],
  },
  {reset: [vitals.do.RESET_PATIENT_VITALS_STATE()]},
  // What the page of comments was left with belongs to the last patient.
  {reset: [comments.do.RESET_COMMENTS_STATE()]},
  // The lists that hold what was chosen for the last patient.
  {reset: [options.do.RESET_PATIENT_ALLERGIES_OPTIONS(), options.do.RESET_INSURED_OPTIONS()]},
  {reset: procedures.map(({reset}) => reset())},
  {reset: [quickActions.do.RESET_STATE()]},
  whole('patient.tripInformation', tripInformation.do.RESET_TRIP_INFORMATION, tripInformation.do.SET_TRIP_INFORMATION),
  whole('patient.pickupAddress', pickupAddress.do.RESET_PICKUP_ADDRESS_STATE, pickupAddress.do.SET_PICKUP_ADDRESS_STATE),
  whole('disposition', disposition.do.RESET_DISPOSITION_STATE, disposition.do.SET_DISPOSITION_STATE),
  whole('patient.patientDemographics', patientDemographics.do.RESET_STATE, patientDemographics.do.SET_PATIENT_DEMOGRAPHICS),
  whole('situation', situation.do.RESET_SITUATION_STATE, situation.do.SET_SITUATION_STATE),
  whole('history', history.do.RESET_HISTORY_STATE, history.do.SET_HISTORY_STATE),
  whole('patient.narrative', narrative.do.RESET_STATE, narrative.do.SET_NARRATIVE_STATE),
];
