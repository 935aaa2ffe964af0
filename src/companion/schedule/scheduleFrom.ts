import type { WeekdayKey } from '@/records/destination';
import type { PlanStop } from '@/trips/timing/timing.types';

import type { ScheduledStop } from './schedule.types';
import { isMissed, visitOf } from './visits';

/** The stops that are left of a day, with what it takes to time them. */
export interface StopsAhead {
  /** With their hours for the date. */
  stops: PlanStop[];
  /** Entry i leads to stop i. */
  legDurationsSeconds: readonly number[];
  dayKey: WeekdayKey;
  minVisitMinutes?: number | null;
  travelBufferMinutes?: number | null;
}

export const DEFAULT_MIN_VISIT_MINUTES = 60;
const DEFAULT_TRAVEL_BUFFER_MINUTES = 5;
const DAY = 1440;

export const legMinutes = (seconds: number | undefined, buffer?: number | null): number =>
  Math.round((seconds ?? 0) / 60) + (buffer ?? DEFAULT_TRAVEL_BUFFER_MINUTES);

/** How the rest of the day goes for somebody who leaves at `departure`. */
export function simulate(departure: number, ahead: StopsAhead): ScheduledStop[] {
  let time = departure;
  return ahead.stops.map((stop, i) => {
    const travelMinutes = legMinutes(ahead.legDurationsSeconds[i], ahead.travelBufferMinutes);
    const arrivalMinutes = time + travelMinutes;
    const wanted = ahead.minVisitMinutes ?? DEFAULT_MIN_VISIT_MINUTES;
    const visit = visitOf(stop, arrivalMinutes, ahead.dayKey, wanted);
    time = visit.departure;
    return {
      id: stop.id,
      stopKey: stop.stopKey,
      name: stop.name,
      arrivalMinutes,
      startMinutes: visit.visitStart,
      departureMinutes: visit.departure,
      visitMinutes: visit.departure - visit.visitStart,
      travelMinutes,
      waitMinutes: visit.waitMinutes,
      ...(visit.opensAtMinutes !== undefined && { opensAtMinutes: visit.opensAtMinutes }),
      ...(visit.closesAtMinutes !== undefined && { closesAtMinutes: visit.closesAtMinutes }),
      status: visit.status,
      ...(stop.reservation && { reservation: stop.reservation }),
    };
  });
}

function isKept({ reservation, status, arrivalMinutes, closesAtMinutes }: ScheduledStop): boolean {
  if (reservation && status !== 'closed') return !isMissed(reservation, arrivalMinutes);
  // No departure opens a place that is closed all day.
  if (status === 'closed') return closesAtMinutes === undefined;
  return status !== 'tight';
}

/** A booking that can't be kept any more must not hurry the traveller: the place's hours count. */
function withoutLostBookings(ahead: StopsAhead, scheduled: ScheduledStop[]): StopsAhead {
  const isLost = ({ reservation, status, arrivalMinutes }: ScheduledStop) =>
    !!reservation && (status === 'closed' || isMissed(reservation, arrivalMinutes));
  const stops = ahead.stops.map((stop, i) =>
    isLost(scheduled[i]) ? { ...stop, reservation: undefined } : stop,
  );
  return { ...ahead, stops };
}

/**
 * The rest of the day by leaving now, and the latest departure with which all of it still works:
 * null when it doesn't even by leaving now.
 */
export function scheduleFrom(now: number, ahead: StopsAhead) {
  const scheduled = simulate(now, ahead);
  const wanted = withoutLostBookings(ahead, scheduled);
  const works = (departure: number) => simulate(departure, wanted).every(isKept);
  if (!works(now)) return { scheduled, latestDeparture: null };
  let [low, high] = [now, DAY];
  while (low < high) {
    const middle = Math.floor((low + high + 1) / 2);
    if (works(middle)) low = middle;
    else high = middle - 1;
  }
  return { scheduled, latestDeparture: low };
}
