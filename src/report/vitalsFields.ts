import type {Form, FormField} from '../controls/formField';
import {showsAdvanced} from '../dispatch/staffing';
import type {Creator} from '../platform/slice';
import type {PicklistOption} from '../reference/picklistOption';
import type {en} from '../resources/en';
import {text} from '../resources/text';
import type {State} from '../state';
import {VITALS_INITIAL_STATE, type VitalsEntry, vitals} from './vitals';

type Row = FormField<VitalsEntry>;
type Texts = typeof en.vitals;
type Lists = State['options']['vitalOptions'];

export const vitalsForm: Form<VitalsEntry> = {
  initial: VITALS_INITIAL_STATE,
  record: ({vitals}) => vitals,
  save: vitals.do.VITALS_ACTION_SAVE,
  keyed: true,
};

const set = vitals.do;
const basic = (name: keyof Texts['basic']['form']) => text(`vitals.basic.form.${name}`);
const advanced = (name: keyof Texts['advanced']['form']) => text(`vitals.advanced.form.${name}`);
const gsc = (name: keyof Texts['gsc']['form']) => text(`vitals.gsc.form.${name}`);

type Setter = Creator<[value: never]>;
type More = Partial<Omit<Row, 'field' | 'set' | 'label'>>;
const number = (id: string, field: Row['field'], set: Setter, label: string, more?: More): Row => ({
  control: 'number',
  id,
  field,
  set,
  label,
  ...more,
});
const single = (field: Row['field'], set: Setter, label: string, list: keyof Lists, more?: More): Row => ({
  control: 'single',
  field,
  set,
  label,
  options: state => state.options.vitalOptions[list] as Lists['rhythmOptions'],
  ...more,
});
const point = '.';

export const detailFields: readonly Row[] = [
  single('assessedBy', set.SET_ASSESSED_BY, text('vitals.details.form.AssessedBy'), 'assessedByOptions', {
    phi: true,
    gone: text('vitals.details.form.AssessedByError'),
  }),
  {control: 'toggle', field: 'pta', set: set.SET_PTA, label: text('procedure.header.pta')},
];
export const timeField: Row = {
  control: 'times',
  field: 'time',
  set: set.SET_TIME,
  date: {field: 'date', set: set.SET_DATE},
  label: text('vitals.details.form.Assessment'),
  atOnce: true,
};

export const basicFields: readonly (readonly Row[])[] = [
  [
    number('SystolicBP', 'systolicBP', set.SET_SYSTOLIC_BLOOD_PRESSURE, basic('SystolicBP')),
    number('DiastolicBP', 'diastolicBP', set.SET_DIASTOLIC_BLOOD_PRESSURE, basic('DiastolicBP'), {keys: 'P'}),
    single('bloodPressureMethod', set.SET_BLOOD_PRESSURE_METHOD, basic('Method'), 'bloodPressureMethodOptions'),
    number('MapVital', 'mapVital', set.SET_MAP_VITAL, basic('MAP'), {keys: point}),
    number('HeartRate', 'heartRate', set.SET_HEART_RATE, basic('HeartRate'), {keys: point}),
    single('heartRateMethod', set.SET_HEART_RATE_METHOD, basic('Method'), 'heartRateMethodOptions'),
  ],
  [
    number('RespiratoryRate', 'respirationRate', set.SET_RESPIRATION_RATE, basic('RespiratoryRate'), {keys: point}),
    single('respirationRateEffort', set.SET_RESPIRATION_RATE_EFFORT, basic('Effort'), 'respirationRateEffortOptions'),
    number('SPO2', 'spo2', set.SET_SPO2, basic('SPO2')),
    {control: 'toggle', field: 'roomAir', set: set.SET_ROOM_AIR, label: basic('RoomAir')},
  ],
  [
    single('rhythm', set.SET_RHYTHM, basic('Rhythm'), 'rhythmOptions', {control: 'multi'}),
    single('regularity', set.SET_REGULARITY, basic('Regularity'), 'regularityOptions'),
    single('ecgType', set.SET_ECG_TYPE, basic('ECGType'), 'ecgTypeOptions'),
    single('ecgTypeMethod', set.SET_ECG_TYPE_METHOD, basic('Method'), 'ecgTypeMethodOptions', {control: 'multi'}),
  ],
];

export const temperatureField = number('Temperature', 'temperature', set.SET_TEMPERATURE, advanced('Temperature'), {
  keys: point,
  change: (temperature: string | null, {temperatureType}) => [set.SET_TEMPERATURE({temperature, conditionalValue: temperatureType})],
});
const staffed: More = {show: (_, state) => showsAdvanced(state)};
export const gasFields: readonly Row[] = [
  single('temperatureMethod', set.SET_TEMPERATURE_METHOD, advanced('TemperatureMethod'), 'temperatureMethodOptions'),
  number('EtCO2', 'etCO2', set.SET_ETCO2, advanced('ETCO2'), staffed),
  single('etCO2Type', set.SET_ETCO2_TYPE, advanced('etcO2Type'), 'etco2TypeOptions', staffed),
  number('SpCO', 'spCO', set.SET_SPCO, advanced('spCO'), {keys: point}),
  number('SpMet', 'spMet', set.SET_SPMET, advanced('spMet'), {keys: point}),
  number('RTS', 'rts', set.SET_RTS, advanced('RTS')),
];
export const glucoseField = number('Glucose', 'glucose', set.SET_GLUCOSE, advanced('Glucose'));
export const strokeFields: readonly Row[] = [
  single('levelOfConsciousness', set.SET_LEVEL_OF_CONSCIOUSNESS, advanced('LevelofConsciousness'), 'neuroLocOptions'),
  single('strokeScale', set.SET_STROKE_SCALE, advanced('StrokeScale'), 'strokeScaleOptions', {
    change: (strokeScale: PicklistOption | null) => [
      set.SET_STROKE_SCALE({strokeScale, strokeScoreFlag: strokeScale?.dataAttribute1 ?? false}),
    ],
  }),
];

const response = (
  field: Row['field'],
  set: Creator<[option: PicklistOption | null]>,
  score: Creator<[score: number]>,
  label: string,
  list: keyof Lists,
) =>
  single(field, set, label, list, {
    scored: true,
    change: (option: PicklistOption | null) => [score(Number(option?.id ?? 0)), set(option)],
  });
export const glasgowFields: readonly Row[] = [
  response(
    'eyeOpeningResponse',
    set.SET_EYE_OPENING_RESPONSE,
    set.SET_EYE_OPENING_RESPONSE_SCORE,
    gsc('EyeOpeningResponse'),
    'eyeOpeningResponseOptions',
  ),
  response('verbalResponse', set.SET_VERBAL_RESPONSE, set.SET_VERBAL_RESPONSE_SCORE, gsc('VerbalResponse'), 'verbalResponseOptions'),
  response('motorResponse', set.SET_MOTOR_RESPONSE, set.SET_MOTOR_RESPONSE_SCORE, gsc('MotorResponse'), 'motorResponseOptions'),
];
export const closingFields: readonly Row[] = [
  single('protocol', set.SET_PROTOCOL, advanced('Protocol'), 'protocolOptions', {wide: 'wide'}),
  {control: 'area', field: 'comments', set: set.SET_COMMENTS, label: text('vitals.details.form.Comments'), lines: 6, phi: true},
];
export const vitalsFields: readonly Row[] = [
  timeField,
  ...detailFields,
  ...basicFields.flat(),
  temperatureField,
  ...gasFields,
  glucoseField,
  ...strokeFields,
  ...glasgowFields,
  ...closingFields,
];
