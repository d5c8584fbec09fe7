/*
 * Holds the state, form and summary of a ventilator entry and links it to the entry before it.
 * When the action, the date or the time changes, or the entry is saved, a watcher finds that
 * earlier entry and puts it into the ventilator options. From there previousValue shows the old
 * settings and copyPrevious writes them into the open entry. The list of settings serves the grid,
 * the display and the copying alike, so a setting added to it takes part in all three.
 */
import {type FormField, rowsOf} from '../controls/rows/formField';
import {isValidNelvTime, isValidNelvVynDate} from '../platform/dateTime';
import {batch, slice} from '../platform/slice';
import {type App, watcher} from '../platform/store';
import {type Entry, kindOf} from '../reference/entryKinds';
import {options} from '../reference/options';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import {openReportId} from '../report/engine/home';
import {instantOf} from '../report/engine/instant';
import {entriesOf, patientOf} from '../report/engine/patient';
import {readWithUnsaved} from '../report/engine/saves';
import {airTemperature, airTemperatureActions, shownTemperature, unitSwitch, withAirTemperature} from './airTemperature';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

/**
 * Measurements are kept as typed text, and '' means not entered. These values also stand in for
 * fields that an earlier entry lacks, so a default changed here shows up in previousValue and
 * copyPrevious too.
 */
const initial = {
  ...commonFields('Ventilator'),
  action: {id: 1, name: 'Initiate'} as PicklistOption | null,
  ventilatorCheck: false,
  mode: noOption,
  breathType: noOption,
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
type Ventilator = typeof initial;

/**
 * The setters written out here are for field names with runs of capitals. Other fields have theirs
 * without being listed, such as SET_TIDAL_VOLUME for tidalVolume.
 */
export const ventilator = slice('ventilator', initial, e => ({
  SET_PEEP: e.set('pEEP'),
  SET_FIO2: e.set('fiO2'),
  SET_INO: e.set('iNO'),
  SET_I_E_RATIO: e.set('iERatio'),
  SET_ET_CUFF_PRESSURE_MEASUREMENT: e.set('eTCuffPressureMeasurement'),
  ...airTemperatureActions(e),
  ...entryActions(e, 'ventilatorState'),
  SAVE_VENTILATOR: e.event(),
  GET_PREVIOUS_VENTILATOR_STATE: e.event(),
}));

const set = ventilator.do;
/** Whether the entry changes settings that an earlier one holds. */
export const isChange = ({action}: Ventilator) => action?.name === 'Change Settings';

/**
 * A number field that also carries its plain name and unit, which are needed to show the old value
 * beside the input.
 */
export type Setting = FormField<Ventilator, 'number'> & {readonly name: string; readonly unit: string};
const {number, single, toggle} = rowsOf(ventilator);
/**
 * The names of the fields that hold text. It keeps setting() from being given a field such as
 * ventilatorCheck, which is a boolean.
 */
type Typed = {[F in keyof Ventilator]: Ventilator[F] extends string ? F : never}[keyof Ventilator];
/**
 * In an entry that changes settings the input is labelled "Changed To", so the setting's own name
 * is kept apart in name.
 */
const setting = (field: Typed, name: string, id: string, unit = '', keys?: string): Setting => ({
  ...number(field, entry => (isChange(entry) ? 'Changed To' : name), {id, testId: id, keys}),
  name,
  unit,
});
/**
 * The order here is that of the grid. Respiratory Rate stands in it twice, once as a setting and
 * once as a measurement; the two differ by field and id, not by name.
 */
export const settings: readonly Setting[] = [
  setting('settingsRespRate', 'Respiratory Rate', 'RespRate', 'bpm'),
  setting('tidalVolume', 'Tidal Volume', 'TidalVolume', 'mL', '.'),
  setting('inspPressure', 'Insp. Pressure', 'InspPressure', 'cmH2O', '.'),
  setting('pEEP', 'PEEP', 'PEEP', 'cmH2O', '.'),
  setting('fiO2', 'FiO2', 'FiO2', '', '.'),
  setting('airTemperature', 'Air Temperature', 'AirTemperature', '', '.'),
  setting('humidityAir', 'Humidity (Air)', 'HumidityAir', '%', '.'),
  setting('iTime', 'I:Time', 'ITime', 'seconds', '.'),
  setting('pressureSupport', 'Pressure Support', 'PressureSupport', 'cmH2O', '.'),
  setting('flowRate', 'Flow Rate', 'FlowRate', 'Lpm', '.'),
  setting('sensitivity', 'Sensitivity', 'Sensitivity', '', '.'),
  setting('meanAirwayPressure', 'Mean Airway Pressure', 'MeanAirwayPressure', 'cmH2O', '.'),
  setting('deltaP', 'Delta-P', 'DeltaP', 'cmH2O', '.'),
  setting('hertz', 'Hertz', 'Hertz'),
  setting('iNO', 'iNO', 'INO', '', '.'),
  setting('peakInspPressure', 'Peak Insp Pressure', 'PeakInspPressure', 'cmH2O', '.'),
  setting('plateauPressure', 'Plateau Pressure', 'PlateauPressure', 'cmH2O', '.'),
  setting('autoPEEP', 'Auto PEEP', 'AutoPeep', 'cmH2O', '.'),
  setting('minuteVent', 'Minute Vent', 'MinuteVent', 'Lpm', '.'),
  setting('iERatio', 'I:E Ratio', 'IERatio', '', ':'),
  setting('measurementRespRate', 'Respiratory Rate', 'MeasurementRespRate', 'bpm'),
  setting('exhaledTidalVolume', 'Exhaled Tidal Volume', 'ExhaledTidalVolume', '', '.'),
  {
    ...setting('eTCuffPressureMeasurement', 'ET Cuff Pressure Measurement', 'ETCuffPressureMeasurement', '(cmH2O)', '.'),
    wide: 'phone-wide',
  },
  setting('inspiratoryResistance', 'RINSP', 'InspiratoryResistance', 'cmH2O(l/s)'),
  setting('staticCompliance', 'CSTAT', 'StaticCompliance', '(ml/cmH2O)', '.'),
  setting('expiratoryTimeConstant', 'RCEXP', 'ExpiratoryTimeConstant', 'seconds', '.'),
];
export const temperatureUnit: FormField<Ventilator> = unitSwitch(set.SET_AIR_TEMPERATURE_UNIT);

const lists = optionsOf('ventilatorOptions');
export const checkField: FormField<Ventilator> = toggle('ventilatorCheck', 'Ventilator Check');
export const modeFields: readonly FormField<Ventilator>[] = [
  single('mode', 'Mode', {options: lists('modeOptions')}),
  single('breathType', 'Breath Type', {options: lists('breathTypeOptions')}),
];

/** The entry before another in time, or the newest while that isn't stored. Without a date others come first, the entry itself last. */
export function previousEntry<E extends Pick<Entry, 'key' | 'date' | 'time'>>(entries: readonly E[], key: string): E | undefined {
  // Gives a number to sort by. MAX_VALUE is used because it is finite: two undated entries
  // subtract to 0, where two infinities would give NaN and spoil the order.
  const place = (entry: E) => {
    if (isValidNelvVynDate(entry.date) && isValidNelvTime(entry.time)) return instantOf(entry.date, entry.time).getTime();
    return entry.key === key ? Number.MAX_VALUE : -Number.MAX_VALUE;
  };
  // Sorts a copy, so the caller's list keeps its order. Entries of the same time stay as they were
  // listed.
  const ordered = entries.toSorted((a, b) => place(a) - place(b));
  const own = ordered.findIndex(entry => entry.key === key);
  // An entry that isn't in the list gets the last one, and an empty list gives undefined. The
  // first entry has index 0, and ordered[-1] is undefined as well, so it has none before it.
  return own < 0 ? ordered.at(-1) : ordered[own - 1];
}
const KIND = kindOf('Ventilator');
/**
 * Date and time are among the triggers because moving an entry in time can change which one comes
 * before it.
 */
const readPrevious = watcher({
  name: 'setPreviousVentilatorState',
  on: [set.GET_PREVIOUS_VENTILATOR_STATE, set.SAVE_VENTILATOR, set.SET_ACTION, set.SET_DATE, set.SET_TIME, set.SET_DATE_TIME],
  lock: true,
  writes: () => 'setPreviousVentilatorState',
  // The read takes time, and by its end the crew may have opened another entry or report. The
  // result is put only if the report and the key are still those it began with; otherwise one
  // entry would show the settings that precede another. Finding no earlier entry puts undefined,
  // which clears what was shown before.
  run: async ({at, state, put}) => {
    const {key} = at.ventilator;
    const report = await readWithUnsaved(at);
    if (report && openReportId(state()) === report.pcrId && state().ventilator.key === key)
      put(options.do.SET_VENTILATOR_PREVSTATE({previousVentilatorState: previousEntry(entriesOf(patientOf(report), KIND), key)}));
  },
});

/**
 * Spreading null or undefined adds nothing, so without an earlier entry this is the initial state
 * and its settings read as not entered.
 */
const previousOf = (previous: object | null | undefined): Ventilator => ({...initial, ...previous});
/** A setting of the entry before, as read beside its new value. */
export function previousValue({field, unit}: Setting, entry: object | null | undefined): string {
  const previous = previousOf(entry);
  const value = previous[field];
  // An empty value gives N/A, but a typed '0' is a non-empty string and is shown. The unit of the
  // air temperature comes from the earlier entry, so 21 entered in Celsius reads "21 C".
  return value ? `${value} ${field === 'airTemperature' ? (previous.airTemperatureUnit?.name ?? '') : unit}` : 'N/A';
}
const temperature = withAirTemperature(set.SET_AIR_TEMPERATURE_UNIT);
/**
 * Writes the earlier entry's modes and settings over those of the open one, empty ones included.
 * The action, the ventilator check, the comments and the date stay those of the open entry.
 */
export function copyPrevious({state, put}: App) {
  const previous = previousOf(state().options.ventilatorOptions.previousVentilatorState);
  // Here set is the field's own setter and hides the slice's actions of that name. The setters
  // take different types, which the compiler can't match to the field in a loop, hence the cast.
  const copied = [...modeFields, ...settings].map(({field, set}) => set(previous[field] as never));
  // The switch of an entry that never had a unit says nothing.
  const unit = previous.airTemperatureUnit
    ? [set.SET_AIR_TEMPERATURE_UNIT(previous.airTemperatureBool)]
    : temperature.usual(state(), previous);
  // The save comes last in the batch, after the values that it is to store.
  put(batch([...copied, ...unit, set.SAVE_VENTILATOR()]));
}

const {BREAK, name} = describing;
export const ventilatorProcedure = procedure(ventilator)({
  type: 'Ventilator',
  ...temperature,
  grid: [[checkField, ...modeFields, ...settings]],
  watchers: [readPrevious],
  done: () => [],
  prefill: () => [],
  // Of the settings, the summary gives FiO2 and the air temperature; the others are left to the
  // form.
  describe: entry =>
    [
      `By ${name(entry.assessedBy)}, Action: ${name(entry.action)}, FiO2: ${entry.fiO2},`,
      `${shownTemperature(entry)}, Comments: ${entry.comments}.`,
    ].join(BREAK),
});
