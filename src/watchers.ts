import type {Watcher} from './platform/store';
import {crewWatchers} from './report/crew';
import {pcrDocumentWatchers} from './report/pcrDocument';

/** All workers, in the order in which they hear of an action. */
export const watchers: readonly Watcher[] = [...crewWatchers, ...pcrDocumentWatchers];
