/*
 * Times a single visit from the minute of arrival: when it starts, when the traveller goes on, how
 * long they wait and which status that earns. visitOf takes each stop of the simulated day and
 * sends it down one of two ways, with a booking or without. Both look for an opening window with
 * resolveWindow and end in shut when there is none. The departure that comes back is the time from
 * which simulate travels on to the next stop.
 */
import type { OpenWindow, WeekdayKey } from '@/records/destination';
import { dayWindows, hasKnownHours } from '@/trips/timing/openHours';
import {
  reservationArrivalBounds,
  reservationVisit,
  visitMinutesOf,
} from '@/trips/timing/reservation';
import type { PlanStop, ReservedTime } from '@/trips/timing/timing.types';

import type { StopStatus } from './schedule.types';

export interface Visit {
  visitStart: number;
  departure: number;
  waitMinutes: number;
  status: StopStatus;
  opensAtMinutes?: number;
  closesAtMinutes?: number;
}

/** The first window in which somebody who arrives then gets in, now or after a wait. */
export function resolveWindow(windows: readonly OpenWindow[], arrival: number) {
  // The copy is needed because sort works in place. Closing time itself is too late: with windows
  // 540–720 and 840–1080, an arrival at 720 passes over the first and starts at 840.
  const found = [...windows]
    .sort(([a], [b]) => a - b)
    .find(([open, close]) => Math.max(open, arrival) < close);
  return found && { start: Math.max(found[0], arrival), opensAt: found[0], closesAt: found[1] };
}

/**
 * Math.max of nothing is -Infinity, so a day without windows gives undefined. isKept reads that as
 * closed all day, which no earlier departure could mend.
 */
export const lastClosing = (windows: readonly OpenWindow[]): number | undefined =>
  windows.length ? Math.max(...windows.map(([, close]) => close)) : undefined;

/**
 * Departure equals arrival, so the stops that follow are timed as if the traveller went on at
 * once.
 */
const shut = (arrival: number, closesAtMinutes?: number): Visit => ({
  visitStart: arrival,
  departure: arrival,
  waitMinutes: 0,
  status: 'closed',
  ...(closesAtMinutes !== undefined && { closesAtMinutes }),
});

/**
 * A visit that is both cut short and waited for is "tight".
 */
const statusOf = (isCutShort: boolean, waits: boolean): StopStatus =>
  isCutShort ? 'tight' : waits ? 'opens_later' : 'ok';

/**
 * Arriving exactly at the latest minute still keeps the booking.
 */
export const isMissed = (reservation: ReservedTime, arrival: number): boolean =>
  arrival > reservationArrivalBounds(reservation).latest;

export type ReservedStop = PlanStop & { reservation: ReservedTime };
export const isReserved = (stop: PlanStop): stop is ReservedStop => !!stop.reservation;

/** A visit with a booking. A missed booking takes its time all the same. */
export function reservedVisit(
  stop: ReservedStop,
  arrival: number,
  dayKey: WeekdayKey,
): Visit & { missed: boolean } {
  const { reservation } = stop;
  const { earliest } = reservationArrivalBounds(reservation);
  const booked = reservationVisit(reservation, arrival);
  const missed = isMissed(reservation, arrival);
  // Opening hours are left out here, so a missed booking comes back as "tight" and not as
  // "closed".
  if (missed || !hasKnownHours(stop)) {
    const status = statusOf(missed, booked.waitMinutes > 0);
    return { ...booked, status, opensAtMinutes: earliest, missed };
  }

  const windows = dayWindows(stop.parsedOpenHours, dayKey);
  const open = resolveWindow(windows, booked.visitStart);
  // Opening after the booked time is no visit: booked for 600 at a place that opens at 630, the
  // start of 630 is past the limit.
  const limit = reservation.startMinutes ?? reservation.windowEnd ?? Infinity;
  if (!open || open.start > limit) return { ...shut(arrival, lastClosing(windows)), missed };
  // A start at 1000 with 90 minutes booked ends at 1090; where the place closes at 1050, the
  // traveller leaves then and the status is "tight".
  const end = open.start + visitMinutesOf(reservation);
  return {
    visitStart: open.start,
    departure: Math.min(end, open.closesAt),
    waitMinutes: open.start - arrival,
    status: statusOf(end > open.closesAt, open.start > arrival),
    opensAtMinutes: Math.max(earliest, open.opensAt),
    closesAtMinutes: open.closesAt,
    missed,
  };
}

/** A visit that lasts `wanted` minutes where the place is open for so long. */
export function openVisit(
  stop: PlanStop,
  arrival: number,
  dayKey: WeekdayKey,
  wanted: number,
): Visit {
  const windows = dayWindows(stop.parsedOpenHours, dayKey);
  const open = resolveWindow(windows, arrival);
  if (!open) return shut(arrival, lastClosing(windows));
  // More than zero, as resolveWindow only gives a start before closing. With 60 wanted and a
  // window of 540–720, arriving at 690 leaves 30 and is "tight"; arriving at 500 waits 40 and
  // leaves at 600.
  const left = open.closesAt - open.start;
  return {
    visitStart: open.start,
    departure: open.start + Math.min(wanted, left),
    waitMinutes: open.start - arrival,
    status: statusOf(left < wanted, open.start > arrival),
    opensAtMinutes: open.opensAt,
    closesAtMinutes: open.closesAt,
  };
}

/**
 * A booking brings its own length, so wanted counts only for stops without one.
 */
export const visitOf = (
  stop: PlanStop,
  arrival: number,
  dayKey: WeekdayKey,
  wanted: number,
): Visit =>
  isReserved(stop)
    ? reservedVisit(stop, arrival, dayKey)
    : openVisit(stop, arrival, dayKey, wanted);
