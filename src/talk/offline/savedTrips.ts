import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { MIN_MATCH_SCORE, pickBest } from '@/sentences/pickBest';
import { nameMatcher, type NameMatcher } from '@/sentences/nameMatcher';
import type { DayItinerary, Trip, TripStop } from '@/records/trip';
import { tripKey, type TripRef } from '@/records/tripAddress';
import { copiesOf } from '@/trips/copies/copiesOf';
import { placesOfDay, type OfflineTripBundle } from '@/trips/copies/tripBundle';
import { tripCache } from '@/trips/copies/tripCache';
import { overlayQueuedPlaces, queuedEdits } from '@/trips/edits/placeQueue';
import { isNear, mapPositionOf } from '@/trips/facts/position';
import { stopKeyOf } from '@/trips/facts/stopKey';
import {
  calculateEndDate,
  currentTripDayIndex,
  localToday,
  parseLocalDate,
} from '@/trips/facts/tripDates';
import type { TripToTime } from '@/trips/timing/dayPlan';
import { dateOnTrip, type KnownDetails } from '@/trips/timing/daysNear';
import { lastSeen } from '@/trips/timing/lastSeen';
import { tripDayNow } from '@/trips/timing/tripDayNow';
import { allDaysOf, dayCountOf, dayNumberOf } from '@/trips/facts/tripDays';

export interface SavedTrip {
  ref: TripRef;
  bundle: OfflineTripBundle & TripToTime;
}

export interface SavedPlace {
  stop: TripStop;
  trip: SavedTrip;
  day: DayItinerary;
}

/** One request looks through the trips several times. Longer than this they would only fill the memory. */
const CACHED_TRIPS_TTL_MS = 10_000;

let held: { key: string; trips: Promise<SavedTrip[]>; endWait: () => void } | null = null;

function forgetTrips(): void {
  held?.endWait();
  held = null;
}
tripCache.onChange(forgetTrips);
queuedEdits.subscribeVoid(forgetTrips);

/** The days with what the traveller has changed since, and the backend doesn't know yet. */
async function daysNow(ref: TripRef, { dayItineraries: saved }: OfflineTripBundle) {
  const days = await overlayQueuedPlaces(ref, [...saved.values()]);
  return new Map([...saved.keys()].map((index, i) => [index, days[i]]));
}

/** Those of these trips that can be read and are the traveller's to see. */
export async function readTrips(refs: TripRef[]): Promise<SavedTrip[]> {
  const userId = session.store.getState().user?.id;
  // The copies of an account stay on the phone while a guest uses it.
  const isOwn = userId ? await copiesOf(userId) : () => true;
  const bundles = await Promise.all(refs.map((ref) => tripCache.getTrip(ref).catch(() => null)));
  const traveller = await lastSeen();
  const found = refs.map(async (ref, i) => {
    const bundle = bundles[i];
    if (!bundle || (ref.type === 'user_trip' && !isOwn(bundle.trip))) return [];
    return { ref, bundle: { ...bundle, traveller, dayItineraries: await daysNow(ref, bundle) } };
  });
  return (await Promise.all(found)).flat();
}

/** All saved trips, whole. Who needs few of them takes `readTrips`. */
export async function loadCachedTrips(): Promise<SavedTrip[]> {
  const refs = await tripCache.getAllCachedTripIds();
  const userId = session.store.getState().user?.id;
  const key = [userId, ...refs.map(tripKey)].join();
  if (held?.key === key) return held.trips;
  forgetTrips();
  held = { key, trips: readTrips(refs), endWait: clock.after(CACHED_TRIPS_TTL_MS, forgetTrips) };
  return held.trips;
}

/** Whether the phone is where this trip leads. Null where it doesn't know. */
export function isThere({ bundle: { traveller, dayItineraries } }: SavedTrip): boolean | null {
  if (!traveller) return null;
  const places = [...dayItineraries.values()].flatMap(placesOfDay);
  return isNear(
    traveller,
    places.flatMap((place) => mapPositionOf(place) ?? []),
  );
}

/** The trip that the traveller has open comes first, then those where they are, and own trips before those of others. */
export function inOrder(trips: SavedTrip[], tripId?: string): SavedTrip[] {
  const rank = (trip: SavedTrip) => {
    if (trip.ref.type !== 'user_trip') return 3;
    if (String(trip.ref.id) === String(tripId)) return 0;
    return isThere(trip) ? 1 : 2;
  };
  return [...trips].sort((a, b) => rank(a) - rank(b));
}

/** The places of the trips, each with the first day that has it. */
export const cachedDestinations = (trips: readonly SavedTrip[]): SavedPlace[] =>
  trips.flatMap((trip) => {
    const places = new Map<string, SavedPlace>();
    for (const day of trip.bundle.dayItineraries.values())
      for (const stop of placesOfDay(day)) {
        const key = stopKeyOf(stop);
        if (key && !places.has(key)) places.set(key, { stop, trip, day });
      }
    return [...places.values()];
  });

/** A day by its number as people count, whichever number its trip begins with. */
export function savedDay({ bundle }: SavedTrip, number: number): DayItinerary | undefined {
  const days = [...bundle.dayItineraries.values()];
  // Some days of the trip may be missing on the phone.
  const known = [...allDaysOf(bundle.trip), ...days];
  return days.find((day) => dayNumberOf(day, known) === number);
}

type DatedTrip = Parameters<typeof dayCountOf>[0] & Pick<Trip, 'timezone'>;

/** Which day of a trip a date is, from 1. */
export function dayNumberOn(
  date: string,
  { bundle: { trip } }: { bundle: { trip: DatedTrip } },
): number | null {
  const start = trip.from_date?.slice(0, 10);
  const end = trip.to_date?.slice(0, 10) || calculateEndDate(start, dayCountOf(trip));
  return currentTripDayIndex(start, end, parseLocalDate(date) ?? clock.today());
}

/** Today where the first of these trips is that is under way, and without one on the phone. */
export function todayOn(
  ...bundles: { trip: DatedTrip; destinationDetails?: KnownDetails }[]
): string {
  const now = clock.today();
  const there = bundles.flatMap((bundle) => {
    const date = dateOnTrip(bundle.trip, now, bundle.destinationDetails ?? new Map());
    return dayNumberOn(date, { bundle }) ? date : [];
  });
  return there[0] ?? localToday(now);
}

const highest = (scores: number[]) => Math.max(0, ...scores);

/** A trip may also be called by one of its places, but its own name counts more. */
const PLACE_WEIGHT = 0.85;

export function scoreTrip(matches: NameMatcher, trip: SavedTrip): number {
  const { name, region } = trip.bundle.trip;
  const own = highest([matches(name), matches(region)]);
  if (own === 1) return own;
  const places = cachedDestinations([trip]).map(({ stop }) =>
    highest([stop.name, stop.en_name, stop.region].map(matches)),
  );
  return Math.max(own, PLACE_WEIGHT * highest(places));
}

export const scoreDestination = (matches: NameMatcher, { stop }: SavedPlace): number =>
  highest([stop.name, stop.en_name, stop.place_name, ...(stop.other_names ?? [])].map(matches));

/** Whoever is on the way means a place of this trip before all others. */
export const tripsUnderWay = (trips: readonly SavedTrip[]): SavedTrip[] =>
  trips.filter(({ bundle: { trip, dayItineraries } }) =>
    tripDayNow({
      ...trip,
      to_date: trip.to_date || calculateEndDate(trip.from_date, dayCountOf(trip)),
      day_itineraries: [...dayItineraries.values()],
    }),
  );

export interface Named<T> {
  /** Whether anything was said that could be a name. */
  named: boolean;
  /** The likeliest first. */
  picked: T[];
  /** Whether each word that was said fits: "Puerto Rico" is no Puerto Vallarta. */
  isSure: (item: T) => boolean;
}

/** Finds what was called by a name, said alone or within a whole request. */
export function findNamed<T>(
  items: readonly T[],
  score: (matches: NameMatcher, item: T) => number,
  ...queries: (string | undefined)[]
): Named<T> {
  const matches = nameMatcher(...queries);
  const scored = matches.named ? items.map((item) => ({ item, score: score(matches, item) })) : [];
  const fits = (word: string, item: T) => {
    const matchesWord = nameMatcher(word);
    return !matchesWord.named || score(matchesWord, item) >= MIN_MATCH_SCORE;
  };
  return {
    named: matches.named,
    picked: pickBest(scored),
    isSure: (item) =>
      queries.some(
        (query) => query?.trim() && query.split(/\s+/).every((word) => fits(word, item)),
      ),
  };
}
