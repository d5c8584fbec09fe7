/*
 * Records procedures that were not done, each with one reason, all in one entry. A choice goes
 * through chooseReason, which builds an item and hands it to SET_PN_PROCEDURE, and that setter
 * merges it into the list. Items keep ids only, so the names in the description are looked up in
 * the loaded options.
 */
import {randomKey} from '../platform/randomKey';
import {slice} from '../platform/slice';
import type {App} from '../platform/store';
import type {PnProcedureOption} from '../reference/optionLists';
import {noOption, type PicklistOption} from '../reference/picklistOption';
import type {State} from '../state';
import {momentFields} from './momentFields';
import {procedure} from './procedure';

/** A procedure that was not done; its code is the reason why. */
interface PertinentNegativeProcedureItem {
  /**
   * Identifies the item within the list and is random. The procedure itself is named by procId.
   */
  readonly id: number;
  readonly element?: unknown;
  readonly code?: PicklistOption['id'];
  readonly procId: {readonly id: number};
}
type Items = readonly PertinentNegativeProcedureItem[];

/** A choice for a procedure replaces its former one; without a reason the procedure goes. */
const withChoice = (items: Items, chosen: PertinentNegativeProcedureItem): Items => {
  // Matching goes by the item's id, so a new choice replaces the old one only if it carries the
  // same id.
  const place = items.findIndex(({id}) => id === chosen.id);
  if (place < 0) return [...items, chosen];
  // The loose comparison matters, as a choice taken back arrives with an undefined code. A
  // replaced item keeps its place, and both ways return a new array instead of changing the old
  // one.
  return chosen.code == null ? items.filter(({id}) => id !== chosen.id) : items.with(place, chosen);
};

/**
 * The list is worked out from the state that already holds the new choice. Setting the last choice
 * to null leaves the list as it is.
 */
export const pnProcedure = slice(
  'pnProcedure',
  {
    key: String(randomKey()),
    date: '',
    time: '',
    pta: false,
    assessedBy: noOption,
    /** The choice made last. */
    pnProcedure: null as PertinentNegativeProcedureItem | null,
    pertNegProcs: [] as Items,
    addToTimeline: false,
    type: 'PnProcedure',
    isEkgImport: null as number | null,
  },
  e => ({
    SET_PN_PROCEDURE: e.set('pnProcedure', ({pertNegProcs, pnProcedure}) => ({
      pertNegProcs: pnProcedure ? withChoice(pertNegProcs, pnProcedure) : pertNegProcs,
    })),
    SET_PN_PROCEDURE_LIST: e.set('pertNegProcs'),
    SET_DATE_TIME: e.fields('time', 'date'),
    SAVE_PN_PROCEDURE: e.event(),
    SET_STATE: e.replace('pnProcedureState'),
    RESET_STATE: e.reset(() => ({key: String(randomKey())})),
  }),
);

const itemOf = (items: Items, procedure: PnProcedureOption) => items.find(({procId}) => procId.id === procedure.id);
/** Why a procedure was not done, if it was documented so. */
export const reasonOf = ({pnProcedure}: State, procedure: PnProcedureOption): PicklistOption | null =>
  procedure.options.find(({id}) => id === itemOf(pnProcedure.pertNegProcs, procedure)?.code) ?? null;

export function chooseReason({put, state}: App, procedure: PnProcedureOption, reason: PicklistOption | null) {
  const known = itemOf(state().pnProcedure.pertNegProcs, procedure);
  // Taking back a reason that was never given must stop here, since withChoice would append the
  // unknown item without a code.
  if (!reason && !known) return;
  // Changing CPR from reason 81 to 82 keeps the item's id and so replaces it. Only a procedure not
  // yet in the list gets a new id.
  const item = {id: known?.id ?? randomKey(), element: reason?.element, code: reason?.id, procId: {id: procedure.id}};
  put(pnProcedure.do.SET_PN_PROCEDURE(item));
}

const {time, pta} = momentFields(pnProcedure.do as never, 'Date-Time');
export const pnProcedureProcedure = procedure(pnProcedure)({
  type: 'PnProcedure',
  title: 'Pertinent Negative Procedure Log',
  name: 'savePertinentProcedureNegative',
  own: ['pnProcedure'],
  grid: [[time], [pta]],
  // Gives, for example, 'CPR: Denied By Order; Pacing: Refused'. An item whose procedure or reason
  // is not among the loaded options adds no text.
  describe: ({pertNegProcs}, {options}) => {
    const procedures = options.pnProcedureOptions.pertinentNegativeProcedureOptions.flatMap(({categoryOptions}) => categoryOptions);
    const text = ({procId, code}: PertinentNegativeProcedureItem) =>
      procedures
        .filter(({id}) => id === procId.id)
        .flatMap(({name, options}) => options.filter(({id}) => id === code).map(reason => `${name}: ${reason.name}`));
    return pertNegProcs.flatMap(text).join('; ');
  },
});
