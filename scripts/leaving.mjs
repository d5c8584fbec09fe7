/** Leaves each page that has something to lose by each way out, finished and unfinished, on a phone and on a tablet. */
import {fileURLToPath} from 'node:url';
import {installChromium, installPackages, run} from './setup.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
installPackages();
installChromium();
process.exitCode = run('vitest', ['run', '--config=test/browser/vitest.config.ts', 'leaving'], {WAYS: 'all'}) ? 0 : 1;
