/*
 * Draws a bar whose width follows `done / total`, with a row of words below it. The share is
 * clamped, moves an animated value that outlives renders, and comes out as a percentage width.
 * Without a positive total there is no bar, and without label, note or children there is no row.
 */
import type { ReactNode } from 'react';
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';

const MOVE_MS = 800;

export type Progress = {
  done: number;
  total: number;
  label?: string | null;
  note?: string | null;
};

type Props = Progress & {
  /** What is under way, where no label below the bar says it. */
  name?: string | null;
  children?: ReactNode;
};

/** How far countable work is, with words below the bar: at its start and at its end. */
export function NuviProgress({ done, total, label, note, name = label, children }: Props) {
  const { colors } = useColors();
  const still = useReduceMotion();
  // Stays between 0 and 1 even when the counts disagree: 6 of 5 gives 1, and a total of 0 gives 0
  // instead of a division by it.
  const share = total > 0 ? Math.min(1, Math.max(0, done / total)) : 0;
  // Begins at the first share, so a card that opens at 2 of 4 has half a bar at once.
  const [filled] = useState(() => new Animated.Value(share));
  useEffect(() => {
    // The native driver can't animate `width`, a layout property, so this runs in JavaScript. With
    // reduced motion the duration of 0 makes the bar jump.
    const move = Animated.timing(filled, {
      toValue: share,
      duration: still ? 0 : MOVE_MS,
      easing: Easing.out(Easing.quad),
      useNativeDriver: false,
    });
    move.start();
    // Ends a move that a newer share replaces or an unmount cuts short.
    return () => move.stop();
  }, [filled, share, still]);
  const width = filled.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] });
  return (
    <View style={styles.area}>
      {total > 0 && (
        <View
          accessibilityRole="progressbar"
          aria-valuemin={0}
          aria-valuemax={total}
          aria-valuenow={done}
          aria-label={name ?? undefined}
          style={[styles.track, { backgroundColor: colors.border }]}
        >
          <Animated.View style={[styles.bar, { backgroundColor: colors.primary, width }]} />
        </View>
      )}
      {!!(label || note || children) && (
        <View style={styles.row}>
          <Text
            size="caption"
            color="textSecondary"
            maxFontSizeMultiplier={1.4}
            style={styles.label}
          >
            {label}
          </Text>
          {!!note && (
            <Text size="caption" color="textSecondary" maxFontSizeMultiplier={1.4}>
              {note}
            </Text>
          )}
          {children}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: 6, marginTop: space.m },
  track: { height: 4, borderRadius: radius.round, overflow: 'hidden' },
  bar: { height: '100%', borderRadius: radius.round },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  label: { flex: 1 },
});
