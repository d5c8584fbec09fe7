/*
 * Holds who the patient is and how to reach them, and keeps the age in step with the date of
 * birth. A new date of birth or a change of the arrival dates runs a watcher, which works out the
 * age for the day of the call and writes number and unit together. The section leaves blank phones
 * and e-mails out of what it stores and supplies the service's usual units of weight and height.
 * The address fields are also offered in the shape that the shared address code expects.
 */
import type {Address} from '../dispatch/address';
import type {CityValue} from '../dispatch/cityValue';
import {locationSearch} from '../dispatch/locationSearch';
import {randomKey} from '../platform/randomKey';
import {batch, slice} from '../platform/slice';
import {type App, watcher} from '../platform/store';
import type {EmailDetail, PhoneDetail} from '../reference/options';
import {noOption, noOptions, type Options, type PicklistOption} from '../reference/picklistOption';
import {usualOption} from '../reference/usualOption';
import {ageFrom, ageFromBirth, callDay} from '../report/engine/patientAge';
import {section} from '../report/engine/section';
import {arrivalDates} from '../report/times';
import type {State} from '../state';

/**
 * The cast widens the type: with a bare null the fields that start from it would accept no string
 * later.
 */
const typed = null as string | null;

/**
 * Serves both as the blank entry of physicianData and as the source of the type PhysicianEntry, so
 * a new field is added in this one place.
 */
const noPhysician = {
  key: '',
  physicianFirstName: '',
  physicianLastName: '',
  physicianMiddleName: '',
  physicianOtherName: typed,
  physicianType: noOption,
};
type PatientPhone = PhoneDetail & {readonly readonly: boolean};
export type PhysicianEntry = Readonly<typeof noPhysician>;
/**
 * The random key tells blank entries apart, which are otherwise equal.
 */
export const newPhone = () => ({key: String(randomKey()), number: '', type: noOption, readonly: false});
export const newEmail = (): EmailDetail => ({key: String(randomKey()), address: '', type: noOption});

/** Who the patient is and how to reach them. */
export const patientDemographics = slice(
  'patientDemographics',
  {
    servicePtID: '',
    patientRunID: '',
    firstName: '',
    middleInitial: '',
    lastName: '',
    triageColor: noOption,
    suffix: noOption,
    dOB: typed,
    age: typed,
    ageUnit: noOption,
    sSN: typed,
    weight: typed,
    weightUnits: noOption,
    height: typed,
    heightUnits: noOption,
    gender: noOption,
    bloodType: noOption,
    race: noOptions,
    driversLicense: '',
    dlState: noOption,
    address1: '',
    address2: '',
    zipCode: '',
    city: null as CityValue | null,
    state: noOption,
    county: null as PicklistOption | '' | null,
    country: noOption,
    phoneDetails: [] as readonly PatientPhone[],
    emailDetails: [] as readonly EmailDetail[],
    dnr: noOptions,
    /** Being entered. */
    physicianData: noPhysician,
    physicianDataList: [] as readonly PhysicianEntry[],
    // Stored reports carry these four empty.
    physicianFirstName: '',
    physicianLastName: '',
    physicianMiddleName: '',
    physicianType: noOption,
    barriersToCare: noOptions,
  },
  e => ({
    SET_PATIENT_ID: e.set('servicePtID'),
    SET_DOB: e.set('dOB'),
    SET_SSN: e.set('sSN'),
    SET_DRIVERS_LICENSE_NUMBER: e.set('driversLicense'),
    SET_ADDRESS_1: e.set('address1'),
    SET_ADDRESS_2: e.set('address2'),
    ADD_PHONE: e.run(state => ({...state, phoneDetails: [...state.phoneDetails, newPhone()]})),
    ADD_EMAIL: e.run(state => ({...state, emailDetails: [...state.emailDetails, newEmail()]})),
    ...e.inner('physicianData', p => ({
      SET_PHYSICIAN_FIRSTNAME: p.set('physicianFirstName'),
      SET_PHYSICIAN_MIDDLENAME: p.set('physicianMiddleName'),
      SET_PHYSICIAN_LASTNAME: p.set('physicianLastName'),
      CLEAR_PHYSICIAN_DATA: p.reset(),
    })),
    ADD_PHYSICIAN_LIST: e.set('physicianDataList'),
    SET_PATIENT_DEMOGRAPHICS: e.merge('patientDemographics'),
    RESET_STATE: e.reset(),
  }),
);

type AgeFields = Pick<typeof patientDemographics.initial, 'age' | 'ageUnit'>;
/** The age on a day that goes with a date of birth, with its unit; nothing while the date isn't complete, or lies in the future. */
export function ageWith(dOB: string | null, units: Options, day: Date): AgeFields | undefined {
  const age = ageFromBirth(dOB, day);
  // The unit is matched to the option ids as text. If the list has no such unit, the age is still
  // returned, with null as its unit.
  return age ? {age: String(age.count), ageUnit: units.find(({id}) => String(id) === age.unit) ?? null} : undefined;
}
/** The same for the patient, on the day of the call. Hours, which no date tells, stay as documented. */
export function ageOf(patient: AgeFields & Pick<typeof patientDemographics.initial, 'dOB'>, state: State): AgeFields | undefined {
  const day = callDay(state);
  // The date is looked at first, so without a usable one the result is undefined even where hours
  // are documented. With a complete date and 5 hours documented, the answer is those same 5 hours
  // and their unit, and the age from the date is dropped.
  const born = ageWith(patient.dOB, state.options.patientDemographicsOptions.ageUnitOptions, day);
  return born && ageFrom(patient, day)?.unit === 'h' ? {age: patient.age, ageUnit: patient.ageUnit} : born;
}
/** Number and unit change together: else 11 months would be 11 years for a moment. */
function setAge({put, state}: App, now: AgeFields | undefined) {
  const {age, ageUnit: unit} = state().patientDemographics;
  const {SET_AGE, SET_AGE_UNIT} = patientDemographics.do;
  // Undefined leaves the age as it is, whereas an object with two nulls clears it. Units are
  // compared by id, as the same unit may be another object in the list. Nothing is put when both
  // agree, which spares the store a change without effect.
  if (now && (now.age !== age || now.ageUnit?.id !== unit?.id)) put(batch([SET_AGE(now.age), SET_AGE_UNIT(now.ageUnit)]));
}
/**
 * The age depends on the day of the call as well as on the date of birth: someone born on
 * 03/14/2000 is 39 on 03/13/2040 and 40 a day later. That is why the arrival dates run this, too.
 */
export const updateAge = (app: App) => setAge(app, ageOf(app.state().patientDemographics, app.state()));

/**
 * A type alone is enough: a phone with a chosen type and no number is kept.
 */
const isTyped = ({type}: PhoneDetail | EmailDetail, value: string) => value !== '' || type !== null;
export const patientAddress: Address = {
  // The slice has zipCode where the address code has zip, so the name is changed here for reading
  // and in setters for writing. The other fields of the demographics come along unchanged.
  record: ({patientDemographics: {zipCode: zip, ...address}}) => ({zip, ...address}),
  setters: {...patientDemographics.setters, zip: patientDemographics.setters.zipCode},
  fill: patientDemographics.do.SET_PATIENT_DEMOGRAPHICS,
  cityCheck: {name: 'setPatientCityNemsisCode', request: locationSearch.do.GET_PATIENT_CITY_NEMSIS_CODE},
  noCounty: '',
  comparesText: true,
  quietOnTablets: true,
};

/** In which the service measures. */
export function usualUnits(state: State) {
  // The two settings are matched differently, the weight by the name of an option and the length
  // by its id, so the last arguments below aren't interchangeable.
  const {weightUnitOptions, heightUnitOptions} = state.options.patientDemographicsOptions;
  return {
    weightUnits: usualOption(state, weightUnitOptions, 'DEFAULT_WEIGHT_MEASUREMENT', 'name'),
    heightUnits: usualOption(state, heightUnitOptions, 'DEFAULT_LENGTH_MEASUREMENT', 'id'),
  };
}
export const patientDemographicsSection = section(patientDemographics)({
  name: 'savePatientDemographics',
  place: 'patient.patientDemographics',
  reset: patientDemographics.do.RESET_STATE,
  fill: patientDemographics.do.SET_PATIENT_DEMOGRAPHICS,
  fromCreation: true,
  // Works on a copy: entries that were added and left blank are missing from what is stored, but
  // stay in the state, where the crew can still fill them in.
  stored: section => ({
    ...section,
    phoneDetails: section.phoneDetails.filter(phone => isTyped(phone, phone.number)),
    emailDetails: section.emailDetails.filter(email => isTyped(email, email.address)),
  }),
  usual: state => {
    const {weightUnits, heightUnits} = usualUnits(state);
    return [patientDemographics.do.SET_WEIGHT_UNITS(weightUnits), patientDemographics.do.SET_HEIGHT_UNITS(heightUnits)];
  },
  watchers: [
    watcher({
      name: 'setAgeFromDob',
      on: [patientDemographics.do.SET_DOB],
      // Erasing the date clears number and unit at once. If what was erased was no valid date of
      // birth, the DOB row puts the typed age back by its leave. A date that is set but incomplete
      // changes nothing, since updateAge then gets undefined.
      run: app => (app.state().patientDemographics.dOB ? updateAge(app) : setAge(app, {age: null, ageUnit: null})),
    }),
    watcher({name: 'setAgeFromArrival', on: arrivalDates, run: updateAge}),
  ],
});
