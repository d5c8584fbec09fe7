import type {PcrDocument} from '../../platform/pcrStore';
import type {State} from '../../state';
import {openReportId} from './home';

type Change = (report: PcrDocument) => PcrDocument;
/** What the pages were filled with, and what was stored from them since. */
interface Known {
  readonly report: PcrDocument;
  /** The report that the state holds meanwhile. */
  readonly shown: PcrDocument;
}
/** Of the open report: since it was read, and since each import. A save that waits during an import is of the pages before it. */
let known: readonly Known[] = [];
export const noteRead = (report: PcrDocument) => {
  known = [{report, shown: report}];
};
export function noteImported(shown: PcrDocument) {
  const last = known.at(-1);
  if (last) known = [...known, {...last, shown}];
}
/** The pages show something else of the report from now on. */
export function noteShown(change: Change) {
  const last = known.at(-1);
  if (last) known = known.with(-1, {...last, report: change(last.report)});
}
/** What was changed in the state `at` is stored, and all before it. */
export function noteStored(pcrId: string, change: Change, at?: State) {
  const first = known.findIndex(({shown}) => shown === at?.home.pcr);
  known = known.slice(Math.max(first, 0)).map(row => (row.report.pcrId === pcrId ? {...row, report: change(row.report)} : row));
}

/** The report that is open in a state, as its pages know it. */
export function knownAt(state: State): PcrDocument | undefined {
  // While it is being created, the state holds something else.
  const {report} = known.find(({shown}) => shown === state.home.pcr) ?? known.at(-1) ?? {};
  return report?.pcrId === openReportId(state) ? report : undefined;
}
