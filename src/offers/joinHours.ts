import type { OpenWindow } from '@/records/destination';
import type { TripStop } from '@/records/trip';
import { isRestaurantType, placeTypesOf } from '@/trips/facts/placeTypes';
import { DINNER, LUNCH } from '@/trips/timing/meals';

/** Offers don't say when they are open. Most sights close at five or six. */
const DAYTIME: OpenWindow = [0, 1020];

/** When one would go there: to a sight by day, to a table for a meal that the day has none for yet. */
export function hoursToJoin(icon: string, stops: TripStop[]): OpenWindow[] {
  if (icon !== 'restaurant') return [DAYTIME];
  const tables = stops.filter((stop) => isRestaurantType(placeTypesOf(stop)));
  const isFree = ([from, to]: OpenWindow) =>
    !tables.some(({ visit }) => visit && from <= visit.from && visit.from < to);
  const meals = [LUNCH, DINNER];
  const free = meals.filter(isFree);
  return free.length ? free : meals;
}
