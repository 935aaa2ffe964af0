import { onMostDays, windowsOn, type DayFrame } from '../guide/openHours';
import type { CityRecord, DayTrip } from '../guide/places.types';
import type { Taste } from '../reading/wish.types';
import type { DayPlace } from './dayTask.types';
import type { TimedItem } from './schedule.types';
import { sightWorth, suits } from './sightWorth';

/** People who leave town for the day leave at eight, unless they sleep in. */
const leaving = 480;
const lateStart = 600;

/** Nobody rides an hour for one statue: they see the town round it as well. */
const shortestVisit = 180;

/** The visit of a day trip with its hours there, or null where the day has no room for it. */
function timedDayTrip(trip: DayTrip, day: DayFrame, start = 0): TimedItem<DayPlace> | null {
  const leaves = start > lateStart ? start : leaving;
  for (const [open, close] of windowsOn(trip, day)) {
    const from = Math.ceil(Math.max(open, leaves + trip.travel_minutes) / 5) * 5;
    if (from > 750 || from + trip.minutes > close) continue;
    const minutes = Math.min(Math.max(trip.minutes, shortestVisit), close - from);
    const item = {
      at: trip,
      minutes,
      windows: windowsOn(trip, day),
      best: trip.best,
    };
    return { ...item, what: { type: 'day_trip', place: trip }, from, to: from + minutes };
  }
  return null;
}

/** Whoever has named it sees it also where one weekday has other hours, which the plan says. */
export const wantedDayTrip = (trip: DayTrip, day: DayFrame, { named }: Taste, start: number) =>
  timedDayTrip(trip, day, start) ??
  (named.includes(trip.id) ? timedDayTrip(trip, onMostDays(day), start) : null);

/** Which trip out of town suits the day best. */
export function chooseDayTrip(
  trips: DayTrip[],
  city: CityRecord,
  day: DayFrame,
  taste: Taste,
  start: number,
): DayTrip | null {
  const value = (trip: DayTrip, rank: number) =>
    sightWorth(trip, rank, taste, city, day) +
    // Nobody comes home from Lisbon without Sintra for the food of another town.
    (trip.tags.includes('iconic_sites') ? 30 : 0) -
    trip.travel_minutes / (taste.kids > 0 || taste.pace === 'relaxed' ? 3 : 6);
  const fitting = trips
    .map((trip, rank) => ({ trip, value: value(trip, rank) }))
    .filter(
      ({ trip }) => suits(trip, taste, day) && wantedDayTrip(trip, day, taste, start) !== null,
    )
    .sort((a, b) => b.value - a.value);
  return fitting[0]?.trip ?? null;
}
