/*
 * Clears the count of removed photos on a pin once the traveller has seen the notice, and tells
 * the backend through a queue of its own. The cache is changed at once, and again when the message
 * has arrived. In between, `applyPendingDismissals` sets the count to 0 in fresh lists.
 */
import { outbox } from '@/core/outbox/outbox';
import type { Waiting } from '@/core/outbox/outbox.types';

import type { DayMapPin } from '../pin.types';
import { dayPinCache } from './dayPinCache';
import { pinApi } from './pinApi';
import { newWaiting } from '@/core/outbox/newWaiting';
import { PIN_QUEUES, storedQueue } from './storedQueue';

interface PinPhotoDismissEntry extends Waiting {
  day_id: number;
  pin_ref: string | number;
}

/**
 * Day 7 and pin 70 give "7 70", so dismissing the same pin twice yields the same key.
 */
const keyOf = (dayId: number, ref: unknown): string => `${dayId} ${String(ref)}`;

/** The traveller has seen that photos of a pin were taken away; the backend still has to know. */
export const dismissals = outbox<PinPhotoDismissEntry>({
  name: 'DayMapPinPhotos',
  stored: storedQueue(PIN_QUEUES.dismissals, {
    read: (row) => ({ ...row, client_key: keyOf(row.day_id, row.pin_ref) }),
  }),
  lane: ({ client_key }) => client_key,
  send: ({ day_id, pin_ref }) => pinApi.dismissRemoved(day_id, pin_ref),
  sent: ({ day_id, pin_ref }) => forgetRemoved(day_id, pin_ref),
});

/**
 * Compared as text, so a stored "70" matches the id 70, and a pin dismissed by its client key is
 * still found after it has got an id.
 */
const isMeant = (pin: DayMapPin, ref: unknown): boolean =>
  [pin.id, pin.client_key].some((known) => String(known) === String(ref));

const forgetRemoved = (dayId: number, ref: unknown): Promise<void> =>
  dayPinCache.change(dayId, (pins) =>
    pins.map((pin) => (isMeant(pin, ref) ? { ...pin, removed_photos_count: 0 } : pin)),
  );

export async function dismissRemovedPhotos(dayId: number, pin: DayMapPin): Promise<void> {
  const pin_ref = pin.id ?? pin.client_key;
  if (!pin_ref) return;
  // Done before the delivery, so the count disappears without waiting for the network.
  await forgetRemoved(dayId, pin_ref);
  await dismissals.deliver({ ...newWaiting(keyOf(dayId, pin_ref)), day_id: dayId, pin_ref });
}

/** A fresh list still counts what the traveller has seen. */
export async function applyPendingDismissals(
  dayId: number,
  pins: DayMapPin[],
): Promise<DayMapPin[]> {
  const seen = (await dismissals.read()).filter((entry) => entry.day_id === dayId);
  return pins.map((pin) =>
    seen.some(({ pin_ref }) => isMeant(pin, pin_ref)) ? { ...pin, removed_photos_count: 0 } : pin,
  );
}
