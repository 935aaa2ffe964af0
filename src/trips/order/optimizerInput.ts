import type { WeekdayKey } from '@/records/destination';
import type { TripStop } from '@/records/trip';

import { placeTypesOf } from '../facts/placeTypes';
import { dayWindows, hasKnownHours } from '../timing/openHours';
import { visitMinutesOf } from '../timing/reservation';
import type { PlanStop } from '../timing/timing.types';
import type { OptimizerStop } from './routeModel';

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
