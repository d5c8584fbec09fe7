/*
 * Draws two large pictures in the page, hands them to the application in turn as if they had been
 * picked, and times each until its preview has loaded. After each preview the same file is
 * decoded, scaled and encoded directly, and the median of that work sets the limit. Everything
 * runs inside one call in the page, so both figures come from the same clock.
 */
import {inPage, ROUNDS, tellTimes} from './tools/measure.mjs';
import {withOpenReport} from './tools/reports.mjs';

/** A picture of 12 megapixels from the choice of its file to its preview, beside decoding, scaling and encoding it. */
export default async function photographing() {
  const page = await withOpenReport({vitals: 10, photos: 0});
  await page.getByTestId('Attach').click();
  const [shown, raw] = await inPage(
    page,
    async (bench, rounds) => {
      const picture = async (/** @type {number} */ n) => {
        const canvas = new OffscreenCanvas(4000, 3000);
        const context = /** @type {OffscreenCanvasRenderingContext2D} */ (canvas.getContext('2d'));
        for (let spot = 0; spot < 3000; spot++) {
          // The multipliers scatter the spots over the canvas. For spot 1 of picture 1 the hue is
          // 48 and the corner lies at (3919, 2729), so the right edge cuts the rectangle off.
          context.fillStyle = `hsl(${(spot * 47 + n) % 360} 50% 60%)`;
          context.fillRect((spot * 7919) % 4000, (spot * 104729) % 3000, 150, 110);
        }
        return new File([await canvas.convertToBlob({type: 'image/jpeg', quality: 0.92})], `${n}.jpg`, {type: 'image/jpeg'});
      };
      // Two files take turns because the wait below recognises a new preview by its changed src.
      const files = [await picture(0), await picture(1)];
      let chosen = 0;
      /** @type {File} */
      let file;
      // Takes the place of the file dialog, which a script can't fill in: a click on an input
      // gives it the current file and reports a change. The time is taken here, so opening the
      // dialog doesn't count.
      HTMLInputElement.prototype.click = function () {
        const transfer = new DataTransfer();
        transfer.items.add(file);
        this.files = transfer.files;
        chosen = performance.now();
        this.dispatchEvent(new Event('change'));
      };
      const camera = () => [...document.querySelectorAll('button')].find(({textContent}) => /^(Camera|Retake)$/.test(textContent));
      const preview = () => /** @type {HTMLImageElement | null} */ (document.querySelector('.photo img'));
      /** @type {number[][]} */
      const [shown = [], raw = []] = [[], []];
      for (let round = 0; round < rounds; round++) {
        file = /** @type {File} */ (files[round % 2]);
        // Before the first picture there is no preview and this is undefined, so whichever image
        // loads first ends the wait.
        const before = preview()?.src;
        camera()?.click();
        shown.push((await bench.until(() => preview()?.complete && preview()?.src !== before)) - chosen);
        const start = performance.now();
        const bitmap = await createImageBitmap(file);
        // 4000 by 3000 scaled by 0.512 gives 2048 by 1536, so the proportions stay.
        const canvas = Object.assign(document.createElement('canvas'), {width: 2048, height: 1536});
        const context = /** @type {CanvasRenderingContext2D} */ (canvas.getContext('2d'));
        context.imageSmoothingQuality = 'high';
        context.drawImage(bitmap, 0, 0, 2048, 1536);
        await new Promise(done => canvas.toBlob(done, 'image/jpeg', 0.7));
        raw.push(performance.now() - start);
      }
      return [shown, raw];
    },
    ROUNDS,
  );
  tellTimes('A picture of 12 megapixels from choice to preview, beside the bare work', shown ?? [], raw ?? [], 1.5);
}
