import variant from '@jitl/quickjs-ng-wasmfile-release-sync';
import wasmLocation from '@jitl/quickjs-ng-wasmfile-release-sync/wasm?url';
import {newQuickJSWASMModuleFromVariant, newVariant, type QuickJSWASMModule, Scope} from 'quickjs-emscripten-core';
import * as dateTime from '../platform/dateTime';
import {Logger} from '../platform/logger';
import type {PcrDocument} from '../platform/pcrStore';
import type {State} from '../state';
import guest from './ruleGuest.js?raw';
import type {ApplicationRule, RuleError} from './rules';

/** A rule is stopped after this time: the screen stands still while it runs. */
const RULE_MS = 500;
const MEMORY_BYTES = 64 << 20;
/** More than the interpreter's own code can bear would end it instead of the rule. */
const STACK_BYTES = 64 << 10;

/** One item of the list that a rule's script returns. */
interface RuleResult {
  readonly errorMessage?: unknown;
  readonly cardinalityKey?: unknown;
  readonly dataPointCardinalityKey?: unknown;
}
type Outcome = {readonly failures: readonly RuleResult[]} | {readonly error: string};

/** A part of what scripts may look at; a record near the root gives its keys alone, so that only what is looked at gets copied. */
function read(inputs: object, path: readonly string[]): string {
  const part = path.reduce<unknown>((record, key) => record?.[key as never], inputs);
  if (path.length < 3 && typeof part === 'object' && part && !Array.isArray(part)) return JSON.stringify({keys: Object.keys(part)});
  return `{"value":${JSON.stringify(part) ?? null}}`;
}

interface Inputs {
  readonly report: PcrDocument;
  readonly state: object;
}
/** Rules need neither the password nor the token to the server. */
const withoutSecrets = ({user: {password: _, ...user}, login: {authenticationJwt: __, ...login}, ...state}: State) => ({
  ...state,
  user,
  login,
});

/** Runs scripts from the server where they reach nothing but what `inputs` holds, each as if it were alone. */
function runScripts(interpreter: QuickJSWASMModule, scripts: readonly string[], inputs: Inputs): readonly Outcome[] {
  const answers: Readonly<Record<string, (argument: string) => unknown>> = {
    isValidNelvVynDate: dateTime.isValidNelvVynDate,
    isValidNelvTime: dateTime.isValidNelvTime,
    isValidNemsisDate: dateTime.isValidNemsisDate,
    isValidNemsisDOB: dateTime.isValidNemsisDOB,
    getCurrentDate: fullYear => dateTime.getCurrentDate(fullYear === 'true'),
  };
  return Scope.withScope(scope => {
    let end = Number.POSITIVE_INFINITY;
    const runtime = scope.manage(interpreter.newRuntime({interruptHandler: () => performance.now() > end}));
    runtime.setMemoryLimit(MEMORY_BYTES);
    runtime.setMaxStackSize(STACK_BYTES);
    const vm = scope.manage(runtime.newContext());
    const ask = vm.newFunction('ask', (question, argument) => {
      const [name, text] = [vm.getString(question), vm.getString(argument)];
      return vm.newString(name === 'read' ? read(inputs, JSON.parse(text)) : JSON.stringify(answers[name]?.(text)));
    });
    const module = scope.manage(vm.unwrapResult(vm.evalCode(guest, 'rules', {type: 'module'})));
    const start = scope.manage(vm.getProp(module, 'default'));
    const run = scope.manage(vm.unwrapResult(vm.callFunction(start, vm.undefined, scope.manage(ask))));
    return scripts.map(script =>
      Scope.withScope(rule => {
        end = performance.now() + RULE_MS;
        const result = vm.callFunction(run, vm.undefined, rule.manage(vm.newString(String(script))));
        if (result.error) return {error: String(vm.dump(rule.manage(result.error))?.message)};
        return JSON.parse(vm.getString(rule.manage(result.value)));
      }),
    );
  });
}

const SCRIPT_FAILED: RuleResult = {errorMessage: 'Error executing script. Please contact support.'};
const asText = (value: unknown) => String(value || '');

/** What a rule found; a rule that couldn't run is an error of its own. */
function errorsOf(rule: ApplicationRule, outcome: Outcome): readonly RuleError[] {
  if ('error' in outcome) {
    Logger.error(`Error executing rules script of rule ${rule.id}`);
    // A rule may quote what it has read.
    Logger.sensitive(`Error executing rules script: ${outcome.error}`);
  }
  const failures = 'error' in outcome ? [SCRIPT_FAILED] : outcome.failures;
  return failures.map(
    (failure): RuleError => ({
      id: rule.id,
      name: rule.name,
      priority: rule.priority,
      description: rule.description,
      errorMessage: asText(failure.errorMessage),
      dataPoints: rule.dataPoints ?? [],
      errorType: rule.errorType,
      cardinalityKey: asText(failure.cardinalityKey),
      reduxStateOnlyFlag: Boolean(rule.triggerOnStateChangeFlag),
      ...(failure.dataPointCardinalityKey ? {dataPointCardinalityKey: asText(failure.dataPointCardinalityKey)} : {}),
      ...(rule.hideOnUploadPageFlag ? {hideOnUploadPageFlag: rule.hideOnUploadPageFlag} : {}),
    }),
  );
}

/** Checks a report. After an exception the interpreter may have crashed itself: load it again. */
export type RunApplicationRules = (rules: readonly ApplicationRule[], report: PcrDocument, state: State) => readonly RuleError[];
export async function loadRuleScripts(): Promise<RunApplicationRules> {
  const interpreter = await newQuickJSWASMModuleFromVariant(newVariant(variant, {wasmLocation}));
  return (rules, report, state) => {
    const scripts = rules.map(({script}) => script);
    return runScripts(interpreter, scripts, {report, state: withoutSecrets(state)}).flatMap((outcome, n) =>
      errorsOf(rules[n] as ApplicationRule, outcome),
    );
  };
}
