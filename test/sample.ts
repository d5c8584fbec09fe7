/** What tests enter where any value will do. */
export const TYPED = 'Whitcombe';
const type = {id: 7, name: TYPED};
/** An option that passes as the row of a list, too. */
const option = {
  ...type,
  key: '7',
  comments: TYPED,
  selected: true,
  otherComplaint: TYPED,
  immunizationType: type,
  year: type,
  dose: '5',
  doseUnits: type,
  route: type,
  frequency: type,
};
/** A value for each kind of field, by the one that it starts with. */
export function sampleOf(initial: unknown): unknown {
  if (Array.isArray(initial)) return [option];
  if (typeof initial === 'string') return TYPED;
  return typeof initial === 'boolean' ? !initial : {...(initial as object | null), ...option};
}
