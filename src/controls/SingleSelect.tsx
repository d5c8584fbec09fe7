import type {Options, PicklistOption} from '../reference/picklistOption';
import type {PnnvField} from './pnnv';

/** Free text under the "other" row of a list. */
export interface Describe {
  readonly optionId: PicklistOption['id'];
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly maxLength?: number;
}
interface SingleSelectProps {
  readonly label: string;
  /** Title of the list; the label when absent. */
  readonly header?: string;
  readonly options: Options;
  readonly value: PicklistOption | null;
  readonly onChange: (option: PicklistOption | null) => void;
  readonly testId?: string;
  readonly id?: string;
  readonly clearable?: boolean;
  /** The value tells something about the patient. */
  readonly phi?: boolean;
  readonly disabled?: boolean;
  readonly describe?: Describe;
  readonly pnnv?: PnnvField;
  /** The type of the field's setter action: rules and messages name it. */
  readonly validationId?: string;
  /** An attribute shown in parentheses before the names. */
  readonly codeShown?: string;
  readonly className?: string;
}

export function SingleSelect({label, options, value, onChange, testId, id, disabled}: SingleSelectProps) {
  return (
    <label className="field">
      {label}
      <select
        id={id}
        data-testid={testId}
        disabled={disabled}
        value={String(value?.id ?? '')}
        onChange={event => onChange(options.find(option => String(option.id) === event.target.value) ?? null)}
      >
        <option value="" />
        {options.map(option => (
          <option key={option.id} value={String(option.id)}>
            {option.name}
          </option>
        ))}
      </select>
    </label>
  );
}
