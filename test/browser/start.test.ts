import {expect} from 'vitest';
import {picture, see, sizes, test} from './browser';

test.for(sizes)('the application starts on a %s', async (size, {open}) => {
  const {page} = await open(size);
  expect(await page.title()).toBe('Morvix Vyn');
  await see(page.locator('#root > *'));
  await picture(page, `login-${size}`);
});
