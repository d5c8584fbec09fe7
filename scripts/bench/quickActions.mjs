/*
 * Puts fifty buttons into the stored configuration, opens their page in a report and measures it
 * twice. First the page is left alone at full speed, to see how much of a core its running timers
 * use. Then the processor is slowed and twenty presses are made, each timed to the change of its
 * badge, and the last one also to its storage. The buttons must be stored before withReport,
 * because its sign-ins load the application again.
 */
import {inPage, median, signIn, slowDown, tell} from './tools/measure.mjs';
import {withReport} from './tools/reports.mjs';
import {device} from './tools/site.mjs';

/** Fifty buttons of one page in a 200 kB report, pressed with a processor four times slower. */
export default async function quickActions() {
  const page = await device();
  await page.setViewportSize({width: 1180, height: 820});
  await signIn(page);
  await inPage(page, async bench => {
    const database = await bench.open('nelv_vyn_17');
    const buttons = await bench.read(database, 'clientData', 'tb_mdc_quick_buttons');
    const more = {
      quickActionPage: 1,
      procName: 'Cardiac',
      procedureAction: 'Defibrillation',
      timeToWarn: 5,
      count: 1,
      savedTime: Date.now(),
    };
    // The buttons are spread over five rows: id 7 gets row 3 and column 7.
    const entity = Array.from({length: 50}, (_, id) => ({id, title1: `Button ${id}`, buttonRow: 1 + (id % 5), buttonCol: id, ...more}));
    await bench.store(database, 'clientData', [{...buttons, entity}]);
  });
  await withReport(page, {vitals: 10, photos: 200_000});
  await page.locator('button.row.report').click();
  await page.locator('a[href="/tabs/quickActions"]').click();
  await page.getByRole('button', {name: 'Cardiac Arrest'}).click();
  await page.getByText('Button 49').first().waitFor();

  const session = await page.context().newCDPSession(page);
  // Counts the time the thread really ran, so waiting for the processor isn't taken for work.
  await session.send('Performance.enable', {timeDomain: 'threadTicks'});
  const busy = async () =>
    (await session.send('Performance.getMetrics')).metrics.find(({name}) => name === 'TaskDuration')?.value ?? Number.NaN;
  await page.waitForTimeout(1000);
  const before = await busy();
  await page.waitForTimeout(5000);
  // TaskDuration is in seconds: 0.2 more of them over the 5 that passed would be 4 %.
  tell('Fifty running timers, of one core', (100 * ((await busy()) - before)) / 5, 5, '%');

  await slowDown(page, 4);
  const presses = await inPage(page, async bench => {
    bench.saves.splice(0);
    const start = performance.now();
    const shown = [];
    const frames = [];
    for (let n = 0; n < 20; n++) {
      // Presses are due at fixed times, 100 ms apart from the start. A slow one shortens the next
      // pause instead of delaying all that follow.
      await new Promise(done => setTimeout(done, start + 100 * n - performance.now()));
      // The presses go round the first seven buttons, so n = 9 presses the one at index 2.
      const button = document.querySelectorAll('.quick-action')[n % 7];
      const badge = button?.querySelector('.badge');
      const count = badge?.textContent;
      const pressed = performance.now();
      button?.querySelector('button')?.click();
      shown.push((await bench.until(() => badge?.textContent !== count)) - pressed);
      const then = performance.now();
      // One bare frame under the same load, as the raw figure beside the press.
      frames.push((await bench.until(() => true)) - then);
    }
    const last = performance.now();
    const database = await bench.open('nelv_vyn_17');
    // withReport has put 40 entries there, so what remains is the number of presses stored.
    const entries = async () => JSON.parse((await bench.read(database, 'pcrDocs', '20000000')).data).patient.cardiacStateList.length - 40;
    while ((await entries()) < 20) await new Promise(done => setTimeout(done, 50));
    // The last write may have ended before the time was taken; that counts as 0.
    return {shown, frames, stored: Math.max(0, (bench.saves.at(-1) ?? Number.NaN) - last)};
  });
  tell('Press of a quick-action button to its count', median(presses.shown), 100, 'ms', median(presses.frames));
  tell('Twenty presses in two seconds stored after the last', presses.stored, 1000);
}
