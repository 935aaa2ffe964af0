import type { OpenWindow } from '@/records/destination';
import { TRAVEL_BUFFER } from '@/records/ways';

import { weekdayKeyOf } from './calendarDate';
import { DINNER, LUNCH, mealAt, mealHours } from './meals';
import { instantOn } from './moments';
import { stopOnDate } from './openHours';
import { reservationArrivalBounds } from './reservation';
import type { DayStop, Moment, OfflineDayPlan } from './timing.types';
import { shortestVisitOf, type StopStatus, visitOf, windowsOf } from './visits';

export type DayToTime = Pick<OfflineDayPlan, 'stops' | 'legDurationsSeconds' | 'aboardBy'> &
  Partial<Pick<OfflineDayPlan, 'dayIndex'>>;

/** A stop of a day, with the way there. */
export interface ScheduledVisit {
  stop: DayStop;
  /** The stop before. */
  from: DayStop;
  leaveBy: Moment;
  travelMinutes: number;
  /** False where the way is a guess, since one of its ends isn't on the map. */
  isWayKnown: boolean;
  arrival: Moment;
  status: StopStatus;
  /** By train or plane: who is at the station needs no call for it. */
  isRide: boolean;
  /** Nobody goes to a closed door, unless they have written the time themselves. */
  isVisited: boolean;
  /** Absent for a place that doesn't open that day, and where nobody knows. */
  closes?: Moment;
  /** Epoch milliseconds. */
  ends: number;
  /** To the next stop; infinite at the last one. */
  goesOn: number;
}

/** Where nobody knows how far it is. */
const UNKNOWN_WAY_SECONDS = 20 * 60;
/** When days begin, the first that serves all stops. Nobody gets up at dawn without need. */
const MORNINGS = [540, 480, 420, 360, 300];
/** Whoever arrives on the first day of a trip is about in town by then, unless the plan knows better. */
const ARRIVAL = 660;
/** How much earlier people set out who have a long way before them. */
const LONGEST_FIRST_WAY = 90;
/** Nobody is sent to a last stop later than this. */
const LAST_ARRIVAL = 20 * 60;
const WAY_TO_SHIP = 30;
/** What is left of a visit for which a booking leaves hardly any time. */
const GLANCE = 15;

/**
 * A day is reckoned in minutes since 1970, which no clock shows: whoever goes by train from Paris to
 * London sets out by one clock and arrives by another.
 */
const MINUTE = 60_000;

interface Bound {
  /** Between which minutes one may arrive. */
  from: number;
  until: number;
}

interface Place {
  /** When its day begins, on its own clock. */
  midnight: number;
  stay: number;
  windows: OpenWindow[];
}

interface TimedStop extends Place {
  stop: DayStop;
  travel: number;
  /** Of a stop that has its time. */
  bound: Bound | null;
}

/** When a visit can begin: at once or at the next opening that leaves time for it. */
function opening({ windows, stay }: Place, from: number): number {
  const begins = windows
    .map(([open, close]) => ({ at: Math.max(open, from), close }))
    .sort((a, b) => a.at - b.at);
  const found =
    begins.find(({ at, close }) => at + stay <= close) ??
    begins.find(({ at, close }) => at < close);
  return found?.at ?? from;
}

/** `later`: when the plan has the traveller at the stops that follow. */
function boundOf(
  { reservation, planned, role }: DayStop,
  place: Place,
  later: number[],
): Bound | null {
  const { midnight } = place;
  if (reservation) {
    const { earliest, latest } = reservationArrivalBounds(reservation);
    return { from: midnight + earliest, until: midnight + latest };
  }
  if (!planned) return null;
  const from = midnight + planned.from;
  // Whoever has written it knows better than any guide whether it is open. Trains leave when they leave.
  if (planned.is_written || role === 'hub') return { from, until: from };
  // An hour of the plan stands as long as nothing comes later that it has earlier.
  return later.every((at) => at >= from) ? { from: opening(place, from), until: Infinity } : null;
}

/** Which meals a table may be for. Where nobody has said it, the second one of a day is for dinner. */
function mealsAt(stops: DayStop[], at: number): OpenWindow[] | null {
  const { role, planned } = stops[at];
  if (role !== 'table') return null;
  if (planned) return [mealAt(planned.from)];
  // A day may begin with breakfast.
  if (at === 1) return null;
  return stops.slice(2, at).some((stop) => stop.role === 'table') ? [DINNER] : [LUNCH, DINNER];
}

function timedStops({ stops, legDurationsSeconds }: DayToTime, midnights: number[]): TimedStop[] {
  const planned = stops.map((stop, i) => midnights[i] + (stop.planned?.from ?? Infinity));
  return stops.slice(1).map((listed, i) => {
    const stop = stopOnDate(listed, listed.date);
    const midnight = midnights[i + 1];
    const since = (windows: OpenWindow[]) =>
      windows.map(([open, close]): OpenWindow => [midnight + open, midnight + close]);
    const open = windowsOf(stop, weekdayKeyOf(stop.date));
    const isVisited = open.length > 0 || !!stop.planned?.is_written;
    const place = { midnight, stay: isVisited ? shortestVisitOf(stop) : 0, windows: since(open) };
    const way = legDurationsSeconds[i] ?? UNKNOWN_WAY_SECONDS;
    const travel = Math.round(way / 60) + TRAVEL_BUFFER;
    const bound = boundOf(stop, place, planned.slice(i + 2));
    const meals = bound ? null : mealsAt(stops, i + 1);
    return {
      ...place,
      stop,
      travel,
      bound,
      ...(meals && { windows: since(mealHours(open, meals)) }),
    };
  });
}

const isFixed = ({ bound }: TimedStop): boolean => !!bound && bound.from === bound.until;

/** By when one has to be at each stop so that the bookings after it are met. */
function deadlines(day: TimedStop[]): number[] {
  const by = day.map(({ bound }) => bound?.until ?? Infinity);
  for (let i = by.length - 2; i >= 0; i--)
    // Nobody catches an earlier train by hurrying before it.
    if (!isFixed(day[i])) by[i] = Math.min(by[i], by[i + 1] - day[i + 1].travel - GLANCE);
  return by;
}

/** The earliest arrivals on a day that begins then. */
function arrivalsFrom(morning: number, day: TimedStop[]): number[] {
  const by = deadlines(day);
  let free = morning - LONGEST_FIRST_WAY;
  return day.map((timed, i) => {
    const { travel, stay, bound } = timed;
    const reached = i ? free + travel : Math.max(free + travel, morning);
    const from = bound ? Math.max(bound.from, i ? reached : 0) : reached;
    const arrival = isFixed(timed) ? by[i] : Math.min(by[i], opening(timed, from));
    free = arrival + stay;
    return arrival;
  });
}

const isVisited = ({ stay, windows }: TimedStop, arrival: number): boolean =>
  !windows.length || windows.some(([open, close]) => open <= arrival && arrival + stay <= close);

/** When a day can begin. Whoever arrives on it isn't there before the plan has them somewhere. */
function mornings({ dayIndex, stops }: DayToTime): number[] {
  const visits = stops.slice(1).filter(({ role }) => role !== 'night');
  return dayIndex === 1 && visits.some(({ planned }) => planned)
    ? [Math.min(...visits.map(({ planned }) => planned?.from ?? ARRIVAL))]
    : MORNINGS;
}

/** On a day that begins with the first of these that serves all stops. */
function earliestArrivals(day: TimedStop[], begins: number[]): number[] {
  const found = begins.map((begin) => {
    const arrivals = arrivalsFrom(begin, day);
    return { arrivals, visits: day.filter((timed, i) => isVisited(timed, arrivals[i])).length };
  });
  const most = Math.max(...found.map(({ visits }) => visits));
  return found.find(({ visits }) => visits === most)!.arrivals;
}

/** With which all that follows can still be done. */
function latestArrivals(day: TimedStop[], earliest: number[], aboardBy: number): number[] {
  const latest = [...earliest];
  for (let i = day.length - 1; i >= 0; i--) {
    const { midnight, stay, windows, bound, stop } = day[i];
    if (bound || stop.role === 'night') continue;
    const closes = windows.find(([open, close]) => open <= earliest[i] && earliest[i] < close)?.[1];
    const next = day[i + 1];
    const goesOn = next && next.stop.role !== 'night' ? latest[i + 1] - next.travel : Infinity;
    const ends = Math.min(closes ?? Infinity, goesOn, aboardBy - WAY_TO_SHIP);
    const until = Math.min(midnight + LAST_ARRIVAL, ends - stay);
    latest[i] = Math.max(earliest[i], until);
  }
  return latest;
}

/** Between stops that have their time, the time to spare is spread evenly over the others. */
function pacedArrivals(day: TimedStop[], begins: number[], aboardBy: number): number[] {
  const earliest = earliestArrivals(day, begins);
  const latest = latestArrivals(day, earliest, aboardBy);
  const isFree = ({ bound, stop }: TimedStop) => !bound && stop.role !== 'night';
  return day.map((timed, i) => {
    if (!isFree(timed)) return earliest[i];
    const first = day.findLastIndex((other, at) => at < i && !isFree(other)) + 1;
    const end = day.findIndex((other, at) => at > i && !isFree(other));
    const share = (i - first) / ((end < 0 ? day.length : end) - first);
    const paced = earliest[i] + share * (latest[i] - earliest[i]);
    return Math.max(earliest[i], Math.floor(paced / 5) * 5);
  });
}

/** So much longer than the plan thinks a way may be before nobody believes the plan. */
const LONGER = 15;

/** When to leave for a stop: as the plan has it, where that holds, and else at a full five minutes. */
function leavingFor(
  { stop, midnight, travel }: TimedStop,
  arrival: number,
  /** Of the day where the way begins. */
  midnightBefore: number,
) {
  const { from, leave } = stop.planned ?? {};
  const isPlanned = leave !== undefined && midnight + from! === arrival && !stop.reservation;
  const planned = isPlanned ? arrival - (midnightBefore + leave) : 0;
  return isPlanned && travel - TRAVEL_BUFFER <= planned + LONGER
    ? { leaveBy: arrival - planned, travelMinutes: planned }
    : {
        leaveBy: Math.max(midnightBefore, Math.floor((arrival - travel) / 5) * 5),
        travelMinutes: travel,
      };
}

/**
 * The schedule of a day: one visit for each stop after the first. What the traveller has booked or
 * written is fixed, the day's plan holds where it can, and the rest is spread over the day. It is the
 * same at any hour. Every time that the app shows or says for a day comes from here.
 */
export function daySchedule(day: DayToTime): ScheduledVisit[] {
  const { stops, legDurationsSeconds, aboardBy } = day;
  const midnights = stops.map((stop) => instantOn(stop, 0) / MINUTE);
  const timed = timedStops(day, midnights);
  const begins = mornings(day).map((morning) => midnights[0] + morning);
  const arrivals = pacedArrivals(timed, begins, (aboardBy?.at ?? Infinity) / MINUTE);
  const leaving = timed.map((one, i) => leavingFor(one, arrivals[i], midnights[i]));
  const on = ({ timezone }: DayStop, minutes: number): Moment => ({
    at: minutes * MINUTE,
    timezone,
  });
  return timed.map(({ stop, midnight }, i) => {
    const visit = visitOf(stop, arrivals[i] - midnight, weekdayKeyOf(stop.date));
    const { status, departure, closesAtMinutes } = visit;
    return {
      stop,
      from: stops[i],
      leaveBy: on(stops[i], leaving[i].leaveBy),
      travelMinutes: leaving[i].travelMinutes,
      isWayKnown: legDurationsSeconds[i] !== null,
      isRide: stops[i].role === 'hub' && (stop.planned ? !!stop.planned.way : stop.role === 'hub'),
      arrival: on(stop, arrivals[i]),
      status,
      isVisited: status !== 'closed' || !!stop.planned?.is_written,
      ...(closesAtMinutes !== undefined && { closes: on(stop, midnight + closesAtMinutes) }),
      ends: (midnight + departure) * MINUTE,
      goesOn: (leaving[i + 1]?.leaveBy ?? Infinity) * MINUTE,
    };
  });
}
