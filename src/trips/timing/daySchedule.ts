import type { OpenWindow, WeekdayKey } from '@/records/destination';

import { weekdayKeyOf } from './calendarDate';
import { stopsOnDate } from './openHours';
import { reservationArrivalBounds } from './reservation';
import type { OfflineDayPlan, PlanStop } from './timing.types';
import { shortestVisitOf, type Visit, visitOf, windowsOf } from './visits';

export type DayToTime = Pick<
  OfflineDayPlan,
  'date' | 'stops' | 'legDurationsSeconds' | 'aboardByMinutes'
>;

/** All minutes are counted from midnight where the trip is. */
export interface ScheduledVisit extends Visit {
  stop: PlanStop;
  /** From the stop before. */
  leaveByMinutes: number;
  travelMinutes: number;
  /** False where the way is a guess, since one of its ends isn't on the map. */
  isWayKnown: boolean;
  arrivalMinutes: number;
  /** To the next stop; infinite at the last one. */
  leavesAtMinutes: number;
}

/** For what happens on every way. */
const TRAVEL_BUFFER_MINUTES = 5;
/** Where nobody knows how far it is. */
const UNKNOWN_WAY_SECONDS = 20 * 60;
/** When days begin, the first that serves all stops. Nobody gets up at dawn without need. */
const MORNINGS = [540, 480, 420, 360, 300];
/** How much earlier people set out who have a long way before them. */
const LONGEST_FIRST_WAY = 90;
/** Nobody is sent to a last stop later than this. */
const LAST_ARRIVAL = 20 * 60;
const WAY_TO_SHIP = 30;
/** Lunch and dinner, where nobody has said when. */
const MEALS: OpenWindow[] = [
  [690, 900],
  [1110, 1350],
];
/** What is left of a visit for which a booking leaves hardly any time. */
const GLANCE = 15;

interface Bound {
  /** Between which minutes one may arrive. */
  from: number;
  until: number;
}

interface TimedStop {
  stop: PlanStop;
  travel: number;
  stay: number;
  windows: OpenWindow[];
  /** Of a stop that has its time. */
  bound: Bound | null;
}

function atTable(windows: OpenWindow[]): OpenWindow[] {
  const meals = windows.flatMap(([open, close]) =>
    MEALS.map(([from, to]): OpenWindow => [Math.max(open, from), Math.min(close, to)]),
  );
  const served = meals.filter(([open, close]) => close - open >= 30);
  return served.length ? served : windows;
}

/** When a visit can begin: at once or at the next opening that leaves time for it. */
function opening({ windows, stay }: Pick<TimedStop, 'windows' | 'stay'>, from: number): number {
  const begins = windows
    .map(([open, close]) => ({ at: Math.max(open, from), close }))
    .sort((a, b) => a.at - b.at);
  const found =
    begins.find(({ at, close }) => at + stay <= close) ??
    begins.find(({ at, close }) => at < close);
  return found?.at ?? from;
}

/** An hour of the plan stands as long as nothing comes later that it has earlier. */
const isInOrder = ({ planned }: PlanStop, later: PlanStop[]): boolean =>
  !!planned &&
  (planned.is_written || later.every((stop) => (stop.planned?.from ?? Infinity) >= planned.from));

function boundOf(
  stop: PlanStop,
  later: PlanStop[],
  place: Pick<TimedStop, 'windows' | 'stay'>,
): Bound | null {
  if (stop.reservation) {
    const { earliest, latest } = reservationArrivalBounds(stop.reservation);
    return { from: earliest, until: latest };
  }
  if (!stop.planned || !isInOrder(stop, later)) return null;
  const from = opening(place, stop.planned.from);
  return { from, until: stop.planned.is_written ? from : Infinity };
}

function timedStops({ date, stops, legDurationsSeconds }: DayToTime, dayKey: WeekdayKey) {
  const onDate = stopsOnDate(stops, date);
  return onDate.slice(1).map((stop, i): TimedStop => {
    const open = windowsOf(stop, dayKey);
    const stay = open.length ? shortestVisitOf(stop) : 0;
    const way = legDurationsSeconds[i] ?? UNKNOWN_WAY_SECONDS;
    const travel = Math.round(way / 60) + TRAVEL_BUFFER_MINUTES;
    const bound = boundOf(stop, onDate.slice(i + 2), { windows: open, stay });
    const isMeal = stop.role === 'table' && i > 0 && !bound;
    const windows = isMeal ? atTable(open) : open;
    return { stop, travel, stay, windows, bound };
  });
}

/** By when one has to be at each stop so that the bookings after it are met. */
function deadlines(day: TimedStop[]): number[] {
  const by = day.map(({ bound }) => bound?.until ?? Infinity);
  for (let i = by.length - 2; i >= 0; i--)
    by[i] = Math.min(by[i], by[i + 1] - day[i + 1].travel - GLANCE);
  return by;
}

/** The earliest arrivals on a day that begins then. */
function arrivalsFrom(morning: number, day: TimedStop[]): number[] {
  const by = deadlines(day);
  let free = morning - LONGEST_FIRST_WAY;
  return day.map((timed, i) => {
    const { travel, stay, bound } = timed;
    const reached = Math.max(free + travel, i ? 0 : morning);
    const from = bound ? Math.max(bound.from, i ? reached : 0) : reached;
    const arrival = Math.min(by[i], opening(timed, from));
    free = arrival + stay;
    return arrival;
  });
}

const isVisited = ({ stay, windows }: TimedStop, arrival: number): boolean =>
  !windows.length || windows.some(([open, close]) => open <= arrival && arrival + stay <= close);

function earliestArrivals(day: TimedStop[]): number[] {
  const mornings = MORNINGS.map((morning) => {
    const arrivals = arrivalsFrom(morning, day);
    return { arrivals, visits: day.filter((timed, i) => isVisited(timed, arrivals[i])).length };
  });
  const most = Math.max(...mornings.map(({ visits }) => visits));
  return mornings.find(({ visits }) => visits === most)!.arrivals;
}

/** With which all that follows can still be done. */
function latestArrivals(day: TimedStop[], earliest: number[], aboardBy: number): number[] {
  const latest = [...earliest];
  for (let i = day.length - 1; i >= 0; i--) {
    const { stay, windows, bound, stop } = day[i];
    if (bound || stop.role === 'night') continue;
    const closes = windows.find(([open, close]) => open <= earliest[i] && earliest[i] < close)?.[1];
    const next = day[i + 1];
    const goesOn = next && next.stop.role !== 'night' ? latest[i + 1] - next.travel : Infinity;
    const ends = Math.min(closes ?? Infinity, goesOn, aboardBy - WAY_TO_SHIP);
    const until = Math.min(LAST_ARRIVAL, ends - stay);
    latest[i] = Math.max(earliest[i], until);
  }
  return latest;
}

/** Between stops that have their time, the time to spare is spread evenly over the others. */
function pacedArrivals(day: TimedStop[], aboardBy = Infinity): number[] {
  const earliest = earliestArrivals(day);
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

const toFive = (minutes: number) => Math.max(0, Math.floor(minutes / 5) * 5);

/** So much longer than the plan thinks a way may be before nobody believes the plan. */
const LONGER = 15;

/** When to leave for a stop, on the clock that people read: as the plan has it, where that holds. */
function leavingFor({ stop, travel }: TimedStop, arrival: number) {
  const { from, leave } = stop.planned ?? {};
  const isPlanned = leave !== undefined && from === arrival && !stop.reservation;
  return isPlanned && travel - TRAVEL_BUFFER_MINUTES <= arrival - leave + LONGER
    ? { leaveByMinutes: leave, travelMinutes: arrival - leave }
    : { leaveByMinutes: toFive(arrival - travel), travelMinutes: travel };
}

/**
 * The schedule of a day: one visit for each stop after the first. What the traveller has booked or
 * written is fixed, the day's plan holds where it can, and the rest is spread over the day. It is the
 * same at any hour. Every time that the app shows or says for a day comes from here.
 */
export function daySchedule(day: DayToTime): ScheduledVisit[] {
  const dayKey = weekdayKeyOf(day.date);
  const timed = timedStops(day, dayKey);
  const arrivals = pacedArrivals(timed, day.aboardByMinutes);
  const leaving = timed.map((one, i) => leavingFor(one, arrivals[i]));
  return timed.map(({ stop }, i) => ({
    ...visitOf(stop, arrivals[i], dayKey),
    ...leaving[i],
    stop,
    isWayKnown: day.legDurationsSeconds[i] !== null,
    arrivalMinutes: arrivals[i],
    leavesAtMinutes: leaving[i + 1]?.leaveByMinutes ?? Infinity,
  }));
}
