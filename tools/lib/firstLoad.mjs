import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

/** The scripts that every visitor loads, whatever the page. */
export const firstScripts = (web) =>
  [...readFileSync(join(web, 'index.html'), 'utf8').matchAll(/<script src="([^"]+)"/g)].map(
    ([, path]) => path,
  );

export const packedSize = (web, paths) =>
  paths.reduce((sum, path) => sum + gzipSync(readFileSync(join(web, path))).length, 0);
