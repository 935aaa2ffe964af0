import type { Backend } from '../core/backend';
import { kilometres, type Position } from '../planner/guide/distance';
import type { DayTrip, Sight } from '../planner/guide/places.types';
import { tripsOf } from '../trips/trips';

const SAME_TOWN_KM = 80;

/** Whether a traveller comes to a place with children: on that day, or on any when no trip has it. */
export function bringsChildren(
  backend: Backend,
  owner: number | undefined,
  there: Position,
  date = '',
): boolean {
  if (owner === undefined) return false;
  const trips = tripsOf(backend);
  const near = trips.ofOwner(owner, 'user_trip').filter(({ id }) =>
    trips.days(id).some(({ routePoint: { latitude, longitude } }) => {
      const spot = { lat: Number(latitude), lng: Number(longitude) };
      return kilometres(spot, there) < SAME_TOWN_KM;
    }),
  );
  const then = near.filter(
    ({ record: { from_date: from, to_date: to } }) => from && to && from <= date && date <= to,
  );
  return (then.length ? then : near).some(({ record }) => Number(record.no_of_kids) > 0);
}

/** Bars and their like, unless families go there as well. */
export const isForAdults = (place: Sight | DayTrip): boolean =>
  (('kind' in place && place.kind === 'nightlife') || place.tags.includes('nightlife')) &&
  !place.tags.includes('family_friendly');
