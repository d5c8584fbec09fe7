import type {Form, FormField, Group} from '../src/controls/rows/formField';
import {type Action, batch} from '../src/platform/slice';
import type {State} from '../src/state';

type Groups = readonly (Group<never> | readonly (Group<never> | readonly Group<never>[])[])[];
interface Field {
  readonly row: FormField<object>;
  readonly form: Form<object>;
  /** Whether what it folds away under is on the page. */
  readonly isOffered: (state: State) => boolean;
}
const fieldsOf = ({form, rows}: Group<never>, isOffered: Field['isOffered'] = () => true): readonly Field[] =>
  rows.flatMap(row => {
    if ('rows' in row) return fieldsOf(row, state => isOffered(state) && (row.show?.(state) ?? true));
    return 'control' in row ? [{row: row as unknown as FormField<object>, form: form as unknown as Form<object>, isOffered}] : [];
  });

interface App {
  readonly dispatch: (action: Action) => unknown;
  readonly getState: () => State;
}
/** A crew that fills in the form of a page: each field does what it does on the screen, while it is open and as it closes. */
export function fillingIn({dispatch, getState: state}: App, groups: Groups) {
  const fields = (groups.flat(2) as readonly Group<never>[]).flatMap(group => fieldsOf(group));
  const shown = (testId?: string) =>
    fields.filter(
      ({row, form, isOffered}) =>
        (testId === undefined || row.testId === testId) && isOffered(state()) && (row.show?.(form.record(state()), state()) ?? true),
    );
  const put = (actions: readonly Action[] = []) => actions.length && dispatch(batch(actions));
  return {
    isShown: (testId: string) => shown(testId).length > 0,
    /** The values that the field takes one after the other before it closes. */
    type: (testId: string, ...values: readonly unknown[]) => {
      const [field] = shown(testId);
      if (!field) throw new Error(`no field ${testId} is shown`);
      const {row, form} = field;
      const before = form.record(state());
      for (const value of values) put(row.change?.(value as never, form.record(state()), state()) ?? [row.set(value as never)]);
      put(row.leave?.(form.record(state()), state(), before));
    },
    /** The page is opened. */
    enter: () => {
      for (const {row, form} of shown()) put(row.enter?.(form.record(state()), state()));
    },
  };
}
