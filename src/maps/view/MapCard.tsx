/*
 * Shows one route map on the page and, on demand, a second one in an overlay over the whole
 * screen. Both get the same props from one object, so a marker chosen on one is chosen on the
 * other. The map on the page stays mounted beneath the overlay and is only hidden from screen
 * readers.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useTexts } from '@/core/texts/useTexts';
import { Overlay } from '@/core/ui/Overlay';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { useColors } from '@/core/ui/useColors';
import { useTabClearance } from '@/core/ui/useLayout';
import { even } from '@/platform/map/map.types';

import { loadLandmassData } from '../legs/loadLandmassData';
import type { DrawnMapProps } from './mapCard.types';
import type { SelectedMarker } from './mapLayer.types';
import { MAP_CORNER, MAP_HEIGHT } from './mapHeight';
import { mapTexts } from './mapTexts';
import { RouteMap } from './RouteMap';
import { mapColors } from './SketchLand';

/** A map in its place on the page or over the whole screen. */
export function MapCard({
  height = MAP_HEIGHT,
  selected: given,
  onSelect,
  layers,
  page,
  drawn,
  trip,
  isOffline = false,
  showAllLabel,
}: DrawnMapProps) {
  const { colorScheme } = useColors();
  const t = useTexts(mapTexts);
  // Used only while the caller gives no selection. A given null counts as given and means that
  // nothing is selected; undefined leaves the choice to this state.
  const [own, setOwn] = useState<SelectedMarker | null>(null);
  const [isFull, setFull] = useState(false);
  const afterFull = useAfterSheet();
  const safe = useSafeAreaInsets();
  const tabs = useTabClearance(0);
  // Starts loading the land shapes once, without waiting for them. The void keeps the promise from
  // being returned to React, which expects a cleanup function or nothing.
  useEffect(() => void loadLandmassData(), []);

  const map = {
    drawn,
    layers,
    page,
    tripId: trip.id,
    isOffline,
    showAllLabel,
    hidesTraveller: trip.isWatchOverMe ?? false,
    selected: given === undefined ? own : given,
    // The own state is set even when the caller decides; the given value still wins above.
    onSelect(marker: SelectedMarker | null) {
      setOwn(marker);
      onSelect?.(marker);
    },
    // From the full screen the overlay is closed first and the step is handed on to follow it.
    // From the page it is taken at once.
    leave(go: () => void) {
      if (!isFull) return go();
      setFull(false);
      afterFull(go);
    },
  };
  // Lies behind both maps, so a map that has not drawn yet shows the colour of land.
  const backgroundColor = mapColors[colorScheme].land;
  return (
    <View
      style={[height === 'fill' ? styles.fill : [styles.card, { height }], { backgroundColor }]}
    >
      {/* People who listen would hear the same markers twice. */}
      <View aria-hidden={isFull} style={styles.fill}>
        <RouteMap
          {...map}
          isFull={false}
          covered={{ ...even(0), bottom: height === 'fill' ? tabs : 0 }}
          onFullScreen={() => setFull(true)}
        />
      </View>
      <Overlay
        visible={isFull}
        label={t('map.title')}
        transparent={false}
        animationType="slide"
        onClose={() => setFull(false)}
      >
        <View style={[styles.fill, { backgroundColor }]}>
          <RouteMap {...map} covered={safe} isFull onFullScreen={() => setFull(false)} />
        </View>
      </Overlay>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  card: { borderRadius: MAP_CORNER, overflow: 'hidden' },
});
