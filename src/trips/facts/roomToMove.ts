import type { DayItinerary, TripStop } from '@/records/trip';

import { nightIndexOf } from './dayStay';
import { isHub, isOfJourney } from './hubs';

/** The first and the last position that a stop may have. */
export interface Room {
  from: number;
  to: number;
}

/** One leaves from here, and arrives there. Nobody stops in between. */
const isJourney = (from: TripStop | undefined, to: TripStop | undefined): boolean =>
  !!from && !!to && isHub(from) && !from.visit?.way && isHub(to) && !!to.visit?.way;

/** `roomsToMove` for a list in which the night's stay is at `night`, or nowhere with -1. */
export function roomsAround(stops: readonly TripStop[], night: number): (Room | null)[] {
  const isOnWay = (stop: TripStop, at: number) => at !== night && isOfJourney(stop);
  return stops.map((stop, at) => {
    if (at === night || isOnWay(stop, at)) return null;
    // What stands behind the night belongs before it.
    const before = stops.findLastIndex((other, i) => i < at && isOnWay(other, i));
    const next = stops.findIndex((other, i) => i > at && (i === night || isOnWay(other, i)));
    const after = next < 0 ? stops.length : next;
    if (isJourney(stops[before], stops[after])) return { from: before, to: after };
    return before + 1 < after - 1 ? { from: before + 1, to: after - 1 } : null;
  });
}

/**
 * Where in its day each stop may be moved to; null where it keeps its place. The night's stay does, and so
 * do stations, which nothing passes: whoever travels to another town sees its sights after the journey.
 * Only what has come between the two ends of a journey may leave it, to either side.
 */
export const roomsToMove = (
  day: DayItinerary,
  stops: readonly TripStop[] = day.destinations ?? [],
): (Room | null)[] => roomsAround(stops, nightIndexOf(day, stops));
