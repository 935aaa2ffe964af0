import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';

import { positionOf } from '../facts/position';
import { destinationIdOf, stopKeyOf } from '../facts/stopKey';
import { stopOnDate } from './openHours';
import { parseReservation } from './reservation';
import type { PlanStop, ReservedTime } from './timing.types';

export interface WithDetails {
  destinationDetails: Map<number, DestinationDetails>;
}

function reservedTimeOf(booking: unknown): ReservedTime | null {
  const reservation = parseReservation(booking);
  if (!reservation) return null;
  const {
    anchorMinutes: _a,
    passType: _p,
    park: _k,
    confirmationNumber: _c,
    ...time
  } = reservation;
  return time;
}

/** Without a date the hours stay those of the whole year. A stop without a position is at NaN. */
export function toStop(
  stop: TripStop,
  { destinationDetails }: WithDetails,
  date?: string | null,
): PlanStop {
  const id = destinationIdOf(stop);
  const { latitude, longitude } = positionOf(stop) ?? { latitude: NaN, longitude: NaN };
  const reservation = reservedTimeOf(stop.booking);
  const hours = id === null ? null : destinationDetails.get(id)?.parsed_open_hours;
  const read: PlanStop = {
    id,
    stopKey: stopKeyOf(stop) ?? '',
    name: stop.name ?? '',
    latitude,
    longitude,
    parsedOpenHours: hours ?? null,
    ...(reservation && { reservation }),
  };
  return stopOnDate(read, date);
}
