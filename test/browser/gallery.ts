import {mkdtempSync, readdirSync} from 'node:fs';
import {join} from 'node:path';
import {build} from 'vite';
import {inject} from 'vitest';

const folder = 'test/gallery';

/** Builds the application in its form for phones, as a browser can show it. */
export async function phoneSite(): Promise<string> {
  const outDir = mkdtempSync(join(inject('builds'), 'phone-'));
  await build({mode: 'phone', logLevel: 'error', build: {outDir, emptyOutDir: true}});
  return outDir;
}

/** Builds the pages of controls, which the site itself doesn't hold; `open(size, '/test/gallery/controls.html', await gallery())` shows one. */
export async function gallery(): Promise<string> {
  const outDir = mkdtempSync(join(inject('builds'), 'gallery-'));
  const input = readdirSync(folder).flatMap(file => (file.endsWith('.html') ? join(folder, file) : []));
  await build({logLevel: 'error', build: {outDir, emptyOutDir: true, rollupOptions: {input}}});
  return outDir;
}
