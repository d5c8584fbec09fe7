import type {Page} from 'playwright-core';

/** Gives the device little room; what it returns leaves none for another report. */
export async function fillStorage(page: Page) {
  const origin = new URL(page.url()).origin;
  const session = await page.context().newCDPSession(page);
  await session.send('Storage.overrideQuotaForOrigin', {origin, quotaSize: 20_000_000});
  return () =>
    page.evaluate(async () => {
      const database = await new Promise<IDBDatabase>(done => {
        const opening = indexedDB.open('photos');
        opening.onupgradeneeded = () => opening.result.createObjectStore('photos', {autoIncrement: true});
        opening.onsuccess = () => done(opening.result);
      });
      const store = (size: number) =>
        new Promise<boolean>(done => {
          const photo = new Uint8Array(size);
          for (let at = 0; at < size; at += 65_536) crypto.getRandomValues(photo.subarray(at, at + 65_536));
          const change = database.transaction('photos', 'readwrite');
          change.objectStore('photos').add(photo);
          change.oncomplete = () => done(true);
          change.onabort = () => done(false);
        });
      for (let size = 1 << 22; size > 1 << 7; ) if (!(await store(size))) size /= 2;
      database.close();
    });
}
export const freeStorage = (page: Page) =>
  page.evaluate(() => new Promise(done => Object.assign(indexedDB.deleteDatabase('photos'), {onsuccess: done})));
