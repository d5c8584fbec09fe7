/*
 * Offers options in the browser's own list for several choices. The chosen values come from
 * outside and nothing is kept here: every change of the selection calls `onChange` with the full
 * new set, and the marks follow once the new `values` come back.
 */
import type {Options, PicklistOption} from '../reference/picklistOption';
import type {PnnvField} from './pnnv';

interface MultiSelectProps {
  readonly label: string;
  readonly header?: string;
  readonly options: Options;
  readonly values: Options;
  /** Called by Save and Cancel, not with every tick. */
  readonly onChange: (values: Options) => void;
  readonly testId?: string;
  readonly id?: string;
  readonly phi?: boolean;
  readonly disabled?: boolean;
  /** Free text under one option, kept in the values as `otherComments`. */
  readonly describe?: {readonly optionId: PicklistOption['id']; readonly maxLength?: number; readonly required?: boolean};
  readonly pnnv?: PnnvField;
  readonly chips?: boolean;
  readonly validationId?: string;
  readonly className?: string;
}

export function MultiSelect({label, options, values, onChange, testId, id, disabled}: MultiSelectProps) {
  return (
    <label className="field">
      {label}
      <select
        multiple
        id={id}
        data-testid={testId}
        disabled={disabled}
        value={values.map(value => String(value.id))}
        onChange={event => {
          // The page hands back option values as strings, so ids are compared as strings on both
          // sides; the number 5 matches "5".
          const ids = [...event.target.selectedOptions].map(option => option.value);
          // Filtering the options gives their order, not that of choosing: with A, B and C, taking
          // C and then A gives A, C. A value that isn't among the options drops out at the next
          // change.
          onChange(options.filter(option => ids.includes(String(option.id))));
        }}
      >
        {options.map(option => (
          <option key={option.id} value={String(option.id)}>
            {option.name}
          </option>
        ))}
      </select>
    </label>
  );
}
