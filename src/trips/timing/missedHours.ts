import type { DayItinerary, TripStop } from '@/records/trip';

import { isOfJourney } from '../facts/hubs';
import { metresBetween, type Position, positionOf } from '../facts/position';
import { estimateLegSeconds, legModeOf } from './legEstimates';
import { BOOKING_GRACE_MINUTES, reservationArrivalBounds } from './reservation';
import type { PlanStop } from './timing.types';
import { toStop } from './toStop';
import { shortestVisitOf } from './visits';
import { withWrittenTime } from './writtenTime';

const NO_DETAILS = { destinationDetails: new Map() };

/** When one is expected at a stop, if it is booked or written. */
function hourOf({ reservation, planned }: PlanStop) {
  if (reservation) {
    const { earliest, latest } = reservationArrivalBounds(reservation);
    return { from: reservation.startMinutes ?? earliest, latest };
  }
  return planned?.is_written ? { from: planned.from, latest: planned.from } : null;
}

function minutesBetween(from: Position | null, to: Position | null, mode?: string | null): number {
  if (!from || !to) return 0;
  return estimateLegSeconds(from, to, legModeOf(metresBetween(from, to), mode)) / 60;
}

/**
 * For each stop the hour, in minutes after midnight, that is booked or written for it and that this
 * order leaves no time for; else null. What comes before counts with its shortest visits, and only from
 * the first such hour on, since everything else can begin earlier.
 */
export function missedHours(day: DayItinerary, stops: readonly TripStop[]): (number | null)[] {
  let free = -Infinity;
  let last: Position | null = null;
  return stops.map((stop) => {
    const read = toStop(withWrittenTime(stop), NO_DETAILS);
    const hour = hourOf(read);
    const at = positionOf(stop);
    const arrival = free + minutesBetween(last, at, day.transportation_mode);
    last = at ?? last;
    free = Math.max(arrival, hour?.from ?? -Infinity) + shortestVisitOf(read);
    // No order changes when one gets to another town, nor by which clock.
    if (isOfJourney(stop)) free = -Infinity;
    return hour && arrival > hour.latest + BOOKING_GRACE_MINUTES ? hour.from : null;
  });
}
