import variant from '@jitl/quickjs-ng-wasmfile-release-sync';
import wasmLocation from '@jitl/quickjs-ng-wasmfile-release-sync/wasm?url';
import {
  newQuickJSWASMModuleFromVariant,
  newVariant,
  type QuickJSContext,
  type QuickJSRuntime,
  type QuickJSWASMModule,
  Scope,
} from 'quickjs-emscripten-core';
import * as dateTime from '../platform/dateTime';
import {Logger} from '../platform/logger';
import type {PcrDocument} from '../platform/pcrStore';
import {text} from '../resources/text';
import type {State} from '../state';
import guest from './ruleGuest.js?raw';
import type {ApplicationRule, RuleError} from './rules';

/** A rule is stopped after this time. The screen stands still while it runs; a slow tablet needs most of it to copy a long list. */
const RULE_MS = 2000;
/** Once stopped rules have taken so long together, each of the others gets little: enough for nearly any that ends at all. */
const STOPPED_MS = 3000;
const LATE_MS = 30;
const MEMORY_BYTES = 64 << 20;
/** More than the interpreter's own code can bear would end it instead of the rule. */
const STACK_BYTES = 64 << 10;

/** One item of the list that a rule's script returns. */
interface RuleResult {
  readonly errorMessage: string;
  readonly cardinalityKey?: string;
  readonly dataPointCardinalityKey?: string;
}
/** `count`: of all failures; a rule that finds far too many gives the first alone. */
type Outcome = {readonly failures: Readonly<Record<string, RuleResult>>; readonly count: number} | {readonly error: string};

/**
 * The interpreter asks for the time once in 10,000 steps, and one step may sort a million texts. It has no setting for that:
 * as often as its count begins anew, the count is shortened where it lies in the realm's record. Where an update has moved it,
 * another word stands there: nothing is written then, and the test with the long lists fails.
 */
function askingSooner(interpreter: QuickJSWASMModule) {
  const [usual, sooner, place] = [10_000, 20, 288];
  const memory = interpreter.getWasmMemory();
  return ({context}: QuickJSRuntime) => {
    if (!context) return;
    // biome-ignore lint/complexity/useLiteralKeys: the record's address is not public
    const count = new Int32Array(memory.buffer, context['ctx'].value + place, 1);
    if (count[0] === usual) count[0] = sooner;
  };
}

/** Of a picture the beginning will do: copied whole, five photos take longer than a rule may. */
const TEXT_LENGTH = 100_000;
const shortened = (_: string, value: unknown) =>
  typeof value === 'string' && value.length > TEXT_LENGTH ? value.slice(0, TEXT_LENGTH) : value;

/** A part of what scripts may look at; a record near the root gives its keys alone, so that only what is looked at gets copied. */
function read(inputs: object, path: readonly string[]): string {
  const part = path.reduce<unknown>((record, key) => record?.[key as never], inputs);
  if (path.length < 3 && typeof part === 'object' && part && !Array.isArray(part)) return JSON.stringify({keys: Object.keys(part)});
  return `{"value":${JSON.stringify(part, shortened) ?? null}}`;
}

interface Inputs {
  readonly report: PcrDocument;
  readonly state: object;
}
/** Rules need neither the password nor the tokens of the sign-in; the reply to a failed call carries one, too. */
const withoutSecrets = ({
  user: {password, authState, ...user},
  login: {authenticationJwt, ...login},
  apiErrorHandler: {error, ...apiErrorHandler},
  ...state
}: State) => ({...state, user, login, apiErrorHandler});

type Ask = (question: string, argument: string) => string;
function answering(inputs: Inputs): Ask {
  const answers: Readonly<Record<string, (argument: string) => unknown>> = {
    isValidNelvVynDate: dateTime.isValidNelvVynDate,
    isValidNelvTime: dateTime.isValidNelvTime,
    isValidNemsisDate: dateTime.isValidNemsisDate,
    isValidNemsisDOB: dateTime.isValidNemsisDOB,
    getCurrentDate: fullYear => dateTime.getCurrentDate(fullYear === 'true'),
  };
  const parts = new Map<string, string>();
  return (question, argument) => {
    if (question !== 'read') return JSON.stringify(answers[question]?.(argument));
    const part = parts.get(argument) ?? read(inputs, JSON.parse(argument));
    parts.set(argument, part);
    return part;
  };
}

type Methods = Readonly<Record<string, (...given: unknown[]) => unknown>>;
const TYPES = {Date, Number, String} as object as Readonly<Record<string, new (...made: unknown[]) => Methods>>;
/** What the page's own dates, numbers and texts give; only the guest itself names their methods. */
const asOnThePage: Ask = (question, argument) => {
  const [type = '', method = ''] = question.split('.');
  // No limit of time holds here: a list of many thousand languages would take minutes.
  const [made, ...given] = JSON.parse(argument.slice(0, TEXT_LENGTH), (_, value) => (value === '\0' ? undefined : value));
  const Type = TYPES[type];
  return JSON.stringify(Type && new Type(...made)[method]?.(...given));
};
const asFunction = (context: QuickJSContext, ask: Ask) =>
  context.newFunction('ask', (question, argument) => context.newString(ask(context.getString(question), context.getString(argument))));

/** The language's objects with the guest between them and the scripts. */
function realmIn(runtime: QuickJSRuntime, scope: Scope) {
  const context = scope.manage(runtime.newContext());
  runtime.context = context;
  const module = scope.manage(context.unwrapResult(context.evalCode(guest, 'rules', {type: 'module'})));
  const settle = scope.manage(context.getProp(module, 'settle'));
  context.unwrapResult(context.callFunction(settle, context.undefined, scope.manage(asFunction(context, asOnThePage)))).dispose();
  return {context, start: scope.manage(context.getProp(module, 'default')), seal: scope.manage(context.getProp(module, 'seal'))};
}
/** What runs a script in a realm; it gives nothing when the script needs one of its own. */
function runnerIn({context, start}: ReturnType<typeof realmIn>, scope: Scope, ask: Ask, shared: boolean) {
  const flag = shared ? context.true : context.false;
  const run = scope.manage(
    context.unwrapResult(context.callFunction(start, context.undefined, scope.manage(asFunction(context, ask)), flag)),
  );
  return (script: string): Outcome | undefined =>
    Scope.withScope(rule => {
      const result = context.callFunction(run, context.undefined, rule.manage(context.newString(script)));
      if (result.error) return {error: String(context.dump(rule.manage(result.error))?.message)};
      const found = context.getString(rule.manage(result.value));
      return found ? JSON.parse(found) : undefined;
    });
}

/** Runs scripts from the server where they reach nothing but what `inputs` holds, each as if it were alone. */
function scriptRunner(interpreter: QuickJSWASMModule) {
  const askSooner = askingSooner(interpreter);
  let end = Number.POSITIVE_INFINITY;
  const newRuntime = () => {
    const runtime = interpreter.newRuntime({
      interruptHandler: self => {
        askSooner(self);
        return performance.now() > end;
      },
    });
    runtime.setMemoryLimit(MEMORY_BYTES);
    runtime.setMaxStackSize(STACK_BYTES);
    return runtime;
  };
  // Sealing it takes longer than a run of the rules: it is kept for all of them.
  const sealed = realmIn(newRuntime(), new Scope());
  sealed.context.unwrapResult(sealed.context.callFunction(sealed.seal, sealed.context.undefined)).dispose();
  // The realm holds on to what it asked long after a run: of each report with its photos, it would fill the device's memory.
  let answer: Ask;
  const ask: Ask = (question, argument) => answer(question, argument);
  return (scripts: readonly string[], inputs: Inputs): readonly Outcome[] =>
    Scope.withScope(scope => {
      answer = answering(inputs);
      let stopped = 0;
      const limited = (run: () => Outcome | undefined) => {
        const most = stopped < STOPPED_MS ? RULE_MS : LATE_MS;
        end = performance.now() + most;
        const outcome = run();
        if (performance.now() > end) stopped += most;
        end = Number.POSITIVE_INFINITY;
        return outcome;
      };
      const runShared = runnerIn(sealed, scope, ask, true);
      let runtime: QuickJSRuntime | undefined;
      const runAlone = (script: string) =>
        Scope.withScope(alone => {
          runtime ??= scope.manage(newRuntime());
          const run = runnerIn(realmIn(runtime, alone), alone, ask, false);
          return limited(() => run(script));
        });
      return scripts.map(script => limited(() => runShared(script)) ?? runAlone(script) ?? {error: 'the rule gave nothing'});
    });
}

/** What a rule found; a rule that couldn't run is an error of its own. */
function errorsOf(rule: ApplicationRule, outcome: Outcome): readonly RuleError[] {
  const failures = 'error' in outcome ? [{errorMessage: text('rules.scriptFailed')}] : Object.values(outcome.failures);
  if ('error' in outcome) {
    Logger.error(`Error executing rules script of rule ${rule.id}`);
    // A rule may quote what it has read.
    Logger.sensitive(`Error executing rules script: ${outcome.error}`);
  } else if (outcome.count > failures.length) {
    Logger.error(`Rule ${rule.id} found ${outcome.count} errors: the first ${failures.length} are taken`);
  }
  return failures.map(
    ({errorMessage, cardinalityKey = '', dataPointCardinalityKey}: RuleResult): RuleError => ({
      id: rule.id,
      name: rule.name,
      priority: rule.priority,
      description: rule.description,
      errorMessage,
      dataPoints: rule.dataPoints ?? [],
      errorType: rule.errorType,
      cardinalityKey,
      reduxStateOnlyFlag: Boolean(rule.triggerOnStateChangeFlag),
      ...(dataPointCardinalityKey ? {dataPointCardinalityKey} : {}),
      ...(rule.hideOnUploadPageFlag ? {hideOnUploadPageFlag: rule.hideOnUploadPageFlag} : {}),
    }),
  );
}

/** Checks a report. After an exception the interpreter may have crashed itself: load it again. */
export type RunApplicationRules = (rules: readonly ApplicationRule[], report: PcrDocument, state: State) => readonly RuleError[];
export async function loadRuleScripts(): Promise<RunApplicationRules> {
  const run = scriptRunner(await newQuickJSWASMModuleFromVariant(newVariant(variant, {wasmLocation})));
  return (rules, report, state) => {
    const scripts = rules.map(({script}) => String(script));
    return run(scripts, {report, state: withoutSecrets(state)}).flatMap((outcome, n) => errorsOf(rules[n] as ApplicationRule, outcome));
  };
}
