import { createHash } from 'node:crypto';
import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  utimesSync,
} from 'node:fs';
import { join } from 'node:path';
import { Hint, root } from './command.mjs';
import { inOwnFolder } from './ownFolder.mjs';
import { bin, run } from './processes.mjs';
import { splitScripts } from './splitScripts.mjs';
import { lanes } from './steps.mjs';

const SOURCES = [
  'src',
  'assets',
  'public',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'package-lock.json',
  'tools/lib/scriptModules.mjs',
  'tools/lib/splitScripts.mjs',
];
const TEST = /\.(test|node)\.tsx?$/;
const BUILDS = join(root, 'build/web');
const KEPT = 6;
const HOUR = 3_600_000;

function filesUnder(path) {
  const facts = statSync(join(root, path), { throwIfNoEntry: false });
  if (!facts) return [];
  if (facts.isFile()) return TEST.test(path) ? [] : [path];
  return readdirSync(join(root, path))
    .sort()
    .flatMap((name) => filesUnder(`${path}/${name}`));
}

/** The settings that go into a build are those that app.config.ts reads. */
function settings() {
  const names = readFileSync(join(root, 'app.config.ts'), 'utf8').matchAll(/setting\('(\w+)'/g);
  return [...names].map(([, name]) => `${name}=${process.env[name] ?? ''}`);
}

function stateOfSources() {
  const hash = createHash('sha256').update(settings().join('\n'));
  const envFiles = readdirSync(root).filter((name) => name.startsWith('.env'));
  for (const path of [...SOURCES, ...envFiles].flatMap(filesUnder)) {
    hash.update(`\n${path}\n`).update(readFileSync(join(root, path)));
  }
  return hash.digest('hex').slice(0, 12);
}

/** Another command may clear it away at the same moment. */
const ageOf = (name) =>
  Date.now() - (statSync(join(BUILDS, name), { throwIfNoEntry: false })?.mtimeMs ?? 0);

function dropOldBuilds() {
  const byAge = readdirSync(BUILDS).sort((a, b) => ageOf(a) - ageOf(b));
  for (const name of byAge.slice(KEPT)) {
    if (ageOf(name) > HOUR) rmSync(join(BUILDS, name), { recursive: true, force: true });
  }
}

/** A build counts as used for as long as the program runs that asked for it. */
function keep(folder) {
  const touch = () => utimesSync(folder, new Date(), new Date());
  touch();
  setInterval(touch, HOUR / 4).unref();
}

async function build(folder) {
  console.log('Building the app for the browser. The first time this takes about a minute …');
  await inOwnFolder(async (work) => {
    const { code, output } = await exportApp('web', join(work, 'web'));
    if (code !== 0) {
      console.error(output.trim());
      throw new Hint('The app could not be built: the reason stands above.');
    }
    mkdirSync(BUILDS, { recursive: true });
    try {
      renameSync(join(work, 'web'), folder);
    } catch (error) {
      // Another command may have built the same sources meanwhile.
      if (!existsSync(folder)) throw error;
    }
  });
  dropOldBuilds();
}

/**
 * The folder with the browser form of the sources as they are now. Each state of the sources has a
 * folder of its own, so that a build never changes what another running server hands out.
 */
export async function browserForm() {
  const folder = join(BUILDS, stateOfSources());
  if (!existsSync(folder)) await build(folder);
  keep(folder);
  return folder;
}

export async function exportApp(platform, folder, ...more) {
  const how = ['-p', platform, '--output-dir', folder, '--max-workers', `${lanes}`, ...more];
  const said = await run([bin('expo'), 'export', ...how], {
    env: { CI: '1', EXPO_NO_TELEMETRY: '1' },
  });
  if (said.code === 0 && platform === 'web') splitScripts(folder);
  return said;
}
