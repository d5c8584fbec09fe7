import {type Fold, isRowFilled} from '../controls/rows/formField';
import type {State} from '../state';

const isFilled = (value: unknown) => (Array.isArray(value) ? value.length > 0 : Boolean(value));

/** The condition of a row: what the service doesn't ask for stays in sight while one of `fields` holds a value. */
export const askedIf = <F extends string>(isAsked: (state: State) => boolean, ...fields: readonly F[]) => ({
  show: (record: {readonly [K in F]: unknown}, state: State) => isAsked(state) || fields.some(field => isFilled(record[field])),
});
/** The same for a card and what is documented in it. */
export const cardIf = (isAsked: (state: State) => boolean, card: Fold): Fold => ({
  ...card,
  show: state => isAsked(state) || isRowFilled(state, card.form, card),
});
