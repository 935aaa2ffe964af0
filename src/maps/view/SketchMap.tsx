import { createContext, type ReactNode, useContext } from 'react';
import { StyleSheet, View } from 'react-native';

import { Backdrop } from '@/core/ui/Backdrop';
import { isRightToLeft } from '@/platform/direction';
import { Drawing } from '@/platform/drawing';
import type { Box, Insets, LineProps, MarkerProps, Point } from '@/platform/map.types';

import { fitted, type Size } from './mapPoints';
import { SketchLand } from './SketchLand';
import { type Surface, SurfaceProvider } from './surface';

interface Props {
  bounds: Box;
  insets: Insets;
  size: Size;
  onPress: () => void;
  /** The layers, as a map would get them. */
  children: (zoom: number) => ReactNode;
}

interface Paper extends Size {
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
export function SketchMap({ bounds, insets, size, onPress, children }: Props) {
  const { zoom, place } = fitted(bounds, size, insets);
  const paper = { ...size, place };
  return (
    <View style={styles.paper}>
      <Backdrop onPress={onPress} />
      <PaperContext.Provider value={paper}>
        <SketchLand box={bounds} {...paper} />
        <SurfaceProvider value={surface}>{children(zoom)}</SurfaceProvider>
      </PaperContext.Provider>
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
