import {type Action, isBatch, slice} from '../platform/slice';
import type {Put} from '../platform/store';
import type {State} from '../state';

/** A report field that a rule names. */
export interface DataPoint {
  readonly dataModelPath: string;
  readonly label: string;
  readonly parentLabel: string;
  readonly navRoute: string;
  /** The type of the field's setter action. */
  readonly reduxAction: string;
}
/** A rule of the service, with its script. */
export interface ApplicationRule {
  readonly id: string;
  readonly name: string;
  readonly priority: number;
  readonly description: string;
  readonly script: string;
  readonly sourceType?: string;
  readonly dataPoints?: readonly DataPoint[];
  readonly errorType: string;
  readonly triggerOnStateChangeFlag?: boolean;
  readonly hideOnUploadPageFlag?: boolean;
}
export interface RuleError {
  readonly id: string;
  readonly name: string;
  readonly priority: number;
  readonly description: string;
  readonly errorMessage: string;
  readonly dataPoints: readonly DataPoint[];
  readonly errorType: string;
  readonly cardinalityKey: string;
  /** From a rule that runs at once on its fields' changes: never stored, never listed for upload. */
  readonly reduxStateOnlyFlag: boolean;
  readonly dataPointCardinalityKey?: string;
  readonly hideOnUploadPageFlag?: boolean;
}

export const rules = slice(
  'rules',
  {
    errors: [] as readonly RuleError[],
    xsdErrors: [] as readonly RuleError[],
    generateRulesFlag: false,
    groupedXsdErrors: {} as Readonly<Record<string, readonly RuleError[]>>,
    /** Setter types that rules name, dispatched since the last run. */
    dispatchedActions: [] as readonly string[],
    isLoading: false,
    /** The check of the whole report didn't end: nothing is known about its errors, so it can't be uploaded. */
    checkFailed: false,
  },
  e => ({
    SET_RULES_ERRORS: e.set('errors'),
    RESET_RULES_STATE: e.reset(),
    RUN_RULE: e.event(),
    RUN_IMMEDIATE_RULES: e.event(),
    RUN_ALL_RULES: e.run(state => ({...state, checkFailed: false})),
    SAVE_RULE_ERRORS: e.event(),
  }),
);

/** Notes each setter that a rule names, for the run after the next save; rules for immediate checks run at each of its dispatches. */
export function rulesMiddleware(state: () => State, dispatch: Put, action: Action) {
  if (isBatch(action)) {
    if (!action.loads) for (const inner of action.actions) rulesMiddleware(state, dispatch, inner);
    return;
  }
  const {options, rules: current} = state();
  const named = options.rulesOptions.indexedApplicationRules[action.type];
  if (!named) return;
  const noted = current.dispatchedActions;
  if (!noted.includes(action.type)) dispatch(rules.do.SET_DISPATCHED_ACTIONS([...noted, action.type]));
  if (named.some(rule => rule.triggerOnStateChangeFlag)) dispatch(rules.do.RUN_IMMEDIATE_RULES());
}
