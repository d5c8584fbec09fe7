/*
 * Measures the import of a monitor's events into a large report, and the switches in the list of
 * those events. Made-up events are served as the monitor service's reply, and a helper leads the
 * page from the report to their list. Storing is timed in five rounds from the press of Import to
 * the first save, beside a bare save in the same page. The switches are timed later, on a list
 * twice as long and with both pages slowed down.
 */
import {inPage, ROUNDS, slowDown, tellTimes} from './tools/measure.mjs';
import {bareSave, withReport} from './tools/reports.mjs';
import {bareDevice, device, replies} from './tools/site.mjs';

/** @typedef {import('playwright-core').Page} Page */

/** What a monitor recorded on a long transport; each fifth event is a procedure. */
function monitorEvents(/** @type {number} */ count) {
  const two = (/** @type {number} */ n) => String(n).padStart(2, '0');
  return Array.from({length: count}, (_, n) => {
    // Keys go up in steps of two, which leaves the odd number after each for a linked event: event
    // 65 has the key 80000130 and is linked to 80000131.
    const key = String(80_000_000 + 2 * n);
    // One event a minute from 08:00, so event 65 is at 09:05:00. Beyond 960 events the hour would
    // reach 24 and the times would no longer be valid.
    const time = `${two(Math.floor(n / 60) + 8)}:${two(n % 60)}:00`;
    const measured = {heartRate: '92', systolicBP: '138', diastolicBP: '84', respirationRate: '18', spo2: '98'};
    const linked = n % 5 ? {clientEventId: null, vsAction: null} : {clientEventId: String(Number(key) + 1), vsAction: 'Cardiac'};
    return {
      id: Number(key),
      dtDevice: `2026-06-14T${time}`,
      description: `Vital Signs ${n}`,
      importByDefault: true,
      ...measured,
      procedure: n % 5 ? '' : 'Cardiac',
      procedureAction: '12-Lead EKG',
      eventVitals: {key, date: '06/14/26', time, dateTime: `2026-06-14T${time}`, isEkgImport: 1, ...measured, ...linked},
    };
  });
}

/** Opens the import on its list of so many events. */
async function toMonitorEvents(/** @type {Page} */ page, /** @type {number} */ count) {
  // Has to be set before the import is opened, since the page asks for the events there.
  replies.set('/api/Daxoran/events-and-reports', () => ({events: monitorEvents(count), reports: []}));
  await withReport(page, {vitals: 10, photos: 500_000});
  await page.locator('button.row.report').click();
  await page.locator('a[href="/tabs/timeline"]').first().click();
  await page.getByTestId('EkgImport').click();
  await page.locator('button.power-on').first().click();
  // The switch of the first event; once it is there, the list has been drawn.
  await page.getByTestId('Toggle-80000000').waitFor();
}

export default async function importingFromMonitors() {
  const stored = [];
  const raw = [];
  for (let round = 0; round < 5; round++) {
    // An import changes the report, so each round starts on a device and a report of its own.
    const page = await device();
    await toMonitorEvents(page, 300);
    for (const step of ['Next', 'Skip']) await page.getByRole('button', {name: step, exact: true}).click();
    stored.push(
      await inPage(page, async bench => {
        bench.saves.splice(0);
        const start = performance.now();
        [...document.querySelectorAll('button')].find(({textContent}) => textContent === 'Import')?.click();
        await bench.until(() => bench.saves.length);
        return (bench.saves[0] ?? Number.NaN) - start;
      }),
    );
    raw.push(await bareSave(page));
    await page.context().close();
  }
  tellTimes('300 events of a monitor imported into a 500 kB report, beside a bare transaction', stored, raw, 5);

  const page = await device();
  await toMonitorEvents(page, 600);
  const bare = await bareDevice();
  const taps = async (/** @type {Page} */ page, /** @type {string} */ switches) => {
    await slowDown(page, 4);
    const times = [];
    for (let round = 0; round < ROUNDS; round++)
      times.push(
        await inPage(
          page,
          async (bench, switches) => {
            const box = /** @type {HTMLInputElement} */ (document.querySelector(switches));
            // Serves both kinds of switch: an element without a checked property gives undefined,
            // and then aria-checked is read.
            const isOn = () => box.checked ?? box.getAttribute('aria-checked') === 'true';
            const before = isOn();
            const start = performance.now();
            box.click();
            return (await bench.until(() => isOn() !== before)) - start;
          },
          switches,
        ),
      );
    return times;
  };
  // The bare page has no checkbox of its own, so one is added for the comparison.
  await inPage(bare, () => document.body.append(Object.assign(document.createElement('input'), {type: 'checkbox'})));
  tellTimes(
    'A tap on one of 600 events, beside a bare checkbox',
    await taps(page, '[data-testid="Toggle-80000100"]'),
    await taps(bare, '[type=checkbox]'),
    5,
  );
  replies.clear();
}
