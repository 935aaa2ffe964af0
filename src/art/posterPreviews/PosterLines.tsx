import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/core/ui/Text';
import type { Poster, PosterLine } from '@/posters/poster.types';
import { inOwnDirection, textWidth } from '@/posters/textWidth';

const LINE_HEIGHT = 1.4;
const sides = { left: 'flex-start', center: 'center', right: 'flex-end' } as const;

/**
 * Each line has all the width that it could need, so that no font cuts it off. In a font that is wider
 * than the poster was laid out for, its letters are smaller.
 */
function Line({ line, width, scale }: { line: PosterLine; width: number; scale: number }) {
  const { text, align, size, colour, isBold, isItalic, isStruck } = line;
  const [x, height] = [line.x * scale, size * scale * LINE_HEIGHT];
  const [part, setPart] = useState(1);
  const room = textWidth(text, size * scale, isBold);
  const left = { left: x, center: x - width, right: x - 2 * width }[align];
  const place = { left, top: line.y * scale - height / 2, width: 2 * width, height };
  return (
    <View style={[styles.line, place, { justifyContent: sides[align] }]}>
      <Text
        testID={line.id}
        maxFontSizeMultiplier={1}
        numberOfLines={1}
        onLayout={({ nativeEvent: { layout } }) => {
          if (layout.width > room + 1) setPart((part) => (part * room) / layout.width);
        }}
        weight={isBold ? 'bold' : 'regular'}
        style={[
          { color: colour, fontSize: size * scale * part, lineHeight: height },
          isItalic && styles.italic,
          isStruck && styles.struck,
        ]}
      >
        {inOwnDirection(text, line.isRightToLeft)}
      </Text>
    </View>
  );
}

export const PosterLines = ({ poster, scale }: { poster: Poster; scale: number }) => (
  <View pointerEvents="none" style={StyleSheet.absoluteFill}>
    {poster.lines.map((line, i) => (
      <Line key={i} line={line} width={poster.width * scale} scale={scale} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  line: { position: 'absolute', flexDirection: 'row', alignItems: 'center' },
  italic: { fontStyle: 'italic' },
  struck: { textDecorationLine: 'line-through' },
});
