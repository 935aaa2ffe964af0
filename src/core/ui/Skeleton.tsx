/*
 * Draws grey placeholders that fade in and out while content loads. Every block takes its opacity
 * from one shared animated value, and a module-wide count of mounted blocks starts the loop with
 * the first and stops it with the last. Blocks shown under reduced motion don't join the count.
 */
import { useEffect } from 'react';
import { Animated, type DimensionValue, type StyleProp, View, type ViewStyle } from 'react-native';

import { commonTexts } from '../texts/commonTexts';
import { useTexts } from '../texts/useTexts';

import { radius as radii, space } from './scale';
import { useColors } from './useColors';
import { useReduceMotion } from './useReduceMotion';

/** All skeletons breathe together, on one timer. */
const breath = new Animated.Value(1);
/**
 * Two halves make one breath: 750 ms down to 0.45 and 750 ms back to 1, so 1.5 s in all.
 */
const half = (toValue: number) =>
  Animated.timing(breath, { toValue, duration: 750, useNativeDriver: true });
const breathing = Animated.loop(Animated.sequence([half(0.45), half(1)]));
let shown = 0;

type Props = {
  width?: DimensionValue;
  height?: DimensionValue;
  radius?: number;
  style?: StyleProp<ViewStyle>;
};

/** Keeps the place of something that is still on its way. */
export function Skeleton({ width = '100%', height = 16, radius = radii.s, style }: Props) {
  const { colors } = useColors();
  const still = useReduceMotion();
  useEffect(() => {
    // Returns no cleanup, so a block that was not counted is not subtracted either.
    if (still) return;
    // Compares the count from before the increase: only the step from 0 to 1 starts the loop.
    if (shown++ === 0) breathing.start();
    return () => {
      if (--shown > 0) return;
      // Stopping leaves the opacity wherever it was, so it is put back to 1 for blocks that appear
      // later.
      breathing.stop();
      breath.setValue(1);
    };
  }, [still]);
  return (
    <Animated.View
      style={[
        { width, height, borderRadius: radius, backgroundColor: colors.tapbackBackground },
        { opacity: breath },
        style,
      ]}
    />
  );
}

/** Rows of a list on their way: a picture, a title, a line of text. */
export function SkeletonList({ rows = 4, picture = true }: { rows?: number; picture?: boolean }) {
  const t = useTexts(commonTexts);
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={t('common.loading')}
      style={{ gap: space.l }}
    >
      {Array.from({ length: rows }, (_, i) => (
        <View key={i} style={{ flexDirection: 'row', gap: space.l, alignItems: 'center' }}>
          {picture && <Skeleton width={64} height={64} radius={radii.l} />}
          <View style={{ flex: 1, gap: space.s }}>
            <Skeleton width={i % 2 ? '55%' : '70%'} height={18} />
            <Skeleton width={i % 2 ? '80%' : '90%'} height={14} />
          </View>
        </View>
      ))}
    </View>
  );
}
