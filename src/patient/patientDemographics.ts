import type {CityValue} from '../dispatch/cityValue';
import {slice} from '../platform/slice';
import type {EmailDetail, PhoneDetail} from '../reference/options';
import type {Options, PicklistOption} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {section} from '../report/engine/section';

const option = null as PicklistOption | null;
const typed = null as string | null;
const none: Options = [];

const noPhysician = {
  key: '',
  physicianFirstName: '',
  physicianLastName: '',
  physicianMiddleName: '',
  physicianOtherName: typed,
  physicianType: option,
};

/** Who the patient is and how to reach them. */
export const patientDemographics = slice(
  'patientDemographics',
  {
    servicePtID: '',
    patientRunID: '',
    firstName: '',
    middleInitial: '',
    lastName: '',
    triageColor: option,
    suffix: option,
    dOB: typed,
    age: typed,
    ageUnit: option,
    sSN: typed,
    weight: typed,
    weightUnits: option,
    height: typed,
    heightUnits: option,
    gender: option,
    bloodType: option,
    race: none,
    driversLicense: '',
    dlState: option,
    address1: '',
    address2: '',
    zipCode: '',
    city: null as CityValue | null,
    state: option,
    county: null as PicklistOption | '' | null,
    country: option,
    phoneDetails: [] as readonly (PhoneDetail & {readonly readonly: boolean})[],
    emailDetails: [] as readonly EmailDetail[],
    dnr: none,
    physicianData: noPhysician,
    physicianDataList: [] as readonly (typeof noPhysician)[],
    physicianFirstName: '',
    physicianLastName: '',
    physicianMiddleName: '',
    physicianType: option,
    barriersToCare: none,
  },
  e => ({
    SET_PATIENT_ID: e.set('servicePtID'),
    SET_DOB: e.set('dOB'),
    SET_SSN: e.set('sSN'),
    SET_DRIVERS_LICENSE_NUMBER: e.set('driversLicense'),
    SET_ADDRESS_1: e.set('address1'),
    SET_ADDRESS_2: e.set('address2'),
    SET_PHYSICIAN_FIRSTNAME: e.set('physicianFirstName'),
    SET_PHYSICIAN_MIDDLENAME: e.set('physicianMiddleName'),
    SET_PHYSICIAN_LASTNAME: e.set('physicianLastName'),
    SET_PATIENT_DEMOGRAPHICS: e.merge('patientDemographics'),
    RESET_STATE: e.reset(),
  }),
);

export const patientDemographicsSection = section(patientDemographics)({
  name: 'savePatientDemographics',
  place: 'patient.patientDemographics',
  reset: patientDemographics.do.RESET_STATE,
  fill: patientDemographics.do.SET_PATIENT_DEMOGRAPHICS,
  fromCreation: true,
  usual: state => {
    const {weightUnitOptions, heightUnitOptions} = state.options.patientDemographicsOptions;
    return [
      patientDemographics.do.SET_WEIGHT_UNITS(usualOption(state, weightUnitOptions, 'DEFAULT_WEIGHT_MEASUREMENT', 'name')),
      patientDemographics.do.SET_HEIGHT_UNITS(usualOption(state, heightUnitOptions, 'DEFAULT_LENGTH_MEASUREMENT', 'id')),
    ];
  },
});
