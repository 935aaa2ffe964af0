import type { DestinationDetails, ParsedOpenHours } from '@/records/destination';
import type { TripStop } from '@/records/trip';

import { isHub } from '../facts/hubs';
import { placeTypesOf } from '../facts/placeTypes';
import { positionOf } from '../facts/position';
import { destinationIdOf, stopKeyOf } from '../facts/stopKey';
import { weekdayKeyOf } from './calendarDate';
import { stopOnDate } from './openHours';
import { hhmmToMinutes, parseReservation } from './reservation';
import type { PlanStop, ReservedTime } from './timing.types';

interface WithDetails {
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

function roleOf(stop: TripStop): PlanStop['role'] {
  if (isHub(stop)) return 'hub';
  return placeTypesOf(stop).includes('restaurant') ? 'table' : undefined;
}

/** What the day itself says, where the hours of the place aren't at hand. */
function opensOn(stop: TripStop, date: string): ParsedOpenHours | null {
  const opens = hhmmToMinutes(stop.first_opening_time);
  return opens === null ? null : { hours: { [weekdayKeyOf(date)]: [[opens, Infinity]] } };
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
  const known = id === null ? null : destinationDetails.get(id)?.parsed_open_hours;
  const hours = known ?? (date && opensOn(stop, date));
  const role = roleOf(stop);
  const read: PlanStop = {
    id,
    stopKey: stopKeyOf(stop) ?? '',
    name: stop.name ?? '',
    latitude,
    longitude,
    parsedOpenHours: hours || null,
    ...(reservation && { reservation }),
    ...(stop.visit && { planned: stop.visit }),
    ...(role && { role }),
  };
  return stopOnDate(read, date);
}
