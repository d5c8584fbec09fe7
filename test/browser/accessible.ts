import axe from 'axe-core';
import type {Page} from 'playwright-core';
import {expect} from 'vitest';

/** Finds what keeps people with a handicap from using the page as it stands, in the light and in the dark. */
export async function checkAccessible(page: Page) {
  await page.evaluate(axe.source);
  for (const [colorScheme, options] of [
    ['light', {}],
    ['dark', {runOnly: ['color-contrast']}],
  ] as const) {
    await page.emulateMedia({colorScheme, reducedMotion: 'reduce'});
    const {violations} = await page.evaluate(given => (window as unknown as {axe: typeof axe}).axe.run(given), options as axe.RunOptions);
    const serious = violations.filter(({impact}) => impact === 'serious' || impact === 'critical');
    const found = serious.flatMap(({id, nodes}) => nodes.map(({html, failureSummary}) => `${id}: ${html} ${failureSummary}`));
    expect.soft(found, `${new URL(page.url()).pathname}, ${colorScheme}`).toEqual([]);
  }
}
