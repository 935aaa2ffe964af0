import { useEffect } from 'react';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { useReduceMotion } from '@/core/ui/useReduceMotion';

/** Room in a page that grows and shrinks softly. */
export function PostPlanSpacer({ height }: { height: number }) {
  const still = useReduceMotion();
  const room = useSharedValue(0);
  useEffect(() => {
    room.set(
      still ? height : withTiming(height, { duration: 300, easing: Easing.out(Easing.quad) }),
    );
  }, [room, height, still]);
  const style = useAnimatedStyle(() => ({ height: room.get() }));
  return <Animated.View style={style} />;
}
