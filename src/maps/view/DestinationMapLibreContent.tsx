import type { Ref } from 'react';

import { MapCovered, MapLine, MapMarker, MapView } from '@/platform/map';
import type { MapHandle, MapProps } from '@/platform/map.types';

import { MapRenderProvider } from './markers/mapRenderProvider';
import { type Surface, SurfaceProvider } from './surface';

const surface: Surface = { Marker: MapMarker, Line: MapLine, Covered: MapCovered };

/** A MapLibre map under the layers that it is given, the first at the bottom. */
export const DestinationMapLibreContent = ({
  children,
  ...map
}: MapProps & { ref?: Ref<MapHandle> }) => (
  <MapRenderProvider value="maplibre">
    <SurfaceProvider value={surface}>
      <MapView {...map}>{children}</MapView>
    </SurfaceProvider>
  </MapRenderProvider>
);
