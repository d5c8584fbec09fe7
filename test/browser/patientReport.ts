import {expect} from 'vitest';

const nothing = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, null]));
const blank = (...fields: string[]) => Object.fromEntries(fields.map(field => [field, '']));
const key = expect.stringMatching(/^\d{8}$/);

/** What the server must receive of the patient whom the test describes. */
export const patientReport = {
  patientInformation: {
    selectedOption: 'PatientInformation/PatientDemographics',
    ...{hidePatientAndBilling: false, searchImport: false, newPatient: false, noPatient: false, __enablePageScroll: false},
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
  patientMedications: {
    patientMedicationsList: [
      {
        key,
        name: {id: 2006, name: 'Metoprolol', nemsisCode: '6918', sourceDataset: 'RxNorm'},
        dose: '50',
        doseUnits: {id: 1, name: 'mg', nemsisCode: '3706021'},
        ...nothing('route', 'frequency'),
      },
    ],
    lastOralIntake: '',
  },
};
