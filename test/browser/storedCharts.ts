import type {Page} from 'playwright-core';

/** Charts of an earlier shift on the device, newest first, as another version left them. The database is there once the crew has signed in. */
export const storeCharts = (page: Page, charts: readonly object[]) =>
  page.evaluate(
    charts =>
      new Promise<void>((done, failed) => {
        const opening = indexedDB.open('nelv_vyn_17');
        opening.onerror = failed;
        opening.onsuccess = () => {
          const change = opening.result.transaction('pcrDocs', 'readwrite');
          for (const [n, chart] of charts.entries()) {
            const row = {pcrId: String(20_000_000 + n), createdBy: '1001', createDateTime: -n};
            const createDateTime = new Date(2026, 5, 14, 12, -n).toISOString();
            const data = JSON.stringify({...row, createDateTime, status: 'Incomplete', ...chart});
            change.objectStore('pcrDocs').put({...row, data});
          }
          change.oncomplete = () => done();
        };
      }),
    charts,
  );

/** The charts on the device, as text. */
export const onDevice = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<string>(done => {
        const opening = indexedDB.open('nelv_vyn_17');
        opening.onsuccess = () => {
          const reading = opening.result.transaction('pcrDocs').objectStore('pcrDocs').getAll();
          reading.onsuccess = () => done(reading.result.map(({data}) => data).join());
        };
      }),
  );
