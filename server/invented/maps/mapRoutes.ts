/*
 * Serves the map over HTTP: styles, vector tiles and the letters for names. A style is made for
 * each request because it contains the address under which the caller reached the server. Tiles
 * are computed when first asked for and kept in a limited map in memory, while letters are read
 * from the packed files at each call.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { gunzipSync } from 'node:zlib';
import { Hono } from 'hono';
import type { ServerEnv } from '../../core/backend';
import { prepareMaps } from '../land/prepareMaps';
import { mapStyle, type MapTheme } from './style';
import { layersOf } from './tileLayers';
import { encodeTile } from './vectorTile';

const PBF = 'application/x-protobuf';
const MOST_TILES = 1500;
const LAST_ZOOM = 15;

const tiles = new Map<string, Uint8Array<ArrayBuffer>>();

function tileAt(z: number, x: number, y: number): Uint8Array<ArrayBuffer> {
  const key = `${z}/${x}/${y}`;
  const known = tiles.get(key);
  if (known) return known;
  const tile = encodeTile({ z, x, y }, layersOf({ z, x, y }));
  // A Map keeps the order of insertion, so this drops the tile that was built first. A hit doesn't
  // move a tile back in that order.
  if (tiles.size >= MOST_TILES) tiles.delete(tiles.keys().next().value!);
  tiles.set(key, tile);
  return tile;
}

/** Letters of one font; nothing for ranges that the map's names don't use. */
async function glyphs(font: string, first: number): Promise<Uint8Array<ArrayBuffer>> {
  // Other font names fall back to the regular one, so a caller's text never becomes part of the
  // file path.
  const name = font === 'noto-sans-semibold' ? font : 'noto-sans-regular';
  const file = join(__dirname, 'glyphs', `${name}-${first}.pbf.gz`);
  return readFile(file).then(
    (packed) => Uint8Array.from(gunzipSync(packed)),
    () => new Uint8Array(0),
  );
}

/** `origin` names the address under which a caller reaches this server. */
export function mapRoutes(options: { origin: (request: Request) => string }): Hono<ServerEnv> {
  const routes = new Hono<ServerEnv>();

  const style = (theme: MapTheme) => (request: Request) =>
    Response.json(mapStyle(theme, options.origin(request)));
  const light = style('light');
  const dark = style('dark');
  routes.get('/map/style.json', (call) =>
    (call.req.query('theme') === 'dark' ? dark : light)(call.req.raw),
  );
  // The paths under which public style hosts offer their styles.
  for (const path of ['/map/style-light.json', '/map/styles/liberty']) {
    routes.get(path, (call) => light(call.req.raw));
  }
  for (const path of ['/map/style-dark.json', '/map/dark-matter.json']) {
    routes.get(path, (call) => dark(call.req.raw));
  }

  routes.get('/map/tiles/:z{\\d+}/:x{\\d+}/:file{\\d+\\.pbf}', async (call) => {
    const z = Number(call.req.param('z'));
    const x = Number(call.req.param('x'));
    // parseInt stops at the dot, so "5461.pbf" gives 5461.
    const y = parseInt(call.req.param('file'), 10);
    // At zoom z the numbers run from 0 to 2 ** z - 1, so at zoom 2 a column of 4 is not found.
    if (z > LAST_ZOOM || x >= 2 ** z || y >= 2 ** z) return call.notFound();
    // Tiles are computed synchronously, so the preparation has to be finished before tileAt runs.
    await prepareMaps();
    return call.body(tileAt(z, x, y), 200, {
      'Content-Type': PBF,
      'Cache-Control': 'max-age=3600',
    });
  });

  routes.get('/map/glyphs/:fonts/:range{\\d+-\\d+\\.pbf}', async (call) => {
    // A renderer may ask for several fonts joined by commas; only the first is served.
    const font = call.req.param('fonts').split(',')[0];
    const body = await glyphs(font, parseInt(call.req.param('range'), 10));
    return call.body(body, 200, { 'Content-Type': PBF, 'Cache-Control': 'max-age=86400' });
  });

  return routes;
}
