import type { WeekdayKey } from '@/records/destination';

import { isOfJourney } from '../facts/hubs';
import { weekdayKeyOf } from '../timing/calendarDate';
import { dayWindows, hasKnownHours, stopOnDate } from '../timing/openHours';
import { visitMinutesOf } from '../timing/reservation';
import type { OfflineDayPlan, PlanStop } from '../timing/timing.types';
import type { OptimizerInput, OptimizerStop, TravelMatrix } from './routeModel';

type Timing = Pick<
  OptimizerStop,
  'bookingMinutes' | 'bookingLatestMinutes' | 'visitMinutes' | 'windows'
>;

/** What binds a stop to a time of the day: its booking, what is written for it, or else its hours. */
export function timingOf({ reservation, planned, ...stop }: PlanStop, dayKey: WeekdayKey): Timing {
  const bookingMinutes = reservation?.startMinutes ?? reservation?.windowStart;
  if (reservation && bookingMinutes !== undefined)
    return {
      bookingMinutes,
      bookingLatestMinutes: reservation.windowEnd,
      visitMinutes: visitMinutesOf(reservation),
    };
  if (planned?.is_written)
    return { bookingMinutes: planned.from, visitMinutes: planned.to - planned.from };
  return { windows: hasKnownHours(stop) ? dayWindows(stop.parsedOpenHours, dayKey) : null };
}

interface Options {
  /** The id of each stop of the plan. */
  tddIds?: (string | number)[];
  matrix?: TravelMatrix | null;
}

/** A day as the phone knows it, to be put into a better order. */
export function optimizerInputFromPlan(
  { date, stops, stopsByKey, transportMode }: OfflineDayPlan,
  { tddIds, matrix = null }: Options = {},
): OptimizerInput {
  if (tddIds && tddIds.length !== stops.length)
    throw new Error('routeOptimizer: tddIds must line up with the plan stops');
  const placeOf = (i: number) => {
    if (i === 0) return 'start';
    if (i === stops.length - 1) return 'end';
    const stop = stopsByKey.get(stops[i].stopKey);
    return stop && isOfJourney(stop) ? 'journey' : undefined;
  };
  return {
    mode: transportMode || 'car',
    matrix,
    stops: stops.map((stop, i) => ({
      id: String(tddIds?.[i] ?? stop.id ?? stop.stopKey),
      lat: stop.latitude,
      lng: stop.longitude,
      name: stop.name,
      fixed: placeOf(i),
      ...timingOf(stopOnDate(stop, date), weekdayKeyOf(date)),
    })),
  };
}
