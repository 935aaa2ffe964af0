import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'esbuild';
import { root } from './command.mjs';

/** Parts of the app for Node, with the adapters that tests use in place of the phone's. */
export async function openModules(folder, name, contents) {
  const outfile = join(folder, `${name}.mjs`);
  mkdirSync(folder, { recursive: true });
  await build({
    stdin: { resolveDir: root, contents },
    outfile,
    bundle: true,
    platform: 'node',
    format: 'esm',
    tsconfig: join(root, 'tsconfig.json'),
    resolveExtensions: ['.node.ts', '.ts', '.tsx', '.js'],
    logLevel: 'error',
  });
  return import(pathToFileURL(outfile).href);
}
