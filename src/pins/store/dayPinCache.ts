import { seriesByKey } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';

import type { DayMapPin, PinPhoto } from '../pin.types';

/** The pins of each day as the backend last had them, for the time without a network. */
const days = storedFamily<DayMapPin[]>({
  key: 'day_map_pins:',
  // Pins without an id are those of older versions: they stand in the queue too.
  read: (stored) =>
    Array.isArray(stored) ? stored.filter((pin) => typeof pin?.id === 'number') : null,
});

const inTurn = seriesByKey();
const changes = new Map<number, number>();

export const isSamePin = (
  a: Pick<DayMapPin, 'id' | 'client_key'>,
  b: Pick<DayMapPin, 'id' | 'client_key'>,
): boolean => (!!a.id && a.id === b.id) || (!!a.client_key && a.client_key === b.client_key);

export const isSamePhoto = (a: PinPhoto, b: PinPhoto): boolean =>
  (!!a.id && a.id === b.id) || (!!a.client_key && a.client_key === b.client_key);

const warn = (error: unknown) => console.warn('[DayMapPins] Failed to cache pins:', error);

export const dayPinCache = {
  read: async (dayId: number): Promise<DayMapPin[]> =>
    (await days.get(String(dayId)).catch(() => null)) ?? [],

  /** Each change reads what the one before has written. A phone without room keeps the old list. */
  change(dayId: number, rule: (pins: DayMapPin[]) => DayMapPin[]): Promise<void> {
    changes.set(dayId, (changes.get(dayId) ?? 0) + 1);
    return inTurn(String(dayId), async () => {
      const pins = (await days.get(String(dayId))) ?? [];
      await days.set(String(dayId), rule(pins));
    }).catch(warn);
  },

  changePin: (dayId: number, pin: DayMapPin, rule: (pin: DayMapPin) => DayMapPin): Promise<void> =>
    dayPinCache.change(dayId, (pins) =>
      pins.map((known) => (isSamePin(known, pin) ? rule(known) : known)),
    ),

  /** Tells later whether the day was changed since: an answer from before would undo that. */
  watch(dayId: number): () => boolean {
    const before = changes.get(dayId);
    return () => changes.get(dayId) === before;
  },

  remove: (dayId: number): Promise<void> => inTurn(String(dayId), () => days.remove(String(dayId))),

  days: async (): Promise<number[]> => (await days.names()).map(Number),
};
