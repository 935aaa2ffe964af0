import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { isRightToLeft } from '@/platform/language/direction';
import type { Insets, Point } from '@/platform/map/map.types';

import { offlineMaxZoomFor } from '../packs/packCoverage';
import { createGifts, giftsOf, useGivenPoints } from './layerGifts';
import { LayerViews } from './LayerViews';
import { MapControlButtons } from './MapControlButtons';
import { mapContents } from './mapContents';
import { MAP_BUTTONS, mapFrame } from './mapFrame';
import type { MapLayer, ShownMap } from './mapLayer.types';
import { MapNotice } from './MapNotice';
import { positionAt, type Size } from './mapPoints';
import { mapTexts } from './mapTexts';
import { mapColors } from './SketchLand';
import { SketchMap, sketchSurface } from './SketchMap';
import { Ground } from './surface';
import { useCurrentLocation } from './useCurrentLocation';
import { useMapEngine } from './useMapEngine';
import { useMapStyle } from './useMapStyle';
import { useRouteCamera } from './useRouteCamera';
import type { DrawnRoute } from './useRouteOnMap';

interface Props extends Pick<
  ShownMap,
  'page' | 'tripId' | 'isOffline' | 'isFull' | 'selected' | 'onSelect' | 'leave'
> {
  drawn: DrawnRoute;
  layers: MapLayer[];
  hidesTraveller: boolean;
  showAllLabel?: string;
  /** How much of the map lies under the bars of the phone or of the app. */
  covered: Insets;
  onFullScreen: () => void;
}

/** The frame of every map: its ground, its buttons, and the layers that it is given. */
export function RouteMap({
  drawn,
  layers,
  hidesTraveller,
  showAllLabel,
  covered,
  onFullScreen,
  ...shown
}: Props) {
  const { tripId, isOffline, isFull, onSelect } = shown;
  const { style, isSaved, regions, fail, retry, ...ground } = useMapStyle(tripId, isOffline);
  const { engine, leaveGoogle } = useMapEngine(isOffline);
  const mapKey = `${engine}-${ground.mapKey}`;
  const Content = engine && mapContents[engine];
  const t = useTexts(mapTexts);
  const { colorScheme } = useColors();
  const [gifts] = useState(createGifts);
  const points = useGivenPoints(gifts);
  const buttons = useStore(gifts, (given) => MAP_BUTTONS + giftsOf(given, 'button').length);
  const [room, setRoom] = useState<Size | null>(null);
  const frame = mapFrame(drawn, points, covered, room, buttons);
  const { insets, bounds, maxHeight } = frame;
  const { camera, setCamera, zoom, showRoute, followRoute, rest } = useRouteCamera(
    bounds,
    insets,
    drawn.subject,
  );
  const [readyKey, setReadyKey] = useState<string | null>(null);
  const traveller = useCurrentLocation(drawn.stops);

  const isReady = !!style && readyKey === mapKey;
  const isComing = style !== null && !isReady;
  const start = isRightToLeft() ? covered.right : covered.left;
  const [west, south, east, north] = bounds;
  const maxZoom = offlineMaxZoomFor(regions, {
    minLng: west,
    minLat: south,
    maxLng: east,
    maxLat: north,
  });
  const press = {
    onPress: () => onSelect(null),
    onLongPress: (point: Point) =>
      giftsOf(gifts.getState(), 'longPress').at(-1)?.longPress?.(positionAt(point)),
  };
  return (
    <View
      style={[styles.fill, !!maxHeight && { backgroundColor: mapColors[colorScheme].sea }]}
      onLayout={({ nativeEvent }) => setRoom({ ...nativeEvent.layout })}
    >
      {/* Markers rise over each other, but never over the buttons. */}
      <View style={[styles.map, { maxHeight }]}>
        {style && room && Content && (
          <Content
            key={mapKey}
            ref={setCamera}
            label={t('map.title')}
            mapStyle={style}
            bounds={bounds}
            insets={insets}
            sign={{ start: start + space.s, top: covered.top + space.s }}
            maxZoom={maxZoom ?? undefined}
            inPage={!isFull}
            onReady={() => {
              // Roads that arrived while the map was loading could not move it.
              showRoute(0);
              setReadyKey(mapKey);
            }}
            onFail={(reason) => {
              if (engine === 'google') leaveGoogle(reason);
              else if (!isReady) fail(reason);
            }}
            onRest={rest}
            onResize={() => {
              if (isReady) followRoute();
            }}
            gifts={gifts}
            {...press}
          />
        )}
      </View>
      {room && !isReady && (
        // People who listen have the markers of the map that is coming.
        <View aria-hidden={isComing} style={styles.sketch}>
          <SketchMap bounds={bounds} insets={insets} size={room} {...press}>
            <Ground surface={sketchSurface} gifts={gifts} />
          </SketchMap>
        </View>
      )}
      <MapControlButtons
        gifts={gifts}
        showAllLabel={showAllLabel}
        onRefocus={style ? () => showRoute() : undefined}
        covered={covered}
        isFull={isFull}
        onFullScreen={onFullScreen}
      >
        <MapNotice kind={style === null ? 'sketch' : isSaved ? 'saved' : null} onRetry={retry} />
      </MapControlButtons>
      <LayerViews
        layers={layers}
        gifts={gifts}
        map={{
          ...drawn,
          ...shown,
          camera,
          followRoute,
          zoom: (isReady ? zoom : null) ?? frame.zoom,
          traveller: hidesTraveller ? null : traveller,
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, justifyContent: 'center' },
  map: { flex: 1, zIndex: 0 },
  sketch: { ...StyleSheet.absoluteFill, zIndex: 0 },
});
