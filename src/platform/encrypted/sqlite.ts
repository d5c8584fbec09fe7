import type {RunSql, SqlEngine} from './sqlEngine';
import type {Call} from './sqliteWorker';

interface Answer {
  readonly id: number;
  readonly result?: unknown;
  readonly error?: string;
}

/** SQLite in the SQLCipher format, in a worker, on the private file system of the page. */
export function sqlite(): SqlEngine {
  const asked = new Map<number, {readonly resolve: (result: never) => void; readonly reject: (error: Error) => void}>();
  let count = 0;
  /** How often a worker has stopped. */
  let stops = 0;
  /** The databases in use with their keys, and those of them that the present worker has open. */
  const keys = new Map<string, string>();
  const open = new Set<string>();
  const start = () => {
    const started = new Worker(new URL('./sqliteWorker.ts', import.meta.url), {type: 'module'});
    started.onmessage = ({data: {id, result, error}}: MessageEvent<Answer>) => {
      const answer = asked.get(id);
      asked.delete(id);
      if (error === undefined) answer?.resolve(result as never);
      else answer?.reject(new Error(error));
    };
    started.onerror = ({message}) => {
      // Nobody would answer what is asked next.
      started.terminate();
      worker = undefined;
      stops++;
      open.clear();
      for (const answer of asked.values()) answer.reject(new Error(`The encrypted database has stopped: ${message}`));
      asked.clear();
    };
    return started;
  };
  let worker: Worker | undefined = start();
  const ask = <T>(call: Call): Promise<T> =>
    new Promise((resolve, reject) => {
      asked.set(++count, {resolve, reject});
      worker ??= start();
      worker.postMessage({id: count, call});
    });

  const openFile = async (name: string, key: string) => {
    await ask({do: 'open', name, key});
    open.add(name);
  };
  const attempt = async <T>(work: () => Promise<T>): Promise<T> => {
    for (const [name, key] of keys) if (!open.has(name)) await openFile(name, key);
    return work();
  };
  let last: Promise<unknown> = Promise.resolve();
  /** What a worker didn't live to do with the reports that it had open, the next one does. */
  const inTurn = <T>(work: () => Promise<T>): Promise<T> => {
    const turn = last.then(async () => {
      const before = stops;
      try {
        return await attempt(work);
      } catch (error) {
        if (stops === before || !keys.size) throw error;
        return attempt(work);
      }
    });
    last = turn.catch(() => {});
    return turn;
  };
  return {
    exists: name => inTurn(() => ask({do: 'exists', name})),
    open: async (name, key) => {
      await inTurn(() => openFile(name, key));
      keys.set(name, key);
      const run: RunSql = (sql, ...values) => ask({do: 'run', name, sql, values});
      return {
        run: (sql, ...values) => inTurn(() => run(sql, ...values)),
        transaction: work =>
          inTurn(async () => {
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
