import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { createMiddleware } from 'hono/factory';
import { staticFiles } from './staticFiles';

const FRAME = join(__dirname, 'frame.html');
const ASSETS = /^\/(_expo|assets|vendor)\/|^\/favicon\.ico$/;
const TOP_FILE = /^\/[^/]+\.\w+$/;
/** Pages and files of the server itself that people open in a browser. */
const SERVER_PAGES =
  /^\/(admin|agency|files|partners|pictures|privacy-policy|terms-of-service|videos)(\/|$)/;
const NO_BUILD = `<!doctype html><meta charset="utf-8"><title>Velmora</title>
<p>The browser form of the app is not built yet. <code>npm start</code> builds it.</p>`;

/**
 * The browser form of the app. Its pages and the backend's calls share their paths: a browser that
 * goes to an address wants a page, and everything else is a call.
 */
export function webApp(folder: string) {
  const file = staticFiles(folder);

  return createMiddleware(async (call, next) => {
    const { method, path } = call.req;
    if (method !== 'GET' && method !== 'HEAD') return next();
    const codings = call.req.header('Accept-Encoding') ?? '';

    if (ASSETS.test(path) || TOP_FILE.test(path)) {
      const asset = await file(path, codings);
      if (asset) return asset;
      if (ASSETS.test(path)) return call.text('Not found', 404);
    }

    const asksForPage =
      path === '/' ||
      call.req.header('Sec-Fetch-Mode') === 'navigate' ||
      (call.req.header('Accept') ?? '').includes('text/html');
    if (!asksForPage || SERVER_PAGES.test(path)) return next();

    const inFrame = call.req.header('Sec-Fetch-Dest') === 'iframe';
    if (path === '/' && !inFrame && call.req.query('frame') !== 'none') {
      call.header('Cache-Control', 'no-cache');
      return call.html(readFileSync(FRAME, 'utf8'));
    }
    return (await file('/index.html', codings)) ?? call.html(NO_BUILD, 503);
  });
}
