import { kilometresBetween, type Position } from '@/trips/facts/position';

export const MARKER_OVERLAP_THRESHOLD_M = 50;

/** Near a stop the traveller is a ring round its marker; elsewhere a marker of their own. */
export function useMarkerCollision(
  currentLocation: Position | null,
  markerCoordinates: Position[],
  thresholdMeters = MARKER_OVERLAP_THRESHOLD_M,
) {
  const overlappingIndices = new Set(
    markerCoordinates.flatMap((marker, i) =>
      currentLocation && kilometresBetween(currentLocation, marker) * 1000 <= thresholdMeters
        ? [i]
        : [],
    ),
  );
  const hasOverlap = overlappingIndices.size > 0;
  return { overlappingIndices, hasOverlap, showStandaloneMarker: !!currentLocation && !hasOverlap };
}
