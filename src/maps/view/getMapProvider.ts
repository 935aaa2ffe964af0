export type MapProvider = 'maplibre' | 'google';

/** Google's map needs Google's services on the phone, and none of its servers answer in China. */
export const getMapProvider = (
  isInChina: boolean,
  hasPlayServices = true,
): { mapProvider: MapProvider } => ({
  mapProvider: hasPlayServices && !isInChina ? 'google' : 'maplibre',
});
