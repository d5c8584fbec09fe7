import {failureWatchers} from './platform/failures';
import {signInWatchers} from './platform/frame/signIn';
import type {Watcher} from './platform/store';
import {referenceWatchers} from './reference/optionLoaders';
import {serviceImportWatchers} from './reference/serviceImport';
import {crewWatchers} from './report/crew';
import {chartListWatchers} from './report/engine/chartList';
import {entryWatchers} from './report/engine/entries';
import {pcrDocumentWatchers} from './report/engine/pcrDocument';
import {ruleWatchers} from './report/engine/ruleRuns';
import {reportSections} from './reportSections';

/** All workers, in the order in which they hear of an action. */
export const watchers: readonly Watcher[] = [
  ...failureWatchers,
  ...signInWatchers,
  ...serviceImportWatchers,
  ...referenceWatchers,
  ...crewWatchers,
  ...pcrDocumentWatchers,
  ...chartListWatchers,
  ...Object.entries(reportSections).flatMap(([key, {watchers}]) => watchers(key)),
  ...entryWatchers,
  ...ruleWatchers,
];
