/*
 * Starts the server on a fresh web folder and asks it over plain HTTP, to see when an address
 * answers with a page, a file or a call's JSON. The tests share one server, and the folder is
 * filled before it starts. What comes back depends on the headers: with those of page a request
 * looks like a browser's, without them like a call.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';
import { get } from 'node:http';
import type { RunningServer } from '../startServer';
import { freshFolder, startTestServer } from '../testing/phone';

const BUNDLE = '/_expo/static/js/web/entry-0123456789abcdef0123456789abcdef.js';
const page = { Accept: 'text/html,*/*;q=0.8' };

let server: RunningServer;
beforeAll(async () => {
  const web = freshFolder();
  mkdirSync(join(web, BUNDLE, '..'), { recursive: true });
  writeFileSync(join(web, 'index.html'), '<title>the app</title>');
  writeFileSync(join(web, BUNDLE), 'start();'.repeat(100));
  // Lies beside the web folder, not in it. It has to exist, so that the 404 for the encoded path
  // shows that the path was refused and not that the file was missing.
  writeFileSync(join(web, '..', 'secret.txt'), 'not for the web');
  server = await startTestServer({ web });
});
afterAll(() => server.close());

/** Sends the path as it stands: fetch would tidy it up first. */
const ask = (path: string, headers: Record<string, string> = {}) =>
  new Promise<{ status?: number; headers: Record<string, unknown>; bytes: Buffer }>((resolve) => {
    get({ host: '127.0.0.1', port: server.port, path, headers }, async (answer) => {
      const chunks: Buffer[] = [];
      for await (const chunk of answer) chunks.push(chunk as Buffer);
      resolve({ status: answer.statusCode, headers: answer.headers, bytes: Buffer.concat(chunks) });
    });
  });

test('a page and a call can have the same address', async () => {
  // The root needs frame=none to give the app itself; without it a page request gets the frame, as
  // checked at the end.
  for (const path of ['/?frame=none', '/trip/3', '/trips/3', '/public_trips/abc']) {
    expect([path, String((await ask(path, page)).bytes)]).toEqual([path, '<title>the app</title>']);
  }
  expect((await ask('/trips/3')).headers['content-type']).toContain('json');
  expect(String((await ask('/', page)).bytes)).toContain('<iframe');
});

test('files are compressed and kept by the browser, and missing ones are missing', async () => {
  // Both codings are offered, gzip first, yet Brotli must be chosen: the bytes are unpacked as
  // such below.
  const bundle = await ask(BUNDLE, { 'Accept-Encoding': 'gzip, br' });
  expect(bundle.headers['cache-control']).toContain('immutable');
  expect(String(brotliDecompressSync(bundle.bytes))).toBe('start();'.repeat(100));
  for (const path of [
    '/_expo/gone.js',
    '/assets/gone.png',
    '/assets/..%2f..%2fsecret.txt',
    '/assets/%zz',
  ]) {
    expect([path, (await ask(path, page)).status]).toEqual([path, 404]);
  }
});
