/*
 * Joins the photos that wait in `photoOutbox` with those in `dayPinCache`, and carries out what a
 * traveller does to a pin's photos. Picked photos enter the queue as far as the pin has room, and
 * `mergeQueuedPhotos` shows them beside the pin's own until they are sent. Removing has to look in
 * both places, because a photo may move from the queue to the cache while the screen still shows
 * it as waiting. Removing an uploaded photo and reporting one need a connection and are not
 * queued.
 */
import { newWaiting } from '@/core/outbox/newWaiting';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { network } from '@/platform/network/network';
import { MAX_PHOTOS_PER_PIN } from '@/records/pin';

import { discardPickedPhoto } from '../photos/photoFiles';
import { type DayMapPin, type PickedPinPhoto, type PinPhoto, PinPhotoError } from '../pin.types';
import { dayPinCache, isSamePhoto, isSamePin } from './dayPinCache';
import { photoOutbox, pinOf, type PinPhotoQueueEntry } from './photoOutbox';
import { pinApi, pinRef } from './pinApi';

const cachedPin = async (dayId: number, pin: DayMapPin): Promise<DayMapPin | undefined> =>
  (await dayPinCache.read(dayId)).find((known) => isSamePin(known, pin));

const toQueuedPhoto = (entry: PinPhotoQueueEntry): PinPhoto => {
  const { client_key, width, height, local_uri, taken_at } = entry;
  return { client_key, status: 'queued', width, height, local_uri, taken_at };
};

/**
 * Entries marked `removeAfterSync` are still in the queue but already gone for the traveller, so
 * they are hidden here.
 */
export const queuedPhotosForDay = async (dayId: number): Promise<PinPhotoQueueEntry[]> =>
  (await photoOutbox.read()).filter((entry) => entry.day_id === dayId && !entry.removeAfterSync);

/** The pins, each with the photos that still wait after its own. */
export const mergeQueuedPhotos = (pins: DayMapPin[], queue: PinPhotoQueueEntry[]): DayMapPin[] =>
  pins.map((pin) => {
    const photos = pin.photos ?? [];
    const waiting = queue
      .filter((entry) => isSamePin(pinOf(entry), pin))
      .map(toQueuedPhoto)
      .filter((photo) => !photos.some((known) => isSamePhoto(known, photo)));
    // A pin with nothing waiting is returned as the same object, not a copy.
    return waiting.length ? { ...pin, photos: [...photos, ...waiting] } : pin;
  });

/** Stores the photos to be sent; the caller starts that. Those without room are discarded. */
export async function queuePinPhotos(
  dayId: number,
  pin: DayMapPin,
  picked: PickedPinPhoto[],
): Promise<PinPhoto[]> {
  if (!picked.length) return [];
  // Called only for its throw: a pin without id and client key must not get photos, as they could
  // never be matched to it.
  pinRef(pin);
  const cached = await cachedPin(dayId, pin);
  // The screen may hold the pin as it was before it was sent, so the cache fills in an id or key
  // that it lacks.
  const pin_id = pin.id ?? cached?.id ?? null;
  const pin_client_key = pin.client_key ?? cached?.client_key ?? null;
  const { icon_key, latitude, longitude, note } = cached ?? pin;
  const isCreated = !!pin_id;
  const queued_offline = !isCreated || !network.state().online;
  // Photos with status "queued" come from `mergeQueuedPhotos`. They are counted from the queue
  // below and would otherwise take up room twice.
  const photos = (cached?.photos ?? pin.photos ?? []).filter(({ status }) => status !== 'queued');

  // Room is counted and the entries are added in one change, from the same state of the queue. A
  // photo picked again under a known client key replaces its old entry.
  const kept = await photoOutbox.change((queue) => {
    const others = queue.filter(
      (entry) => !picked.some(({ client_key }) => client_key === entry.client_key),
    );
    const ofPin = others.filter(
      (entry) =>
        !entry.removeAfterSync &&
        isSamePin(pinOf(entry), { id: pin_id, client_key: pin_client_key }) &&
        // It has just arrived, and stands among the photos already.
        !photos.some(({ client_key }) => client_key === entry.client_key),
    );
    // With a limit of 5, three photos on the pin and one waiting, the room is 1: of two picked
    // photos the first is kept and the second discarded.
    const room = Math.max(0, MAX_PHOTOS_PER_PIN - photos.length - ofPin.length);
    // Adding `i` to the time gives photos picked together different, rising times in the order of
    // picking.
    const entries = picked.slice(0, room).map((photo, i): PinPhotoQueueEntry => ({
      ...newWaiting(photo.client_key),
      ...photo,
      createdAt: clock.now() + i,
      day_id: dayId,
      pin_client_key,
      pin_id,
      pin: { icon_key, latitude, longitude, note },
      queued_offline,
      retry_reason: null,
    }));
    return [[...others, ...entries], entries] as const;
  });
  // Runs only once the queue is stored. If storing fails, the picked files are still there for
  // another try.
  for (const photo of picked.slice(kept.length)) await discardPickedPhoto(photo);
  if (!kept.length) throw new PinPhotoError('photo_limit_reached');
  return kept.map(toQueuedPhoto);
}

const withoutPhoto =
  (photo: PinPhoto) =>
  (pin: DayMapPin): DayMapPin => ({
    ...pin,
    photos: pin.photos?.filter((known) => !isSamePhoto(known, photo)),
  });

export async function removePinPhoto(
  dayId: number,
  pin: DayMapPin,
  photo: PinPhoto,
): Promise<void> {
  let id = photo.id;
  if (!id) {
    // Taken out of the queue first and looked up in the cache afterwards, so that an upload which
    // finished in between is found by its id and removed from the backend too.
    await photoOutbox.takeBack(({ client_key }) => client_key === photo.client_key);
    // It may have been sent since the screen has drawn it.
    const cached = await cachedPin(dayId, pin);
    id = cached?.photos?.find((known) => isSamePhoto(known, photo))?.id;
  }
  if (id) {
    if (!network.state().online)
      throw new PinPhotoError('offline', 'Removing a synced photo needs a connection');
    await pinApi.removePhoto(dayId, pinRef(pin), id);
  }
  // Read before the cache changes, as the cached photo may name another local file than the one on
  // screen. The set keeps one file from being deleted twice.
  const known = (await cachedPin(dayId, pin))?.photos?.find((one) => isSamePhoto(one, photo));
  await dayPinCache.changePin(dayId, pin, withoutPhoto({ ...photo, id }));
  for (const uri of new Set([known?.local_uri, photo.local_uri]))
    if (uri) await files.remove(uri).catch(() => undefined);
}

export async function reportPinPhoto(
  dayId: number,
  pin: DayMapPin,
  photo: PinPhoto,
  reason?: string,
): Promise<void> {
  if (!photo.id) throw new PinPhotoError('not_synced', 'Only an uploaded photo can be reported');
  if (!network.state().online)
    throw new PinPhotoError('offline', 'Reporting a photo needs a connection');
  await pinApi.reportPhoto(dayId, pinRef(pin), photo.id, reason);
  // Comes after the backend has taken the report; if that fails, the photo stays in sight.
  await dayPinCache.changePin(dayId, pin, withoutPhoto(photo));
}
