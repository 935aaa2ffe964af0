import type { OpenWindow, WeekdayKey } from '@/records/destination';

import { dayWindows, hasKnownHours } from './openHours';
import { reservationArrivalBounds, reservationVisit, visitMinutesOf } from './reservation';
import type { PlanStop, ReservedTime } from './timing.types';

/**
 * "opens_later": the traveller waits at the door. "tight": the visit is cut short, or a booking is
 * missed. "closed": there is no visit.
 */
export type StopStatus = 'ok' | 'tight' | 'opens_later' | 'closed';

/** All minutes are counted from midnight where the trip is. */
export interface Visit {
  visitStart: number;
  departure: number;
  status: StopStatus;
  /** Absent for a place that doesn't open that day, and where nobody knows. */
  closesAtMinutes?: number;
}

const DEFAULT_MIN_VISIT_MINUTES = 60;
/** Nobody stays longer where they only change trains. */
const CHANGE_MINUTES = 15;
/** A planned visit may lose a third of its time to a longer way. */
const SHORTEST_SHARE = 2 / 3;

/** The least that a visit takes. */
export function shortestVisitOf({ reservation, planned, role }: PlanStop): number {
  if (planned?.keeps_length) return planned.to - planned.from;
  if (reservation) return visitMinutesOf(reservation);
  if (planned) return Math.round((planned.to - planned.from) * SHORTEST_SHARE);
  return role === 'hub' ? CHANGE_MINUTES : DEFAULT_MIN_VISIT_MINUTES;
}

/** Nobody locks what has no known hours, also after midnight. */
const ALWAYS: OpenWindow = [0, Infinity];
export const windowsOf = (stop: PlanStop, dayKey: WeekdayKey): OpenWindow[] =>
  hasKnownHours(stop) ? dayWindows(stop.parsedOpenHours, dayKey) : [ALWAYS];

/** The first window in which somebody who arrives then gets in, now or after a wait. */
export function resolveWindow(windows: readonly OpenWindow[], arrival: number) {
  const found = [...windows]
    .sort(([a], [b]) => a - b)
    .find(([open, close]) => Math.max(open, arrival) < close);
  return found && { start: Math.max(found[0], arrival), closesAt: found[1] };
}

const closingAt = (minutes: number) => Number.isFinite(minutes) && { closesAtMinutes: minutes };

const shut = (arrival: number, windows: readonly OpenWindow[]): Visit => ({
  visitStart: arrival,
  departure: arrival,
  status: 'closed',
  ...closingAt(Math.max(...windows.map(([, close]) => close))),
});

const statusOf = (isCutShort: boolean, waits: boolean): StopStatus =>
  isCutShort ? 'tight' : waits ? 'opens_later' : 'ok';

type ReservedStop = PlanStop & { reservation: ReservedTime };
export const isReserved = (stop: PlanStop): stop is ReservedStop => !!stop.reservation;

/** A visit with a booking. A missed booking takes its time all the same. */
export function reservedVisit(
  stop: ReservedStop,
  arrival: number,
  dayKey: WeekdayKey,
): Visit & { missed: boolean } {
  const { reservation } = stop;
  const { visitStart, departure } = reservationVisit(reservation, arrival);
  const missed = arrival > reservationArrivalBounds(reservation).latest;
  if (missed || !hasKnownHours(stop))
    return { visitStart, departure, status: statusOf(missed, visitStart > arrival), missed };

  const windows = dayWindows(stop.parsedOpenHours, dayKey);
  const open = resolveWindow(windows, visitStart);
  const limit = reservation.startMinutes ?? reservation.windowEnd ?? Infinity;
  if (!open || open.start > limit) return { ...shut(arrival, windows), missed };
  const end = open.start + visitMinutesOf(reservation);
  return {
    visitStart: open.start,
    departure: Math.min(end, open.closesAt),
    status: statusOf(end > open.closesAt, open.start > arrival),
    ...closingAt(open.closesAt),
    missed,
  };
}

/** A visit that lasts `wanted` minutes where the place is open for so long. */
export function openVisit(stop: PlanStop, arrival: number, dayKey: WeekdayKey): Visit {
  const wanted = shortestVisitOf(stop);
  const windows = windowsOf(stop, dayKey);
  const open = resolveWindow(windows, arrival);
  if (!open) return shut(arrival, windows);
  const left = open.closesAt - open.start;
  return {
    visitStart: open.start,
    departure: open.start + Math.min(wanted, left),
    status: statusOf(left < wanted, open.start > arrival),
    ...closingAt(open.closesAt),
  };
}

export const visitOf = (stop: PlanStop, arrival: number, dayKey: WeekdayKey): Visit =>
  isReserved(stop) ? reservedVisit(stop, arrival, dayKey) : openVisit(stop, arrival, dayKey);
