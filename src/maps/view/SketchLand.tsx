import { StyleSheet, View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useColors } from '@/core/ui/useColors';
import { Drawing } from '@/platform/drawing/drawing';
import type { Box, Point } from '@/platform/map/map.types';

import { landAround, landPath } from './landShapes';

// The colours of the maps, so that the sketch belongs to them.
export const mapColors = {
  light: { sea: '#bfdfea', land: '#f7f3ea', grid: '#e3dccd' },
  dark: { sea: '#0f1e2d', land: '#1d2530', grid: '#2b3442' },
};
const GRID = 40;

interface Props {
  box: Box;
  width: number;
  height: number;
  place: (point: Point) => [x: number, y: number];
  /** It lies on paper, which is light in the dark too. */
  onPaper?: boolean;
}

/** The ground of the sketch: coasts for a country, squared paper for a town. */
export function SketchLand({ box, width, height, place, onPaper = false }: Props) {
  const { colorScheme } = useColors();
  const colors = mapColors[onPaper ? 'light' : colorScheme];
  const key = box.join();
  const { data: found } = useLoaded(async () => ({ key, land: await landAround(box) }), key);
  const land = found?.key === key && found.land;
  const lines = (length: number) =>
    Array.from({ length: Math.ceil(length / GRID) }, (_, i) => i * GRID + GRID / 2);
  const grid =
    lines(width)
      .map((x) => `M${x} 0V${height}`)
      .join('') +
    lines(height)
      .map((y) => `M0 ${y}H${width}`)
      .join('');
  return (
    <View
      pointerEvents="none"
      style={[StyleSheet.absoluteFill, { backgroundColor: land ? colors.sea : colors.land }]}
    >
      <Drawing
        width={width}
        height={height}
        shapes={
          land
            ? [{ path: landPath(land, { width, height }, place), fill: colors.land }]
            : [{ path: grid, stroke: colors.grid, strokeWidth: 1 }]
        }
      />
    </View>
  );
}
