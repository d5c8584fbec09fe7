import {entryEffects} from '../controls/rows/cardList';
import {randomKey} from '../platform/randomKey';
import {type Action, slice} from '../platform/slice';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';

const noMedication = {
  /** As the service has it, or typed by the crew with the id 0. */
  name: noOption,
  dose: null as string | null,
  doseUnits: noOption,
  route: noOption,
  frequency: noOption,
};
/** Something that the patient takes at home. */
export type CurrentMedicationEntry = {readonly key: string} & Readonly<typeof noMedication>;
export const newCurrentMedication = (): CurrentMedicationEntry => ({key: String(randomKey()), ...noMedication});
const none = null as CurrentMedicationEntry | null;

export const patientMedications = slice(
  'patientMedications',
  {
    // What was set last, in whichever entry: stored reports carry it, nothing reads it.
    ...noMedication,
    /** The tablet shows the list of medications in place of the patient's. */
    showSingleSelectLookup: false,
    /** The entry that is being changed, or was last. */
    patientMedication: none,
    patientMedicationsList: [] as readonly CurrentMedicationEntry[],
    areOptionsLoading: false,
    response: {},
    /** The entry to scroll to. */
    currentMedication: none,
    lastOralIntake: '',
  },
  e => {
    const entry = entryEffects(e, {list: 'patientMedicationsList', last: 'patientMedication', fresh: newCurrentMedication});
    return {
      SET_NAME: entry.set('name'),
      SET_DOSE: entry.set('dose'),
      SET_DOSE_UNITS: entry.set('doseUnits'),
      SET_ROUTE: entry.set('route'),
      SET_FREQUENCY: entry.set('frequency'),
      ADD_MEDICATION: entry.add(),
      // Nobody may read of it in the report.
      DELETE_MEDICATION: entry.remove({...noMedication, patientMedication: none}),
      SET_MEDICATION: e.set('patientMedication'),
      SET_MEDICATIONS_LIST: e.set('patientMedicationsList'),
      SHOW_SINGLE_SELECT_LOOKUP: e.set('showSingleSelectLookup'),
      SAVE_PATIENT_MEDICATIONS: e.event(),
      SET_PATIENT_MEDICATIONS: e.replace('patientMedications'),
      RESET_STATE: e.reset(),
    };
  },
);

/** Brings a medication of the service's list into an entry. What was said of another one isn't true of it; a typed name was on its way to this one. */
export function nameMedication(name: PicklistOption, patientMedication: CurrentMedicationEntry): readonly Action[] {
  const {SET_NAME, SET_DOSE, SET_DOSE_UNITS, SET_ROUTE, SET_FREQUENCY, SHOW_SINGLE_SELECT_LOOKUP, SAVE_PATIENT_MEDICATIONS} =
    patientMedications.do;
  const isAnother = patientMedication.name?.id && patientMedication.name.id !== name.id;
  const emptied = [
    SET_DOSE({dose: null, patientMedication}),
    SET_DOSE_UNITS({doseUnits: null, patientMedication}),
    SET_ROUTE({route: null, patientMedication}),
    SET_FREQUENCY({frequency: null, patientMedication}),
  ];
  // Stored while it is open, the list would stand in place of the entries once the chart is opened again.
  const close = SHOW_SINGLE_SELECT_LOOKUP(false);
  return [SET_NAME({name, patientMedication}), ...(isAnother ? emptied : []), close, SAVE_PATIENT_MEDICATIONS()];
}

/** A typed name that was erased is none, though it has an id. */
const isFilled = ({name, dose, doseUnits, route, frequency}: CurrentMedicationEntry) =>
  Boolean(name?.name || dose || doseUnits || route || frequency);

export const patientMedicationsSection = section(patientMedications)({
  name: 'savePatientMedications',
  place: 'patient.patientMedications',
  reset: patientMedications.do.RESET_STATE,
  fill: patientMedications.do.SET_PATIENT_MEDICATIONS,
  savedBy: [patientMedications.do.SAVE_PATIENT_MEDICATIONS, patientMedications.do.SET_LAST_ORAL_INTAKE],
  stored: section => ({...section, patientMedicationsList: section.patientMedicationsList.filter(isFilled)}),
});
