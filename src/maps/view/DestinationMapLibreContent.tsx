/*
 * Draws the shared ground on the MapLibre map and names that renderer to everything inside. Unlike
 * the Google one, its surface also has a Covered part.
 */
import { MapCovered, MapLine, MapMarker, MapView } from '@/platform/map/map';

import type { MapContentProps } from './mapContent.types';
import { MapRenderProvider } from './markers/mapRenderProvider';
import { Ground, type Surface } from './surface';

/**
 * Kept outside the component so that it stays the same object from render to render.
 */
const surface: Surface = { Marker: MapMarker, Line: MapLine, Covered: MapCovered };

export const DestinationMapLibreContent = ({ gifts, ...map }: MapContentProps) => (
  <MapRenderProvider value="maplibre">
    <MapView {...map}>
      <Ground surface={surface} gifts={gifts} />
    </MapView>
  </MapRenderProvider>
);
