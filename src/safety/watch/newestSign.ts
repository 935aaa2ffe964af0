import type { DayItinerary } from '@/records/trip';
import { type Position, positionOf } from '@/trips/facts/position';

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
    const place = positionOf(day.recent_visited_location);
    const at = Date.parse(day.recent_visited_location_updated_at ?? '') || 0;
    const sos = day.recent_visited_location_sos;
    return place ? [{ day, place, at, isSos: sos === true, isFine: sos === false }] : [];
  });
  return signs.sort((a, b) => b.at - a.at)[0] ?? null;
}
