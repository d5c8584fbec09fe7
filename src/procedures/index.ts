import type {Slice} from '../platform/slice';
import {entrySection, type Section} from '../report/engine/section';
import {defaults} from './defaults';
import {kinds} from './kinds';
import {procedure} from './procedureOptions';
import {cardiacArrest, cardiacArrestWatchers} from './quickActions/cardiacArrest';
import {quickActionWatchers} from './quickActions/presses';
import {quickActions} from './quickActions/quickActions';

type Kinds = typeof kinds;
const kindSections = Object.fromEntries(
  Object.entries(kinds).map(([key, {slice, reset, watchers}]) => [key, entrySection(slice as Slice)({reset, watchers})]),
) as unknown as {readonly [K in keyof Kinds]: Section<Kinds[K]['slice']['initial']>};

/** The sections of this folder, each under the key of its slice in the state. */
export const procedureSections = {
  procedure: entrySection(procedure)({}),
  defaults: entrySection(defaults)({}),
  ...kindSections,
  quickActions: entrySection(quickActions)({reset: quickActions.do.RESET_STATE, watchers: quickActionWatchers}),
  // Counts and times stay until the application is started anew, whichever report is open.
  cardiacArrest: entrySection(cardiacArrest)({watchers: cardiacArrestWatchers}),
};
