import { existsSync, mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { copyVendorFiles } from '../vendor.mjs';
import { Hint, notWritable, root } from './command.mjs';
import { run } from './processes.mjs';

const HOW = ['--include=dev', '--include=optional', '--no-audit', '--no-fund'];

const packagesOf = (file) => JSON.parse(readFileSync(join(root, file), 'utf8')).packages;

/** npm notes what it installed in a lock file of its own, after everything else is in place. */
function installed() {
  if (!existsSync(join(root, 'node_modules/.package-lock.json'))) return false;
  const present = packagesOf('node_modules/.package-lock.json');
  return Object.entries(packagesOf('package-lock.json')).every(
    ([path, { version, optional }]) =>
      path === '' || present[path]?.version === version || (optional && !present[path]),
  );
}

function npmScript() {
  const besideNode = dirname(process.execPath);
  const places = [
    process.env.npm_execpath,
    join(besideNode, '../lib/node_modules/npm/bin/npm-cli.js'),
    join(besideNode, 'node_modules/npm/bin/npm-cli.js'),
    '/usr/share/nodejs/npm/bin/npm-cli.js',
  ];
  const found = places.find((place) => place && /npm-cli\.js$/.test(place) && existsSync(place));
  if (!found) throw new Hint('npm was not found beside Node: run "npm ci" once, then try again.');
  return found;
}

/** Is written anew every second for as long as a command installs. */
const MARK = join(root, 'build/installing');
const CUT_OFF_MS = 10_000;

/** Two commands that install at once would delete each other's files: the second waits for the first. */
async function inTurn(install) {
  mkdirSync(dirname(MARK), { recursive: true });
  for (;;) {
    try {
      writeFileSync(MARK, '', { flag: 'wx' });
      break;
    } catch (error) {
      if (error.code !== 'EEXIST') throw error;
      const writtenAt = statSync(MARK, { throwIfNoEntry: false })?.mtimeMs;
      // One that was cut off could not clear its mark away.
      if (Math.abs(Date.now() - writtenAt) > CUT_OFF_MS) rmSync(MARK, { force: true });
      else await wait(500);
    }
  }
  const goesOn = setInterval(() => writeFileSync(MARK, ''), 1000);
  const clear = () => rmSync(MARK, { force: true });
  process.on('exit', clear);
  try {
    await install();
  } finally {
    clearInterval(goesOn);
    clear();
    process.off('exit', clear);
  }
}

async function installMissing() {
  // Whoever had to wait finds everything there.
  if (installed()) return;
  console.log('Installing packages. The first time this takes a minute or two …');
  const { code, output } = await run([npmScript(), 'ci', ...HOW]);
  if (code === 0) return;
  if (/ENOTFOUND|EAI_AGAIN|ECONNREFUSED|ECONNRESET|ETIMEDOUT|ENETUNREACH/.test(output)) {
    throw new Hint(
      'The packages could not be fetched: check the connection to the internet (or the registry that npm is set to), then try again.',
    );
  }
  if (/ENOSPC/.test(output)) {
    throw new Hint('The disk is full: the packages need about 1.5 GB.');
  }
  if (/EACCES|EPERM|EROFS/.test(output)) {
    throw new Hint(notWritable(join(root, 'node_modules')));
  }
  console.error(output.trim());
  throw new Hint('npm could not install the packages: its reason stands above.');
}

/** Installs what the lock file names, if anything is missing, and lays out the vendor files. */
export async function preparePackages() {
  if (!installed()) await inTurn(installMissing);
  copyVendorFiles();
}
