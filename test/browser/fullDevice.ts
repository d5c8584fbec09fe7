import type {Page} from 'playwright-core';

/**
 * Gives the device little room; what it returns leaves none for another report. Files fill it, since a deleted database
 * frees its room late. Browsers keep some room for their own database, which is therefore told to be full.
 */
export async function fillStorage(page: Page) {
  const origin = new URL(page.url()).origin;
  const session = await page.context().newCDPSession(page);
  await session.send('Storage.overrideQuotaForOrigin', {origin, quotaSize: 20_000_000});
  return () =>
    page.evaluate(async () => {
      const {add, put} = IDBObjectStore.prototype;
      const full = () => {
        throw new DOMException('', 'QuotaExceededError');
      };
      Object.assign(IDBObjectStore.prototype, {add: full, put: full});
      Object.assign(globalThis, {freeDatabase: () => Object.assign(IDBObjectStore.prototype, {add, put})});

      const photos = await (await navigator.storage.getDirectory()).getDirectoryHandle('photos', {create: true});
      let count = 0;
      const store = async (size: number) => {
        try {
          const photo = await photos.getFileHandle(String(count++), {create: true});
          const content = await photo.createWritable();
          await content.write(new Uint8Array(size));
          await content.close();
          return true;
        } catch {
          return false;
        }
      };
      for (let size = 1 << 22; size > 1 << 7; ) if (!(await store(size))) size /= 2;
    });
}
export const freeStorage = (page: Page) =>
  page.evaluate(async () => {
    (globalThis as unknown as {freeDatabase: () => void}).freeDatabase();
    await (await navigator.storage.getDirectory()).removeEntry('photos', {recursive: true});
  });
