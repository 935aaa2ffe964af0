import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { PhysicalLayout } from '@/core/ui/PhysicalLayout';
import { Drawing } from '@/platform/drawing/drawing';
import { Picture } from '@/platform/pictures/pictures';
import type { Poster, PosterPress, PosterShape } from '@/posters/poster.types';
import type { Position } from '@/trips/facts/position';

import { MapToCome } from './MapToCome';
import { PosterAreas } from './PosterAreas';
import { PosterLines } from './PosterLines';
import { posterWidth, scaledShape, type PosterRoom } from './posterSize';

interface Props extends PosterRoom {
  poster: Poster;
  testID: string;
  /** What the map will show where it isn't painted yet. */
  way?: readonly Position[];
  isBusy?: (press: PosterPress) => boolean;
  onPress: (press: PosterPress) => void;
}

/** A poster as the backend will draw it, with its boxes to press. */
export function PosterView({ poster, testID, way = [], isBusy, onPress, ...room }: Props) {
  const window = useWindowDimensions();
  const [around, setAround] = useState<number | null>(null);
  const width = posterWidth(poster, room, Math.min(window.width, around ?? window.width));
  const scale = width / poster.width;
  const height = Math.round(poster.height * scale);
  const scaled = (shapes: PosterShape[]) => shapes.map((shape) => scaledShape(shape, scale));
  return (
    <View
      style={styles.around}
      onLayout={({ nativeEvent }) => setAround(nativeEvent.layout.width || null)}
    >
      <PhysicalLayout testID={testID} style={[styles.frame, { width, height }]}>
        {poster.background && (
          <Picture
            uri={poster.background.url}
            alt=""
            style={[
              styles.top,
              { top: poster.background.y * scale, height: poster.background.height * scale },
            ]}
            testID={`${testID.replace('-preview', '')}-styled-bg`}
          />
        )}
        {poster.mapRoom && (
          <View
            pointerEvents="none"
            style={[
              styles.top,
              { top: poster.mapRoom.y * scale, height: poster.mapRoom.height * scale },
            ]}
          >
            <MapToCome way={way} width={width} height={poster.mapRoom.height * scale} />
          </View>
        )}
        <View pointerEvents="none" style={StyleSheet.absoluteFill}>
          <Drawing width={width} height={height} shapes={scaled(poster.shapes)} />
        </View>
        {poster.pictures.map(({ url, radius, ...box }, i) => (
          <Picture
            key={i}
            uri={url}
            alt=""
            style={{
              position: 'absolute',
              left: box.x * scale,
              top: box.y * scale,
              width: box.width * scale,
              height: box.height * scale,
              borderRadius: radius * scale,
              overflow: 'hidden',
            }}
          />
        ))}
        <View pointerEvents="none" style={StyleSheet.absoluteFill}>
          <Drawing width={width} height={height} shapes={scaled(poster.marks)} />
        </View>
        <PosterLines poster={poster} scale={scale} />
        <PosterAreas areas={poster.areas} scale={scale} isBusy={isBusy} onPress={onPress} />
      </PhysicalLayout>
    </View>
  );
}

const styles = StyleSheet.create({
  around: { alignSelf: 'stretch', alignItems: 'center' },
  top: { position: 'absolute', left: 0, right: 0 },
  frame: { borderRadius: 14, overflow: 'hidden' },
});
