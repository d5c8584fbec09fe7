/*
 * Times the first import of a large set of places after sign-in, and the longest time the page was
 * blocked during it. The places come in ten documents of 5,000, served by two made-up replies: one
 * lists the ids, the other builds the document asked for. The same rows are then written straight
 * to a database as a baseline.
 */
import {inPage, median, signIn, tell, tellTimes} from './tools/measure.mjs';
import {device, replies} from './tools/site.mjs';

export default async function manyPlaces() {
  const places = (/** @type {string} */ id) =>
    Array.from({length: 5000}, (_, n) => ({
      id: `${id}${n}_MI_kent`,
      city: `${id}${n}`,
      state: 'MI',
      county: 'Kent',
      nemsisCode: String(n),
    }));
  const ids = [...'abcdefghij'];
  replies.set('/api/GlobalData/retrievePagination', () => ids.map(id => ({docIds: [id]})));
  replies.set('/api/GlobalData/retrieve', ({globalData: [{id}]}) => [
    {id, docGroup: 'locations', lastUpdatedTime: '1', dataSize: 1, docData: JSON.stringify({entity: places(id)})},
  ]);
  const times = [];
  const raw = [];
  const blocks = [];
  for (let round = 0; round < 3; round++) {
    const page = await device();
    await signIn(page);
    const {time, longest} = await inPage(page, async bench => {
      const end = await bench.until(() => !document.querySelector('.loader'));
      // The first request for a document starts the clock; the request for the list of ids ends
      // differently and is not matched.
      const [first] = performance.getEntriesByType('resource').filter(({name}) => name.endsWith('GlobalData/retrieve'));
      const start = first?.startTime ?? Number.NaN;
      const meanwhile = bench.blocks.filter(({startTime}) => startTime > start && startTime < end);
      // The 0 covers an import without any block, where Math.max of nothing would be -Infinity.
      return {time: end - start, longest: Math.max(0, ...meanwhile.map(({duration}) => duration))};
    });
    times.push(time);
    blocks.push(longest);
    raw.push(
      await inPage(
        page,
        async (bench, rows) => {
          // The raw store has a compound index too, so its time includes keeping an index up to
          // date.
          const create = (/** @type {IDBDatabase} */ database) =>
            void database.createObjectStore('places', {keyPath: 'id'}).createIndex('[state+city]', ['state', 'city']);
          return bench.store(await bench.open('raw', create), 'places', rows);
        },
        ids.flatMap(places),
      ),
    );
    await page.context().close();
  }
  replies.clear();
  tellTimes('50,000 places imported, beside their raw write', times, raw, 5);
  tell('Longest block of the page meanwhile', median(blocks), 200);
}
