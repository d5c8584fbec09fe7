import type {PcrDocument} from '../../platform/pcrStore';
import type {State} from '../../state';
import {openReportId} from './home';

let stored: PcrDocument | undefined;
export const noteOpened = (report: PcrDocument) => {
  stored = report;
};
export const noteStored = (report: PcrDocument) => {
  if (report.pcrId === stored?.pcrId) stored = report;
};
/** The open report as it is stored: this tab alone writes it. */
export const storedReport = (state: State) => (stored?.pcrId === openReportId(state) ? stored : undefined);

/** A change of the stored report past the pages. */
export interface Import {
  readonly before: PcrDocument;
  readonly written: PcrDocument;
}
/** Each under the report that the pages were filled from until then. */
const imports = new WeakMap<object, Import>();
const importsSince = (report: object | null): readonly Import[] => {
  const next = report && imports.get(report);
  return next ? [next, ...importsSince(next.written)] : [];
};
/** Those that were stored after the pages had been as in this state. */
export const importsAfter = ({home}: State) => importsSince(home.pcr);
export function noteImport({home}: State, one: Import) {
  const last = importsSince(home.pcr).at(-1)?.written ?? home.pcr;
  if (last) imports.set(last, one);
}
