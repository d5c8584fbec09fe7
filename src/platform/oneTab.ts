import {Logger} from './logger';

/**
 * One chart has one writer: the tab that holds its lock. The browser frees it when that tab ends, however it ends.
 * Another tab that wants the chart asks for it by a message, and takes it when no answer comes.
 */

/** The charts of this tab, each with the way to give it back. */
const mine = new Map<string, () => Promise<unknown>>();
let close = (_chart: string) => {};
/** Told once by the application: closes a chart that another tab wants, or has taken. */
export const closeWanted = (how: typeof close) => {
  close = how;
};

/** True when this tab has the chart now, at once or as `how` says. */
export async function holdChart(chart: string, how: LockOptions = {ifAvailable: true}): Promise<boolean> {
  // The web view of a shell may have no locks, and has no other tabs.
  if (mine.has(chart) || !navigator.locks) return true;
  return new Promise(done => {
    const free = navigator.locks
      .request(`chart ${chart}`, how, lock => {
        done(lock !== null);
        if (!lock) return undefined;
        return new Promise<void>(end => {
          mine.set(chart, () => {
            end();
            return free;
          });
        });
      })
      .catch(error => {
        Logger.info(`The chart ${chart} is not this tab's: ${error}`);
        // A browser that refuses locks locks nobody out.
        done(error?.name !== 'AbortError');
        if (mine.delete(chart)) close(chart);
      });
  });
}
/** Done when any tab can have the chart, this one too. */
export async function releaseChart(chart: string) {
  const giveBack = mine.get(chart);
  mine.delete(chart);
  await giveBack?.();
}

interface Message {
  readonly chart: string;
  /** The answer of the tab that has it. */
  readonly isAwake?: boolean;
}
const tabs = new BroadcastChannel('charts');
tabs.addEventListener('message', ({data: {chart, isAwake}}: MessageEvent<Message>) => {
  if (isAwake || !mine.has(chart)) return;
  tabs.postMessage({chart, isAwake: true});
  close(chart);
});

/** What a tab may take to answer. */
const LIMIT = 4000;
/** Has the chart closed in the tab that holds it. One that doesn't even answer stands still, and loses it: false. */
export async function takeChart(chart: string): Promise<boolean> {
  const waiting = new AbortController();
  const timer = setTimeout(() => waiting.abort(), LIMIT);
  const hear = ({data}: MessageEvent<Message>) => {
    if (data.isAwake && data.chart === chart) clearTimeout(timer);
  };
  tabs.addEventListener('message', hear);
  tabs.postMessage({chart});
  const isGiven = await holdChart(chart, {signal: waiting.signal});
  if (!isGiven) await holdChart(chart, {steal: true});
  tabs.removeEventListener('message', hear);
  clearTimeout(timer);
  return isGiven;
}
