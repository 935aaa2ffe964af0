import { getCurrentPositionSafe } from '@/core/location/position';
import { storedValue } from '@/core/tools/stored';
import { location } from '@/platform/location/location';
import type { DayItinerary, TripStop } from '@/records/trip';
import { destinationIdOf } from '@/trips/facts/stopKey';
import { localToday } from '@/trips/facts/tripDates';

import { attractionHere } from './attractionHere';

/** The date of the last greeting, by destination. */
const greeted = storedValue<Record<string, unknown>>({
  key: '@atAttractionLastShownByDest',
  read: (value) =>
    value && typeof value === 'object' && !Array.isArray(value) ? { ...value } : null,
});
const disabled = storedValue({
  key: '@atAttractionDisabled',
  read: (value) => (value === true ? value : null),
});

export async function stopHere(day: DayItinerary): Promise<TripStop | null> {
  // Nobody is asked for a permission in order to be greeted.
  if ((await location.permission()) !== 'granted') return null;
  const here = await getCurrentPositionSafe();
  return here && attractionHere(day, here);
}

async function find(day: DayItinerary): Promise<TripStop | null> {
  if (await disabled.get()) return null;
  const stop = await stopHere(day);
  const id = destinationIdOf(stop);
  if (!id) return null;
  return (await greeted.get())?.[id] === localToday() ? null : stop;
}

async function markShown(stop: TripStop): Promise<void> {
  const today = localToday();
  const before = Object.entries((await greeted.get()) ?? {}).filter(([, date]) => date === today);
  await greeted.set({ ...Object.fromEntries(before), [String(destinationIdOf(stop))]: today });
}

const warn = (error: unknown) => console.warn('[Greetings] No place to remember them:', error);

/** Travellers are greeted where they stand: at each sight once a day, until they want no more. */
export const greetings = {
  /** The stop of the day at which the traveller is to be greeted now. */
  find: (day: DayItinerary): Promise<TripStop | null> => find(day).catch(() => null),
  markShown: (stop: TripStop): Promise<void> => markShown(stop).catch(warn),
  disable: (): Promise<void> => disabled.set(true).catch(warn),
};
