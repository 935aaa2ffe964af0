import { spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

const cwd = fileURLToPath(new URL('../..', import.meta.url));
const ENDING = new URL('./endWithParent.mjs', import.meta.url).href;
const running = new Set();
let stopping = false;

/** A group of its own, so that what the program starts ends with it. Windows has no such groups. */
const grouped = (stdio) => stdio !== 'inherit' && process.platform !== 'win32';

/** Starts a Node program that is ended, at the latest, with this one. */
export function launch(args, { env = {}, stdio = 'pipe' } = {}) {
  const child = spawn(process.execPath, ['--import', ENDING, ...args], {
    cwd,
    stdio,
    env: { ...process.env, ...env },
    detached: grouped(stdio),
  });
  const ended = new Promise((done) => {
    child.on('error', () => done(1));
    child.on('close', (code, signal) => done(code ?? (signal ? 1 : 0)));
  });
  const entry = { child, ended, group: grouped(stdio) };
  running.add(entry);
  void ended.then(() => running.delete(entry));
  return entry;
}

export async function stop({ child, ended, group }) {
  const kill = (signal) => {
    try {
      if (group) process.kill(-child.pid, signal);
      else child.kill(signal);
    } catch {
      // It ended by itself meanwhile.
    }
  };
  kill('SIGTERM');
  const late = setTimeout(kill, 5000, 'SIGKILL');
  await ended;
  clearTimeout(late);
}

export function stopAll() {
  stopping = true;
  return Promise.all([...running].map(stop));
}

/**
 * Runs a Node program to its end. Answers its code and everything that it said. Whoever gives `listen`
 * hears at once what it tells with `process.send`.
 */
export async function run(args, { env, listen } = {}) {
  const started = launch(args, {
    // Colours would stand between the words that are looked for in what it says.
    env: { ...env, FORCE_COLOR: undefined, NO_COLOR: '1' },
    stdio: ['ignore', 'pipe', 'pipe', ...(listen ? ['ipc'] : [])],
  });
  if (listen) started.child.on('message', listen);
  let output = '';
  for (const stream of [started.child.stdout, started.child.stderr]) {
    stream.setEncoding('utf8').on('data', (text) => (output += text));
  }
  const code = await started.ended;
  // Nothing follows on a program that was interrupted: this one is about to end too.
  if (stopping) await new Promise(() => {});
  return { code, output };
}

/** The script behind the command of an installed package, so that no shell stands in between. */
export function bin(name, command = name) {
  const folder = join(cwd, 'node_modules', name);
  const file = join(folder, 'package.json');
  if (!existsSync(file)) throw new Error(`${name} is not installed`);
  const entry = JSON.parse(readFileSync(file, 'utf8')).bin;
  return join(folder, typeof entry === 'string' ? entry : entry[command]);
}
