import { useEffect, useRef } from 'react';

import { pendingAnimationTrip } from '@/core/push/pendingMarks';
import type { Trip } from '@/records/trip';

import type { Overview } from './overview.types';

/** Columns of a split view come and go with every step back, so what they opened outlives them. */
let openedInColumn: string | null = null;

const keyOf = (trip: Trip): string => `${trip.type || 'trip'}:${trip.id}`;

const isOneDay = ({ trip, isLong, isWatching, postPlan }: Overview): boolean =>
  trip.state === 'planned' &&
  trip.day_itineraries?.length === 1 &&
  !isLong &&
  !isWatching &&
  !trip.agency_departure &&
  // Who asked for its film comes for the trip itself.
  !pendingAnimationTrip.has(trip.id) &&
  !postPlan.running &&
  trip.post_plan?.state !== 'running';

/** A trip of one day opens that day, once: who comes back from it wants to see the trip. */
export function useSingleDayOpening(page: Overview | null, inColumn: boolean): void {
  const handled = useRef<string | null>(null);
  useEffect(() => {
    if (!page) return;
    const key = keyOf(page.trip);
    if (key === handled.current) return;
    handled.current = key;
    if (!isOneDay(page) || (inColumn && openedInColumn === key)) return;
    if (inColumn) openedInColumn = key;
    page.openDay(page.trip.day_itineraries![0]);
  });
}
