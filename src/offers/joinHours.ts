import type { OpenWindow, ParsedOpenHours } from '@/records/destination';
import type { DayItinerary, TripStop } from '@/records/trip';
import { isRestaurantType, placeTypesOf } from '@/trips/facts/placeTypes';
import { weekdayKeyOf } from '@/trips/timing/calendarDate';
import { DINNER, LUNCH, mealHours } from '@/trips/timing/meals';
import { dayWindows, hoursForDate } from '@/trips/timing/openHours';

/** Most sights close at five or six. */
const DAYTIME: OpenWindow = [0, 1020];

const isTable = (stop: TripStop): boolean =>
  stop.icon_key === 'restaurant' || isRestaurantType(placeTypesOf(stop));

/**
 * When one would go there while it is open: to a sight by day, to a table for a meal that the day has none for
 * yet.
 */
export function hoursToJoin(
  { icon_key, hours }: { icon_key: string; hours?: ParsedOpenHours | null },
  { date, destinations }: Pick<DayItinerary, 'date' | 'destinations'>,
): OpenWindow[] {
  // Nearly everything is open on Wednesdays.
  const open = dayWindows(hoursForDate(hours, date), date ? weekdayKeyOf(date) : 'we');
  if (icon_key !== 'restaurant') return mealHours(open, [DAYTIME]);
  const tables = (destinations ?? []).filter(isTable);
  const isFree = ([from, to]: OpenWindow) =>
    !tables.some(({ visit }) => visit && from <= visit.from && visit.from < to);
  const meals = [LUNCH, DINNER];
  const free = meals.filter(isFree);
  return mealHours(open, free.length ? free : meals);
}
