import type {Options, PicklistOption} from '../../reference/picklistOption';

/** What stands in a field in place of a value: a pertinent negative or a NOT value. A field holds one or the other. */
export interface PnnvValue {
  readonly id: PicklistOption['id'];
  readonly name: string;
  /** The code of a pertinent negative, else empty. */
  readonly pn: string;
  /** The code of a NOT value, else empty. */
  readonly nv: string;
}
/** The side of a field that holds its pertinent negative. */
export interface PnnvField {
  readonly value: PnnvValue | null;
  readonly onChange: (value: PnnvValue | null) => void;
  /** The attribute of an option that holds its code. */
  readonly codeKey?: string;
}

const isNegative = ({isPN, isNV}: PicklistOption) => Boolean(isPN || isNV);
export const splitNegatives = (options: Options): readonly [ordinary: Options, negatives: Options] => [
  options.filter(option => !isNegative(option)),
  options.filter(isNegative),
];

/** An option without a name can't be chosen; one without a code can. */
export function pnnvOf(option: PicklistOption, codeKey = 'nemsisCode'): PnnvValue | null {
  if (!option.name) return null;
  const code = option[codeKey] ? String(option[codeKey]) : '';
  return {id: option.id, name: option.name, pn: option.isPN ? code : '', nv: option.isNV && !option.isPN ? code : ''};
}

/** A field that takes a value or a pertinent negative: choosing one clears the other. */
export interface Choice<Value> {
  readonly value: Value | null;
  readonly onChange: (value: Value | null) => void;
  readonly pnnv?: PnnvField;
}
export function chooseValue<Value>({onChange, pnnv}: Choice<Value>, value: Value) {
  onChange(value);
  if (pnnv?.value) pnnv.onChange(null);
}
export function chooseNegative<Value>({value, onChange, pnnv}: Choice<Value>, option: PicklistOption) {
  const negative = pnnvOf(option, pnnv?.codeKey);
  if (!negative || !pnnv) return;
  if (value) onChange(null);
  pnnv.onChange(negative);
}
export function clearChoice<Value>({onChange, pnnv}: Choice<Value>) {
  onChange(null);
  pnnv?.onChange(null);
}
