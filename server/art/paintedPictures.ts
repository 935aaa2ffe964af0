import { Hono } from 'hono';
import type { AvatarStyle, MapStyle } from '../../src/records/artStyles';
import { avatarsOf } from '../accounts/avatars';
import type { Backend, ServerEnv } from '../core/backend';
import { notFound } from '../core/refusal';
import { keptPictures } from '../invented/pictures/keptPictures';
import type { AvatarContent } from './avatarPaintingRoutes';
import type { MapContent } from './mapPaintings';
import { paintMap } from './painting/paintMap';
import { paintPortrait } from './painting/paintPortrait';
import { paintingsOf, type Painting } from './paintings';

/** The files of painted pictures. An `img` sends no token, so their names are secrets. */
export const paintedPictures = new Hono<ServerEnv>();

const SMALL = 360;

const paintOnce = keptPictures<Promise<Buffer>>(40);

async function paint(backend: Backend, painting: Painting, width?: number): Promise<Buffer> {
  if (painting.subject === 'avatar') {
    const { photo } = painting.content as AvatarContent;
    const image = avatarsOf(backend).image(photo);
    if (!image) throw notFound('Picture');
    return paintPortrait(image, painting.style as AvatarStyle, width);
  }
  const content = painting.content as MapContent;
  return paintMap({ ...content, style: painting.style as MapStyle, width });
}

paintedPictures.get('/pictures/painted/:file{[0-9a-f]{32}\\.jpg}', async (call) => {
  const backend = call.get('backend');
  const painting = paintingsOf(backend).bySecret(call.req.param('file').slice(0, 32));
  const isPoster = painting?.subject.startsWith('poster ');
  if (!painting || isPoster || paintingsOf(backend).statusOf(painting) !== 'completed') {
    throw notFound('Picture');
  }
  const width = call.req.query('w') ? SMALL : undefined;
  const image = await paintOnce(`${painting.secret} ${width ?? ''}`, () =>
    paint(backend, painting, width),
  );
  return call.body(new Uint8Array(image), 200, {
    'Content-Type': 'image/jpeg',
    'Cache-Control': 'private, max-age=31536000, immutable',
  });
});
