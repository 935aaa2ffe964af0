import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useColors } from '@/core/ui/useColors';
import type { Insets, MapHandle } from '@/platform/map.types';

import { offlineMaxZoomFor } from '../packs/packCoverage';
import { DestinationMapLibreContent } from './DestinationMapLibreContent';
import { RouteLayers } from './layers/RouteLayers';
import { MapControlButtons } from './MapControlButtons';
import type { SelectedMarker } from './mapCard.types';
import { mapFrame } from './mapFrame';
import { MapNotice } from './MapNotice';
import { type Size, zoomToFit } from './mapPoints';
import { indexOfSelected, markerLabel } from './markerLabel';
import { SelectedName } from './SelectedName';
import { mapColors } from './SketchLand';
import { SketchMap } from './SketchMap';
import { mapTexts } from './mapTexts';
import { useCurrentLocation } from './useCurrentLocation';
import { useMapStyle } from './useMapStyle';
import type { DrawnRoute } from './useRouteOnMap';

interface Props {
  drawn: DrawnRoute;
  tripId?: number | null;
  isOffline: boolean;
  hidesTraveller: boolean;
  selected: SelectedMarker | null;
  onSelect: (marker: SelectedMarker | null) => void;
  /** Takes the place of what the map itself says at its foot. */
  overlay?: ReactNode;
  /** How much of the map lies under the bars of the phone or of the app. */
  covered: Insets;
  isFull?: boolean;
  onFullScreen: () => void;
}

export function RouteMap({
  drawn,
  tripId,
  isOffline,
  hidesTraveller,
  selected,
  onSelect,
  overlay,
  covered,
  isFull = false,
  onFullScreen,
}: Props) {
  const { groups, stops, isTrip } = drawn;
  const { style, isSaved, regions, mapKey, fail, retry } = useMapStyle(tripId, isOffline);
  const t = useTexts(mapTexts);
  const { colorScheme } = useColors();
  const [room, setRoom] = useState<Size | null>(null);
  const { insets, bounds, maxHeight } = mapFrame(drawn, covered, room);
  const map = useRef<MapHandle>(null);
  const [readyKey, setReadyKey] = useState<string | null>(null);
  const [zoom, setZoom] = useState(() => zoomToFit(bounds, 300, 220));
  const wasMoved = useRef(false);
  const traveller = useCurrentLocation(stops);

  function showRoute(duration = 1000) {
    wasMoved.current = false;
    map.current?.fit(bounds, insets, duration);
  }
  // Roads that arrive late lead out of the picture, but not away from what somebody looks at.
  const follow = useEffectEvent(() => {
    if (!wasMoved.current) showRoute();
  });
  const edges = bounds.join();
  useEffect(() => follow(), [edges]);

  const layers = (at: number) => (
    <RouteLayers
      drawn={drawn}
      zoom={at}
      traveller={hidesTraveller ? null : traveller}
      selected={selected}
      onSelect={onSelect}
    />
  );
  const isComing = style !== null && readyKey !== mapKey;
  const chosen = groups[indexOfSelected(groups, selected)];
  const [west, south, east, north] = bounds;
  const maxZoom = offlineMaxZoomFor(regions, {
    minLng: west,
    minLat: south,
    maxLng: east,
    maxLat: north,
  });
  return (
    <View
      style={[styles.fill, !!maxHeight && { backgroundColor: mapColors[colorScheme].sea }]}
      onLayout={({ nativeEvent }) => setRoom({ ...nativeEvent.layout })}
    >
      {/* Markers rise over each other, but never over the buttons. */}
      <View style={[styles.map, { maxHeight }]}>
        {style && room && (
          <DestinationMapLibreContent
            key={mapKey}
            ref={map}
            label={t('map.title')}
            mapStyle={style}
            bounds={bounds}
            insets={insets}
            maxZoom={maxZoom ?? undefined}
            inPage={!isFull}
            onReady={() => {
              // Roads that arrived while the map was loading could not move it.
              showRoute(0);
              setReadyKey(mapKey);
            }}
            onFail={(reason) => {
              if (readyKey !== mapKey) fail(reason);
            }}
            onRest={(now, byHand) => {
              setZoom(Math.round(now * 4) / 4);
              if (byHand) wasMoved.current = true;
            }}
            onResize={() => {
              if (readyKey === mapKey && !wasMoved.current) showRoute();
            }}
            onPress={() => onSelect(null)}
          >
            {layers(zoom)}
          </DestinationMapLibreContent>
        )}
      </View>
      {room && (style === null || isComing) && (
        // People who listen have the markers of the map that is coming.
        <View aria-hidden={isComing} style={styles.sketch}>
          <SketchMap bounds={bounds} insets={insets} size={room} onPress={() => onSelect(null)}>
            {layers}
          </SketchMap>
        </View>
      )}
      <MapControlButtons
        onRefocus={style ? () => showRoute() : undefined}
        onLocate={
          style && traveller.isCurrentLocationVisible && !hidesTraveller
            ? () => void traveller.handleCurrentLocation(map.current)
            : undefined
        }
        isLocating={traveller.isGettingLocation}
        covered={covered}
        isFull={isFull}
        onFullScreen={onFullScreen}
      >
        {!overlay && chosen && (
          <SelectedName label={markerLabel(t, chosen, isTrip)} color={chosen.color} />
        )}
        {!overlay && !chosen && (
          <MapNotice kind={style === null ? 'sketch' : isSaved ? 'saved' : null} onRetry={retry} />
        )}
      </MapControlButtons>
      {overlay}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, justifyContent: 'center' },
  map: { flex: 1, zIndex: 0 },
  sketch: { ...StyleSheet.absoluteFill, zIndex: 0 },
});
