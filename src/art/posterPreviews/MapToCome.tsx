import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { boxAround, fitted, lineAlong, pointsAround } from '@/maps/view/mapPoints';
import { mapColors, SketchLand } from '@/maps/view/SketchLand';
import { Drawing } from '@/platform/drawing/drawing';
import type { Position } from '@/trips/facts/position';

import { previewTexts } from './previewTexts';

/** As on a painted map, where words may cover the rest. */
const FREE = { top: 0.36, bottom: 0.22, side: 0.16 };
const WORDS = 0.24;
const [INK, PAPER] = ['#4b5563', '#ffffff'];
const DOT = 24;

type Props = { way: readonly Position[]; width: number; height: number };

/** The days of a trip or the stops of a day, by their numbers. */
function Way({ way, width, height }: Props) {
  const points = lineAlong([...way], pointsAround([...way]));
  const box = boxAround(points);
  const side = width * FREE.side;
  const ends = { top: height * FREE.top, bottom: height * FREE.bottom };
  const { place } = fitted(box, { width, height }, { left: side, right: side, ...ends });
  const dots = points.map(place);
  const path = `M${dots.map((dot) => dot.map(Math.round).join(' ')).join('L')}`;
  return (
    <>
      <SketchLand onPaper box={box} width={width} height={height} place={place} />
      <View style={StyleSheet.absoluteFill}>
        <Drawing
          width={width}
          height={height}
          shapes={[{ path, stroke: INK, strokeWidth: 2, dash: [6, 5] }]}
        />
      </View>
      {dots.map(([x, y], i) => (
        <View
          key={i}
          // Where several days are spent, the first of them shows.
          style={[styles.dot, { left: x - DOT / 2, top: y - DOT / 2, zIndex: dots.length - i }]}
        >
          <Text size="caption" weight="bold" maxFontSizeMultiplier={1} style={styles.number}>
            {i + 1}
          </Text>
        </View>
      ))}
    </>
  );
}

/** Stands where the poster's map is going to be painted: a sketch of what it will show. */
export function MapToCome({ way, width, height }: Props) {
  const t = useTexts(previewTexts);
  return (
    <View style={[StyleSheet.absoluteFill, styles.ground]}>
      {way.length > 0 && <Way way={way} width={width} height={height} />}
      <View style={[styles.words, { top: height * WORDS }]}>
        <Text
          size="small"
          weight="bold"
          align="center"
          maxFontSizeMultiplier={1.3}
          style={styles.text}
        >
          {t('poster_preview.map_to_come')}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  ground: { backgroundColor: mapColors.light.land },
  dot: {
    position: 'absolute',
    width: DOT,
    height: DOT,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    backgroundColor: INK,
  },
  number: { color: PAPER },
  words: { position: 'absolute', left: space.l, right: space.l, alignItems: 'center' },
  text: {
    color: INK,
    backgroundColor: PAPER,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
    borderRadius: radius.m,
    overflow: 'hidden',
  },
});
