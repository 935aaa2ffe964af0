import { type ReactNode, useEffect, useState } from 'react';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { clock } from '@/platform/clock/clock';

import { useHeldValue } from '../tools/useHeldValue';
import { useReduceMotion } from './useReduceMotion';

const SWAP_MS = 540;
const dimming = { duration: 315, easing: Easing.out(Easing.quad) };
const brightening = { duration: 360, easing: Easing.in(Easing.quad) };
/** Until the new content is there. */
export const REFRESH_MS = SWAP_MS + brightening.duration;

type Props = {
  /** Rises with each change that is to be seen. */
  seq: number | null | undefined;
  /** The content is being fetched anew, and stays as it is until `seq` rises. */
  hold: boolean;
  children: ReactNode;
};

/** Lets the eye see that content has changed: the old dims, and the new takes its place. */
export function RefreshSwap({ seq, hold, children }: Props) {
  const still = useReduceMotion();
  const { shown, previous, releasedKey } = useHeldValue(children, hold, seq);
  const [drawn, setDrawn] = useState(releasedKey);
  const opacity = useSharedValue(1);
  const style = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  if (drawn !== releasedKey && (still || !releasedKey)) setDrawn(releasedKey);
  const isOld = drawn !== releasedKey;

  useEffect(() => {
    if (isOld) opacity.set(withTiming(0.15, dimming));
    else if (opacity.get() < 1) opacity.set(still ? 1 : withTiming(1, brightening));
  }, [opacity, isOld, still]);
  useEffect(() => {
    if (isOld) return clock.after(SWAP_MS, () => setDrawn(releasedKey));
  }, [isOld, releasedKey]);
  return <Animated.View style={style}>{isOld ? previous : shown}</Animated.View>;
}
