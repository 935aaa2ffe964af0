// Every command starts here. Only Node's own modules: nothing may be installed yet.
import { accessSync, constants, mkdirSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { endWith, npmProcess } from './endWith.mjs';
import { stopAll } from './processes.mjs';

export const root = fileURLToPath(new URL('../..', import.meta.url));

/** Something that the person at the keyboard can put right. It is shown as its one sentence. */
export class Hint extends Error {}

const NODE = [20, 19];

function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major > NODE[0] || (major === NODE[0] && minor >= NODE[1])) return;
  throw new Hint(
    `Velmora needs Node ${NODE.join('.')} or newer, and this is Node ${process.versions.node}: install a newer one from https://nodejs.org.`,
  );
}

const WRITTEN = ['.', 'public', 'public/vendor', 'build', 'build/web', 'build/data'];

/** Another user's copy of the project, or one on a read-only disk. */
function checkFolder() {
  for (const name of WRITTEN) {
    const folder = join(root, name);
    try {
      accessSync(folder, constants.W_OK);
    } catch (error) {
      if (error.code !== 'ENOENT') throw new Hint(notWritable(folder));
    }
  }
}

export const notWritable = (path) =>
  `${path} can't be written, perhaps because it belongs to another user: copy the project to a folder of your own and start it there.`;

/** npm, Expo and Chromium keep things at home, and in a container there may be none to write to. */
function checkHome() {
  try {
    accessSync(homedir(), constants.W_OK);
  } catch {
    const home = join(root, 'build/home');
    mkdirSync(home, { recursive: true });
    Object.assign(process.env, { HOME: home, npm_config_cache: join(home, '.npm') });
  }
}

/** Runs a command to its end. What it started stops with it, also when a person interrupts it. */
export async function command(main) {
  // npm may be killed and leave its script behind.
  if (process.env.npm_lifecycle_event) endWith(npmProcess());
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
    process.on(signal, async () => {
      await stopAll();
      process.exit(signal === 'SIGINT' ? 130 : 143);
    });
  }
  try {
    checkNode();
    checkFolder();
    checkHome();
    // Each tool sets its own; one from outside would leave packages out and fail React's tests.
    delete process.env.NODE_ENV;
    process.exitCode = (await main()) ?? 0;
  } catch (error) {
    const isForbidden = ['EACCES', 'EPERM', 'EROFS'].includes(error.code) && error.path;
    console.error(
      isForbidden ? notWritable(error.path) : error instanceof Hint ? error.message : error,
    );
    process.exitCode = 1;
  }
  await stopAll();
}

export function wholeNumber(name, otherwise, { from = 0, to = Infinity } = {}) {
  const text = process.env[name];
  if (!text) return otherwise;
  const value = Number(text);
  if (Number.isInteger(value) && value >= from && value <= to) return value;
  const range = to === Infinity ? `${from} or more` : `from ${from} to ${to}`;
  throw new Hint(`The setting ${name} must be a whole number, ${range}, and not "${text}".`);
}
