import type { DayItinerary, RoutePoint } from '@/records/trip';
import { kilometresBetween, mapPositionOf } from '@/trips/facts/position';
import { tripDayNow } from '@/trips/timing/tripDayNow';

const TOWN_KM = 20;

/** Who stays where the trip begins for so many days, and a third of all, is seen day by day. */
const LONG_STAY = { days: 2, ofDays: 3 };

const stopsOn = ({ stops_count, destinations }: DayItinerary): number =>
  Number(stops_count ?? destinations?.length) || 0;

/** How many days the trip stays in the town where it begins. */
function daysInFirstTown(route: readonly RoutePoint[], days: readonly DayItinerary[]): number {
  const places = new Map(
    route
      .filter(({ is_at_sea }) => !is_at_sea)
      .map((point) => [point.day_itinerary_id, mapPositionOf(point)]),
  );
  const sea = days.findIndex(({ at_sea }) => at_sea);
  const ashore = days.slice(0, sea < 0 ? undefined : sea);
  const found = ashore.flatMap(({ id }) => places.get(id) ?? []);
  const left = found.findIndex((place) => kilometresBetween(found[0], place) > TOWN_KM);
  return left < 0 ? found.length : left;
}

/** The day with which the film of a trip begins, or null where the whole trip is the better one. */
export function startDayOf(
  route: readonly RoutePoint[],
  days: readonly DayItinerary[],
  trip: Parameters<typeof tripDayNow>[0],
  now: Date,
): number | null {
  const first = (least: number) => days.find((day) => stopsOn(day) >= least)?.id;
  if (days.length === 1) return first(2) ?? null;
  const number = tripDayNow(trip, now);
  const today = number ? days[number - 1] : undefined;
  if (today && stopsOn(today) >= 2) return today.id;

  const stay = daysInFirstTown(route, days);
  const isLong = stay >= LONG_STAY.days && stay * LONG_STAY.ofDays >= days.length;
  return (isLong && (first(3) ?? first(2))) || null;
}
