/*
 * Puts a tinted, outlined box behind a stop row, a plus mark at its top edge, and a coloured flash
 * over it that fades out after mounting. The order of drawing matters: the box comes before the
 * children and the flash after them. Neither takes touches, so the row below stays usable.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';

const FLASH_MS = 1200;

/** Marks a stop that the assistant has added, and lights up once. */
export function AddedStop({ children, testID }: { children: ReactNode; testID?: string }) {
  const { colors } = useColors();
  const still = useReduceMotion();
  // Created once per mount, so later renders do not light the row up again. With reduced motion it
  // starts at 0 and no flash is seen.
  const [light] = useState(() => new Animated.Value(still ? 0 : 0.3));
  useEffect(() => {
    const fade = Animated.timing(light, {
      toValue: 0,
      duration: still ? 0 : FLASH_MS,
      useNativeDriver: true,
    });
    fade.start();
    // If reduced motion is turned on during the fade, this stops it, and the next run goes to 0
    // without delay.
    return () => fade.stop();
  }, [light, still]);
  return (
    <View testID={testID} style={styles.stop}>
      <View
        style={[styles.box, { borderColor: colors.primary, backgroundColor: colors.primaryLight }]}
      />
      {children}
      <View aria-hidden style={[styles.mark, { backgroundColor: colors.primary }]}>
        <Icon name="add" size={12} strokeWidth={3} color="buttonText" />
      </View>
      <Animated.View
        style={[
          styles.box,
          { borderColor: colors.primary, backgroundColor: colors.primary, opacity: light },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  stop: { marginVertical: space.xs },
  // Beside the row, which keeps its place on the line of the way.
  box: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    start: space.xs,
    end: space.xs,
    borderWidth: 1.5,
    borderRadius: radius.m,
    pointerEvents: 'none',
  },
  mark: {
    position: 'absolute',
    top: -8,
    end: space.l,
    width: 18,
    height: 18,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
