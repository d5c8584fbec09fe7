import {part} from '../../controls/rows/FormFields';
import type {State} from '../../state';

/** The heading of a column in a grid of pairs. */
export const column = (name: string, shown?: {readonly show: (state: State) => boolean}) =>
  part(name, () => <b className="field-label">{name}</b>, shown);
