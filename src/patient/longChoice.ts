import type {Action} from '../platform/slice';
import type {Options, PicklistOption} from '../reference/picklistOption';
import type {State} from '../state';

/** What is chosen out of a long list of the service, or typed where the list lacks it. */
export interface LongChoice {
  /** Heads what is chosen. */
  readonly label: string;
  /** Stands there while nothing is. */
  readonly hint: string;
  readonly chosen: (state: State) => Options;
  readonly remove: (chosen: PicklistOption, state: State) => readonly Action[];
  readonly chipTestId: (chosen: PicklistOption) => string;
  readonly options: (state: State) => Options;
  /** Before the option's id, the test id of its row. */
  readonly optionTestId?: string;
  readonly isTicked: (option: PicklistOption, state: State) => boolean;
  /** A second tap takes away what the tick stands for. */
  readonly toggle: (option: PicklistOption, state: State) => readonly Action[];
  /** Offered when no option has the searched text in its name. */
  readonly typed: {
    readonly heading: string;
    /** Asked of what is typed. */
    readonly kinds?: {
      readonly label: string;
      readonly segments: readonly {readonly id: string; readonly name: string; readonly testId: string}[];
    };
    /** Nothing when it was entered before. */
    readonly add: (name: string, state: State, kind?: string) => readonly Action[] | undefined;
    readonly added: string;
    readonly refused: string;
  };
}
