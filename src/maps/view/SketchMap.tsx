import { createContext, type ReactNode, useContext, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Backdrop } from '@/core/ui/Backdrop';
import { isRightToLeft } from '@/platform/direction';
import { Drawing } from '@/platform/drawing';
import type { Box, Insets, LineProps, MarkerProps, Point } from '@/platform/map.types';

import { pixelOf, zoomToFit } from './mapPoints';
import { SketchLand } from './SketchLand';
import { type Surface, SurfaceProvider } from './surface';

interface Props {
  bounds: Box;
  insets: Insets;
  onPress: () => void;
  /** The layers, as a map would get them. */
  children: (zoom: number) => ReactNode;
}

interface Paper {
  width: number;
  height: number;
  place: (point: Point) => [x: number, y: number];
}

const PaperContext = createContext<Paper | null>(null);

/** Room for a marker with its name. */
const ROOM = 240;

function SketchMarker({ at, offset = [0, 0], level, children }: MarkerProps) {
  const paper = useContext(PaperContext);
  if (!paper) return null;
  const [x, y] = paper.place(at);
  const left = x + offset[0];
  return (
    <View
      pointerEvents="box-none"
      style={[
        styles.marker,
        {
          start: (isRightToLeft() ? paper.width - left : left) - ROOM / 2,
          top: y + offset[1] - ROOM / 2,
          zIndex: level,
        },
      ]}
    >
      {children}
    </View>
  );
}

function SketchLine({ lines, color, width, dash, opacity }: LineProps) {
  const paper = useContext(PaperContext);
  if (!paper) return null;
  const path = lines
    .map(
      (line) => `M${line.map((point) => paper.place(point).map(Math.round).join(' ')).join('L')}`,
    )
    .join('');
  const lengths = dash?.map((length) => length * width);
  return (
    <View pointerEvents="none" style={StyleSheet.absoluteFill}>
      <Drawing
        width={paper.width}
        height={paper.height}
        shapes={[{ path, stroke: color, strokeWidth: width, dash: lengths, opacity }]}
      />
    </View>
  );
}

const surface: Surface = { Marker: SketchMarker, Line: SketchLine };

/** Stands in for a map that cannot be had: the same layers on plain paper. */
export function SketchMap({ bounds, insets, onPress, children }: Props) {
  const [size, setSize] = useState<{ width: number; height: number } | null>(null);
  const inner = size && {
    width: Math.max(1, size.width - insets.left - insets.right),
    height: Math.max(1, size.height - insets.top - insets.bottom),
  };
  const zoom = inner ? zoomToFit(bounds, inner.width, inner.height) : 0;
  const [west, south, east, north] = bounds;
  const [left, bottom] = pixelOf([west, south], zoom);
  const [right, top] = pixelOf([east, north], zoom);
  const paper = size &&
    inner && {
      ...size,
      place: (point: Point): [number, number] => {
        const [x, y] = pixelOf(point, zoom);
        return [
          insets.left + inner.width / 2 + x - (left + right) / 2,
          insets.top + inner.height / 2 + y - (top + bottom) / 2,
        ];
      },
    };
  return (
    <View style={styles.paper} onLayout={({ nativeEvent }) => setSize({ ...nativeEvent.layout })}>
      <Backdrop onPress={onPress} />
      {paper && (
        <PaperContext.Provider value={paper}>
          <SketchLand box={bounds} {...paper} />
          <SurfaceProvider value={surface}>{children(zoom)}</SurfaceProvider>
        </PaperContext.Provider>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  paper: { flex: 1, overflow: 'hidden' },
  marker: {
    position: 'absolute',
    width: ROOM,
    height: ROOM,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
