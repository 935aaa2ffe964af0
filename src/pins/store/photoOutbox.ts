/*
 * Sends pin photos to the backend from a stored queue and writes the answers into the day's cached
 * pins. An entry waits while its pin still stands in `pinCreates`; `upload` then checks the file,
 * works out the pin's reference and posts the photo, with one smaller copy after a 413. What
 * arrives goes through `sent` into `dayPinCache` and the sync counts. A refusal is noted for the
 * traveller or, when the pin has vanished, puts the pin back into `pinCreates` and hands back the
 * photo under a new pin key.
 */
import { ApiError } from '@/core/client/apiError';
import { failureOf } from '@/core/client/failure';
import { newWaiting } from '@/core/outbox/newWaiting';
import { outbox } from '@/core/outbox/outbox';
import type { Waiting } from '@/core/outbox/outbox.types';
import { asksForPause, backoffMs } from '@/core/outbox/sendingRules';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';

import { compressPinPhoto } from '../photos/photoFiles';
import type { DayMapPin, PinPhoto } from '../pin.types';
import { dayPinCache, isSamePhoto, isSamePin } from './dayPinCache';
import { pinApi } from './pinApi';
import { pinCreates } from './pinOutboxes';
import { retryAfterMs } from './retryAfter';
import { PIN_QUEUES, storedQueue } from './storedQueue';
import { noteRefusal, countSynced } from './syncCounts';

const THROTTLE_BASE_MS = 30_000;
const RECOMPRESS_LONG_EDGE = 1280;

export interface PinPhotoQueueEntry extends Waiting {
  day_id: number;
  pin_client_key: string | null;
  /** As far as it was known when the photo was added. */
  pin_id: number | null;
  local_uri: string;
  width: number;
  height: number;
  taken_at: string | null;
  queued_offline: boolean;
  retry_reason: null | 'network' | 'throttled' | 'server';
  recompressed?: boolean;
  /** As it was when the photo was added. */
  pin?: Pick<DayMapPin, 'icon_key' | 'latitude' | 'longitude' | 'note'>;
}

/**
 * Only the two fields that tell pins apart are filled in, so the result is fit for comparing and
 * for finding a pin in the cache, not for drawing.
 */
export const pinOf = ({ pin_id, pin_client_key }: PinPhotoQueueEntry): DayMapPin =>
  ({ id: pin_id, client_key: pin_client_key }) as DayMapPin;

async function pinRefOf(entry: PinPhotoQueueEntry): Promise<string | number> {
  if (entry.pin_id) return entry.pin_id;
  const cached = await dayPinCache.read(entry.day_id);
  // A photo added before its pin was sent has no `pin_id`, but the cache may have learnt the id
  // since. The client key is the last resort.
  const ref = cached.find((pin) => isSamePin(pin, pinOf(entry)))?.id ?? entry.pin_client_key;
  if (!ref) throw new ApiError('The photo belongs to no pin', 410);
  return ref;
}

/** The backend has found the photo too large: once, a smaller one takes its place. */
async function makeSmaller(entry: PinPhotoQueueEntry): Promise<PinPhotoQueueEntry | null> {
  const { client_key, local_uri, width, height } = entry;
  const size = await compressPinPhoto(local_uri, local_uri, {
    longEdge: RECOMPRESS_LONG_EDGE,
    width,
    height,
  });
  // The edit builds on `now`, the row as the queue holds it, not on the `entry` this try began
  // with. The stored flag keeps a later try from compressing again.
  return photoOutbox.edit(client_key, (now) => ({ ...now, ...size, recompressed: true }));
}

async function upload(entry: PinPhotoQueueEntry): Promise<PinPhoto | null> {
  if (!(await files.info(entry.local_uri)).exists)
    throw new ApiError('The photo’s file is gone', 422);
  const ref = await pinRefOf(entry);
  try {
    return await pinApi.uploadPhoto(entry.day_id, ref, entry);
  } catch (error) {
    if (failureOf(error).status !== 413 || entry.recompressed) throw error;
    const smaller = await makeSmaller(entry).catch((reason) => {
      console.warn('[DayMapPinPhotos] Re-compress after 413 failed:', reason);
      return null;
    });
    // Without a smaller photo the first 413 is thrown, not the reason why compressing failed.
    if (!smaller) throw error;
    return pinApi.uploadPhoto(entry.day_id, ref, smaller);
  }
}

/** The answer may have been lost, so the day tells whether the backend has the photo. */
async function removeSent(entry: PinPhotoQueueEntry): Promise<void> {
  for (const pin of await pinApi.list(entry.day_id)) {
    const sent = pin.photos?.find(({ client_key }) => client_key === entry.client_key);
    if (sent?.id) await pinApi.removePhoto(entry.day_id, pin.id!, sent.id);
  }
}

/** Photos of pins, each with its file on the phone until the backend has it. */
export const photoOutbox = outbox<PinPhotoQueueEntry, PinPhoto | null>({
  name: 'DayMapPinPhotos',
  stored: storedQueue(PIN_QUEUES.photos),
  called: () => 'photo',
  // Photos of one pin share a lane: day 12 and key "k1" give "12 k1", and a pin without a client
  // key gives "12 7" from its id.
  lane: ({ day_id, pin_client_key, pin_id }) => `${day_id} ${pin_client_key ?? pin_id}`,
  areApart: true,
  // The pin goes first.
  mustWait: async ({ pin_client_key }) =>
    !!pin_client_key &&
    (await pinCreates.read()).some(({ client_key }) => client_key === pin_client_key),
  send: upload,
  async sent(entry, answer) {
    const { client_key, day_id, local_uri, width, height, taken_at, queued_offline } = entry;
    // An answer without details counts as taken: the photo is cached as pending, with the size
    // that was sent.
    const said = answer ?? { status: 'pending', width, height, taken_at };
    const photo: PinPhoto = { ...said, client_key: said.client_key ?? client_key, local_uri };
    await dayPinCache.changePin(day_id, pinOf(entry), (pin) => ({
      ...pin,
      photos: [...(pin.photos ?? []).filter((known) => !isSamePhoto(known, photo)), photo],
    }));
    // `uploaded` counts this photo in either case, `photos` only when it had waited. One sent
    // straight away adds 0 and 1.
    countSynced(day_id, { photos: queued_offline ? 1 : 0, uploaded: 1 });
  },
  async refused({ pin, ...photo }, error) {
    // A 410 tells that the photo itself was removed.
    if (failureOf(error).status !== 404 || !pin) return noteRefusal();
    // Another phone has removed the pin. It comes back once, as nobody else has the photo.
    const { day_id, userId, pin_id } = photo;
    // The key is derived, not random, so two photos of pin "k1" both arrive at "k1 again". The pin
    // is queued before the photo is handed back, as `mustWait` looks for it there. The photo
    // returns without its `pin`, so a second 404 ends in `noteRefusal`.
    const pin_client_key = `${photo.pin_client_key ?? pin_id} again`;
    await pinCreates.put({ note: null, ...pin, ...newWaiting(pin_client_key), userId, day_id });
    return [{ ...photo, pin_client_key, pin_id: null }];
  },
  dropped: ({ local_uri }) => files.remove(local_uri),
  undo: removeSent,

  wait(attempts, error) {
    // Spreads the tries by a fifth either way: a backoff of 10000 ms becomes 8000 to 12000.
    if (!asksForPause(error)) return Math.round(backoffMs(attempts) * (0.8 + 0.4 * Math.random()));
    const asked = retryAfterMs(error, clock.now()) ?? 0;
    const wait = Math.max(asked, backoffMs(attempts, THROTTLE_BASE_MS));
    // The random part is only added, so the wait is never shorter than what the backend asked for.
    // 60000 ms grows by up to 12000; below 5000 ms the extra part may reach 1000.
    return Math.round(wait + Math.random() * Math.max(1000, 0.2 * wait));
  },
  retried(_, error) {
    if (asksForPause(error)) return { retry_reason: 'throttled' };
    // A null status means that no answer came. From then on the photo counts as one that waited,
    // which `sent` reads when it counts.
    if (failureOf(error).status === null) return { retry_reason: 'network', queued_offline: true };
    return { retry_reason: 'server' };
  },
  mayHurry: ({ retry_reason }) => retry_reason === 'network',
});
