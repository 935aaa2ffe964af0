import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text, type TextProps } from './Text';

type Props = Omit<TextProps, 'children'> & {
  /** Those that aren't known are left out. */
  facts: readonly ReactNode[];
};

/** "Mar 5 – 12 · 7 days · 2 adults". Lines end between two facts, and the dot between them isn't seen there. */
export function Facts({ facts, style, ...look }: Props) {
  return (
    <View style={styles.lines}>
      <View style={styles.facts}>
        {facts.filter(Boolean).map((fact, i) => (
          <View key={i} style={styles.fact}>
            <Text aria-hidden {...look} style={[style, styles.dot]}>
              ·
            </Text>
            <Text {...look} style={[style, styles.words]}>
              {fact}
            </Text>
          </View>
        ))}
      </View>
    </View>
  );
}

const DOT_WIDTH = 16;

const styles = StyleSheet.create({
  lines: { overflow: 'hidden' },
  // Each line begins with a dot, which lies outside.
  facts: { flexDirection: 'row', flexWrap: 'wrap', marginStart: -DOT_WIDTH },
  fact: { flexDirection: 'row', maxWidth: '100%' },
  dot: { flexShrink: 0, width: DOT_WIDTH, textAlign: 'center' },
  words: { flexShrink: 1 },
});
