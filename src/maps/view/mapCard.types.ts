import type { TripAddress } from '@/records/tripAddress';

import type { MapLayer, SelectedMarker } from './mapLayer.types';
import type { DrawnRoute } from './useRouteOnMap';

/** What the maps of trips and of days have in common. */
export interface MapCardProps<Page = unknown> {
  /** What lies on the map, from the ground up. */
  layers: MapLayer<Page>[];
  /** What the layers are told of the page round the map. */
  page: Page;
  /** The marker that stands out. A list beside the map sets it, too. */
  selected?: SelectedMarker | null;
  /** A marker was pressed, or with null the map beside it. */
  onSelect?: (marker: SelectedMarker | null) => void;
  /** In points, or the whole height of what it stands in. */
  height?: number | 'fill';
  /** On the button that brings all back into the picture; by default it speaks of a route. */
  showAllLabel?: string;
  /** The trip is shown from its saved copy. */
  isOffline?: boolean;
}

export interface DrawnMapProps<Page = unknown> extends MapCardProps<Page> {
  drawn: DrawnRoute;
  trip: TripAddress;
}
