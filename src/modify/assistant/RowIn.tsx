/*
 * Fades its children in while they slide down into place, driven by a single animated value from 0
 * to 1.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';

import { useReduceMotion } from '@/core/ui/useReduceMotion';

/**
 * Negative is upwards: the line starts 6 above its place.
 */
const RISE = -6;

/** A new line settles into its place. Whether it does is decided when it is first shown. */
export function RowIn({ animate, children }: { animate: boolean; children: ReactNode }) {
  const still = useReduceMotion();
  // With reduced motion or without `animate` the value starts at 1, so the timing below changes
  // nothing visible.
  const [shown] = useState(() => new Animated.Value(animate && !still ? 0 : 1));
  useEffect(() => {
    const settle = Animated.timing(shown, {
      toValue: 1,
      duration: 260,
      easing: Easing.out(Easing.quad),
      useNativeDriver: true,
    });
    settle.start();
    return () => settle.stop();
  }, [shown]);
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [RISE, 0] });
  return (
    <Animated.View style={{ opacity: shown, transform: [{ translateY }] }}>
      {children}
    </Animated.View>
  );
}
