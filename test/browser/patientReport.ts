/*
 * Enters one made-up patient through the app's own pages and holds the object the server must then
 * receive. describePatient walks through the sections in a fixed order, using openOfPatient
 * wherever tablets and phones reach an entry differently. patientReport repeats the outcome of
 * those steps, so a value changed in one has to change in the other. Some of its values are never
 * typed, such as the cities, which come from the ZIP codes. Values that differ between runs, such
 * as keys and the patient's age, are matched by pattern.
 */
import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {type Size, see} from './browser';
import {choose, openSection, pick, pickAt, press, type} from './typing';

/** Opens an entry of the patient information: beside the menu on tablets, on phones its page. */
export async function openOfPatient(page: Page, size: Size, entry: string) {
  // Tablets skip this step, so there the section must be open already; describePatient opens it
  // before its first call.
  if (size === 'phone') await openSection(page, 'PatientInformation');
  await page.getByTestId(entry).tap();
}

/** Describes a patient in each section about them. */
export async function describePatient(page: Page, size: Size) {
  await openSection(page, 'PatientInformation');
  await page.getByTestId('PatientDemographics').tap();
  await page.getByTestId('FirstName').fill('Mary Ann');
  await page.getByTestId('LastName').fill('Whitcombe');
  await press(page, 'Clear DOB');
  // The digits go in without separators, and the report holds them as '03/14/1954'.
  await type(page, 'DOB', '03141954');
  await pickAt(page, 'Gender', 'Female');
  await page.getByTestId('AddDNR').tap();
  await page.getByText('Living Will').tap();
  await page.getByTestId('Back').last().tap();
  // The chip shows that the choice has reached the page before the next section is opened. Its 2
  // matches the id of Living Will under dnr in patientReport.
  await see(page.getByTestId('Chip2'));

  await page.getByRole('button', {name: 'Immunizations'}).tap();
  await pickAt(page, 'ImmunizationStatus', 'Incomplete');
  await page.getByTestId('IncompleteReason').fill('Second dose missed');
  await page.getByRole('button', {name: 'Physicians'}).tap();
  await page.getByTestId('PhysicianLastName').fill('Abernathy');
  // The search for Save is limited to this section, so that no other Save button can be hit.
  // Saving moves the name into physicianDataList and leaves the fields of physicianData blank, as
  // patientReport expects.
  await page.getByTestId('Physicians').getByRole('button', {name: 'Save'}).tap();

  await page.getByTestId('Address1').fill('48 Juniper Hollow Road');
  await type(page, 'ZIP', '49503');
  // Neither city nor state is entered: 49503 brings Grand Rapids and Michigan. Waiting for the
  // state keeps the county from being picked before the lookup has answered.
  await see(page.getByTestId('State').getByText('Michigan'));
  await pickAt(page, 'County', 'Kent');
  for (const [n, number, kind] of [
    [0, '6165550111', 'Home'],
    [1, '6165550122', 'Mobile'],
  ] as const) {
    // Each pass adds a row and addresses it by n, in the test id of the number and by position for
    // the type. The first number is typed as 6165550111 and reported as '616-555-0111'.
    await page.getByTestId('AddPhone').tap();
    await page.getByTestId(`PhoneNumber${n}`).tap();
    await page.keyboard.type(number);
    await page.keyboard.press('Enter');
    await choose(page, page.getByTestId('PhoneType').nth(n), kind);
  }
  // This third row stays empty. patientReport lists two phones, so a row without a number must not
  // be sent.
  await page.getByTestId('AddPhone').tap();

  await page.getByRole('button', {name: 'Employer'}).tap();
  // The employer's county is locked as long as no ZIP has brought a state; it is opened further
  // down, once Michigan shows.
  expect(await page.getByTestId('EmployerCounty').isDisabled()).toBe(true);
  await pickAt(page, 'Industry', 'Construction');
  await page.getByTestId('PrimaryBusiness').fill('Roofs');
  await page.getByTestId('EmployerZipCode').tap();
  await page.keyboard.type('49423');
  await page.keyboard.press('Enter');
  await see(page.getByTestId('EmployerState').getByText('Michigan'));
  await page.getByTestId('EmployerCounty').tap();
  await page.getByRole('searchbox').fill('ottawa');
  // The search is typed in lower case, yet the entry is matched exactly, so a longer name that
  // contains the word isn't taken. The wait after it keeps the next tap from landing on a dialog
  // that is still closing.
  await page.getByRole('dialog').getByText('Ottawa', {exact: true}).tap();
  await page.getByRole('searchbox').waitFor({state: 'detached'});

  await openOfPatient(page, size, 'PatientAllergies');
  await press(page, 'Latex');
  await press(page, 'Find More');
  // The comma belongs to the name: the report must hold one allergy called 'sunscreen, zinc', not
  // two. Being entered by hand, it has id 0 and no sourceDataset, unlike Latex.
  await page.getByTestId('Searchbar').fill('sunscreen, zinc');
  await page.getByRole('button', {name: 'Manually add as new allergy'}).tap();
  await page.getByTestId('FoodSegment').tap();
  // Whatever its test id suggests, this tap adds the entry, as the chip awaited next shows.
  await page.getByTestId('CustomInputCancelAdd').tap();
  await see(page.getByTestId('Chip_sunscreen, zinc'));

  await openOfPatient(page, size, 'PatientMedicalHistory');
  await page.getByTestId('More').tap();
  await page.getByTestId('Searchbar').fill('Broken heart');
  await page.getByRole('button', {name: 'Manually add as new history'}).tap();
  await page.getByTestId('CustomInputCancelAdd').tap();
  // The two entries end up in different lists: the one added by hand in medicalHistory with id
  // -99, the first match for asthma in medicalHistoryIcdNemsisBasic with its code.
  await page.getByTestId('Searchbar').fill('asthma');
  await page.getByRole('checkbox').first().tap();
  await page.getByTestId('Back').last().tap();
  await pick(page, 'Emergency Info. Form', 'Yes');

  await openOfPatient(page, size, 'PatientMedications');
  await page.getByTestId('AddMedication').tap();
  await page.getByTestId('Lookup').tap();
  await page.getByTestId('SearchBar').fill('metop');
  // The exact match passes over longer names that merely contain this one.
  await page.getByText('Metoprolol', {exact: true}).first().tap();
  await type(page, 'Dose', '50');
  await pickAt(page, 'DoseUnits', 'mg');
  // The second tap comes with name, dose and unit set. The expected list has a single medication,
  // so the first tap must not leave an empty one behind.
  await page.getByTestId('AddMedication').tap();
}

/**
 * Makes an object with null for each name: nothing('route', 'frequency') gives {route: null,
 * frequency: null}. The report tells null from an empty string, so a field can't simply move
 * between this helper and blank.
 */
const nothing = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, null]));
const blank = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, '']));
/**
 * Matches any text of exactly eight digits. It is shared by phones, physicians and medications,
 * and doesn't check that two keys differ or agree.
 */
const key = expect.stringMatching(/^\d{8}$/);

/**
 * Spread three times into patientMedications: plain at its top level, and with a key in
 * patientMedication and in the list. The dose stays text, as it was typed.
 */
const medicine = {
  name: {id: 2006, name: 'Metoprolol', nemsisCode: '6918', sourceDataset: 'RxNorm'},
  dose: '50',
  doseUnits: {id: 1, name: 'mg', nemsisCode: '3706021'},
  ...nothing('route', 'frequency'),
};
/** What the server must receive of it. */
export const patientReport = {
  patientInformation: {
    selectedOption: 'PatientInformation/PatientDemographics',
    hidePatientAndBilling: false,
    searchImport: false,
    leftToCrew: null,
    newPatient: false,
    noPatient: false,
    __enablePageScroll: false,
  },
  patientDemographics: {
    ...blank('servicePtID', 'patientRunID', 'middleInitial', 'driversLicense', 'address2'),
    ...blank('physicianFirstName', 'physicianLastName', 'physicianMiddleName'),
    ...nothing('triageColor', 'suffix', 'sSN', 'weight', 'height', 'bloodType', 'dlState', 'country', 'physicianType'),
    firstName: 'Mary Ann',
    lastName: 'Whitcombe',
    dOB: '03/14/1954',
    age: expect.stringMatching(/^\d\d$/),
    ageUnit: {id: 'y', name: 'Years', nemsisCode: '2516009'},
    weightUnits: {id: 'l', name: 'lbs'},
    heightUnits: {id: 'in', name: 'in'},
    gender: {id: 'F', name: 'Female', nemsisCode: '9906001'},
    race: [],
    address1: '48 Juniper Hollow Road',
    zipCode: '49503',
    city: {name: 'Grand Rapids', nemsisCode: '1626373'},
    state: {id: 'MI', name: 'Michigan', nemsisCode: '26'},
    county: {id: 26081, name: 'Kent', nemsisCode: '26081', state: 'MI'},
    phoneDetails: [
      {key, number: '616-555-0111', type: {id: 1, name: 'Home', nemsisCode: '9913003'}, readonly: false},
      {key, number: '616-555-0122', type: {id: 2, name: 'Mobile', nemsisCode: '9913005'}, readonly: false},
    ],
    emailDetails: [],
    employer: {
      industry: {id: 5, name: 'Construction'},
      primaryBusiness: 'Roofs',
      zipCode: '49423',
      city: {name: 'Holland', nemsisCode: '1626478'},
      state: {id: 'MI', name: 'Michigan', nemsisCode: '26'},
      county: {id: 26139, name: 'Ottawa', nemsisCode: '26139', state: 'MI'},
      ...blank('address1', 'address2', 'phoneNumber'),
      ...nothing('occupation', 'country', 'phoneType'),
    },
    dnr: [{id: 2, name: 'Living Will', nemsisCode: '3105003'}],
    barriersToCare: [],
    physicianData: {
      ...blank('key', 'physicianFirstName', 'physicianLastName', 'physicianMiddleName'),
      ...nothing('physicianOtherName', 'physicianType'),
    },
    physicianDataList: [
      {
        key,
        physicianLastName: 'Abernathy',
        ...blank('physicianFirstName', 'physicianMiddleName'),
        ...nothing('physicianOtherName', 'physicianType'),
      },
    ],
  },
  patientImmunizations: {
    __openAccordion: true,
    key: '',
    ...nothing('year', 'otherName', 'upToDate', 'immunizationType'),
    immunizations: [],
    immunizationStatus: {id: -2, name: 'Incomplete'},
    immunizationStatusDate: expect.stringMatching(/^\d{4}-\d\d-\d\dT.*Z$/),
    immunizationIncompleteReason: 'Second dose missed',
  },
  patientAllergies: {
    isLoading: false,
    allergies: [
      {id: 5012, name: 'Latex', nemsisCode: null, sourceDataset: 'Service', allergyType: 'food', selected: true},
      {id: 0, name: 'sunscreen, zinc', nemsisCode: null, sourceDataset: null, allergyType: 'food', selected: true},
    ],
    allergy: null,
  },
  patientMedicalHistory: {
    medicalHistory: [{id: -99, name: 'Broken heart'}],
    noKnownHistory: false,
    isLoading: true,
    medicalHistoryIcdNemsisBasic: [{id: 22, name: 'Unspecified asthma, uncomplicated', nemsisCode: 'J45.909'}],
    obtainedFrom: [],
    emergencyInfoForm: {id: 1, name: 'Yes'},
  },
  // Beside the list it holds what was set last.
  patientMedications: {
    ...medicine,
    patientMedication: {key, ...medicine},
    patientMedicationsList: [{key, ...medicine}],
    lastOralIntake: '',
    response: {},
    currentMedication: null,
    areOptionsLoading: false,
    showSingleSelectLookup: false,
  },
};
