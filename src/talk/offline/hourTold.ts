import type { ScheduledVisit } from '@/trips/timing/daySchedule';
import { clockText, instantOn } from '@/trips/timing/moments';
import type { Moment } from '@/trips/timing/timing.types';

/** When a visit begins. Who has a table for seven is there earlier, and says seven all the same. */
export function beginOf({ stop, arrival }: ScheduledVisit): Moment {
  const booked = stop.reservation?.startMinutes;
  return booked === undefined ? arrival : { ...arrival, at: instantOn(stop, booked) };
}

export const hourTold = (visit: ScheduledVisit): string => clockText(beginOf(visit));
