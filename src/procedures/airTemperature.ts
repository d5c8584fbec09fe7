import type {FormField} from '../controls/rows/formField';
import type {Creator, Effects} from '../platform/slice';
import {noOption} from '../reference/picklistOption';
import type {State} from '../state';

/** The temperature of the air that a patient breathes. */
export const airTemperature = {
  airTemperature: '',
  /** The unit's switch; on is Fahrenheit. */
  airTemperatureBool: true,
  airTemperatureUnit: noOption,
};
type Temperature = typeof airTemperature;

const unitOfSwitch = ({airTemperatureBool}: Temperature) => ({
  airTemperatureUnit: airTemperatureBool ? {id: 'f', name: 'F'} : {id: 'c', name: 'C'},
});
export const airTemperatureActions = <S extends Temperature>(e: Effects<S>) => ({
  // A temperature is never stored without the unit that is shown beside it.
  SET_AIR_TEMPERATURE: e.set('airTemperature', entry => (entry.airTemperatureUnit ? {} : unitOfSwitch(entry)) as Partial<S>),
  SET_AIR_TEMPERATURE_UNIT: e.set('airTemperatureBool', entry => unitOfSwitch(entry) as Partial<S>),
  SET_AIR_TEMPERATURE_UNIT_TEMP: e.set('airTemperatureUnit'),
});

type SetUnit = Creator<[isFahrenheit: boolean]>;
/** What kinds with an air temperature have in common. */
export const withAirTemperature = (setUnit: SetUnit) => ({
  own: ['airTemperatureUnit', 'airTemperatureBool'] as const,
  quiet: ['SET_AIR_TEMPERATURE_UNIT_TEMP'] as const,
  usual: ({configurations: {serviceConfig}}: State, {airTemperatureUnit}: Temperature) =>
    airTemperatureUnit ? [] : [setUnit(String(serviceConfig.DEFAULT_TEMP_MEASUREMENT).toLowerCase() !== 'c')],
});
export const unitSwitch = (set: SetUnit) =>
  ({
    control: 'toggle',
    field: 'airTemperatureBool',
    set,
    left: 'C°',
    label: 'F°',
    testId: 'AirTemperatureUnit',
  }) satisfies FormField<Temperature>;

export const shownTemperature = ({airTemperature, airTemperatureUnit}: Temperature) =>
  `Air Temperature: ${airTemperature}° ${airTemperatureUnit?.name?.toUpperCase() ?? ''}`;
