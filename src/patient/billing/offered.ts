/*
 * Builds a watcher that derives one list of options from the state whenever an action in `on`
 * happens, stores it, and then clears a choice the new list lacks.
 */
import type {Action, Creator} from '../../platform/slice';
import {type Watcher, watcher} from '../../platform/store';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import type {State} from '../../state';

interface Offered {
  readonly name: string;
  readonly on: readonly {readonly type: string}[];
  readonly from: (state: State) => Options;
  readonly set: Creator<[options: Options]>;
  readonly chosen?: (state: State) => PicklistOption | null;
  readonly unset?: () => Action;
}
/** Options that follow from what is entered elsewhere. What was chosen goes with its option. */
export const offered = ({name, on, from, set, chosen, unset}: Offered): Watcher =>
  watcher({
    name,
    on: on as readonly Creator[],
    run: ({state, put}) => {
      const options = from(state());
      put(set(options));
      const now = chosen?.(state());
      // Ids are compared strictly, so '12' doesn't match 12. Without `chosen` or `unset` a choice
      // stays.
      if (now && unset && !options.some(({id}) => id === now.id)) put(unset());
    },
  });
