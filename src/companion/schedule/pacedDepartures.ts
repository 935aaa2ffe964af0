import type { WeekdayKey } from '@/records/destination';
import { dayWindows, hasKnownHours, stopsOnDate } from '@/trips/timing/openHours';
import { reservationArrivalBounds } from '@/trips/timing/reservation';
import type { PlanStop } from '@/trips/timing/timing.types';

import { DEFAULT_MIN_VISIT_MINUTES, legMinutes } from './scheduleFrom';
import { isReserved, type ReservedStop, resolveWindow, visitOf } from './visits';

export interface PaceInput {
  /** The stop to leave first, then all that follow. */
  stops: PlanStop[];
  /** Entry i leads from stop i to the next. */
  legDurationsSeconds: readonly number[];
  dayKey: WeekdayKey;
  date?: string | null;
  /** From each stop. Null: the rest of the day doesn't work anyway, so leave as early as possible. */
  latestDepartures: readonly (number | null)[];
  minVisitMinutes?: number | null;
  travelBufferMinutes?: number | null;
  /** The first arrival, where no opening says when. */
  defaultStartMinutes?: number | null;
  /** No last departure is put off beyond this. */
  dayEndMinutes?: number | null;
}

/** Wanted at the opening, or at the default hour where a place has none, or one at midnight. */
function firstArrival(stop: PlanStop, dayKey: WeekdayKey, otherwise: number): number {
  const openings = dayWindows(stop.parsedOpenHours, dayKey).map(([open]) => open);
  return (openings.length > 0 && Math.min(...openings)) || otherwise;
}

function bookedArrival(stop: ReservedStop, dayKey: WeekdayKey): number {
  const { earliest } = reservationArrivalBounds(stop.reservation);
  const open = hasKnownHours(stop)
    ? resolveWindow(dayWindows(stop.parsedOpenHours, dayKey), earliest)
    : undefined;
  return open?.start ?? earliest;
}

/**
 * When to leave each stop but the last, so that the time to spare is spread evenly over the stops.
 * The day falls into parts that each end at a booking, which is met on time.
 */
export function pacedDepartures(input: PaceInput): number[] {
  const { dayKey, latestDepartures } = input;
  const stops = stopsOnDate(input.stops, input.date);
  const lastLeg = stops.length - 2;
  const leg = (i: number) => legMinutes(input.legDurationsSeconds[i], input.travelBufferMinutes);
  const paced: number[] = [];

  function staysUntil(i: number, arrival: number) {
    const wanted = input.minVisitMinutes ?? DEFAULT_MIN_VISIT_MINUTES;
    const { departure, status, closesAtMinutes } = visitOf(stops[i], arrival, dayKey, wanted);
    const passesBy = status === 'closed' && !isReserved(stops[i]);
    const closes = hasKnownHours(stops[i]) ? closesAtMinutes : undefined;
    return { earliest: departure, latest: passesBy ? arrival : (closes ?? Infinity) };
  }

  function firstDeparture(): number {
    const arrival = isReserved(stops[1])
      ? bookedArrival(stops[1], dayKey)
      : firstArrival(stops[1], dayKey, input.defaultStartMinutes ?? 9 * 60);
    return Math.max(0, arrival - leg(0));
  }

  /** The last departure of a part, and over how many stops the time until then is spread. */
  function aimOf(from: number, to: number, earliest: number) {
    const booked = stops[to + 1];
    if (isReserved(booked))
      return { aim: bookedArrival(booked, dayKey) - leg(to), steps: to - from };
    const latest = Math.min(latestDepartures[to] ?? earliest, input.dayEndMinutes ?? 21 * 60);
    const needsTime =
      hasKnownHours(booked) && dayWindows(booked.parsedOpenHours, dayKey).length > 0;
    return { aim: Math.max(earliest, latest), steps: to - from + (needsTime ? 1 : 0) };
  }

  function pacePart(from: number, to: number): void {
    const earliest = [
      from ? staysUntil(from, paced[from - 1] + leg(from - 1)).earliest : firstDeparture(),
    ];
    for (let k = from + 1; k <= to; k++)
      earliest.push(staysUntil(k, earliest[k - from - 1] + leg(k - 1)).earliest);
    const { aim, steps } = aimOf(from, to, earliest[to - from]);
    const spare = Math.max(0, aim - earliest[to - from]);
    const booked = stops[to + 1];

    for (let k = from; k <= to; k++) {
      const stay = k ? staysUntil(k, paced[k - 1] + leg(k - 1)) : { earliest: 0, latest: Infinity };
      if (k === to && isReserved(booked)) {
        // A visit is cut short rather than a booking missed, and nobody goes to dinner at three
        // because the museum closes then.
        const { latest } = reservationArrivalBounds(booked.reservation);
        paced.push(Math.min(Math.max(aim, stay.earliest), latest - leg(k)));
      } else {
        const soonest = earliest[k - from];
        const share = steps && ((k - from) * spare) / steps;
        const latest = latestDepartures[k] === null ? soonest : (latestDepartures[k] ?? Infinity);
        const wanted = Math.min(Math.round(soonest + share), latest, stay.latest);
        paced.push(Math.max(wanted, stay.earliest));
      }
    }
  }

  for (let from = 0; from <= lastLeg;) {
    const booked = stops.findIndex((stop, i) => i > from && isReserved(stop));
    const to = booked < 0 ? lastLeg : booked - 1;
    pacePart(from, to);
    from = to + 1;
  }
  return paced;
}
