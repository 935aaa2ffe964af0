import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { LateMap } from '@/maps/view/LateMap';
import { routeLayers } from '@/maps/view/layers/routeLayers';
import type { MapLayer } from '@/maps/view/mapLayer.types';
import type { TripAddress } from '@/records/tripAddress';
import { mapPositionOf } from '@/trips/facts/position';

import { type OfferedRestaurants, RestaurantsOnMap } from './RestaurantsOnMap';
import { stopOfRestaurant } from './restaurantStop';
import { restaurantTexts } from './restaurantTexts';

const layers: MapLayer<OfferedRestaurants>[] = [
  { key: 'restaurants', when: () => true, View: RestaurantsOnMap },
  ...routeLayers.filter(({ key }) => key === 'traveller'),
];

const NO_TRIP: TripAddress = { id: null, type: 'trip' };

interface Props extends OfferedRestaurants {
  height: number | 'fill';
}

/** Restaurants where they are. A marker tells more of its own. */
export function RestaurantMapView({ restaurants, day, joins, height }: Props) {
  const t = useTexts(restaurantTexts);
  const located = restaurants.filter((restaurant) => mapPositionOf(restaurant));
  if (!located.length)
    return (
      <EmptyState
        icon="map"
        title={t('restaurant.no_location_data')}
        text={t('restaurant.no_location_message')}
      />
    );
  return (
    <LateMap
      // One is enough for the map to know where it is: it keeps the markers of its route clear of its
      // buttons, and among dozens would move far away for that.
      route={located.slice(0, 1).map(stopOfRestaurant)}
      days={[]}
      trip={NO_TRIP}
      isChoice
      layers={layers}
      page={{ restaurants: located, day, joins }}
      height={height}
      showAllLabel={t('restaurant.show_all')}
    />
  );
}
