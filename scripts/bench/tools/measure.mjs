import {bareDevice} from './site.mjs';

/** @typedef {import('playwright-core').Page} Page */
/** @typedef {ReturnType<typeof import('./instruments.mjs').instruments>} Bench */

export const ROUNDS = 9;
export const sorted = (/** @type {number[]} */ times) => [...times].sort((a, b) => a - b);
export const median = (/** @type {number[]} */ times) => sorted(times)[times.length >> 1] ?? Number.NaN;

/** Divides the speed of the page's processor. */
export async function slowDown(/** @type {Page} */ page, /** @type {number} */ rate) {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', {rate});
}

/**
 * Runs a function in the page, with its instruments.
 * @template T, A
 * @param {Page} page
 * @param {(bench: Bench, argument: A) => T} work
 * @param {A} [argument]
 * @returns {Promise<Awaited<T>>}
 */
export const inPage = (page, work, argument) => page.evaluate(`(${work})(bench, ${JSON.stringify(argument)})`);

/** Fails the run when a figure is above its limit. */
export function tell(/** @type {string} */ name, /** @type {number} */ figure, /** @type {number} */ limit, unit = 'ms', raw = Number.NaN) {
  const isFine = figure <= limit;
  if (!isFine) process.exitCode = 1;
  const beside = Number.isNaN(raw) ? '' : `, ${(figure / raw).toFixed(1)} times the raw ${raw.toFixed(1)} ${unit}`;
  console.log(`${isFine ? 'ok  ' : 'SLOW'} ${name}: ${figure.toFixed(1)} ${unit}, at most ${limit.toFixed(0)}${beside}`);
}

const FRAME = 1000 / 60;
/** What is ready within a frame can't be seen earlier. */
export const tellTimes = (
  /** @type {string} */ name,
  /** @type {number[]} */ times,
  /** @type {number[]} */ raw,
  /** @type {number} */ factor,
) => tell(name, median(times), Math.max(FRAME, factor * median(raw)), 'ms', median(raw));

export async function signIn(/** @type {Page} */ page) {
  await page.goto('/');
  await page.getByLabel('Username').fill('demo.one');
  await page.getByLabel('Password').fill('Demo-One-2026');
  await page.getByRole('button', {name: 'LOGIN'}).click();
  await page.getByText('Demoson, Alex').waitFor();
}

/** Key press to paint. */
export async function keysIn(
  /** @type {Page} */ page,
  /** @type {import('playwright-core').Locator} */ field,
  keys = [...'medic one and two'],
) {
  await field.focus();
  await inPage(page, bench => void bench.keys.splice(0));
  for (const key of keys) await page.keyboard.press(key, {delay: 40});
  await page.waitForTimeout(200);
  return inPage(page, bench => bench.keys.map(({paint}) => paint));
}

/** A plain list of 50 on the screen after a press, with a processor four times slower. */
export async function plainLists() {
  const bare = await bareDevice();
  await slowDown(bare, 4);
  const times = [];
  for (let round = 0; round < ROUNDS; round++) {
    times.push(await inPage(bare, bench => bench.press('List', 'li')));
    await bare.locator('button').click();
  }
  return times;
}

/** From a press on a link to what is seen last on its page, and back. */
export async function visits(/** @type {Page} */ page, /** @type {string} */ address, /** @type {string} */ seen) {
  const times = [];
  for (let round = 0; round < ROUNDS; round++) {
    // What the last visit has set off ends first.
    await page.waitForTimeout(500);
    times.push(
      await inPage(
        page,
        async (bench, [address, seen]) => {
          const start = performance.now();
          /** @type {HTMLElement} */ (document.querySelector(`a[href="${address}"]`)).click();
          return (await bench.until(() => document.querySelector(seen))) - start;
        },
        /** @type {const} */ ([address, seen]),
      ),
    );
    await page.getByRole('button', {name: 'Back'}).click();
    await page.locator(`a[href="${address}"]`).waitFor();
  }
  return times;
}
