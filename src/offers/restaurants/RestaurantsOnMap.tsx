import { BottomSheet } from '@/core/ui/BottomSheet';
import { chosenState } from '@/core/ui/chosenState';
import type { StopPlace } from '@/maps/handOff/appNavigation';
import { OnGround, useFirstLook } from '@/maps/view/layerParts';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import { MarkerButton } from '@/maps/view/markers/MarkerButton';
import { Marker } from '@/maps/view/surface';
import type { Restaurant } from '@/records/restaurant';
import { mapPositionOf } from '@/trips/facts/position';

import { cornersAround } from '../cornersAround';
import type { DaysToJoin } from '../joinDays';
import { RestaurantCard } from './RestaurantCard';
import { RestaurantMarker } from './RestaurantMarker';
import { stopOfRestaurant } from './restaurantStop';
import { roomForNames } from './roomForNames';

/** Names reach beyond the places that they belong to. */
const NAMES_DEG = 0.01;

export interface OfferedRestaurants {
  restaurants: Restaurant[];
  /** The day on which they are offered. */
  day?: StopPlace;
  /** Where they can become stops. */
  joins?: DaysToJoin;
}

/** A marker for each restaurant, and a sheet about the one that was pressed. */
export function RestaurantsOnMap({ map }: { map: ShownMap<OfferedRestaurants> }) {
  const { page, selected, onSelect, toPoint, zoom, isFull } = map;
  const { restaurants, day, joins } = page;
  const chosen = selected ? restaurants[selected.indices[0]] : undefined;
  const places = restaurants.flatMap((restaurant) => mapPositionOf(restaurant) ?? []);
  const points = places.map(toPoint);
  const named = roomForNames(points, zoom);
  useFirstLook(cornersAround(places, NAMES_DEG));
  return (
    <>
      <OnGround>
        {restaurants.map((restaurant, i) => {
          const name = restaurant.name ?? '';
          const isSelected = restaurant === chosen;
          const isNamed = named[i] || isSelected;
          return (
            <Marker
              // The phone's map keeps the first size of a marker.
              key={`${restaurant.location_id}-${isNamed}`}
              at={points[i]}
              anchor="bottom"
              level={isSelected ? 1 : 0}
            >
              <MarkerButton
                accessibilityLabel={name}
                {...chosenState(isSelected)}
                onPress={() => onSelect({ indices: [i], stops: [stopOfRestaurant(restaurant)] })}
              >
                <RestaurantMarker name={isNamed ? name : ''} isSelected={isSelected} />
              </MarkerButton>
            </Marker>
          );
        })}
      </OnGround>
      {/* The map of the page is always there, and its sheet lies over the one that fills the screen. */}
      {!isFull && (
        <BottomSheet
          visible={!!chosen}
          label={chosen?.name ?? undefined}
          onClose={() => onSelect(null)}
        >
          {chosen && <RestaurantCard restaurant={chosen} day={day} joins={joins} />}
        </BottomSheet>
      )}
    </>
  );
}
