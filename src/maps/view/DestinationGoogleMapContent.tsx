/*
 * Draws the shared ground on Google's map and tells everything inside which renderer it is on; the
 * gifts go to the ground, all other props to the map view.
 */
import { GoogleLine, GoogleMapView, GoogleMarker } from '@/platform/map/googleMap';

import type { MapContentProps } from './mapContent.types';
import { MapRenderProvider } from './markers/mapRenderProvider';
import { Ground, type Surface } from './surface';

/**
 * Made once, outside the component, so each render passes the same object.
 */
const surface: Surface = { Marker: GoogleMarker, Line: GoogleLine };

export const DestinationGoogleMapContent = ({ gifts, ...map }: MapContentProps) => (
  <MapRenderProvider value="google">
    <GoogleMapView {...map}>
      <Ground surface={surface} gifts={gifts} />
    </GoogleMapView>
  </MapRenderProvider>
);
