import type { DayItinerary } from '@/records/trip';
import { kilometresBetween, mapPositionOf, type Position } from '@/trips/facts/position';
import { openingTimeOf } from '@/trips/facts/openingTime';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { localToday, parseLocalDate } from '@/trips/facts/tripDates';
import { hhmmToMinutes } from '@/trips/timing/reservation';

/** What the notice "Time to leave!" carries as its type. */
export const DEPARTURE_NOTICE = 'departure_alert';

/** A place to be reached at a time. Date and time are those of the phone. */
export interface DepartureStop extends Position {
  id: string;
  name: string;
  /** "YYYY-MM-DD" */
  date: string;
  /** "09:30" */
  arrival: string;
}

/** How much earlier a traveller is there. */
export const BUFFER_MINUTES = 15;
/** Metres a second, along the straight line. */
const SPEED = 11.1;
/** Whoever is so near is there. */
const THERE_METRES = 250;

/** The least that a stop takes. */
const VISIT_MINUTES = 60;

/**
 * The stops for whose opening the traveller would wait, to be reached when they open. A stop that has
 * long been open when its turn comes is none: nobody leaves a museum in the morning for dinner.
 */
export function departureStopsOf({ destinations }: DayItinerary, date: string): DepartureStop[] {
  let free = 0;
  return (destinations ?? []).flatMap((stop) => {
    const [id, position, arrival] = [stopKeyOf(stop), mapPositionOf(stop), openingTimeOf(stop)];
    const opens = hhmmToMinutes(arrival) ?? 0;
    const isAwaited = opens >= free;
    free = Math.max(free, opens) + VISIT_MINUTES;
    return id && position && arrival && isAwaited
      ? { id, name: stop.name ?? '', ...position, date, arrival }
      : [];
  });
}

function minutesUntil({ date, arrival }: DepartureStop, now: number): number {
  const [hours, minutes] = arrival.split(':').map(Number);
  const at = parseLocalDate(date)?.setHours(hours, minutes) ?? NaN;
  return (at - now) / 60_000;
}

export const isPending = (stop: DepartureStop, now: number): boolean => minutesUntil(stop, now) > 0;

/** Whether somebody who is there has to leave now, neither long before nor when it is too late. */
export function isTimeToLeave(stop: DepartureStop, from: Position, now: number): boolean {
  if (stop.date !== localToday(new Date(now))) return false;
  const metres = 1000 * kilometresBetween(from, stop);
  if (metres <= THERE_METRES) return false;
  const travel = Math.ceil(metres / SPEED / 60);
  const slack = minutesUntil(stop, now) - BUFFER_MINUTES;
  const earliest = travel < BUFFER_MINUTES ? BUFFER_MINUTES : travel + BUFFER_MINUTES;
  return travel <= slack && slack <= earliest;
}
