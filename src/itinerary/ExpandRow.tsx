/*
 * Draws the button that folds and unfolds the middle of a route, between two short dotted lines.
 * It keeps no state: the caller says whether the rows are unfolded, and changes that in onPress.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { BADGE_SIZE } from './RouteBadge';
import { routeTexts } from './routeTexts';

/**
 * The text key is built from two of these: folded days ask for route.show_more_days, unfolded
 * stops for route.hide_stops. A new value of the first needs both texts.
 */
type Props = { of: 'days' | 'stops'; expanded: boolean; count: number; onPress: () => void };

/** Stands for the middle of a long way. */
export function ExpandRow({ of, expanded, count, onPress }: Props) {
  const t = useTexts(routeTexts);
  const { colors } = useColors();
  // Used above and below the button. With a badge of 28 the margin is 28 / 2 - 1 = 13, so the
  // line, 2 wide, runs along the middle of a badge.
  const dots = <View style={[styles.dots, { borderColor: colors.border }]} />;
  return (
    <View style={styles.row}>
      {dots}
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t(`route.${expanded ? 'hide' : 'show_more'}_${of}`, { count })}
        aria-expanded={expanded}
        hitSlop={8}
        onPress={onPress}
        style={({ pressed }) => [
          styles.button,
          { borderColor: colors.primary },
          pressed && { backgroundColor: colors.primaryLight },
        ]}
      >
        <Text size="small" weight="bold" color="primary" align="center">
          {`${expanded ? '−' : '+'}${count}`}
        </Text>
      </Pressable>
      {dots}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'flex-start', paddingStart: space.m },
  dots: { height: 10, marginStart: BADGE_SIZE / 2 - 1, borderStartWidth: 2, borderStyle: 'dotted' },
  button: {
    minWidth: 56,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.round,
  },
});
