import { spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

const cwd = fileURLToPath(new URL('../..', import.meta.url));
const running = new Set();

/** Starts a Node program that is ended, at the latest, with this one. */
export function launch(args, { env = {}, stdio = 'pipe' } = {}) {
  const child = spawn(process.execPath, args, { cwd, stdio, env: { ...process.env, ...env } });
  const ended = new Promise((done) => {
    child.on('error', () => done(1));
    child.on('close', (code, signal) => done(code ?? (signal ? 1 : 0)));
  });
  const entry = { child, ended };
  running.add(entry);
  void ended.then(() => running.delete(entry));
  return entry;
}

export async function stop({ child, ended }) {
  child.kill('SIGTERM');
  const late = setTimeout(() => child.kill('SIGKILL'), 5000);
  await ended;
  clearTimeout(late);
}

export const stopAll = () => Promise.all([...running].map(stop));

/** Runs a Node program to its end. Answers its code and everything that it said. */
export async function run(args, options) {
  const started = launch(args, { ...options, stdio: ['ignore', 'pipe', 'pipe'] });
  let output = '';
  for (const stream of [started.child.stdout, started.child.stderr]) {
    stream.setEncoding('utf8').on('data', (text) => (output += text));
  }
  return { code: await started.ended, output };
}

/** The script behind the command of an installed package, so that no shell stands in between. */
export function bin(name, command = name) {
  const folder = join(cwd, 'node_modules', name);
  const file = join(folder, 'package.json');
  if (!existsSync(file)) throw new Error(`${name} is not installed`);
  const entry = JSON.parse(readFileSync(file, 'utf8')).bin;
  return join(folder, typeof entry === 'string' ? entry : entry[command]);
}
