/*
 * Keeps the conditions a patient suffers from as a slice, as a long choice on the screen and as a
 * section of the stored report. The service's setting decides, through historyLayout, which option
 * lists are offered and which field takes what is ticked. Typed names go to medicalHistory under
 * either layout, so conditionsOf joins the two fields for the coded layout and remove looks in
 * both. A watcher empties the fields as soon as the crew says that no history is known.
 */
import {holds, toggled} from '../controls/choices/description';
import {type Action, batch, slice} from '../platform/slice';
import {watcher} from '../platform/store';
import {noOption, noOptions, type Options, type PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import type {State} from '../state';
import type {LongChoice} from './longChoice';

/** In any letter case; options without a name stay where they are. */
function byName({name: a}: PicklistOption, {name: b}: PicklistOption) {
  if (!a || !b) return 0;
  const [first, second] = [a.toLowerCase(), b.toLowerCase()];
  // Gives 1, -1 or 0 as a sort wants it: for "Asthma" and "gout" it is 0 - 1 = -1, so asthma comes
  // first.
  return Number(first > second) - Number(first < second);
}

/** What the patient suffers from, or that there is nothing. */
export const patientMedicalHistory = slice(
  'patientMedicalHistory',
  {
    /** With all that was typed, whichever list the service offers. */
    medicalHistory: noOptions,
    noKnownHistory: false,
    isLoading: true,
    medicalHistoryIcdNemsisBasic: noOptions,
    obtainedFrom: noOptions,
    emergencyInfoForm: noOption,
  },
  e => ({
    SET_SELECTED_MEDICAL_HISTORY: e.set('medicalHistory'),
    SET_SELECTED_MEDICAL_HISTORY_ICD_NEMSIS_BASIC: e.set('medicalHistoryIcdNemsisBasic'),
    SET_OBTAINED_FROM: e.set('obtainedFrom', ({obtainedFrom}) => ({obtainedFrom: obtainedFrom.toSorted(byName)})),
    SET_PATIENT_MEDICAL_HISTORY: e.merge('patientMedicalHistory'),
    RESET_STATE: e.reset(),
  }),
);
const set = patientMedicalHistory.do;

/** Services offer one of two lists of conditions: where it stands, and where what is picked from it is stored. */
interface Layout {
  readonly common: keyof State['options']['patientMedicalHistoryOptions'];
  readonly all: keyof State['options']['patientMedicalHistoryOptions'];
  /**
   * Must be the field that setPicked writes: toggle reads the old conditions from here and stores
   * the new ones through setPicked.
   */
  readonly picked: 'medicalHistory' | 'medicalHistoryIcdNemsisBasic';
  readonly setPicked: (conditions: Options) => Action;
  readonly typedId: number;
}
const BASIC: Layout = {
  common: 'medicalHistoryOptions',
  all: 'medicalHistoryOptionsFullList',
  picked: 'medicalHistory',
  setPicked: set.SET_SELECTED_MEDICAL_HISTORY,
  typedId: 0,
};
const CODED: Layout = {
  common: 'medicalHistoryIcdNemsisBasicOptions',
  all: 'medicalHistoryIcdNemsisBasicOptionsFullList',
  picked: 'medicalHistoryIcdNemsisBasic',
  setPicked: set.SET_SELECTED_MEDICAL_HISTORY_ICD_NEMSIS_BASIC,
  typedId: -99,
};
/**
 * Compared strictly with the number 2, so a setting that is absent or holds the text "2" gives
 * BASIC.
 */
export const historyLayout = ({configurations}: State): Layout => (configurations.serviceConfig.PR_PMHX_LAYOUT === 2 ? CODED : BASIC);

/** The conditions that are shown, the coded ones first. */
export const conditionsOf = (state: State): Options => {
  const {medicalHistory, medicalHistoryIcdNemsisBasic} = state.patientMedicalHistory;
  // CODED can be compared by identity because historyLayout returns the constant itself, not a
  // copy.
  return historyLayout(state) === CODED ? [...medicalHistoryIcdNemsisBasic, ...medicalHistory] : medicalHistory;
};

export const historyChoice: LongChoice = {
  label: 'Patient History:',
  hint: 'Add patient history below...',
  chosen: conditionsOf,
  remove: (condition, {patientMedicalHistory: history}) => {
    // Compares objects, not ids: typed conditions share one id, and removing by id would take all
    // of them away. The condition must therefore be the very object from the state.
    const others = (conditions: Options) => conditions.filter(other => other !== condition);
    return history.medicalHistory.includes(condition)
      ? [set.SET_SELECTED_MEDICAL_HISTORY(others(history.medicalHistory))]
      : [set.SET_SELECTED_MEDICAL_HISTORY_ICD_NEMSIS_BASIC(others(history.medicalHistoryIcdNemsisBasic))];
  },
  chipTestId: ({id}) => `Chip${id}`,
  options: state => state.options.patientMedicalHistoryOptions[historyLayout(state).all],
  isTicked: ({id}, state) => holds(state.patientMedicalHistory[historyLayout(state).picked], id),
  toggle: (condition, state) => {
    const {picked, setPicked} = historyLayout(state);
    return [setPicked(toggled(state.patientMedicalHistory[picked], condition))];
  },
  typed: {
    heading: 'Manually add as new history',
    add: (name, state) => {
      const {medicalHistory} = state.patientMedicalHistory;
      // Looks through medicalHistory alone, in any letter case: "gout" is refused when "Gout" is
      // there. Undefined is returned in place of actions.
      const isKnown = medicalHistory.some(condition => condition.name?.toLowerCase() === name.toLowerCase());
      return isKnown ? undefined : [set.SET_SELECTED_MEDICAL_HISTORY([...medicalHistory, {id: historyLayout(state).typedId, name}])];
    },
    added: 'Medical history successfully added',
    refused: 'This Medical history was already entered',
  },
};

export const patientMedicalHistorySection = section(patientMedicalHistory)({
  name: 'savePatientMedicalHistory',
  place: 'patient.patientMedicalHistory',
  reset: set.RESET_STATE,
  fill: set.SET_PATIENT_MEDICAL_HISTORY,
  watchers: [
    watcher({
      name: 'clearMedicalHistoryWhenNoneKnown',
      on: [set.SET_NO_KNOWN_HISTORY],
      run: ({state, put}) => {
        // The action also comes when the mark is taken away again; nothing is emptied then.
        if (!state().patientMedicalHistory.noKnownHistory) return;
        const {setPicked} = historyLayout(state());
        // Under the coded layout the first two actions empty different fields, under the basic one
        // they empty the same field twice, which does no harm.
        put(batch([setPicked([]), set.SET_SELECTED_MEDICAL_HISTORY([]), set.SET_OBTAINED_FROM([]), set.SET_EMERGENCY_INFO_FORM(null)]));
      },
    }),
  ],
});
