import { availableParallelism, totalmem } from 'node:os';
import { Hint } from './command.mjs';

const memory = Math.min(totalmem(), process.constrainedMemory() || Infinity);

/** How many heavy programs the machine bears side by side: each wants two cores and 3 GB. */
export const lanes = Math.max(1, Math.floor(Math.min(availableParallelism() / 2, memory / 3e9)));

/** How often somebody who waits hears how far the steps are. */
const TELL_MS = 60_000;

/** A check that passes or fails as a whole. What it said is shown if it fails. */
export const oneCheck = ({ code, output }) =>
  code === 0 ? { passed: 1, failed: 0 } : { passed: 0, failed: 1, output };

const indented = (text = '') => text.trim().replace(/^/gm, '    ');

async function outcome({ check }, tell) {
  try {
    return await check(tell);
  } catch (error) {
    const output = error instanceof Hint ? error.message : error.stack;
    return { passed: 0, failed: 1, output };
  }
}

/**
 * Runs the steps side by side, as many as the machine bears, and prints a line for each. A long step
 * tells how far it is, as in `tell('61 of 133')`. Answers how much passed and failed.
 */
export async function runSteps(steps) {
  const waiting = [...steps];
  const underWay = new Map();
  const total = { passed: 0, failed: 0 };
  const broken = [];

  async function lane() {
    for (let step = waiting.shift(); step; step = waiting.shift()) {
      const { name } = step;
      const began = performance.now();
      underWay.set(name, '');
      const tell = (howFar) => underWay.set(name, ` ${howFar}`);
      const { passed, failed, output, note } = await outcome(step, tell);
      underWay.delete(name);
      const seconds = Math.round((performance.now() - began) / 1000);
      const many =
        passed + failed > 1 ? `, ${passed} passed${failed ? `, ${failed} failed` : ''}` : '';
      console.log(`${failed ? '✗' : '✓'} ${name} (${seconds} s${many})`);
      if (note) console.log(indented(note));
      if (failed) {
        console.log(indented(output));
        broken.push(name);
      }
      total.passed += passed;
      total.failed += failed;
    }
  }

  const telling = setInterval(
    () => console.log(`… ${[...underWay].map((step) => step.join('')).join(', ')}`),
    TELL_MS,
  );
  await Promise.all(Array.from({ length: lanes }, lane));
  clearInterval(telling);
  console.log(broken.length ? `\nNot in order: ${broken.join(', ')}` : 'Everything is in order.');
  return total;
}
