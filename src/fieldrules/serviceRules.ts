import {compareNullable} from '../platform/lists';
import type {State} from '../state';
import {messageOf} from './fieldChecks';
import {registeredField} from './fieldRegistry';
import type {ApplicationRule} from './rules';

/** A rule of the service's older document. It judges what stands in the state, once all fields that it reads are filled and valid. */
export interface ServiceRule {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly active?: boolean;
  readonly priority?: number | null;
  readonly errorMessage: string;
  /** The sections whose fields it is about; all when absent. */
  readonly namespaces?: readonly string[];
  /** The setters of the fields that it reads. */
  readonly setActions?: readonly string[];
  /** The setter of the field under which its message stands. */
  readonly displayAction: string;
  /** One expression: given the tools, it gives a function of the state that tells whether all is well. */
  readonly script?: string;
}

const isReady = (state: State) => (setter: string) => {
  const path = registeredField(setter)?.stateModelPath.split('.') ?? [];
  const value = path.reduce<unknown>((record, key) => (record as Readonly<Record<string, unknown>> | null | undefined)?.[key], state);
  const isFilled = typeof value === 'number' || (typeof value === 'string' && value.trim() !== '');
  return isFilled && !messageOf(setter, value, Boolean(state.configurations.serviceConfig.DISPLAY_SECONDS));
};

/** The rules that may run after a change in a section, in the form of the service's other rules. */
export const readyRules = (rules: readonly ServiceRule[], state: State, section = ''): readonly ApplicationRule[] =>
  rules
    .filter(({active, script, namespaces}) => active && script && (!section || !namespaces || namespaces.includes(section)))
    .filter(({setActions = []}) => setActions.every(isReady(state)))
    .toSorted((a, b) => compareNullable(a.priority, b.priority))
    .map(({id, name, description, priority, script, errorMessage, displayAction}) => {
      const shownAt = registeredField(displayAction);
      return {
        id,
        name,
        description,
        priority: priority ?? 0,
        errorType: 'Error',
        sourceType: 'XSD',
        hideOnUploadPageFlag: true,
        dataPoints: shownAt ? [shownAt] : [],
        script: `const judge = (() => { return ${script}\n})();
          return () => [{isValid: judge(RulesUtils)(store.getState()), errorMessage: ${JSON.stringify(errorMessage)}}];`,
      };
    });
