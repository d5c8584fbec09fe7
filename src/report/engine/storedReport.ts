import type {PcrDocument} from '../../platform/pcrStore';
import type {State} from '../../state';
import {openReportId} from './home';

/** A change of the stored report past the pages. */
export interface Import {
  readonly before: PcrDocument;
  readonly written: PcrDocument;
}

let stored: PcrDocument | undefined;
/** Since it was opened, oldest first. */
let imports: readonly Import[] = [];

export function noteOpened(report: PcrDocument) {
  stored = report;
  imports = [];
}
export function noteStored(report: PcrDocument) {
  if (report.pcrId === stored?.pcrId) stored = report;
}
export const noteImport = (one: Import) => {
  imports = [...imports, one];
};

/** The open report as it is stored: this tab alone writes it. */
export const storedReport = (state: State) => (stored?.pcrId === openReportId(state) ? stored : undefined);
/** Those that the pages didn't show yet in this state: `home` holds the report that they were filled from last. */
export const importsAfter = ({home}: State) => imports.slice(imports.findIndex(({written}) => written === home.pcr) + 1);
