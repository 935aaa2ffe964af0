import { orStorageFull } from '@/core/client/networkErrors';
import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { photos } from '@/platform/pictures/photos';
import type { PhonePhoto } from '@/platform/pictures/photos.types';

import type { PickedPinPhoto, PinPhotoSource } from '../pin.types';
import { exifTakenAt } from './exifTakenAt';
import {
  compressPinPhoto,
  discardPickedPhoto,
  generatePhotoClientKey,
  pinPhotoPath,
} from './photoFiles';
import { pinPhotoTexts } from './pinPhotoTexts';

async function ensureCameraPermission(): Promise<boolean> {
  try {
    if (await photos.mayUseCamera()) return true;
  } catch (error) {
    console.warn('[pinPhotoPicker] Camera permission request failed:', error);
  }
  dialog.notice(pinPhotoTexts.t('pin_photos.camera_permission'));
  return false;
}

async function prepare(photo: PhonePhoto, takenAt: string | null): Promise<PickedPinPhoto> {
  const client_key = generatePhotoClientKey();
  const picked = { client_key, local_uri: pinPhotoPath(client_key), taken_at: takenAt };
  try {
    return { ...picked, ...(await compressPinPhoto(photo.uri, picked.local_uri, photo)) };
  } catch (error) {
    console.warn('[pinPhotoPicker] Could not prepare a photo, skipping:', error);
    await discardPickedPhoto({ ...picked, width: 0, height: 0 });
    throw error;
  }
}

/** Lets the traveller take a photo or choose some, and makes them ready to be sent. Says what is left out. */
export async function pickPinPhotos(
  source: PinPhotoSource,
  limit: number,
): Promise<PickedPinPhoto[]> {
  const most = Math.floor(limit);
  if (!(most > 0)) return [];
  const isCamera = source === 'camera';
  if (isCamera && !(await ensureCameraPermission())) return [];
  const chosen = isCamera ? await photos.take() : await photos.choose(most);
  const picked: PickedPinPhoto[] = [];
  const failures: unknown[] = [];
  // One at a time: a phone holds each of them in memory whole.
  for (const photo of chosen.slice(0, most)) {
    const takenAt =
      exifTakenAt(photo.exif) ?? (isCamera ? new Date(clock.now()).toISOString() : null);
    await prepare(photo, takenAt).then(
      (ready) => picked.push(ready),
      (error) => failures.push(error),
    );
  }
  const { length: count } = failures;
  if (count)
    dialog.notice(orStorageFull(failures[0], pinPhotoTexts.t('pin_photos.not_added', { count })));
  return picked;
}
