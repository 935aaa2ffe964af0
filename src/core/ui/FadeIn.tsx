import { type ReactNode, useEffect, useState } from 'react';
import { Animated } from 'react-native';

import { useReduceMotion } from './useReduceMotion';

/** Lets new content appear softly. Give it another key when the content is another. */
export function FadeIn({ children }: { children: ReactNode }) {
  const still = useReduceMotion();
  const [shown] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const fade = Animated.timing(shown, {
      toValue: 1,
      duration: still ? 0 : 360,
      useNativeDriver: true,
    });
    fade.start();
    return () => fade.stop();
  }, [shown, still]);
  return <Animated.View style={{ opacity: shown }}>{children}</Animated.View>;
}
