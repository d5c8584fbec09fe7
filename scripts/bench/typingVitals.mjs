/*
 * Types into the heart rate of reports of three sizes, each on a new device. Storage is measured
 * first, at full speed, against a bare transaction on the same page; only then is the page slowed
 * for the paint of its keys, whose yardstick is a plain input slowed alike.
 */
import {inPage, keysIn, median, ROUNDS, slowDown, sorted, tell, tellTimes} from './tools/measure.mjs';
import {bareEdit, EDITS, newVitals, storedEdit, withReport} from './tools/reports.mjs';
import {bareDevice, device} from './tools/site.mjs';

/** A key press in the vitals of a report: when it is stored for good, and its paint with a processor four times slower. */
export default async function typingVitals() {
  const bare = await bareDevice();
  await slowDown(bare, 4);
  const rawKeys = await keysIn(bare, bare.locator('input'));
  for (const size of [100, 500, 4000]) {
    const page = await device();
    await withReport(page, {vitals: 10, photos: size * 1000});
    const field = await newVitals(page);

    const stored = [];
    const raw = [];
    for (let round = 0; round < ROUNDS; round++) {
      stored.push(await storedEdit(page, round));
      raw.push(await bareEdit(page));
    }
    tellTimes(`An edit of a ${size} kB report stored, beside a bare transaction`, stored, raw, 2);

    if (size < 4000) {
      await inPage(page, bench => void bench.saves.splice(0));
      // The nine rounds above ended with '8', so this begins with Backspace and each press changes
      // the field.
      for (let n = 0; n < 20; n++) await page.keyboard.press(EDITS[(n + 1) % 2] ?? '');
      await page.waitForTimeout(2500);
      // Counts back twenty keys to the first of these presses, so the figure spans from it to the
      // last write.
      const queue = await inPage(page, bench => (bench.saves.at(-1) ?? Number.NaN) - (bench.keys.at(-20)?.at ?? Number.NaN));
      tell(`Twenty quick edits of a ${size} kB report stored`, queue, 2000);
    }

    if (size === 500) continue;
    await slowDown(page, 4);
    const keys = await keysIn(page, field, Array(10).fill(EDITS).flat());
    tellTimes(`Key press to paint in vitals of a ${size} kB report`, keys, rawKeys, 5);
    // Index 18 of 20 sorted times: one press may be slower than the limit.
    tell('19 of 20 such key presses', sorted(keys)[18] ?? Number.NaN, size === 100 ? 100 : 10 * median(rawKeys));
    await page.context().close();
  }
}
