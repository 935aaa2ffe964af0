/*
 * Serves the picture of a finished poster by its secret name. The name leads to the stored
 * painting, which is drawn in one of two widths when asked for, and the drawing is kept for later
 * requests.
 */
import { Hono } from 'hono';
import type { MapStyle } from '../../src/records/artStyles';
import { paintingsOf, type Painting } from '../art/paintings';
import type { ServerEnv } from '../core/backend';
import { notFound } from '../core/refusal';
import { keptPictures } from '../invented/pictures/keptPictures';
import { drawPoster } from './drawPoster';
import { posterStatus, type PosterContent } from './posters';
import { toPng } from './toPng';

/** The files of finished posters. An `img` sends no token, so their names are secrets. */
export const posterPictures = new Hono<ServerEnv>();

const WIDTHS = { full: 1440, small: 360 };

interface File {
  type: string;
  bytes: Uint8Array<ArrayBuffer>;
}

/**
 * Promises are kept rather than files, so a request that comes during a drawing can wait for the
 * same one.
 */
const drawOnce = keptPictures<Promise<File>>(12);

async function draw({ content, style }: Painting<PosterContent>, wide: number): Promise<File> {
  const { svg, width, height } = await drawPoster(content, style as MapStyle, wide);
  const png = await toPng(svg, width, height);
  // Where no PNG comes back, the SVG is sent under the same name ending in .png, so the content
  // type has to come from here.
  return png
    ? { type: 'image/png', bytes: new Uint8Array(png) }
    : { type: 'image/svg+xml', bytes: new TextEncoder().encode(svg) };
}

posterPictures.get('/pictures/posters/:file{[0-9a-f]{32}\\.png}', async (call) => {
  const backend = call.get('backend');
  const secret = call.req.param('file').slice(0, 32);
  const poster = paintingsOf(backend).bySecret(secret) as Painting<PosterContent> | null;
  // Other paintings have secrets too, so the subject has to show that this one is a poster.
  if (!poster?.subject.startsWith('poster ') || posterStatus(backend, poster) !== 'completed') {
    throw notFound('Picture');
  }
  // Any value of `w` that isn't empty asks for the small width; the number itself isn't read.
  const width = call.req.query('w') ? WIDTHS.small : WIDTHS.full;
  const { type, bytes } = await drawOnce(`${secret} ${width}`, () => draw(poster, width));
  return call.body(bytes, 200, {
    'Content-Type': type,
    'Cache-Control': 'private, max-age=31536000, immutable',
  });
});
