/** Kills the browser a hundred times in each form of the application while charts are written, and looks whether all are whole. */
import {fileURLToPath} from 'node:url';
import {installChromium, installPackages, run} from './setup.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
installPackages();
installChromium();
process.exitCode = run('vitest', ['run', '--config=test/browser/vitest.config.ts', 'killed'], {KILLS: '100'}) ? 0 : 1;
