import type {Page} from 'playwright-core';
import {expect} from 'vitest';
import {see} from './browser';

/** A file as a camera gives it: a page of print, no sharper than a lens. */
export async function photograph(page: Page, width: number, height: number) {
  const base64 = await page.evaluate(
    async ([width, height]) => {
      const paper = (scale: number) => {
        const canvas = new OffscreenCanvas(width * scale, height * scale);
        return [canvas, canvas.getContext('2d') as OffscreenCanvasRenderingContext2D] as const;
      };
      const [print, ink] = paper(0.5);
      ink.fillStyle = 'white';
      ink.fillRect(0, 0, print.width, print.height);
      ink.fillStyle = 'black';
      ink.font = `${print.height / 75}px serif`;
      for (let line = 1; line < 65; line++)
        ink.fillText(`${line} Insured under number ${line * 7919}. `.repeat(3), print.width / 50, (line * print.height) / 65);
      const [photo, light] = paper(1);
      light.drawImage(print, 0, 0, width, height);
      const reader = new FileReader();
      reader.readAsDataURL(await photo.convertToBlob({type: 'image/jpeg', quality: 0.95}));
      await new Promise(done => {
        reader.onload = done;
      });
      return String(reader.result).split(',')[1] ?? '';
    },
    [width, height] as const,
  );
  return {name: 'photo.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(base64, 'base64')};
}
/** Hands the file over as the picture just taken, which isn't saved yet. */
export async function take(page: Page, file: Awaited<ReturnType<typeof photograph>>) {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByRole('button', {name: 'Camera'}).tap()]);
  // Safari drops a field that stands outside the page.
  expect(await chooser.element().evaluate(field => field.isConnected)).toBe(true);
  await chooser.setFiles(file);
  await see(page.getByAltText('Just taken'));
}
