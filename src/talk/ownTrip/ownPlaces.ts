import type { TripStop } from '@/records/trip';
import { stayOf } from '@/trips/facts/dayStay';
import { type Position, positionOf } from '@/trips/facts/position';
import { isValidSleepPlace } from '@/trips/facts/sleepPlace';
import { stopKeyOf } from '@/trips/facts/stopKey';

import { nextStopOf } from '../offline/nextStop';
import type { OwnDay } from './ownTrips';

const stopOf = ({ day }: OwnDay, key: string | null | undefined): TripStop | null =>
  (key && day.destinations?.find((stop) => stopKeyOf(stop) === key)) || null;

/** Where the traveller sleeps after the day. */
export function stayPlaceOf(own: OwnDay): TripStop | null {
  const { location_for_sleep: sleep } = own.day;
  // A day without a bed ends at its last stop.
  const bed = isValidSleepPlace(sleep) && positionOf(sleep) ? sleep : null;
  return stopOf(own, stayOf(own.day)?.stop_key) ?? bed;
}

/** "My hotel" and "the next stop", which have other names on the map. */
export const ownPlaceOf = (own: OwnDay, which: unknown, at?: Position | null): TripStop | null =>
  which === 'stay'
    ? stayPlaceOf(own)
    : stopOf(own, nextStopOf(own.trip, own.number, { at })?.stopKey);
