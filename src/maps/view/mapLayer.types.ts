import type { ComponentType } from 'react';

import type { MapHandle } from '@/platform/map/map.types';
import type { RoutePoint } from '@/records/trip';

import type { useCurrentLocation } from './useCurrentLocation';
import type { DrawnRoute } from './useRouteOnMap';

/** What one marker stands for: stops at one place, and their positions in the list on the map. */
export interface SelectedMarker {
  indices: number[];
  stops: RoutePoint[];
}

/** What a map tells its layers, beside the route that it draws. */
export interface ShownMap<Page = unknown> extends DrawnRoute {
  /** What the page round the map knows. */
  page: Page;
  tripId: number | null;
  isOffline: boolean;
  /** It fills the screen, and lies over the map of the page. */
  isFull: boolean;
  zoom: number;
  selected: SelectedMarker | null;
  onSelect: (marker: SelectedMarker | null) => void;
  /** Goes on to something on the page or behind it: a map that fills the screen closes first. */
  leave: (go: () => void) => void;
  /** Null on the map of somebody else's way. */
  traveller: ReturnType<typeof useCurrentLocation> | null;
  /** Moves the map. Null on the sketch, which lies still. */
  camera: MapHandle | null;
  /** Shows the whole way again, unless somebody has moved the map by hand. */
  followRoute: () => void;
}

/**
 * A row in the table of what lies on a map, from the ground up. Its view gives the map what it has
 * by the parts of `layerParts`; whatever else it draws, such as a sheet, lies over the map.
 */
export interface MapLayer<Page = unknown> {
  key: string;
  when: (map: ShownMap<Page>) => boolean;
  View: ComponentType<{ map: ShownMap<Page> }>;
}
