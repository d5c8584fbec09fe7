import {type Form, type FormField, listsOf, rowsOf} from '../controls/formField';
import {showsAdvanced} from '../dispatch/staffing';
import type {Creator} from '../platform/slice';
import type {en} from '../resources/en';
import {text} from '../resources/text';
import type {State} from '../state';
import {meanArterialPressure, VITALS_INITIAL_STATE, type VitalsEntry, vitals} from './vitals';

type Row = FormField<VitalsEntry>;
type Texts = typeof en.vitals;

export const vitalsForm: Form<VitalsEntry> = {
  initial: VITALS_INITIAL_STATE,
  record: ({vitals}) => vitals,
  save: vitals.do.VITALS_ACTION_SAVE,
  keyed: true,
};

const set = vitals.do;
const {number, single, multi, toggle, area, times} = rowsOf(vitals);
const basic = (name: keyof Texts['basic']['form']) => text(`vitals.basic.form.${name}`);
const advanced = (name: keyof Texts['advanced']['form']) => text(`vitals.advanced.form.${name}`);
const gsc = (name: keyof Texts['gsc']['form']) => text(`vitals.gsc.form.${name}`);
const from = listsOf('vitalOptions');
const point = {keys: '.'};

export const detailFields: readonly Row[] = [
  single('assessedBy', text('vitals.details.form.AssessedBy'), {
    ...from('assessedByOptions'),
    phi: true,
    gone: text('vitals.details.form.AssessedByError'),
  }),
  toggle('pta', text('procedure.header.pta')),
];
export const timeField: Row = times('time', text('vitals.details.form.Assessment'), {
  date: {field: 'date'},
  atOnce: true,
  nowLabel: text('vitals.details.form.AddCurrentTime'),
});

/** On the way to a palpated or missing pressure, a half deleted number gives a mean that nobody has measured: the one before stands. */
const leave = (row: VitalsEntry, _: State, {key, mapVital}: VitalsEntry) => {
  const isMeasured = meanArterialPressure(row.systolicBP, row.diastolicBP) !== undefined;
  return isMeasured || row.key !== key || row.mapVital === mapVital ? [] : [set.SET_MAP_VITAL(mapVital)];
};

export const basicFields: readonly (readonly Row[])[] = [
  [
    number('systolicBP', basic('SystolicBP'), {id: 'SystolicBP', leave}),
    number('diastolicBP', basic('DiastolicBP'), {id: 'DiastolicBP', keys: 'P', leave}),
    single('bloodPressureMethod', basic('Method'), {...from('bloodPressureMethodOptions'), of: 'Blood pressure'}),
    number('mapVital', basic('MAP'), {id: 'MapVital', ...point}),
    number('heartRate', basic('HeartRate'), {id: 'HeartRate', ...point}),
    single('heartRateMethod', basic('Method'), {...from('heartRateMethodOptions'), of: basic('HeartRate')}),
  ],
  [
    number('respirationRate', basic('RespiratoryRate'), {id: 'RespiratoryRate', ...point}),
    single('respirationRateEffort', basic('Effort'), from('respirationRateEffortOptions')),
    number('spo2', basic('SPO2'), {id: 'SPO2'}),
    toggle('roomAir', basic('RoomAir')),
  ],
  [
    multi('rhythm', basic('Rhythm'), from('rhythmOptions')),
    single('regularity', basic('Regularity'), from('regularityOptions')),
    single('ecgType', basic('ECGType'), from('ecgTypeOptions')),
    multi('ecgTypeMethod', basic('Method'), {...from('ecgTypeMethodOptions'), of: 'ECG'}),
  ],
];

export const temperatureField: Row = number('temperature', advanced('Temperature'), {
  id: 'Temperature',
  ...point,
  change: (temperature, {temperatureType}) => [set.SET_TEMPERATURE({temperature, conditionalValue: temperatureType})],
});
const staffed = {show: (_: VitalsEntry, state: State) => showsAdvanced(state)};
export const gasFields: readonly Row[] = [
  single('temperatureMethod', advanced('TemperatureMethod'), from('temperatureMethodOptions')),
  number('etCO2', advanced('ETCO2'), {id: 'EtCO2', ...staffed}),
  single('etCO2Type', advanced('etcO2Type'), {...from('etco2TypeOptions'), ...staffed}),
  number('spCO', advanced('spCO'), {id: 'SpCO', ...point}),
  number('spMet', advanced('spMet'), {id: 'SpMet', ...point}),
  number('rts', advanced('RTS'), {id: 'RTS'}),
];
export const glucoseField: Row = number('glucose', advanced('Glucose'), {id: 'Glucose'});
export const strokeFields: readonly Row[] = [
  single('levelOfConsciousness', advanced('LevelofConsciousness'), from('neuroLocOptions')),
  single('strokeScale', advanced('StrokeScale'), {
    ...from('strokeScaleOptions'),
    change: strokeScale => [set.SET_STROKE_SCALE({strokeScale, strokeScoreFlag: strokeScale?.dataAttribute1 ?? false})],
  }),
];

type Response = 'eyeOpeningResponse' | 'verbalResponse' | 'motorResponse';
const response = (field: Response, score: Creator<[score: number]>, label: string) =>
  single(field, label, {
    ...from(`${field}Options` as const),
    shownName: ({id, name}) => `${id}: ${name}`,
    change: option => [score(Number(option?.id ?? 0)), vitals.setters[field](option as never)],
  });
export const glasgowFields: readonly Row[] = [
  response('eyeOpeningResponse', set.SET_EYE_OPENING_RESPONSE_SCORE, gsc('EyeOpeningResponse')),
  response('verbalResponse', set.SET_VERBAL_RESPONSE_SCORE, gsc('VerbalResponse')),
  response('motorResponse', set.SET_MOTOR_RESPONSE_SCORE, gsc('MotorResponse')),
];
export const closingFields: readonly Row[] = [
  single('protocol', advanced('Protocol'), {...from('protocolOptions'), wide: 'wide'}),
  area('comments', text('vitals.details.form.Comments'), {lines: 6, phi: true}),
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
