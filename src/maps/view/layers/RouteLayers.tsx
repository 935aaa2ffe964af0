import type { Position } from '@/trips/facts/position';

import type { SelectedMarker } from '../mapCard.types';
import { useMarkerCollision } from '../useMarkerCollision';
import type { DrawnRoute } from '../useRouteOnMap';
import { RouteLines } from './RouteLines';
import { StopMarkers } from './StopMarkers';
import { TravellerMarker } from './TravellerMarker';

interface Props {
  drawn: DrawnRoute;
  zoom: number;
  /** Absent on the map of somebody else's way. */
  traveller: {
    currentLocation: Position | null;
    currentHeading: number | null;
    isCurrentLocationVisible: boolean;
  } | null;
  selected: SelectedMarker | null;
  onSelect: (marker: SelectedMarker) => void;
}

/** Everything that lies on the map, from the ground up. */
export function RouteLayers({ drawn, zoom, traveller, selected, onSelect }: Props) {
  const { groups, stops, segments, toPoint, isTrip } = drawn;
  const place = traveller?.isCurrentLocationVisible ? traveller.currentLocation : null;
  const { overlappingIndices, showStandaloneMarker } = useMarkerCollision(
    place,
    groups.map(({ coordinate }) => coordinate),
  );
  return (
    <>
      <RouteLines stops={stops} segments={segments} toPoint={toPoint} />
      <StopMarkers
        groups={groups}
        points={groups.map(({ coordinate }) => toPoint(coordinate))}
        zoom={zoom}
        isTrip={isTrip}
        hereIndices={overlappingIndices}
        selected={selected}
        onSelect={onSelect}
      />
      {place && showStandaloneMarker && (
        <TravellerMarker at={toPoint(place)} heading={traveller?.currentHeading ?? null} />
      )}
    </>
  );
}
