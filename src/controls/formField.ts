import type {Action, Creator} from '../platform/slice';
import type {Options} from '../reference/picklistOption';
import type {State} from '../state';

/** A field of a form as a row: the control is drawn straight from the record and dispatches the field's setter. */
export interface FormField<R> {
  readonly field: keyof R & string;
  readonly set: Creator<[value: never]>;
  readonly control: 'number' | 'text' | 'single' | 'multi' | 'toggle';
  readonly label: string | ((record: R) => string);
  /** Title of its list, where that is another. */
  readonly header?: string;
  readonly testId?: string;
  readonly id?: string;
  readonly options?: (state: State) => Options;
  /** Keys of the number pad beside the digits. */
  readonly keys?: string;
  readonly phi?: boolean;
  readonly show?: (record: R, state: State) => boolean;
  readonly disabled?: (record: R) => boolean;
  /** Dispatched after the setter when the value really changes: fields that depend on it are emptied. */
  readonly after?: () => readonly Action[];
}
