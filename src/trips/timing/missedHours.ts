import type { DayItinerary, TripStop } from '@/records/trip';

import { isHub, isOfJourney } from '../facts/hubs';
import { metresBetween, type Position, positionOf } from '../facts/position';
import { estimateLegSeconds, legModeOf } from './legEstimates';
import { mealAt } from './meals';
import { BOOKING_GRACE_MINUTES, hhmmToMinutes, reservationArrivalBounds } from './reservation';
import type { PlanStop } from './timing.types';
import { toStop } from './toStop';
import { shortestVisitOf } from './visits';
import { withWrittenTime } from './writtenTime';

const NO_DETAILS = { destinationDetails: new Map() };
/** Nobody is out earlier unless the plan or a booking says so. */
const MORNING = 420;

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

/** Whoever arrives from elsewhere isn't in town before the plan has them there. */
function morningOf({ location_to_start: start }: DayItinerary, stops: readonly TripStop[]): number {
  const hours = stops.flatMap(({ visit }) => visit?.from ?? []);
  return start && isHub(start) && hours.length ? Math.min(...hours) : MORNING;
}

/** When a visit that has no hour can begin at the earliest. */
function earliestAt(stop: TripStop, { planned, role }: PlanStop, morning: number): number {
  const opens = hhmmToMinutes(stop.first_opening_time) ?? 0;
  const meal = role === 'table' && planned ? mealAt(planned.from)[0] : 0;
  return Math.min(planned?.from ?? Infinity, Math.max(morning, opens, meal));
}

/**
 * For each stop the hour, in minutes after midnight, that is booked or written for it and that this
 * order leaves no time for; else null. What comes before counts as early and as short as it can be.
 */
export function missedHours(day: DayItinerary, stops: readonly TripStop[]): (number | null)[] {
  const morning = morningOf(day, stops);
  let free = -Infinity;
  let last: Position | null = null;
  return stops.map((stop) => {
    const read = toStop(withWrittenTime(stop), NO_DETAILS);
    const hour = hourOf(read);
    const at = positionOf(stop);
    const arrival = free + minutesBetween(last, at, day.transportation_mode);
    last = at ?? last;
    const begins = hour?.from ?? earliestAt(stop, read, morning);
    free = Math.max(arrival, begins) + shortestVisitOf(read);
    // No order changes when one gets to another town, nor by which clock.
    if (isOfJourney(stop)) free = read.planned?.way ? read.planned.from : -Infinity;
    return hour && arrival > hour.latest + BOOKING_GRACE_MINUTES ? hour.from : null;
  });
}

/**
 * The stops as somebody visits them who keeps these hours: one that would miss its hour goes before
 * what the plan has later, though not to another town.
 */
export function inTimeForHours(day: DayItinerary, stops: readonly TripStop[]): TripStop[] {
  const missed = missedHours(day, stops).map((hour, i) => (isOfJourney(stops[i]) ? null : hour));
  const ordered = stops.filter((_, i) => missed[i] === null);
  stops.forEach((stop, i) => {
    const hour = missed[i];
    if (hour === null) return;
    const town = ordered.indexOf(stops.slice(0, i).findLast(isOfJourney)!) + 1;
    const isEarlier = ({ visit }: TripStop) => !!visit && visit.from <= hour;
    const next = ordered.findIndex((other, at) => at >= town && !isEarlier(other));
    ordered.splice(next < 0 ? ordered.length : next, 0, stop);
  });
  return ordered;
}
