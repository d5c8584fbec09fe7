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
    /** Closes the report; `left` runs once it is closed. */
    SAVE_RULE_ERRORS: e.event<{readonly left?: (() => void) | undefined}>(),
    /** Starts the rules of the older document; a section leaves out those about others. */
    DO_RUN_RULES: e.event<{readonly section: string}>(),
  }),
);

/** Notes the setters that rules name, for the run after the next save; rules for immediate checks run at each of their dispatches. */
export function noteSetters(state: () => State, dispatch: Put, setters: readonly string[]) {
  const {options, rules: current} = state();
  const index = options.rulesOptions.indexedApplicationRules;
  const named = setters.filter(setter => index[setter]);
  if (!named.length) return;
  const noted = current.dispatchedActions;
  const fresh = named.filter(setter => !noted.includes(setter));
  if (fresh.length) dispatch(rules.do.SET_DISPATCHED_ACTIONS([...noted, ...fresh]));
  if (named.some(setter => index[setter]?.some(rule => rule.triggerOnStateChangeFlag))) dispatch(rules.do.RUN_IMMEDIATE_RULES());
}
export function rulesMiddleware(state: () => State, dispatch: Put, action: Action) {
  if (!isBatch(action)) noteSetters(state, dispatch, [action.type]);
  else if (!action.loads) for (const inner of action.actions) rulesMiddleware(state, dispatch, inner);
}
