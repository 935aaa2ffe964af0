import type { DayItinerary, Trip } from '@/records/trip';
import { metresBetween, type Position, positionOf } from '@/trips/facts/position';
import { allDaysOf } from '@/trips/facts/tripDays';

const NEAR_M = 1000;

/** Where a watched traveller was last heard of on a day. */
export interface Sign {
  day: DayItinerary;
  place: Position;
  /** 0 when nobody knows. */
  at: number;
  isSos: boolean;
  /** They said themselves that all is well. Backends that can't tell it from a call for help don't say. */
  isFine: boolean;
}

/** The newest sign of these days. */
export function newestSign(days: readonly DayItinerary[]): Sign | null {
  const signs = days.flatMap((day) => {
    const place = day.recent_visited_location;
    const at = Date.parse(day.recent_visited_location_updated_at ?? '') || 0;
    const sos = day.recent_visited_location_sos;
    return place ? { day, place, at, isSos: sos === true, isFine: sos === false } : [];
  });
  return signs.sort((a, b) => b.at - a.at)[0] ?? null;
}

/** The stop of the trip where that was. */
export function stopNear({ place }: Sign, trip: Trip): string | null {
  const near = allDaysOf(trip)
    .flatMap(({ destinations }) => destinations ?? [])
    .flatMap((stop) => {
      const there = positionOf(stop);
      return there ? { name: stop.name ?? null, metres: metresBetween(place, there) } : [];
    })
    .filter(({ metres }) => metres <= NEAR_M)
    .sort((a, b) => a.metres - b.metres)[0];
  return near?.name ?? null;
}
