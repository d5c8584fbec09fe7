import {Logger} from './logger';

interface Turn {
  readonly name: string;
  readonly run: () => Promise<void>;
  /** Names what the turn writes: a later turn with the same name makes it superfluous. */
  readonly writes: string | undefined;
  readonly ended: () => void;
}

const waiting: Turn[] = [];
let busy = false;

/**
 * Runs `run` alone among all that read or write reports, first come, first served.
 * A waiting save gives way to a newer one of the same content, but never across a turn that is no such save:
 * a move or a deletion in between needs to find what was saved before it.
 */
export function performWithMutexHOG(name: string, run: () => Promise<void>, writes?: string): Promise<void> {
  return new Promise(ended => {
    if (writes !== undefined) {
      const fixed = waiting.findLastIndex(turn => turn.writes === undefined);
      const older = waiting.findLastIndex(turn => turn.writes === writes);
      if (older > fixed) for (const turn of waiting.splice(older, 1)) turn.ended();
    }
    waiting.push({name, run, writes, ended});
    void serve();
  });
}

async function serve() {
  if (busy) return;
  busy = true;
  // The action that asked for the turn is heard to its end first.
  await undefined;
  for (let turn = waiting.shift(); turn; turn = waiting.shift()) {
    try {
      await turn.run();
    } catch (error) {
      Logger.errorObj(`Error in performWithMutexHOG for saga: ${turn.name}`, error);
    }
    turn.ended();
  }
  busy = false;
}

/** Whether a turn waits whose `writes` begins with this. For a report's id: one of its saves, or the rules' look at what is being typed. */
export const isAwaited = (writes: string): boolean => waiting.some(turn => turn.writes?.startsWith(writes));

/** A turn that gives a result; it fails as `run` does. */
export const inTurn = <T>(name: string, run: () => Promise<T>): Promise<T> =>
  new Promise((done, failed) => void performWithMutexHOG(name, () => run().then(done, failed)));

/** Resolves when all turns asked for until now have ended, at the latest after `limit` milliseconds. */
export const turnsEnded = (limit: number): Promise<unknown> =>
  Promise.race([performWithMutexHOG('turnsEnded', async () => {}), new Promise(done => setTimeout(done, limit))]);
