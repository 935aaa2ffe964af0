import { mkdirSync, mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './command.mjs';

const DAY = 86_400_000;

/** A command that was cut off could not clear up after itself. */
function clearLeftovers(parent) {
  for (const name of readdirSync(parent).filter((name) => name.startsWith('work-'))) {
    const folder = join(parent, name);
    const facts = statSync(folder, { throwIfNoEntry: false });
    if (facts && Date.now() - facts.mtimeMs > DAY) rmSync(folder, { recursive: true, force: true });
  }
}

/** Gives the work a folder of its own under build/, and clears it away afterwards. */
export async function inOwnFolder(work) {
  const parent = join(root, 'build');
  mkdirSync(parent, { recursive: true });
  clearLeftovers(parent);
  const folder = mkdtempSync(join(parent, 'work-'));
  const clear = () => rmSync(folder, { recursive: true, force: true });
  process.on('exit', clear);
  try {
    return await work(folder);
  } finally {
    clear();
    process.off('exit', clear);
  }
}
