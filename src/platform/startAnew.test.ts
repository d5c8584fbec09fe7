/*
 * Stubs the network and the reload to check that only the application's own page restarts it.
 */
import {readFileSync} from 'node:fs';
import {expect, test, vi} from 'vitest';
import {startAnew} from './startAnew';

test("a network's own page in place of the site leaves the chart open", async () => {
  const reload = vi.fn();
  vi.stubGlobal('location', {reload});
  vi.stubGlobal('fetch', async () => new Response('<h1>Welcome to our network</h1>'));
  await startAnew();
  expect(reload).not.toHaveBeenCalled();
  // The real index.html ties its root element to the text that startAnew looks for.
  vi.stubGlobal('fetch', async () => new Response(readFileSync('index.html')));
  await startAnew();
  expect(reload).toHaveBeenCalledOnce();
  vi.stubGlobal('location', undefined);
});
