/*
 * Keeps one list of featured trips for half an hour, together with the language and currency it
 * was fetched for. A new list replaces the old one whatever its language. Reading and saving turn
 * errors into warnings, so a broken store looks like an empty one.
 */
import { clock } from '@/platform/clock/clock';
import type { ValueKey } from '@/core/tools/owners';
import { storedTexts, storedValue } from '@/core/tools/stored';
import type { FeaturedTrip } from '@/records/trip';

interface FeaturedTripsCacheEntry {
  trips: FeaturedTrip[];
  cachedAt: number;
  locale: string;
  currency: string | null;
}

const HALF_AN_HOUR = 1_800_000;
const KEY = 'featured_trips_cache';

/** What may go when the store is full. The second was written by older versions of the app. */
export const FEATURED_TRIPS_EVICTABLE_KEYS: ValueKey[] = [KEY, 'offline_trips_cache'];

const stored = storedValue<FeaturedTripsCacheEntry>({
  key: KEY,
  // Anything without a list of trips counts as not there, so later code can rely on `trips`.
  read: (value) => {
    const entry = value as FeaturedTripsCacheEntry | null;
    return Array.isArray(entry?.trips) ? entry : null;
  },
});

/**
 * Looks at the message, or at the thrown value itself when it has none.
 */
export const isDiskFullError = (error: unknown): boolean =>
  /SQLITE_FULL|disk is full/.test(String((error as Error | null)?.message ?? error));

/** The featured trips in this language and, when one is named, this currency. */
export async function getCachedFeaturedTrips(
  locale: string,
  { currency }: { currency?: string | null } = {},
): Promise<FeaturedTrip[] | null> {
  try {
    const entry = await stored.get();
    if (!entry || entry.locale !== locale) return null;
    // Without a currency any entry of the language will do. A mismatch leaves the entry in place,
    // since it may still suit another caller.
    if (currency && (entry.currency ?? null) !== currency) return null;
    if (clock.isWithin(HALF_AN_HOUR, entry.cachedAt)) return entry.trips;
    await stored.remove();
  } catch (error) {
    console.warn('[FeaturedTripsCache] Error reading cache:', error);
  }
  return null;
}

export async function setCachedFeaturedTrips(
  trips: FeaturedTrip[] | null | undefined,
  locale: string,
  currency: string | null = null,
): Promise<void> {
  if (!trips) return;
  // A function and not a promise, because a full store makes it run a second time.
  const save = () => stored.set({ trips, cachedAt: clock.now(), locale, currency });
  try {
    await save().catch(async (error) => {
      // Other errors go straight to the warning below: making room would not help them.
      if (!isDiskFullError(error)) throw error;
      await storedTexts.remove(FEATURED_TRIPS_EVICTABLE_KEYS);
      await save();
    });
  } catch (error) {
    console.warn('[FeaturedTripsCache] Error saving cache:', error);
  }
}

export async function clearFeaturedTripsCache(): Promise<void> {
  await stored
    .remove()
    .catch((error) => console.warn('[FeaturedTripsCache] Error clearing cache:', error));
}
