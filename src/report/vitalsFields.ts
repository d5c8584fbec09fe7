/*
 * Describes the form for one vitals entry as data: `vitalsForm` ties it to the state and to the
 * save action, and the lists below hold its rows. The row builders are bound to the `vitals`
 * slice. Where one input has to change more than its own field, a row brings its own `change` or
 * `leave`, which returns the actions to dispatch. The rows are exported in groups and once more as
 * the flat list `vitalsFields`.
 */
import {type Form, type FormField, listsOf, rowsOf} from '../controls/rows/formField';
import {showsAdvanced} from '../dispatch/staffing';
import type {Creator} from '../platform/slice';
import {text} from '../resources/text';
import type {State} from '../state';
import {meanArterialPressure, VITALS_INITIAL_STATE, type VitalsEntry, vitals} from './vitals';

type Row = FormField<VitalsEntry>;

/**
 * `holdsUsual` answers true for `mapVital` alone, and only while it strictly equals the mean
 * worked out from both pressures. A mean that differs from the computed one therefore counts as
 * entered by hand or measured. If the pressures give no mean, the comparison is with undefined, so
 * a number in `mapVital` doesn't count as usual.
 */
export const vitalsForm: Form<VitalsEntry> = {
  initial: VITALS_INITIAL_STATE,
  record: ({vitals}) => vitals,
  // A mean that follows from the pressures is replaced by the one that the monitor shows.
  holdsUsual: ({vitals: {systolicBP, diastolicBP, mapVital}}, field) =>
    field === 'mapVital' && mapVital === meanArterialPressure(systolicBP, diastolicBP),
  save: vitals.do.VITALS_ACTION_SAVE,
  keyed: true,
};

const set = vitals.do;
const {number, single, multi, toggle, area, times} = rowsOf(vitals);
/**
 * Takes the name of a list within `vitalOptions` and gives settings that a row takes whole or
 * spreads among its own. List names don't always follow the field: `etCO2Type` reads
 * `etco2TypeOptions`, and `levelOfConsciousness` reads `neuroLocOptions`.
 */
const from = listsOf('vitalOptions');
/**
 * Number rows that spread this accept the point as an additional key. `diastolicBP` asks for `P`
 * in the same setting, so a row that needed both would have to name them together: the later
 * `keys` replaces the earlier one.
 */
const point = {keys: '.'};

/**
 * The `gone` text is looked up once, when this module loads, so a language set later doesn't
 * change it.
 */
export const detailFields: readonly Row[] = [
  single('assessedBy', 'Assessed by', {
    ...from('assessedByOptions'),
    phi: true,
    gone: text('vitals.details.form.AssessedByError'),
  }),
  toggle('pta', 'Mark as PTA'),
];
/**
 * One row for two fields of the entry: the time itself and, through `date`, the day that belongs
 * to it.
 */
export const timeField: Row = times('time', 'Assessment', {
  date: {field: 'date'},
  atOnce: true,
  nowLabel: 'Add Current Time',
});

/** On the way to a palpated or missing pressure, a half deleted number gives a mean that nobody has measured: the one before stands. */
const leave = (row: VitalsEntry, _: State, {key, mapVital}: VitalsEntry) => {
  // Undefined means that the two pressures don't yield a mean, as with a palpated or missing one.
  // When they do yield one, nothing is put back.
  const isMeasured = meanArterialPressure(row.systolicBP, row.diastolicBP) !== undefined;
  // The old mean is put back only into the entry it came from: if `key` differs, another entry is
  // on the page by now and must not receive it. An unchanged mean needs no action. For example, if
  // the entry held 93 before, now holds 45 and its pressures give no mean, the result is
  // `SET_MAP_VITAL(93)`.
  return isMeasured || row.key !== key || row.mapVital === mapVital ? [] : [set.SET_MAP_VITAL(mapVital)];
};

/**
 * Nested because the inner lists group rows that belong together; `vitalsFields` flattens them by
 * one level. Three rows carry the label "Method", and `of` tells them apart. Both pressures need
 * `leave`, since editing either one can take away the basis of the mean.
 */
export const basicFields: readonly (readonly Row[])[] = [
  [
    number('systolicBP', 'Systolic BP', {id: 'SystolicBP', leave}),
    number('diastolicBP', 'Diastolic BP', {id: 'DiastolicBP', keys: 'P', leave}),
    single('bloodPressureMethod', 'Method', {...from('bloodPressureMethodOptions'), of: 'Blood pressure'}),
    number('mapVital', 'MAP', {id: 'MapVital', ...point}),
    number('heartRate', 'Heart Rate', {id: 'HeartRate', ...point}),
    single('heartRateMethod', 'Method', {...from('heartRateMethodOptions'), of: 'Heart Rate'}),
  ],
  [
    number('respirationRate', 'Respiratory Rate', {id: 'RespiratoryRate', ...point}),
    single('respirationRateEffort', 'Effort', from('respirationRateEffortOptions')),
    number('spo2', 'SPO2', {id: 'SPO2'}),
    toggle('roomAir', 'Room Air'),
  ],
  [
    multi('rhythm', 'Rhythm', from('rhythmOptions')),
    single('regularity', 'Regularity', from('regularityOptions')),
    single('ecgType', 'ECG Type', from('ecgTypeOptions')),
    multi('ecgTypeMethod', 'Method', {...from('ecgTypeMethodOptions'), of: 'ECG'}),
  ],
];

export const temperatureField: Row = number('temperature', 'Temperature', {
  id: 'Temperature',
  ...point,
  // The setter takes an object instead of the bare number: the entry's current `temperatureType`
  // travels along as `conditionalValue`, so the number isn't handed over without the type it was
  // entered under.
  change: (temperature, {temperatureType}) => [set.SET_TEMPERATURE({temperature, conditionalValue: temperatureType})],
});
/**
 * Visibility depends on the state as a whole and not on the entry, which is why the first
 * parameter is ignored. The two ETCO2 rows share this object, so the value and its type appear and
 * disappear together.
 */
const staffed = {show: (_: VitalsEntry, state: State) => showsAdvanced(state)};
export const gasFields: readonly Row[] = [
  single('temperatureMethod', 'Temperature Method', from('temperatureMethodOptions')),
  number('etCO2', 'ETCO2', {id: 'EtCO2', ...staffed}),
  single('etCO2Type', 'ETCO2 Type', {...from('etco2TypeOptions'), ...staffed}),
  number('spCO', 'SpCO', {id: 'SpCO', ...point}),
  number('spMet', 'SpMet', {id: 'SpMet', ...point}),
  number('rts', 'RTS', {id: 'RTS'}),
];
export const glucoseField: Row = number('glucose', 'Glucose', {id: 'Glucose'});
export const strokeFields: readonly Row[] = [
  single('levelOfConsciousness', 'Level of Consciousness', from('neuroLocOptions')),
  single('strokeScale', 'Stroke Scale', {
    ...from('strokeScaleOptions'),
    // The scale and its flag go out in one action, so they can't be set apart from each other
    // here. Clearing the choice passes no option, and an option may lack `dataAttribute1`: in both
    // cases the flag becomes false.
    change: strokeScale => [set.SET_STROKE_SCALE({strokeScale, strokeScoreFlag: strokeScale?.dataAttribute1 ?? false})],
  }),
];

/**
 * These names do double duty: `response` builds the name of the option list from them and finds
 * the setter by them. A further member needs both a list called after it with `Options` at the end
 * and a setter in `vitals.setters`.
 */
type Response = 'eyeOpeningResponse' | 'verbalResponse' | 'motorResponse';
const response = (field: Response, score: Creator<[score: number]>, label: string) =>
  single(field, label, {
    ...from(`${field}Options` as const),
    // The id is shown because it is also the score: an option with id 4 and name "X" reads "4: X".
    shownName: ({id, name}) => `${id}: ${name}`,
    // One choice gives two actions, first the score and then the option itself. The score is the
    // id as a number, so id "3" scores 3 and a cleared choice scores 0; the ids in these lists
    // have to be numeric, as others would give NaN. The cast is needed because the setter is
    // looked up by a union of names, for which no single option type fits.
    change: option => [score(Number(option?.id ?? 0)), vitals.setters[field](option as never)],
  });
/**
 * Field and score setter have to be paired by hand. The type of `score` only asks for a creator
 * that takes a number, so a mix-up between two of them would still compile.
 */
export const glasgowFields: readonly Row[] = [
  response('eyeOpeningResponse', set.SET_EYE_OPENING_RESPONSE_SCORE, 'Eye Opening Response'),
  response('verbalResponse', set.SET_VERBAL_RESPONSE_SCORE, 'Verbal Response'),
  response('motorResponse', set.SET_MOTOR_RESPONSE_SCORE, 'Motor Response'),
];
export const closingFields: readonly Row[] = [
  single('protocol', 'Protocol', {...from('protocolOptions'), wide: 'wide'}),
  area('comments', 'Comments', {lines: 6, phi: true}),
];
/**
 * The rows of the groups above in one list, in the order written here. A new group is not part of
 * it until it is spread here too.
 */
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
