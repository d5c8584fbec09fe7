/** What runs in every measured page before its own code. It stands alone: the browser gets its text. */
export function instruments() {
  /** When the frame that first shows it has been painted: such a task follows the frame at once, whatever else has been waiting. */
  const until = async (/** @type {() => unknown} */ isSo) => {
    do await new Promise(requestAnimationFrame);
    while (!isSo());
    return scheduler.postTask(() => performance.now(), {priority: 'user-blocking'});
  };
  const bench = {
    until,
    /** From a press on the button with this text to the sight of what it opens. */
    async press(/** @type {string} */ text, /** @type {string} */ opened) {
      const button = [...document.querySelectorAll('button')].find(({textContent}) => textContent?.trim().startsWith(text));
      const start = performance.now();
      button?.click();
      return (await until(() => document.querySelector(opened))) - start;
    },
    /** Each key press, and how long it took to be painted. */
    keys: /** @type {{at: number, paint: number}[]} */ ([]),
    /** The same for each move of a pen. */
    moves: /** @type {{at: number, paint: number}[]} */ ([]),
    /** When the page couldn't answer, and how long. */
    blocks: /** @type {PerformanceEntry[]} */ ([]),
    /** When each write of a report was stored for good. */
    saves: /** @type {number[]} */ ([]),
    /** A measurement begins with the next event. */
    isWaiting: false,
    /** @returns {Promise<IDBDatabase>} */
    open: (/** @type {string} */ name, /** @type {(database: IDBDatabase) => void} */ create = () => {}) =>
      new Promise((done, failed) => {
        const opening = indexedDB.open(name);
        opening.onupgradeneeded = () => create(opening.result);
        opening.onsuccess = () => done(opening.result);
        opening.onerror = failed;
      }),
    /** Stores rows in one transaction; gives the time that it took. */
    async store(/** @type {IDBDatabase} */ database, /** @type {string} */ table, /** @type {readonly object[]} */ rows) {
      const start = performance.now();
      const transaction = database.transaction(table, 'readwrite', {durability: 'strict'});
      const store = transaction.objectStore(table);
      for (const row of rows) store.put(row);
      await new Promise(done => {
        transaction.oncomplete = done;
      });
      return performance.now() - start;
    },
    /** Reads rows by their key. @returns {Promise<any>} */
    read: (/** @type {IDBDatabase} */ database, /** @type {string} */ table, /** @type {IDBValidKey | undefined} */ key = undefined) =>
      new Promise(done => {
        const store = database.transaction(table).objectStore(table);
        const reading = key === undefined ? store.getAll() : store.get(key);
        reading.onsuccess = () => done(reading.result);
      }),
  };
  const timesOf =
    (/** @type {typeof bench.keys} */ times) =>
    async (/** @type {Event} */ {timeStamp: at}) => {
      times.push({at, paint: (await until(() => true)) - at});
    };
  addEventListener('keydown', timesOf(bench.keys), true);
  addEventListener('pointermove', timesOf(bench.moves), true);
  new PerformanceObserver(list => bench.blocks.push(...list.getEntries())).observe({type: 'longtask'});
  // Heard from the beginning of a transaction on: the application hears of its end later, and draws what follows at once.
  const writing = new WeakSet();
  const {transaction} = IDBDatabase.prototype;
  IDBDatabase.prototype.transaction = function (...stores) {
    const begun = transaction.apply(this, stores);
    begun.addEventListener('complete', () => writing.has(begun) && bench.saves.push(performance.now()));
    return begun;
  };
  const {put} = IDBObjectStore.prototype;
  IDBObjectStore.prototype.put = function (...row) {
    if (this.name === 'pcrDocs') writing.add(this.transaction);
    return put.apply(this, row);
  };
  return Object.assign(globalThis, {bench}).bench;
}
