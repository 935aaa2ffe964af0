import { carriedValue, carry } from '@/core/ui/carry';
import type { Restaurant } from '@/records/restaurant';
import { positionOf } from '@/trips/facts/position';

import { textsOf, wholeNumberIn } from './addressTexts';
import { type ForTripAddress, readForTrip } from './forTrip';
import type { RestaurantSearch } from './searchRestaurants';

export type RestaurantResultsAddress = ForTripAddress &
  Partial<Record<keyof RestaurantSearch | 'offers' | 'place' | 'view', string>>;

/** Where the restaurants of a search are shown. Without `offers` they are looked for there. */
export const restaurantResultsRoute = (search: RestaurantSearch, offers?: Restaurant[]) => ({
  pathname: '/search/restaurant-results' as const,
  params: textsOf({ ...search, offers: offers && carry(offers) }),
});

/** An address may come from anywhere, so nothing in it is taken for granted. */
export function readRestaurantResults(address: RestaurantResultsAddress) {
  const { location = '', cuisine } = address;
  const search: RestaurantSearch = { location, cuisine, ...positionOf(address) };
  return {
    search,
    offers: carriedValue<Restaurant[]>(address.offers),
    /** The number of the restaurant that was the first in sight. */
    place: wholeNumberIn(address.place),
    isMap: address.view === 'map',
    forTrip: readForTrip(address),
  };
}

/** The form with the place of a search. */
export const restaurantFormRoute = ({ location, latitude, longitude }: RestaurantSearch) => ({
  pathname: '/search' as const,
  params: textsOf({ tab: 'restaurants', destination: location, latitude, longitude }),
});
