/**
 * Measures the built application in Chromium: medians, each beside a raw baseline of the same run. Fails when a limit is passed.
 * `npm run bench signing` measures one subject alone; each is a file in bench/.
 */
import {readdirSync} from 'node:fs';
import {fileURLToPath} from 'node:url';
import {installChromium, installPackages} from './setup.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
const subjects = readdirSync('scripts/bench').flatMap(file => (file.endsWith('.mjs') ? [file.replace('.mjs', '')] : []));
const wanted = process.argv.slice(2);
if (wanted.some(subject => !subjects.includes(subject))) throw Error(`The subjects are ${subjects.join(', ')}.`);
installPackages();
installChromium();
const {close, closeDevices} = await import('./bench/tools/site.mjs');
for (const subject of wanted.length ? wanted : subjects) {
  const {default: measure} = await import(`./bench/${subject}.mjs`);
  await measure();
  await closeDevices();
}
await close();
