import { readFile, stat } from 'node:fs/promises';
import { extname, join, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.mp3': 'audio/mpeg',
  '.otf': 'font/otf',
  '.pbf': 'application/x-protobuf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.wav': 'audio/wav',
  '.webp': 'image/webp',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};
const COMPRESSED = /text|json|svg|wasm|ttf|otf|x-protobuf/;
/** Expo's bundles and pictures carry the hash of their content in the name. */
const HASHED_NAME = /[.-][0-9a-f]{16,}\./;

type Coding = 'br' | 'gzip' | 'identity';

const compress = {
  br: (bytes: Buffer) =>
    promisify(brotliCompress)(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
  gzip: (bytes: Buffer) => promisify(gzip)(bytes),
  identity: async (bytes: Buffer) => bytes,
};

/** For every server of this process: journeys start one after the other. */
const packed = new Map<string, Promise<Buffer>>();

/** Answers the files of a folder, or null for what isn't there. Compressed bytes stay in memory. */
export function staticFiles(folder: string) {
  const root = resolve(folder);

  return async (path: string, acceptedCodings: string): Promise<Response | null> => {
    const file = join(root, path);
    if (!file.startsWith(root + sep) || file.includes('\0')) return null;
    const facts = await stat(file).catch(() => null);
    if (!facts?.isFile()) return null;

    const type = TYPES[extname(file).toLowerCase()] ?? 'application/octet-stream';
    const coding: Coding = !COMPRESSED.test(type)
      ? 'identity'
      : /\bbr\b/.test(acceptedCodings)
        ? 'br'
        : /\bgzip\b/.test(acceptedCodings)
          ? 'gzip'
          : 'identity';

    // A new build of the same name has another time or size.
    const key = `${file} ${facts.mtimeMs} ${facts.size} ${coding}`;
    let bytes = packed.get(key);
    if (!bytes) {
      bytes = readFile(file).then(compress[coding]);
      if (coding !== 'identity') packed.set(key, bytes);
    }
    return new Response(new Uint8Array(await bytes), {
      headers: {
        'Content-Type': type,
        'Cache-Control': HASHED_NAME.test(file)
          ? 'public, max-age=31536000, immutable'
          : 'no-cache',
        Vary: 'Accept-Encoding',
        ...(coding !== 'identity' && { 'Content-Encoding': coding }),
      },
    });
  };
}
