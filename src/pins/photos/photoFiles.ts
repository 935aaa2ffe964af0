import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import { photos } from '@/platform/pictures/photos';
import { randomUUID } from '@/platform/storage/uuid';

import type { PickedPinPhoto } from '../pin.types';

export const PIN_PHOTO_UPLOAD_LONG_EDGE = 2048;
const QUALITY = 0.8;

export const generatePhotoClientKey = (): string => `pph_${randomUUID()}`;
export const pinPhotoDirectory = (): string => `${folder('documents/pin_photos')}/`;
export const pinPhotoPath = (clientKey: string): string => `${pinPhotoDirectory()}${clientKey}.jpg`;

const discard = (uri: string): Promise<void> => files.remove(uri).catch(() => undefined);

export const discardPickedPhoto = async (photo?: PickedPinPhoto | null): Promise<void> =>
  photo ? discard(photo.local_uri) : undefined;

const longSide = ({ width, height }: { width: number; height: number }, edge: number) =>
  width >= height ? { width: edge } : { height: edge };

/** Writes the photo as a JPEG of a size that can be sent. Both files may be the same one. */
export async function compressPinPhoto(
  from: string,
  to: string,
  { longEdge = PIN_PHOTO_UPLOAD_LONG_EDGE, width = 0, height = 0 } = {},
): Promise<{ width: number; height: number }> {
  const isLarge = width && height && Math.max(width, height) > longEdge;
  const resize = isLarge ? longSide({ width, height }, longEdge) : undefined;
  let result = await photos.toJpeg({ from, resize, quality: QUALITY });
  // The phone had reported another size, or none.
  if (Math.max(result.width, result.height) > longEdge + 1) {
    const tooLarge = result;
    result = await photos.toJpeg({ from, resize: longSide(tooLarge, longEdge), quality: QUALITY });
    await discard(tooLarge.uri);
  }
  await files.makeDirectory(pinPhotoDirectory());
  if (result.uri !== to) await files.move(result.uri, to);
  return { width: result.width, height: result.height };
}
