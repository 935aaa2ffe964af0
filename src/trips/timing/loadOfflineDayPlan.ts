import { clock } from '@/platform/clock/clock';
import { tripKey, type TripRef } from '@/records/tripAddress';

import type { OfflineTripBundle } from '../copies/tripBundle';
import { tripCache } from '../copies/tripCache';
import { overlayQueuedPlaces } from '../edits/placeQueue';
import { mayEditDay } from '../facts/mayEditDay';
import { calculateEndDate, dateAfter, toLocalDateString } from '../facts/tripDates';
import { buildOfflineDayPlan, dayIndexFor, todaysPlan, type TripToTime } from './dayPlan';
import { dateOnTrip } from './daysNear';
import { lastSeen } from './lastSeen';
import type { OfflineDayPlan } from './timing.types';

const savedTrips = (): Promise<TripRef[]> => tripCache.getAllCachedTripIds().catch(() => []);

/** With the changes that still wait to be sent. */
async function openSaved(trip: TripRef): Promise<(OfflineTripBundle & TripToTime) | null> {
  const bundle = await tripCache.getTrip(trip).catch(() => null);
  if (!bundle) return null;
  const days = await overlayQueuedPlaces(trip, [...bundle.dayItineraries.values()]);
  const dayItineraries = new Map(days.map((day) => [day.day_index as number, day]));
  return { ...bundle, dayItineraries, traveller: await lastSeen() };
}

interface Options {
  now?: number;
  /** Another day than today, as the phone's calendar has it. */
  target?: Date;
  /** Comes first when several trips have a day then. */
  preferTripId?: number | null;
}

/** The day of a saved trip that is today, or null. Needs no network and never fails. */
export async function loadOfflineDayPlan({
  now = clock.now(),
  target,
  preferTripId,
}: Options = {}): Promise<OfflineDayPlan | null> {
  const trips = await savedTrips();
  const isPreferred = ({ id }: { id: number }) => id === preferTripId;
  const ordered = [...trips.filter(isPreferred), ...trips.filter((trip) => !isPreferred(trip))];
  // One after another: saved trips are large, and the first one most often has the day.
  for (const trip of ordered) {
    const bundle = await openSaved(trip);
    const index = bundle && target && dayIndexFor(bundle, toLocalDateString(target));
    const plan = target
      ? index && buildOfflineDayPlan(bundle, index)
      : bundle && todaysPlan(bundle, new Date(now));
    if (plan) return plan;
  }
  return null;
}

/** So long the phone may stay in a pocket on the way: what rings meanwhile has to be known before. */
const DAYS_AHEAD = 3;

/** Between which dates saved trips lie, so that only those at hand are opened each time. */
const spans = new Map<string, { from: string; to: string }>();
tripCache.onChange((trip) => void (trip ? spans.delete(tripKey(trip)) : spans.clear()));

const isAtHand = ({ from, to }: { from: string; to: string }, now: number): boolean => {
  const today = toLocalDateString(new Date(now));
  // A day more on either side, since it may be another date where the trip is.
  return from <= dateAfter(today, DAYS_AHEAD + 1)! && to >= dateAfter(today, -2)!;
};

interface DaysAtHand {
  tripId: number;
  today: OfflineDayPlan | null;
  /** From tomorrow on, as far as there are plans. */
  ahead: OfflineDayPlan[];
}

/** Today where the trip is, and the days after it by the calendar: one of a clock change isn't 24 hours long. */
function nextDays(bundle: TripToTime, now: Date) {
  const today = todaysPlan(bundle, now);
  const { trip, dayItineraries, destinationDetails } = bundle;
  const whole = { ...trip, day_itineraries: [...dayItineraries.values()] };
  const date = today?.date ?? dateOnTrip(whole, now, destinationDetails);
  const ahead = Array.from({ length: DAYS_AHEAD }, (_, i) => {
    const index = dayIndexFor(bundle, dateAfter(date, i + 1)!);
    return (index && buildOfflineDayPlan(bundle, index)) || [];
  });
  return { today, ahead: ahead.flat() };
}

/**
 * Today and the next days on each saved trip that this traveller may change. What the backend has let
 * others do who have saved trips on this phone doesn't count with `ownOnly`.
 */
export async function loadDaysAtHand(
  userId: number | undefined,
  { ownOnly = false }: { ownOnly?: boolean } = {},
): Promise<DaysAtHand[]> {
  const now = clock.now();
  const found: DaysAtHand[] = [];
  for (const ref of await savedTrips()) {
    const span = spans.get(tripKey(ref));
    if (ref.type !== 'user_trip' || (span && !isAtHand(span, now))) continue;
    const bundle = await openSaved(ref);
    if (!bundle) continue;
    const { trip, dayItineraries } = bundle;
    const days = [...dayItineraries.values()];
    const to = calculateEndDate(trip.from_date, trip.no_of_days || days.length);
    if (trip.from_date && to) spans.set(tripKey(ref), { from: trip.from_date, to });
    const isTheirs = ownOnly
      ? trip.user_id === userId
      : days.some((day) => mayEditDay(day, trip, ref.type, userId));
    if (!isTheirs) continue;
    const { today, ahead } = nextDays(bundle, new Date(now));
    if (today || ahead.length) found.push({ tripId: ref.id, today, ahead });
  }
  return found;
}
