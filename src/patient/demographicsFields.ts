import {type Form, type FormField, listsOf, rowsOf} from '../controls/rows/formField';
import {addressFields} from '../dispatch/address';
import {directionsTo} from '../dispatch/directions';
import {isValidNemsisDOB} from '../platform/dateTime';
import {deviceLayout} from '../platform/deviceLayout';
import type {State} from '../state';
import {patientAddress, patientDemographics} from './patientDemographics';

type Demographics = typeof patientDemographics.initial;
export const demographicsForm: Form<Demographics> = {
  initial: patientDemographics.initial,
  record: ({patientDemographics}) => patientDemographics,
};
export const from = listsOf('patientDemographicsOptions');
export const isImported = ({patientInformation}: State) => patientInformation.searchImport;
/** What the server knows of a patient who was looked up stays as it is. */
export const isKnown =
  (field: 'race' | 'dnr') =>
  (_: unknown, {patientInformation: {searchImport, leftToCrew}}: State) =>
    searchImport && leftToCrew !== null && !leftToCrew.includes(field);

const set = patientDemographics.do;
const {text, number, single, multi} = rowsOf(patientDemographics);
const phi = true;

/** Services may have ids and names for them of their own; an id that is there is always shown. */
const idOf = (field: 'servicePtID' | 'patientRunID', testId: string, label: string, setting: 'PR_PT_ID' | 'PR_PTRUN_ID') =>
  text(field, (_, {configurations}) => String(configurations.serviceConfig[`${setting}_LABEL`] || label), {
    testId,
    phi,
    show: (patient, {configurations}) => Boolean(patient[field]) || [1, 2].includes(Number(configurations.serviceConfig[setting])),
  });

const MASS_CASUALTY = 1;
/** Some services ask for the colour only after a mass casualty; the trip says whether it was one. */
function showsTriage(_: Demographics, {configurations, tripInformation}: State) {
  const {DP_TRIAGE, DP_MASSCAS} = configurations.datapointsConfig;
  return DP_TRIAGE === 1 && (!DP_MASSCAS || (DP_MASSCAS === 1 && tripInformation.massCasualty?.id === MASS_CASUALTY));
}

/** Tests know the age of the two layouts by names of their own. */
const ageOn = (layout: 'Tablet' | 'Mobile') => {
  const show = () => deviceLayout().isTablet === (layout === 'Tablet');
  const id = `Age${layout}`;
  return [
    number('age', 'Age', {id, testId: id, phi, show, wide: 'of-2'}),
    single('ageUnit', 'Age Unit', {testId: `AgeUnit${layout}`, show, wide: 'of-2', ...from('ageUnitOptions')}),
  ];
};

/** The names of a patient whom the server knows are changed after a question alone. */
export const names = [
  text('firstName', 'First Name', {phi, wide: 'long'}),
  text('middleInitial', 'Middle Initial', {phi, wide: 'short'}),
  text('lastName', 'Last Name', {phi, wide: 'long of-3'}),
];

export const beforeNames: readonly FormField<Demographics>[] = [
  idOf('servicePtID', 'PatientID', 'Patient ID', 'PR_PT_ID'),
  idOf('patientRunID', 'PatientRunID', 'Patient Run ID', 'PR_PTRUN_ID'),
  single('triageColor', 'Triage Color', {show: showsTriage, ...from('triageColorOptions')}),
];
export const afterNames: readonly FormField<Demographics>[] = [
  single('suffix', 'Suffix', {wide: 'short', ...from('suffixOptions')}),
  number('dOB', 'DOB', {
    id: 'DOB',
    testId: 'DOB',
    mask: 'fullDate',
    phi,
    wide: 'line of-3',
    // An erased date takes its age along. One that can't be a date of birth gave none: the typed age stays, or a child would get an adult's doses.
    leave: ({dOB}, _, {dOB: erased, age, ageUnit}) =>
      dOB || isValidNemsisDOB(erased ?? '') || !(age || ageUnit) ? [] : [set.SET_AGE(age), set.SET_AGE_UNIT(ageUnit)],
  }),
  ...ageOn('Tablet'),
  ...ageOn('Mobile'),
  number('sSN', 'SSN', {id: 'SSN', testId: 'SSN', mask: 'ssn', phi, wide: 'line of-4'}),
  number('weight', 'Weight', {id: 'Weight', keys: '.', phi, wide: 'of-2'}),
  single('weightUnits', 'Weight Unit', {testId: 'WeightUnit', wide: 'of-2', ...from('weightUnitOptions')}),
  number('height', 'Height', {id: 'Height', keys: '.', phi, wide: 'of-2'}),
  single('heightUnits', 'Height Unit', {testId: 'HeightUnit', wide: 'of-2', ...from('heightUnitOptions')}),
  single('gender', 'Gender', {phi, ...from('genderOptions')}),
  single('bloodType', 'Blood Type', {phi, ...from('bloodTypeOptions')}),
  multi('race', 'Race', {header: 'Patient Race', phi, wide: 'line', disabled: isKnown('race'), ...from('raceOptions')}),
  text('driversLicense', "Driver's License #", {testId: 'DriversLicenseNumber', phi, wide: 'of-6'}),
  single('dlState', 'DL State', {testId: 'DriverLicenseState', wide: 'of-6', ...from('dLStateOptions')}),
];

export const addressRows = [
  text('address1', 'Address 1', {
    phi,
    wide: 'line',
    directions: ({address1: address, zipCode: zip, ...place}) => directionsTo({address, zip, ...place}),
  }),
  text('address2', 'Address 2', {phi}),
  ...addressFields(patientAddress, 'zipCode'),
  single('country', 'Country', from('countryOptions')),
];
