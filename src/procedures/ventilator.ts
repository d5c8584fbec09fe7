import type {FormField} from '../controls/formField';
import {isValidNelvTime, isValidNelvVynDate} from '../platform/dateTime';
import {batch, slice} from '../platform/slice';
import {type App, watcher} from '../platform/store';
import {options} from '../reference/options';
import type {PicklistOption} from '../reference/picklistOption';
import {type Entry, kindOf} from '../report/entryKinds';
import {openReportId} from '../report/home';
import {instantOf} from '../report/instant';
import {entriesOf, patientOf} from '../report/patient';
import {readReport} from '../report/saves';
import {airTemperature, airTemperatureActions, shownTemperature, unitSwitch, withAirTemperature} from './airTemperature';
import {commonFields, describing, entryActions, listOf, procedure} from './procedure';

const option = null as PicklistOption | null;
const initial = {
  ...commonFields('Ventilator'),
  action: {id: 1, name: 'Initiate'} as PicklistOption | null,
  ventilatorCheck: false,
  mode: option,
  breathType: option,
  settingsRespRate: '',
  tidalVolume: '',
  inspPressure: '',
  pEEP: '',
  fiO2: '',
  ...airTemperature,
  humidityAir: '',
  iTime: '',
  pressureSupport: '',
  flowRate: '',
  sensitivity: '',
  meanAirwayPressure: '',
  deltaP: '',
  hertz: '',
  iNO: '',
  peakInspPressure: '',
  plateauPressure: '',
  autoPEEP: '',
  minuteVent: '',
  iERatio: '',
  measurementRespRate: '',
  exhaledTidalVolume: '',
  eTCuffPressureMeasurement: '',
  inspiratoryResistance: '',
  staticCompliance: '',
  expiratoryTimeConstant: '',
  size: '',
};
export type Ventilator = typeof initial;

export const ventilator = slice('ventilator', initial, e => ({
  SET_PEEP: e.set('pEEP'),
  SET_FIO2: e.set('fiO2'),
  SET_INO: e.set('iNO'),
  SET_I_E_RATIO: e.set('iERatio'),
  SET_ET_CUFF_PRESSURE_MEASUREMENT: e.set('eTCuffPressureMeasurement'),
  ...airTemperatureActions(e),
  ...entryActions(e, 'ventilatorState'),
  SAVE_VENTILATOR: e.event(),
  ON_SELECT_VENTILATOR: e.event(),
  GET_PREVIOUS_VENTILATOR_STATE: e.event(),
}));

const set = ventilator.do;
/** Whether the entry changes settings that an earlier one holds. */
export const isChange = ({action}: Ventilator) => action?.name === 'Change Settings';

export interface Setting extends FormField<Ventilator> {
  readonly name: string;
  readonly unit: string;
}
type Typed = {[F in keyof Ventilator]: Ventilator[F] extends string ? F : never}[keyof Ventilator];
const setting = (field: Typed, set: Setting['set'], name: string, id: string, unit = '', keys?: string): Setting => ({
  ...{control: 'number', field, set, id, testId: id, name, unit, keys},
  label: entry => (isChange(entry) ? 'Changed To' : name),
});
export const settings: readonly Setting[] = [
  setting('settingsRespRate', set.SET_SETTINGS_RESP_RATE, 'Respiratory Rate', 'RespRate', 'bpm'),
  setting('tidalVolume', set.SET_TIDAL_VOLUME, 'Tidal Volume', 'TidalVolume', 'mL', '.'),
  setting('inspPressure', set.SET_INSP_PRESSURE, 'Insp. Pressure', 'InspPressure', 'cmH2O', '.'),
  setting('pEEP', set.SET_PEEP, 'PEEP', 'PEEP', 'cmH2O', '.'),
  setting('fiO2', set.SET_FIO2, 'FiO2', 'FiO2', '', '.'),
  setting('airTemperature', set.SET_AIR_TEMPERATURE, 'Air Temperature', 'AirTemperature', '', '.'),
  setting('humidityAir', set.SET_HUMIDITY_AIR, 'Humidity (Air)', 'HumidityAir', '%', '.'),
  setting('iTime', set.SET_I_TIME, 'I:Time', 'ITime', 'seconds', '.'),
  setting('pressureSupport', set.SET_PRESSURE_SUPPORT, 'Pressure Support', 'PressureSupport', 'seconds', '.'),
  setting('flowRate', set.SET_FLOW_RATE, 'Flow Rate', 'FlowRate', 'Lpm', '.'),
  setting('sensitivity', set.SET_SENSITIVITY, 'Sensitivity', 'Sensitivity', '', '.'),
  setting('meanAirwayPressure', set.SET_MEAN_AIRWAY_PRESSURE, 'Mean Airway Pressure', 'MeanAirwayPressure', 'cmH2O', '.'),
  setting('deltaP', set.SET_DELTA_P, 'Delta-P', 'DeltaP', 'cmH2O', '.'),
  setting('hertz', set.SET_HERTZ, 'Hertz', 'Hertz'),
  setting('iNO', set.SET_INO, 'iNO', 'INO', '', '.'),
  setting('peakInspPressure', set.SET_PEAK_INSP_PRESSURE, 'Peak Insp Pressure', 'PeakInspPressure', 'cmH2O', '.'),
  setting('plateauPressure', set.SET_PLATEAU_PRESSURE, 'Plateau Pressure', 'PlateauPressure', 'cmH2O', '.'),
  setting('autoPEEP', set.SET_AUTO_PEEP, 'Auto PEEP', 'AutoPeep', 'cmH2O', '.'),
  setting('minuteVent', set.SET_MINUTE_VENT, 'Minute Vent', 'MinuteVent', 'Lpm', '.'),
  setting('iERatio', set.SET_I_E_RATIO, 'I:E Ratio', 'IERatio', '', ':'),
  setting('measurementRespRate', set.SET_MEASUREMENT_RESP_RATE, 'Respiratory Rate', 'MeasurementRespRate', 'bpm'),
  setting('exhaledTidalVolume', set.SET_EXHALED_TIDAL_VOLUME, 'Exhaled Tidal Volume', 'ExhaledTidalVolume', '', '.'),
  setting(
    'eTCuffPressureMeasurement',
    set.SET_ET_CUFF_PRESSURE_MEASUREMENT,
    'ET Cuff Pressure Measurement',
    'ETCuffPressureMeasurement',
    '(cmH2O)',
    '.',
  ),
  setting('inspiratoryResistance', set.SET_INSPIRATORY_RESISTANCE, 'RINSP', 'InspiratoryResistance', 'cmH2O(l/s)'),
  setting('staticCompliance', set.SET_STATIC_COMPLIANCE, 'CSTAT', 'StaticCompliance', '(ml/cmH2O)', '.'),
  setting('expiratoryTimeConstant', set.SET_EXPIRATORY_TIME_CONSTANT, 'RCEXP', 'ExpiratoryTimeConstant', 'seconds', '.'),
];
export const temperatureUnit: FormField<Ventilator> = unitSwitch(set.SET_AIR_TEMPERATURE_UNIT);

const lists = listOf('ventilatorOptions');
export const checkField: FormField<Ventilator> = {
  control: 'toggle',
  field: 'ventilatorCheck',
  set: set.SET_VENTILATOR_CHECK,
  label: 'Ventilator Check',
  testId: 'VentilatorCheck',
};
export const modeFields: readonly FormField<Ventilator>[] = [
  {control: 'single', field: 'mode', set: set.SET_MODE, label: 'Mode', testId: 'Mode', options: lists('modeOptions')},
  {
    control: 'single',
    field: 'breathType',
    set: set.SET_BREATH_TYPE,
    label: 'Breath Type',
    testId: 'BreathType',
    options: lists('breathTypeOptions'),
  },
];

/** The entry before another in time, or the newest while that isn't stored. Without a date others come first, the entry itself last. */
export function previousEntry<E extends Pick<Entry, 'key' | 'date' | 'time'>>(entries: readonly E[], key: string): E | undefined {
  const place = (entry: E) => {
    if (isValidNelvVynDate(entry.date) && isValidNelvTime(entry.time)) return instantOf(entry.date, entry.time).getTime();
    return entry.key === key ? Number.MAX_VALUE : -Number.MAX_VALUE;
  };
  const ordered = entries.toSorted((a, b) => place(a) - place(b));
  const own = ordered.findIndex(entry => entry.key === key);
  return own < 0 ? ordered.at(-1) : ordered[own - 1];
}
const KIND = kindOf('Ventilator');
const readPrevious = watcher({
  name: 'setPreviousVentilatorState',
  on: [set.GET_PREVIOUS_VENTILATOR_STATE, set.SAVE_VENTILATOR, set.SET_ACTION, set.SET_DATE, set.SET_TIME, set.SET_DATE_TIME],
  lock: true,
  writes: () => 'setPreviousVentilatorState',
  run: async ({at, state, put}) => {
    const {key} = at.ventilator;
    const report = await readReport(at);
    if (report && openReportId(state()) === report.pcrId && state().ventilator.key === key)
      put(options.do.SET_VENTILATOR_PREVSTATE({previousVentilatorState: previousEntry(entriesOf(patientOf(report), KIND), key)}));
  },
});

const previousOf = (previous: object | null | undefined): Ventilator => ({...initial, ...previous});
/** A setting of the entry before, as read beside its new value. */
export function previousValue({field, unit}: Setting, entry: object | null | undefined): string {
  const previous = previousOf(entry);
  const value = previous[field];
  return value ? `${value} ${field === 'airTemperature' ? (previous.airTemperatureUnit?.name ?? '') : unit}` : 'N/A';
}
export function copyPrevious({state, put}: App) {
  const previous = previousOf(state().options.ventilatorOptions.previousVentilatorState);
  const copied = [...modeFields, ...settings].map(({field, set}) => set(previous[field] as never));
  put(batch([...copied, set.SET_AIR_TEMPERATURE_UNIT(previous.airTemperatureBool), set.SAVE_VENTILATOR()]));
}

const {BREAK, name} = describing;
export const ventilatorProcedure = procedure({
  type: 'Ventilator',
  slice: ventilator,
  ...withAirTemperature(set.SET_AIR_TEMPERATURE_UNIT),
  grid: [[checkField, ...modeFields, ...settings]],
  watchers: [readPrevious],
  done: () => [],
  prefill: () => [],
  describe: entry =>
    [
      `By ${name(entry.assessedBy)}, Action: ${name(entry.action)}, FiO2: ${entry.fiO2},`,
      `${shownTemperature(entry)}, Comments: ${entry.comments}.`,
    ].join(BREAK),
});
