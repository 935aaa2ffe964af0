/*
 * Keeps the traveller's position and heading for a map, in two ways. On mounting it follows them
 * quietly, without asking for permission or showing an error. `handleCurrentLocation` does ask,
 * tells the traveller when it fails, and moves the map to the place. Both write the same
 * `currentLocation`.
 */
import { useEffect, useState } from 'react';

import { getCurrentPositionSafe } from '@/core/location/position';
import { whileCurrent } from '@/core/tools/latest';
import { dialog } from '@/core/ui/dialog';
import { location } from '@/platform/location/location';
import type { MapHandle } from '@/platform/map/map.types';
import { isNear, type Position, turnBetween } from '@/trips/facts/position';

import { mapTexts } from './mapTexts';

const HEADING_STEP = 10;
const EVERY = { everyMs: 10_000, everyMetres: 20 };
const CLOSE_ZOOM = 15;

/** Follows the traveller while a map is shown, when the phone was allowed to tell it before. */
export function useCurrentLocation(stops: Position[]) {
  const [currentLocation, setCurrentLocation] = useState<Position | null>(null);
  const [currentHeading, setCurrentHeading] = useState<number | null>(null);
  const [isGettingLocation, setGetting] = useState(false);

  useEffect(
    () =>
      whileCurrent((isShown) => {
        const ends: (() => void)[] = [];
        // A watch may only be ready after the map has gone. It is then ended at once, as the
        // cleanup has already run and would leave it going.
        const untilEnd = (end: () => void) => void (isShown() ? ends.push(end) : end());
        const take = (place: Position | null) => {
          if (isShown() && place) setCurrentLocation(place);
        };
        const turn = (degrees: number) => {
          // Negative readings are dropped. Small turns keep the old value and so cause no new
          // render, but they add up: from 90, 97 is ignored and 101 is taken.
          if (isShown() && degrees >= 0)
            setCurrentHeading((last) =>
              last !== null && Math.abs(turnBetween(last, degrees)) < HEADING_STEP ? last : degrees,
            );
        };
        async function follow() {
          if ((await location.permission()) !== 'granted') return;
          // Not awaited, and with its own error handler, so that a phone without a heading still
          // gets its position.
          location.watchHeading(turn).then(untilEnd, (error) => {
            console.debug('[useCurrentLocation] Heading unavailable:', error);
          });
          take(await getCurrentPositionSafe());
          untilEnd(await location.watch(EVERY, take));
        }
        follow().catch((error) => {
          console.debug('[useCurrentLocation] Could not get current location:', error);
        });
        return () => ends.forEach((end) => end());
      }),
    [],
  );

  async function findLocation(): Promise<Position | null> {
    if (!(await location.askPermission())) {
      dialog.notice(mapTexts.t('map.location_permission_denied'));
      return null;
    }
    const place = await getCurrentPositionSafe();
    if (!place) dialog.notice(mapTexts.t('map.location_error'));
    return place;
  }

  async function handleCurrentLocation(map: MapHandle | null) {
    setGetting(true);
    // A failure becomes null here, so that the line that ends the loading state is still reached.
    const place = await findLocation().catch((error) => {
      console.error('[useCurrentLocation] Failed to get current location:', error);
      dialog.notice(mapTexts.t('map.location_error'));
      return null;
    });
    setGetting(false);
    if (!place) return;
    setCurrentLocation(place);
    map?.flyTo([place.longitude, place.latitude], CLOSE_ZOOM, 1000);
  }

  return {
    currentLocation,
    currentHeading,
    isGettingLocation,
    isCurrentLocationVisible: isNear(currentLocation, stops),
    handleCurrentLocation,
  };
}
