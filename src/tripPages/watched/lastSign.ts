/*
 * Finds the newest sign of a traveller among the days of a trip and names the stop closest to it.
 * Each day gives at most one sign, and the latest wins. The stops of all days are then measured
 * against its place, not just those of its own day.
 */
import type { Trip } from '@/records/trip';
import { haversine } from '@/trips/facts/haversine';
import { type Position, positionOf } from '@/trips/facts/position';
import { allDaysOf } from '@/trips/facts/tripDays';

const NEAR_M = 1000;

interface LastSign {
  at: number;
  /** The stop of the trip where that was. */
  near: string | null;
  isSos: boolean;
}

/** What a watched traveller was last heard of. */
export function lastSignOf(trip: Trip): LastSign | null {
  const days = allDaysOf(trip);
  const signs = days.flatMap(({ recent_visited_location: place, ...day }) => {
    // A missing time parses to NaN, which drops the day below even when it has a place.
    const at = Date.parse(day.recent_visited_location_updated_at ?? '');
    const isSos = !!day.recent_visited_location_sos;
    return place && !Number.isNaN(at) ? [{ at, place, isSos }] : [];
  });
  const last = signs.sort((a, b) => b.at - a.at)[0];
  if (!last) return null;
  const away = (there: Position): number =>
    haversine(last.place.latitude, last.place.longitude, there.latitude, there.longitude);
  const near = days
    .flatMap(({ destinations }) => destinations ?? [])
    .flatMap((stop) => {
      const there = positionOf(stop);
      return there ? [{ name: stop.name ?? null, metres: away(there) }] : [];
    })
    .filter(({ metres }) => metres <= NEAR_M)
    .sort((a, b) => a.metres - b.metres)[0];
  return { at: last.at, near: near?.name ?? null, isSos: last.isSos };
}
