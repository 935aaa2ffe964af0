import { outbox } from '@/core/outbox/outbox';
import type { Waiting } from '@/core/outbox/outbox.types';
import { failureOf, isGone } from '@/core/client/failure';

import type { DayMapPin } from '../pin.types';
import { dayPinCache, isSamePin } from './dayPinCache';
import { pinApi } from './pinApi';
import { PIN_QUEUES, storedQueue } from './storedQueue';
import { noteRefusal, countSynced } from './syncCounts';

export interface DayMapPinQueueEntry extends Waiting {
  day_id: number;
  icon_key: string;
  latitude: number;
  longitude: number;
  note: string | null;
  /** False while the traveller waits for it. */
  queued_offline?: boolean;
}

/** Nobody waits any more for one that was tried before. */
const isQueued = ({ queued_offline = true, attempts }: DayMapPinQueueEntry): boolean =>
  queued_offline || attempts > 1;

interface DayMapPinDeleteEntry extends Waiting {
  day_id: number;
  pin_id: number;
  pin_client_key: string | null;
}

/** What a refused pin belonged to may be gone, as the traveller wished. Anything else is news to them. */
export const isNews = (error: unknown): boolean => !isGone(failureOf(error));

const create = (entry: DayMapPinQueueEntry): Promise<DayMapPin> => {
  const { day_id, icon_key, latitude, longitude, client_key, note } = entry;
  const pin = { icon_key, latitude, longitude, client_key, note };
  return pinApi.create(day_id, { ...pin, queued_offline: isQueued(entry) });
};

/** New pins. The backend knows each by its client key, however often it is sent. */
export const pinCreates = outbox<DayMapPinQueueEntry, DayMapPin>({
  name: 'DayMapPins',
  stored: storedQueue(PIN_QUEUES.creates),
  called: () => 'pin',
  lane: ({ day_id }) => day_id,
  areApart: true,
  async send(entry) {
    const { day_id, note } = entry;
    const pin = await create(entry);
    // An earlier try may have arrived before the note was changed.
    const known = pin.note ?? null;
    const changed = known === note ? pin : await pinApi.setNote(day_id, pin.id!, note);
    return { ...changed, note };
  },
  async sent(entry, pin) {
    const { day_id } = entry;
    await dayPinCache.change(day_id, (pins) => [
      ...pins.filter((known) => !isSamePin(known, pin)),
      pin,
    ]);
    if (isQueued(entry)) countSynced(day_id, { pins: 1, uploaded: 1 });
  },
  async refused(_entry, error, isAwaited) {
    // Who waits for the pin hears it at once.
    if (!isAwaited && isNews(error)) noteRefusal();
  },
  // Sent once more, it tells the id of what an earlier try has made.
  undo: async (entry) => pinApi.remove(entry.day_id, (await create(entry)).id!),
});

/** Pins that were removed from the phone already. */
export const pinDeletes = outbox<DayMapPinDeleteEntry, void>({
  name: 'DayMapPins',
  stored: storedQueue(PIN_QUEUES.deletes, {
    read: ({ client_key, ...row }) => ({
      ...row,
      client_key: `pin ${String(row.pin_id)}`,
      pin_client_key: client_key ?? null,
    }),
    write: ({ pin_client_key, ...own }) => ({ ...own, client_key: pin_client_key }),
  }),
  called: () => 'change',
  lane: ({ pin_id }) => pin_id,
  send: ({ day_id, pin_id }) => pinApi.remove(day_id, pin_id),
  // A list that was asked for before may still hold it.
  sent: ({ day_id, pin_id }) =>
    dayPinCache.change(day_id, (pins) => pins.filter(({ id }) => id !== pin_id)),
});
