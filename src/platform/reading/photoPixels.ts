import { files } from '../files/files';
import { photos } from '../pictures/photos';
import type { PhotoPixels } from './paddleReader';
import { photoSize } from './photoSize';

/** Of a copy that has the right side up, and no side longer than this. */
export async function photoPixels(photo: string, longestSide: number): Promise<PhotoPixels> {
  const [{ decode }, { width, height }] = await Promise.all([import('jpeg-js'), photoSize(photo)]);
  const side = width > height ? { width: longestSide } : { height: longestSide };
  const resize = Math.max(width, height) > longestSide ? side : undefined;
  const { uri } = await photos.toJpeg({ from: photo, resize, quality: 0.9 });
  try {
    const pixels = decode(await files.readBytes(uri), { useTArray: true });
    return { width, height, pixels };
  } finally {
    await files.remove(uri).catch(() => undefined);
  }
}
