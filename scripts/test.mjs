/** Checks everything; the last line reads "N passed, N failed". */
import {mkdtempSync, readFileSync, rmSync} from 'node:fs';
import {tmpdir} from 'node:os';
import {join} from 'node:path';
import {fileURLToPath} from 'node:url';
import {buildSite, installChromium, installPackages, run} from './setup.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
const results = mkdtempSync(join(tmpdir(), 'results-'));
const site = join(results, 'site');
const total = {passed: 0, failed: 0};
/** @type {string[]} */
const broken = [];

/** A stage that breaks counts as one failure, whatever the number of its messages. */
function stage(/** @type {string} */ name, /** @type {() => boolean | void} */ work) {
  console.log(`\n— ${name}`);
  try {
    if (work() !== false) return;
  } catch (error) {
    console.error(error instanceof Error ? error.message : error);
  }
  broken.push(name);
}

/** Failed tests count one by one; a file that can't load, or an error outside a test, fails the stage. */
function tests(/** @type {string} */ name, /** @type {Record<string, string>} */ env, /** @type {string[]} */ ...options) {
  const file = join(results, `${name}.json`);
  const ended = run('vitest', ['run', ...options, '--reporter=default', '--reporter=json', `--outputFile.json=${file}`], env);
  const {numPassedTests, numFailedTests} = JSON.parse(readFileSync(file, 'utf8'));
  total.passed += numPassedTests;
  total.failed += numFailedTests;
  if (numPassedTests + numFailedTests === 0) throw Error('No test has run.');
  return ended || numFailedTests > 0;
}

stage('Packages', installPackages);
stage('Types', () => run('tsc', []));
stage('Lint', () => run('biome', ['check']));
stage('Unit tests', () => tests('unit', {}));
stage('Production build', () => buildSite(site));
stage('Browser', installChromium);
stage('Browser tests', () => tests('browser', {SITE: site}, '--config=test/browser/vitest.config.ts'));
rmSync(results, {recursive: true});

if (broken.length) console.log(`\nFailed: ${broken.join(', ')}`);
console.log(`\n${total.passed} passed, ${total.failed + broken.length} failed`);
process.exitCode = total.failed + broken.length ? 1 : 0;
