/*
 * Draws the map under the navigation panels, either as a real map or, where there is no style for
 * one, as a sketch on paper. Whichever it is gets the same gifts, through which the children hand
 * over what they draw on the ground, so the route need not know which map is there. The camera is
 * told from here about the map's handle, the room that is left and the traveller's touches; it
 * alone moves the map afterwards.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useColors } from '@/core/ui/useColors';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { createGifts, type Gifts, GiverProvider } from '@/maps/view/layerGifts';
import { OnGround } from '@/maps/view/layerParts';
import { mapContents } from '@/maps/view/mapContents';
import { boxAround, type Size } from '@/maps/view/mapPoints';
import { mapTexts } from '@/maps/view/mapTexts';
import { mapColors } from '@/maps/view/SketchLand';
import { SketchMap, sketchSurface } from '@/maps/view/SketchMap';
import { Ground } from '@/maps/view/surface';
import { useMapEngine } from '@/maps/view/useMapEngine';
import { useMapStyle } from '@/maps/view/useMapStyle';
import { even, type Insets, type MapHandle } from '@/platform/map/map.types';
import type { Position } from '@/trips/facts/position';

import type { FollowCamera, MapRoom } from './followCamera';

/** Once the network is gone the saved map stays: one that changes with each gap would never rest. */
function useWasOffline(isOffline: boolean): boolean {
  const { online } = useNetworkState();
  const [was, setWas] = useState(isOffline);
  // Setting state while rendering makes React render again at once, before the children see the
  // old value. The check of was ends that after one round, and nothing sets it back to false while
  // the view is there.
  if (!was && (isOffline || !online)) setWas(true);
  return was;
}

const PAGE = 0.003;
/** Under the panel there. */
const TOP = 160;

interface PageProps {
  column: number;
  row: number;
  size: Size;
  insets: Omit<Insets, 'top'>;
  gifts: Gifts;
}

/** Plain paper is turned over like the pages of an atlas, not with each step. */
function AtlasPage({ column, row, size, insets: { left, right, bottom }, gifts }: PageProps) {
  // A page reaches one PAGE to each side of its middle, so neighbours overlap by half. Longitude
  // -9.1412 rounds to column -3047 with its middle at -9.141, and the sheet runs from -9.144 to
  // -9.138. It is turned over 0.0015 degrees from the middle, while the traveller is still as far
  // from the edge.
  const [x, y] = [column * PAGE, row * PAGE];
  return (
    <SketchMap
      bounds={[x - PAGE, y - PAGE, x + PAGE, y + PAGE]}
      insets={{ left, right, top: TOP, bottom }}
      size={size}
      onPress={() => undefined}
      onLongPress={() => undefined}
    >
      <Ground surface={sketchSurface} gifts={gifts} />
    </SketchMap>
  );
}

interface Props {
  camera: FollowCamera;
  /** What the map begins with, and what a sketch of it shows. */
  at: Position;
  tripId: number | null;
  /** The way was found without a network. */
  isOffline: boolean;
  /** What lies over its foot and its sides. */
  covered: Omit<MapRoom, 'height'>;
  sign: { start: number; bottom: number };
  /** What lies on the ground. */
  children: ReactNode;
}

export function NavigationMap({ camera, at, tripId, isOffline, covered, sign, children }: Props) {
  const { colorScheme } = useColors();
  const t = useTexts(mapTexts);
  const wasOffline = useWasOffline(isOffline);
  const { style, mapKey, fail } = useMapStyle(tripId, wasOffline);
  const { engine, leaveGoogle } = useMapEngine(wasOffline);
  const [gifts] = useState(createGifts);
  // Kept as state and not as a ref, so that a new handle, or null when the map goes, runs the
  // effect that tells the camera.
  const [map, setMap] = useState<MapHandle | null>(null);
  useEffect(() => camera.show(map), [camera, map]);
  const [room, setRoom] = useState<{ width: number; height: number } | null>(null);
  // Taken once from the first position: later positions must not give the map new bounds, as the
  // camera leads it from then on.
  const [first] = useState(() => boxAround([[at.longitude, at.latitude]]));
  const { bottom, left, right } = covered;
  const height = room?.height ?? 0;
  // The numbers are listed one by one because covered may be a new object with each render, which
  // would resize the camera each time.
  useEffect(
    () => camera.resize({ height, bottom, left, right }),
    [camera, height, bottom, left, right],
  );
  const Content = engine && mapContents[engine];
  // Nothing is drawn before the layout is known. Only a style of exactly null brings the sketch;
  // while it is otherwise empty the land colour alone is seen. The key builds the map anew when
  // the engine or the style's mapKey changes.
  return (
    <View
      style={[styles.fill, { backgroundColor: mapColors[colorScheme].land }]}
      onLayout={({ nativeEvent }) => setRoom({ ...nativeEvent.layout })}
      onTouchStart={() => camera.touch(true)}
      onTouchEnd={() => camera.touch(false)}
      onTouchCancel={() => camera.touch(false)}
    >
      {style && room && Content && (
        <Content
          key={`${engine}-${mapKey}`}
          ref={setMap}
          label={t('map.title')}
          mapStyle={style}
          bounds={first}
          insets={even(0)}
          sign={sign}
          turns
          onReady={() => camera.show(map)}
          onFail={(reason) => (engine === 'google' ? leaveGoogle(reason) : fail(reason))}
          onRest={camera.rest}
          gifts={gifts}
        />
      )}
      {style === null && room && (
        <AtlasPage
          column={Math.round(at.longitude / PAGE)}
          row={Math.round(at.latitude / PAGE)}
          size={room}
          insets={{ left, right, bottom: sign.bottom }}
          gifts={gifts}
        />
      )}
      <GiverProvider value={{ gifts, order: 0 }}>
        <OnGround>{children}</OnGround>
      </GiverProvider>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
