import { createContext, type ReactNode, useContext, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { isRightToLeft } from '@/platform/language/direction';
import { Drawing } from '@/platform/drawing/drawing';
import {
  ANCHORS,
  type Box,
  type Insets,
  type LineProps,
  type MarkerProps,
  type Point,
} from '@/platform/map/map.types';
import { createHold } from '@/platform/map/mapHold';

import { fitted, type Size } from './mapPoints';
import { SketchLand } from './SketchLand';
import type { Surface } from './surface';

interface Props {
  bounds: Box;
  insets: Insets;
  size: Size;
  onPress: () => void;
  onLongPress: (point: Point) => void;
  /** What would lie on a map. */
  children: ReactNode;
}

interface Paper extends Size {
  place: (point: Point) => [x: number, y: number];
}

const PaperContext = createContext<Paper | null>(null);

/** Room for a marker with its name. */
const ROOM = 240;

/** On which side of the room a marker stands, as lines of text run. */
const sides = ['flex-start', 'center', 'flex-end'] as const;

function SketchMarker({ at, anchor = 'center', offset = [0, 0], level, children }: MarkerProps) {
  const paper = useContext(PaperContext);
  if (!paper) return null;
  const [x, y] = paper.place(at);
  const [across, down] = ANCHORS[anchor];
  const left = x + offset[0] - across * ROOM;
  const isRtl = isRightToLeft();
  return (
    <View
      pointerEvents="box-none"
      style={[
        styles.marker,
        {
          start: isRtl ? paper.width - left - ROOM : left,
          top: y + offset[1] - down * ROOM,
          zIndex: level,
          alignItems: sides[2 * (isRtl ? 1 - across : across)],
          justifyContent: sides[2 * down],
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

export const sketchSurface: Surface = { Marker: SketchMarker, Line: SketchLine };

/** Stands in for a map that cannot be had: the same layers on plain paper. */
export function SketchMap({ bounds, insets, size, onPress, onLongPress, children }: Props) {
  const { place, pointAt } = fitted(bounds, size, insets);
  const paper = { ...size, place };
  const [hold] = useState(createHold);
  return (
    <View style={styles.paper}>
      <View
        aria-hidden
        importantForAccessibility="no"
        testID="sketch"
        style={StyleSheet.absoluteFill}
        onStartShouldSetResponder={() => true}
        onResponderGrant={({ nativeEvent: { locationX, locationY } }) =>
          hold.begin(locationX, locationY, () => onLongPress(pointAt(locationX, locationY)))
        }
        onResponderMove={({ nativeEvent }) =>
          hold.move(nativeEvent.locationX, nativeEvent.locationY)
        }
        onResponderRelease={() => {
          if (!hold.end()) onPress();
        }}
        onResponderTerminate={() => void hold.end()}
      />
      <PaperContext.Provider value={paper}>
        <SketchLand box={bounds} {...paper} />
        {children}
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
  },
});
