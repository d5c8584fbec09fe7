/** One row of a code table. Ids are compared as sent, without turning text into number. */
export interface PicklistOption {
  readonly id: string | number | null;
  readonly name: string | null;
  /** A pertinent negative or a NOT value: shown apart from the ordinary rows. */
  readonly isPN?: boolean;
  readonly isNV?: boolean;
  readonly nemsisCode?: string | number | null;
  readonly [attribute: string]: unknown;
}
export type Options = readonly PicklistOption[];

/** What a field of one option, or of several, holds while nothing is chosen. */
export const noOption: PicklistOption | null = null;
export const noOptions: Options = [];
