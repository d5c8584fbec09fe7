import type {State} from '../../state';

type DataPoint = keyof State['configurations']['datapointsConfig'];
/** Whether the service shows one of these optional fields. */
export const isOn = ({configurations}: State, ...fields: readonly DataPoint[]): boolean =>
  fields.some(field => configurations.datapointsConfig[field] === 1);
/** The same as the condition of a row, or of what isn't a field. */
export const shownBy = (...fields: readonly DataPoint[]) => ({show: (_: unknown, state: State) => isOn(state, ...fields)});
export const cardShownBy = (...fields: readonly DataPoint[]) => ({show: (state: State) => isOn(state, ...fields)});
