import { withTimeout } from '@/core/client/networkErrors';
import { clock } from '@/platform/clock/clock';
import type { TripListItem } from '@/records/trip';
import { isCopyBehind } from '@/saving/offlineState';
import { copyStates } from '@/saving/ready/copyStates';
import { copiesOf } from '@/trips/copies/copiesOf';
import type { OfflineTripBundle } from '@/trips/copies/tripBundle';
import { tripCache } from '@/trips/copies/tripCache';

const READ_MS = 10_000;
const TYPE = 'user_trip';

const listItem = ({ trip }: OfflineTripBundle): TripListItem => ({
  id: trip.id,
  name: trip.name,
  from_date: trip.from_date,
  to_date: trip.to_date,
  planned_month: Number(trip.planned_month) || null,
  no_of_days: trip.no_of_days,
  no_of_adults: trip.no_of_adults || 1,
  no_of_kids: trip.no_of_kids ?? 0,
  focus_tags: trip.focus_tags ?? [],
  created_at: trip.created_at ?? new Date(clock.now()).toISOString(),
  offline_available: true,
});

async function read(userId: number): Promise<TripListItem[]> {
  const saved = (await tripCache.getAllCachedTripIds()).filter(({ type }) => type === TYPE);
  const bundles = await Promise.all(saved.map(tripCache.getTrip));
  const isOwn = await copiesOf(userId);
  return bundles
    .filter((bundle) => bundle && isOwn(bundle.trip))
    .map((bundle) => listItem(bundle!));
}

/** The traveller's trips that are saved on the phone, or null when they could not be read. */
export const readSavedTrips = (userId: number): Promise<TripListItem[] | null> =>
  withTimeout(read(userId), READ_MS, 'Reading downloaded trips').catch((error) => {
    console.warn('[MyTrips] Error loading from cache:', error);
    return null;
  });

/** Whether the phone has trips that no list shows, such as those that others share. */
export const areOthersSaved = (): Promise<boolean> =>
  withTimeout(tripCache.getAllCachedTripIds(), READ_MS).then(
    (saved) => saved.some(({ type }) => type !== TYPE),
    () => false,
  );

type OfflineStatus = Pick<
  TripListItem,
  'updated_at' | 'offline_available' | 'offline_stale' | 'offline_incomplete'
>;

async function statusOf({ id, updated_at }: TripListItem): Promise<OfflineStatus> {
  const copy = await copyStates.infoOf({ id, type: TYPE });
  return {
    updated_at,
    offline_available: !!copy?.cached,
    offline_stale: !!copy && isCopyBehind(copy, updated_at),
    offline_incomplete: !!copy?.lacks.length,
  };
}

/** Which trips have a copy on the phone, and whether it is out of date. */
export const lookUpOfflineStatus = async (
  trips: readonly TripListItem[],
): Promise<Map<number, OfflineStatus>> =>
  new Map(await Promise.all(trips.map(async (trip) => [trip.id, await statusOf(trip)] as const)));

/** A trip that has changed since the look keeps what it has. */
export const withOfflineStatus = (
  trips: readonly TripListItem[],
  found: Map<number, OfflineStatus>,
): TripListItem[] =>
  trips.map((trip) => {
    const status = found.get(trip.id);
    return status && status.updated_at === trip.updated_at ? { ...trip, ...status } : trip;
  });
