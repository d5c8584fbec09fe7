import {neuro} from '../../src/assessment/initial/neuro';
import {type Form, fold, group, rowsOf} from '../../src/controls/formField';
import type {CityValue} from '../../src/dispatch/cityValue';
import {tripInformation} from '../../src/dispatch/tripInformation';
import {type Action, reducerOf, slice} from '../../src/platform/slice';
import type {Options, PicklistOption} from '../../src/reference/picklistOption';
import {rootReducer, type State} from '../../src/state';

const option = null as PicklistOption | null;
const none: Options = [];
const names = (...names: string[]): Options => names.map((name, id) => ({id, name}));

export const workplace = slice(
  'workplace',
  {
    industry: option,
    primaryBusiness: '',
    zipCode: '',
    city: null as CityValue | null,
    state: option,
    county: null as PicklistOption | '' | null,
    phoneNumber: '',
  },
  e => ({
    SET_ZIPCODE: e.set('zipCode'),
    SET_PHONENUMBER: e.set('phoneNumber'),
    /** Stands for the look-up of the city's code. */
    CHECK_CITY: e.run(state => ({...state, city: state.city && {...state.city, nemsisCode: '2407'}})),
  }),
);
/** One of each that the others lack. */
export const samples = slice('samples', {
  ...{sSN: '', rate: '', side: option, vaccine: option, otherVaccine: '', year: '', risks: none},
  ...{witnessed: '' as string | null, unkWitnessed: 0 as 0 | 1, score: option},
});

/** What a hub shows. */
export const shown = slice('shown', {option: 'work'});

const own = {workplace, samples, shown};
const reduceOwn = reducerOf(own, true);
export type Sections = State & ReturnType<typeof reduceOwn>;
/** The application's state with the sections of this file. */
export const reduce = (state: Sections | undefined, action: Action): Sections => {
  const {workplace, samples, shown} = state ?? reduceOwn(undefined, action);
  return {...rootReducer(state, action), ...reduceOwn({workplace, samples, shown}, action)};
};
const formOf = <K extends keyof typeof own>(key: K) =>
  ({initial: own[key].initial, record: state => (state as Sections)[key]}) as Form<Sections[K]>;

const work = rowsOf(workplace);
const {SET_STATE, SET_COUNTY, CHECK_CITY} = workplace.do;
const employerGroup = fold({
  title: 'Employer',
  testId: 'Employer',
  form: formOf('workplace'),
  rows: [
    work.single('industry', 'Industry', {options: () => INDUSTRIES}),
    work.text('primaryBusiness', 'Primary Business', {phi: true}),
    work.number('zipCode', 'ZIP', {testId: 'EmployerZipCode', phi: true}),
    work.name('city', 'City', {
      testId: 'EmployerCity',
      phi: true,
      record: name => ({name, nemsisCode: ''}),
      leave: () => [CHECK_CITY()],
    }),
    work.single('state', 'State', {
      testId: 'EmployerState',
      options: () => STATES,
      change: (state, {county}) => [...(county && county.state === String(state?.id) ? [] : [SET_COUNTY('')]), SET_STATE(state)],
    }),
    work.single('county', 'County', {testId: 'EmployerCounty', phi: true, options: () => COUNTIES, disabled: ({state}) => !state}),
    work.number('phoneNumber', 'Phone Number', {testId: 'EmployerPhoneNumber', mask: 'phone', phi: true}),
  ],
});
const INDUSTRIES = names('Construction', 'Fishing', 'Health Care');
const STATES = names('Louisiana', 'Texas');
const COUNTIES: Options = [{id: 1, name: 'Jefferson', state: '0'}];

const trip = rowsOf(tripInformation);
const calls = slice('pickupAddress', {}, e => ({CALCULATE_VEHICLE_MILEAGE_LOADED: e.event()}));
const ODOMETER = /^(\d*)((?:\.\d*)+)?$/;
function normalizeMileage(text: string, state: State) {
  const [, whole = '', rest = ''] = ODOMETER.exec(text) ?? ['', text];
  const digits = rest.replaceAll('.', '');
  const plain = whole || digits ? `${whole}${rest && '.'}${digits}` : '';
  const tenths = state.configurations.serviceConfig.FORCE_MILEAGE_TENTHS === 1 && plain;
  return !tenths || /\.\d/.test(plain) ? plain : `${plain.replace('.', '')}.0`;
}
const measured = {keys: '.', show: ({lpm_odom}: typeof tripInformation.initial) => lpm_odom !== 0};
const odometer = (field: 'vehicleMileageRef' | 'vehicleMileageRec', label: string) =>
  trip.number(field, label, {
    ...measured,
    testId: field,
    leave: ({vehicleMileageRef, vehicleMileageRec, [field]: typed}, state) => [
      ...(/\d/.test(vehicleMileageRef) && /\d/.test(vehicleMileageRec) ? [calls.do.CALCULATE_VEHICLE_MILEAGE_LOADED()] : []),
      tripInformation.setters[field](normalizeMileage(typed, state) as never),
    ],
  });
const tripForm: Form<typeof tripInformation.initial> = {
  initial: tripInformation.initial,
  record: ({tripInformation}) => tripInformation,
};
const tripGroup = group({
  title: 'Priority, Dispatched as and Disposition',
  form: tripForm,
  rows: [
    trip.text('emd', 'EMD Card', {phi: true, show: ({emd}) => emd !== ''}),
    trip.text('vehicleUSNG', 'Vehicle USNG', {capitals: true}),
    fold({
      title: 'Disposition',
      testId: 'Disposition',
      form: tripForm,
      rows: [
        trip.single('disposition', 'Disposition', {options: () => names('Treated', 'Refused')}),
        trip.multi('refusalReleaseReason', 'Reason for Refusal/Release', {options: () => names('Against advice', 'Released')}),
      ],
    }),
  ],
});
const mileageGroup = group({
  title: 'Mileage',
  form: tripForm,
  rows: [
    odometer('vehicleMileageRef', 'At Ref'),
    odometer('vehicleMileageRec', 'At Rec'),
    trip.number('vehicleMileageLoaded', 'Loaded', {
      ...measured,
      disabled: trip => Boolean(trip.vehicleMileageRef && trip.vehicleMileageRec),
    }),
  ],
});

const head = rowsOf(neuro);
const {SET_DTBASELINESEEN, SAVE_NEURO, SAVE_DTBASELINESEEN} = neuro.do;
export const neuroGroup = group({
  title: 'Neuro',
  form: {initial: neuro.initial, record: ({neuro}) => neuro, save: SAVE_NEURO},
  rows: [
    head.date('dtBaselineSeen', 'Time Last Well Known', {
      testId: 'TimeLastWellUnknown',
      withTime: true,
      unknown: {},
      change: date => [SET_DTBASELINESEEN(date), SAVE_DTBASELINESEEN()],
    }),
    head.toggle('chemParalyzed', 'Chemically Paralyzed'),
    {buttons: [{label: 'Others', testId: 'Others', press: ({put}) => put(shown.do.SET_OPTION('others'))}]},
  ],
});

const one = rowsOf(samples);
export const sampleGroup = group({
  title: 'Other kinds',
  form: formOf('samples'),
  rows: [
    one.number('sSN', 'SSN', {mask: 'ssn', phi: true}),
    one.measure('rate', 'Rate', {unit: 'bpm'}),
    one.buttons('side', 'Side', {options: () => names('Left', 'Right')}),
    one.single('vaccine', 'Immunization', {
      options: () => names('Influenza', 'Tetanus', 'Other'),
      describe: {optionId: 2, field: 'otherVaccine', length: 50},
      message: ({vaccine, year}) => (year && !vaccine ? 'Immunization type is required' : undefined),
    }),
    one.number('year', 'Year', {button: {label: 'This Year', press: ({put}) => put(samples.do.SET_YEAR('2026'))}}),
    one.multi('risks', 'Risk Factors', {options: () => names('Smoking', 'Diabetes', 'Other'), chips: true, describe: {optionId: 2}}),
    one.single('score', 'Eye Opening', {
      options: () => names('None', 'To Pain').map(option => ({...option, points: Number(option.id) + 1})),
      codeShown: 'points',
    }),
    one.date('witnessed', 'Witnessed', {withTime: true, unknown: {field: 'unkWitnessed'}}),
  ],
});

export const workGroups = [group({form: formOf('workplace'), rows: [employerGroup]})];
export const groups = [...workGroups, tripGroup, mileageGroup, neuroGroup, sampleGroup];
