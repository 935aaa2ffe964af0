import { newWaiting } from '@/core/outbox/newWaiting';
import type { Delivery } from '@/core/outbox/outbox.types';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import { MAX_PINS_PER_DAY } from '@/records/pin';
import type { Position } from '@/trips/facts/position';

import { type DayMapPin, PinLimitError } from '../pin.types';
import { dayPinCache, isSamePin } from './dayPinCache';
import { asPin, loadDayMapPins, type Reading } from './dayPins';
import { carryLocalPhotoCopies, dropUnusedCopies } from './localPhotoCopies';
import { photoOutbox, pinOf } from './photoOutbox';
import { pinApi } from './pinApi';
import { type DayMapPinQueueEntry, isNews, pinCreates, pinDeletes } from './pinOutboxes';
import { syncDayMapPins } from './pinSync';
import { noteRefusal } from './syncCounts';

/** So long a traveller waits for the backend's answer: after that the pin shows as waiting. */
const PATIENCE_MS = 1000;

const trimmed = (note: string | null | undefined): string | null => note?.trim() || null;

/** The traveller doesn't wait for it. */
const sendSoon = (): void =>
  void syncDayMapPins().catch((error) => console.warn('[DayMapPins] Sync failed:', error));

export const generateClientKey = (): string =>
  `pin_${clock.now()}_${Math.random().toString(36).slice(2, 10)}`;

/** What is refused after that has been shown already, so the traveller hears that it is gone. */
const deliverSoon = (entry: DayMapPinQueueEntry): Promise<Delivery<DayMapPin> | null> =>
  new Promise((done, fail) => {
    let isShown = false;
    const cancel = clock.after(PATIENCE_MS, () => {
      isShown = true;
      done(null);
    });
    pinCreates
      .deliver(entry)
      .finally(cancel)
      .then((delivery) => {
        if (isShown && delivery.kind === 'refused' && isNews(delivery.error)) noteRefusal();
        done(delivery);
      }, fail);
  });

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
  const queued_offline = offlineFirst || !network.state().online;
  const entry: DayMapPinQueueEntry = {
    ...newWaiting(generateClientKey()),
    day_id: dayId,
    icon_key: iconKey,
    latitude,
    longitude,
    note: trimmed(note),
    queued_offline,
  };
  const delivery = queued_offline ? await pinCreates.put(entry) : await deliverSoon(entry);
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
    pin.client_key &&
    (await pinCreates.edit(pin.client_key, (entry) => ({ ...entry, note, isRenewed: true })));
  if (waiting) {
    sendSoon();
    return { ...pin, note };
  }

  // It may have been sent since the screen has drawn it.
  const id = pin.id ?? (await dayPinCache.read(dayId)).find((known) => isSamePin(known, pin))?.id;
  if (!id) throw new Error('This pin is no longer there');
  if (!network.state().online) throw offline('Cannot edit a synced pin while offline');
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
  await dayPinCache.change(dayId, (pins) => pins.filter((known) => !isSamePin(known, gone)));
  await photoOutbox.takeBack((photo) => photo.day_id === dayId && isSamePin(pinOf(photo), gone));
  await dropUnusedCopies([pin, ...(cached ? [cached] : [])], []).catch((error) =>
    console.warn('[DayMapPins] Dropping the removed pin’s photos failed:', error),
  );
  const pending = !entry
    ? waiting.some(({ attempts }) => attempts > 0)
    : offlineFirst || (await pinDeletes.deliver(entry)).kind === 'waiting';
  if (pending) sendSoon();
  return { pending };
}
