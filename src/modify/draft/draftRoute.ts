import type { DayItinerary, RoutePoint } from '@/records/trip';
import { overviewRoute } from '@/trips/facts/overviewRoute';

import type { DraftDay } from './draftDay.types';

/** Where a day of a draft ends. */
type DraftRoutePoint = RoutePoint & { day: number };

/** The ids of a draft's days serve as names here only. */
const idOf = ({ id }: DraftDay) => id as DayItinerary['id'];

/** A day without stops has no point. */
export const buildRouteFromDraft = (days: readonly DraftDay[]): DraftRoutePoint[] =>
  days.flatMap((day) => {
    const last = day.stops.at(-1);
    if (!last) return [];
    return {
      name: last.name,
      place_name: last.place_name,
      formatted_address: last.address,
      region: last.region,
      latitude: last.latitude ?? last.lat,
      longitude: last.longitude ?? last.lng,
      day_itinerary_id: idOf(day),
      day: day.day,
    };
  });

/** Sets the days at sea between the ports before and after them, and says how people travel on. */
export const withAtSeaPoints = (
  points: readonly RoutePoint[],
  days: readonly DraftDay[],
): RoutePoint[] =>
  overviewRoute(
    points,
    days.map((day) => ({ ...day.raw, ...day, id: idOf(day) })),
  );
