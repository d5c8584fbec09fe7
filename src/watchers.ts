import {ruleWatchers} from './fieldrules/ruleRuns';
import {contactWatchers} from './patient/contacts';
import {failureWatchers} from './platform/failures';
import {signInWatchers} from './platform/signIn';
import type {Watcher} from './platform/store';
import {procedures} from './procedures';
import {cardiacArrestWatchers} from './procedures/quickActions/cardiacArrest';
import {quickActionWatchers} from './procedures/quickActions/presses';
import {referenceWatchers} from './reference/optionLoaders';
import {serviceImportWatchers} from './reference/serviceImport';
import {crewWatchers} from './report/crew';
import {entryWatchers} from './report/entries';
import {pcrDocumentWatchers} from './report/pcrDocument';
import {reportSections} from './reportSections';
import {submitChartWatchers} from './signing/submitChart';

/** All workers, in the order in which they hear of an action. */
export const watchers: readonly Watcher[] = [
  ...failureWatchers,
  ...signInWatchers,
  ...serviceImportWatchers,
  ...referenceWatchers,
  ...crewWatchers,
  ...pcrDocumentWatchers,
  ...Object.entries(reportSections).flatMap(([key, {watchers}]) => watchers(key)),
  ...contactWatchers,
  ...entryWatchers,
  ...procedures.flatMap(({watchers}) => watchers),
  ...quickActionWatchers,
  ...cardiacArrestWatchers,
  ...ruleWatchers,
  ...submitChartWatchers,
];
