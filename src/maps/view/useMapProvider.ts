import { useGooglePlayServices } from '@/core/location/useGooglePlayServices';
import { useIsInChina } from '@/core/location/useIsInChina';

export type MapProvider = 'maplibre' | 'google';

/** Google's map needs Google's services on the phone, and none of its servers answer in China. */
export const getMapProvider = (
  isInChina: boolean,
  hasPlayServices = true,
): { mapProvider: MapProvider } => ({
  mapProvider: hasPlayServices && !isInChina ? 'google' : 'maplibre',
});

/** The engine for a screen's map. While it is loading, the answer may still change. */
export function useMapProvider() {
  const { isInChina, currentLocation, refresh, ...china } = useIsInChina();
  const { hasPlayServices, ...google } = useGooglePlayServices();
  return {
    ...getMapProvider(isInChina, hasPlayServices),
    isInChina,
    hasGooglePlayServices: hasPlayServices,
    isLoading: china.isLoading || google.isLoading,
    currentLocation,
    refresh,
  };
}
