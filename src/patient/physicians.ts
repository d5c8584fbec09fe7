/*
 * Describes how the patient's physicians are entered, for the code that handles such lists. One
 * entry is filled in as physicianData and joins physicianDataList when it is added; both belong to
 * the state of patientDemographics, and nothing is kept here.
 */
import {type Form, rowsOf, within} from '../controls/rows/formField';
import type {Adding} from './adding';
import {type PhysicianEntry, patientDemographics} from './patientDemographics';

const entry = within(patientDemographics, 'physicianData');
const form: Form<PhysicianEntry> = {initial: entry.initial, record: ({patientDemographics}) => patientDemographics.physicianData};
const {text, single} = rowsOf(entry);

/** The patient's doctors. */
export const physicians: Adding<PhysicianEntry> = {
  name: 'Physicians',
  form,
  fields: [
    text('physicianLastName', 'Last Name', {phi: true}),
    text('physicianFirstName', 'First Name', {phi: true}),
    text('physicianMiddleName', 'Middle', {phi: true}),
    single('physicianType', 'Type', {options: ({options}) => options.patientDemographicsOptions.physicianTypeOptions}),
  ],
  list: ({patientDemographics}) => patientDemographics.physicianDataList,
  set: patientDemographics.do.ADD_PHYSICIAN_LIST,
  clear: patientDemographics.do.CLEAR_PHYSICIAN_DATA,
  // Okonkwo and Terry give "Okonkwo, T"; with one name alone it is that name, and without names
  // the type.
  nameOf: ({physicianLastName: last, physicianFirstName: first, physicianType: type}) =>
    last && first ? `${last}, ${first.charAt(0)}` : last || first || (type?.name ?? ''),
  // A middle name alone isn't enough.
  mayAdd: ({physicianLastName, physicianFirstName, physicianType}) => Boolean(physicianLastName || physicianFirstName || physicianType),
  chips: true,
  testId: ({key}) => `Chip${key}`,
};
