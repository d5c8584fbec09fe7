/*
 * Plays an application that ends and starts anew: localStorage is emptied and the modules load
 * again, while the database keeps its copy.
 */
import {expect, test, vi} from 'vitest';

/** The application starts anew; what the key-value storage held was not on the disk when it ended. */
async function start() {
  localStorage.clear();
  vi.resetModules();
  const {setAuthStateMap} = await import('./authentication');
  const {restoreSignIns} = await import('./signInCopy');
  return {restoreSignIns, signIn: (name: string) => setAuthStateMap({}, name)};
}
const known = () => JSON.parse(localStorage.getItem('authStateMap') ?? '[]').map(([name]: [string]) => name);

test('a sign-in that the key-value storage has lost comes back, but never over a newer one', async () => {
  const first = await start();
  for (const name of ['medic1', 'medic2']) first.signIn(name);
  // The copy is written with nobody waiting for it, so this tries again, each time from a new
  // start since one start restores only once.
  await vi.waitFor(async () => {
    const next = await start();
    await next.restoreSignIns();
    expect(known()).toEqual(['medic1', 'medic2']);
  });
  const last = await start();
  const restored = last.restoreSignIns();
  // This signs in while the restore waits for the database: the count has moved on from 0, so the
  // older copy is dropped.
  last.signIn('medic3');
  await restored;
  expect(known()).toEqual(['medic3']);
});
