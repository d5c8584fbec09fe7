import type {Options, PicklistOption} from '../../reference/picklistOption';

/** Free text under one option of a list, kept in the values as `otherComments`. */
export interface Description {
  readonly optionId: PicklistOption['id'];
  readonly maxLength?: number;
  /** Without the text the list can't be saved while the option is chosen. */
  readonly required?: boolean;
}
const isDescription = ({id}: PicklistOption) => id === null;
export const holds = (values: Options, id: PicklistOption['id']) => values.some(value => value.id === id);

export const toggled = (values: Options, option: PicklistOption): Options => {
  const at = values.findIndex(({id}) => id === option.id);
  return at < 0 ? [...values, option] : values.toSpliced(at, 1);
};
export const descriptionOf = (values: Options) => String(values.find(isDescription)?.otherComments ?? '');

/** The values with the text in its place: on the option itself where that has no id, else in an entry of its own. */
export function described(values: Options, description: Description | undefined, text: string): Options {
  if (!description) return values;
  const {optionId} = description;
  if (optionId === null) return values.map(value => ({...value, otherComments: isDescription(value) ? text : null}));
  const chosen = values.filter(value => !isDescription(value)).map(value => ({...value, otherComments: null}));
  return text && holds(chosen, optionId) ? [...chosen, {id: null, name: null, otherComments: text}] : chosen;
}
