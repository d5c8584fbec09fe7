/*
 * Records an airway procedure and keeps its fields in step with the chosen action. The predicates
 * that decide which inputs the grid shows are the same ones that fitting uses to clear values, so
 * a hidden value does not linger in the record. Fitting runs when the action is set and when a
 * stored entry is loaded. The remaining values feed the code filters and the text description.
 */
import {rowsOf} from '../controls/rows/formField';
import {slice} from '../platform/slice';
import {noOption, noOptions} from '../reference/picklistOption';
import {optionWith} from '../report/engine/pressing';
import {airTemperature, airTemperatureActions, shownTemperature, unitSwitch, withAirTemperature} from './airTemperature';
import type {ProcedureAgeGroupDefaults} from './defaults';
import {commonFields, describing, entryActions, optionsOf, procedure} from './procedure';

/** Null once the action has no use for it. */
const typed = '' as string | null;
const initial = {
  ...commonFields('Airway'),
  action: noOption,
  flow: '',
  fiO2: '',
  via: noOption,
  humidity: '',
  oralPharyngealAirway: false,
  ...airTemperature,
  airwayComplications: noOptions,
  verificationMethod: noOptions,
  pressure: typed,
  inspiratoryPressure: typed,
  expiratoryPressure: typed,
  size: typed,
  airwayDefaults: null as ProcedureAgeGroupDefaults | null,
};
type Airway = typeof initial;

/**
 * Builds a test on the action's name; with no action chosen it is false.
 */
const on =
  (name: string) =>
  ({action}: Airway) =>
    action?.name === name;
/**
 * Goes by id, not name: an option named 'Mask' with the id 'Bag Valve Mask' counts, one named 'Bag
 * Valve Mask' with the id 2 does not.
 */
const isMask = ({action}: Airway) => String(action?.id) === 'Bag Valve Mask';
const isOxygen = on('Oxygen');
const takesSize = (entry: Airway) => !isOxygen(entry);

/** The entry without what its action has no use for. */
function fitting(entry: Airway): Airway {
  // Only a filled value turns into null; an empty one stays as it is. After BiPAP with '12' and
  // '5', choosing CPAP makes both null, while the untouched pressure remains ''. The boolean below
  // becomes false instead of null.
  const kept = <T>(value: T, isUsed: (entry: Airway) => boolean) => (value && !isUsed(entry) ? null : value);
  return {
    ...entry,
    via: kept(entry.via, isOxygen),
    size: kept(entry.size, takesSize),
    pressure: kept(entry.pressure, on('CPAP')),
    inspiratoryPressure: kept(entry.inspiratoryPressure, on('BiPAP')),
    expiratoryPressure: kept(entry.expiratoryPressure, on('BiPAP')),
    oralPharyngealAirway: entry.oralPharyngealAirway && isMask(entry),
  };
}

/**
 * SET_ACTION runs fitting on the entry with the new action already in place, so values are judged
 * by the new choice.
 */
export const airway = slice('airway', initial, e => ({
  SET_ACTION: e.set('action', fitting),
  SET_FIO2: e.set('fiO2'),
  ...airTemperatureActions(e),
  ...entryActions(e, 'airwayState'),
  SAVE_AIRWAY: e.event(),
  ON_SELECT_AIRWAY: e.event(),
}));

const set = airway.do;
const options = optionsOf('airwayOptions');
const {BREAK, name, success} = describing;

const temperature = withAirTemperature(set.SET_AIR_TEMPERATURE_UNIT);

const {single, number, toggle, multi} = rowsOf(airway);
export const airwayProcedure = procedure(airway)({
  type: 'Airway',
  // A stored entry may hold values that its action has no use for; they are dropped on the way in.
  load: entry => set.SET_STATE(fitting(entry)),
  defaults: {field: 'airwayDefaults', set: set.SET_AIRWAY_DEFAULTS, action: 'action', fields: {field1: ['flow']}},
  ...temperature,
  // The usual unit is worked out from initial, not from the current record. A configured 'C' in
  // either case switches to Celsius, anything else to Fahrenheit.
  prefill: ({procedureAction}, at) => [
    set.SET_ACTION(optionWith(options('actionOptions')(at), procedureAction)),
    ...temperature.usual(at, initial),
  ],
  grid: [
    [
      single('action', 'Action', {options: options('actionOptions')}),
      number('flow', 'Flow (for Oxygen) (lpm)', {id: 'Flow'}),
      number('fiO2', 'FiO2', {id: 'FiO2'}),
      single('via', 'Via', {options: options('viaOptions'), show: isOxygen}),
      number('humidity', 'Humidity (Air) (%)', {id: 'Humidity'}),
      toggle('oralPharyngealAirway', 'Oral Pharyngeal Airway', {show: isMask}),
      number('airTemperature', 'Air Temperature', {id: 'AirTemperature'}),
      unitSwitch(set.SET_AIR_TEMPERATURE_UNIT),
      multi('airwayComplications', 'Airway Complications', {options: options('airwayComplicationsOptions')}),
      multi('verificationMethod', 'Verification Method(s)', {header: 'Verification Method', options: options('verificationMethodOptions')}),
      number('pressure', 'Pressure', {id: 'Pressure', show: on('CPAP')}),
      number('inspiratoryPressure', 'Inspiratory Pressure (cm H2O)', {show: on('BiPAP')}),
      number('expiratoryPressure', 'Expiratory Pressure (cm H2O)', {id: 'ExpiratoryPressure', show: on('BiPAP')}),
      number('size', 'Size', {id: 'Size', show: takesSize}),
    ],
  ],
  // Order matters: the action comes first, then filters 1 to 3. CPAP at '10' matches a code whose
  // filter1 is '10'.
  done: ({action, pressure, inspiratoryPressure, expiratoryPressure}) => [action?.name, pressure, inspiratoryPressure, expiratoryPressure],
  describe: entry => {
    // A part that does not apply becomes an empty string but stays in the list, so its BREAK is
    // still joined in.
    const when = (action: string, part: string) => (on(action)(entry) ? `${part}, ` : '');
    return [
      `By ${name(entry.assessedBy)}, Action: ${name(entry.action)}, Flow: ${entry.flow}, FiO2: ${entry.fiO2},`,
      `Humidity: ${entry.humidity}, ${shownTemperature(entry)},`,
      when('Oxygen', `Via: ${name(entry.via)}`),
      when('Bag Valve Mask', `Oral Pharyngeal Airway: ${entry.oralPharyngealAirway}`),
      when('CPAP', `Pressure: ${entry.pressure ?? ''}`),
      when('BiPAP', `Inspiratory Pressure: ${entry.inspiratoryPressure ?? ''}`),
      when('BiPAP', `Expiratory Pressure: ${entry.expiratoryPressure ?? ''}`),
      `Attempts: ${entry.attempts}, Success: ${success(entry)}, Comments: ${entry.comments}.`,
    ].join(BREAK);
  },
});
