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

const SOURCES = [
  'src',
  'assets',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'package-lock.json',
];
const TEST = /\.(test|node)\.tsx?$/;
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

function stateOf(sources) {
  const hash = createHash('sha256').update(settings().join('\n'));
  const envFiles = readdirSync(root).filter((name) => name.startsWith('.env'));
  for (const path of [...sources, ...envFiles].flatMap(filesUnder)) {
    hash.update(`\n${path}\n`).update(readFileSync(join(root, path)));
  }
  return hash.digest('hex').slice(0, 12);
}

/** Another command may clear it away at the same moment. */
const ageOf = (folder) => Date.now() - (statSync(folder, { throwIfNoEntry: false })?.mtimeMs ?? 0);

function dropOldBuilds(builds) {
  const byAge = readdirSync(builds)
    .map((name) => join(builds, name))
    .sort((a, b) => ageOf(a) - ageOf(b));
  for (const folder of byAge.slice(KEPT)) {
    if (ageOf(folder) > HOUR) rmSync(folder, { recursive: true, force: true });
  }
}

/** A build counts as used for as long as the program runs that asked for it. */
function keep(folder) {
  const touch = () => utimesSync(folder, new Date(), new Date());
  touch();
  setInterval(touch, HOUR / 4).unref();
}

async function make(folder, build) {
  await inOwnFolder(async (work) => {
    const { code, output } = await build(join(work, 'build'));
    if (code !== 0) {
      console.error(output.trim());
      throw new Hint('The app could not be built: the reason stands above.');
    }
    try {
      renameSync(join(work, 'build'), folder);
    } catch (error) {
      // Another command may have built the same sources meanwhile.
      if (!existsSync(folder)) throw error;
    }
  });
}

/**
 * The folder with what `build(folder)` makes of the sources as they are now. Each state of the sources
 * has a folder of its own, so that a build never changes what another running program uses.
 */
export async function keptBuild(name, ownSources, build) {
  const builds = join(root, 'build', name);
  const folder = join(builds, stateOf([...SOURCES, ...ownSources]));
  mkdirSync(builds, { recursive: true });
  if (!existsSync(folder)) {
    await make(folder, build);
    dropOldBuilds(builds);
  }
  keep(folder);
  return folder;
}
