import {rules} from '../fieldrules/rules';
import {pcr} from '../platform/failures';
import type {PcrDocument} from '../platform/pcrStore';
import type {Action} from '../platform/slice';
import type {State} from '../state';

/** What a section of the report needs when a report is opened or left. */
export interface Section {
  readonly reset: readonly Action[];
  /** The actions that fill the section from the stored report. */
  readonly load?: (report: PcrDocument, state: State) => readonly Action[];
}

export const sections: readonly Section[] = [{reset: [rules.do.RESET_RULES_STATE()]}, {reset: [pcr.do.RESET_PCR_ERROR()]}];
