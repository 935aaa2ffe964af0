import { mapPositionOf, metresBetween, type Position } from '@/trips/facts/position';
import { daySchedule } from '@/trips/timing/daySchedule';
import { clockText } from '@/trips/timing/moments';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';
import { tripClock } from '@/trips/timing/tripClock';

/** What the notice "Time to leave!" carries as its type. */
export const DEPARTURE_NOTICE = 'departure_alert';

const MINUTE = 60_000;

/** A place to be reached at a time. All instants are epoch milliseconds. */
export interface DepartureStop extends Position {
  id: string;
  name: string;
  /** Of its day, "YYYY-MM-DD". */
  date: string;
  /** The number of its day, from 1. */
  dayIndex: number;
  timezone: string;
  arrivesAt: number;
  leavesAt: number;
  /** "09:15": when to leave, as the alarms and the assistant say it. */
  leaveBy: string;
  /** Where the day has the traveller before. */
  from: Position | null;
  /** Where they sleep, and often rest before dinner. */
  bed: Position | null;
}

/** How much earlier a traveller is there. */
const BUFFER_MINUTES = 15;
/** Metres a second, along the straight line. */
const SPEED = 11.1;
/** Whoever is so near is there. */
const THERE_METRES = 250;

/** The stops of a day at the times of its schedule. Nobody is called to their bed, or from the train. */
export function departureStopsOf(plan: OfflineDayPlan): DepartureStop[] {
  const bed = mapPositionOf(plan.stops.find(({ role }) => role === 'night'));
  return daySchedule(plan).flatMap(({ stop, from, isVisited, isRide, arrival, leaveBy }) => {
    const position = mapPositionOf(stop);
    if (!position || !isVisited || isRide || stop.role === 'night') return [];
    return {
      id: stop.stopKey,
      name: stop.name,
      ...position,
      date: plan.date,
      dayIndex: plan.dayIndex,
      timezone: arrival.timezone,
      arrivesAt: arrival.at,
      leavesAt: leaveBy.at,
      leaveBy: clockText(leaveBy),
      from: mapPositionOf(from),
      bed,
    };
  });
}

export const isPending = ({ arrivesAt }: DepartureStop, now: number): boolean => arrivesAt > now;

const travelMinutes = (stop: DepartureStop, at: Position): number =>
  Math.ceil(metresBetween(at, stop) / SPEED / 60);

/** Whether somebody is there already, or has left the stop before and come nearer. */
function hasLeft(stop: DepartureStop, at: Position): boolean {
  const isAt = (place: Position | null) => !!place && metresBetween(at, place) <= THERE_METRES;
  const { from, bed } = stop;
  if (isAt(stop)) return true;
  if (!from || isAt(from) || isAt(bed)) return false;
  return metresBetween(at, stop) < metresBetween(from, stop);
}

/** Whether somebody who is there has to leave now, neither long before nor when it is too late. */
export function isTimeToLeave(stop: DepartureStop, at: Position, now: number): boolean {
  const dateAt = (at: number) => tripClock(new Date(at), stop.timezone).date;
  const isToday = dateAt(stop.arrivesAt) === dateAt(now);
  if (!isToday || hasLeft(stop, at)) return false;
  const travel = travelMinutes(stop, at);
  const slack = (stop.arrivesAt - now) / MINUTE - BUFFER_MINUTES;
  const earliest = travel < BUFFER_MINUTES ? BUFFER_MINUTES : travel + BUFFER_MINUTES;
  return travel <= slack && (slack <= earliest || stop.leavesAt <= now);
}

/** Whether the way is longer than the plan thinks, so that its time to leave is too late. */
export const isFarther = (stop: DepartureStop, at: Position): boolean =>
  stop.arrivesAt - travelMinutes(stop, at) * MINUTE < stop.leavesAt;
