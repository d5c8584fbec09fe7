/*
 * Plays 60 random steps for each of 20 seeds against the real store and compares what ends up
 * stored with a model of what the crew typed. Device writes go through a wrapper that delays them
 * and makes them fail while the device counts as full. Steps inside a report change the store and
 * the model together; steps around it create, open and close charts, fill or free the device, or
 * wait. At the end the device is freed, the reports are opened once more, and their stored content
 * must equal the model.
 */
import {expect, test, vi} from 'vitest';
import {saved, signedIn, stored} from '../../test/crew';
import {ServiceDatabase} from '../platform/database';
import type {PcrDocument} from '../platform/pcrStore';
import {cardiac, cardiacProcedure} from '../procedures/cardiac';
import {leaveProcedure} from '../procedures/procedure';
import {quickActions} from '../procedures/quickActions/quickActions';
import {openReportId} from './engine/home';
import {closeChart, createChart, openChart} from './engine/pcrDocument';
import {timeline} from './engine/timeline';
import {vitals} from './vitals';

/** The same numbers for the same seed. */
function randomOf(seed: number) {
  // The seed must not be 0, since 0 would stay 0; callers add at least 1. Products stay below
  // 2^53, so the arithmetic is exact. Seed 1 gives 48271 first, and below 3 that is 1.
  let last = seed;
  return (below: number) => {
    last = (last * 48271) % 2147483647;
    return last % below;
  };
}
const tick = () => new Promise(done => setImmediate(done));

/** What a crew saw last in a report: its entries by key, a call time and the number of its quick presses. */
type Seen = Record<string, string>;
interface Stored {
  readonly times?: {readonly enRouteTime: string};
  readonly patient: {
    readonly patientVitals?: readonly {readonly key: string; readonly heartRate: string | null}[];
    readonly cardiacStateList?: readonly {readonly key: string; readonly joules: string; readonly comments: string}[];
  };
}
function contentOf({times, patient: {patientVitals = [], cardiacStateList = []}}: Stored): Seen {
  // An entry without a heart rate counts as a quick press. Entries with '7' under key k and with
  // null become presses '1' and k: '7'.
  const typed = patientVitals.filter(({heartRate}) => heartRate);
  return {
    enRoute: times?.enRouteTime ?? '',
    presses: String(patientVitals.length - typed.length),
    ...Object.fromEntries(typed.map(({key, heartRate}) => [key, heartRate])),
    ...Object.fromEntries(cardiacStateList.map(({key, joules, comments}) => [key, `${joules} ${comments}`])),
  };
}

test.each([...Array(20).keys()])('reports hold what a hurried crew saw last on a slow device that is full at times: %i', async seed => {
  const random = randomOf(seed + 1);
  // Delays draw from their own sequence, so the number of device writes does not shift which steps
  // a seed plays.
  const delay = randomOf(seed + 1000);
  let isFull = false;
  // Taken before the spy replaces it; otherwise the wrapper would call itself.
  const change = ServiceDatabase.prototype.change;
  const device = vi.spyOn(ServiceDatabase.prototype, 'change').mockImplementation(async function (this: ServiceDatabase, key, table, edit) {
    for (let n = delay(8); n > 0; n--) await tick();
    return change.call(this, key, table, record => {
      const changed = edit(record);
      // An edit that returns its record unchanged passes even on a full device.
      if (isFull && changed !== record) throw new Error('QuotaExceededError');
      return changed;
    });
  });

  const {dispatch: put, getState: state} = signedIn();
  const app = {put, state};
  put(quickActions.do.SET_QUICK_ACTION_BUTTONS([{id: 3, quickActionPage: 1, title1: 'Pulse', procName: null, buttonRow: 1, buttonCol: 1}]));
  const reports = new Map<string, Seen>();
  const create = () => {
    createChart(app);
    reports.set(openReportId(state()), {enRoute: '', presses: '0'});
  };
  const leavePage = () => {
    leaveProcedure(app, cardiacProcedure as never);
    put(vitals.do.RESET_PATIENT_VITALS_STATE());
  };
  const see = (seen: Seen) => {
    const {key, joules, comments} = state().cardiac;
    seen[key] = `${joules} ${comments}`;
  };
  const inReport: readonly ((seen: Seen, typed: string) => void)[] = [
    (seen, typed) => {
      // Alternates between setting and clearing, so a cleared time must reach the device too.
      seen.enRoute = seen.enRoute ? '' : typed;
      put({type: 'times/SET_EN_ROUTE_TIME', time: seen.enRoute} as never);
    },
    (seen, typed) => {
      put(vitals.do.SET_HEART_RATE(typed));
      put(vitals.do.VITALS_ACTION_SAVE());
      seen[state().vitals.key] = typed;
    },
    (seen, typed) => {
      put(cardiac.do.SET_JOULES(typed));
      see(seen);
    },
    (seen, typed) => {
      put(cardiac.do.SET_COMMENTS(typed));
      see(seen);
    },
    seen => {
      put(quickActions.do.SET_SELECTED_QUICK_ACTION_BUTTON_ID({payload: '3'}));
      seen.presses = String(Number(seen.presses) + 1);
    },
    leavePage,
    seen => {
      leavePage();
      // Quick presses are not in the model by key, so this step passes them over.
      const payload = state().timeline.items.find(({key}) => key in seen);
      if (!payload) return;
      put(timeline.do.DELETE_TIMELINE_ITEM({payload}));
      delete seen[payload.key];
    },
  ];
  const around: readonly (() => unknown)[] = [
    create,
    () => openChart(app, {pcrId: [...reports.keys()][random(reports.size)]} as PcrDocument),
    () => closeChart(app),
    () => {
      isFull = !isFull;
    },
    saved,
    tick,
    tick,
  ];
  // One report must exist before the loop, because random(0) would be NaN.
  create();
  for (let n = 0; n < 60; n++) {
    const seen = reports.get(openReportId(state()));
    // With a chart open, two steps in three happen inside it. The typed text is the step's number,
    // so no two steps type the same value and a stale one shows.
    if (seen && random(3)) inReport[random(inReport.length)]?.(seen, String(n + 1));
    else await around[random(around.length)]?.();
  }
  // Freed first, so that what failed while the device was full can still be written in the round
  // below.
  isFull = false;
  for (const pcrId of reports.keys()) {
    openChart(app, {pcrId} as PcrDocument);
    await saved();
  }
  closeChart(app);
  await saved();
  device.mockRestore();
  // The comparison is exact: a lost edit, a deleted entry that came back or an entry in the wrong
  // report fails it.
  for (const [pcrId, seen] of reports) expect(contentOf((await stored(pcrId)) as never)).toEqual(seen);
});
