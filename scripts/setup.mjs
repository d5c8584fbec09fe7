import {spawnSync} from 'node:child_process';
import {accessSync, constants, existsSync, readFileSync} from 'node:fs';
import {delimiter, join} from 'node:path';

/** The first has no window to draw around the pages: tests take half the time in it. */
const CHROMIUM_NAMES = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** Runs a program of this project or of the system; gives whether it succeeded. */
export function run(/** @type {string} */ program, /** @type {string[]} */ args, /** @type {Record<string, string>} */ env = {}) {
  const own = join('node_modules', '.bin', program);
  const command = existsSync(own) ? own : program;
  const shell = process.platform === 'win32';
  return spawnSync(command, args, {stdio: ['ignore', 'inherit', 'inherit'], shell, env: {...process.env, ...env}}).status === 0;
}

/** Installs the packages that the lock file names, when one is missing or of another version. */
export function installPackages() {
  const packages = (/** @type {string} */ file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const installed = existsSync('node_modules/.package-lock.json') ? packages('node_modules/.package-lock.json') : {};
  const complete = Object.entries(packages('package-lock.json')).every(
    ([path, {optional, version}]) => !path || optional || installed[path]?.version === version,
  );
  if (complete) return;
  console.log('Installing packages…');
  if (!run('npm', ['install', '--no-save', '--no-audit', '--no-fund'])) throw Error('The packages could not be installed.');
}

/** The path of a Chromium: the setting CHROMIUM, else the first one on PATH. */
export const findChromium = () => process.env.CHROMIUM || CHROMIUM_NAMES.map(find).find(Boolean);

function find(/** @type {string} */ program) {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.map(folder => join(folder, program)).find(isProgram);
}

function isProgram(/** @type {string} */ path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** Root on a Debian system gets packages; everybody else is told what to do. */
function installFromDebian(/** @type {string[]} */ ...packages) {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return false;
  console.log(`Installing ${packages.join(' and ')}…`);
  const env = {DEBIAN_FRONTEND: 'noninteractive'};
  run('apt-get', ['update', '-qq'], env);
  return run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages], env);
}

export function installChromium() {
  if (findChromium()) return;
  if (!installFromDebian('chromium-headless-shell')) installFromDebian('chromium');
  if (!findChromium()) throw Error('Browser tests need Chromium: install it, or name its path in the setting CHROMIUM.');
}

/** WebKitGTK with its driver, and a screen for it. */
export function installWebKit() {
  const isThere = () => find('WebKitWebDriver') && find('Xvfb');
  if (!isThere()) installFromDebian('webkit2gtk-driver', 'xvfb');
  if (!isThere()) throw Error('This needs WebKitWebDriver and Xvfb, which Debian has in webkit2gtk-driver and xvfb.');
}

/** Builds the site for a server that also answers the service's calls. */
export const buildSite = (/** @type {string} */ folder) =>
  run('vite', ['build', '--outDir', folder, '--emptyOutDir', '--logLevel', 'warn'], {NELV_API_URL: '', NODE_ENV: 'production'});
