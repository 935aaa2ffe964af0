import { clock } from '@/platform/clock/clock';
import { series } from '@/core/tools/series';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Trip, TripKind } from '@/records/trip';
import { tripKey, type TripRef } from '@/records/tripAddress';

import { bundleMoves } from './bundleMoves';
import {
  listCopies,
  mayHaveChanged,
  readBundleCopy,
  readBundleFile,
  removeAllCopies,
  removeCopy,
  writeBundle,
  type FoundBundle,
} from './bundleStorage';
import { offlineTripStore } from './offlineTripStore';
import { patchSavedDay, putSavedDays } from './savedDays';
import { plainCopy } from './plainCopy';
import { carryPlanForward, takePlan, type PlanNews } from './savedPlan';
import { settleAll } from '@/core/tools/settleAll';
import {
  makeBundle,
  openBundle,
  type CopyPart,
  type OfflineTripBundle,
  type StoredBundle,
  type TripExtras,
  type TripWeatherData,
} from './tripBundle';

export interface TripCacheInfo {
  cached: boolean;
  sizeBytes: number;
  downloadedAt: number | null;
  /** Later changes are news to the traveller. */
  tripUpdatedAt: string | null;
  /** The trip has changed, and was changed here. */
  isEdited?: boolean;
  lacks: readonly CopyPart[];
  /** It may be completed where that costs something. */
  overMobile?: boolean;
}

// Every write goes through this one chain, so that each change reads what the one before wrote.
// Reads don't wait for it: they find the text before a write or the one after it.
const step = series();
const moves = bundleMoves(step);

const listeners = new Set<(trip: TripRef | null) => void>();
const told = (trip: TripRef | null) => [...listeners].forEach((listener) => listener(trip));

async function load(trip: TripRef): Promise<FoundBundle | null> {
  const file = await readBundleFile(trip);
  if (file) return file;
  const copy = await readBundleCopy(trip);
  // A move may have ended between the two looks.
  if (!copy) return readBundleFile(trip);
  void moves.move(trip);
  return copy;
}

/** Older versions of the app have noted only the days. */
const lacksOf = ({ lacks, stale }: StoredBundle): CopyPart[] =>
  lacks ?? (stale?.days.length ? ['days'] : []);

const readForChange = async (trip: TripRef): Promise<StoredBundle | null> =>
  ((await readBundleFile(trip)) ?? (await readBundleCopy(trip)))?.bundle ?? null;

/** Changes the saved copy of a trip. A change that answers null has found nothing to do. */
const change = <T>(trip: TripRef, edit: (bundle: StoredBundle) => T | null): Promise<T | null> =>
  step(async () => {
    const bundle = await readForChange(trip);
    const result = bundle && edit(bundle);
    if (bundle && result !== null) {
      await writeBundle(trip, bundle);
      told(trip);
    }
    return result;
  });

async function read<T>(
  trip: TripRef,
  take: (bundle: OfflineTripBundle) => T | undefined,
): Promise<T | null> {
  const found = await load(trip);
  return (found && take(openBundle(found.bundle))) ?? null;
}

/** The trips that are saved on the phone, each under its own id and type. */
export const tripCache = {
  /**
   * Replaces the saved copy whole. Only what has changed in its days since they were asked for is
   * carried over.
   */
  saveTrip(trip: Trip, days: DayItinerary[], extras: TripExtras = {}): Promise<void> {
    const now = clock.now();
    // What is saved is what was given now, whatever becomes of the caller's records.
    const given = plainCopy({ trip, days });
    const ref = { id: given.trip.id, type: (given.trip.type ?? '') as TripKind };
    return step(async () => {
      const needsPrevious = !!extras.reusedDays?.size || (await mayHaveChanged(ref));
      const previous = needsPrevious ? await readForChange(ref).catch(() => null) : null;
      const saved = new Map(previous?.dayItineraries.map(([, day]) => [day.id, day]));
      const current = given.days.map((day) => {
        const asSaved = extras.reusedDays?.has(day.id) && saved.get(day.id);
        const { day_index, day_number, date } = day;
        return asSaved ? { ...asSaved, day_index, day_number, date } : day;
      });
      const bundle = makeBundle(given.trip, current, extras, now);
      carryPlanForward(bundle, previous);
      await writeBundle(ref, bundle);
      told(ref);
    });
  },

  /** What comes after the copy was written may fail, too. */
  noteLacks: (trip: TripRef, lacks: CopyPart[]): Promise<CopyPart[] | null> =>
    change(trip, (bundle) => (bundle.lacks = lacks)),

  /** Answers whether the copy has learnt anything. */
  takePlan: async (trip: TripRef, news: PlanNews): Promise<boolean> =>
    // Screens go on with the records that they have given.
    !!(await change(trip, (bundle) => takePlan(bundle, plainCopy(news)) || null)),

  /** Of places that have joined the trip since it was saved. */
  putDetails: (trip: TripRef, details: [number, DestinationDetails][]): Promise<unknown> =>
    change(
      trip,
      (bundle) =>
        (bundle.destinationDetails = [...new Map([...bundle.destinationDetails, ...details])]),
    ),

  /** In place of what was foreseen when the trip was saved. */
  keepWeather: (trip: TripRef, days: TripWeatherData['days']): Promise<TripWeatherData | null> =>
    change(trip, (bundle) => {
      const fetchedAt = clock.today().toISOString();
      const tripFromDate = bundle.trip.from_date ?? '';
      return (bundle.weatherData = { days, fetchedAt, tripFromDate });
    }),

  getTrip: (trip: TripRef): Promise<OfflineTripBundle | null> => read(trip, (bundle) => bundle),

  patchTrip: (trip: TripRef, fields: Partial<Trip>): Promise<Trip | null> =>
    change(trip, (bundle) => Object.assign(bundle.trip, fields)),

  patchDay: (
    trip: TripRef,
    dayIndex: number,
    fields: Partial<DayItinerary>,
  ): Promise<DayItinerary | null> =>
    change(trip, (bundle) => patchSavedDay(bundle, dayIndex, fields)),

  /** `edit` answers the days to put in the place of those with the same `day_index`. */
  async updateDays(
    trip: TripRef,
    edit: (days: DayItinerary[]) => DayItinerary[] | null | undefined,
  ): Promise<DayItinerary[]> {
    const put = await change(trip, (bundle) => {
      const days = putSavedDays(bundle, edit(bundle.dayItineraries.map(([, day]) => day)) ?? []);
      if (!days.length) return null;
      bundle.isEdited = true;
      return days;
    });
    return put ?? [];
  },

  getDestinationDetails: (
    trip: TripRef,
    destinationId: number,
  ): Promise<DestinationDetails | null> =>
    read(trip, (bundle) => bundle.destinationDetails.get(destinationId)),

  getTripData: (trip: TripRef): Promise<Trip | null> => read(trip, (bundle) => bundle.trip),

  getDayItinerary: (trip: TripRef, dayIndex: number): Promise<DayItinerary | null> =>
    read(trip, (bundle) => bundle.dayItineraries.get(dayIndex)),

  removeTrip: (trip: TripRef): Promise<void> =>
    step(() =>
      settleAll([offlineTripStore.remove(trip), removeCopy(trip)]).finally(() => told(trip)),
    ),

  async getTripCacheInfo(trip: TripRef): Promise<TripCacheInfo> {
    const found = await load(trip);
    const { trip: saved, knownUpdatedAt, isEdited, overMobile } = found?.bundle ?? {};
    return {
      cached: !!found,
      sizeBytes: found?.sizeBytes ?? 0,
      downloadedAt: found?.bundle.downloadedAt ?? null,
      tripUpdatedAt: knownUpdatedAt ?? saved?.updated_at ?? null,
      isEdited,
      lacks: found ? lacksOf(found.bundle) : [],
      overMobile,
    };
  },

  isTripCached: async (trip: TripRef): Promise<boolean> =>
    (await tripCache.getTripCacheInfo(trip)).cached,

  getTripSize: async (trip: TripRef): Promise<number> =>
    (await offlineTripStore.size(trip)) ??
    (await readBundleCopy(trip))?.sizeBytes ??
    (await offlineTripStore.size(trip)) ??
    0,

  async getAllCachedTripIds(): Promise<TripRef[]> {
    // In this order a copy that is being moved into its file is seen at least once.
    const copies = await listCopies();
    const all = [...(await offlineTripStore.list()), ...copies];
    return [...new Map(all.map((trip) => [tripKey(trip), trip])).values()];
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
  onChange(listener: (trip: TripRef | null) => void): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },

  /** When every change that was asked for until now is done. */
  whenIdle: (): Promise<void> => step(async () => undefined),
};
