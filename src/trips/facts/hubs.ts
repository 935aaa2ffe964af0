import type { Place, TripStop } from '@/records/trip';

import { placeTypesOf } from './placeTypes';

const HUBS = ['airport', 'train_station', 'bus_station', 'ferry_terminal'];
const TOWNS = ['locality', 'postal_town'];

/** A station or an airport: one is there to travel on. Some stations are sights. */
export function isHub(place: Place): boolean {
  const types = placeTypesOf(place);
  const isSight = types.includes('tourist_attraction');
  return (
    !!place.transit_hub_type ||
    !!place.is_airport ||
    (!isSight && types.some((type) => HUBS.includes(type)))
  );
}

/** Here a journey to another town begins or ends. Whoever drives arrives in the town itself. */
export const isOfJourney = (stop: TripStop): boolean =>
  isHub(stop) || (!!stop.visit?.way && placeTypesOf(stop).some((type) => TOWNS.includes(type)));
