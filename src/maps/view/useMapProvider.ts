import { useGooglePlayServices } from '@/core/location/useGooglePlayServices';
import { useIsInChina } from '@/core/location/useIsInChina';
import { hasGoogleMap } from '@/platform/map/hasGoogleMap';

export type MapProvider = 'maplibre' | 'google';

/** Google's map needs Google's services on the phone, and none of its servers answer in China. */
export const getMapProvider = (
  isInChina: boolean,
  hasPlayServices = true,
): { mapProvider: MapProvider } => ({
  mapProvider: hasPlayServices && !isInChina ? 'google' : 'maplibre',
});

function useGoogleWhereItWorks() {
  const { isInChina } = useIsInChina();
  const { hasPlayServices, isLoading } = useGooglePlayServices();
  return { ...getMapProvider(isInChina, hasPlayServices), isLoading };
}

const onlyMapLibre: ReturnType<typeof useGoogleWhereItWorks> = {
  mapProvider: 'maplibre',
  isLoading: false,
};

/** The engine for a screen's map. While it is loading, the answer may still change. */
export const useMapProvider = hasGoogleMap ? useGoogleWhereItWorks : () => onlyMapLibre;
