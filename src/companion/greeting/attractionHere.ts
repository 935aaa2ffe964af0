import type { DayItinerary, TripStop } from '@/records/trip';
import { isLodgingType, isRestaurantType, placeTypesOf } from '@/trips/facts/placeTypes';
import { kilometresBetween, type Position, positionOf } from '@/trips/facts/position';
import { isDestinationStop, stopKeyOf } from '@/trips/facts/stopKey';

const RADIUS_KM = 0.25;

/** Where the day begins and ends. One is there anyway, and needs no greeting. */
function endsOf({ location_to_start: start, location_for_sleep: sleep }: DayItinerary): TripStop[] {
  return [start, sleep].flatMap((place) => (place && typeof place === 'object' ? [place] : []));
}

/** The stop of the day that is closest to the traveller, when that one is a sight and at hand. */
export function attractionHere(day: DayItinerary, here: Position): TripStop | null {
  const ends = endsOf(day);
  const [nearest] = [...(day.destinations ?? []), ...ends]
    .flatMap((stop) => {
      const position = stopKeyOf(stop) && positionOf(stop);
      return position ? [{ stop, distance: kilometresBetween(here, position) }] : [];
    })
    .sort((a, b) => a.distance - b.distance);
  if (!nearest || nearest.distance > RADIUS_KM) return null;
  const { stop } = nearest;
  const types = placeTypesOf(stop);
  const isSight =
    isDestinationStop(stop) &&
    !isLodgingType(types) &&
    !isRestaurantType(types) &&
    !ends.some((end) => stopKeyOf(end) === stopKeyOf(stop));
  return isSight ? stop : null;
}
