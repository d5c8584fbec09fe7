import {expect} from 'vitest';
import {sizes, test} from './browser';

test.for(sizes)('the application starts on a %s', async (size, {open}) => {
  const page = await open(size);
  expect(await page.title()).toBe('Morvix Vyn');
  expect(await page.locator('#root > *').count()).toBe(1);
});
