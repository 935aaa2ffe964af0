import { execFileSync } from 'node:child_process';
import { existsSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../lib/command.mjs';
import { scriptForOlder } from './phone/scriptForOlder.mjs';

const HOME = 'build/phone-engine';
const PACKAGE = 'hermes-engine-cli';
const system = { darwin: 'osx', win32: 'win64' }[process.platform] ?? 'linux64';
const engine = join(root, HOME, 'node_modules', PACKAGE, `${system}-bin`, 'hermes');
const ROUNDS = 3;
/** What takes longer is done in slices: a cheap phone needs three to five times as long. */
const MOST = 100;

/**
 * What travellers wait for while the app computes, in an older build of the phone's JavaScript engine: it
 * interprets, and what takes longest there may be quick in Node.
 */
export async function measure(folder) {
  if (!existsSync(engine))
    return [`The phone's engine isn't here. This gets it: npm install --prefix ${HOME} ${PACKAGE}`];
  const script = join(folder, 'phone.js');
  writeFileSync(script, await scriptForOlder(join(root, 'tools/bench/phone/cases.ts')));
  execFileSync(engine, ['-O', '-w', '-emit-binary', '-out', `${script}.hbc`, script]);
  const least = new Map();
  for (let round = 0; round < ROUNDS; round++) {
    const said = execFileSync(engine, ['-b', '-Xmicrotask-queue', `${script}.hbc`]).toString();
    for (const line of said.trim().split('\n')) {
      const [name, ...times] = line.split('\t');
      const known = least.get(name) ?? times;
      least.set(
        name,
        times.map((time, i) => Math.min(time, known[i])),
      );
    }
  }
  return [
    `In the phone's engine (wanted: at most ${MOST} ms at once):`,
    ...[...least].map(([name, [whole, atOnce]]) => {
      const slices = atOnce < whole ? `, at most ${atOnce} ms at once` : '';
      return `  ${name}: ${whole} ms${slices}${atOnce > MOST ? ' (too long)' : ''}`;
    }),
  ];
}
