import {groupXsdErrors} from '../../fieldrules/ruleErrors';
import type {RunApplicationRules} from '../../fieldrules/ruleScripts';
import {type ApplicationRule, type RuleError, rules} from '../../fieldrules/rules';
import type {ServiceRule} from '../../fieldrules/serviceRules';
import {Logger} from '../../platform/logger';
import {performWithMutexHOG} from '../../platform/reportLock';
import {type Job, type Watcher, watcher} from '../../platform/store';
import {ClientDataService} from '../../reference/clientDataService';
import {clientData} from '../../reference/importState';
import {openReportId} from './home';
import {readWithUnsaved} from './saves';

let loaded: RunApplicationRules | undefined;
let outOfReach = false;
/** The check can't be made before the application has started anew. */
export const isCheckOutOfReach = () => outOfReach;
/** The interpreter is large: only those who have signed in need it. */
async function loadScripts(): Promise<RunApplicationRules> {
  outOfReach = true;
  const {loadRuleScripts} = await import('../../fieldrules/ruleScripts');
  outOfReach = false;
  loaded ??= await loadRuleScripts();
  return loaded;
}

/** The errors of other rules are shown nowhere. */
const isShown = ({sourceType}: ApplicationRule) => String(sourceType).toUpperCase() === 'XSD';
const rulesNaming = (rules: readonly ApplicationRule[], setters: readonly string[]) =>
  rules.filter(({dataPoints}) => dataPoints?.some(({reduxAction}) => setters.includes(reduxAction)));

type Done = (errors: readonly RuleError[]) => void;
/**
 * Runs rules over the open report as it is after all saves before this, with what a full device could not store. A report that was left
 * meanwhile gets nothing.
 * `newest` names runs of which only the last that waits is needed.
 */
async function runRules({at, state}: Job, name: string, chosen: readonly ApplicationRule[], done: Done, newest?: string) {
  const pcrId = openReportId(at);
  if (!pcrId) return;
  const shown = chosen.filter(isShown);
  if (!shown.length) return done([]);
  // Loaded before the turn, so that no save waits for it.
  const runApplicationRules = loaded ?? (await loadScripts());
  let failure: unknown;
  const run = async () => {
    const report = await readWithUnsaved(at);
    if (!report || openReportId(state()) !== pcrId) return;
    // Should the interpreter itself crash, the next run loads it again.
    loaded = undefined;
    const errors = runApplicationRules(shown, report, state());
    loaded = runApplicationRules;
    done(errors);
  };
  const failed = (error: unknown) => {
    failure = error;
  };
  await performWithMutexHOG(name, () => run().catch(failed), newest);
  if (failure) throw failure;
}

/** What rules found takes the place of what the same rules found before. */
const replaceErrorsOf =
  ({state, put}: Job, ran: readonly Pick<ApplicationRule, 'id'>[]): Done =>
  errors => {
    // An older report may hold an id as a number.
    const ids = new Set(ran.map(({id}) => String(id)));
    put(rules.do.SET_XSD_ERRORS([...state().rules.xsdErrors.filter(({id}) => !ids.has(String(id))), ...errors]));
  };

/** After a save. What is noted from now on waits for a later save, so the notes are taken out first. */
async function runRule(job: Job) {
  const {at, state, put} = job;
  const noted = at.rules.dispatchedActions;
  const chosen = rulesNaming(at.options.rulesOptions.applicationRules, noted);
  put(rules.do.SET_DISPATCHED_ACTIONS([]));
  try {
    await runRules(job, 'runRule', chosen, replaceErrorsOf(job, chosen));
  } catch (error) {
    if (openReportId(state()) === openReportId(at))
      put(rules.do.SET_DISPATCHED_ACTIONS([...new Set([...noted, ...state().rules.dispatchedActions])]));
    throw error;
  }
}

/** While a field changes, before anything is saved. The run after the save still needs the notes. */
function runImmediateRules(job: Job) {
  const {options, rules} = job.at;
  const chosen = rulesNaming(options.rulesOptions.applicationRules, rules.dispatchedActions).filter(rule => rule.triggerOnStateChangeFlag);
  return runRules(job, 'runRule', chosen, replaceErrorsOf(job, chosen), `${openReportId(job.at)} immediate rules`);
}

/** The check before an upload. */
async function runAllRules(job: Job) {
  const {at, put} = job;
  try {
    await runRules(job, 'runAllRules', at.options.rulesOptions.applicationRules, errors => {
      put(rules.do.SET_GROUPED_XSD_ERRORS(groupXsdErrors(errors)));
      put(rules.do.SET_XSD_ERRORS(errors));
    });
  } catch (error) {
    put(rules.do.SET_CHECK_FAILED(true));
    throw error;
  } finally {
    put(rules.do.SET_IS_LOADING(false));
  }
}

/** The rules of the older document: what they say stands under their fields until they run again or may no longer run. */
async function runServiceRules(job: Job<ReturnType<typeof rules.do.DO_RUN_RULES>>) {
  const [{readyRules}, document] = await Promise.all([
    import('../../fieldrules/serviceRules'),
    new ClientDataService(job.at.user.serviceId).getDocument<ServiceRule>('rules'),
  ]);
  const all = document?.entity ?? [];
  await runRules(job, 'runRules', readyRules(all, job.at, job.action.section), replaceErrorsOf(job, all));
}

export const ruleWatchers: readonly Watcher[] = [
  watcher({name: 'runRule', on: [rules.do.RUN_RULE], run: runRule}),
  watcher({name: 'runRule', on: [rules.do.RUN_IMMEDIATE_RULES], run: runImmediateRules}),
  watcher({name: 'runAllRules', on: [rules.do.RUN_ALL_RULES], run: runAllRules}),
  watcher({name: 'runRules', on: [rules.do.DO_RUN_RULES], run: runServiceRules}),
  watcher({
    name: 'loadRuleScripts',
    on: [clientData.do.ON_CLIENT_DATA_IMPORT_SUCCESS],
    run: () => loadScripts().then(undefined, error => Logger.errorObj('The rule interpreter could not be loaded', error)),
  }),
];
