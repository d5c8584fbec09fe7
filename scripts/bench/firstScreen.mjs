/*
 * Loads the application and a bare page in turn, each in a context that is closed afterwards, and
 * times how long the first input of a form takes to appear.
 */
import {inPage, ROUNDS, tell, tellTimes} from './tools/measure.mjs';
import {device} from './tools/site.mjs';

export default async function firstScreen() {
  /** @type {Record<string, number[]>} */
  const times = {'/': [], '/bench/bare.html': []};
  let size = 0;
  for (let round = 0; round < ROUNDS; round++)
    for (const [path, seen] of Object.entries(times)) {
      const page = await device();
      // Returns once the navigation is committed, without waiting for the page to load, so the
      // wait for the form starts early.
      await page.goto(path, {waitUntil: 'commit'});
      seen.push(await inPage(page, bench => bench.until(() => document.querySelector('form input'))));
      if (path === '/')
        size = await inPage(page, () => {
          const files = /** @type {PerformanceResourceTiming[]} */ (performance.getEntriesByType('resource'));
          // Adds up the scripts as they were transferred, before decompression; 150,000 bytes
          // would be just at the limit of 150 kB.
          return files.reduce((sum, {name, encodedBodySize}) => sum + (name.endsWith('.js') ? encodedBodySize : 0), 0);
        });
      await page.context().close();
    }
  tell('JavaScript before sign-in, compressed', size / 1000, 150, 'kB');
  tellTimes('Sign-in form on the screen, beside a bare page', times['/'] ?? [], times['/bench/bare.html'] ?? [], 1.5);
}
