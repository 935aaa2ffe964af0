import { kilometresBetween, mapPositionOf, type Position } from '@/trips/facts/position';
import { localToday, parseLocalDate } from '@/trips/facts/tripDates';
import { daySchedule } from '@/trips/timing/daySchedule';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';
import { tripClock, zonedTimeToEpoch } from '@/trips/timing/tripClock';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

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

/** The stops of a day at the times of its schedule. Nobody is called away to their bed. */
export function departureStopsOf(plan: OfflineDayPlan): DepartureStop[] {
  return daySchedule(plan).flatMap(({ stop, status, arrivalMinutes }) => {
    const { stopKey: id, name, role } = stop;
    const position = mapPositionOf(stop);
    const at = zonedTimeToEpoch(plan.date, arrivalMinutes, plan.timezone);
    if (!position || at === null || status === 'closed' || role === 'night') return [];
    const { date, minutes } = tripClock(new Date(at));
    return { id, name, ...position, date, arrival: minutesToHHMM(minutes) };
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
