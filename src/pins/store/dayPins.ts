import { failureOf } from '@/core/client/failure';
import { isOnline } from '@/core/outbox/mayItSend';
import { newWaiting } from '@/core/outbox/newWaiting';
import { clock } from '@/platform/clock';
import { MAX_PINS_PER_DAY } from '@/records/pin';
import { mapWithConcurrency } from '@/saving/download/mapWithConcurrency';
import type { Position } from '@/trips/facts/position';

import { type DayMapPin, PinLimitError } from '../pin.types';
import { dayPinCache, isSamePin } from './dayPinCache';
import { carryLocalPhotoCopies, dropUnusedCopies, keepApprovedPhotos } from './localPhotoCopies';
import { photoOutbox, pinOf } from './photoOutbox';
import { pinApi } from './pinApi';
import { type DayMapPinQueueEntry, pinCreates, pinDeletes } from './pinOutboxes';
import { syncDayMapPins } from './pinSync';
import { applyPendingDismissals } from './removedPhotos';

interface Reading {
  /** The trip is open in offline mode: the phone's own pins are shown, and changes wait. */
  offlineFirst?: boolean;
}

const DAYS_AT_ONCE = 4;

const trimmed = (note: string | null | undefined): string | null => note?.trim() || null;

/** The traveller doesn't wait for it. */
const sendSoon = (): void =>
  void syncDayMapPins().catch((error) => console.warn('[DayMapPins] Sync failed:', error));

const asPin = ({ icon_key, latitude, longitude, client_key, note }: DayMapPinQueueEntry) =>
  ({ icon_key, latitude, longitude, client_key, note, pending: true }) satisfies DayMapPin;

export const generateClientKey = (): string =>
  `pin_${clock.now()}_${Math.random().toString(36).slice(2, 10)}`;

/** What the traveller has removed is still in the backend's list until the removal has arrived. */
async function withoutRemoved(dayId: number, pins: DayMapPin[]): Promise<DayMapPin[]> {
  const removed = [
    ...(await pinDeletes.read()).map((entry) => ({
      id: entry.pin_id,
      client_key: entry.pin_client_key,
    })),
    ...(await pinCreates.read()).filter(({ removeAfterSync }) => removeAfterSync),
  ];
  return pins.filter((pin) => !removed.some((gone) => isSamePin(gone as DayMapPin, pin)));
}

/** Brings the phone's copy of the day up to date. */
async function fetchDay(dayId: number): Promise<void> {
  for (;;) {
    const isCurrent = dayPinCache.watch(dayId);
    const fresh = await applyPendingDismissals(
      dayId,
      await withoutRemoved(dayId, await pinApi.list(dayId)),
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
  if (!offlineFirst && (await isOnline()))
    try {
      await fetchDay(dayId);
      void keepApprovedPhotos(dayId).catch(() => undefined);
    } catch (error) {
      console.warn('[DayMapPins] Failed to fetch pins, falling back to cache:', error);
      if ([404, 410].includes(failureOf(error).status ?? 0)) await forgetDay(dayId);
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

/** Answers the backend's pin, or a pending one that will be sent. */
export async function addDayMapPin(
  dayId: number,
  iconKey: string,
  { latitude, longitude }: Position,
  {
    note,
    offlineFirst = false,
    existingPins,
  }: Reading & { note?: string | null; existingPins?: DayMapPin[] } = {},
): Promise<DayMapPin> {
  const pins = existingPins ?? (await loadDayMapPins(dayId, { offlineFirst }));
  if (pins.length >= MAX_PINS_PER_DAY) throw new PinLimitError();
  const queued_offline = offlineFirst || !(await isOnline());
  const entry: DayMapPinQueueEntry = {
    ...newWaiting(generateClientKey()),
    day_id: dayId,
    icon_key: iconKey,
    latitude,
    longitude,
    note: trimmed(note),
    queued_offline,
  };
  const delivery = queued_offline ? await pinCreates.put(entry) : await pinCreates.deliver(entry);
  if (delivery?.kind === 'refused') throw delivery.error;
  if (delivery?.kind === 'sent') return delivery.answer;
  sendSoon();
  return asPin(entry);
}

const offline = (message: string) => Object.assign(new Error(message), { code: 'offline' });

export async function updateDayMapPinNote(
  dayId: number,
  pin: DayMapPin,
  text: string | null,
): Promise<DayMapPin> {
  const note = trimmed(text);
  const waiting =
    pin.client_key && (await pinCreates.edit(pin.client_key, (entry) => ({ ...entry, note })));
  if (waiting) {
    sendSoon();
    return { ...pin, note };
  }

  // It may have been sent since the screen has drawn it.
  const id = pin.id ?? (await dayPinCache.read(dayId)).find((known) => isSamePin(known, pin))?.id;
  if (!id) throw new Error('This pin is no longer there');
  if (!(await isOnline())) throw offline('Cannot edit a synced pin while offline');
  const changed = await pinApi.setNote(dayId, id, note);
  await dayPinCache.changePin(
    dayId,
    changed,
    (known) => carryLocalPhotoCopies([changed], [known])[0],
  );
  return changed;
}

/** `pending` while the backend still has to hear of it. Fails only when the phone can't store it. */
export async function removeDayMapPin(
  dayId: number,
  pin: DayMapPin,
  { offlineFirst = false }: Reading = {},
): Promise<{ pending: boolean }> {
  const waiting = await pinCreates.takeBack((entry) => entry.client_key === pin.client_key);
  const cached = (await dayPinCache.read(dayId)).find((known) => isSamePin(known, pin));
  const pin_id = pin.id ?? cached?.id;
  const gone = { id: pin_id, client_key: pin.client_key ?? cached?.client_key ?? null };
  // Before it leaves the copy: an app that is closed in between would show it again.
  const entry = pin_id && {
    ...newWaiting(`pin ${pin_id}`),
    day_id: dayId,
    pin_id,
    pin_client_key: gone.client_key,
  };
  if (entry) await pinDeletes.put(entry);
  await dayPinCache.change(dayId, (pins) =>
    pins.filter((known) => !isSamePin(known, gone as DayMapPin)),
  );
  await photoOutbox.takeBack(
    (photo) => photo.day_id === dayId && isSamePin(pinOf(photo), gone as DayMapPin),
  );
  await dropUnusedCopies([pin, ...(cached ? [cached] : [])], []).catch((error) =>
    console.warn('[DayMapPins] Dropping the removed pin’s photos failed:', error),
  );
  const pending = !entry
    ? waiting.some(({ attempts }) => attempts > 0)
    : offlineFirst || (await pinDeletes.deliver(entry)).kind === 'waiting';
  if (pending) sendSoon();
  return { pending };
}

async function forgetDay(dayId: number): Promise<void> {
  const pins = await dayPinCache.read(dayId);
  await dayPinCache.remove(dayId);
  await dropUnusedCopies(pins, []);
}

/** At sign-out. Photos that another account still has to send stay. */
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
  for (const dayId of await dayPinCache.days()) await loadDayMapPins(dayId);
}
