import { useState } from 'react';

import { type MapProvider, useMapProvider } from './useMapProvider';

/**
 * What draws the map of a trip. A trip that is read offline has a saved map, which only MapLibre
 * can show. Null while nobody knows.
 */
export function useMapEngine(isOffline: boolean) {
  const { mapProvider, isLoading } = useMapProvider();
  const [isGoogleLost, setGoogleLost] = useState(false);
  const engine: MapProvider | null =
    isOffline || isGoogleLost ? 'maplibre' : isLoading ? null : mapProvider;
  return {
    engine,
    leaveGoogle(reason: unknown) {
      console.warn('[DestinationMap] Google Maps failed loading map:', reason);
      setGoogleLost(true);
    },
  };
}
