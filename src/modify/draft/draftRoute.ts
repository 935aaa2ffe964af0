import type { DayItinerary, RoutePoint } from '@/records/trip';
import { type Position, positionOf } from '@/trips/facts/position';

import type { DraftDay } from './draftDay.types';

/** A point of the overview of a draft's route. */
export type DraftRoutePoint = RoutePoint & { day: number };

/** The ids of a draft's days serve as names here only. */
const idOf = ({ id }: DraftDay) => id as DayItinerary['id'];

/** Where each day ends. A day without stops has no point. */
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

/** On the shorter way, also where that crosses the date line. */
function between(a: Position, b: Position, share: number): Position {
  const around = ((b.longitude - a.longitude + 540) % 360) - 180;
  return {
    latitude: a.latitude + (b.latitude - a.latitude) * share,
    longitude: ((a.longitude + around * share + 540) % 360) - 180,
  };
}

/** Sets the days at sea between the ports before and after them, and ships travellers on. */
export function withAtSeaPoints(
  points: readonly DraftRoutePoint[],
  days: readonly DraftDay[],
): DraftRoutePoint[] {
  const pointOf = (day: DraftDay | undefined) =>
    points.find(({ day_itinerary_id: id }) => !!day && id === idOf(day));
  const isAtSea = (i: number): boolean =>
    !!days[i] &&
    !pointOf(days[i]) &&
    (days[i].at_sea || days[i].overnight_aboard || !!days[i - 1]?.overnight_aboard);

  return days.flatMap((day, i) => {
    const leg = days[i - 1]?.overnight_aboard && { leg_transportation_mode: 'boat' };
    const own = pointOf(day);
    if (own) return { ...own, ...leg };
    if (!isAtSea(i)) return [];
    let [first, last] = [i, i];
    while (isAtSea(first - 1)) first--;
    while (isAtSea(last + 1)) last++;
    const from = positionOf(pointOf(days[first - 1]));
    const to = positionOf(pointOf(days[last + 1]));
    if (!from || !to) return [];
    return {
      ...between(from, to, (i - first + 1) / (last - first + 2)),
      name: day.name,
      place_name: day.name,
      day_itinerary_id: idOf(day),
      is_at_sea: true,
      day: day.day,
      ...leg,
    };
  });
}
