import { files } from '@/platform/files/files';
import { keepPictures } from '@/platform/pictures/pictureStore';

import type { DayMapPin, PinPhoto } from '../pin.types';
import { dayPinCache, isSamePhoto } from './dayPinCache';
import { photoOutbox } from './photoOutbox';

const AT_ONCE = 4;

const photosOf = (pins: DayMapPin[]): PinPhoto[] => pins.flatMap((pin) => pin.photos ?? []);

/** Gives the photos of a fresh list the copies that the phone has of them. */
export function carryLocalPhotoCopies(fresh: DayMapPin[], cached: DayMapPin[]): DayMapPin[] {
  const known = photosOf(cached);
  const carry = (photo: PinPhoto): PinPhoto => {
    const copy = known.find((one) => isSamePhoto(one, photo))?.local_uri;
    return copy ? { ...photo, local_uri: copy } : photo;
  };
  return fresh.map((pin) => (pin.photos ? { ...pin, photos: pin.photos.map(carry) } : pin));
}

/** Removes the files that were needed before and are not any more. */
export async function dropUnusedCopies(before: DayMapPin[], now: DayMapPin[]): Promise<void> {
  const used = [...photosOf(now), ...(await photoOutbox.read())].map(({ local_uri }) => local_uri);
  for (const { local_uri } of photosOf(before))
    if (local_uri && !used.includes(local_uri))
      await files.remove(local_uri).catch(() => undefined);
}

/** Whether the phone can show the photo without a copy of our own and without a network. */
async function cacheRemotePhoto({ display_url, thumb_url }: PinPhoto): Promise<boolean> {
  const addresses = [display_url, thumb_url].filter((address) => !!address) as string[];
  return addresses.length > 0 && keepPictures(addresses).catch(() => false);
}

/**
 * Has the approved photos of a day kept for the time without a network. Where the backend's picture
 * has come, the copy that the phone had sent goes.
 */
export async function keepApprovedPhotos(dayId: number): Promise<void> {
  const pins = await dayPinCache.read(dayId);
  const approved = photosOf(pins).filter(({ status }) => status === 'approved');
  for (let at = 0; at < approved.length; at += AT_ONCE) {
    const group = approved.slice(at, at + AT_ONCE);
    const kept = await Promise.all(group.map(cacheRemotePhoto));
    const needless = group.filter(({ local_uri }, i) => kept[i] && local_uri);
    if (!needless.length) continue;
    const withoutCopy = (photo: PinPhoto): PinPhoto =>
      needless.some((one) => isSamePhoto(one, photo)) ? { ...photo, local_uri: undefined } : photo;
    await dayPinCache.change(dayId, (now) =>
      now.map((pin) => (pin.photos ? { ...pin, photos: pin.photos.map(withoutCopy) } : pin)),
    );
    await dropUnusedCopies([{ photos: needless } as DayMapPin], await dayPinCache.read(dayId));
  }
}
