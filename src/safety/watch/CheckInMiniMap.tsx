/*
 * Draws a small map with the traveller's position and, if there is one, the nearest stop. The
 * style depends on the trip and on whether the phone is online, and the bounds are worked out from
 * the two positions. A map that fails reports to the hook that gave the style.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { CurrentLocationMarker } from '@/maps/view/markers/CurrentLocationMarker';
import { useMapStyle } from '@/maps/view/useMapStyle';
import { MapMarker, MapView } from '@/platform/map/map';
import type { Position } from '@/trips/facts/position';

import { checkInTexts } from './checkInTexts';
import { miniMapBox } from './miniMapBox';

type Props = { tripId: number; here: Position; stop: Position | null };

/** Where one is, beside the nearest stop of the trip. It only shows: fingers scroll the sheet. */
export function CheckInMiniMap({ tripId, here, stop }: Props) {
  const t = useTexts(checkInTexts);
  const { colors } = useColors();
  const { online } = useNetworkState();
  const { style, mapKey, fail } = useMapStyle(tripId, !online);
  // Without a style there is nothing to draw, and no empty box is left in the panel.
  if (!style) return null;
  const box = miniMapBox(here, stop);
  // The key holds the bounds as well as the style's key, so a new position mounts a new map
  // instead of moving the old one. Markers take the longitude first.
  return (
    <View style={[styles.map, { backgroundColor: colors.backgroundTertiary }]}>
      <MapView
        key={`${mapKey} ${box.join()}`}
        label={t('sharing.map_of_you')}
        mapStyle={style}
        bounds={box}
        still
        inPage
        onFail={fail}
      >
        {stop && (
          <MapMarker at={[stop.longitude, stop.latitude]} anchor="bottom">
            <Icon name="pin" size={32} color="primary" />
          </MapMarker>
        )}
        <MapMarker at={[here.longitude, here.latitude]}>
          <CurrentLocationMarker heading={null} />
        </MapMarker>
      </MapView>
    </View>
  );
}

/**
 * Clipping is what gives the map its round corners.
 */
const styles = StyleSheet.create({
  map: { height: 160, borderRadius: radius.l, overflow: 'hidden', pointerEvents: 'none' },
});
