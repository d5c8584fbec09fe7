/*
 * Holds the patient's allergies, stores them as a section of the report and describes how they are
 * picked from the service's list or typed in. The choice changes nothing by itself: its functions
 * read the present list from the state and return actions, and SAVE_ALLERGIES then replaces the
 * list as a whole. Names found among the common allergies are stored with their type when they are
 * picked.
 */
import {slice} from '../platform/slice';
import {noOption, noOptions, type Options, type PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';
import type {State} from '../state';
import type {LongChoice} from './longChoice';

/** What the patient reacts to: options as the service has them, or names typed by the crew, which all have the id 0. */
export const patientAllergies = slice(
  'patientAllergies',
  {
    isLoading: false,
    allergies: noOptions,
    /** Removed last. */
    allergy: noOption,
  },
  e => ({
    // One that was taken back is forgotten: nobody may read of it in the report.
    SAVE_ALLERGIES: e.set('allergies', ({allergies}) => ({
      allergies: allergies.map(allergy => ({...allergy, selected: true})),
      allergy: null,
    })),
    DELETE_ALLERGY: e.set('allergy'),
    SET_PATIENT_ALLERGIES: e.merge('patientAllergies'),
    RESET_STATE: e.reset(),
  }),
);

export const patientAllergiesSection = section(patientAllergies)({
  name: 'savePatientAllergies',
  place: 'patient.patientAllergies',
  reset: patientAllergies.do.RESET_STATE,
  fill: patientAllergies.do.SET_PATIENT_ALLERGIES,
});

/** Offered as buttons. "food" stands for the environment, too. */
const COMMON_ALLERGIES = {
  medication: ['Penicillin', 'Sulfa Drugs', 'Morphine', 'Aspirin', 'Amoxicillin', 'Lisinopril', 'Iodine', 'Bactrim', 'Codeine'],
  food: ['Shellfish', 'Peanuts', 'Latex', 'Seasonal Allergies', 'Bee Sting', 'IVP Dye', 'Tape'],
};
type AllergyType = keyof typeof COMMON_ALLERGIES;
/**
 * Names must match exactly, capitals included: Latex gets the allergyType food, latex is left out.
 * The result keeps the order of the options, not that of the table above.
 */
export const commonAllergies = (options: Options, type: AllergyType): Options =>
  options.flatMap(option => (COMMON_ALLERGIES[type].includes(option.name ?? '') ? {...option, allergyType: type} : []));
/** An option as it is stored once it is picked. */
const picked = (option: PicklistOption) => [...commonAllergies([option], 'medication'), ...commonAllergies([option], 'food')][0] ?? option;

/**
 * When both are put, DELETE_ALLERGY goes first. SAVE_ALLERGIES sets allergy back to null, so in
 * the other order the removed one would stay in the state.
 */
const {SAVE_ALLERGIES, DELETE_ALLERGY} = patientAllergies.do;
const allergiesOf = ({patientAllergies}: State) => patientAllergies.allergies;
/**
 * Capitals don't count here, so a typed latex is refused when Latex is in the list.
 */
const isNamed = ({name}: PicklistOption, text: string | null) => name?.toLowerCase() === text?.toLowerCase();

export const allergyChoice: LongChoice = {
  label: 'Patient Allergies:',
  hint: 'Add patient allergies below...',
  chosen: allergiesOf,
  // Those that were typed share an id.
  remove: (allergy, state) => [
    DELETE_ALLERGY(allergy),
    SAVE_ALLERGIES(allergiesOf(state).filter(({id, name}) => id !== allergy.id || (id === 0 && name !== allergy.name))),
  ],
  // Built from the name, since the id 0 of typed allergies would give several chips the same test
  // id.
  chipTestId: ({name}) => `Chip_${name}`,
  options: ({options}) => options.patientAllergiesOptions.patientAllergies,
  optionTestId: 'AllergyOption_',
  // Compared by name, so an option is ticked as well when the crew typed the same name instead of
  // picking it.
  isTicked: ({name}, state) => allergiesOf(state).some(allergy => allergy.name === name),
  toggle: (option, state) => {
    // The filter shortens the list just when the option was in it. With Latex and Tape stored,
    // toggling Latex leaves one of two and saves Tape alone; toggling Iodine leaves two of two, so
    // Iodine is appended.
    const others = allergiesOf(state).filter(({name}) => name !== option.name);
    return [SAVE_ALLERGIES(others.length < allergiesOf(state).length ? others : [...others, picked(option)])];
  },
  typed: {
    heading: 'Manually add as new allergy',
    kinds: {
      label: 'Allergy Type',
      segments: [
        {id: 'medication', name: 'Medication', testId: 'MedicationSegment'},
        {id: 'food', name: 'Environmental/Food', testId: 'FoodSegment'},
      ],
    },
    // The type isn't compared: what is stored as food can't be typed again as medication.
    // Undefined in place of actions means that the name was refused.
    add: (name, state, allergyType) => {
      const allergies = allergiesOf(state);
      const allergy = {id: 0, name, nemsisCode: null, sourceDataset: null, allergyType};
      return allergies.some(other => isNamed(other, name)) ? undefined : [SAVE_ALLERGIES([...allergies, allergy])];
    },
    added: 'Allergy successfully added',
    refused: 'This Allergy was already entered',
  },
};
