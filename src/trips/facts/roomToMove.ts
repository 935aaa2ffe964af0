import type { DayItinerary, TripStop } from '@/records/trip';

import { nightIndexOf } from './dayStay';
import { isOfJourney } from './hubs';

/** The first and the last position that a stop may have. */
export interface Room {
  from: number;
  to: number;
}

/**
 * Where in its day each stop may be moved to; null where it keeps its place. The night's stay does, and so
 * do stations, which nothing passes: whoever travels to another town sees its sights after the journey.
 */
export function roomsToMove(
  day: DayItinerary,
  stops: readonly TripStop[] = day.destinations ?? [],
): (Room | null)[] {
  const night = nightIndexOf(day, stops);
  const isFixed = (stop: TripStop, at: number) => at === night || isOfJourney(stop);
  return stops.map((stop, at) => {
    if (isFixed(stop, at)) return null;
    const from = stops.findLastIndex((other, i) => i < at && isFixed(other, i)) + 1;
    const end = stops.findIndex((other, i) => i > at && isFixed(other, i));
    const to = (end < 0 ? stops.length : end) - 1;
    return from < to ? { from, to } : null;
  });
}
