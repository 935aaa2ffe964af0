import type { DayItinerary, Trip } from '@/records/trip';
import { daysNear, type KnownDetails } from '@/trips/timing/daysNear';

export interface DayAtHand {
  when: 'today' | 'tomorrow' | 'upcoming';
  day: DayItinerary & { date: string };
  /** Of the first day of a trip that is still to come. */
  daysUntilStart?: number;
}

type Shown = { trip: Trip; isOwner: boolean; townDetails?: KnownDetails };

const NONE: KnownDetails = new Map();

/**
 * Today's day and tomorrow's of a trip that is under way, or the first of one that starts soon, by
 * the calendar of the place. Strangers see them of public trips only.
 */
export function daysAtHand({ trip, isOwner, townDetails = NONE }: Shown): DayAtHand[] {
  if (trip.state !== 'planned' || !(isOwner || trip.type === 'public_trip')) return [];
  const near = daysNear(trip, townDetails);
  return (['today', 'tomorrow', 'upcoming'] as const).flatMap((when) => {
    const day = near[when];
    if (!day) return [];
    return { when, day, daysUntilStart: near.upcoming?.daysUntilStart };
  });
}

export const isUnderWay = (page: Shown): boolean => daysAtHand(page)[0]?.when === 'today';
