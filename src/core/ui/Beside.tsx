import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { space } from './scale';

type Props = {
  words: ReactNode;
  /** What stands at the end of their line. */
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
};

/** Words, and a button or a value beside them. What finds no room there stands below, and no word is split. */
export function Beside({ words, children, style }: Props) {
  return (
    <View style={[styles.line, style]}>
      <View style={styles.words}>{words}</View>
      {children && <View style={styles.end}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.m,
    rowGap: space.xs,
  },
  words: { flexGrow: 1, flexShrink: 1 },
  // Where only one of a row can shrink, phones take it for as narrow as one likes, and wrap nothing.
  end: { flexShrink: 1, marginStart: 'auto' },
});
