import { MapCard } from './MapCard';
import type { MapCardProps } from './mapCard.types';
import { type RouteOnMap, useRouteOnMap } from './useRouteOnMap';

/** The map of a trip or a day. Draws nothing when no stop has a position. */
export function DestinationMap(props: RouteOnMap & MapCardProps) {
  const drawn = useRouteOnMap(props);
  return drawn && <MapCard {...props} drawn={drawn} />;
}
