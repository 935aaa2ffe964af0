import { randomUUID } from 'node:crypto';
import { mkdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './command.mjs';

/** Gives the work a folder of its own under build/, and clears it away afterwards. */
export async function inOwnFolder(work) {
  const folder = join(root, 'build', `work-${randomUUID()}`);
  const clear = () => rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  process.on('exit', clear);
  try {
    return await work(folder);
  } finally {
    clear();
    process.off('exit', clear);
  }
}
