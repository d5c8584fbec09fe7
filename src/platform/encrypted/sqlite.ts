import type {RunSql, SqlEngine} from './sqlEngine';
import type {Call} from './sqliteWorker';

interface Answer {
  readonly id: number;
  readonly result?: unknown;
  readonly error?: string;
}
/** Nobody knows what became of the call. */
class WorkerEnded extends Error {}

/** So many workers may end one after the other without an answer. The next one waits, in milliseconds: each key that is typed would start another. */
const TRIES = 3;
const PAUSE = 10_000;

/** SQLite in the SQLCipher format, in a worker, on the private file system of the page. */
export function sqlite(): SqlEngine {
  const asked = new Map<number, {readonly resolve: (result: never) => void; readonly reject: (error: Error) => void}>();
  let count = 0;
  /** The databases that the present worker has open. */
  const open = new Set<string>();
  /** The workers that have ended since the last answer. */
  let ends = 0;
  let endedAt = 0;
  const start = () => {
    const started = new Worker(new URL('./sqliteWorker.ts', import.meta.url), {type: 'module'});
    started.onmessage = ({data: {id, result, error}}: MessageEvent<Answer>) => {
      ends = 0;
      const answer = asked.get(id);
      asked.delete(id);
      if (error === undefined) answer?.resolve(result as never);
      else answer?.reject(new Error(error));
    };
    started.onerror = ({message}) => {
      // Nobody would answer what is asked next.
      started.terminate();
      worker = undefined;
      ends++;
      endedAt = Date.now();
      open.clear();
      for (const answer of asked.values()) answer.reject(new WorkerEnded(`The encrypted database has stopped: ${message}`));
      asked.clear();
    };
    return started;
  };
  let worker: Worker | undefined = start();
  const ask = <T>(call: Call): Promise<T> =>
    new Promise((resolve, reject) => {
      if (ends >= TRIES && Date.now() - endedAt < PAUSE) throw new Error('The encrypted database has stopped');
      worker ??= start();
      asked.set(++count, {resolve, reject});
      worker.postMessage({id: count, call});
    });

  let last: Promise<unknown> = Promise.resolve();
  /** What a worker didn't live to do, the next one does. It may have been done all the same. */
  const inTurn = <T>(work: () => Promise<T>): Promise<T> => {
    const turn = last.then(work).catch(error => {
      if (error instanceof WorkerEnded) return work();
      throw error;
    });
    last = turn.catch(() => {});
    return turn;
  };
  return {
    exists: name => inTurn(() => ask({do: 'exists', name})),
    open: async (name, key) => {
      const openFile = async () => {
        open.delete(name);
        await ask({do: 'open', name, key});
        open.add(name);
      };
      await inTurn(openFile);
      const run: RunSql = (sql, ...values) => ask({do: 'run', name, sql, values});
      const whileOpen = <T>(work: () => Promise<T>) =>
        inTurn(async () => {
          if (!open.has(name)) await openFile();
          return work();
        });
      return {
        run: (sql, ...values) => whileOpen(() => run(sql, ...values)),
        transaction: work =>
          whileOpen(async () => {
            await run('BEGIN IMMEDIATE');
            try {
              const result = await work(run);
              await run('COMMIT');
              return result;
            } catch (error) {
              // Fails where SQLite has rolled back by itself; the crew's log needs the first error.
              await run('ROLLBACK').catch(() => {});
              throw error;
            }
          }),
      };
    },
  };
}
