import { StyleSheet, View } from 'react-native';

import { WordsLayout } from '../PhysicalLayout';
import { radius, space } from '../scale';
import { Text } from '../Text';
import { useColors } from '../useColors';
import { bubbleStart } from './chartWords';

type Props = {
  /** Of the day on the drawing, which is so wide. */
  x: number;
  width: number;
  title: string;
  values: { id: number | string; color: string; text: string | null; isLeast: boolean }[];
};

const WIDTH = 112;
/** Light on a dark page and dark on a light one, so that it stands out from the lines. */
const INKS = {
  dark: { ground: '#f4f4f5', text: '#18181b', day: '#52525b', least: '#15803d', none: '#71717a' },
  light: { ground: '#1f2937', text: '#ffffff', day: '#c9ced6', least: '#86efac', none: '#9ca3af' },
};

/** What the trends say of a day. The least of several values stands out. */
export function DayBubble({ x, width, title, values }: Props) {
  const inks = INKS[useColors().colorScheme];
  const inkOf = ({ text, isLeast }: Props['values'][number]) =>
    text === null ? inks.none : isLeast ? inks.least : inks.text;
  return (
    <View
      style={[styles.bubble, { start: bubbleStart(x, WIDTH, width), backgroundColor: inks.ground }]}
    >
      <WordsLayout>
        <Text maxFontSizeMultiplier={1} numberOfLines={1} style={[styles.day, { color: inks.day }]}>
          {title}
        </Text>
        {values.map((value) => (
          <View key={value.id} style={styles.value}>
            {values.length > 1 && <View style={[styles.dot, { backgroundColor: value.color }]} />}
            <Text
              maxFontSizeMultiplier={1}
              numberOfLines={1}
              weight={value.isLeast || values.length === 1 ? 'bold' : 'regular'}
              style={[values.length > 1 ? styles.one : styles.only, { color: inkOf(value) }]}
            >
              {value.text ?? '—'}
            </Text>
          </View>
        ))}
      </WordsLayout>
    </View>
  );
}

const styles = StyleSheet.create({
  bubble: {
    position: 'absolute',
    top: 0,
    width: WIDTH,
    paddingVertical: 6,
    paddingHorizontal: 10,
    borderRadius: radius.s,
    boxShadow: '0px 2px 8px rgba(0, 0, 0, 0.25)',
  },
  day: { fontSize: 11, lineHeight: 15 },
  value: { flexDirection: 'row', alignItems: 'center', gap: space.s - 2 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  one: { flexShrink: 1, fontSize: 13, lineHeight: 18 },
  only: { flexShrink: 1, fontSize: 17, lineHeight: 22 },
});
