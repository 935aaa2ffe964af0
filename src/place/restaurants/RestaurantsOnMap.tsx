/*
 * Draws the restaurants of a map page as markers and ties them to a single selection that the map
 * holds. A press hands the restaurant's index to `onSelect`; the new `selected` comes back through
 * `map`, and from it the raised marker and the sheet are both worked out. Closing the sheet sends
 * null the same way, so no state is kept here.
 */
import { BottomSheet } from '@/core/ui/BottomSheet';
import { chosenState } from '@/core/ui/chosenState';
import { OnGround } from '@/maps/view/layerParts';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import { MarkerButton } from '@/maps/view/markers/MarkerButton';
import { Marker } from '@/maps/view/surface';
import type { Restaurant } from '@/records/restaurant';
import { positionOf } from '@/trips/facts/position';

import { RestaurantCard } from './RestaurantCard';
import { RestaurantMarker } from './RestaurantMarker';
import { stopOfRestaurant } from './restaurantStop';

/** A marker for each restaurant, and a sheet about the one that was pressed. */
export function RestaurantsOnMap({ map }: { map: ShownMap<Restaurant[]> }) {
  const { page: restaurants, selected, onSelect, toPoint, isFull } = map;
  // Only the first index is read, as a press here selects one restaurant. An index past the end of
  // the page gives undefined, which hides the sheet.
  const chosen = selected ? restaurants[selected.indices[0]] : undefined;
  return (
    <>
      <OnGround>
        {restaurants.map((restaurant, i) => {
          // A restaurant without a position gets no marker but still counts in `i`. Filtering the
          // list beforehand would shift the indices that `chosen` is read by.
          const position = positionOf(restaurant);
          const isSelected = restaurant === chosen;
          return (
            position && (
              <Marker
                key={restaurant.location_id}
                at={toPoint(position)}
                anchor="bottom"
                level={isSelected ? 1 : 0}
              >
                <MarkerButton
                  accessibilityLabel={restaurant.name ?? ''}
                  {...chosenState(isSelected)}
                  onPress={() => onSelect({ indices: [i], stops: [stopOfRestaurant(restaurant)] })}
                >
                  <RestaurantMarker name={restaurant.name ?? ''} isSelected={isSelected} />
                </MarkerButton>
              </Marker>
            )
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
          {chosen && <RestaurantCard restaurant={chosen} />}
        </BottomSheet>
      )}
    </>
  );
}
