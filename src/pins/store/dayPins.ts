import { failureOf, isGone } from '@/core/client/failure';
import { presentUser } from '@/core/outbox/presentUser';
import { network } from '@/platform/network/network';
import { mapWithConcurrency } from '@/saving/download/mapWithConcurrency';

import type { DayMapPin } from '../pin.types';
import { dayPinCache, isSamePin } from './dayPinCache';
import { carryLocalPhotoCopies, dropUnusedCopies, keepApprovedPhotos } from './localPhotoCopies';
import { pinApi } from './pinApi';
import { type DayMapPinQueueEntry, pinCreates, pinDeletes } from './pinOutboxes';
import { pinOutboxes, pinSender, syncDayMapPins } from './pinSync';
import { applyPendingDismissals } from './removedPhotos';

export interface Reading {
  /** The trip is open in offline mode: the phone's own pins are shown, and changes wait. */
  offlineFirst?: boolean;
}

const DAYS_AT_ONCE = 4;

export const asPin = ({ icon_key, latitude, longitude, client_key, note }: DayMapPinQueueEntry) =>
  ({ icon_key, latitude, longitude, client_key, note, pending: true }) satisfies DayMapPin;

/** What the traveller has removed is still in the backend's list until the removal has arrived. */
async function withoutRemoved(pins: DayMapPin[]): Promise<DayMapPin[]> {
  const removed = [
    ...(await pinDeletes.read()).map((entry) => ({
      id: entry.pin_id,
      client_key: entry.pin_client_key,
    })),
    ...(await pinCreates.read()).filter(({ removeAfterSync }) => removeAfterSync),
  ];
  return pins.filter((pin) => !removed.some((gone) => isSamePin(gone, pin)));
}

/** Brings the phone's copy of the day up to date. */
async function fetchDay(dayId: number): Promise<void> {
  for (;;) {
    const isCurrent = dayPinCache.watch(dayId);
    const fresh = await applyPendingDismissals(
      dayId,
      await withoutRemoved(await pinApi.list(dayId)),
    );
    // Something was changed meanwhile, which this list may not know.
    if (!isCurrent()) continue;
    let before: DayMapPin[] = [];
    let after: DayMapPin[] = [];
    await dayPinCache.change(dayId, (cached) => {
      before = cached;
      return (after = carryLocalPhotoCopies(fresh, cached));
    });
    return dropUnusedCopies(before, after);
  }
}

/** The day's pins in the order in which they were made; those that still wait come last. */
export async function loadDayMapPins(
  dayId: number,
  { offlineFirst = false }: Reading = {},
): Promise<DayMapPin[]> {
  if (!offlineFirst && network.state().online)
    try {
      await fetchDay(dayId);
      void keepApprovedPhotos(dayId).catch(() => undefined);
    } catch (error) {
      console.warn('[DayMapPins] Failed to fetch pins, falling back to cache:', error);
      if (isGone(failureOf(error))) await dropDay(dayId);
    }
  // First what waits: a pin that is sent in between stands in the copy then.
  const waiting = (await pinCreates.read()).filter(
    (entry) => entry.day_id === dayId && !entry.removeAfterSync,
  );
  const known = await dayPinCache.read(dayId);
  // Of a pin whose answer was lost, the backend may have an older note.
  const noteOf = (pin: DayMapPin) =>
    waiting.find((entry) => isSamePin({ client_key: entry.client_key }, pin)) ?? pin;
  const isKnown = (entry: DayMapPinQueueEntry) =>
    known.some((pin) => isSamePin({ client_key: entry.client_key }, pin));
  return [
    ...known.map((pin) => ({ ...pin, note: noteOf(pin).note })),
    ...waiting.filter((entry) => !isKnown(entry)).map(asPin),
  ];
}

async function forgetDay(dayId: number): Promise<void> {
  const pins = await dayPinCache.read(dayId);
  await dayPinCache.remove(dayId);
  await dropUnusedCopies(pins, []);
}

/** The backend doesn't know the day any more, and will take nothing that waits for it. */
async function dropDay(dayId: number): Promise<void> {
  const userId = presentUser();
  await pinSender.discard((entry) => entry.day_id === dayId && entry.userId === userId);
  await forgetDay(dayId);
}

/** When the account's trips leave the phone. Photos that another account still has to send stay. */
export async function forgetAllDays(): Promise<void> {
  for (const dayId of await dayPinCache.days()) await forgetDay(dayId);
}

/** For saving a trip. Answers how many days' pins the phone now has. */
export async function downloadPinsForDays(dayIds: number[]): Promise<number> {
  if (!dayIds.length) return 0;
  await syncDayMapPins().catch((error) =>
    console.warn('[DayMapPins] Queue flush before pin download failed:', error),
  );
  const saved = await mapWithConcurrency(dayIds, DAYS_AT_ONCE, async (dayId) => {
    try {
      await fetchDay(dayId);
    } catch (error) {
      console.warn(`[DayMapPins] Failed to download pins for day ${dayId}:`, error);
      return false;
    }
    await keepApprovedPhotos(dayId).catch((error) =>
      console.warn(`[DayMapPins] Photo prefetch failed for day ${dayId}:`, error),
    );
    return true;
  });
  return saved.filter(Boolean).length;
}

/** After the deletion of a trip: the days that the backend doesn't know any more go. */
export async function forgetMissingDays(): Promise<void> {
  const waiting = (await Promise.all(pinOutboxes.map((outbox) => outbox.read()))).flat();
  const days = [...(await dayPinCache.days()), ...waiting.map(({ day_id }) => day_id)];
  for (const dayId of new Set(days)) await loadDayMapPins(dayId);
}
