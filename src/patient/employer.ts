/*
 * Keeps the patient's employer in a slice of the state, stores it as a section of the report and
 * lays out the card that edits it. The slice comes first, because the section, the address and the
 * rows are all built from its actions and setters. Card and section work on the same record, so
 * what the rows write is what the section stores.
 */
import {type Form, fold, listsOf, rowsOf} from '../controls/rows/formField';
import {type Address, addressFields} from '../dispatch/address';
import type {CityValue} from '../dispatch/cityValue';
import {locationSearch} from '../dispatch/locationSearch';
import {hasAnyValue} from '../platform/records';
import {slice} from '../platform/slice';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {section} from '../report/engine/section';

/** Where the patient works. */
export const employer = slice(
  'employer',
  {
    industry: noOption,
    occupation: noOption,
    primaryBusiness: '',
    address1: '',
    address2: '',
    city: null as CityValue | null,
    state: noOption,
    zipCode: '',
    county: null as PicklistOption | '' | null,
    country: noOption,
    phoneNumber: '',
    phoneType: noOption,
  },
  e => ({
    SET_OCUPATION: e.set('occupation'),
    ...e.joined('zipCode', 'phoneNumber', 'phoneType'),
    SET_EMPLOYER: e.merge('employer'),
    RESET_EMPLOYER_STATE: e.reset(),
  }),
);
const {initial, setters} = employer;

export const employerSection = section(employer)({
  name: 'saveEmployer',
  place: 'patient.patientDemographics.employer',
  reset: employer.do.RESET_EMPLOYER_STATE,
  fill: employer.do.SET_EMPLOYER,
  isEmpty: employer => !hasAnyValue(employer),
});

/**
 * The slice calls the postcode zipCode, the address code calls it zip. Reading renames it in
 * record and writing maps it back in setters; both have to name the same field, or a postcode
 * would be read from one place and written to another.
 */
export const employerAddress: Address = {
  record: ({employer: {zipCode: zip, ...address}}) => ({zip, ...address}),
  setters: {...setters, zip: setters.zipCode},
  fill: employer.do.SET_EMPLOYER,
  cityCheck: {name: 'setEmployerCityNemsisCode', request: locationSearch.do.GET_PATIENT_EMPLOYER_CITY_NEMSIS_CODE},
  noCounty: '',
  comparesText: true,
  quietOnTablets: true,
};

const {text, single, number} = rowsOf(employer);
const form: Form<typeof initial> = {initial, record: ({employer}) => employer};
/**
 * Countries and phone types are shared with the patient's demographics, while industry and
 * occupation have lists under employerOptions.
 */
const from = listsOf('patientDemographicsOptions');
/**
 * The prefix keeps these test ids apart from those of the patient's own address, whose fields have
 * the same names: own('Address1') gives the test id EmployerAddress1, with phi set.
 */
const own = (name: string) => ({testId: `Employer${name}`, phi: true});

/** The card of the patient's page. */
export const employerCard = fold({
  title: 'Employer',
  testId: 'Employer',
  form,
  rows: [
    single('industry', 'Industry', {options: ({options}) => options.employerOptions.industryOptions}),
    single('occupation', 'Occupation', {options: ({options}) => options.employerOptions.occupationOptions}),
    text('primaryBusiness', 'Primary Business', {phi: true}),
    text('address1', 'Address 1', own('Address1')),
    text('address2', 'Address 2', own('Address2')),
    ...addressFields(employerAddress, 'zipCode', 'Employer'),
    single('country', 'Country', {testId: 'EmployerCountry', ...from('countryOptions')}),
    number('phoneNumber', 'Phone Number', {...own('PhoneNumber'), id: 'EmployerPhoneNumber', mask: 'phone'}),
    single('phoneType', 'Phone Type', {testId: 'EmployerPhoneType', ...from('phoneTypeOptions')}),
  ],
});
