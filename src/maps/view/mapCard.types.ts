import type { ReactNode } from 'react';

import type { RoutePoint } from '@/records/trip';

/** What one marker stands for: stops at one place, and their positions in the list on the map. */
export interface SelectedMarker {
  indices: number[];
  stops: RoutePoint[];
}

/** What the maps of trips and of days have in common. */
export interface MapCardProps {
  /** The marker that stands out. A list beside the map sets it, too. */
  selected?: SelectedMarker | null;
  /** A marker was pressed, or with null the map beside it. */
  onSelect?: (marker: SelectedMarker | null) => void;
  /** In points, or the whole height of what it stands in. */
  height?: number | 'fill';
  /** The trip is shown from its saved copy. */
  isOffline?: boolean;
  /** Lies over the map, such as the tools of an edit. */
  overlay?: ReactNode;
}
