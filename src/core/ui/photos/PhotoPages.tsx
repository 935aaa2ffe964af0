import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { isRightToLeft } from '@/platform/language/direction';

import { useReduceMotion } from '../useReduceMotion';

const TURN_MS = 220;
/** How much of a page a finger pulls over before it turns. */
const ENOUGH = 0.3;
/** A fast finger counts as one that went on for so many seconds. */
const AHEAD = 0.12;
const PULL = 0.15;

interface Props {
  count: number;
  index: number;
  onIndexChange: (index: number) => void;
  width: number;
  height: number;
  /** Fingers do something else on the page. */
  locked?: boolean;
  page: (index: number) => ReactNode;
}

/** Pages side by side, in the direction of reading, turned by a finger or by `index`. */
export function PhotoPages({
  count,
  index,
  onIndexChange,
  width,
  height,
  locked = false,
  page,
}: Props) {
  const still = useReduceMotion();
  const at = useSharedValue(index);
  useEffect(() => {
    at.set(still ? index : withTiming(index, { duration: TURN_MS }));
  }, [at, index, still]);

  const onwards = isRightToLeft() ? 1 : -1;
  const last = count - 1;
  const swipe = Gesture.Pan()
    .enabled(!locked && last > 0)
    .maxPointers(1)
    .activeOffsetX([-12, 12])
    .failOffsetY([-12, 12])
    .onUpdate(({ translationX }) => {
      const pulled = index + (onwards * translationX) / width;
      at.set(Math.min(last + PULL, Math.max(-PULL, pulled)));
    })
    .onEnd(({ translationX, velocityX }) => {
      const way = (onwards * (translationX + AHEAD * velocityX)) / width;
      const step = Math.abs(way) < ENOUGH ? 0 : Math.sign(way);
      const next = Math.min(last, Math.max(0, index + step));
      at.set(withTiming(next, { duration: TURN_MS }));
      if (next !== index) scheduleOnRN(onIndexChange, next);
    });
  const style = useAnimatedStyle(() => ({
    transform: [{ translateX: onwards * at.get() * width }],
  }));
  return (
    <GestureDetector gesture={swipe} touchAction="pan-y">
      <View style={[styles.frame, { width, height }]}>
        <Animated.View style={[styles.row, { width: count * width }, style]}>
          {Array.from({ length: count }, (_, i) => (
            <View
              key={i}
              style={[styles.frame, { width, height }]}
              aria-hidden={i !== index}
              importantForAccessibility={i === index ? 'auto' : 'no-hide-descendants'}
            >
              {Math.abs(i - index) < 2 && page(i)}
            </View>
          ))}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  row: { flexDirection: 'row', height: '100%' },
});
