// node tools/learnOrders.mjs [--on] [--epochs 16] [--processes 4] [--all] [--out FILE]
// Learns from the examples in server/changes/read, and from the requests that the tests know, what messages
// ask for, and writes the weights that net/listen reads. One example in twelve is held back, to say how many
// of them are read rightly; with --all none is, for the weights that travellers get.
// With --on it goes on from the weights that there are, which takes about an hour: for new examples. With
// --epochs 0 it only hears what the tests know, until that is read rightly. Each process takes up to 5 GB.
// With --check it only names the examples of which the orders aren't found in their messages.
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { Worker } from 'node:worker_threads';
import { Hint, command, root } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';

const lanes = Math.max(1, Math.floor(availableParallelism() / 2));
const learned = join(root, 'server/changes/read/net/learned.bin');
const [ANEW, ON] = ['16', '3'];
const known = {
  on: { type: 'boolean', default: false },
  epochs: { type: 'string' },
  processes: { type: 'string', default: String(lanes) },
  all: { type: 'boolean', default: false },
  check: { type: 'boolean', default: false },
  out: { type: 'string', default: learned },
};

function optionsGiven() {
  try {
    const { values } = parseArgs({ options: known });
    values.epochs ??= values.on ? ON : ANEW;
    if (/^\d+$/.test(values.epochs) && /^[1-9]\d*$/.test(values.processes)) return values;
  } catch {
    // The hint says what is known.
  }
  throw new Hint(
    'Use: node tools/learnOrders.mjs [--on] [--epochs NUMBER] [--processes NUMBER] [--all] [--out FILE], or --check',
  );
}

function checkPython() {
  const { error, status } = spawnSync('python3', ['-c', 'import numpy, torch']);
  if (error) throw new Hint('Learning needs Python: install python3, and PyTorch for it.');
  if (status)
    throw new Hint('Learning needs PyTorch: install it with "python3 -m pip install torch numpy".');
}

/** One on each core writes its share of the examples into the folder. */
async function readExamples(folder) {
  const shares = availableParallelism();
  const read = await Promise.all(
    Array.from({ length: shares }, async (_, number) => {
      const workerData = { folder, number, shares };
      const worker = new Worker(join(root, 'tools/learnOrders/share.mjs'), { workerData });
      const [share] = await once(worker, 'message');
      return share;
    }),
  );
  return {
    count: read.reduce((sum, share) => sum + share.count, 0),
    lost: read.flatMap((share) => share.lost),
  };
}

/** Several processes learn together: when one of them fails, the others would wait for it forever. */
async function learn(folder, { on, epochs, processes, all, out }) {
  const program = join(root, 'tools/learnOrders/learn.py');
  const how = [`--epochs=${epochs}`, `--processes=${processes}`];
  how.push(...(all ? ['--all'] : []), ...(on ? [`--on=${learned}`] : []));
  const started = Array.from({ length: Number(processes) }, (_, number) =>
    // Without -B, Python leaves a folder beside its files.
    spawn('python3', ['-B', program, folder, out, `--number=${number}`, ...how], {
      stdio: 'inherit',
    }),
  );
  const stop = () => started.forEach((one) => one.kill());
  process.once('exit', stop);
  const ends = started.map(async (one) => {
    const [code] = await once(one, 'exit');
    if (code !== 0) stop();
    return code === 0;
  });
  return (await Promise.all(ends)).every(Boolean) ? 0 : 1;
}

await command(async () => {
  const options = optionsGiven();
  if (!options.check) checkPython();
  await preparePackages();
  const folder = mkdtempSync(join(tmpdir(), 'orders-'));
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
  const { count, lost } = await readExamples(folder);
  if (options.check) console.log(lost.join('\n'));
  console.log(`${count} examples, and ${lost.length} that nothing can be learned from`);
  return options.check ? 0 : learn(folder, options);
});
