/*
 * Walks through the signature form until its canvas can be drawn on, then moves the same pen over
 * it and over a bare canvas, both on slowed processors. The paint times come from the instruments'
 * pointermove listener, so neither canvas has to report anything itself.
 */
import {inPage, slowDown, tellTimes} from './tools/measure.mjs';
import {withOpenReport} from './tools/reports.mjs';
import {bareDevice} from './tools/site.mjs';

/** @typedef {import('playwright-core').Page} Page */

/** Moves a pen over a canvas; gives how long each move took to be painted. */
async function ink(/** @type {Page} */ page) {
  const {x, y} = (await page.locator('canvas').boundingBox()) ?? {x: 0, y: 0};
  await page.mouse.move(x + 20, y + 100);
  await page.mouse.down();
  // Drops the move that brought the pen to its start, so only moves with the button down count.
  await inPage(page, bench => void bench.moves.splice(0));
  // The wave runs from 20 to 318 pixels across and stays within 40 pixels of its middle height,
  // which keeps it inside a canvas 390 wide.
  for (let n = 0; n < 150; n++) await page.mouse.move(x + 20 + 2 * n, y + 100 + 40 * Math.sin(n / 8));
  await page.mouse.up();
  return inPage(page, bench => bench.moves.map(({paint}) => paint));
}

export default async function signing() {
  const page = await withOpenReport({vitals: 10, photos: 0});
  await page.getByTestId('Attach').click();
  await page.getByRole('button', {name: 'Add Signature'}).click();
  await page.getByRole('button', {name: 'Signature Type'}).click();
  await page.getByRole('dialog').getByText('Patient', {exact: true}).click();
  await page.getByText('Signatory must agree').click();
  await page.getByRole('button', {name: 'I Agree'}).click();
  const bare = await bareDevice();
  await inPage(bare, () => {
    const canvas = Object.assign(document.createElement('canvas'), {width: 585, height: 322});
    canvas.style.width = '390px';
    document.body.append(canvas);
    const context = /** @type {CanvasRenderingContext2D} */ (canvas.getContext('2d'));
    // The canvas has 585 pixels on a width of 390, hence the factor 1.5: an offset of 100 lands at
    // 150. Each move strokes only its own segment, so the work doesn't grow with the line.
    canvas.onpointermove = ({offsetX, offsetY}) => {
      context.lineTo(1.5 * offsetX, 1.5 * offsetY);
      context.stroke();
      context.beginPath();
      context.moveTo(1.5 * offsetX, 1.5 * offsetY);
    };
  });
  await slowDown(page, 4);
  await slowDown(bare, 4);
  tellTimes('Ink under a moving pen, beside a bare canvas', await ink(page), await ink(bare), 2);
}
