import { StyleSheet } from 'react-native';

import { Text } from '../Text';
import { type ChartWord, WORD_SIZE } from './chartWords';

/** Wide enough for any words on a chart. */
const ROOM = 240;
const STARTS = { start: 0, center: ROOM / 2, end: ROOM } as const;
const ALIGNS = { start: 'left', center: 'center', end: 'right' } as const;

export const Words = ({ words }: { words: ChartWord[] }) =>
  words.map(({ text, x, align = 'start', baseline, color, size = WORD_SIZE, bold }, i) => (
    <Text
      key={i}
      weight={bold ? 'bold' : 'regular'}
      maxFontSizeMultiplier={1}
      numberOfLines={1}
      style={[
        styles.word,
        {
          start: x - STARTS[align],
          top: baseline - size,
          textAlign: ALIGNS[align],
          fontSize: size,
          lineHeight: Math.round(size * 1.25),
          color,
        },
      ]}
    >
      {text}
    </Text>
  ));

const styles = StyleSheet.create({ word: { position: 'absolute', width: ROOM } });
