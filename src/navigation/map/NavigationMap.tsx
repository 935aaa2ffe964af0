import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useColors } from '@/core/ui/useColors';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { createGifts, GiverProvider } from '@/maps/view/layerGifts';
import { OnGround } from '@/maps/view/layerParts';
import { mapContents } from '@/maps/view/mapContents';
import { boxAround } from '@/maps/view/mapPoints';
import { mapTexts } from '@/maps/view/mapTexts';
import { mapColors } from '@/maps/view/SketchLand';
import { SketchMap, sketchSurface } from '@/maps/view/SketchMap';
import { Ground } from '@/maps/view/surface';
import { useMapEngine } from '@/maps/view/useMapEngine';
import { useMapStyle } from '@/maps/view/useMapStyle';
import { type Box, even, type MapHandle } from '@/platform/map/map.types';
import type { Position } from '@/trips/facts/position';

import type { FollowCamera, MapRoom } from './followCamera';

/** Once the network is gone the saved map stays: one that changes with each gap would never rest. */
function useWasOffline(isOffline: boolean): boolean {
  const { online } = useNetworkState();
  const [was, setWas] = useState(isOffline);
  if (!was && (isOffline || !online)) setWas(true);
  return was;
}

/** Plain paper is turned over like the pages of an atlas, not with each step. */
const PAGE = 0.003;
/** Under the panel there. */
const TOP = 160;

function pageAround({ latitude, longitude }: Position): Box {
  const [y, x] = [latitude, longitude].map((value) => Math.round(value / PAGE) * PAGE);
  return [x - PAGE, y - PAGE, x + PAGE, y + PAGE];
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
  const [map, setMap] = useState<MapHandle | null>(null);
  useEffect(() => camera.show(map), [camera, map]);
  const [room, setRoom] = useState<{ width: number; height: number } | null>(null);
  const [first] = useState(() => boxAround([[at.longitude, at.latitude]]));
  const { bottom, left, right } = covered;
  const height = room?.height ?? 0;
  useEffect(
    () => camera.resize({ height, bottom, left, right }),
    [camera, height, bottom, left, right],
  );
  const Content = engine && mapContents[engine];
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
        <SketchMap
          bounds={pageAround(at)}
          insets={{ left, right, top: TOP, bottom: sign.bottom }}
          size={room}
          onPress={() => undefined}
          onLongPress={() => undefined}
        >
          <Ground surface={sketchSurface} gifts={gifts} />
        </SketchMap>
      )}
      <GiverProvider value={{ gifts, order: 0 }}>
        <OnGround>{children}</OnGround>
      </GiverProvider>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
