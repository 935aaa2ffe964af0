import { network } from '@/platform/network/network';
import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Trip, TripKind, TripStop } from '@/records/trip';

import { loadDetails } from '../copies/loadDetails';
import { tripCache } from '../copies/tripCache';
import { inOrder, orderOf } from '../edits/stopOrder';
import { destinationIdOf, stopKeyOf } from '../facts/stopKey';
import { dateAfter } from '../facts/tripDates';
import { allDaysOf, dateOfDay, dayNumberOf } from '../facts/tripDays';
import { buildOfflineDayPlan } from '../timing/dayPlan';
import { orderPlan } from './orderPlan';

export interface BestOrder {
  /** As they were given when no order is better. */
  stops: TripStop[];
  isBetter: boolean;
  /** On the way. Below 0 when it takes longer to find every door open. */
  savedMinutes: number;
  /** Stops that were closed or too late in the order given, and no longer are. */
  mended: TripStop[];
}

/** For trips that have no dates yet: few places are closed then. */
const WEDNESDAY = '2027-06-09';
/** So long people wait for opening hours. */
const PATIENCE_MS = 2000;

/** The day with these stops, as the phone times it. */
function planOf(
  trip: Trip,
  day: DayItinerary,
  destinationDetails: Map<number, DestinationDetails>,
) {
  const days = allDaysOf(trip);
  const number = dayNumberOf(day, days) ?? 1;
  const from_date = dateAfter(dateOfDay(day, trip) ?? WEDNESDAY, 1 - number);
  const dayItineraries = new Map([...days, day].map((one) => [one.day_index ?? number, one]));
  return buildOfflineDayPlan(
    { trip: { ...trip, from_date }, dayItineraries, destinationDetails, isAsListed: true },
    number,
  );
}

/** What is known of the stops: above all, when they open. */
async function detailsOf({ id, type }: Trip, stops: TripStop[]) {
  const saved = await tripCache.getTrip({ id, type: type as TripKind }).catch(() => null);
  const details = new Map(saved?.destinationDetails);
  const from = { offline: !network.state().online, timeoutMs: PATIENCE_MS };
  const asked = stops.map(async (stop) => {
    const place = destinationIdOf(stop);
    const found = place && !details.has(place) && (await loadDetails(stop, from));
    if (found) details.set(place, found);
  });
  await Promise.all(asked);
  return details;
}

/**
 * Looks for a better order of a day's stops, from where one wakes up to where one sleeps. Booked and
 * written hours, opening hours and meals are kept, and nothing passes a station.
 */
export async function bestOrder(
  trip: Trip,
  day: DayItinerary,
  stops: TripStop[],
): Promise<BestOrder> {
  const asGiven = { stops, isBetter: false, savedMinutes: 0, mended: [] };
  const plan = planOf(trip, { ...day, destinations: stops }, await detailsOf(trip, stops));
  const found = plan && orderPlan(plan, day.location_for_sleep);
  if (!found?.isBetter) return asGiven;
  const named = (keys: string[]) =>
    keys.flatMap((key) => stops.find((stop) => stopKeyOf(stop) === key) ?? []);
  const savedMinutes = Math.round(found.savedSeconds / 60);
  const mended = named(found.mended);
  // To be back earlier is worth no longer way.
  if (savedMinutes <= 0 && !mended.length) return asGiven;
  // What the plan doesn't know stays behind the stop that it followed.
  const ordered = inOrder(stops, orderOf(named(found.order)));
  return { stops: ordered, isBetter: true, savedMinutes, mended };
}
