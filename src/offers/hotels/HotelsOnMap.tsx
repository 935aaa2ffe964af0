/*
 * Draws hotels as numbered buttons on a map and flies to the chosen one. Hotels, points and
 * offsets share one index, which is also what a selection carries. Markers that are spread far
 * enough from their place get a stem back to it. A press only reports the selection. The camera
 * moves when the index comes back through `map`, so a choice made outside the map moves it too.
 */
import { useEffect, useEffectEvent } from 'react';

import { chosenState } from '@/core/ui/chosenState';
import { useColors } from '@/core/ui/useColors';
import { OnGround, useFirstLook } from '@/maps/view/layerParts';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import { DestinationMarkerWithHere } from '@/maps/view/markers/DestinationMarkerWithHere';
import { MarkerButton } from '@/maps/view/markers/MarkerButton';
import { isAside, Stem } from '@/maps/view/markers/Stem';
import { spreadMarkers } from '@/maps/view/spreadMarkers';
import { Covered, Marker } from '@/maps/view/surface';
import type { HotelOffer } from '@/records/hotelOffer';

import { cornersAround } from '../cornersAround';

/** More of them would push each other all over the map: then the cheaper ones lie on top. */
const MOST_SPREAD = 12;
/**
 * What lies on top of what. Unchosen markers count down from 8: the first gets 8, the second 7,
 * and from the eighth on all get 1, which is still above the stems.
 */
const LEVEL = { stem: 0, least: 1, cheapest: 8, chosen: 9 };
/**
 * The least zoom after a flight: from 12 it goes to 14.5, but from 16 it stays at 16.
 */
const NEAR_ZOOM = 14.5;
const MOVE_MS = 500;

/**
 * An offer may lack its position. Here both coordinates are required, since each marker needs a
 * point.
 */
export type PlacedHotel = Pick<HotelOffer, 'name'> &
  Required<Pick<HotelOffer, 'latitude' | 'longitude'>>;

/** A numbered marker for each hotel. The map goes to the one that is chosen. */
export function HotelsOnMap({ map }: { map: ShownMap<PlacedHotel[]> }) {
  const { page: hotels, selected, onSelect, toPoint, zoom, camera } = map;
  const { colors, isDarkMode } = useColors();
  useFirstLook(cornersAround(hotels));

  const chosen = selected?.indices[0];
  const points = hotels.map(toPoint);
  const offsets: [number, number][] =
    hotels.length > MOST_SPREAD ? hotels.map(() => [0, 0]) : spreadMarkers(points, zoom);
  // Reads the points, zoom and camera of the latest render without making the effect depend on
  // them. As dependencies they would send the map back to the hotel whenever somebody zooms.
  const goThere = useEffectEvent((index: number) =>
    camera?.flyTo(points[index], Math.max(zoom, NEAR_ZOOM), MOVE_MS),
  );
  // Runs on mount too, so a hotel that is already chosen is flown to. Choosing the same index
  // again does nothing.
  useEffect(() => {
    // Compared with undefined because the first hotel has index 0.
    if (chosen !== undefined) goThere(chosen);
  }, [chosen]);

  return (
    <OnGround>
      <Covered spots={points.map((at, i) => ({ at, offset: offsets[i] }))} />
      {offsets.map(
        ([right, down], i) =>
          isAside([right, down]) && (
            <Marker key={`stem-${i}`} at={points[i]} level={LEVEL.stem}>
              <Stem right={right} down={down} color={colors.buttonPrimary} />
            </Marker>
          ),
      )}
      {hotels.map((hotel, i) => {
        const isChosen = i === chosen;
        return (
          <Marker
            key={i}
            at={points[i]}
            offset={offsets[i]}
            level={isChosen ? LEVEL.chosen : Math.max(LEVEL.least, LEVEL.cheapest - i)}
          >
            <MarkerButton
              accessibilityLabel={`${i + 1}. ${hotel.name}`}
              {...chosenState(isChosen)}
              onPress={() => onSelect({ indices: [i], stops: [hotel] })}
            >
              <DestinationMarkerWithHere
                displayNumber={String(i + 1)}
                color={isChosen ? colors.buttonPrimaryPressed : colors.buttonPrimary}
                isDark={isDarkMode}
                showHereIndicator={false}
                isSelected={isChosen}
                ring={isChosen ? '#ffcc00' : undefined}
              />
            </MarkerButton>
          </Marker>
        );
      })}
    </OnGround>
  );
}
