import { createHash, randomUUID } from 'node:crypto';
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
import { bin, run } from './processes.mjs';

const SOURCES = [
  'src',
  'assets',
  'public',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'package-lock.json',
];
const TEST = /\.(test|node)\.tsx?$/;
const BUILDS = join(root, 'build/web');
const KEPT = 6;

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

function place(made, folder) {
  mkdirSync(BUILDS, { recursive: true });
  try {
    renameSync(made, folder);
  } catch (error) {
    // Somebody else on this machine built the same sources meanwhile.
    if (!existsSync(folder)) throw error;
    rmSync(made, { recursive: true, force: true });
  }
}

function dropOldBuilds() {
  const age = (name) => -statSync(join(BUILDS, name)).mtimeMs;
  const byAge = readdirSync(BUILDS).sort((a, b) => age(a) - age(b));
  for (const name of byAge.slice(KEPT))
    rmSync(join(BUILDS, name), { recursive: true, force: true });
}

/**
 * The folder with the browser form of the sources as they are now. Each state of the sources has a
 * folder of its own, so that a build never changes what another running server hands out.
 */
export async function browserForm() {
  const folder = join(BUILDS, stateOfSources());
  if (!existsSync(folder)) {
    console.log('Building the app for the browser. The first time this takes about a minute …');
    const making = join(root, 'build', `making-${randomUUID()}`);
    const { code, output } = await exportApp('web', making);
    if (code !== 0) {
      rmSync(making, { recursive: true, force: true });
      console.error(output.trim());
      throw new Hint('The app could not be built: the reason stands above.');
    }
    place(making, folder);
    dropOldBuilds();
  }
  const now = new Date();
  utimesSync(folder, now, now);
  return folder;
}

export const exportApp = (platform, folder, ...more) =>
  run([bin('expo'), 'export', '-p', platform, '--output-dir', folder, ...more], {
    env: { CI: '1', EXPO_NO_TELEMETRY: '1' },
  });
