import type { WeekdayKey } from '@/records/destination';
import type { TripStop } from '@/records/trip';

import { placeTypesOf } from '../facts/placeTypes';
import { weekdayKeyOf } from '../timing/calendarDate';
import { dayWindows, hasKnownHours, stopsOnDate } from '../timing/openHours';
import { visitMinutesOf } from '../timing/reservation';
import type { OfflineDayPlan, PlanStop } from '../timing/timing.types';
import type { OptimizerInput, OptimizerStop } from './routeModel';

type Timing = Pick<
  OptimizerStop,
  'bookingMinutes' | 'bookingLatestMinutes' | 'visitMinutes' | 'windows'
>;

/** What binds a stop to a time of the day: its booking, or else its hours. */
export function timingOf({ reservation, ...stop }: PlanStop, dayKey: WeekdayKey): Timing {
  const bookingMinutes = reservation?.startMinutes ?? reservation?.windowStart;
  if (!reservation || bookingMinutes === undefined)
    return { windows: hasKnownHours(stop) ? dayWindows(stop.parsedOpenHours, dayKey) : null };
  return {
    bookingMinutes,
    bookingLatestMinutes: reservation.windowEnd,
    visitMinutes: visitMinutesOf(reservation),
  };
}

export const isAirport = (stop: TripStop | undefined): boolean =>
  !!stop && (stop.is_airport === true || placeTypesOf(stop).includes('airport'));

/** A day plan as `scoreOrder` reads it. Its stops go by their keys. */
export function optimizerInputFromPlan(plan: OfflineDayPlan): OptimizerInput {
  const dayKey = weekdayKeyOf(plan.date);
  const fixedAt = (i: number, { stopKey }: PlanStop): OptimizerStop['fixed'] => {
    if (i === 0) return 'start';
    if (i === plan.stops.length - 1) return 'end';
    return isAirport(plan.stopsByKey.get(stopKey)) ? 'airport' : undefined;
  };
  return {
    mode: plan.transportMode,
    stops: stopsOnDate(plan.stops, plan.date).map((stop, i) => ({
      id: stop.stopKey,
      name: stop.name,
      lat: stop.latitude,
      lng: stop.longitude,
      fixed: fixedAt(i, stop),
      ...timingOf(stop, dayKey),
    })),
  };
}
