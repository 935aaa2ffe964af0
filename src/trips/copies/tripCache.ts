import { clock } from '@/platform/clock';
import { series } from '@/core/tools/series';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Trip, TripStop } from '@/records/trip';

import { bundleMoves } from './bundleMoves';
import {
  copyName,
  listCopies,
  mayHoldOwnOrder,
  readBundleCopy,
  readBundleFile,
  removeAllCopies,
  removeCopy,
  writeBundle,
  type FoundBundle,
} from './bundleStorage';
import { offlineTripStore, type TripReference } from './offlineTripStore';
import {
  carryOrderForward,
  orderDay,
  patchSavedDay,
  putSavedDays,
  setOrderState,
  takeServerDay,
  type DayOrderState,
} from './savedDays';
import { plainCopy } from './plainCopy';
import { settleAll } from './settleAll';
import {
  makeBundle,
  openBundle,
  type OfflineTripBundle,
  type StoredBundle,
  type TripExtras,
} from './tripBundle';

export interface TripCacheInfo {
  cached: boolean;
  sizeBytes: number;
  downloadedAt: number | null;
  tripUpdatedAt: string | null;
  /** A saved day holds changes that the backend has not accepted yet. */
  localChangesPending: boolean;
  /** The network failed under some of its days. */
  isPartial: boolean;
}

// Every write goes through this one chain, so that each change reads what the one before wrote.
// Reads don't wait for it: they find the text before a write or the one after it.
const step = series();
const moves = bundleMoves(step);

const listeners = new Set<(trip: TripReference | null) => void>();
const told = (trip: TripReference | null) => [...listeners].forEach((listener) => listener(trip));

async function load(tripId: number, tripType: string): Promise<FoundBundle | null> {
  const file = await readBundleFile(tripType, tripId);
  if (file) return file;
  const copy = await readBundleCopy(tripType, tripId);
  // A move may have ended between the two looks.
  if (!copy) return readBundleFile(tripType, tripId);
  void moves.move(tripType, tripId);
  return copy;
}

const readForChange = async (tripId: number, tripType: string): Promise<StoredBundle | null> =>
  ((await readBundleFile(tripType, tripId)) ?? (await readBundleCopy(tripType, tripId)))?.bundle ??
  null;

/** Changes the saved copy of a trip. A change that answers null has found nothing to do. */
const change = <T>(
  tripId: number,
  tripType: string,
  edit: (bundle: StoredBundle) => T | null,
): Promise<T | null> =>
  step(async () => {
    const bundle = await readForChange(tripId, tripType);
    const result = bundle && edit(bundle);
    if (bundle && result !== null) {
      await writeBundle(tripType, tripId, bundle);
      told({ tripType, tripId });
    }
    return result;
  });

async function read<T>(
  tripId: number,
  tripType: string,
  take: (bundle: OfflineTripBundle) => T | undefined,
): Promise<T | null> {
  const found = await load(tripId, tripType);
  return (found && take(openBundle(found.bundle))) ?? null;
}

/** The trips that are saved on the phone, each under its own id and type. */
export const tripCache = {
  /** Replaces the saved copy whole; only an order that was chosen on the phone is carried over. */
  saveTrip(trip: Trip, days: DayItinerary[], extras: TripExtras = {}): Promise<void> {
    const now = clock.now();
    // What is saved is what was given now, whatever becomes of the caller's records.
    const given = plainCopy({ trip, days });
    const { id, type = '' } = given.trip;
    return step(async () => {
      const needsPrevious = !!extras.reusedDays?.size || (await mayHoldOwnOrder(type, id));
      const previous = needsPrevious ? await readForChange(id, type).catch(() => null) : null;
      const saved = new Map(previous?.dayItineraries.map(([, day]) => [day.id, day]));
      const current = given.days.map((day) => {
        const asSaved = extras.reusedDays?.has(day.id) && saved.get(day.id);
        const { day_index, day_number, date } = day;
        return asSaved ? { ...asSaved, day_index, day_number, date } : day;
      });
      const bundle = makeBundle(given.trip, current, extras, now);
      carryOrderForward(bundle, previous);
      await writeBundle(type, id, bundle);
      told({ tripType: type, tripId: id });
    });
  },

  getTrip: (tripId: number, tripType: string): Promise<OfflineTripBundle | null> =>
    read(tripId, tripType, (bundle) => bundle),

  updateDayOrder: (
    tripId: number,
    tripType: string,
    dayIndex: number,
    ids: readonly (string | number)[],
    state?: DayOrderState,
  ): Promise<DayItinerary | null> =>
    change(tripId, tripType, (bundle) => orderDay(bundle, dayIndex, ids, state)),

  applyServerDay: (
    tripId: number,
    tripType: string,
    dayIndex: number,
    server: DayItinerary,
    state?: DayOrderState,
  ): Promise<DayItinerary | null> =>
    change(tripId, tripType, (bundle) => takeServerDay(bundle, dayIndex, server, state)),

  setDayRouteState: (
    tripId: number,
    tripType: string,
    dayIndex: number,
    state: DayOrderState,
  ): Promise<DayItinerary | null> =>
    change(tripId, tripType, (bundle) => setOrderState(bundle, dayIndex, state)),

  patchDay: (
    tripId: number,
    tripType: string,
    dayIndex: number,
    fields: Partial<DayItinerary>,
  ): Promise<DayItinerary | null> =>
    change(tripId, tripType, (bundle) => patchSavedDay(bundle, dayIndex, fields)),

  /** `edit` answers the days to put in the place of those with the same `day_index`. */
  async updateDays(
    tripId: number,
    tripType: string,
    edit: (days: DayItinerary[]) => DayItinerary[] | null | undefined,
  ): Promise<DayItinerary[]> {
    const put = await change(tripId, tripType, (bundle) => {
      const days = putSavedDays(bundle, edit(bundle.dayItineraries.map(([, day]) => day)) ?? []);
      return days.length ? days : null;
    });
    return put ?? [];
  },

  async replaceDay(
    tripId: number,
    tripType: string,
    dayIndex: number,
    day: DayItinerary,
  ): Promise<DayItinerary | null> {
    const put = { ...day, day_index: dayIndex };
    return (await tripCache.updateDays(tripId, tripType, () => [put]))[0] ?? null;
  },

  getDestinationDetails: (
    tripId: number,
    tripType: string,
    destinationId: number,
  ): Promise<DestinationDetails | null> =>
    read(tripId, tripType, (bundle) => bundle.destinationDetails.get(destinationId)),

  getImageLocalPath: (tripId: number, tripType: string, address: string): Promise<string | null> =>
    read(tripId, tripType, (bundle) => bundle.imagePathMap.get(address)),

  getTripData: (tripId: number, tripType: string): Promise<Trip | null> =>
    read(tripId, tripType, (bundle) => bundle.trip),

  getDayItinerary: (
    tripId: number,
    tripType: string,
    dayIndex: number,
  ): Promise<DayItinerary | null> =>
    read(tripId, tripType, (bundle) => bundle.dayItineraries.get(dayIndex)),

  getDestination: (
    tripId: number,
    tripType: string,
    destinationId: number,
  ): Promise<TripStop | null> =>
    read(tripId, tripType, (bundle) => bundle.destinations.get(destinationId)),

  removeTrip: (tripId: number, tripType: string): Promise<void> =>
    step(() =>
      settleAll([
        offlineTripStore.remove(tripType, tripId),
        removeCopy(copyName(tripType, tripId)),
      ]).finally(() => told({ tripType, tripId })),
    ),

  async getTripCacheInfo(tripId: number, tripType: string): Promise<TripCacheInfo> {
    const found = await load(tripId, tripType);
    return {
      cached: !!found,
      sizeBytes: found?.sizeBytes ?? 0,
      downloadedAt: found?.bundle.downloadedAt ?? null,
      tripUpdatedAt: found?.bundle.trip.updated_at ?? null,
      localChangesPending: !!found?.bundle.dayItineraries.some(([, day]) => day.pendingSync),
      isPartial: !!found?.bundle.stale?.days.length,
    };
  },

  isTripCached: async (tripId: number, tripType: string): Promise<boolean> =>
    (await tripCache.getTripCacheInfo(tripId, tripType)).cached,

  getTripSize: async (tripId: number, tripType: string): Promise<number> =>
    (await offlineTripStore.size(tripType, tripId)) ??
    (await readBundleCopy(tripType, tripId))?.sizeBytes ??
    (await offlineTripStore.size(tripType, tripId)) ??
    0,

  async getAllCachedTripIds(): Promise<TripReference[]> {
    // In this order a copy that is being moved into its file is seen at least once.
    const copies = await listCopies();
    const all = [...(await offlineTripStore.list()), ...copies];
    return [...new Map(all.map((trip) => [copyName(trip.tripType, trip.tripId), trip])).values()];
  },

  clearAll: (): Promise<void> =>
    step(async () => {
      await settleAll([offlineTripStore.clear(), removeAllCopies()]);
      moves.forget();
      told(null);
    }),

  migrateLegacyBundles: async (): Promise<void> => {
    if (offlineTripStore.isAvailable()) await moves.moveAll();
  },

  /** Hears of each copy that was written or removed; null stands for all of them. */
  onChange(listener: (trip: TripReference | null) => void): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },

  /** When every change that was asked for until now is done. */
  whenIdle: (): Promise<void> => step(async () => undefined),
};
