import { useEffect, useEffectEvent, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { LateMapCard } from '@/maps/view/LateMap';
import type { SelectedMarker } from '@/maps/view/mapLayer.types';
import { MAP_HEIGHT } from '@/maps/view/mapHeight';
import type { TripAddress } from '@/records/tripAddress';

import { draftMapLayers } from './draftMapLayers';
import { draftMapTexts } from './draftMapTexts';
import { MapPlaceholder } from './MapPlaceholder';
import { type DraftOnMap, useDraftOnMap } from './useDraftOnMap';

interface GroupedMapProps extends DraftOnMap {
  height?: number;
  onMarkerPress?: (marker: SelectedMarker) => void;
  /** Whether places of stops are being looked up. */
  onGeocodingChange?: (isGeocoding: boolean) => void;
}

/** A draft is no trip yet: nothing of it is kept on the phone. */
const NO_TRIP: TripAddress = { id: null, type: 'user_trip' };

/** The map of a trip being changed, or of one of its days. Follows every edit. */
export function GroupedMap({
  height = MAP_HEIGHT,
  onMarkerPress,
  onGeocodingChange,
  ...draft
}: GroupedMapProps) {
  const t = useTexts(draftMapTexts);
  const { drawn, isGeocoding } = useDraftOnMap(draft);
  const tell = useEffectEvent(() => onGeocodingChange?.(isGeocoding));
  useEffect(() => tell(), [isGeocoding]);
  const [chosen, setChosen] = useState<{ of?: string; marker: SelectedMarker | null } | null>(null);

  if (!drawn)
    return (
      <MapPlaceholder
        height={height}
        busy={isGeocoding}
        text={t(isGeocoding ? 'map_preview.loading_map' : 'map_preview.no_route_data')}
      />
    );
  // A marker is known by its place in the route, which says nothing of another one.
  const selected = chosen && chosen.of === drawn.subject ? chosen.marker : null;
  return (
    <LateMapCard
      drawn={drawn}
      trip={NO_TRIP}
      height={height}
      layers={draftMapLayers}
      page={{ onMarkerPress }}
      selected={selected}
      onSelect={(marker) => setChosen({ of: drawn.subject, marker })}
    />
  );
}
