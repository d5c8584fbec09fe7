import {noteSetters} from '../../fieldrules/rules';
import {type PcrDocument, PcrStore} from '../../platform/pcrStore';
import {performWithMutexHOG} from '../../platform/reportLock';
import {batch} from '../../platform/slice';
import type {App} from '../../platform/store';
import {text} from '../../resources/text';
import {home, openReportId} from './home';
import {changeReport} from './saves';
import {sectionTable} from './sectionTable';
import {showTimeline} from './showTimeline';
import {noteImport} from './storedReport';

/**
 * The one way to change many sections of the open report at once, as an import does. `change` must be pure.
 * True when it is stored; the pages show it by then. What can't be stored is told and given up.
 */
export async function changeFromOutside({put, state}: App, name: string, change: (report: PcrDocument) => PcrDocument): Promise<boolean> {
  const at = state();
  let isStored = false;
  await performWithMutexHOG(name, async () => {
    let before: PcrDocument | undefined;
    const write = (report: PcrDocument) => {
      before = report;
      return change(report);
    };
    const written = await changeReport({at, state, put}, name, write, {once: true, lost: text('chart.staysAsItWas')});
    isStored = written !== undefined;
    if (!before || !written) return;
    const one = {before, written};
    noteImport(one);
    const now = state();
    if (openReportId(now) !== written.pcrId) return;
    const shown = Object.entries(sectionTable()).flatMap(([key, {takeOver}]) => takeOver(one, now, key) ?? []);
    put(batch([...shown.map(({fill}) => fill), home.do.SET_PCR(written)], true));
    showTimeline(written, {state, put});
    // The rules run over what is stored and shown now.
    noteSetters(
      state,
      put,
      shown.flatMap(({setters}) => setters),
    );
    PcrStore.saved();
  });
  return isStored;
}
