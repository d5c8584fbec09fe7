import {slice} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';

/** What the patient reacts to: options as the service has them, or names typed by the crew, which all have the id 0. */
export const patientAllergies = slice(
  'patientAllergies',
  {
    isLoading: false,
    allergies: [] as Options,
    /** Removed last. */
    allergy: null as PicklistOption | null,
  },
  e => ({
    SAVE_ALLERGIES: e.set('allergies', ({allergies}) => ({allergies: allergies.map(allergy => ({...allergy, selected: true}))})),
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

export type AllergyType = 'medication' | 'food';
/** Offered as buttons. "food" stands for the environment, too. */
const COMMON_ALLERGIES: Readonly<Record<AllergyType, readonly string[]>> = {
  medication: ['Penicillin', 'Sulfa Drugs', 'Morphine', 'Aspirin', 'Amoxicillin', 'Lisinopril', 'Iodine', 'Bactrim', 'Codeine'],
  food: ['Shellfish', 'Peanuts', 'Latex', 'Seasonal Allergies', 'Bee Sting', 'IVP Dye', 'Tape'],
};
const TYPES = Object.keys(COMMON_ALLERGIES) as readonly AllergyType[];
const typeOf = ({name}: PicklistOption) => TYPES.find(type => COMMON_ALLERGIES[type].includes(name ?? ''));

/** The service's options as they are stored once they are picked. */
export const typedAllergies = (options: Options): Options =>
  options.map(option => {
    const allergyType = typeOf(option);
    return allergyType ? {...option, allergyType} : option;
  });
export const commonAllergies = (options: Options, type: AllergyType): Options => options.filter(({allergyType}) => allergyType === type);

export const typedAllergy = (name: string, allergyType: AllergyType): PicklistOption => ({
  ...{id: 0, name, nemsisCode: null, sourceDataset: null},
  ...{allergyType, selected: true},
});
/** Typed allergies share an id: they go by their names. */
export const withoutAllergy = (allergies: Options, {id, name}: PicklistOption): Options =>
  allergies.filter(allergy => allergy.id !== id || (id === 0 && allergy.name !== name));
