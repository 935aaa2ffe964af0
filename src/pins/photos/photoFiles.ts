import { folder } from '@/core/tools/folder';
import { shrinkPhoto } from '@/core/tools/shrinkPhoto';
import { files } from '@/platform/files/files';
import { randomUUID } from '@/platform/storage/uuid';

import type { PickedPinPhoto } from '../pin.types';

export const PIN_PHOTO_UPLOAD_LONG_EDGE = 2048;

export const generatePhotoClientKey = (): string => `pph_${randomUUID()}`;
export const pinPhotoDirectory = (): string => `${folder('documents/pin_photos')}/`;
export const pinPhotoPath = (clientKey: string): string => `${pinPhotoDirectory()}${clientKey}.jpg`;

const discard = (uri: string): Promise<void> => files.remove(uri).catch(() => undefined);

export const discardPickedPhoto = async (photo?: PickedPinPhoto | null): Promise<void> =>
  photo ? discard(photo.local_uri) : undefined;

/** Writes the photo as a JPEG of a size that can be sent. Both files may be the same one. */
export async function compressPinPhoto(
  from: string,
  to: string,
  { longEdge = PIN_PHOTO_UPLOAD_LONG_EDGE, width = 0, height = 0 } = {},
): Promise<{ width: number; height: number }> {
  const result = await shrinkPhoto(from, { longEdge, width, height });
  await files.makeDirectory(pinPhotoDirectory());
  if (result.uri !== to) await files.move(result.uri, to);
  return { width: result.width, height: result.height };
}
