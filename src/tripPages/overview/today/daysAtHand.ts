import type { DayItinerary, Trip } from '@/records/trip';
import { findTodayAndTomorrowDays } from '@/trips/facts/tripStructure';

export interface DayAtHand {
  when: 'today' | 'tomorrow' | 'upcoming';
  day: DayItinerary & { date: string };
  /** Of the first day of a trip that is still to come. */
  daysUntilStart?: number;
}

type Shown = { trip: Trip; isOwner: boolean; dateThere: string };

/**
 * Today's day and tomorrow's of a trip that is under way, or the first of one that starts soon, by
 * the calendar of the place. Strangers see them of public trips only.
 */
export function daysAtHand({ trip, isOwner, dateThere }: Shown): DayAtHand[] {
  if (trip.state !== 'planned' || !(isOwner || trip.type === 'public_trip')) return [];
  const near = findTodayAndTomorrowDays(trip, dateThere);
  return (['today', 'tomorrow', 'upcoming'] as const).flatMap((when) => {
    const day = near[when];
    if (!day) return [];
    return { when, day, daysUntilStart: near.upcoming?.daysUntilStart };
  });
}

export const isUnderWay = (page: Shown): boolean => daysAtHand(page)[0]?.when === 'today';
