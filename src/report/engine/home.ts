import {rules} from '../../fieldrules/rules';
import {Logger} from '../../platform/logger';
import type {PcrDocument} from '../../platform/pcrStore';
import {slice} from '../../platform/slice';
import type {App} from '../../platform/store';
import type {State} from '../../state';

export type PcrStatus = 'Incomplete' | 'Complete' | 'Needs Review';
type UpgradeStatus = 'IN_PROGRESS' | 'COMPLETE' | 'FAILED';
/** A report that is about to be created: it has no id yet. */
export type PcrSeed = Omit<PcrDocument, 'pcrId' | 'createdBy' | 'createDateTime'>;

/** Also before the reports are read, so that those of the user or service before never stay in sight. */
const noList = {
  pcrDocs: [] as readonly PcrDocument[],
  filteredPCRDocs: [] as readonly PcrDocument[],
  /** What the list shows is all there is: while it is false, an empty list doesn't say that there are none. */
  listRead: false,
  /** The reports on this device can't be read now. */
  listFailed: false,
};
const noFilter = {showClearFiltersButton: false, incompleteFilterOn: false, completeFilterOn: false, needsReviewFilterOn: false};
type Home = typeof initial;
const initial = {
  ...noList,
  /** The open report. */
  pcrId: '' as string | null,
  pcr: null as PcrDocument | PcrSeed | null,
  filter: noFilter,
  /** Something that the crew has entered in it could not be stored yet. */
  notStored: false,
  upgradeStatus: 'IN_PROGRESS' as UpgradeStatus,
  addressTypeSelected: 0,
  // Scripts of services read the state: these two keep their names; showsFilters and isClosing say what they mean.
  hideComponent: false,
  isLoading: false,
};

interface Filtered {
  readonly filteredPCRDocs: readonly PcrDocument[];
  readonly showClearFiltersButton: boolean;
}
const filtered =
  (flag: 'incompleteFilterOn' | 'completeFilterOn' | 'needsReviewFilterOn') =>
  (home: Home, {filteredPCRDocs, showClearFiltersButton}: Filtered): Home => ({
    ...home,
    filteredPCRDocs,
    filter: {...home.filter, showClearFiltersButton, [flag]: !home.filter[flag]},
  });
const opened = (home: Home, {pcr}: {readonly pcr: PcrDocument | PcrSeed}): Home => ({...home, pcr, pcrId: (pcr.pcrId as string) ?? ''});

export const home = slice('home', initial, e => ({
  SET_PCR_LIST: e.run((home, {docs}: {readonly docs: readonly PcrDocument[]}) => ({...home, pcrDocs: docs, filteredPCRDocs: docs})),
  SET_LIST_READ: e.set('listRead', {listFailed: false}),
  'user/SET_SERVICE': e.run(home => ({...home, ...noList})),
  'user/RESET_USER': e.run(home => ({...home, ...noList})),
  SET_FILTERED_PCR_LIST: e.named('docs', 'filteredPCRDocs'),
  FILTER_INCOMPLETE: e.event(),
  FILTER_COMPLETE: e.event(),
  FILTER_NEEDS_REVIEW: e.event(),
  SET_INCOMPLETE_FILTER: e.run(filtered('incompleteFilterOn')),
  SET_COMPLETE_FILTER: e.run(filtered('completeFilterOn')),
  SET_NEEDS_REVIEW_FILTER: e.run(filtered('needsReviewFilterOn')),
  CLEAR_FILTERS: e.run(home => ({...home, filter: noFilter, filteredPCRDocs: home.pcrDocs})),
  APPLY_FILTERS: e.event(),
  ON_SELECT_PCR: e.run(opened),
  SET_NEW_PCR: e.run(opened),
  // It has no id yet: it opens only when the saves before it have ended and it is at the client's version.
  UPGRADE_PCR: e.run((home, {pcr}: {readonly pcr: PcrDocument}) => ({...home, pcrId: '', pcr, upgradeStatus: 'IN_PROGRESS'})),
  SET_PCRID: e.set('pcrId'),
  SET_ADDRESS_TYPE: e.set('addressTypeSelected'),
  DELETE_PCR: e.event<{readonly pcrId: string}>(),
  RESET_PCR: e.event(),
  /** The initial assessment was entered: a report without one begins with the service's normal findings. */
  SET_PR_NABC_DEFAULTS: e.event(),
  GET_ALL_PCR_DOCS: e.run(home => ({...home, listRead: false})),
  /** The open report is about to be checked, sent or closed: what its pages would store only when they are left is stored now. */
  FINISH_ENTRIES: e.event(),
  CLEAR_SELECTED_PCR: e.run(home => ({...home, pcrId: '', pcr: null, notStored: false})),
  'rules/SAVE_RULE_ERRORS': e.run(home => ({...home, isLoading: true})),
}));

/** The open report is being closed: what is typed now belongs to none. */
export const isClosing = ({home}: State) => home.isLoading;
export const showsFilters = ({home}: State) => home.hideComponent;
/** The open report or the one being created, also while it is being closed. */
export const shownReportId = ({home, pcr}: State): string => home.pcrId || pcr.pcrId;
/** The report that a change made in this state belongs to. */
export const openReportId = (state: State): string => (isClosing(state) ? '' : shownReportId(state));

/**
 * Leaves the open report, if there is one; its saves and what the crew is asked come in their turn.
 * `left` runs once it is closed, and never when the crew stays with changes that can't be stored.
 */
export function beginClosing({put, state}: App, left?: () => void): boolean {
  const {home: open, pcr, user} = state();
  if (!open.pcrId && !pcr.pcrId) return false;
  if (open.isLoading) return true;
  Logger.info(`PCR closed by user: ${user.userId} in service: ${user.serviceId}`);
  put(home.do.FINISH_ENTRIES());
  put(rules.do.SAVE_RULE_ERRORS({left}));
  return true;
}
