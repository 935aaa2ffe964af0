/*
 * Picks the closest destination with a known position from all days of a trip, and answers its
 * name if it lies within 1000 metres.
 */
import type { Trip } from '@/records/trip';
import { metresBetween, type Position, positionOf } from '@/trips/facts/position';
import { allDaysOf } from '@/trips/facts/tripDays';

const NEAR_M = 1000;

/** The stop of a trip near where its traveller was heard of. */
export function stopNear(place: Position, trip: Trip): string | null {
  const near = allDaysOf(trip)
    .flatMap(({ destinations }) => destinations ?? [])
    .flatMap((stop) => {
      const there = positionOf(stop);
      return there ? { name: stop.name ?? null, metres: metresBetween(place, there) } : [];
    })
    .filter(({ metres }) => metres <= NEAR_M)
    .sort((a, b) => a.metres - b.metres)[0];
  // A nameless stop at 200 m gives null, even with a named one at 300 m.
  return near?.name ?? null;
}
