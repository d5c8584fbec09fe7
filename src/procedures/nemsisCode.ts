import {Logger} from '../platform/logger';
import type {PicklistOption} from '../reference/picklistOption';

/** A row of the service's table of procedure codes; a missing value sets no condition. */
export interface NemsisCodeOption extends PicklistOption {
  readonly procedure?: string | null;
  readonly action?: string | null;
  readonly filter1?: string | null;
  readonly filter2?: string | null;
  readonly filter3?: string | null;
  readonly code?: string | null;
}
/** What was done: the action and up to three details. */
export type Done = readonly (string | null | undefined)[];

const fits = (wanted: string | null | undefined, done: string | null | undefined, anyValue: boolean) =>
  wanted == null ||
  (anyValue && wanted === 'Any Value') ||
  // Services write numbers as numbers too.
  (done != null && (wanted === done || String(wanted).split(',').includes(done)));

export function findNemsisCodeCandidates(options: readonly NemsisCodeOption[], type: string, done: Done): readonly NemsisCodeOption[] {
  const rows = options.filter(({procedure}) => procedure === type);
  const matching = (anyValue: boolean) =>
    rows.filter(row => [row.action, row.filter1, row.filter2, row.filter3].every((wanted, n) => fits(wanted, done[n], anyValue)));
  const exact = matching(false);
  return exact.length ? exact : matching(true);
}

/** The one code that fits what was done. Without one the entry is stored all the same. */
export function lookupNemsisCode(options: readonly NemsisCodeOption[], type: string, done: Done): string | undefined {
  const found = findNemsisCodeCandidates(options, type, done);
  const [only] = found;
  if (found.length > 1) Logger.warn(`Multiple NEMSIS codes found for procedure ${type}`);
  else if (!only) Logger.warn(`NEMSIS code not found for procedure ${type}`);
  else if (only.code == null) Logger.warn(`NEMSIS lookup returned a record with null 'code' field for procedure ${type}`);
  return found.length === 1 ? (only?.code ?? undefined) : undefined;
}
