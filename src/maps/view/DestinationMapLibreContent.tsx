import type { Ref } from 'react';

import { MapCovered, MapLine, MapMarker, MapView } from '@/platform/map';
import type { MapHandle, MapProps } from '@/platform/map.types';

import { MapRenderProvider } from './markers/mapRenderProvider';
import type { Surface } from './surface';

export const mapSurface: Surface = { Marker: MapMarker, Line: MapLine, Covered: MapCovered };

/** A MapLibre map under what lies on its ground. */
export const DestinationMapLibreContent = (props: MapProps & { ref?: Ref<MapHandle> }) => (
  <MapRenderProvider value="maplibre">
    <MapView {...props} />
  </MapRenderProvider>
);
